/*
 * The phases of a bullet's life. All kinds share them, and differ by a row: tables name the classes below.
 */
import { BoxCollider, Tween, tween, Vec3, type Node } from '../../../../../../hosted/engine';
import type { Constructor } from '../../../../../../hosted/engine/class-registry';
import { mirror7011PlayAnimation } from '../../../../room/art/pieces';
import { Effect3DEvent, type Effect3DData } from '../../effects/events';
import { SoundEvent } from '../../effects/sound/events';
import { notify, registerClasses } from '../../framework/mvc';
import { BulletStateTableEnum as State } from '../../tables/records/bullets';
import type { SymbolTableData } from '../../tables/records/targets';
import { tables } from '../../tables/TableProxy';
import { CollideProxy } from '../collision/CollideProxy';
import type { Strategy } from '../entities/EntitySystem';
import { toDegrees } from '../geometry/angles';
import { SymbolComponent } from '../targets/SymbolComponent';
import { SymbolProxy } from '../targets/SymbolProxy';
import { BulletComponent, HitBulletComponent, MoveBulletComponent } from './BulletComponent';
import { fly } from './course';
import { BulletEvent } from './events';

interface Kind {
  /** It comes up as a point and grows while it leaves the barrel. */
  readonly grows?: boolean;
  /** It rises on its way to a target, by this share of the way's length. */
  readonly rises?: number;
  /** Its net opens at its target, so much above it, and not at all without one. */
  readonly netAbove?: 'tigerOffsetPosY' | 'dragonOffsetPosY';
  /** Its net's size comes from what it was fired at, and not from what it has hit. */
  readonly netOfAim?: boolean;
}

const KINDS = {
  Normal3D: { grows: true },
  Bg: { netOfAim: true },
  Arc3D: { grows: true, rises: 0.25 },
  Tiger3D: { netAbove: 'tigerOffsetPosY' },
  Dragon3D: { netAbove: 'dragonOffsetPosY' },
} satisfies Record<string, Kind>;

const FRAMES = 60;
/** No target is shorter. */
const STEP = 40;
/** From its barrel it sinks to where the fish swim, or rises there: the cannons lie lower while the camera flies. */
const DEPTH = 30;
const SINKING = 0.12;
const RISING = 0.5;
const nearDepth = (y: number, distance: number): number =>
  y > DEPTH ? Math.max(DEPTH, y - distance * SINKING) : Math.min(DEPTH, y + distance * RISING);
const GROWING_SECONDS = 0.08;
const PARKED = new Vec3(1000, 1000, 1000);
/** A bullet that has met so many edges is lost. */
const MOST_BOUNCES = 4;
/** So near to its target it has hit it, whatever box that has. */
const REACHED = 20;

const partsOf = (node: Node) => ({
  bullet: node.getComponent(BulletComponent)!,
  move: node.getComponent(MoveBulletComponent)!,
  box: node.getComponentInChildren(BoxCollider)!,
  looks: node.children[0]!,
});

/** Whether a target can still be hit. */
export const isHittable = (target: Node | undefined): target is Node =>
  !!target?.isValid && target.active && target.getComponent(SymbolComponent)?.isDeath() === false;

class Init implements Strategy {
  enable(node: Node): void {
    node.active = false;
    partsOf(node).bullet.setStatus(State.Idle);
  }
}

/** It waits out of sight until it leaves the barrel. */
const idle = ({ grows }: Kind) =>
  class implements Strategy {
    enable(node: Node): void {
      const { bullet, box, looks } = partsOf(node);
      const { targetNode } = bullet.getData();
      const { delayTime } = bullet.getBulletTableData();
      box.enabled = false;
      // The art looks along z, as whoever follows a target does. A cannon looks the other way.
      looks.setRotationFromEuler(0, grows && targetNode ? 0 : 180, 0);
      node.setPosition(PARKED);
      if (delayTime > 0)
        tween(node)
          .delay(delayTime)
          .call(() => this.finish(node))
          .start();
      else this.finish(node);
    }

    private finish(node: Node): void {
      const { bullet, move } = partsOf(node);
      const { startPos, rotation } = bullet.getData();
      node.setWorldPosition(startPos);
      if (grows) node.setScale(0, 0, 0);
      move.currentPosition.set(node.position);
      move.currentRotation.set(0, rotation, 0);
      node.setRotationFromEuler(0, rotation, 0);
      node.active = true;
      bullet.setStatus(State.Move);
    }
  };

const flight = ({ rises = 0 }: Kind) =>
  class implements Strategy {
    private node: Node | undefined;
    private bounces = 0;
    private flown = 0;

    enable(node: Node): void {
      const { bullet, box, looks } = partsOf(node);
      this.node = node;
      box.enabled = true;
      Tween.stopAllByTarget(node);
      tween(node)
        .to(GROWING_SECONDS, { scale: { x: 1, y: 1, z: 1 } })
        .start();
      mirror7011PlayAnimation(looks, bullet.getBulletTableData().moveLabelName, true);
    }

    update(seconds: number): void {
      if (!this.node) return;
      const { bullet } = partsOf(this.node);
      const { self } = bullet.getData();
      const { speed, timeScale, otherTimeScale } = bullet.getBulletTableData();
      const perFrame = tables().getConfigTableData().bulletSpeedByFrame * speed * (self ? timeScale : otherTimeScale);
      // In a long frame it would leap over what is in its way.
      for (let left = seconds * FRAMES * perFrame; left > 0 && this.node; left -= STEP)
        this.advance(Math.min(left, STEP));
    }

    private advance(distance: number): void {
      const node = this.node!;
      const { bullet, move } = partsOf(node);
      const { targetNode } = bullet.getData();
      if (isHittable(targetNode)) this.follow(targetNode, distance);
      else this.goOn(distance);
      if (!this.node) return;
      node.setPosition(move.currentPosition);
      node.setRotationFromEuler(0, move.currentRotation.y, 0);
      this.meet();
    }

    private follow(target: Node, distance: number): void {
      const { bullet, move } = partsOf(this.node!);
      const { currentPosition: at, currentRotation } = move;
      const { y: start } = bullet.getData().startPos;
      const { x, y, z } = target.position;
      const left = Math.hypot(x - at.x, z - at.z);
      const step = Math.min(distance, left);
      this.flown += step;
      const way = this.flown + left - step;
      const share = way > 0 ? this.flown / way : 1;
      if (left > 0) {
        currentRotation.y = toDegrees(Math.atan2(x - at.x, z - at.z));
        at.set(at.x + ((x - at.x) * step) / left, at.y, at.z + ((z - at.z) * step) / left);
      }
      at.y = start + (y - start) * share + rises * way * 4 * share * (1 - share);
      if (left - step < REACHED) this.hit(target);
    }

    /** Also a bullet whose target is gone may hit something else. */
    private goOn(distance: number): void {
      const { bullet, move } = partsOf(this.node!);
      const { currentPosition: at, currentRotation } = move;
      const turned = bullet.getData().targetNode ? 0 : 180;
      const field = tables().bulletBoundaryTableDataArray[0]!;
      const next = fly({ x: at.x, y: at.z }, currentRotation.y + turned, distance, field);
      at.set(next.at.x, nearDepth(at.y, distance), next.at.y);
      currentRotation.y = next.heading - turned;
      if (!next.isBounced) return;
      this.bounces += 1;
      const { hitWallSoundID } = bullet.getBulletTableData();
      if (hitWallSoundID > 0 && bullet.getData().self) notify(SoundEvent.PLAY, hitWallSoundID);
      if (tables().getConfigTableData().enableReverse && this.bounces < MOST_BOUNCES) return;
      const { node } = this;
      this.complete();
      notify(BulletEvent.ON_BULLET_MOVE_END, node);
      notify(BulletEvent.ON_PLAY_DONE, node);
    }

    private meet(): void {
      const { node } = this;
      const { targetNode } = partsOf(node!).bullet.getData();
      const met = isHittable(targetNode) ? [targetNode] : SymbolProxy.getInstance().getSymbolMap().values();
      for (const target of met)
        if (isHittable(target) && CollideProxy.getInstance().handleCollide(node!, target) && this.hit(target)) return;
    }

    private hit(target: Node): boolean {
      const { node } = this;
      if (!node || !CollideProxy.getInstance().handleHit(node, target)) return false;
      node.getComponent(HitBulletComponent)?.setSymbol(target);
      partsOf(node).bullet.setStatus(State.Hit);
      return true;
    }

    complete(): void {
      if (this.node) {
        Tween.stopAllByTarget(this.node);
        partsOf(this.node).box.enabled = false;
      }
      this.node = undefined;
    }
  };

class Hit implements Strategy {
  enable(node: Node): void {
    partsOf(node).bullet.setStatus(State.Die);
  }
}

const within = (range: number) => (Math.random() * 2 - 1) * range;

/** Its net opens. The player's own bullet stays, hidden, until the server has told what it brings. */
const die = ({ netAbove, netOfAim }: Kind) =>
  class implements Strategy {
    enable(node: Node): void {
      const { bullet } = partsOf(node);
      const { targetNode, self } = bullet.getData();
      const aim = isShown(targetNode) ? targetNode.getComponent(SymbolComponent)!.getSymbolTableData() : undefined;
      const scale = netOfAim ? aim?.hitScale : node.getComponent(HitBulletComponent)?.getScale();
      if (!netAbove) this.playNet(node, node.position, scale);
      else if (aim) this.playNet(node, above(targetNode!, aim, netAbove), scale);
      node.active = false;
      if (!self) notify(BulletEvent.ON_PLAY_DONE, node);
    }

    private playNet(node: Node, at: Readonly<Vec3>, scale = 1): void {
      const { bullet, move } = partsOf(node);
      const row = bullet.getBulletTableData();
      if (row.netEffectID <= 0) return;
      const off = !netAbove && row.isRandomPointByNet ? row.randomPointRangeByNet : 0;
      const turn = !netAbove && row.isRandomRotationByNet ? within(row.randomRotationRangeByNet) : 0;
      notify(Effect3DEvent.PLAY, {
        tableEntityID: row.netEffectID,
        position: new Vec3(at.x + within(off), at.y + within(off), at.z + within(off)),
        angle: row.isRotationByBullet ? new Vec3(0, move.currentRotation.y, 0) : new Vec3(0, 0, turn),
        self: bullet.getData().self,
        scale,
      } satisfies Effect3DData);
    }
  };

const isShown = (target: Node | undefined): target is Node => !!target?.isValid && target.active;

const above = ({ position: { x, y, z } }: Node, row: SymbolTableData, offset: NonNullable<Kind['netAbove']>) =>
  new Vec3(x, y + row[offset], z);

/** "Normal3DMoveBulletStrategy" */
const named = (phase: string, kinds: readonly (keyof typeof KINDS)[], make: (kind: Kind) => Constructor) =>
  Object.fromEntries(kinds.map((kind) => [`${kind}${phase}BulletStrategy`, make(KINDS[kind])]));

registerClasses({
  ...named('Init', ['Normal3D', 'Bg'], () => Init),
  ...named('Idle', ['Normal3D', 'Bg'], idle),
  ...named('Move', ['Normal3D', 'Bg', 'Arc3D'], flight),
  ...named('Hit', ['Normal3D', 'Bg'], () => Hit),
  ...named('Die', ['Normal3D', 'Bg', 'Tiger3D', 'Dragon3D'], die),
});

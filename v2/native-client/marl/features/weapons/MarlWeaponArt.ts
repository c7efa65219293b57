/*
 * Shows the special weapons over the sea: their catch, their use and the hits that follow.
 * `acquire` and `use` each build an effect and hand it to `run`, which hangs its node on a layer
 * and keeps it until its `draw` returns false. Chain bombs are also filed under player and bullet,
 * so that a later `award` finds the volley it belongs to. Times come from the caller, and `draw`
 * has to be called for every frame.
 */
import { SceneNode, type Point } from '../../../../../engine/index';
import { SOUND_NAMES } from '../../../../src/mirror-marl/art/sounds';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { mirrorMarlWeaponSymbol } from '../../../../src/mirror-marl/weapons';
import { fieldsOf, list } from '../../../../src/packages/model/records';
import { between } from '../../../../src/presentation/easing';
import { isRecord, type Fields } from '../../../../src/primitives';
import { RecentMap } from '../../../../src/projection/recent';
import type { ServerMs } from '../../../../src/records/authority';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import { linkBetween } from '../links';
import { share } from '../motion';
import type { Mounts } from '../Mounts';
import { ChainBombs } from './ChainBombs';
import { readWeaponTracks, type WeaponTracks } from './tracks';

/** A caught weapon needs so long to reach the cannon. */
export const WEAPON_ACQUIRE_MS = 2000;

export type WeaponArt = Mounts<MarlWeaponArt, MarlWeaponScene>;

/** Points of the screen; nothing where the world isn't shown, or the seat or fish isn't there. */
export interface MarlWeaponScene {
  toScreen(world: Point): Point;
  fish(id: string): Point | undefined;
  cannon(seat: number): Point | undefined;
  muzzle(seat: number, angle: number): Point | undefined;
  rotation(seat: number, angle: number): number;
  scale(): number;
  sound(name: string): void;
  /** Turns a cannon, and lets it flash. */
  fire(seat: number, angle: number, at: ServerMs): void;
}

/** Something over the sea that goes on until `draw` says that it is over. Its node goes with it. */
export interface WeaponEffect {
  readonly node: SceneNode;
  draw(at: ServerMs): boolean;
}

/**
 * The pictures are loaded here, once, so that mounting needs no wait.
 */
export async function prepareMarlWeaponArt(art: MarlVexaArt): Promise<WeaponArt> {
  const tracks = await readWeaponTracks(art);
  return { mount: (layer, scene) => new MarlWeaponArt(layer, art.sourceId, tracks, scene) };
}

const REMEMBERED_USES = 256;
const CHAIN_MS = 1500;
/** A caught weapon stays with its fish so long, and then flies for as long again. */
const WAITS_MS = 500;

/**
 * Both parts become text, since one message may carry 7 and another '7': each gives "7/5" for
 * bullet 5.
 */
const useKey = (uid: unknown, bullet: unknown) => `${String(uid)}/${String(bullet)}`;

/** What is seen of the electric cannon, the chain bombs and the lightning: from their catch to their last hit. */
export class MarlWeaponArt {
  private readonly layer: SceneNode;
  /**
   * Effects that still run; `draw` visits them in the order in which they began.
   */
  private readonly active = new Set<WeaponEffect>();
  private readonly bombs = new Map<string, ChainBombs>();
  /**
   * Uses already handled. A repeated message finds its key here and shows nothing a second time.
   */
  private readonly used = new RecentMap<string, true>(REMEMBERED_USES);

  constructor(
    parent: SceneNode,
    private readonly sourceId: MarlSourceId,
    private readonly tracks: WeaponTracks,
    private readonly scene: MarlWeaponScene,
  ) {
    this.layer = parent.add(new SceneNode('weapons'));
    this.layer.input = 'off';
  }

  acquire(origin: Point, seat: number, at: ServerMs): void {
    const { scene, tracks } = this;
    const node = new SceneNode('acquired');
    const [opening, collected] = [tracks.acquire.create(), tracks.collected.create()];
    node.add(opening.node);
    node.add(collected.node);
    this.run({
      node,
      draw(now) {
        // A frame from before the catch counts as age 0.
        const age = Math.max(0, now - at);
        // Asked for anew on each frame, so the flight follows a cannon that moves; if the cannon
        // goes, the effect ends.
        const cannon = scene.cannon(seat);
        if (!cannon || age >= WEAPON_ACQUIRE_MS) return false;
        // It rests at the fish until 500 ms and flies until 1000. At 750, `share` is given 250 of
        // 500, which is half of the way. The second picture then plays at the cannon until 2000.
        const { x, y } = between(origin, cannon, share(age - WAITS_MS, WAITS_MS));
        node.at(x, y).scale(scene.scale());
        const isThere = age >= 2 * WAITS_MS;
        opening.node.visible = !isThere;
        collected.node.visible = isThere;
        // The second picture starts from its own zero: at age 1200 it is drawn at 200.
        if (isThere) collected.draw(age - 2 * WAITS_MS);
        else opening.draw(age);
        return true;
      },
    });
  }

  /** `body`: that of a message 38/5. */
  use(body: Fields, seat: number, at: ServerMs): void {
    const symbol = mirrorMarlWeaponSymbol(this.sourceId, Number(body.weapon_type));
    const { weapon } = body;
    if (!symbol || !isRecord(weapon)) return;
    const key = useKey(body.uid, weapon.bulletid);
    if (this.used.has(key)) return;
    // Noted before anything is drawn, so a use that can't be shown now isn't tried again when its
    // message is repeated.
    this.used.set(key, true);
    if (symbol === 51) this.electric(Number(weapon.angel), seat, at);
    else if (symbol === 52) this.dropBombs(key, list(weapon.bomb), seat, at);
    else this.lightning(weapon, at);
  }

  private electric(angle: number, seat: number, at: ServerMs): void {
    const { scene, tracks } = this;
    const muzzle = scene.muzzle(seat, angle);
    if (!muzzle) return;
    const { node, draw } = tracks.electric.create();
    node.at(muzzle.x, muzzle.y).scale(scene.scale());
    node.rotation = scene.rotation(seat, angle);
    scene.fire(seat, angle, at);
    scene.sound(SOUND_NAMES.weapons[51]);
    this.run({
      node,
      draw(now) {
        draw(now - at);
        return now - at < tracks.electric.duration;
      },
    });
  }

  private dropBombs(key: string, points: readonly unknown[], seat: number, at: ServerMs): void {
    // The points come as raw records, so each field is turned into a number before use.
    const targets = points
      .map(fieldsOf)
      .map(({ x, y, angel }) => ({ x: Number(x), y: Number(y), angel: Number(angel) }));
    const bombs = ChainBombs.launch(this.tracks, this.scene, targets, seat, at);
    if (!bombs) return;
    // Must stand under the same key that `award` builds, or the bombs would never learn that they
    // may land.
    this.bombs.set(key, bombs);
    this.run({
      node: bombs.node,
      draw: (now) => {
        const goesOn = bombs.draw(now);
        if (!goesOn) this.bombs.delete(key);
        return goesOn;
      },
    });
  }

  /** `body`: that of a message 21/42. */
  award(body: Fields, at: ServerMs): void {
    if (mirrorMarlWeaponSymbol(this.sourceId, Number(body.weapon_type)) !== 52) return;
    // Stages count from 1 and bombs from 0, so stage 1 lands bomb 0. An award for a volley that is
    // over, or was never shown, finds no entry and does nothing.
    this.bombs.get(useKey(body.uid, body.bulletid))?.land(Number(body.grant_stage) - 1, at);
  }

  /** From the fish that was hit to those around it, in order; fish off the screen are left out. */
  private lightning({ fish_id: first, related_fish: others }: Fields, at: ServerMs): void {
    const { scene, tracks } = this;
    // Heard even if the first fish is off the screen and nothing is drawn.
    scene.sound(SOUND_NAMES.weapons[53]);
    const primary = scene.fish(String(first));
    if (!primary) return;
    const chain = [primary, ...list(others).flatMap((id) => scene.fish(String(id)) ?? [])];
    const scale = scene.scale();
    const node = new SceneNode('lightning');
    // `slice(1)` shifts the index by one, so `chain[i]` is the point before `point`. With fish 1,
    // 2 and 3, of which 2 is missing, the chain has two points, one link from 1 to 3, and two
    // bursts.
    const links = chain.slice(1).flatMap((point, i) => linkBetween(tracks.link, chain[i]!, point, scale) ?? []);
    for (const link of links) node.add(link.node);
    const bursts = chain.map(({ x, y }) => {
      const burst = tracks.burst.create();
      node.add(burst.node).at(x, y).scale(scale);
      return burst;
    });
    this.run({
      node,
      draw(now) {
        for (const each of [...links, ...bursts]) each.draw(now - at, true);
        return now - at < CHAIN_MS;
      },
    });
  }

  private run(effect: WeaponEffect): void {
    this.layer.add(effect.node);
    this.active.add(effect);
  }

  draw(at: ServerMs): void {
    // A Set allows the current entry to be deleted during the loop without skipping the next one.
    for (const effect of this.active) {
      if (effect.draw(at)) continue;
      this.active.delete(effect);
      effect.node.destroy();
    }
  }

  /**
   * The nodes of running effects all hang on the layer, so they aren't destroyed one by one here.
   */
  dispose(): void {
    this.layer.destroy();
    this.active.clear();
    this.bombs.clear();
    this.used.clear();
  }
}

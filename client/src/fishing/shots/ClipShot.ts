import type { SceneNode } from '../../../../engine/index';
import { segmentHeading } from '../../../../v2/src/presentation/shot-heading';
import type { Point } from '../../../../v2/src/records/geometry';
import { clipSeconds } from '../../shared/effects/fishingRecoveredPlayer';
import type { RecoveredMotionLibrary, WeaponMotionBinding } from '../../shared/records/motion';
import { RecoveredEffect } from '../clips/RecoveredEffect';
import type { ProjectileAnimation, ProjectileTiming } from './projectile';

/** Which clip shows a shot, and how. */
export interface ShotArt {
  readonly key: string;
  readonly binding: WeaponMotionBinding;
  readonly library: RecoveredMotionLibrary;
  /** It shoots out of the cannon and draws back. */
  readonly isTongue?: boolean;
  /** It plays when the shot arrives. */
  readonly waits?: boolean;
}

export interface ShotLaunch {
  readonly origin: Point;
  /** Heading of the flight's first segment, in degrees. */
  readonly angle: number;
  readonly timing: ProjectileTiming;
}

const SHORTEST_CLIP = 0.001;
/** A clip that has run its whole length hides. */
const BEFORE_END = 0.000001;
const BEAM_LENGTH = 600;
/** Of the tongue's middle, which is stretched. */
const STRIP_HEIGHT = 13;

/** A shot that one clip shows: it flies along, or reaches from the cannon to where the shot is. */
export class ClipShot implements ProjectileAnimation {
  private readonly effect: RecoveredEffect;
  private readonly seconds: number;

  constructor(
    private readonly node: SceneNode,
    private readonly art: ShotArt,
    private readonly launch: ShotLaunch,
  ) {
    const { key, library } = art;
    this.effect = new RecoveredEffect(key, node, library);
    this.seconds = Math.max(SHORTEST_CLIP, clipSeconds(library.effects[key]!));
  }

  tick(age: number, at: Point): void {
    const { effect, art, seconds, launch } = this;
    const { bulletScale = 1, bulletMode, bulletLoop } = art.binding;
    const begins = art.waits ? (launch.timing.flightMs ?? 0) : 0;
    const time = Math.max(0, age - begins) / 1000;
    effect.root.scale(bulletScale);
    if (bulletMode === 'beam') this.reach(at, bulletScale);
    effect.draw(bulletLoop ? time % seconds : Math.max(0, Math.min(time, seconds - BEFORE_END)));
    if (art.isTongue) this.lick(age, at);
  }

  /** Stretches a beam from the cannon to the shot. */
  private reach(at: Point, bulletScale: number): void {
    const { origin, angle } = this.launch;
    const { key, library, binding } = this.art;
    const { bulletLength = BEAM_LENGTH } = binding;
    const authored = Math.max(1, bulletLength * (library.effects[key]?.nodes[0]?.scaleY ?? 1));
    this.node.at(origin.x, origin.y).rotation = angle;
    this.effect.root.scaleY = (bulletScale * Math.hypot(at.x - origin.x, at.y - origin.y)) / authored;
  }

  /** Lays the tongue's root, strip and tip between the cannon and the shot. */
  private lick(age: number, at: Point): void {
    const { origin, timing } = this.launch;
    const { flightMs = Infinity, holdMs = 0, retractMs = 0 } = timing;
    const drawnBack = retractMs > 0 ? Math.min(1, Math.max(0, age - flightMs - holdMs) / retractMs) : 0;
    const length = Math.hypot(at.x - origin.x, at.y - origin.y) * (1 - drawnBack);
    this.node.at(origin.x, origin.y).rotation = segmentHeading(origin, at);
    this.effect.setNodeLayout('mid', { y: 0, scaleY: length / STRIP_HEIGHT });
    this.effect.setNodeLayout('head', { y: -length, scaleX: 1, scaleY: 1 });
    this.effect.setNodeLayout('gen', { y: 0 });
  }

  dispose(): void {
    this.effect.dispose();
  }
}

import { SceneNode } from '../../../../engine/index';
import { clamped } from '../../../src/presentation/easing';
import type { Point } from '../../../src/records/geometry';
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import { dragonArmature, dragonMoney, type PymArmatureActor } from '../art';
import type { ShakeCue } from '../scene/shake/PymBackgroundShake';
import { clipTimeline } from '../staging/clip-timeline';
import { HeldSounds } from '../staging/HeldSounds';
import type { OmbrelChainPlan } from './ombrelChainPlans';
import { TargetCopies } from './TargetCopies';

const FADE_MS = 400;
const MONEY = 'MoneyOut';
/** A total is the largest number in sight, whatever its parts are. */
const TOTAL = { width: 220, scale: 1.4, rise: 58 } as const;
const MOST_SOUNDS = 64;

/** Whose chain it is, and how it reaches this player. */
export interface ChainOwner {
  readonly own: boolean;
  /** The shooter's cannon, and the point that his shots leave from, in the world. */
  readonly cannon: Point;
  muzzle(): Point;
  /** From the world to where this player sees it. */
  shown(point: Point): Point;
}

/** What every chain is played with. Times are the chain's own, in milliseconds; points are where the player sees them. */
export class ChainStage {
  readonly root = new SceneNode('ombrel-chain');
  readonly copies: TargetCopies;
  readonly origin: Point;
  readonly cannon: Point;
  /** What looks random is drawn from it. */
  readonly key: string;
  private readonly actors: PymArmatureActor[] = [];
  private readonly sounds = new HeldSounds(MOST_SOUNDS);
  private bursts: { readonly node: SceneNode; readonly end: number }[] = [];

  /** `plan` has its points where the player sees them. The fish that it takes come with `copyTargets`. */
  constructor(
    layer: SceneNode,
    readonly plan: OmbrelChainPlan,
    readonly owner: ChainOwner,
    private readonly cue: ShakeCue,
    private readonly startedAt: number,
  ) {
    const { source, eventId } = plan;
    this.root.input = 'off';
    layer.add(this.root);
    this.key = eventId ?? source.fishId;
    this.origin = { x: source.x, y: source.y };
    this.cannon = owner.shown(owner.cannon);
    this.copies = new TargetCopies(this.root);
  }

  copyTargets(): void {
    for (const fish of this.plan.targets) this.copies.add(fish);
  }

  get own(): boolean {
    return this.owner.own;
  }

  /** A point of the world. */
  at(x: number, y: number): Point {
    return this.owner.shown({ x, y });
  }

  sound(id: number): void {
    if (this.own) this.sounds.play(id);
  }

  /** Shakes the sea, once for each moment. */
  shake(effect: number, moment: string, ms: number): void {
    this.cue(effect, `${this.key}:${moment}`, this.own, this.startedAt + ms);
  }

  /** A figure that plays one of its animations once. */
  actor(skeleton: string, armature: string, label: string, { x, y }: Point): PymArmatureActor {
    const actor = dragonArmature(skeleton, armature, label);
    this.actors.push(actor);
    actor.play(label, 1);
    this.root.add(actor.node).at(x, y).scale(SOURCE_SCALE).input = 'off';
    return actor;
  }

  amount(units: number): SceneNode {
    const node = dragonMoney(units, this.own ? 'Battle_Credit_01_FNT' : 'Battle_Credit_02_FNT');
    node.input = 'off';
    return node;
  }

  /** Shows what the chain has won, to its end. */
  total(units: number, { x, y }: Point): void {
    const node = this.root.add(this.amount(units));
    const scale = Math.min(TOTAL.scale, TOTAL.width / Math.max(1, node.width));
    node.scale(scale).at(x - (node.width * scale) / 2, y - TOTAL.rise * scale);
  }

  burst(at: Point, ms: number, label = 'Normal'): void {
    const { node } = this.actor(MONEY, MONEY, label, at);
    this.bursts.push({ node, end: ms + clipTimeline(MONEY, MONEY, label).durationMs });
  }

  tick(ms: number, end: number): void {
    this.copies.tick(ms);
    for (const { node, end: over } of this.bursts) if (ms >= over) node.visible = false;
    this.bursts = this.bursts.filter((burst) => ms < burst.end);
    this.root.alpha = clamped((end - ms) / FADE_MS);
  }

  dispose(): void {
    this.sounds.stop();
    this.copies.dispose();
    for (const actor of this.actors) actor.dispose();
    this.root.destroy();
  }
}

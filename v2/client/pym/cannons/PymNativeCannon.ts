import { SceneNode, type Point } from '../../../../engine/index';
import { requireValue } from '../../../src/primitives';
import { dragonSourceArmature, type PymArmatureActor, type PymArtPort } from '../art';
import { enlarge } from './enlarge';
import { labelLength } from './label-length';
import {
  PYM_NATIVE_MUZZLE,
  PYM_NATIVE_WORLD_SCALE,
  pymNativeCannonSpec,
  type PymCannonSpec,
  type PymCannonState,
} from './PymNativeCannonRules';

/** The cannon on show: the fort that it stands for, and its body. */
interface Standing {
  spec: PymCannonSpec;
  readonly actor: PymArmatureActor;
}

interface Leaving {
  readonly actor: PymArmatureActor;
  readonly until: number;
}

const sameLook = (one: PymCannonSpec, other: PymCannonSpec) =>
  one.body.id === other.body.id && one.fort.idleLabelName === other.fort.idleLabelName;

/** A seat's ordinary cannon. Times are wall-clock milliseconds; the pack's clock moves the art. */
export class PymNativeCannon {
  readonly root: SceneNode;
  /** Where shots leave it, in the space of its parent. */
  readonly muzzleLocal: Point;
  private standing: Standing | undefined;
  private leaving: Leaving[] = [];
  /** When a shot's or an arrival's animation gives way to rest; 0 while at rest. */
  private idleAt = 0;
  private changingUntil = 0;

  constructor(
    readonly pack: number,
    parent: SceneNode,
    state: PymCannonState,
    readonly scale = PYM_NATIVE_WORLD_SCALE,
    private readonly port: Required<Pick<PymArtPort, 'make'>> = { make: dragonSourceArmature },
  ) {
    requireValue(Number.isFinite(scale) && scale > 0, 'PYM_CANNON_SCALE_INVALID');
    this.root = new SceneNode(`original-pym-${pack}-ordinary-cannon`);
    this.root.input = 'off';
    this.muzzleLocal = { x: PYM_NATIVE_MUZZLE.x * scale, y: PYM_NATIVE_MUZZLE.y * scale };
    this.configure(state);
    parent.add(this.root);
  }

  /** Shows the fort for what the seat fires with. Another kind of cannon leaves and arrives with an animation. */
  configure(state: PymCannonState, now = Date.now()): void {
    if (this.root.destroyed) return;
    const spec = pymNativeCannonSpec(this.pack, state);
    const { standing: old } = this;
    if (old && sameLook(old.spec, spec)) {
      old.spec = spec;
      return;
    }
    const arrives = old !== undefined && old.spec.fort.surfaceGroup !== spec.fort.surfaceGroup;
    const label = arrives ? spec.fort.inLabelName : spec.fort.idleLabelName;
    // First the new body: when the pack lacks it, the seat keeps the cannon that it has.
    const actor = this.port.make(spec.body, label);
    if (old) this.retire(old, arrives ? now : undefined);
    this.standing = { spec, actor };
    this.root.add(actor.node);
    enlarge(actor.node, this.scale);
    actor.play(label, arrives ? 1 : 0);
    this.idleAt = this.changingUntil = arrives ? now + labelLength(actor.armature, label) : 0;
    this.tick(now);
  }

  /** No shot and no other bet until the new cannon stands. */
  get changing(): boolean {
    return this.isChangingAt(Date.now());
  }

  isChangingAt(at: number): boolean {
    return !this.root.destroyed && at < this.changingUntil;
  }

  attack(at: number): void {
    const { standing } = this;
    if (!standing || this.isChangingAt(at)) return;
    const { actor, spec } = standing;
    actor.play(spec.fort.fireLabelName, 1);
    this.idleAt = at + labelLength(actor.armature, spec.fort.fireLabelName);
  }

  /** These cannons show no heat. */
  setHeat(_value: number, _blocked: boolean): void {}

  tick(at: number): void {
    if (this.leaving.length > 0) {
      for (const { actor, until } of this.leaving) if (until <= at) actor.dispose();
      this.leaving = this.leaving.filter(({ until }) => until > at);
    }
    if (!this.standing || !this.idleAt || at < this.idleAt) return;
    const { actor, spec } = this.standing;
    actor.play(spec.fort.idleLabelName);
    this.idleAt = 0;
  }

  evidence() {
    const { pack, scale, muzzleLocal: muzzle, standing } = this;
    return {
      pack,
      fortId: standing?.spec.fortId,
      body: standing?.spec.body.armatureName,
      scale,
      muzzle,
      changing: this.changing,
    };
  }

  dispose(): void {
    for (const { actor } of this.leaving) actor.dispose();
    this.standing?.actor.dispose();
    this.leaving = [];
    this.standing = undefined;
    this.root.destroy();
  }

  /** At once, or with its animation from `now` on. */
  private retire({ actor, spec }: Standing, now: number | undefined): void {
    if (now === undefined) return actor.dispose();
    const { outLabelName } = spec.fort;
    actor.play(outLabelName, 1);
    this.leaving.push({ actor, until: now + labelLength(actor.armature, outLabelName) });
  }
}

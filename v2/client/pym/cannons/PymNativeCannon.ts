import { SceneNode, type Point } from '../../../../engine/index';
import { requireValue } from '../../../src/primitives';
import { enlarge } from './enlarge';
import { FortBody } from './FortBody';
import { fortLabels, packFigure } from './pack-cannon';
import {
  PYM_NATIVE_MUZZLE,
  PYM_NATIVE_WORLD_SCALE,
  pymNativeCannonSpec,
  type PymCannonSpec,
  type PymCannonState,
} from './PymNativeCannonRules';

/** A seat's ordinary cannon. Times are those of `performance.now()`; the pack's clock moves the art. */
export class PymNativeCannon {
  readonly root: SceneNode;
  /** Where shots leave it, in the space of its parent. */
  readonly muzzleLocal: Point;
  private spec: PymCannonSpec | undefined;
  private body: FortBody | undefined;
  private leaving: FortBody[] = [];

  constructor(
    readonly pack: number,
    parent: SceneNode,
    state: PymCannonState,
    readonly scale = PYM_NATIVE_WORLD_SCALE,
    private readonly make = packFigure,
  ) {
    requireValue(Number.isFinite(scale) && scale > 0, 'PYM_CANNON_SCALE_INVALID');
    this.root = new SceneNode(`original-pym-${pack}-ordinary-cannon`);
    this.root.input = 'off';
    this.muzzleLocal = { x: PYM_NATIVE_MUZZLE.x * scale, y: PYM_NATIVE_MUZZLE.y * scale };
    this.configure(state);
    parent.add(this.root);
  }

  /** Shows the fort for what the seat fires with. One of another look group leaves and arrives with an animation. */
  configure(state: PymCannonState, now = performance.now()): void {
    if (this.root.destroyed) return;
    const next = pymNativeCannonSpec(this.pack, state);
    const { spec, body: old } = this;
    if (old && spec?.body.id === next.body.id && spec.fort.idleLabelName === next.fort.idleLabelName) {
      this.spec = next;
      old.labels = fortLabels(old.figure, next.fort);
      return;
    }
    const swaps = old !== undefined && spec?.fort.surfaceGroup !== next.fort.surfaceGroup;
    // First the new body: when the pack lacks it, the seat keeps the cannon that it has.
    const figure = this.make(next.body, swaps ? next.fort.inLabelName : next.fort.idleLabelName);
    const body = new FortBody(figure, fortLabels(figure, next.fort));
    this.root.add(figure.node);
    enlarge(figure.node, this.scale);
    if (swaps) {
      old.leave(now);
      this.leaving.push(old);
      body.arrive(now);
    } else {
      old?.dispose();
      body.rest();
    }
    this.spec = next;
    this.body = body;
    this.tick(now);
  }

  /** No shot and no other bet until the new cannon stands. */
  get changing(): boolean {
    return this.isChangingAt(performance.now());
  }

  isChangingAt(at: number): boolean {
    return this.body?.isArrivingAt(at) === true;
  }

  attack(at: number): void {
    if (!this.isChangingAt(at)) this.body?.fire(at);
  }

  /** These cannons show no heat. */
  setHeat(_value: number, _blocked: boolean): void {}

  tick(at: number): void {
    if (this.leaving.length > 0) this.leaving = this.leaving.filter((body) => body.tick(at));
    this.body?.tick(at);
  }

  evidence() {
    const { pack, spec, scale, muzzleLocal: muzzle, changing } = this;
    return { pack, fortId: spec?.fortId, body: spec?.body.armatureName, scale, muzzle, changing };
  }

  dispose(): void {
    for (const body of [...this.leaving, this.body]) body?.dispose();
    this.leaving = [];
    this.body = undefined;
    this.root.destroy();
  }
}

import { ColorMatrixFilter, type SceneNode } from '../../../../../engine/index';
import { dragonSourceFigure } from '../../art';
import { enlarge } from '../../cannons/enlarge';
import { FortBody } from '../../cannons/FortBody';
import { PYM_NATIVE_WORLD_SCALE } from '../../cannons/PymNativeCannonRules';
import { pymSameSpecialBody } from '../../weapons/PymNativeSpecialCannon';
import type { PymSpecialFort } from '../../weapons/weapon-rows';

/** Fades a figure as a whole: by alpha each of its parts would shine through the next. */
// prettier-ignore
const HALF_SEEN = [new ColorMatrixFilter([
  1, 0, 0, 0, 0,
  0, 1, 0, 0, 0,
  0, 0, 1, 0, 0,
  0, 0, 0, 0.5, 0,
])];

/** What a seat's cannon does after a shot: it comes back to rest, stays as it fired, or is away with its shot. */
export type AfterShot = 'rests' | 'stays' | { readonly awayUntil: number };

/** A seat's special cannon, which stands in place of the ordinary one. Times are those of `performance.now()`. */
export class SeatFort {
  /** Bullet type of the cannon that stands; 0 for the ordinary one. */
  type = 0;
  private shown: PymSpecialFort | undefined;
  private body: FortBody | undefined;
  private leaving: FortBody[] = [];
  private stays = false;
  private backAt = 0;

  constructor(
    private readonly linger: boolean,
    private readonly barrel: SceneNode,
    private readonly ordinary: () => SceneNode | undefined,
  ) {}

  /** Without a fort the ordinary cannon comes back. `faded` is how others' cannons look. */
  show(type: number, next: PymSpecialFort | undefined, at: number, faded = false): void {
    const { shown, body: old } = this;
    if (old && next && type === this.type && pymSameSpecialBody(shown?.body, next.body)) {
      this.shown = next;
      old.labels = next.fort;
      return;
    }
    // First the new body: when the pack lacks it, the seat keeps the cannon that it has.
    const body = next && this.build(next, faded);
    if (old) this.retire(old, at);
    body?.arrive(at);
    Object.assign(this, { type: body ? type : 0, shown: next, body, stays: false, backAt: 0 });
    this.showOrdinary(!body);
  }

  isArrivingAt(at: number): boolean {
    return this.body?.isArrivingAt(at) === true;
  }

  fire(at: number, then: AfterShot): void {
    const { body } = this;
    if (!body) return;
    body.fire(at);
    this.stays = then === 'stays';
    if (typeof then !== 'object') return;
    this.backAt = then.awayUntil;
    body.figure.node.visible = false;
  }

  tick(at: number): void {
    const { body } = this;
    if (this.leaving.length > 0) this.leaving = this.leaving.filter((old) => old.tick(at));
    if (!body) return;
    if (!this.stays) body.tick(at);
    if (!this.backAt || at < this.backAt) return;
    this.backAt = 0;
    body.figure.node.visible = true;
  }

  dispose(): void {
    for (const body of [...this.leaving, this.body]) body?.dispose();
    this.leaving = [];
    this.shown = this.body = undefined;
    this.type = 0;
    this.showOrdinary(true);
  }

  private showOrdinary(visible: boolean): void {
    const ordinary = this.ordinary();
    if (ordinary) ordinary.visible = visible;
  }

  private retire(old: FortBody, at: number): void {
    const { outFXLabelName, outLabelName } = old.labels;
    const label = [outFXLabelName, outLabelName].find((name) => old.figure.lengthMs(name));
    if (!this.linger || !label) return old.dispose();
    old.leave(at, label);
    this.leaving.push(old);
  }

  private build({ fort, body }: PymSpecialFort, faded: boolean): FortBody {
    const figure = dragonSourceFigure(body, fort.inLabelName);
    enlarge(this.barrel.add(figure.node), PYM_NATIVE_WORLD_SCALE);
    if (faded) figure.node.filters = HALF_SEEN;
    return new FortBody(figure, fort);
  }
}

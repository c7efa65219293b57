import { ColorMatrixFilter, type SceneNode } from '../../../../engine/index';
import type { PymMode } from '../../../src/records/pym';
import type { PymDisplayRecord } from '../../../src/records/pym-art';
import { dragonSourceArmature } from '../art';
import { enlarge } from '../cannons/enlarge';
import { FortBody } from '../cannons/FortBody';
import { PYM_NATIVE_WORLD_SCALE } from '../cannons/PymNativeCannonRules';
import { pymNativeSpecialCannon, pymSameSpecialBody } from './PymNativeSpecialCannon';
import { pymImportedWeapon } from './PymWeaponPresentation';
import type { PymFortRow } from './weapon-rows';

/** What a seat shows while it fires a free or a paid weapon. */
export interface SpecialFort {
  readonly fort: PymFortRow;
  readonly body: PymDisplayRecord;
}

/** Fades a figure as a whole: by alpha each of its parts would shine through the next. */
// prettier-ignore
const HALF_SEEN = [new ColorMatrixFilter([
  1, 0, 0, 0, 0,
  0, 1, 0, 0, 0,
  0, 0, 1, 0, 0,
  0, 0, 0, 0.5, 0,
])];

/** Nothing for the ordinary bullet, and for weapons without a cannon of their own. */
export const specialFort = (pack: number, type: number, mode?: PymMode): SpecialFort | undefined =>
  pymNativeSpecialCannon(pack, type, mode) ?? pymImportedWeapon(pack, type);

/** A seat's special cannon, which stands in place of the ordinary one. Times are wall-clock milliseconds. */
export class PymSpecialCannon {
  private shown: SpecialFort | undefined;
  private body: FortBody | undefined;
  private leaving: FortBody[] = [];

  constructor(
    private readonly pack: number,
    private readonly barrel: SceneNode,
    private readonly ordinary: SceneNode,
  ) {}

  /** Without a fort the ordinary cannon comes back. `faded` is how others' cannons look. */
  show(next: SpecialFort | undefined, at: number, faded = false): void {
    const { shown, body: old } = this;
    if (old && next && pymSameSpecialBody(shown?.body, next.body)) {
      this.shown = next;
      old.labels = next.fort;
      return;
    }
    const body = next && this.build(next, faded);
    if (old) this.retire(old, at);
    body?.arrive(at);
    this.shown = next;
    this.body = body;
    this.ordinary.visible = !body;
  }

  attack(at: number): void {
    this.body?.fire(at);
  }

  tick(at: number): void {
    if (this.leaving.length > 0) this.leaving = this.leaving.filter((body) => body.tick(at));
    this.body?.tick(at);
  }

  dispose(): void {
    for (const body of [...this.leaving, this.body]) body?.dispose();
    this.leaving = [];
    this.shown = this.body = undefined;
    this.ordinary.visible = true;
  }

  /** In 7001 special cannons are gone at once. */
  private retire(old: FortBody, at: number): void {
    if (this.pack === 7001) return old.dispose();
    const { outFXLabelName, outLabelName } = old.labels;
    const hasEffect = old.actor.armature.animation.hasAnimation(outFXLabelName);
    old.leave(at, hasEffect ? outFXLabelName : outLabelName);
    this.leaving.push(old);
  }

  private build({ fort, body }: SpecialFort, faded: boolean): FortBody {
    const actor = dragonSourceArmature(body, fort.inLabelName);
    enlarge(this.barrel.add(actor.node), PYM_NATIVE_WORLD_SCALE);
    if (faded) actor.node.filters = HALF_SEEN;
    return new FortBody(actor, fort);
  }
}

import { WHEEL_FISH } from '../../../../src/mirror-marl/specials';
import { fieldsOf, list } from '../../../../src/packages/model/records';
import type { ServerMs } from '../../../../src/records/authority';
import { isPaid } from '../amounts';
import { marl5009SettlementType, type Marl5009SettlementEntry } from '../rewards/Marl5009Settlement';
import type { Stage2Scene } from './MarlStage2Native';
import { Receipts } from './Receipts';
import { Stage2Scope, type FeatureNews, type MarlStage2Notice } from './Stage2Scope';

/** What wheels and pearls share: the stay that they belong to, their receipts and their badges. */
export class Stage2Desk {
  readonly scope: Stage2Scope;
  readonly receipts: Receipts;

  constructor(readonly scene: Stage2Scene) {
    this.scope = new Stage2Scope(() => scene.currentEpoch());
    this.receipts = new Receipts(scene, this.scope);
  }

  /** Shows once what a feature has paid. Where the player's seat isn't shown, a later word may still do so. */
  settle(
    { id, uid }: MarlStage2Notice,
    entry: { readonly type: number; readonly units: unknown; readonly at: ServerMs } & Pick<
      Marl5009SettlementEntry,
      'slot' | 'zOrder'
    >,
  ): void {
    const { settled } = this.scope;
    const { units } = entry;
    if (settled.has(id) || !isPaid(units)) return;
    if (this.scene.settle({ ...entry, uid, units })) settled.set(id, true);
  }

  settleWheel({ notice, body }: FeatureNews, at: ServerMs): void {
    if (notice.kind === 'variant') {
      const { amount } = fieldsOf(body.single_info ?? body.double_info);
      this.settle(notice, { type: marl5009SettlementType.wheel, units: String(amount), at });
      return;
    }
    const units = fieldsOf(body._marlStage2Restore).amountUnits ?? fieldsOf(list(body.fish_killed)[0]).bonus;
    this.settle(notice, { type: WHEEL_FISH, units: String(units), at });
  }
}

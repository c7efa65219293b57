/*
 * Performances are what a special result plays over the battle: flat ones here, those in the sea among the shows. A mask darkens
 * the battle for them.
 */
import { Component, Label } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { whileIn } from '../battle/BattleProxy';
import { SeatProxy } from '../battle/seats/SeatProxy';
import { MvcUtil, notify, RootMediator, type EventMap } from '../framework/mvc';
import { getSpecialFeatureResultByName, getTargetId, type SCSyncProtocolData } from '../protocol/sync';
import { SceneEnum } from '../scene/events';
import { tables } from '../tables/TableProxy';
import { AnimationNode } from '../util/AnimationNode';
import { getWinString } from '../util/numbers';
import { Performance3DEvent, PerformanceEvent, PerformanceMaskEvent, type PerformanceData, type Place } from './events';
import { holdWin, releaseWin } from './held-wins';
import { opacityOf, PresentationComponent } from './presentation';
import { entriesOf, HIT_CODES, paidEntries, resultCommands } from './selections';

/** On the node that darkens the battle. */
class PerformanceMaskLayerComponent extends Component {
  override onLoad(): void {
    const mediator = MvcUtil.retrieveMediator(PerformanceMaskMediator.NAME) as PerformanceMaskMediator;
    mediator.setLayer(this);
  }
}

/** The mask stays as long as anybody wants it. */
export class PerformanceMaskMediator extends RootMediator {
  static override readonly NAME = 'PerformanceMaskMediator';
  private layer: Component | undefined;
  private count = 0;

  setLayer(layer: Component): void {
    this.layer = layer;
    // A new layer begins at zero, so the node is hidden whatever state it was loaded in.
    this.reset();
  }

  override registerNotification(): EventMap {
    return {
      ...whileIn(SceneEnum.Battle, () => ({ enable: () => this.reset(), disable: () => this.reset() })),
      [PerformanceMaskEvent.SHOW]: () => this.check(1),
      [PerformanceMaskEvent.HIDE]: () => this.check(-1),
    };
  }

  private reset(): void {
    this.count = 0;
    // A change of 0 leaves the count as it is and just brings the node into line with it.
    this.check(0);
  }

  private check(change: number): void {
    // Without a layer the count is left alone as well, so requests from before `setLayer` are not
    // made up for.
    if (!this.layer?.isValid) return;
    // Two SHOW and one HIDE leave 1, so the mask stays. A HIDE that comes after a reset would give
    // -1 and make the next SHOW end at 0, without a mask; the lower bound keeps it at 0.
    this.count = Math.max(0, this.count + change);
    this.layer.node.active = this.count > 0;
  }
}

/**
 * Sends one PLAY for each entry of the target's row under this code, provided that the result
 * carries its flag and the player has a seat here.
 */
export const PERFORMANCE_COMMANDS = resultCommands('Performance', ['SF_44'], (sync, code) => {
  const { playerId } = sync;
  if (!getSpecialFeatureResultByName(sync, code)?.flag || !SeatProxy.getInstance().checkPlayerID(playerId)) return;
  for (const config of entriesOf<PerformanceConfig>(tables().getPerformanceSetTableData(getTargetId(sync))?.[code]))
    notify(PerformanceEvent.PLAY, {
      tableEntityID: config.id,
      syncData: sync,
      config,
      playerId,
    } satisfies PerformanceData);
});

interface PerformanceConfig {
  readonly id: number;
}

/** In the sea, where the hit's target is. */
export const perform = (syncData: SCSyncProtocolData, config: PerformanceConfig, position: Place): void =>
  notify(Performance3DEvent.PLAY, {
    tableEntityID: config.id,
    syncData,
    config,
    playerId: syncData.playerId,
    extra: { position },
  } satisfies PerformanceData);

const performCell = (sync: SCSyncProtocolData, cell: string | undefined) => {
  // One hit can play several: each pair of entry and point becomes a message of its own.
  for (const { entry, point } of paidEntries(sync, cell)) perform(sync, entry, point);
};

/** Special targets have commands of their own (`shows`). */
export const PERFORMANCE_3D_COMMANDS = [
  ...resultCommands('Performance3D', HIT_CODES, (sync, code) =>
    performCell(sync, tables().getPerformance3DSetTableData(getTargetId(sync))?.[code]),
  ),
  ...resultCommands('Performance3D', ['MN_050'], (sync, code) =>
    performCell(sync, tables().getPerformance3DContSetTableData(getTargetId(sync))?.[code]),
  ),
];

/** Shows the sum. It counts for the winner when the show is over, where its row says so. */
class FXPerformanceComponent extends PresentationComponent<PerformanceData> {
  protected readonly events = PerformanceEvent;
  private model: AnimationNode | undefined;
  private sum: Label | null = null;

  private get row() {
    return tables().getPerformanceTableData(this.data.tableEntityID)!;
  }

  protected override initFX(): void {
    // The node keeps the model of its first record. That fits later ones, since `play` asks the
    // pool for nodes by row id.
    const { resType, resID } = this.row;
    this.model = new AnimationNode();
    this.model.setData(resType, resID, this.node);
    // A model need not have this slot; `playFX` then shows no sum.
    this.sum = this.model.slot('Amount')?.getComponent(Label) ?? null;
  }

  protected playFX(): void {
    const { row, data, model } = this;
    const { syncData } = data;
    const { totalWin } = syncData.spinResult!.mechanismResult;
    // Held before anything is shown and released in `onCompleteFX` under the same test of the row,
    // so the two calls pair up.
    if (row.isHold) holdWin(syncData);
    if (this.sum) this.sum.string = getWinString(totalWin);
    this.opacity = opacityOf(row, syncData.isSelf);
    // Another player's performance leaves the battle bright. The mask counts, so this SHOW needs
    // the HIDE in `onCompleteFX`.
    if (syncData.isSelf) notify(PerformanceMaskEvent.SHOW);
    // The length that `play` returns sets the end. If the show is ended sooner, the base class
    // drops this timer, so it can't cut short the next record on the same node.
    this.scheduleOnce(() => this.onComplete(), model!.play(row.animationName));
  }

  protected override onCompleteFX(): void {
    const { syncData } = this.data;
    if (this.row.isHold) releaseWin(syncData);
    if (syncData.isSelf) notify(PerformanceMaskEvent.HIDE);
  }
}

script('Performances', { PerformanceMaskLayerComponent, FXPerformanceComponent });

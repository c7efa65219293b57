/*
 * The kinds that need nothing of their own: a table, a layer, and how hits reach them. Their notifications and records stand in
 * `events.ts`, their components in the folders and files called after them.
 */
import { tables } from '../tables/TableProxy';
import {
  BillboardEvent,
  Coin3DEvent,
  CoinEvent,
  CriticalEvent,
  Effect3DEvent,
  MedalEvent,
  Performance3DEvent,
  PerformanceEvent,
  SceneBillboardEvent,
  ScoreEvent,
  type BillboardData,
  type Coin3DData,
  type CoinData,
  type CriticalData,
  type Effect3DData,
  type MedalFXData,
  type PerformanceData,
  type PresentationEvents,
  type ScoreData,
} from './events';
import { PresentationProxy, type PresentationKind } from './presentation';

/** Tables of presentations. "Coin" has its settings in "CoinConfig". */
type Name =
  | 'Coin'
  | 'Coin3D'
  | 'Score'
  | 'Medal'
  | 'Critical'
  | 'Effect'
  | 'Effect3D'
  | 'Performance'
  | 'Performance3D'
  | 'Billboard'
  | 'Bonus';

export const kindOf = (
  name: Name,
  events: PresentationEvents,
  layer: PresentationKind['layer'],
  more: Partial<PresentationKind> = {},
): PresentationKind => ({
  events,
  layer,
  row: (id) => tables()[`get${name}TableData`](id),
  config: () => tables()[`get${name}ConfigTableData`](),
  ...more,
});

export const ofHits = (name: string) => ({ syncs: `SCSync${name}Command` as const });

export class CoinProxy extends PresentationProxy<CoinData> {
  static override readonly NAME = 'CoinProxy';
  protected readonly kind = kindOf('Coin', CoinEvent, 'UI_2D', ofHits('Coin'));
}

export class Coin3DProxy extends PresentationProxy<Coin3DData> {
  static override readonly NAME = 'Coin3DProxy';
  protected readonly kind = kindOf('Coin3D', Coin3DEvent, 'UI_3D', ofHits('Coin3D'));

  /** Whoever shoots asks all that may hold his shots back. Coins on their way don't. */
  canFire(): boolean {
    return true;
  }
}

export class ScoreProxy extends PresentationProxy<ScoreData> {
  static override readonly NAME = 'ScoreProxy';
  protected readonly kind = kindOf('Score', ScoreEvent, 'UI_2D', ofHits('Score'));
}

export class MedalProxy extends PresentationProxy<MedalFXData> {
  static override readonly NAME = 'MedalProxy';
  protected readonly kind = kindOf('Medal', MedalEvent, 'UI_2D', ofHits('Medal'));
}

export class CriticalProxy extends PresentationProxy<CriticalData> {
  static override readonly NAME = 'CriticalProxy';
  protected readonly kind = kindOf('Critical', CriticalEvent, 'UI_2D', ofHits('Critical'));
}

export class Effect3DProxy extends PresentationProxy<Effect3DData> {
  static override readonly NAME = 'Effect3DProxy';
  protected readonly kind = kindOf('Effect3D', Effect3DEvent, 'UI_3D');
}

export class PerformanceProxy extends PresentationProxy<PerformanceData> {
  static override readonly NAME = 'PerformanceProxy';
  protected readonly kind = kindOf('Performance', PerformanceEvent, 'UI_2D', {
    ...ofHits('Performance'),
    checksTarget: () => tables().getPerformanceConfigTableData().checkSyncSymbolExist,
  });
}

export class Performance3DProxy extends PresentationProxy<PerformanceData> {
  static override readonly NAME = 'Performance3DProxy';
  protected readonly kind = kindOf('Performance3D', Performance3DEvent, 'UI_3D', ofHits('Performance3D'));
}

export class BillboardProxy extends PresentationProxy<BillboardData> {
  static override readonly NAME = 'BillboardProxy';
  protected readonly kind = kindOf('Billboard', BillboardEvent, 'UI_2D');
}

/** Billboards of the sea itself. They have a layer of their own. */
export class SceneBillboardProxy extends PresentationProxy<BillboardData> {
  static override readonly NAME = 'SceneBillboardProxy';
  protected readonly kind = kindOf('Billboard', SceneBillboardEvent, 'UI_2D');
}

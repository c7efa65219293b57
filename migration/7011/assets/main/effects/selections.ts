/*
 * What a hit shows is selected by tables, one for each kind of presentation: a row for each target, a column for each code of
 * the server's results, and in the cell a list of entries.
 */
import type { Vec3 } from '../../../../../hosted/engine';
import { LockPointSymbolComponent } from '../battle/attack/lock-points';
import { SymbolProxy } from '../battle/targets/SymbolProxy';
import { commandOf, type CommandClass } from '../framework/mvc';
import { getMasterHitOdds, getMasterTotalWin, getTargetSN, type SCSyncProtocolData } from '../protocol/sync';
import { TableUtil } from '../tables/TableProxy';

/** The entries of a cell, in their order. One that can't be read shows nothing. */
export function entriesOf<Entry>(cell: string | undefined): readonly Entry[] {
  if (!cell || TableUtil.isNull(cell)) return [];
  try {
    const entries: unknown = JSON.parse(cell);
    return Array.isArray(entries) ? (entries as Entry[]) : [];
  } catch {
    return [];
  }
}

/** "30-100" and "30~100" take both their ends in; "30" has no upper one. */
export function isInRange(range: string, odds: number): boolean {
  const [low = Number.NaN, high = Infinity] = range.split(/[-~]/u).map(Number);
  return odds >= low && odds <= high;
}

/** How a hit may have paid. */
export type HitCode = 'MN_056' | 'MN_058' | 'MN_059';
export const HIT_CODES: readonly HitCode[] = ['MN_056', 'MN_058', 'MN_059'];

/** Commands that a kind of presentations has for results: "MN056SCSyncScoreCommand". */
export const resultCommands = <Code extends string>(
  kind: string,
  codes: readonly Code[],
  show: (sync: SCSyncProtocolData, code: Code) => void,
): CommandClass[] =>
  codes.map((code) =>
    commandOf(`${code.replace('_', '')}SCSync${kind}Command`, (sync: SCSyncProtocolData) => show(sync, code)),
  );

/** Where the target of a hit is aimed at, in the world. Nothing when it has gone. */
export function targetPoint(sync: SCSyncProtocolData): Vec3 | undefined {
  const node = SymbolProxy.getInstance().getObjectBySN(getTargetSN(sync));
  return (node?.getComponent(LockPointSymbolComponent)?.getLockPoint() ?? node?.worldPosition)?.clone();
}

interface Selected {
  /** The row of the kind's table. */
  readonly id: number;
  /** What the hit has to pay, where that matters. */
  readonly odds?: string;
}

/** What a cell has for a hit that has paid, and where its target is. */
export function paidEntries<Entry extends Selected>(
  sync: SCSyncProtocolData,
  cell: string | undefined,
): { readonly entry: Entry; readonly point: Vec3 }[] {
  const point = getMasterTotalWin(sync) === 0 ? undefined : targetPoint(sync);
  const odds = getMasterHitOdds(sync);
  const entries = entriesOf<Entry>(cell).filter((entry) => !entry.odds || isInRange(entry.odds, odds));
  return point ? entries.map((entry) => ({ entry, point })) : [];
}

import { captureBy, captureRow, messageCode, type SourceDispatch } from '../../numeric/pym-captures';
import type { PymCapture } from '../../records/pym-capture';
import type { SourcePackId } from '../../records/source-pack';
import { isCriticalMultiple } from '../bonus/plan';
import { pymRules } from '../rules';
import { isPymFree, isPymPaid, pymWeapon } from '../weapons';
import { speciesSymbol } from './species';

/** A game pack's own tables, by name; a row's columns are the pack's. */
export type PackTables = Readonly<Record<string, readonly PackRow[] | undefined>>;
export type PackRow = Readonly<Record<string, unknown>>;

export const packRow = (tables: PackTables, table: string, id: unknown): PackRow | undefined =>
  tables[table]?.find((row) => row.id === id);

const CRITICAL = 'SF_15';

/** Reads the pack's own table, and the built-in one for what that leaves out. */
export function sourceDispatch(
  pack: SourcePackId,
  tables: PackTables,
  symbol: number,
  bulletType: number,
): SourceDispatch {
  const codes = packRow(tables, 'SymbolAndBulletType', symbol)?.[`bulletType${bulletType}`];
  if (Array.isArray(codes)) {
    const message = codes.find((code): code is string => typeof code === 'string' && code.startsWith('MN_'));
    return { ...(message && { message }), critical: codes.includes(CRITICAL) };
  }
  return captureBy(pack, symbol, bulletType);
}

const hasTable = (pack: number): pack is SourcePackId => pymRules(pack)?.captures.haveTable === true;

export const pymSupportsSourceCritical = (
  pack: number,
  symbol: number,
  bulletType: number,
  tables: PackTables = {},
): boolean => hasTable(pack) && sourceDispatch(pack, tables, symbol, bulletType).critical;

export function pymUsesSourceCritical(
  pack: number,
  tables: PackTables,
  { payout, species }: PymCapture,
  bulletType: number,
): boolean {
  return (
    isCriticalMultiple(payout.critical?.multiple) &&
    pymSupportsSourceCritical(pack, speciesSymbol(species), bulletType, tables)
  );
}

/** What paid cannons bring where no table tells it, to the small fish of a chain as well, which they can't hit. */
const PAID = 47;

/** The pack table column with a capture's coins, scores, effects and medals. */
export function coinMessage(
  pack: number,
  { species, payout }: PymCapture,
  bulletType: number,
  tables: PackTables,
): string | undefined {
  const symbol = speciesSymbol(species);
  if (hasTable(pack)) return sourceDispatch(pack, tables, symbol, bulletType).message;
  if (symbol >= 900) return 'MN_060';
  const grant = payout.magazineGrant?.type;
  if (grant !== undefined) return isPymFree(pack, grant) ? 'MN_045' : undefined;
  if (isPymPaid(pack, bulletType)) return messageCode(captureRow(pack, symbol)?.messages.paid ?? PAID);
  return pymWeapon(pack, bulletType) ? 'MN_043' : undefined;
}

import { dragonSymbol } from '../../numeric/source-packs';
import { isInteger, isRecord } from '../../primitives';
import type { PymCapture } from '../../records/pym-capture';
import { pymRules } from '../rules';
import { coinMessage, packRow, pymUsesSourceCritical, type PackRow, type PackTables } from './dispatch';
import { speciesSymbol } from './species';

/** A row of the pack's `Coin` table; its art and sound columns are the drawing's business. */
export type CoinRow = PackRow & { readonly id: number; readonly componentName: string };

/** One burst of coins of a capture. */
export interface PymCoinPlan {
  coin: CoinRow;
  /** 1 to 64. */
  count: number;
  /** Milliseconds from the capture to the first coin. */
  delay: number;
  /** Milliseconds that the coins lie before they fly to the seat. */
  gainDelay: number;
  strategy: string;
  message: string;
}

const MAX_COINS = 64;
/** Bullet type of the machine gun, the one weapon with coins of its own. */
const MACHINE = 5;

const COMPONENTS = new Set([
  'OddCoinComponent',
  'OddRandomPositionAndRotationCoinComponent',
  'SortCoinComponent',
  'RandomCoinComponent',
  'RandomBulletCoinComponent',
  'SeasonalRandomCoinComponent',
]);

const isCosmetic = (pack: number, { payout, species }: PymCapture): boolean =>
  isInteger(payout.magazineGrant?.count, 1) &&
  pymRules(pack)?.captures.coinsForShots === true &&
  dragonSymbol(species)?.kind === 'weapon';

/** The coins that a capture scatters, by the pack's own tables. */
export function originalCoinPlans(
  pack: number,
  tables: PackTables,
  capture: PymCapture,
  bulletType = 0,
): PymCoinPlan[] {
  const { payout, reward, species } = capture;
  const grant = payout.magazineGrant;
  const paying = reward > 0 || isCosmetic(pack, capture);
  if (!paying && grant?.type !== MACHINE) return [];
  const message = pymUsesSourceCritical(pack, tables, capture, bulletType)
    ? 'SF_15'
    : coinMessage(pack, capture, bulletType, tables);
  if (!message) return [];
  const entries = readList(packRow(tables, 'CoinSet', speciesSymbol(species))?.[message]);
  return entries.flatMap((entry) => {
    const bullet = entry.strategy === 'Bullet';
    if (!bullet && !paying) return [];
    const burst = coinsOf(entry, bullet ? grant?.count : payout.multiple);
    const coin = burst && (packRow(tables, 'Coin', burst.coin) as CoinRow | undefined);
    if (!coin || !COMPONENTS.has(coin.componentName) || !isInteger(burst.count, 1) || !fires(entry, bulletType)) {
      return [];
    }
    const plan: PymCoinPlan = {
      coin,
      count: Math.min(burst.count, MAX_COINS),
      delay: milliseconds(entry.elapsedTime),
      gainDelay: milliseconds(entry.gainElapsedTime),
      strategy: String(entry.strategy),
      message,
    };
    return [plan];
  });
}

/** Coin row and number of coins of one entry; nothing when it doesn't fit the odd. */
function coinsOf(entry: PackRow, odd: number | undefined): { coin: unknown; count: unknown } | undefined {
  if (odd !== undefined && Number.isFinite(odd) && !withinOdds(entry.odds, odd)) return undefined;
  if (entry.strategy === 'General') return { coin: entry.id, count: entry.count };
  if (odd === undefined || !(odd > 0)) return undefined;
  switch (entry.strategy) {
    case 'Odd':
      return { coin: odd < 10 ? 2 : 1, count: originalCoinCount(odd) };
    case 'SymbolOdd':
      return { coin: entry.id, count: originalCoinCount(odd) };
    case 'Odds':
    case 'Bullet': {
      const cap = Number(entry.maxCoinCount);
      return { coin: entry.id, count: Math.min(Math.ceil(odd / 5), cap > 0 ? cap : Infinity) };
    }
    default:
      return undefined;
  }
}

export function originalCoinCount(odd: number): number {
  if (odd < 10) return Math.max(0, Math.floor(odd));
  if (odd < 15) return 5;
  if (odd < 50) return 6;
  return odd < 100 ? 8 : 10;
}

const fires = ({ bulletType: wanted }: PackRow, bulletType: number): boolean =>
  !wanted || wanted === (bulletType === MACHINE ? 'Bazooka' : 'NormalBullet');

function withinOdds(odds: unknown, odd: number): boolean {
  const [, low, high] = /^\s*([0-9.]+)\s*-\s*([0-9.]+)\s*$/.exec(String(odds)) ?? [];
  return low === undefined || (odd >= Number(low) && odd <= Number(high));
}

const milliseconds = (value: unknown): number => Math.max(0, Number(value) || 0);

/** A column holds "NULL", a list, or a list as JSON text. */
function readList(column: unknown): PackRow[] {
  if (typeof column !== 'string') return Array.isArray(column) ? column.filter(isRecord) : [];
  try {
    const list: unknown = JSON.parse(column);
    return Array.isArray(list) ? list.filter(isRecord) : [];
  } catch {
    return [];
  }
}

import { byGame } from '../pym/by-game';
import { isPymFree, isPymPaid, PYM_DRILL, pymWeapon, pymWeaponTypes } from '../pym/weapons';
import type { SourcePackId, SymbolDispatch } from '../records/source-pack';
import { idRange as ids } from './id-range';

/** The messages that captures bring, by the kind of weapon that makes them: 3 stands for "MN_003". */
interface CaptureMessages {
  /** By the ordinary cannon. */
  readonly plain: number;
  /** By free weapons, where they bring one, and by the drill where it does otherwise. */
  readonly free?: number;
  readonly drill?: number;
  readonly paid: number;
}

/** What captures bring. Whom a weapon can't hit stands with the weapon. */
export interface CaptureRow {
  readonly symbols: readonly number[];
  readonly messages: CaptureMessages;
  /** Whose captures may be critical. */
  readonly critical?: 'paid' | 'all';
}

// prettier-ignore
export const SOURCE_CAPTURE = byGame<readonly CaptureRow[]>({
  7001: [
    { symbols: ids(0, 16),                messages: { plain: 3,  free: 6,  paid: 27 }, critical: 'paid' },
    { symbols: ids(100, 102),             messages: { plain: 3,  free: 8,  paid: 3 } },
    { symbols: [103],                     messages: { plain: 12, free: 12, drill: 28, paid: 12 } },
    { symbols: [104],                     messages: { plain: 3,  free: 8,  paid: 27 }, critical: 'paid' },
    { symbols: ids(200, 202),             messages: { plain: 4,  free: 5,  paid: 4 } },
  ],
  7003: [
    { symbols: [...ids(0, 19), 100, 101, 300],
                                          messages: { plain: 43, free: 43, paid: 47 }, critical: 'paid' },
    { symbols: [102, 105, 106, 107],      messages: { plain: 43, free: 43, paid: 43 } },
    { symbols: [103],                     messages: { plain: 43, free: 43, paid: 46 } },
    { symbols: [108],                     messages: { plain: 43, free: 43, paid: 48 } },
    { symbols: [200, 201],                messages: { plain: 45, free: 45, paid: 47 }, critical: 'paid' },
    { symbols: ids(900, 902),             messages: { plain: 60, free: 60, paid: 60 } },
  ],
  7004: [
    { symbols: [...ids(0, 16), ...ids(100, 102), ...ids(301, 305)],
                                          messages: { plain: 3,  free: 6,  paid: 27 }, critical: 'paid' },
    { symbols: [103],                     messages: { plain: 12, free: 11, paid: 12 } },
    { symbols: [104],                     messages: { plain: 12, free: 12, paid: 12 } },
    { symbols: [200, 201],                messages: { plain: 4,  free: 6,  paid: 27 }, critical: 'paid' },
    { symbols: [900, 901],                messages: { plain: 60,           paid: 60 }, critical: 'all' },
    { symbols: [902, 903],                messages: { plain: 60, free: 60, paid: 60 }, critical: 'all' },
  ],
});

export const captureRow = (pack: number, symbol: number): CaptureRow | undefined =>
  SOURCE_CAPTURE.get(pack)?.find(({ symbols }) => symbols.includes(symbol));

export const messageCode = (message: number) => `MN_${String(message).padStart(3, '0')}`;

/** What a capture by a bullet type brings: the message that names its coins, and whether it may show a critical. */
export interface SourceDispatch {
  message?: string;
  critical: boolean;
}

export function captureBy(pack: SourcePackId, symbol: number, type: number): SourceDispatch {
  const row = captureRow(pack, symbol);
  const weapon = pymWeapon(pack, type);
  const hits = weapon?.intervalMs !== undefined && !weapon.spares.includes(symbol);
  const message = row && hits && messageOf(row.messages, pack, type);
  if (!message) return { critical: false };
  return {
    message: messageCode(message),
    critical: row.critical === 'all' || (!!row.critical && isPymPaid(pack, type)),
  };
}

function messageOf(messages: CaptureMessages, pack: SourcePackId, type: number): number | undefined {
  const { plain, free, drill, paid } = messages;
  if (isPymPaid(pack, type)) return paid;
  if (!isPymFree(pack, type)) return plain;
  return type === PYM_DRILL ? (drill ?? free) : free;
}

/** Features beside the message: what every hit of the game may bring, and what its free weapons may. */
const ALWAYS: Record<SourcePackId, string[]> = { 7001: [], 7003: ['SF_38'], 7004: [] };
const freeFeatures = (pack: SourcePackId, type: number): string[] =>
  isPymFree(pack, type) ? ['SF_01', ...(pack === 7001 && type === PYM_DRILL ? ['SF_04'] : [])] : [];

const BONUS: Record<SourcePackId, SymbolDispatch['bonusByMechanism']> = { 7001: {}, 7003: { SF_38: [2] }, 7004: {} };

export function symbolDispatch(pack: SourcePackId, symbol: number): SymbolDispatch {
  const brannByBullet: Record<string, string> = {};
  const allowedByBullet: Record<string, string[]> = {};
  for (const type of pymWeaponTypes(pack)) {
    const { message, critical } = captureBy(pack, symbol, type);
    brannByBullet[type] = message ?? 'NULL';
    allowedByBullet[type] = message
      ? [message, ...ALWAYS[pack], ...freeFeatures(pack, type), ...(critical ? ['SF_15'] : [])]
      : [];
  }
  return { brannByBullet, allowedByBullet, bonusByMechanism: BONUS[pack] };
}

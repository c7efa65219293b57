import { isInteger, isRecord, requireValue } from '../primitives';
import type { AuthorityPlayer, ServerMs } from '../records/authority';
import { isFiniteNumber } from './numbers';

/** 1 summons a fish, 2 freezes the pond, 3 makes the cannon rage. */
export type VoskPropType = 1 | 2 | 3;

export interface VoskProp {
  type: VoskPropType;
  count: number;
  /** 0 for none. */
  cooldownUntil: ServerMs;
  activeUntil: ServerMs;
}

export const VOSK_PROP_TYPES: readonly VoskPropType[] = [1, 2, 3];

/** What players call them. */
export const VOSK_PROP_NAMES: Readonly<Record<VoskPropType, string>> = { 1: '召唤', 2: '冰冻', 3: '狂暴' };

export const isPropType = (value: unknown): value is VoskPropType => VOSK_PROP_TYPES.includes(value as VoskPropType);

/** A player's three props in the order of their types; those that he doesn't have count 0. */
export function keelVoskProps({ vosk }: Pick<AuthorityPlayer, 'vosk'>): VoskProp[] {
  const rows = vosk?.props ?? [];
  requireValue(Array.isArray(rows) && rows.length <= VOSK_PROP_TYPES.length, 'KEEL_VOSK_PROPS');
  const held = new Map(rows.map((row: unknown) => [(row as VoskProp | undefined)?.type, row]));
  requireValue(held.size === rows.length && rows.every(isProp), 'KEEL_VOSK_PROPS');
  return VOSK_PROP_TYPES.map((type) => {
    const { count, cooldownUntil, activeUntil } = (held.get(type) ?? NO_PROP) as Omit<VoskProp, 'type'>;
    return { type, count, cooldownUntil, activeUntil };
  });
}

const NO_PROP = { count: 0, cooldownUntil: 0, activeUntil: 0 };

const isProp = (row: unknown): row is VoskProp =>
  isRecord(row) &&
  isPropType(row.type) &&
  isInteger(row.count) &&
  isFiniteNumber(row.cooldownUntil, 0) &&
  isFiniteNumber(row.activeUntil, 0);

/** What the player reads when he can't use a prop. */
export const VOSK_PROP_TEXTS = {
  VOSK_PROP_EMPTY: '道具已用完，打鱼有机会掉落。',
  VOSK_PROP_COOLDOWN: '道具冷却中，请稍候。',
  VOSK_PROP_UNAVAILABLE: '金龙来袭时不能使用这个道具。',
};

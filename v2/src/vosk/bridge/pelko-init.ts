/*
 * Checks the starting record of 38003 with codes of its own, stopping at the first fault. Members
 * and settings are checked before the messages, because a message about fish is judged by the path
 * list that the settings supply. The room status and the props get no rules here: they are wrapped
 * as messages of the game's protocol and go through the same check as live ones. The input itself
 * is handed back.
 */
import { isRecord, requireValue, type Fields } from '../../primitives';
import type { VoskBridgeInit } from '../records';
import { PELKO_CHECKS } from './checks';
import { validateWdExchangeView, type WdExchangeView } from './exchange';
import { assertPelkoHarmless } from './pelko-harmless';
import { PELKO_TOP_LEVEL, pelkoMembers, type PelkoMember } from './pelko-members';
import { validatePelkoSource, type PelkoSource } from './pelko-source';

const { id, integer, number } = PELKO_CHECKS;
/**
 * Levels count from 0, so a top level of 4 makes 5 cannons.
 */
const LEVELS = PELKO_TOP_LEVEL + 1;
const FISH_TYPES = 24;
const RATIOS: readonly string[] = ['1:5', '1:1'];

export const PELKO_GAME = 38003;

/** 38003 changes at two ratios only. */
export function validatePelkoExchange(view: unknown): WdExchangeView {
  // The general check also lets '2:1' and '4:1' pass, so the ratio is narrowed afterwards.
  const checked = validateWdExchangeView(view);
  requireValue(RATIOS.includes(checked.ratio), 'PELKO_EXCHANGE_RATIO');
  return checked;
}

/** Checks the record that the game page of 38003 starts from, and hands it on. */
export function validatePelkoInit(input: unknown): VoskBridgeInit {
  assertPelkoHarmless(input);
  const isOwn =
    isRecord(input) &&
    input.type === 'vosk.bridge.init' &&
    input.protocol === 1 &&
    input.gameType === PELKO_GAME &&
    input.gamePack === 'vosk38003-v1';
  requireValue(isOwn, 'PELKO_INIT');
  id(input.roomId);
  integer(input.epoch, 1);
  integer(input.revision);
  integer(input.ownSeat, 0, 3);
  const own = ownMember(input);
  const paths = requireSettings((input.settings ?? {}) as Fields);
  requireSources(input, paths);
  if (input.wdExchange != null) {
    const { credit } = validatePelkoExchange(input.wdExchange);
    // Compared as text, so '12.0' and '12' differ.
    requireValue(credit === own.balance, 'PELKO_EXCHANGE_CREDIT');
  }
  return input as unknown as VoskBridgeInit;
}

function ownMember({ members, ownSeat }: Fields): PelkoMember {
  requireValue(Array.isArray(members) && members.length > 0, 'PELKO_MEMBERS');
  // The map is keyed by seat, so an own seat without a player gives undefined and fails on the
  // next line.
  const own = pelkoMembers(members).get(ownSeat as number);
  requireValue(own, 'PELKO_SEATS');
  return own;
}

function requireSettings({ weapons, fish, allowedPathIds }: Fields): readonly unknown[] {
  requireValue(Array.isArray(weapons) && weapons.length === LEVELS, 'PELKO_WEAPONS');
  (weapons as Fields[]).forEach(({ level, cost, speed, intervalMs, powerup }, index) => {
    // The position is the level. Together with the exact length, this leaves only the levels 0 to
    // 4 in order.
    requireValue(level === index, 'PELKO_WEAPON_INDEX');
    number(cost, 0.01);
    number(speed, 0.01, 10_000);
    if (intervalMs !== undefined) integer(intervalMs, 1, 60_000);
    if (powerup !== undefined) number(powerup, 0, 100);
  });
  const { speeds } = (fish ?? {}) as Fields;
  // The length must match exactly, as the table is indexed by fish types 0 to 23; one entry too
  // many is refused as well.
  requireValue(Array.isArray(speeds) && speeds.length === FISH_TYPES, 'PELKO_ZERO_BASED_FISH');
  for (const speed of speeds) number(speed, 0.01, 100);
  requireValue(Array.isArray(allowedPathIds) && allowedPathIds.length > 0, 'PELKO_PATHS');
  // The range reaches beyond 399,999 because the boss swims on path 401,000.
  for (const pathId of allowedPathIds) integer(pathId, 100_000, 499_999);
  return allowedPathIds;
}

/** What the page will tell the game at once. */
function requireSources({ sourceMessages, roomStatus, props }: Fields, paths: readonly unknown[]): void {
  const init = { settings: { allowedPathIds: paths } };
  for (const message of (sourceMessages ?? []) as PelkoSource[]) validatePelkoSource(message, init);
  // A status { s: 1, st: 5, et: 9 } is checked as the payload of opcode 18. Props travel one level
  // deeper, under `pl`. Null or missing ones are skipped.
  if (roomStatus != null) validatePelkoSource({ opcode: 18, payload: roomStatus }, init);
  if (props != null) validatePelkoSource({ opcode: 17, payload: { pl: props } }, init);
}

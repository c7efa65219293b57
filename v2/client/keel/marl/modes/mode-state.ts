/*
 * Checks the shot mode of players and words it as messages for the game or as a snapshot for a
 * presentation. The builders run checkModeState before they build anything, so an inconsistent
 * state fails as a whole. State is read and not changed here: a grant of free shots is announced,
 * but not added to freeShotsRemaining.
 */
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { FREE_SPLIT, type SplitType } from '../../../../src/mirror-marl/specials';
import { fail, requireValue } from '../../../../src/primitives';
import { message } from '../../../../src/mirror-marl/messages';
import { readFishNumber, readNumberId, readUint, requireAllDiffer } from './checks';
import { readSplitType, splitRow, type Marl5009SpecialRules } from './rules';

/** How a player's shots are charged at the moment. */
export interface Marl5009ModeState {
  readonly uid: string;
  readonly roomType: number;
  readonly enchantMultiple: number;
  readonly splitType: SplitType;
  readonly freeShotsRemaining: number;
  /**
   * The snapshot takes its revision from its own argument and not from this field.
   */
  readonly revision: number;
}

const MAX_PLAYERS = 64;

export function readEnchant({ enchant }: Marl5009SpecialRules, value: unknown): number {
  const { enabled, normal, advanced, superlative } = enchant;
  // Strict equality with the configured multiples: with 1, 3 and 5, both 2 and the string '3'
  // fail.
  const multiple = [normal, advanced, superlative].find((known) => known === value) ?? fail('MARL5009_ENCHANT_VALUE');
  // The normal multiple has to pass even with enchanting disabled, because a state carries a
  // multiple in any case.
  requireValue(enabled || multiple === normal, 'MARL5009_MODE_DISABLED');
  return multiple;
}

/** A shot is either enchanted or split, never both. */
export function checkModeState(rules: Marl5009SpecialRules, state: Marl5009ModeState): void {
  readNumberId(state.uid);
  readUint(state.roomType, 1, 3);
  readUint(state.freeShotsRemaining);
  const splitType = readSplitType(state.splitType);
  const enchant = readEnchant(rules, state.enchantMultiple);
  // Without a split no row is looked up, so a player in a room type that offers none is still
  // valid.
  if (splitType === 0) return;
  splitRow(rules, splitType, state.roomType);
  requireValue(enchant === rules.enchant.normal, 'MARL5009_MODE_CONFLICT');
}

/** 21/50 and 21/62 for each player, and one 21/65 for all. */
export function marl5009ModeStateMessages(
  rules: Marl5009SpecialRules,
  players: readonly Marl5009ModeState[],
): MirrorMarlMessage[] {
  requireValue(players.length <= MAX_PLAYERS, 'MARL5009_PLAYERS');
  // This comes before the comparison of uids, which can then rely on each being in its one valid
  // spelling.
  for (const state of players) checkModeState(rules, state);
  requireAllDiffer(players.map(({ uid }) => uid));
  const status = players.map(({ uid, splitType, freeShotsRemaining }) => ({
    role_id: uid,
    status: splitType,
    free_bullet: freeShotsRemaining,
  }));
  // Two players give five messages: enchant and split for the first, the same for the second, then
  // one splitStatus with both. No players give a single splitStatus with an empty list.
  return [
    ...players.flatMap(({ uid, enchantMultiple, splitType }) => [
      message('enchant', { uid, multiple: enchantMultiple }),
      message('split', { uid, type: splitType }),
    ]),
    message('splitStatus', { split_status: status }),
  ];
}

/** 21/63: a fish has brought free shots. */
export function marl5009FreeShotGrantMessage(
  rules: Marl5009SpecialRules,
  current: Marl5009ModeState,
  amount: unknown,
  originFishId: unknown,
): MirrorMarlMessage {
  checkModeState(rules, current);
  // Called for its check alone: a grant is refused in a room type whose free split is missing or
  // disabled.
  splitRow(rules, FREE_SPLIT, current.roomType);
  const { uid } = current;
  return message('freeShots', { uid, amount: readUint(amount, 1), fish_id: readFishNumber(originFishId) });
}

/** What the own player has left, for a presentation that starts anew. */
export function marl5009FreeShotSnapshotVisual(
  rules: Marl5009SpecialRules,
  current: Marl5009ModeState,
  epoch: number,
  revision: number,
) {
  checkModeState(rules, current);
  const { contract, ruleVersion } = rules;
  // A shallow freeze is enough, since the values are strings and numbers. The epoch starts at 1
  // and the revision at 0, and both may exceed the 32-bit limit that readUint has by default.
  return Object.freeze({
    version: 1,
    contract,
    ruleVersion,
    uid: current.uid,
    remaining: current.freeShotsRemaining,
    epoch: readUint(epoch, 1, Number.MAX_SAFE_INTEGER),
    revision: readUint(revision, 0, Number.MAX_SAFE_INTEGER),
  });
}

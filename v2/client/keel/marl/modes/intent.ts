/*
 * Turns a request from the game into a command that holds the mode it would lead to, without
 * changing the state it was given. A request is matched by service and cmd, then the current state
 * is checked, then the body, and then the choice itself. Enchanting and splitting exclude each
 * other, so a choice returns both fields and resets the one that it doesn't set.
 */
import { CHARGED_SPLIT } from '../../../../src/mirror-marl/specials';
import { isRecord, requireValue, type Fields } from '../../../../src/primitives';
import type { FeatureCommand } from '../../../../src/records/room-packet';
import { readUint, readVersion } from './checks';
import { checkModeState, readEnchant, type Marl5009ModeState } from './mode-state';
import { readSplitType, splitRow, type Marl5009SpecialRules } from './rules';

const SERVICE = 21;
const CHOOSE_ENCHANT = 49;
const CHOOSE_SPLIT = 61;
const QUERY = 64;

export type ModeCommand = FeatureCommand<'marl-5009-mode' | 'marl-5009-mode-query'>;

/** The operation behind a mode request of the game; nothing for any other request. */
export function marl5009ModeIntent(
  rules: Marl5009SpecialRules,
  current: Marl5009ModeState,
  { service, cmd, body, operationId }: { service: number; cmd: number; body: unknown; operationId: unknown },
): ModeCommand | undefined {
  // Other requests leave before anything is checked, so a bad state or body can't make them fail
  // here.
  if (service !== SERVICE || ![CHOOSE_ENCHANT, CHOOSE_SPLIT, QUERY].includes(cmd)) return undefined;
  checkModeState(rules, current);
  const { contract, ruleVersion } = rules;
  const stamp = { contract, ruleVersion, operationId: readVersion(operationId) };
  switch (cmd) {
    case QUERY:
      readOnly(body);
      return { ...stamp, kind: 'marl-5009-mode-query' };
    case CHOOSE_ENCHANT:
      return { ...stamp, kind: 'marl-5009-mode', ...chooseEnchant(rules, current, readOnly(body, 'multiple')) };
    // The guard above leaves just CHOOSE_SPLIT for this branch; a cmd added there without its own
    // case would be read as a split.
    default:
      return { ...stamp, kind: 'marl-5009-mode', ...chooseSplit(rules, current, readOnly(body, 'type')) };
  }
}

/** The body's one field. The games' own server takes nothing beside it. */
function readOnly(body: unknown, name?: string): unknown {
  // Without a name no key can match, so a query needs an empty body. A missing field passes here
  // and comes out as undefined, for the caller's reader to refuse.
  const isExact = isRecord(body) && Object.keys(body).every((key) => key === name);
  requireValue(isExact, 'MARL5009_UNTRUSTED_FIELD');
  return name && (body as Fields)[name];
}

function chooseEnchant(rules: Marl5009SpecialRules, { splitType }: Marl5009ModeState, multiple: unknown) {
  const enchantMultiple = readEnchant(rules, readUint(multiple, 1));
  // During a split the normal multiple alone is accepted, and it ends the split: with normal at 1,
  // a 1 gives splitType 0 and a 3 is a conflict.
  requireValue(splitType === 0 || enchantMultiple === rules.enchant.normal, 'MARL5009_MODE_CONFLICT');
  return { enchantMultiple, splitType: 0 };
}

function chooseSplit(rules: Marl5009SpecialRules, current: Marl5009ModeState, type: unknown) {
  const { normal } = rules.enchant;
  const splitType = readSplitType(type);
  // Type 0 skips these checks, so it also takes an enchantment of 5 back to normal.
  if (splitType !== 0) {
    splitRow(rules, splitType, current.roomType);
    requireValue(current.enchantMultiple === normal, 'MARL5009_MODE_CONFLICT');
    requireValue(splitType === CHARGED_SPLIT || current.freeShotsRemaining > 0, 'MARL5009_FREE_SHOTS_EMPTY');
  }
  return { enchantMultiple: normal, splitType };
}

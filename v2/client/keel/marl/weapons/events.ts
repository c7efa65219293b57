/*
 * Turns a weapon's events into message bodies after checking them against the weapon's entry.
 * weaponUse handles the strike in one step. An award takes two: readAward checks one stage and
 * gives it a signature, and awardBody writes the result in the games' fields. In between,
 * MarlWeaponProjection compares the signature with stages already shown and counts the running
 * total. Nothing here changes the entry; marking it used or paid is left to the projection.
 */
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { MARL_TRAITS } from '../../../../src/mirror-marl/traits';
import { BOMBS, CHAIN_LINKS, mirrorMarlWeaponWire } from '../../../../src/mirror-marl/weapons';
import { isInteger, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import type { AuthorityRewardPart, UnitText } from '../../../../src/records/authority';
import { message } from '../../../../src/mirror-marl/messages';
import type { MarlRoomEvent } from '../room-state';
import { isWeaponLife, readAngle, readFish, readStage, type WeaponEntry } from './entry';
import { readAmount } from './grant';
import { readBombPoints } from './use-command';

/**
 * Checked before the parts are read one by one, so an overlong list is refused early.
 */
const MAX_PARTS = 256;

/** 38/5: everybody sees where a weapon strikes. */
export function weaponUse(
  sourceId: MarlSourceId,
  entry: WeaponEntry,
  event: MarlRoomEvent,
  uid: string,
): MirrorMarlMessage {
  const { symbolId } = entry.grant;
  const { weaponInfo: info } = event;
  requireValue(isRecord(info) && isWeaponLife(info.lifeTime), 'MARL_WEAPON_EVENT');
  // A missing list counts as no bombs, which is right for symbols other than 52.
  const bombs = readBombPoints(info.bomb ?? []);
  // Symbol 52 needs exactly BOMBS points and the others none. If no list comes back, the length is
  // undefined and matches neither.
  requireValue(bombs?.length === (symbolId === 52 ? BOMBS : 0), 'MARL_WEAPON_EVENT');
  // Symbol 53 must name a fish. For the others a missing one is read as "0", the value that the
  // check on the target expects.
  const target = readFish(info.fish_id, symbolId !== 53);
  const related = info.related_fish ?? [];
  requireValue(Array.isArray(related) && related.length <= CHAIN_LINKS, 'MARL_WEAPON_EVENT');
  const others = related.map((fishId) => readFish(fishId));
  // Target "7" with "8" and "9" gives three distinct fish, 2 + 1. Were "7" also among the related
  // ones, the set would be one short.
  const differ = new Set([target, ...others]).size === others.length + 1;
  // Only symbol 53 strikes chosen fish; with the others a target or related fish is an error.
  const suits = symbolId === 53 || (target === '0' && others.length === 0);
  requireValue(differ && suits, 'MARL_WEAPON_TARGET');
  // The message writes an angle as angel. The event may use either name, and angel goes first if
  // both are set.
  return message('weaponUse', {
    uid,
    weapon_type: mirrorMarlWeaponWire(sourceId, symbolId),
    weapon: {
      lifeTime: '3',
      bulletid: entry.token,
      angel: readAngle(info.angel ?? info.angle),
      bomb: bombs.map(({ x, y, angle }) => ({ x, y, angel: angle })),
      fish_id: target,
      related_fish: others,
    },
  });
}

/** One stage of a weapon's award, checked against what the weapon may pay. */
export interface WeaponAward {
  readonly stage: number;
  readonly final: boolean;
  readonly reward: UnitText;
  readonly balance: UnitText;
  /** What no fish brought. */
  readonly unmatched: UnitText;
  readonly parts: readonly { readonly fish: string; readonly symbolId: number; readonly reward: UnitText }[];
  /**
   * Tells a repeated award from a conflicting one. It leaves out the stage, because the projection
   * files signatures by stage.
   */
  readonly signature: string;
}

export function readAward({ grant }: WeaponEntry, event: MarlRoomEvent): WeaponAward {
  const { final, parts } = event as Fields;
  const reward = readAmount(event.reward);
  const balance = readAmount(event.balanceUnits);
  const unmatched = readAmount(event.unmatchedRewardUnits);
  const isSound = typeof final === 'boolean' && Array.isArray(parts) && parts.length <= MAX_PARTS;
  requireValue(isSound, 'MARL_WEAPON_AWARD');
  const stage = readStage(event as Fields);
  const killed = (parts as AuthorityRewardPart[]).map((part) => {
    requireValue(isInteger(part.symbolId, 1), 'MARL_WEAPON_TARGET');
    return { fish: readFish(part.fishId), symbolId: part.symbolId, reward: readAmount(part.reward) };
  });
  // A fish can be caught only once within an award.
  requireValue(new Set(killed.map(({ fish }) => fish)).size === killed.length, 'MARL_WEAPON_TARGET');
  // The sum starts from what no fish brought: 50 unmatched with parts of 100 and 150 needs a
  // reward of 300. The ceiling covers this award alone; awardEvent adds up the stages and checks
  // their total.
  const sum = killed.reduce((total, part) => total + BigInt(part.reward), BigInt(unmatched));
  requireValue(sum === BigInt(reward) && sum <= BigInt(grant.totalAwardUnits), 'MARL_WEAPON_AWARD_SUM');
  // The parts go in as they came, not as read, so a repeat must match in its extra fields and
  // their order as well.
  const signature = JSON.stringify([reward, balance, unmatched, parts, final]);
  return { stage, final: final as boolean, reward, balance, unmatched, parts: killed, signature };
}

/** 21/42 without what only the projection knows. */
export function awardBody(
  sourceId: MarlSourceId,
  { grant, token }: WeaponEntry,
  award: WeaponAward,
  uid: string,
): Fields {
  // Units that no fish brought go in dead_no_fish under fish "0", so the listed bonuses still add
  // up to the reward. With none, the list is empty.
  const { balance, stage, final, parts, unmatched } = award;
  return {
    uid,
    bulletid: token,
    jettonshow: balance,
    delay_chips: '0',
    weapon_type: mirrorMarlWeaponWire(sourceId, grant.symbolId),
    grant_stage: stage,
    grant_final: final,
    dead_fish: parts.map(({ fish, symbolId, reward }) => killedFish(sourceId, fish, symbolId, reward)),
    dead_no_fish: unmatched === '0' ? [] : [{ fish_id: '0', bonus: unmatched, reward: '0', type: 0 }],
  };
}

/** A caught fish as the games list it. */
export const killedFish = (sourceId: MarlSourceId, fishId: string, type: number, bonus: UnitText): Fields => ({
  fish_id: fishId,
  bonus,
  reward: '0',
  type,
  ...(MARL_TRAITS[sourceId].secondStage && { force_mul: 1 }),
});

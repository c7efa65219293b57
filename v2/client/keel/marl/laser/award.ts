/*
 * Checks one award event as a whole and turns it into one of two messages. A hit carries a caught
 * fish and those that survive; a tail carries only money. Both share the checks of stamp, ids and
 * amounts, and the branch on `tail` then decides what the lists must hold.
 */
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { LAST_ORDINARY } from '../../../../src/mirror-marl/specials';
import { isInteger, requireValue, type Fields } from '../../../../src/primitives';
import { message } from '../../../../src/mirror-marl/messages';
import type { MarlRoomEvent } from '../room-state';
import { readFish, readId, readMoney, readUid, requireStamp } from './checks';
import type { MarlLaser5004Rules } from './rules';

const REASONS: readonly unknown[] = ['hit', 'finish', 'close', 'spill'];
const MAX_SURVIVORS = 256;
const MAX_UINT = 2 ** 32 - 1;

/** 37/2 for a fish that the beam caught, 37/3 for what is left of its award in the end. */
export function laserAward(rules: MarlLaser5004Rules, event: MarlRoomEvent, displayId: string): MirrorMarlMessage {
  requireStamp(rules, event);
  const { grantId, tail, reason, parts, aliveFishIds } = event as Fields;
  // A tail may come without a grant id; a hit is refused further down if it has none.
  if (grantId != null) readId(grantId);
  const uid = readUid(displayId);
  const reward = readMoney(event.reward);
  const jettonshow = readMoney(event.balanceUnits);
  requireValue(typeof tail === 'boolean' && REASONS.includes(reason), 'MARL_LASER_AWARD');
  const isBounded =
    Array.isArray(parts) && parts.length <= 1 && Array.isArray(aliveFishIds) && aliveFishIds.length <= MAX_SURVIVORS;
  requireValue(isBounded, 'MARL_LASER_PARTS');
  const killed = parts.map(readPart);
  const alive = aliveFishIds.map(readFish);
  const caught = killed.map((row) => row.fish_id);
  // A set drops repeats, so one comparison finds a fish that is both caught and alive, as well as
  // one listed twice among the survivors: fish_1 in both lists gives 1 against 2.
  const differ = new Set([...caught, ...alive]).size === caught.length + alive.length;
  requireValue(differ, 'MARL_LASER_ALIVE');
  if (tail) {
    requireValue(reason !== 'hit' && killed.length === 0 && alive.length === 0, 'MARL_LASER_TAIL');
    return message('laserRest', { uid, chip: reward, jettonshow });
  }
  // A reward of '70' needs a part of 70. With no parts the sum is 0, so such a hit passes only
  // with a reward of '0'.
  const sum = killed.reduce((total, { bonus }) => total + bonus, 0);
  requireValue(grantId != null && reason === 'hit' && sum === Number(reward), 'MARL_LASER_CONSERVATION');
  return message('laserHit', { uid, fish_killed: killed, fish_leave: [], fish_alive: alive, jettonshow });
}

/** The games read the beam's rewards as 32-bit numbers. */
function readPart({ fishId, symbolId, reward }: Fields) {
  const bonus = Number(readMoney(reward));
  requireValue(isInteger(symbolId, 1, LAST_ORDINARY) && bonus > 0 && bonus <= MAX_UINT, 'MARL_LASER_PART');
  return { fish_id: readFish(fishId), bonus, reward: 0 };
}

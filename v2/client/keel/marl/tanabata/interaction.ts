/*
 * Translates between the game and the room for a player's own festival fish: a touch becomes a
 * feature command, and the event that pays for it later becomes a message. Neither direction keeps
 * state; each judges by the room or event it is given. Data that contradicts itself throws, while
 * events that don't concern the player, and a tail that owes nothing, give undefined.
 */
import { MARL_OWNED_TANABATA } from '../../../../src/mirror-marl/contracts';
import {
  marlOwnedTanabataFishVisible,
  TANABATA_SYMBOL,
  tanabataOwner,
} from '../../../../src/mirror-marl/owned-tanabata';
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { readUnits, readWireId } from '../../../../src/mirror-marl/values';
import { requireValue } from '../../../../src/primitives';
import type { AuthorityRoomState } from '../../../../src/records/authority';
import type { FeatureCommand } from '../../../../src/records/room-packet';
import { message } from '../../../../src/mirror-marl/messages';
import type { MarlRoomEvent } from '../room-state';
import { marlOwnedTanabata, readFish, readId } from './owned';

/** The operation behind a touch on the own festival fish. It costs nothing. */
export function marlOwnedTanabataIntent(
  sourceId: MarlSourceId,
  room: AuthorityRoomState,
  sessionId: string,
  fishId: string,
  operationId: unknown,
): FeatureCommand {
  // Reading the row also validates it, so a malformed festival throws before the fish is even
  // looked up.
  const own = marlOwnedTanabata(sourceId, room, sessionId);
  const operation = readId(operationId);
  readFish(fishId);
  const fish = room.fish.find(({ id }) => id === fishId);
  // A fish that isn't in the room fails here too, with the same code as one that belongs to
  // somebody else.
  const isOwn = fish && tanabataOwner(fish) === sessionId && marlOwnedTanabataFishVisible(sourceId, fish, sessionId);
  requireValue(isOwn, 'MARL_TANABATA_OWNER_ONLY');
  // The start counts and the end doesn't: with spawnAt 9000 and endAt 309000, touches from 9000 to
  // 308999 are accepted. Without a row the first comparison is false and the rest isn't read.
  const swims = own?.phase === 'active' && own.bossFishId === fishId && room.at >= own.spawnAt && room.at < own.endAt;
  requireValue(swims, 'MARL_TANABATA_FREE_NOT_READY');
  return { kind: 'marl-tanabata-interact', operationId: operation, ruleVersion: own.ruleVersion, fishId };
}

/** 21/14 when the fish is caught, 21/16 for what it owed when it left. */
export function marlOwnedTanabataAward(
  event: MarlRoomEvent,
  sessionId: string,
  uid: string,
  bullet: string,
): MirrorMarlMessage | undefined {
  // Must precede the checks below, since events of other mechanics and players come through here
  // and would throw.
  if (event.mechanic !== 'marl-tanabata-owned' || event.sessionId !== sessionId) return undefined;
  requireValue(event.contract === MARL_OWNED_TANABATA, 'MARL_TANABATA_VIEW_CONTRACT');
  readId(event.ruleVersion);
  const reward = readUnits(event.reward);
  const isTail = event.kind === 'marl-tanabata-owned-tail';
  const isPaid = Number(reward) > 0;
  // A tail of 0 is normal and stays silent, but a catch worth 0 is an error, which the later check
  // on isPaid raises.
  if (isTail && !isPaid) return undefined;
  const common = {
    uid: readWireId(uid, 'MARL_TANABATA_VIEW_WIRE_ID'),
    bulletid: readWireId(bullet, 'MARL_TANABATA_VIEW_WIRE_ID', true),
    jettonshow: readUnits(event.balanceUnits),
    delay_chips: '0',
  };
  requireValue(isPaid, 'MARL_TANABATA_VIEW_RELEASE');
  if (isTail) return message('bonus', { ...common, chips: reward });

  const { kind, captured, symbolId, fishId, capturedFishIds, parts = [] } = event;
  const [part] = parts;
  const isCapture = kind === 'impact' && captured === true && symbolId === TANABATA_SYMBOL;
  // The own fish is caught alone, so the event must name one captured fish and one part, and that
  // part must carry the whole reward: a reward of 50 needs a part of 50 for the same fish and
  // symbol.
  const isAlone = Array.isArray(capturedFishIds) && capturedFishIds.length === 1 && capturedFishIds[0] === fishId;
  const isPart =
    parts.length === 1 && part?.fishId === fishId && part?.symbolId === symbolId && part?.reward === reward;
  requireValue(isCapture && isAlone && isPart, 'MARL_TANABATA_VIEW_AWARD');
  const fish = { fish_id: readFish(fishId), type: TANABATA_SYMBOL, bonus: reward, reward: '0' };
  return message('capture', { ...common, fish_killed: [fish] });
}

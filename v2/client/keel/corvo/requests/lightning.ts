/*
 * Lets the player claim a full lightning meter and then launch the weapon it grants. Activation
 * checks the bet and asks the gateway; if the refusal says the meter isn't ready, a fresh snapshot
 * supplies the true reading in place of the error. Launching needs an active grant in the room,
 * and sends that grant's power and mode with the angle and bullet id of the request.
 */
import { extraBetMode, isExtraBetMode } from '../../../../src/mirror-corvo/extra-bets';
import { LIGHTNING_BULLET, LIGHTNING_FISH } from '../../../../src/mirror-corvo/messages';
import type { MirrorCorvoReply, MirrorCorvoRequest } from '../../../../src/mirror-corvo/records';
import type { CorvoRoomState } from '../../../../src/mirror-corvo/room-state';
import { codeOf, fail, isInteger, requireValue, type Fields } from '../../../../src/primitives';
import type { RoomScope } from '../../../../src/records/authority';
import { sameRoom, sameState, scopeOf } from '../../scope';
import { lightning } from '../../../../src/mirror-corvo/lightning';
import { inRoom, own, publicMessage, roomOf, type CorvoProjection } from '../projection';
import { isAngle, isBulletId } from './shot-fields';

/**
 * A hit with the lightning bullet on the lightning fish is how the game asks for activation;
 * String lets numbers and text match alike.
 */
export const isActivation = ({ bulletType, fishID }: Fields): boolean =>
  String(bulletType) === LIGHTNING_BULLET && String(fishID) === LIGHTNING_FISH;

export async function activateLightning(
  projection: CorvoProjection,
  { extraBetBulletType = '1', lightningBet }: Fields,
  { operationId }: MirrorCorvoRequest,
): Promise<MirrorCorvoReply> {
  const { gateway } = projection;
  const mode = extraBetMode(extraBetBulletType) ?? fail('MIRROR_CORVO_LIGHTNING_SHOT');
  const power = Number(lightningBet);
  // The bet already includes the mode, so dividing gives back the listed power; at mode 1 a bet of
  // 30 needs 30 among the powers.
  const isBet = isInteger(power, 1) && gateway.selected.powers.includes(power / mode);
  requireValue(isBet, 'MIRROR_CORVO_LIGHTNING_SHOT');
  // Taken before the await, so freshMeter can tell whether the player is still in the same stay.
  const scope = scopeOf(gateway.scope);
  try {
    await gateway.feature({ operationId, kind: 'activateLightning', power, corvoExtraBetMode: mode });
  } catch (error) {
    const isNotReady = codeOf(error) === 'MIRROR_CORVO_LIGHTNING_NOT_READY';
    const reply = isNotReady ? await freshMeter(projection, scope) : undefined;
    if (!reply) throw error;
    return reply;
  }
  return inRoom(projection);
}

/** The game took the meter for full, so it gets the true one. None when the player has left meanwhile. */
async function freshMeter({ gateway }: CorvoProjection, scope: RoomScope): Promise<MirrorCorvoReply | undefined> {
  if (!sameRoom(scope, gateway.scope)) return undefined;
  // A failed read counts as no meter, so the caller throws the first refusal and not this error.
  const room = (await gateway.readSnapshot().catch(() => undefined)) as CorvoRoomState | undefined;
  // The scope is compared again, as the player may have left or moved during the read.
  const isOwn = room && sameRoom(scope, gateway.scope) && sameState(room, scope);
  if (!isOwn || (room.mySessionId ?? scope.sessionId) !== scope.sessionId) return undefined;
  const { sessionId } = scope;
  const { userId } = gateway.identity;
  const player = room.players?.find((row) => row.sessionId === sessionId && row.userId === userId);
  if (!player) return undefined;
  const { bonusCumulativeRate, bonusRateBase, grant } = lightning(sessionId, room);
  const meter = { bonusCumulativeRate, bonusRateBase, rejected: true, active: grant?.active === true };
  return { scope, messages: [publicMessage('V2_LIGHTNING_METER', { location: player.seat, ...meter })] };
}

export async function launchLightning(
  projection: CorvoProjection,
  body: Fields,
  { operationId }: MirrorCorvoRequest,
): Promise<MirrorCorvoReply> {
  const { gateway } = projection;
  const { grant } = lightning(own(projection).sessionId, roomOf(projection));
  if (!grant?.active) return fail('MIRROR_CORVO_LIGHTNING_NOT_GRANTED');
  // A grant without mode or basis counts as mode 1, so a power of 50 has a basis of 50. The
  // request's totalBet must equal the basis, not the multiplied power.
  const { power, extraBetMode: mode = 1, basisPower: basis = power / mode } = grant;
  const angle = Number(body.fortAngle);
  const bulletId = String(body.bulletID);
  const isSound =
    isAngle(angle) &&
    isBulletId(bulletId) &&
    isExtraBetMode(mode) &&
    isInteger(power) &&
    isInteger(basis) &&
    power === basis * mode &&
    gateway.selected.powers.includes(basis) &&
    Number(body.totalBet) === basis;
  requireValue(isSound, 'MIRROR_CORVO_LIGHTNING_SHOT');
  await gateway.feature({ operationId, kind: 'launchLightning', power, corvoExtraBetMode: mode, angle, bulletId });
  return inRoom(projection);
}

/*
 * Turns a fire request into one shot at the gateway and tells the game whether it was taken. The
 * request is first read into a checked shot record, then run through the memory's bullet
 * operations under its bullet id. While the gateway works, the shot is entered in memory by
 * session and sequence number, ready for its hit. The outcome is an accepted message, a rejection
 * for the listed codes, or a thrown error; both messages carry a balance with its time.
 */
import { corvoDirection, corvoGunBase } from '../../../../src/mirror-corvo/geometry';
import { extraBetMode, type ExtraBetMode } from '../../../../src/mirror-corvo/extra-bets';
import { GAUSS_BULLET } from '../../../../src/mirror-corvo/messages';
import type { MirrorCorvoReply, MirrorCorvoRequest } from '../../../../src/mirror-corvo/records';
import { sourceCredits } from '../../../../src/numeric/money';
import { codeOf, fail, isInteger, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import type { FireReply } from '../../../../src/records/room-packet';
import { shotKey } from '../../../../src/projection/shot-key';
import type { Balance, CorvoShotRecord } from '../memory';
import { inRoom, own, publicMessage, roomOf, type CorvoProjection } from '../projection';
import { isAngle, isBulletId, isLockId } from './shot-fields';

const TYPES: readonly string[] = ['1', '2', GAUSS_BULLET, '5', '8'];
/** How far before the cannon the aim point lies. */
const AIM_LENGTH = 1000;

/** The game takes these shots back without a word. Any other refusal fails its request, and the player reads why. */
const REJECTED: readonly (string | undefined)[] = [
  'FIRE_TOO_FAST',
  'MIRROR_CORVO_FIRE_TOO_FAST',
  'MIRROR_CORVO_LOCK_TARGET_UNAVAILABLE',
  'MIRROR_CORVO_BULLET_LIMIT',
  'INSUFFICIENT_COINS',
  'MIRROR_CORVO_EXTRA_BET_DISABLED',
  'MIRROR_CORVO_EXTRA_BET_MODE',
  'KEEL_SOURCE_MISMATCH',
];

/** One shot for each bullet id, however often the game asks. */
export async function fire(
  projection: CorvoProjection,
  body: Fields,
  { operationId }: MirrorCorvoRequest,
): Promise<MirrorCorvoReply> {
  const shot = readShot(projection, body);
  const { bulletID, bulletType, totalBet, extraBetMode: mode, fortAngle, lockFishID } = shot;
  const { corvoPresentation } = roomOf(projection);
  if (bulletType !== GAUSS_BULLET && mode !== 1 && corvoPresentation?.extraBetEnabled !== true) {
    // Answered ahead of the bullet operations, so nothing is sent and no operation is entered
    // under this bullet id.
    return rejected(projection, shot, 'MIRROR_CORVO_EXTRA_BET_DISABLED');
  }
  // The operation id stays out, so a repeat that differs only in that id has the same signature; a
  // changed bet, angle or lock changes it.
  const signature = JSON.stringify([bulletType, totalBet, mode, fortAngle, lockFishID]);
  const run = () => launch(projection, operationId, shot);
  return projection.memory.bulletOperations.execute(bulletID, signature, run);
}

function readShot({ gateway }: CorvoProjection, body: Fields): CorvoShotRecord {
  const bulletType = String(body.bulletType);
  requireValue(TYPES.includes(bulletType) && !body.goToDie, 'MIRROR_CORVO_WEAPON_DISABLED');
  // The extension is read for each type, so a malformed one refuses even a plain shot, though only
  // a gauss shot takes its mode from it.
  const mode = modeOf(bulletType, readExtension(body.extension));
  const bulletID = String(body.bulletID);
  const lockFishID = String(body.lockFishID ?? '');
  const totalBet = Number(body.totalBet);
  const fortAngle = Number(body.fortAngle);
  const stakeUnits = totalBet * mode;
  // An absent bet or angle becomes NaN, which fails these checks. The tier's powers are compared
  // with the bet before the extra bet multiplies it: at mode 1 a bet of 10 stakes 10, and 10 must
  // be listed.
  const isSound =
    isBulletId(bulletID) &&
    isAngle(fortAngle) &&
    gateway.selected.powers.includes(totalBet) &&
    isInteger(stakeUnits, 1) &&
    isLockId(lockFishID);
  requireValue(isSound, 'MIRROR_CORVO_SHOT');
  return { bulletID, bulletType, totalBet, stakeUnits, extraBetMode: mode, fortAngle, lockFishID, seq: 0 };
}

/** A gauss shot tells its extra bet beside its type. */
const modeOf = (bulletType: string, { extraBetBulletType = '1' }: Fields): ExtraBetMode =>
  extraBetMode(bulletType === GAUSS_BULLET ? extraBetBulletType : bulletType) ?? fail('MIRROR_CORVO_SHOT');

function readExtension(extension: unknown = {}): Fields {
  const value = typeof extension === 'string' ? parsed(extension) : extension;
  return isRecord(value) ? value : fail('MIRROR_CORVO_SHOT');
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return fail('MIRROR_CORVO_SHOT');
  }
}

async function launch(
  projection: CorvoProjection,
  operationId: string,
  shot: CorvoShotRecord,
): Promise<MirrorCorvoReply> {
  const { gateway, memory } = projection;
  const { bulletID, bulletType, stakeUnits, extraBetMode: corvoExtraBetMode, fortAngle, lockFishID } = shot;
  const { seat, sessionId } = own(projection);
  const base = corvoGunBase(seat);
  const direction = corvoDirection(seat, fortAngle);
  // A base of (100, 50) and a direction of (0, 1) give the aim point (100, 1050). Spreading false
  // adds no key, so weapon and targetFishId appear only when they apply.
  const command = {
    operationId,
    betUnits: String(stakeUnits),
    corvoExtraBetMode,
    aimX: base.x + direction.x * AIM_LENGTH,
    aimY: base.y + direction.y * AIM_LENGTH,
    ...(bulletType === GAUSS_BULLET && { weapon: 'gauss' }),
    ...(lockFishID !== '' && { targetFishId: lockFishID }),
  };
  let reply: FireReply;
  try {
    // Its hit may be told before it is answered.
    reply = await gateway.fire(command, (seq) => {
      // The number is kept on the shot so that a refusal below can build the same key and remove
      // the entry.
      shot.seq = seq;
      memory.shots.set(shotKey(sessionId, seq), shot);
    });
  } catch (error) {
    const code = codeOf(error);
    // No entry of the list is undefined, so an error without a code is thrown on, and past this
    // line the code is known.
    if (!REJECTED.includes(code)) throw error;
    memory.shots.delete(shotKey(sessionId, shot.seq));
    return rejected(projection, shot, code!);
  }
  const userPoint = sourceCredits(reply.balanceUnits);
  const timeStamp = reply.at ?? roomOf(projection).at;
  memory.answered = { userPoint, timeStamp };
  shot.takenAt = timeStamp;
  return inRoom(projection, publicMessage('V2_FIRE_ACCEPTED', { bulletID, userPoint, timeStamp }));
}

/** The game has taken the shot's cost off already, and may have heard of a newer balance since. */
const rejected = (projection: CorvoProjection, { bulletID, bulletType }: CorvoShotRecord, error: string) =>
  inRoom(projection, publicMessage('V2_FIRE_REJECTED', { bulletID, bulletType, error, ...balance(projection) }));

/** The newest word on what the player has. */
function balance({ gateway, memory: { answered } }: CorvoProjection): Balance {
  const timeStamp = gateway.room?.at ?? 0;
  // Equal times favour the wallet: an answer of time 500 wins over a room at 480, but not over one
  // at 500. Without a room its time counts as 0.
  if (answered && answered.timeStamp > timeStamp) return answered;
  return { userPoint: sourceCredits(gateway.walletUnits()), timeStamp };
}

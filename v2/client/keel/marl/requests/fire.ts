/*
 * Turns the game's shot command into a shot of the gateway. fire validates the body and runs the
 * shot under its bullet id; fireShot then sends it to the festival touch or to launch. Errors of
 * both end in returned, which gives the bullet back for the listed codes and throws the others on.
 * One shot record passes through all of this, and launch writes the sequence number into it.
 */
import { aimPoint } from '../../../../src/mirror-marl/aim';
import type { MirrorMarlMessage, MirrorMarlReply, MirrorMarlRequest } from '../../../../src/mirror-marl/records';
import { readUnits } from '../../../../src/mirror-marl/values';
import { tanabataOwner } from '../../../../src/mirror-marl/owned-tanabata';
import { codeOf, fail, requireValue, type Fields } from '../../../../src/primitives';
import { shotKey } from '../../../../src/projection/shot-key';
import { sameRoom } from '../../scope';
import type { MarlShotRecord } from '../memory';
import { message, shotReturned } from '../../../../src/mirror-marl/messages';
import { ownPlayer, ownSession, roomOf, walletUnits, type MarlProjection } from '../projection';
import type { MarlRoomState } from '../room-state';
import { inRoom, type Answer } from './answer';
import { touchFestivalFish } from './festival-touch';

const NUMBER = /^[0-9]{1,15}$/;
const FULL_TURN = 360;

const TARGET_GONE = 'MIRROR_MARL_LOCK_TARGET_UNAVAILABLE';
const TOO_EARLY = 'FIRE_TOO_FAST';
/** The game takes these back quietly: the bullet returns to the cannon. */
const RETURNED = [
  TOO_EARLY,
  'PROJECTILE_LIMIT',
  TARGET_GONE,
  'BEAM_ACTIVE',
  'FREE_BET_LOCKED',
  'MARL_TANABATA_FREE_NOT_READY',
  'MARL_TANABATA_OWNER_ONLY',
];
/** The second stage's special shots need a fish to aim at, and tell the player so. */
const UNAIMED = ['MARL_STAGE2_LOCK_REQUIRED', 'MARL_STAGE2_LOCK_UNAVAILABLE', 'MARL_STAGE2_TARGET_DISABLED'];

/** One shot for each bullet id, however often the game asks. */
export const fire: Answer = (projection, body, request) => {
  const shot = readShot(projection, body);
  // The same bullet id with another angle, power or fish gives another signature, for example
  // [10,45,"0"] against [10,50,"0"].
  const signature = JSON.stringify([shot.multi, shot.angel, shot.fishid]);
  return projection.memory.bullets.execute(shot.bulletid, signature, () => fireShot(projection, request, shot));
};

function readShot({ gateway }: MarlProjection, body: Fields): MarlShotRecord {
  const multi = Number(body.multi);
  const angel = Number(body.angel);
  const bulletid = String(body.bulletid);
  // A missing fish id becomes '0', which stands for no target: launch then leaves targetFishId
  // out.
  const fishid = String(body.fishid ?? '0');
  const isSound =
    gateway.selected.powers.includes(multi) &&
    Math.abs(angel) <= FULL_TURN &&
    NUMBER.test(bulletid) &&
    NUMBER.test(fishid);
  // An angle that is not a number fails as well, because Math.abs(NaN) <= 360 is false. Negative
  // angles down to -360 pass.
  requireValue(isSound, 'MIRROR_MARL_SHOT');
  return { uid: gateway.identity.displayId, bulletid, multi, angel, fishid, seq: 0 };
}

async function fireShot(
  projection: MarlProjection,
  request: MirrorMarlRequest,
  shot: MarlShotRecord,
): Promise<MirrorMarlReply> {
  const room = roomOf(projection);
  const fishId = `fish_${shot.fishid}`;
  // A fish that the room no longer lists may still be known, so a late shot at a festival fish is
  // still recognised as one.
  const target = room.fish.find(({ id }) => id === fishId) ?? projection.memory.knownFish.get(fishId);
  const isFestival = projection.ownedTanabata !== undefined && target && tanabataOwner(target) !== undefined;
  try {
    // The awaits matter: a promise returned without them would reject past the catch below.
    return isFestival
      ? await touchFestivalFish(projection, request, shot, fishId)
      : inRoom(projection, await launch(projection, room, request, shot));
  } catch (error) {
    return returned(projection, request, shot, error);
  }
}

async function launch(
  projection: MarlProjection,
  room: MarlRoomState,
  { operationId }: MirrorMarlRequest,
  shot: MarlShotRecord,
): Promise<MirrorMarlMessage> {
  const { gateway, memory, world, stage2 } = projection;
  const { uid, bulletid, multi, angel, fishid } = shot;
  const { seat } = ownPlayer(projection) ?? fail('NOT_IN_ROOM');
  const aim = aimPoint(world, seat, angel);
  const session = ownSession(projection);
  const command = {
    operationId,
    betUnits: String(multi),
    aimX: aim.x,
    aimY: aim.y,
    ...(fishid !== '0' && { targetFishId: `fish_${fishid}` }),
  };
  // The shot is filed as soon as the gateway names its sequence number, without waiting for the
  // reply that is awaited below.
  const answer = gateway.fire(command, (seq) => {
    shot.seq = seq;
    memory.shots.set(shotKey(session, seq), shot);
  });
  // A failed shot must not stay filed. The key uses the number that the callback wrote into the
  // shot; if it never ran, that is still the 0 from readShot.
  const reply = await answer.catch((error: unknown) => {
    memory.shots.delete(shotKey(session, shot.seq));
    throw error;
  });
  // The time falls back to the room as it was before the shot, while the second stage's fields
  // come from the room asked for again after the reply.
  return message('shot', {
    uid,
    multi,
    angel,
    time: reply.at ?? room.at,
    fishid,
    bulletid,
    jettonshow: readUnits(reply.balanceUnits),
    bulletleft: 0,
    delay_chips: '0',
    ...stage2.shotFields(roomOf(projection), session, shot.seq),
  });
}

function returned(
  projection: MarlProjection,
  { scope }: MirrorMarlRequest,
  shot: MarlShotRecord,
  error: unknown,
): MirrorMarlReply {
  const code = codeOf(error, '');
  // Without a second stage the unaimed codes aren't expected, and the error is thrown on.
  const isUnaimed = projection.stage2.enabled && UNAIMED.includes(code);
  if (!isUnaimed && !RETURNED.includes(code)) throw error;
  const message = shotReturned(shot, walletUnits(projection));
  if (code === TARGET_GONE) message.body._marlTargetGone = true;
  if (code === TOO_EARLY) message.body._marlTooEarly = true;
  if (!isUnaimed) return inRoom(projection, message);
  // The scope that the shot was sent with is compared with the present one: if the player has
  // changed rooms meanwhile, the rejection is answered without messages.
  const isCurrent = sameRoom(projection.gateway.scope, scope);
  return isCurrent ? inRoom(projection, projection.stage2.lockRejected(message)) : inRoom(projection);
}

/*
 * Routes each command, named by service and number such as 21/8, to the handler that answers it.
 * answerCommand checks the owner first, then tries the commands that need no room, and the offline
 * replies. What is left must carry the present scope, unless it is a join, and must come from a
 * client with the same world. Room commands are then looked up in one merged table, and the fixed
 * room replies come last.
 */
import type { MirrorMarlReply, MirrorMarlRequest } from '../../../../src/mirror-marl/records';
import { MARL_TRAITS, type MarlTraits } from '../../../../src/mirror-marl/traits';
import { fail, requireValue } from '../../../../src/primitives';
import { sameRoom } from '../../scope';
import { aimLaser } from '../beams/aim';
import { message } from '../../../../src/mirror-marl/messages';
import { roomOf, walletUnits, type MarlProjection } from '../projection';
import { join, leave } from './admission';
import { inRoom, type Answer } from './answer';
import { changeMode, completeWheel, confirmStage2 } from './circles';
import { fire } from './fire';
import { offlineReply, outsideReply, roomReply } from './fixed';
import { heartbeat, login, time } from './login';
import { restoreFish, restoreRoom } from './restore';
import { useWeapon } from './weapon-use';

type Answers = Readonly<Record<string, Answer>>;

const wallet: Answer = (projection) => inRoom(projection, message('wallet', { chips: walletUnits(projection) }));

const choosePower: Answer = (projection, body) => {
  const { gateway, memory } = projection;
  const multi = Number(body.multi);
  // Only a power of the selected tier can be chosen; fire checks the multi of each shot against
  // the same list.
  requireValue(gateway.selected.powers.includes(multi), 'POWER_NOT_ALLOWED');
  memory.selected = multi;
  return inRoom(projection, message('power', { uid: gateway.identity.displayId, multi }));
};

const weaponScore: Answer = (projection) => {
  const { displayId: uid } = projection.gateway.identity;
  const score = { uid, score: 0, hit_num: 1, chips: '0', show_chips: walletUnits(projection), delay_chips: '0' };
  return inRoom(projection, message('weaponScore', score));
};

/** Games with a second stage ask for everybody's splits even where there are none. */
const noSplits: Answer = (projection) => {
  const players = roomOf(projection).players.map(({ displayId }) => ({
    role_id: displayId,
    status: 0,
    free_bullet: 0,
  }));
  return inRoom(projection, message('splitStatus', { split_status: players }));
};

const ANYWHERE: Answers = { '0/0': heartbeat, '1/3': time, '1/0': login, '1/5': login };

const IN_ROOM: Answers = {
  '21/2': restoreRoom,
  '21/4': restoreFish,
  '21/8': fire,
  '21/10': choosePower,
  '21/12': leave,
  '21/19': wallet,
};

const STAGE2: Answers = {
  '21/45': confirmStage2,
  '21/52': confirmStage2,
  '21/57': confirmStage2,
  '21/49': changeMode,
  '21/61': changeMode,
  '21/64': changeMode,
};

const WEAPONS: Answers = { '38/3': useWeapon, '38/0': weaponScore };

/** What a game's room answers beside the common commands. */
const ownAnswers = ({ weapons, laser, secondStage }: MarlTraits): Answers => ({
  ...(weapons && WEAPONS),
  ...(laser && { '37/1': aimLaser }),
  ...(secondStage && { '21/45': completeWheel, '21/64': noSplits }),
});

const JOIN = '21/0';

/** Answers a command as the games' own server would. */
export async function answerCommand(projection: MarlProjection, request: MirrorMarlRequest): Promise<MirrorMarlReply> {
  const { gateway, sourceId, stage2 } = projection;
  const { body } = request;
  const { uid } = body;
  // A body without uid passes; one that names another player is refused before a handler runs.
  requireValue(uid == null || String(uid) === gateway.identity.displayId, 'MIRROR_MARL_OWNER');
  const command = `${request.service}/${request.cmd}`;

  // These come before the scope and world checks because login itself hands the client the world
  // that is compared later.
  const anywhere = find(ANYWHERE, command);
  if (anywhere) return anywhere(projection, body, request);
  // The outside replies count only while there is no scope. In a room, 21/32 falls through to the
  // room's own table instead.
  const offline = offlineReply(sourceId, command) ?? (gateway.scope ? undefined : outsideReply(command));
  if (offline) return offline;
  if (!gateway.scope && command === '21/19') return wallet(projection, body, request);
  // A join has no scope to match yet. Other commands sent for an earlier stay stop here, before
  // they can act on the present one.
  if (command !== JOIN) requireValue(sameRoom(request.scope, gateway.scope), 'STALE_ROUTE');
  requireWorld(projection, request);
  if (command === JOIN) return join(projection, body, request);

  // Later tables win. Where the second stage is enabled, 21/45 therefore goes to confirmStage2 and
  // not to completeWheel, and 21/64 to changeMode and not to noSplits.
  const answer = find({ ...IN_ROOM, ...ownAnswers(MARL_TRAITS[sourceId]), ...(stage2.enabled && STAGE2) }, command);
  if (answer) return answer(projection, body, request);
  const { messages } = roomReply(command) ?? fail('KEEL_MARL_FEATURE_ADAPTER_PENDING');
  return inRoom(projection, ...messages);
}

const find = (answers: Answers, command: string): Answer | undefined =>
  Object.hasOwn(answers, command) ? answers[command] : undefined;

function requireWorld({ world }: MarlProjection, { clientWorld }: MirrorMarlRequest): void {
  const { version, pathCatalogHash } = world;
  // Version and path catalog must both agree; a request without a clientWorld fails too.
  const isSame = clientWorld?.version === version && clientWorld.pathCatalogHash === pathCatalogHash;
  requireValue(isSame, 'MIRROR_MARL_WORLD_MISMATCH');
}

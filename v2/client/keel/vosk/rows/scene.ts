import type { AuthorityFish } from '../../../../src/records/authority';
import { keelVoskProps } from '../../../../src/vosk/props';
import type { VoskEnvelopeHeader, VoskMember, VoskScene } from '../../../../src/vosk/records';
import { keelVoskRoomState, type VoskBossLifecycle } from '../../../../src/vosk/room-state';
import { shotKey, type VoskMemory } from '../memory';
import type { VoskRoomState } from '../room-state';
import { sceneFish } from './fish';
import type { PlayerRows } from './players';
import { sceneProjectile } from './projectile';

/** What every envelope begins with. Each takes the next revision. */
export function header(memory: VoskMemory, room: VoskRoomState, members: VoskMember[]): VoskEnvelopeHeader {
  const { sourceId } = memory;
  memory.revision += 1;
  return {
    protocol: 1,
    gameType: sourceId,
    gamePack: `vosk${sourceId}-v1`,
    roomId: room.roomId,
    epoch: room.epoch,
    revision: memory.revision,
    members,
  };
}

export interface SceneOptions {
  /** In place of the room's own. */
  fish?: Iterable<AuthorityFish>;
  /** Shots whose launch is still to be told. */
  without?: ReadonlySet<string>;
}

/** The whole room at the time of a state. */
export function scene(
  memory: VoskMemory,
  room: VoskRoomState,
  players: PlayerRows,
  { fish = room.fish, without }: SceneOptions = {},
): VoskScene {
  const { sourceId, reveals, gateway } = memory;
  const { at } = room;
  const fields = keelVoskRoomState(sourceId, room);
  const start = header(memory, room, players.membersAfter());
  const listed: VoskScene['fish'] = [];
  for (const row of fish) if (isListed(memory, row, room, fields.bossLifecycle)) listed.push(sceneFish(memory, row, at));
  const shots = without
    ? room.projectiles.filter(({ sessionId, shotSeq }) => !without.has(shotKey(sessionId, shotSeq)))
    : room.projectiles;
  const own = room.players.find(({ sessionId }) => sessionId === gateway.scope?.sessionId);
  return {
    ...start,
    type: 'vosk.authority.state',
    fish: listed,
    projectiles: shots.map((shot) => sceneProjectile(memory, room, shot)),
    sessions: players.sessions,
    specialProjectiles: reveals.lightningFlights(at),
    ...fields,
    ...(sourceId === 38003 && {
      props: Object.fromEntries(keelVoskProps(own ?? {}).map(({ type, count }) => [type, count])),
    }),
    at,
  };
}

/** Formations are told of before they come. The boss of 38002 has the pond for itself. */
function isListed(
  { sourceId }: VoskMemory,
  { id, bornAt, vosk }: AuthorityFish,
  { at }: VoskRoomState,
  boss: VoskBossLifecycle | undefined,
): boolean {
  if (sourceId === 38002 && boss) {
    const { phase, fishId } = boss;
    if (phase === 'entry' || phase === 'active') return id === fishId;
    if (phase === 'ended' && id === fishId) return false;
  }
  return bornAt <= at || (vosk?.sourceFormationId ?? vosk?.formationId) !== undefined;
}

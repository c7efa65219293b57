import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { beamSessions, laser5004States, restoreBeams } from '../beams/state';
import { message } from '../../../../src/mirror-marl/messages';
import { epochOf, ownSession, roomOf, type MarlProjection } from '../projection';
import type { MarlRoomState } from '../room-state';
import { fishRow, roles } from '../rows';
import { visible, ownedFishMessage } from '../tanabata/marker';
import { festivalProgress } from '../tanabata/progress';
import { inRoom, type Answer } from './answer';

/** Who sits in the room, and what they have under way. */
export const restoreRoom: Answer = (projection) => {
  const room = roomOf(projection);
  const players = message('players', { role: roles(projection, room) });
  return inRoom(projection, players, ...featureMessages(projection, room));
};

/** All fish that swim, and the same features once more: the game asks for either when it needs it. */
export const restoreFish: Answer = async (projection) => {
  const { gateway, memory } = projection;
  const room: MarlRoomState = await gateway.snapshot();
  const { at, frozenUntil = 0 } = room;
  memory.knownFish.observe(room.fish);
  const shown = room.fish.filter((fish) => fish.bornAt <= at && visible(projection, fish));
  for (const { id } of shown) memory.announced.add(id);
  const list = shown.map((fish) => fishRow(projection, fish, at));
  const messages = [message('allFish', { fish_list: list })];
  if (frozenUntil > at) messages.push(message('freeze', { status: 13, fish_list: list, matrix_fztime_ms: 0 }));
  return inRoom(
    projection,
    ...messages.map((listed) => ownedFishMessage(projection, listed, shown)),
    ...featureMessages(projection, room),
  );
};

function featureMessages(projection: MarlProjection, room: MarlRoomState): MirrorMarlMessage[] {
  const { stage2 } = projection;
  return [
    ...festivalProgress(projection, room, { restore: true }),
    ...restoreGrants(projection, room),
    ...laser5004States(projection, room, true),
    ...stage2.states(room, epochOf(projection, room), ownSession(projection), true),
    ...stage2.presentations(),
  ];
}

/** The weapons that players hold: the older beams, and for everybody else those that wait to be used. */
function restoreGrants(projection: MarlProjection, room: MarlRoomState): MirrorMarlMessage[] {
  const { weapons } = projection;
  const beams = restoreBeams(projection, room);
  weapons.finishSnapshot(weapons.beginSnapshot(room), room);
  return [...beams, ...weapons.states(room, beamSessions(projection), true)];
}

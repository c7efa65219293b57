import type { Fields } from '../../../../src/primitives';
import { pelkoDisplayBalance } from '../../../../src/vosk/bridge';
import { pelkoSourceSeats } from '../../../../src/vosk/bridge/pelko-members';
import type { VoskSceneFish } from '../../../../src/vosk/records';
import type { FishId } from '../../hosted/fish';
import type { PelkoPush } from '../../renderer/PelkoDriver';
import type { PelkoRoom } from '../PelkoRoom';
import { showExchange } from '../show-exchange';
import { fieldsOf } from '../values';
import type { Envelope } from './envelope';
import type { Plan } from './plan';

/** Does to the game what was planned. `fish` are all that the room holds, when the envelope lists them. */
export function applyPlan(
  room: PelkoRoom,
  envelope: Envelope,
  plan: Plan,
  at: number,
  fish: readonly VoskSceneFish[] | undefined,
): void {
  const { driver } = room;
  const { members, sessions } = envelope;
  room.rage = envelope.rage;
  followShots(room, plan);
  if (fish) seatPlayers(room, envelope);
  if (sessions) driver.syncSessions(sessions, at);
  if (plan.removed.length > 0) {
    driver.removeFish(plan.removed);
    room.fish.leave(plan.removed);
  }
  const failures: unknown[] = [];
  for (const push of plan.pushes) {
    // What the game fails to show costs no other message, and is told again with the room's next state.
    try {
      tell(room, push, envelope.lifecycle?.cycleId);
      room.fish.enter(plan.brings.get(push) ?? []);
    } catch (error) {
      failures.push(error);
    }
  }
  if (plan.bosses.length > 0) driver.syncBossPoses(plan.bosses);
  if (plan.bombs.length > 0) driver.syncBombPoses(plan.bombs);
  for (const [seat, member] of members) {
    room.members.set(seat, member);
    driver.source({ opcode: 9, payload: { s: seat, p: pelkoDisplayBalance(member.balance) } });
    if (seat === room.ownSeat) showExchange(room, 'credit');
  }
  if (plan.roar && room.roars.take(plan.roar)) driver.roarReward(plan.roar);
  if (fish) {
    const own = sessions?.find(({ seat }) => seat === room.ownSeat);
    if (own) room.fire.follow(fieldsOf(own));
    // Those that the game has: it may have failed to take the others.
    room.fish.enter(fish.filter((row) => room.fish.isShown(row)));
    room.fish.prune();
  }
  if (failures.length > 0) throw failures[0];
}

function followShots({ driver, shots }: PelkoRoom, { shots: poses, hasAllShots }: Plan): void {
  if (poses.length === 0 && !hasAllShots) return;
  driver.projectiles(poses, hasAllShots);
  if (!hasAllShots) return;
  const listed = new Set(poses.map(({ nativeId }) => String(nativeId)));
  for (const id of shots) if (!listed.has(id)) shots.delete(id);
}

/** The game's own table of its seats. Whoever the game hasn't seated yet is new, however long he has been known. */
function seatPlayers({ driver, members: known, seated }: PelkoRoom, { members }: Envelope): void {
  for (const [seat, playerId] of seated) {
    if (members.get(seat)?.playerId === playerId) continue;
    driver.source({ opcode: 10, payload: { s: seat } });
    seated.delete(seat);
    known.delete(seat);
  }
  const newcomers = [...members.values()].filter(({ seat, playerId }) => seated.get(seat) !== playerId);
  if (newcomers.length === 0) return;
  driver.source({ opcode: 5, payload: pelkoSourceSeats(members.values()) });
  for (const { seat, playerId } of newcomers) seated.set(seat, playerId);
}

/** Tells the game one thing, and keeps account of what it knows now. */
export function tell(room: PelkoRoom, push: PelkoPush, bossCycle?: string): void {
  const { driver, fish, shots } = room;
  const { opcode, payload } = push;
  const ended = endedShots(opcode, payload);
  if (ended.length > 0) {
    for (const id of ended) shots.delete(String(id));
    driver.settleProjectiles(ended);
  }
  // It flies, whether the game can show it or not.
  if (opcode === 14 && payload.s === room.ownSeat) room.fire.launched((payload.si as Fields).f === true);
  driver.source(push);
  if (opcode === 14) shots.add(String(payload.id));
  if (opcode === 20 && bossCycle !== undefined) room.warnedOf = bossCycle;
  if (opcode === 18) room.status = { text: JSON.stringify(payload), code: payload.s as number };
  if (opcode === 16) fish.leave(caughtFish(payload.hf as Fields));
}

function endedShots(opcode: number, { id, ids }: Fields): readonly FishId[] {
  if (opcode === 15) return ids as FishId[];
  return opcode === 16 ? [id as FishId] : [];
}

function caughtFish({ d: isCaught, fid, kf }: Fields): FishId[] {
  return isCaught ? [fid as FishId, ...((kf ?? []) as Fields[]).map((row) => row.fid as FishId)] : [];
}

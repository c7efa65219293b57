/*
 * Turns a fire command into a shot for the authority. The cannon id becomes a known level, which
 * decides both the bet and the weapon number, and a lock on a fish is checked before anything is
 * sent. The gateway hands back the shot's number through a callback; under it the shot is noted in
 * memory and tied to the command's own `seq`.
 */
import { creditUnits } from '../../../../src/numeric/money';
import { requireValue } from '../../../../src/primitives';
import type { RoomCommand } from '../../../../src/records/commands/room';
import type { FireReply } from '../../../../src/records/room-packet';
import { fishGeneration } from '../../../../src/projection/fish-row';
import { isRangeLevel, VOSK_WEAPONS, weaponNumber } from '../../../../src/vosk/weapons';
import { shotKey } from '../../../../src/projection/shot-key';
import { authorityShot } from '../../gateway/shot-request';
import { firedWith, firesWith, type VoskMemory } from '../memory';

/** The cannon level that a request names. */
export function requestedLevel({ settings }: VoskMemory, { cannonId }: RoomCommand<'room.equip'>): number {
  // Text that isn't a number becomes NaN, which equals no weapon's level and is refused below.
  const level = Number(cannonId);
  const isKnown = settings.weapons.some((weapon) => weapon.level === level);
  requireValue(isKnown && cannonId !== '', 'VOSK_UNKNOWN_WEAPON');
  return level;
}

/** Sends a shot to the authority. Its launch may be told before the authority's answer comes. */
export async function fireShot(memory: VoskMemory, command: RoomCommand<'room.fire'>): Promise<FireReply> {
  const { gateway, sourceId, aliases } = memory;
  const { seq } = command;
  const level = requestedLevel(memory, command);
  if (command.targetFishId !== undefined) requireTarget(memory, command, level);
  const bet = gateway.selected.powers[VOSK_WEAPONS[sourceId].betOf(level)];
  const sessionId = gateway.scope?.sessionId;
  const shot = { ...authorityShot(command), betUnits: creditUnits(bet), weapon: weaponNumber(level) };
  let shotSeq = 0;
  const reply = await gateway.fire(shot, (number) => {
    // Kept outside the callback because `firedWith` needs the same number once the answer is
    // there.
    shotSeq = number;
    firesWith(memory, sessionId!, number, level);
    aliases.set(shotKey(sessionId, number), seq);
  });
  // Reached only when the authority has answered; if `fire` rejects, `lastOwnShot` keeps its
  // earlier value.
  firedWith(memory, sessionId!, shotSeq, { weaponLevel: level, free: false });
  memory.lastOwnShot = seq;
  // The command's `seq` comes last and so replaces one in the reply.
  return { ...reply, seq };
}

function requireTarget({ gateway, sourceId }: VoskMemory, command: RoomCommand<'room.fire'>, level: number): void {
  const { targetFishId, targetGeneration } = command;
  const target = gateway.room?.fish.find(({ id }) => id === targetFishId);
  // The generation must match as well as the id. Range weapons can't lock at all.
  const isThere = target !== undefined && fishGeneration(target.id) === targetGeneration;
  requireValue(isThere && !isRangeLevel(sourceId, level), 'VOSK_LOCK_UNAVAILABLE');
}

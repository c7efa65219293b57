import { creditUnits } from '../../../../src/numeric/money';
import { requireValue, type Fields } from '../../../../src/primitives';
import type { FireReply } from '../../../../src/records/room-packet';
import { fishGeneration } from '../../../../src/projection/fish-row';
import { isRangeLevel, VOSK_WEAPONS, weaponNumber } from '../../../../src/vosk/weapons';
import { shotKey } from '../../../../src/projection/shot-key';
import { firedWith, type VoskMemory } from '../memory';

export interface VoskFireCommand {
  seq: number;
  cannonId: string;
  aimX: number;
  aimY: number;
  targetFishId?: string;
  targetGeneration?: number;
}

export const fireSignature = ({ cannonId, aimX, aimY, targetFishId, targetGeneration }: VoskFireCommand) =>
  JSON.stringify([cannonId, aimX, aimY, targetFishId ?? null, targetGeneration ?? null]);

/** The cannon level that a request names. */
export function requestedLevel({ settings }: VoskMemory, { cannonId }: Fields | VoskFireCommand): number {
  const level = Number(cannonId);
  const isKnown = settings.weapons.some((weapon) => weapon.level === level);
  requireValue(isKnown && cannonId !== '' && cannonId !== null, 'VOSK_UNKNOWN_WEAPON');
  return level;
}

/** Sends a shot to the authority. Its launch may be told before the authority's answer comes. */
export async function fireShot(memory: VoskMemory, command: VoskFireCommand): Promise<FireReply> {
  const { gateway, sourceId, aliases } = memory;
  const { seq, aimX, aimY, targetFishId, targetGeneration } = command;
  const level = requestedLevel(memory, command);
  if (targetFishId) requireTarget(memory, command, level);
  const bet = gateway.selected.powers[VOSK_WEAPONS[sourceId].betOf(level)];
  const sessionId = gateway.scope?.sessionId;
  const shot = {
    betUnits: creditUnits(bet),
    aimX,
    aimY,
    weapon: weaponNumber(level),
    ...(targetFishId && { targetFishId, targetGeneration: targetGeneration! }),
  };
  let shotSeq = 0;
  const reply = await gateway.fire(shot, (number) => {
    memory.newestShot = shotSeq = number;
    aliases.set(shotKey(sessionId, number), seq);
  });
  firedWith(memory, sessionId!, shotSeq, level);
  memory.lastOwnShot = seq;
  return { ...reply, seq };
}

function requireTarget({ gateway, sourceId }: VoskMemory, command: VoskFireCommand, level: number): void {
  const { targetFishId, targetGeneration } = command;
  const target = gateway.room?.fish.find(({ id }) => id === targetFishId);
  const isThere = target !== undefined && fishGeneration(target.id) === targetGeneration;
  requireValue(isThere && !isRangeLevel(sourceId, level), 'VOSK_LOCK_UNAVAILABLE');
}

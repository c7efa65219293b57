import type { BonusContext } from './BonusContext';
import { LIGHTNING } from './bonus-codes';
import { holdStill } from './hold-still';
import type { SourcePayload } from './source-payload';

/** An aimed shot of a bonus game, or its bombs. */
export function startBonus(context: BonusContext, payload: SourcePayload, handle: () => void): void {
  const { s: seat, b: code, __voskLaser: beam } = payload;
  if (beam) context.laser.get().run(beam, handle);
  else if (isSharedLightning(context, code)) throwLightning(context, seat, handle);
  else handle();
}

/** Game 14003 has one lightning ball for all seats. */
export const isSharedLightning = ({ room }: BonusContext, code: number | undefined) =>
  room.game === 14003 && code === LIGHTNING;

export function throwLightning({ room, lightning }: BonusContext, seat: number, handle: () => void): void {
  const throwBall = () => lightning.get().withSeat(seat, handle);
  // Another player's ball doesn't end the own one's wait for its shot.
  if (room.isOwn(seat)) throwBall();
  else holdStill(room.manager('ShootManager'), 'cancelWaitForShoot', throwBall);
}

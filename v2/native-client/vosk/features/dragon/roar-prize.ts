/*
 * Shows a prize at the fish that pays it, or at the player's seat if that fish is no longer in the
 * shoal.
 */
import { fishGeneration } from '../../../../src/projection/fish-row';
import type { VoskRoomEvent } from '../../../../src/vosk/records';
import { STAGE } from '../../art/stage';
import type { VoskPond } from '../../room/VoskPond';
import type { Awards } from '../awards/Awards';

/** The dragon spits out coins for a player as it roars. */
export function showRoarPrize(room: VoskPond, awards: Awards, { originFishId, seat, reward }: VoskRoomEvent): void {
  const id = originFishId as string;
  const dragon = room.shoal.find({ id, generation: fishGeneration(id) });
  if (!dragon) return awards.showAtSeat(reward, seat as number, {});
  const { x, y } = dragon.node;
  // The award counts its height from the opposite edge: on a stage 1000 high, 300 becomes 700.
  awards.show({ x, y: STAGE.height - y }, reward, seat as number, {});
}

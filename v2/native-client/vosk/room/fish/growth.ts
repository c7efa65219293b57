import { isFiniteNumber } from '../../../../src/vosk/numbers';
import type { VoskSceneFish } from '../../../../src/vosk/records';
import { endHit } from './brann-fish';
import type { VoskFishActor } from './FishActor';

/** Its new size is seen when the clip of its growth is half over. */
const SWIMS_AFTER_MS = 500;

/** A puffer has grown. In game 38001 it also shows what it is worth from now on, if the authority tells. */
export function growUp(
  actor: VoskFishActor,
  { vosk }: VoskSceneFish,
  now: number,
  play: (sound: string | undefined) => void,
): void {
  const { brann, looks } = actor;
  const { level, displayMultiple } = vosk;
  if (brann?.puffer && !isFiniteNumber(displayMultiple, Number.MIN_VALUE)) {
    endHit(actor, brann.puffer);
    brann.puffer.swimLevel = level;
    brann.swimAt = now;
    return;
  }
  if (brann?.puffer) {
    brann.puffer.rate = { from: brann.puffer.rate?.to ?? 0, to: displayMultiple!, at: now };
    brann.restarts.push(now + SWIMS_AFTER_MS);
  }
  if (!looks.growth) return;
  actor.growthAt = now;
  play(looks.growthSound);
}

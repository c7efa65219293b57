import type { VoskHit } from '../../../../src/vosk/records';
import type { VoskFishActor } from '../../room/fish/FishActor';

/** It swims on after it has flinched. */
const BOTTLE = { type: 30, flinchesMs: 200 };

/** Lets a fish show that it has been hit. */
export function markHit(fish: VoskFishActor, { level }: VoskHit, now: number): void {
  const { brann, source } = fish;
  fish.hitAt = now;
  if (brann?.puffer) brann.puffer.hitLevel = level ?? source.vosk.level;
  if (brann && source.vosk.fishType === BOTTLE.type) brann.restarts.push(now + BOTTLE.flinchesMs);
}

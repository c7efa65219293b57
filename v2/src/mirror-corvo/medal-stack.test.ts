import { expect, test } from 'vitest';
import { CORVO_GUN_BASES } from './geometry';
import { corvoMedalStack } from './medal-stack';
import { CORVO_SEAT_PLATES } from './seat-plates';

/** From the middle of a player's balance to its farthest digit. */
const BALANCE = 80;

test.each([2, 3])("at the top no medal hangs before the player's balance: seat %i", (seat) => {
  const { x } = CORVO_GUN_BASES[seat]!;
  for (const medal of corvoMedalStack(['medalB', 'medalD'], false, x)) {
    expect(Math.abs(medal.x - CORVO_SEAT_PLATES[seat]!.credit.x)).toBeGreaterThan(BALANCE);
  }
});

/*
 * Builds a complete award for tests from a species name, with overrides laid over the defaults.
 */
import type { PymCapture } from '../../../../src/records/pym';
import type { Award } from '../../../battle-base/award';

/**
 * Counts on for the life of the module, so the default fish ids and keys differ between awards.
 */
let fish = 0;

/** A fish that the player at the lower left has caught, unless the changes say otherwise. */
export function award(
  species: string,
  {
    capture = {},
    payout = {},
    ...more
  }: Partial<Omit<Award, 'capture'>> & {
    capture?: Partial<PymCapture>;
    payout?: Partial<PymCapture['payout']>;
  } = {},
): Award {
  fish += 1;
  // The payout is merged last, so a payout given inside `capture` is lost; it has to come as
  // `payout`.
  const caught = {
    fishId: `fish_${fish}`,
    species,
    x: 600,
    y: 300,
    reward: 100,
    ...capture,
    payout: { multiple: 10, ...payout },
  } as PymCapture;
  const seat = { x: 240, y: 660 };
  // Characters 6 to 9 of the species give the pack, so they have to be digits unless `pack` is
  // overridden.
  return {
    capture: caught,
    shown: caught,
    owner: 'ordinary',
    pack: Number(species.slice(6, 10)),
    type: 0,
    sessionId: 'me',
    own: true,
    seatPoint: seat,
    shownSeatPoint: seat,
    now: 0,
    at: 0,
    impactKey: `room:${fish}`,
    operationId: `me:${fish}`,
    awardKey: `room:me:${fish}`,
    fish: undefined,
    waitForView: false,
    ...more,
  };
}

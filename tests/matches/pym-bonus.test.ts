/*
 * Plays bonus games from the winning hit to the last step and puts each view through the client's
 * own check. For each of 60 seeds a room is opened, one of its fish is given the species under
 * test, and BonusGames.prize makes the win and the first view. The loop then asks for stage after
 * stage, moving its own clock, until the view is done. The multipliers seen over the seeds must be
 * just those listed in times.
 */
import { expect, test } from 'vitest';
import { validateKeelPymViewState } from '../../v2/client/keel/pym/bonus/view-check';
import { stepRules } from '../../v2/src/pym/bonus/step-rules';
import type { SourceBonusState } from '../../v2/src/records/pym-bonus';
import { openPurse } from '../../authority/accounts/purse';
import { allGames } from '../../authority/games';
import { seededRandom } from '../../authority/random';
import { openRoom } from '../../authority/rooms/open-room';
import type { Hit } from '../../authority/rooms/room';
import { takeSeat } from '../../authority/rooms/seating';
import { BonusGames } from '../../authority/families/pym/bonus-games';

/** Chance decides how a game brings out its prize. */
const SEEDS = Array.from({ length: 60 }, (_, seed) => seed);

test.each([
  { game: 'roulette', pack: 7003, symbolId: 102, times: [1, 3, 7, 10] },
  { game: 'lucky draw', pack: 7003, symbolId: 103, times: [1, 3, 7, 10] },
  { game: 'treasure', pack: 7003, symbolId: 108, times: [1, 3, 7, 10] },
  { game: 'stone pick', pack: 7004, symbolId: 103, times: [1, 2, 3, 6] },
  { game: 'golden stone pick', pack: 7004, symbolId: 103, cost: 6000, times: [1, 2, 3, 4, 5, 10, 40] },
] as const)('clients accept every step of the $game', ({ pack, symbolId, times, ...more }) => {
  const { rules, published } = allGames().find(({ published: { sourceId } }) => sourceId === pack)!;
  const species = rules.species.find((one) => one.symbolId === symbolId)!;
  const multiples = species.prizes.map(({ multiple }) => multiple);
  const seen = new Set<number>();
  for (const seed of SEEDS) {
    // The requests read this variable when they are made, so moving it on in the loop is what lets
    // the second one through.
    let now = 1_000_000;
    const room = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: seededRandom(seed) }, now);
    const player = { userId: 'user', displayId: '100001', nickname: 'bot' };
    const seat = takeSeat(room, player, 'session', openPurse(1e9));
    // The prizes are taken in turn: with four multiples, seed 5 gives the one at index 1.
    const fish = { ...[...room.fish.values()][0]!, species, multiple: multiples[seed % multiples.length]! };
    const games = new BonusGames(room, pack);

    // The spread comes last, so the golden game's cost of 6000 replaces 1000 while power stays.
    // The prize is still checked against power, as multiple times 1000 units.
    const hit = { fish, shot: { seat, weapon: { power: 1000, cost: 1000, ...more } }, at: now } as unknown as Hit;
    const { parts, multiple, win } = games.prize(hit)!;
    expect(multiple).toBeGreaterThanOrEqual(Math.min(...multiples));
    expect(multiple).toBeLessThanOrEqual(Math.max(...multiples));
    expect(parts[0]!.units).toBe(multiple * 1000);
    let view = win!()['pymViewState'] as SourceBonusState;
    const state = { players: [{ sessionId: 'session', seat: seat.number }] } as never;
    const binding = { fishId: fish.id, symbolId, reward: parts[0]!.units, multiple };
    validateKeelPymViewState(view, pack, state, binding);
    seen.add((view.roulette ?? view.luckyDraw ?? view.treasure ?? view.torvane)!.multiplier);
    // Asks for the stage after the one shown, with a choice just where the rules offer one. The
    // attempt is part of operationId, so the refused request and the one that counts differ, as
    // step_1_0 and step_1_1 do for stage 1.
    const ask = (attempt: number) => {
      const stage = view.stage + 1;
      const choice = stepRules(view).choices(stage) > 0 ? { choice: stage } : {};
      const step = { featureId: view.id, operationId: `step_${stage}_${attempt}`, stage, ...choice };
      return games.requests['pym-feature'](seat, step, now)['state'] as SourceBonusState;
    };
    while (!view.done) {
      // Clients ask anew only after this refusal.
      expect(() => ask(0)).toThrow('PYM_VIEW_TOO_EARLY');
      now += 20_000;
      view = ask(1);
      validateKeelPymViewState(view, pack, state, binding);
    }
  }
  // The comparison is needed, as numbers sort as text by default, which would put 10 before 3.
  expect([...seen].toSorted((a, b) => a - b)).toEqual(times);
});

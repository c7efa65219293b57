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

test.each([
  { game: 'roulette', pack: 7003, symbolId: 102 },
  { game: 'lucky draw', pack: 7003, symbolId: 103 },
  { game: 'treasure', pack: 7003, symbolId: 108 },
  { game: 'stone pick', pack: 7004, symbolId: 103 },
] as const)('clients accept every step of the $game', ({ pack, symbolId }) => {
  const { rules, published } = allGames().find(({ published: { sourceId } }) => sourceId === pack)!;
  let now = 1_000_000;
  const room = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: seededRandom(7) }, now);
  const player = { userId: 'user', displayId: '100001', nickname: 'bot' };
  const seat = takeSeat(room, player, 'session', openPurse(1e9));
  const species = rules.species.find((one) => one.symbolId === symbolId)!;
  const fish = { ...[...room.fish.values()][0]!, species, multiple: species.prizes[0]!.multiple };
  const games = new BonusGames(room, pack);

  const hit = { fish, shot: { seat, weapon: { power: 1000, cost: 1000 } }, at: now } as unknown as Hit;
  const { parts, win } = games.prize(hit)!;
  let view = win!()['pymViewState'] as SourceBonusState;
  const state = { players: [{ sessionId: 'session', seat: seat.number }] } as never;
  const binding = { fishId: fish.id, symbolId, reward: parts[0]!.units, multiple: fish.multiple };
  validateKeelPymViewState(view, pack, state, binding);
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
  expect(view.reward).toBe(fish.multiple * 1000);
});

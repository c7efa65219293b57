/*
 * Wins a wheel, a pearl and a circle in turn, each in a new room, and asks to start it. Only the
 * circle may be accepted and told to the room; the others must be refused without an event.
 */
import { expect, test } from 'vitest';
import { openPurse } from '../../accounts/purse';
import { allGames } from '../../games';
import { seededRandom } from '../../random';
import { openRoom } from '../../rooms/open-room';
import type { Hit } from '../../rooms/room';
import { takeSeat } from '../../rooms/seating';
import { GrantList } from './grants';
import { cannon } from './gunnery';
import { SecondStage } from './second-stage';

test.each([
  { kind: 'wheel', symbolId: 21, starts: false },
  { kind: 'pearl', symbolId: 1001, starts: false },
  { kind: 'circle', symbolId: 1002, starts: true },
])('the others are told that a $kind starts: $starts', ({ symbolId, starts }) => {
  const { rules, published } = allGames().find((game) => game.published.sourceId === 5009)!;
  const room = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: seededRandom(1) }, 0);
  const seat = takeSeat(room, { userId: 'anna', displayId: '100001', nickname: 'Anna' }, 'of_anna', openPurse(0));
  const stage = room.features.find((feature) => feature instanceof SecondStage)!;
  const [fish] = room.fish.values();
  // Any fish will do: its species is replaced, so the test needn't wait for the right one to swim
  // in.
  const species = rules.species.find((each) => each.symbolId === symbolId)!;
  const shot = { seat, weapon: cannon({ power: room.bets[0]! }), order: { seq: 1 } };
  // Calling win directly opens the feature without the chance of a real shot.
  stage.prize({ fish: { ...fish!, species }, shot, at: 0 } as unknown as Hit)!.win!();

  // Counts on the new room listing no other grant before this one.
  const { grantId } = GrantList.of(room).state().features[0]!;
  const start = () => stage.requests['marl-variant-start'](seat, { grantId }, 0);
  // A client that is told of any other start refuses the whole room.
  if (starts) start();
  else expect(start).toThrow('MARL_VARIANT_UNKNOWN');
  expect(room.events.some(({ kind }) => kind === 'marl-variant-start')).toBe(starts);
});

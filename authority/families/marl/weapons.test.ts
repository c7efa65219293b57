/*
 * Checks how the weapon fish share out their award among the fish they catch. The helper wins a
 * weapon without firing at a weapon fish: it hands the feature a hit made by hand, uses the grant
 * through the request handler and steps the room until the strikes are over. Fish multiples are
 * set beforehand, so that the sums are known.
 */
import { expect, test } from 'vitest';
import type { Point } from '../../../v2/src/records/geometry';
import { openPurse } from '../../accounts/purse';
import { seededRandom } from '../../random';
import { inReach } from '../../rooms/hits';
import { openRoom, stepRoom } from '../../rooms/open-room';
import type { Hit } from '../../rooms/room';
import { takeSeat } from '../../rooms/seating';
import { allGames } from '../../games';
import { cannon } from './gunnery';
import { toSea } from './sea';
import { Weapons } from './weapons';

/** A player holds a weapon that is worth five bets, before fish that are worth so many. */
function weaponBefore(symbolId: number, multiple: number) {
  let now = 1_000_000;
  const { rules, published } = allGames().find((game) => game.published.sourceId === 5001)!;
  const room = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: seededRandom(1) }, now);
  const seat = takeSeat(room, { userId: 'anna', displayId: '100001', nickname: 'Anna' }, 'of_anna', openPurse(10 ** 9));
  const swimming = () => [...room.fish.values()].find((fish) => fish.species.kind === 'fish' && inReach(room, fish));
  // A new room may have no ordinary fish in reach yet, so time runs on until one is.
  while (!swimming()) stepRoom(room, (now += 50));
  const target = swimming()!;

  for (const fish of room.fish.values()) Object.assign(fish, { multiple });
  const species = rules.species.find((each) => each.symbolId === symbolId)!;
  const shot = { seat, weapon: cannon({ power: room.bets[0]! }), order: { seq: 1 } };
  const weapons = room.features.find((feature) => feature instanceof Weapons)!;
  // A copy of a real fish with the weapon's species; its multiple of 5 makes the award five times
  // the power.
  const weapon = { ...target, species, multiple: 5 };
  const { grant } = weapons.prize({ fish: weapon, shot, at: now } as unknown as Hit)!.win!();
  const { grantId } = grant as { grantId: string };
  const use = (aim: object) => weapons.requests['marl-weapon-use'](seat, { grantId, aimX: 0, aimY: 0, ...aim }, now);
  const awards = () => {
    // Four seconds are enough for the last bomb, which falls three seconds after use.
    for (const end = now + 4000; now < end;) stepRoom(room, (now += 50));
    return room.events.filter(({ kind }) => kind === 'marl-weapon-award');
  };
  return { room, seat, target, use, awards };
}

test('each of three bombs is told and paid, however much the first one catches', () => {
  // The weapon is worth as much as each fish that its first bomb can catch.
  const { room, seat, target, use, awards } = weaponBefore(52, 5);
  const point = toSea(target.place);
  const throwAt = (last: Point) => use({ points: [point, point, last] });
  // The refusal comes before the strikes are stored, so the same grant can still be used in the
  // next line.
  expect(() => throwAt({ x: 1e9, y: 0 })).toThrow('MARL_WEAPON_AIM');
  throwAt(point);
  expect(awards().map(({ stage, final }) => [stage, final])).toEqual([
    [1, false],
    [2, false],
    [3, true],
  ]);
  // The first two bombs must leave one bet, so they can spend four and no fish worth five fits.
  // The last may spend all five, and whatever it doesn't catch is paid as well.
  expect(seat.purse.won).toBe(5 * room.bets[0]!);
});

test('all that a lightning pays shows at the fish that it catches', () => {
  const { room, target, use, awards } = weaponBefore(53, 3);
  use({ targetFishId: target.id });
  // The target takes three of the five bets. The two left don't suffice for another fish of three,
  // so they are added to the target's part.
  expect(awards()).toMatchObject([{ parts: [{ reward: String(5 * room.bets[0]!) }], unmatchedRewardUnits: '0' }]);
});

/*
 * Strikes at fish in a room of 38002 and reads the impact event that the room tells. Each test
 * opens its own pond, releases fish on one path with one birth time so that they swim together,
 * and strikes them with a single shot. The tests settle which fish names the event, in what order
 * its parts come, and what happens to an aim outside the pond.
 */
import { expect, test } from 'vitest';
import { WD_BOSS_PATHS, CALM_PATHS } from '../../../v2/src/vosk/paths/path-table';
import type { Point } from '../../../v2/src/records/geometry';
import { weaponNumber } from '../../../v2/src/vosk/weapons';
import { openPurse } from '../../accounts/purse';
import { allGames } from '../../games';
import { openRoom, stepRoom } from '../../rooms/open-room';
import type { Fish } from '../../rooms/room';
import { takeSeat } from '../../rooms/seating';
import { fire } from '../../rooms/shooting';
import { release, speciesOf } from './newcomers';
import { toPond } from './pond';

/** A room of 38002 without fish, where chance favours the player. */
function openPond() {
  const { rules, published } = allGames().find((game) => game.published.sourceId === 38002)!;
  const room = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: () => 0 }, 0);
  const seat = takeSeat(room, { userId: 'me', displayId: '1', nickname: 'me' }, 'mine', openPurse(1e9));
  // The room may have fish already, and would get more. Both are stopped, so that no shoal joins
  // the fish that a test releases.
  room.fish.clear();
  room.nextShoalAt = Infinity;
  let seq = 0;
  const strikeAt = (aim: Point, now: number) => {
    const order = { mode: 'normal', targetFishId: undefined, targetGeneration: undefined } as const;
    fire(room, seat, { ...order, seq: ++seq, aim, power: room.bets[0]!, weapon: weaponNumber(7) }, now);
  };
  /** Strikes where the fish is, and gives what is told of it. */
  const strike = (fish: Fish, now: number) => {
    // The place that release worked out is for an earlier time, so the room first moves on to now.
    stepRoom(room, now);
    // Aims are in pond units, while a fish's place is in field units.
    strikeAt(toPond(fish.place), now);
    stepRoom(room, now + 40);
    return room.events.findLast(({ kind }) => kind === 'impact')!;
  };
  return { room, seat, strike, strikeAt };
}

test.each([
  { symbolId: 18, path: CALM_PATHS[0]!, feature: 'RedEnvelope' },
  { symbolId: 21, path: CALM_PATHS[0]!, feature: 'WendWheel' },
  { symbolId: 22, path: WD_BOSS_PATHS[0]!, feature: 'Boss' },
])('a strike of 38002 that takes fish $symbolId brings $feature, and pays for what else it takes', (row) => {
  const { room, strike } = openPond();
  const species = speciesOf(room, row.symbolId);
  // Released first, yet expected last among the parts: the carriers lead, whatever the order of
  // release.
  const other = release(room, speciesOf(room, 3), row.path, 0);
  const carriers = [release(room, species, row.path, 0), release(room, species, row.path, 0)];
  const impact = strike(carriers[0]!, 10_000);
  expect(impact).toMatchObject({ sourceFeature: row.feature, fishId: carriers[0]!.id, captured: true });
  expect(impact.parts!.map(({ fishId }) => fishId)).toEqual([...carriers, other].map(({ id }) => id));
  expect(room.fish.size).toBe(0);
});

test('a strike of a player in a bonus game tells of the wheel, not of the envelope that only pays', () => {
  const { room, strike } = openPond();
  const releaseAll = (...symbols: number[]) =>
    symbols.map((symbolId) => release(room, speciesOf(room, symbolId), CALM_PATHS[0]!, 0));
  const [first] = releaseAll(18);
  expect(strike(first!, 10_000).sourceFeature).toBe('RedEnvelope');
  const [envelope, wheel] = releaseAll(18, 21);
  // This comes 400 ms after the first strike, within the 3000 ms of HEARD_MS. The second envelope
  // therefore only pays, and the event goes to the wheel although the aim was at the envelope.
  const impact = strike(envelope!, 10_400);
  expect(impact).toMatchObject({ sourceFeature: 'WendWheel', fishId: wheel!.id });
  expect(impact.parts!.map(({ fishId }) => fishId)).toEqual([wheel!.id, envelope!.id]);
});

test('a strike beside the pond is refused, and costs nothing', () => {
  const { seat, strikeAt } = openPond();
  const { balance } = seat.purse;
  // The pond is 1920 wide, so 1921 is just outside, and the last line shows that the edge itself
  // still counts as inside. Gunnery refuses the aim when the weapon is already armed, which is why
  // the purse is looked at afterwards.
  expect(() => strikeAt({ x: 1921, y: 5 }, 1000)).toThrow('AIM_INVALID');
  expect(seat.purse.balance).toBe(balance);
  expect(() => strikeAt({ x: 1920, y: 5 }, 2000)).not.toThrow();
});

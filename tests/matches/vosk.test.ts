/*
 * Plays a long match for each of four rooms and checks both money and picture. At the end the sum
 * a player was shown, the balance in his scene and his purse must be the same number. During play,
 * the scene of a player who stayed is now and then paired with one built afresh from the same
 * state, and the pairs are compared once sight has removed what may differ. All players write into
 * one set of told events, which serves as the match's test for completeness and is checked
 * afterwards.
 */
import { expect, test } from 'vitest';
import type { Random } from '../../authority/random';
import { KeelVoskAdapter } from '../../v2/client/keel/vosk';
import type { VoskScene } from '../../v2/src/vosk/records';
import { type MatchGateway, playMatch } from './match';
import { VoskPlayer } from './vosk-player';

/** What all players of a room must see alike. Sessions have other names for each, and cannons show with their shots. */
const sight = ({ fish, projectiles, members, sessions, roomStatus, bossLifecycle }: VoskScene) => ({
  fish,
  projectiles: projectiles.map(({ sessionId: _, shotSeq: __, ...shot }) => shot),
  members: members.map(({ weaponLevel: _, ...member }) => member),
  features: sessions.flatMap(({ seat, featureStates }) =>
    featureStates
      .filter(({ completion, eventId }) => eventId > 1e9 && completion !== 'native-credit-observed')
      .map((state) => [seat, state.kind, state.rewardBudget, state.paidReward, state.remainingShots].join(' '))
      .sort(),
  ),
  roomStatus,
  bossLifecycle,
});

/** From a room with higher bets. */
const WHEEL = { id: 'item_0', sourceId: 38001, itemKind: 'Roulette', power: 10_000 };

/**
 * Spelled exactly as VoskPlayer notes them: kind and accounting for a feature, the kind alone for
 * the rest.
 */
const REEF = [
  'Secret already-applied',
  'Secret native-earned-stages',
  'Roulette already-applied',
  'Roulette native-earned-stages',
  'FreeSpin native-earned-budget',
  'Laser native-earned-budget',
  'Bomb already-applied',
  'Bomb native-earned-stages',
  'Lightning already-applied',
  'GrowUp already-applied',
  'Money already-applied',
  'lucky',
  'wave',
];

// The lists are minimums: further kinds do no harm, but one that nobody was told fails the test.
test.each([
  { sourceId: 14003, features: REEF },
  {
    sourceId: 38001,
    features: [...REEF, 'FreeBullets native-earned-budget', 'inventory-changed', 'item-bomb'],
  },
  {
    sourceId: 38002,
    features: [
      'RedEnvelope already-applied',
      'RedEnvelope native-earned-stages',
      'BigThree already-applied',
      'BigFour already-applied',
      'WendWheel already-applied',
      'Boss already-applied',
      'FreeBullets native-earned-budget',
      'inventory-changed',
      'boss-warning',
      'wave',
    ],
  },
  {
    sourceId: 38003,
    features: ['boss-warning', 'boss-lifecycle', 'boss-roar', 'prop'],
  },
])('a long match of $sourceId adds up to the unit', async ({ sourceId, features }) => {
  const told = new Set<string>();
  const looks: VoskScene[][] = [];
  const join = (gateway: MatchGateway, random: Random) => {
    gateway.seat.purse.items = [WHEEL];
    const player = new VoskPlayer(gateway, random, told);
    // Bound because the replacement below calls it as a plain function. It runs first, so both
    // scenes of a pair belong to the same state.
    const receive = player.receive.bind(player);
    player.receive = (state) => {
      receive(state);
      // Whoever comes to free shots whose whole isn't told counts from what is left of them.
      if (gateway.habits.length === 0 && random() < 0.002)
        looks.push([player.scene, new KeelVoskAdapter(gateway).init(state).snapshot]);
    };
    return player;
  };
  const isComplete = () => features.every((feature) => told.has(feature));
  const match = await playMatch({ sourceId, seed: sourceId, minutes: 4, calmMinutes: 2.2, isComplete, join });

  expect([...told]).toEqual(expect.arrayContaining(features));
  // Pairs are rare, at 0.002 for a state, and the loop below would pass on an empty list.
  expect(looks.length).toBeGreaterThan(5);
  for (const [stayed, fresh] of looks) expect(sight(fresh!)).toEqual(sight(stayed!));
  expect(match.players.length).toBeGreaterThan(2);
  for (const player of match.players) {
    const { purse } = player.gateway.seat;
    expect([player.shownUnits, player.balanceUnits]).toEqual([purse.balance, purse.balance]);
  }
  // Held money has left the balance but isn't spent: from 100, with 30 spent, 20 won and 5 held,
  // the balance must be 85.
  for (const { start, balance, held, spent, won } of match.purses) expect(balance + held).toBe(start - spent + won);
});

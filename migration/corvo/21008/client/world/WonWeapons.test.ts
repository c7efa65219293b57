import { expect, test } from 'vitest';
import { GAUSS_CONTRACT } from '../../../../../v2/src/mirror-corvo/room-state';
import type { HostedGame } from '../page';
import { WonWeapons } from './WonWeapons';

/** A room where the own player sits on seat 1, as a game may keep it. */
function joined() {
  const player = {
    location: 1,
    isUser: true,
    freeCount: 0,
    extraBetMode: 1,
    weapon: 'own',
    bet: 0,
    nodeFlyingTowardsHere: null as object | null,
  };
  // `bet` holds the index in `betRange`, not the amount.
  const bets = { setBetByIndex: (index: number) => (player.bet = index), setOtherTotalBet() {}, setType() {} };
  const seat = Object.assign(player, {
    fortComponent: {
      // Read from the player each time, so arming and running out both show in `player.weapon`.
      get type() {
        return player.weapon;
      },
      setType: (type: string) => (player.weapon = type),
      unscheduleAllCallbacks() {},
    },
    theirBets: bets,
  });
  const track = { name: 'Laser_open', duration: 2, trackTime: 0 };
  const beam = { track, state: '', setAnimation: (state: string) => (beam.state = state) };
  const data = { extraBetMode: 1, betRange: [50, 100] };
  // Modules and proxies are looked up in this one table. What is missing here is undefined to the
  // code, which then uses its fallbacks, such as the name `RunOutWeaponCommand`.
  const parts: Readonly<Record<string, unknown>> = {
    PlayersProxy: { bindNodeDone: true, getPlyerComponentByLocation: (at: number) => (at === 1 ? seat : null) },
    GameDataProxy: data,
    BulletControlProxy: { createBullet: () => beam },
    LightningCannonProxy: { bullet: {}, updateRate() {} },
    FortType: { GAUSS: 'gauss', LIGHTNING: 'lightning' },
    FortState: { WAIT: 'wait' },
  };
  const find = (name: string) => parts[name];
  const ended = { gauss: new Set<number>(), lightning: new Set<number>() };
  const facade = { sendNotification: (name: string) => name === 'RunOutWeaponCommand' && (player.weapon = 'own') };
  const weapons = new WonWeapons({ mod: find, proxy: find, facade } as unknown as HostedGame, ended, () => 1);
  const faults: unknown[] = [];
  const sync = (at: number) => weapons.sync(at, (error) => faults.push(error));
  return { weapons, player, beam, data, ended, faults, sync };
}

/**
 * Power 300 at mode 3 gives a basis of 100, which is index 1 of the bets 50 and 100.
 */
const wager = { grantId: 'g1', power: 300, extraBetMode: 3 };
const budget = { contract: GAUSS_CONTRACT, totalBudget: '9', budgetRemaining: '9', unusedRefundPerShot: '1' };

test('a gauss cannon that was won before the player came has its bet and its shots', () => {
  const { weapons, player, data, faults, sync } = joined();
  const row = { ...wager, ...budget, freeCount: 12 };
  // Nobody sits on seat 0. Its row has to go without a fault and without touching seat 1.
  weapons.takeGauss([
    { ...row, location: 0 },
    { ...row, location: 1 },
  ]);
  sync(0);
  expect([faults, data.extraBetMode]).toEqual([[], 3]);
  expect(player).toMatchObject({ weapon: 'gauss', freeCount: 12, bet: 1, extraBetMode: 3 });
});

type Joined = ReturnType<typeof joined>;

// Each case does its part between the first and the second attempt. The one expected fault comes
// from the first; where the row waits on, the second fails silently.
test.each([
  ['is shown as soon as the game has it, and is told once', 'gauss', () => {}],
  ['waits on when somebody else comes with one', 'gauss', ({ weapons }: Joined) => weapons.takeGauss([])],
  ['is shown no more when it is over', 'own', ({ ended }: Joined) => ended.gauss.add(1)],
  ['is never that of the next player', 'own', ({ weapons }: Joined) => weapons.leave(1)],
])('a cannon whose bet the game does not know yet %s', (_, weapon, meanwhile) => {
  const room = joined();
  const { weapons, player, data, faults, sync } = room;
  const { betRange } = data;
  // With no bets to choose from, the basis isn't found and the row has to wait.
  data.betRange = [];
  weapons.takeGauss([{ ...wager, ...budget, freeCount: 12, location: 1 }]);
  sync(0);
  meanwhile(room);
  sync(100);
  data.betRange = betRange;
  sync(200);
  expect([player.weapon, faults.length]).toEqual([weapon, 1]);
});

// The track lasts 2 seconds. After 1500 ms the beam is moved to 1.5; after 2500 ms it is past its
// end, so it goes to `wait` and its time is left alone.
test.each([
  [1500, 1.5, ''],
  [2500, 0, 'wait'],
])('a beam that has been there for %i ms goes on from there', (at, trackTime, state) => {
  const { weapons, player, beam, faults, sync } = joined();
  const grant = { ...wager, active: true, firedAt: 0, angle: 10, bulletID: 'b1' };
  weapons.takeLightning([{ location: 1, bonusCumulativeRate: 0, bonusRateBase: 1, grant }]);
  sync(at);
  expect([faults, player.weapon, beam.track.trackTime, beam.state]).toEqual([[], 'lightning', trackTime, state]);
});

test('a cannon that is over before it has flown to its player goes when it is there', () => {
  const { player, ended, sync } = joined();
  player.nodeFlyingTowardsHere = {};
  // The end comes while the cannon is still flying. The first `sync` has to keep it, and the
  // second uses it up.
  ended.gauss.add(1);
  sync(0);
  Object.assign(player, { nodeFlyingTowardsHere: null, weapon: 'gauss' });
  sync(100);
  expect([player.weapon, ended.gauss.size]).toEqual(['own', 0]);
});

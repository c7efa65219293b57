/*
 * Drives the bowls of one seat directly, without any flying shots. Each round reports a paid hit
 * at another bet and, once the wanted claim is offered, collects it and compares the wheels with
 * the stage rewards. At the end the purse must hold all that went in.
 */
import { expect, test } from 'vitest';
import type { Mirror7011Special } from '../../../v2/src/mirror7011/records';
import { mirror7011JackpotAward } from '../../../v2/src/mirror7011/specials/jackpot';
import { mirror7011WheelOdds, mirror7011WheelStop } from '../../../v2/src/mirror7011/specials/panels';
import { openPurse } from '../../accounts/purse';
import { allGames } from '../../games';
import { seededRandom } from '../../random';
import { openRoom } from '../../rooms/open-room';
import type { FireOrder, Hit, Shot } from '../../rooms/room';
import { takeSeat } from '../../rooms/seating';
import { Bowls, BOWL_SHARE } from './bowls';
import { cannon } from './gunnery';

test.each([
  { why: 'one bowl', isPatient: false },
  { why: 'both bowls', isPatient: true },
])('the wheel of $why counts in the bet of the last hit, and pays what it says', ({ isPatient }) => {
  const { rules, published } = allGames().find((game) => game.published.sourceId === 7011)!;
  const room = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: seededRandom(1) }, 0);
  const seat = takeSeat(room, { userId: 'anna', displayId: '100001', nickname: 'Anna' }, 'of_anna', openPurse(0));
  const bowls = Bowls.of(room);
  const [said, paid]: [number[], number[]] = [[], []];
  let [put, jackpots] = [0, 0];
  for (let hits = 0; said.length < 12; hits++) {
    // He never stays with a bet.
    const weapon = cannon({ power: room.bets[2 + (hits % 7)]! } as FireOrder);
    // Of the hit only its presence counts here, and of the shot only seat and weapon, so these
    // bare objects are enough.
    bowls.after({ seat, weapon } as Shot, {} as Hit);
    put += weapon.cost * BOWL_SHARE;
    const { claimId: specialId = '', claimRevision: expectedRevision = 0, claimRoute } = bowls.fieldsOf(seat);
    // The patient player passes over a single full bowl until the second one turns the claim into
    // a dual one.
    if (!claimRoute || (isPatient && claimRoute !== 'dual')) continue;
    const claim = { specialId, expectedRevision, choice: claimRoute === 'fa' ? 0 : 1 };
    const state = bowls.requests['m7011-bowl-collect'](seat, claim, 0).state as Mirror7011Special;
    const jackpot = Number(mirror7011JackpotAward(state)?.units ?? 0);
    jackpots += jackpot;
    // Skipped only after the jackpot is counted, because that game pays into the purse too.
    if (claim.choice === 0) continue;
    for (const stage of state.stages) {
      said.push(mirror7011WheelOdds(state, stage.index)[mirror7011WheelStop(state, stage)]! * weapon.power);
      // The last stage carries the jackpot, which the wheel doesn't show as a multiple.
      paid.push(Number(stage.reward) - (stage === state.stages.at(-1) ? jackpot : 0));
    }
  }
  expect(said).toEqual(paid);
  // Pays out what the bowls still hold; without it the sum below would fall short.
  bowls.leave(seat);
  expect(seat.purse.balance + seat.purse.change).toBeCloseTo(put + jackpots);
});

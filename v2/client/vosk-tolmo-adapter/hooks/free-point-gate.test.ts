/*
 * Checks that a strike in game 38002 needs no points when free bullets pay for it. The main
 * component here always answers that the points are not enough, so a true result can come just
 * from the gate. Each row after the first changes one condition.
 */
import { expect, test } from 'vitest';
import { hookGame } from './testing/hook-game';

// In sends, false means that the game's method ran and found no points; undefined means that the
// gate returned before calling it.
test.each([
  { why: 'without points while free bullets last', sends: true },
  { why: 'never while a free one is on its way', feature: { pendingShots: 1 }, sends: false },
  { why: 'never from a cannon that shoots bullets', level: 5, sends: false },
  { why: 'never while the player exchanges', main: { isSendExchange: true }, sends: undefined },
  { why: 'never beside an open exchange', main: { exchangeUI: { exchangeNode: { active: true } } }, sends: undefined },
])('a strike of a player who has none is sent $why', ({ feature, level = 6, main: fields, sends }) => {
  const { loader, hooks, features, controller } = hookGame(38002);
  class WDGameMain {
    customBonusGameType = 2;
    checkPointEnough() {
      return false;
    }
    sendSpShoot() {
      return this.checkPointEnough();
    }
  }
  const main = Object.assign(new (loader.script('WDGameMain', WDGameMain))(), fields);
  loader.script('FishGameInfo', { customCannonLV: level });
  features.FreeBullets = { kind: 'FreeBullets', phase: 'shooting', remainingShots: 3, pendingShots: 0, ...feature };
  // Without a controller there is no feature to pay for the strike.
  expect(main.sendSpShoot()).not.toBe(true);
  hooks.setController(controller);
  expect(main.sendSpShoot()).toBe(sends);
  // The replaced answer lasts for the strike alone.
  expect(main.checkPointEnough()).toBe(false);
});

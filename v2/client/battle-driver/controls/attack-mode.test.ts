/*
 * Follows the request to aim through the status line: `askForAim` starts it, `followAim` shows or
 * hides the words, and `aimFound` ends it.
 */
import { expect, test } from 'vitest';
import { lastingWord } from '../../main/status-line';
import { FakeBattle } from '../testing/fake-battle';
import { TEXTS } from '../texts';
import { aimFound, askForAim, followAim } from './attack-mode';

test('who has to aim a free weapon himself is asked to while he sees the sea and holds it', () => {
  const { scene } = new FakeBattle(7001);
  const room = { isCovered: false, isArmed: true };
  Object.assign(scene.view, { freeAmmo: () => room.isArmed, pymControlsBlocked: () => room.isCovered });
  const isAsked = (change: Partial<typeof room> = {}) => {
    Object.assign(room, change);
    followAim(scene);
    return lastingWord() === TEXTS.aimYourself;
  };
  askForAim();
  expect([isAsked(), isAsked({ isCovered: true }), isAsked({ isCovered: false })]).toEqual([true, false, true]);
  // Without free shots `followAim` drops the request itself, so getting them back isn't enough:
  // `askForAim` has to come again.
  expect([isAsked({ isArmed: false }), isAsked({ isArmed: true })]).toEqual([false, false]);
  askForAim();
  expect(isAsked()).toBe(true);
  aimFound();
  expect(isAsked()).toBe(false);
});

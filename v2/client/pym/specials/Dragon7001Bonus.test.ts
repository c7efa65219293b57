/*
 * Drives the queue of boss rewards with hand-made awards and times. The pack has no medals, so the
 * rolls fall back to the bare label, whose text tells which reward is showing. `covered` stands
 * for whatever hides the screen.
 */
import { beforeEach, expect, test } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import type { Award } from '../../battle-base/award';
import { Dragon7001Bonus } from './Dragon7001Bonus';
import { StagePack } from './testing/StagePack';

const award = (reward: number, own = true): Award =>
  ({
    own,
    now: 0,
    impactKey: 'room:1',
    capture: { fishId: 'f', payout: { bonus: [{ id: 1, reward, multiple: 50 }] } },
    shown: { x: 1, y: 2 },
    shownSeatPoint: { x: 3, y: 4 },
  }) as unknown as Award;

let layer: SceneNode;
let covered: boolean;
let rolls: Dragon7001Bonus;
const shown = () => [...layer.walk()].flatMap((node) => (node as { text?: string }).text ?? []);

beforeEach(() => {
  // A pack without medals: the reward shows bare.
  new StagePack(7001, {});
  layer = new SceneNode();
  covered = false;
  rolls = new Dragon7001Bonus(layer, undefined, () => covered);
});

test("the player's rewards show one after the other, others' not at all", () => {
  rolls.play(award(9, false));
  expect(layer.children).toHaveLength(0);
  rolls.play(award(700));
  rolls.play(award(800));
  // The bare reward lasts 1800 ms, so the first is still up here; the tick at 1800 closes it and
  // starts the second in the same call.
  rolls.tick(1700);
  expect(shown()).toEqual(['700']);
  rolls.tick(1800);
  expect(shown()).toEqual(['800']);
  rolls.clear();
  rolls.tick(1900);
  expect(layer.children).toHaveLength(0);
});

test('a roll waits, and stands still, while something covers it', () => {
  covered = true;
  rolls.play(award(700));
  rolls.tick(100);
  expect(shown()).toEqual([]);
  covered = false;
  rolls.tick(200);
  covered = true;
  rolls.tick(300);
  // Covered ticks move the clock on without ageing the roll. At 9100 it has therefore run 100 ms,
  // not 8900, and is still on show.
  rolls.tick(9000);
  expect(layer.children[0]!.visible).toBe(false);
  covered = false;
  rolls.tick(9100);
  expect([layer.children[0]!.visible, ...shown()]).toEqual([true, '700']);
});

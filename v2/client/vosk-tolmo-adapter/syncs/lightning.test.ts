/*
 * Checks the movement of lightning balls and the separate display of lightning chains, both
 * against fake hosted managers. The sampling tests need only a flight and an elapsed time. The
 * tests for several seats use `openGame`, whose clock is moved by hand and whose update drags the
 * known ball to the origin, so that a right position proves the correction. The last test follows
 * chains from their start inside `run` to their release or cancellation.
 */
import { describe, expect, test, vi } from 'vitest';
import type { VoskLightningFlight } from '../../../src/vosk/records';
import { FakeNode } from '../../vosk-page/testing/FakeNode';
import type { BulletManager, BulletScript } from '../hosted/game';
import { installTolmoQvLightningEffects } from './lightning-effects';
import { installTolmoLightningSync, sampleTolmoLightning } from './lightning-sync';

/**
 * By default the ball is 20 units from the wall at x 1920 and flies straight at it.
 */
const flight = (fields: Partial<VoskLightningFlight> = {}): VoskLightningFlight => ({
  eventId: 1,
  sessionId: 'renderer_0_1',
  stage: 2,
  seat: 0,
  weaponLevel: 1,
  position: { x: 1900, y: 500 },
  direction: { x: 1, y: 0 },
  speed: 500,
  at: 1000,
  bornAt: 1000,
  expiresAt: 5000,
  ...fields,
});

// At speed 500, 20 ms are 10 units. 100 ms are 50: 20 to the wall and 30 back, which gives 1890
// with the direction turned. 3000 ms give the same, since a ball is moved ahead by 100 ms at most.
test.each([
  { why: 'on', after: 20, x: 1910, dx: 1 },
  { why: 'off the wall', after: 100, x: 1890, dx: -1 },
  { why: 'no further without news', after: 3000, x: 1890, dx: -1 },
  { why: 'not beyond its end', after: 100, of: { expiresAt: 1010 }, x: 1905, dx: 1 },
])('a ball flies $why', ({ after, of, x, dx }) => {
  expect(sampleTolmoLightning(flight(of), after)).toEqual({ x, y: 500, dx, dy: 0 });
});

test.each([
  ['VOSK_INVALID_INTEGER', { seat: 4 }],
  ['VOSK_LIGHTNING_TIME', { at: 900 }],
  ['VOSK_LIGHTNING_DIRECTION', { direction: { x: 1, y: 0.1 } }],
  ['VOSK_INVALID_NUMBER', { position: { x: 1921, y: 0 } }],
])('a flight that can’t be is refused: %s', (code, fields) => {
  expect(() => sampleTolmoLightning(flight(fields), 0)).toThrow(code);
});

/**
 * Starts with values that the driver has to overwrite: collisions allowed and a fish locked.
 */
class Ball {
  isAllowCollision = true;
  lockFishID: number | undefined = 7;
  x = 0;
}

/** A bullet manager that, as the real ones do, moves the one ball that it knows. */
function openGame() {
  const clock = { now: 0 };
  const ball = new FakeNode('ball', () => [new Ball()]);
  const pond = new FakeNode('pond');
  pond.addChild(ball);
  const manager = {
    lightBulletNode: ball,
    updateBulletsPosition: vi.fn((time: number) => {
      manager.lightBulletNode.setPosition(0, 0);
      return [time];
    }),
  };
  const sync = installTolmoLightningSync(
    manager as unknown as BulletManager,
    Ball as unknown as new () => BulletScript,
    false,
    () => clock.now,
    FakeNode.copy,
  );
  return { clock, ball, pond, manager, sync };
}

describe('the balls of several seats', () => {
  test('fly where the authority has them, whatever the game does', () => {
    const { clock, ball, pond, manager, sync } = openGame();
    sync.sync([flight(), flight({ seat: 2, position: { x: 100, y: 100 } })]);
    clock.now = 20;
    // The update's own parameter and result must pass through the replacement.
    expect(manager.updateBulletsPosition(5)).toEqual([5]);
    const copy = pond.getChildByName('ball-vosk-seat-2')!;
    expect([ball.position, copy.position]).toEqual([
      { x: 1910, y: 500 },
      { x: 110, y: 100 },
    ]);
    expect(ball.getComponent(Ball)).toMatchObject({ isAllowCollision: false, lockFishID: undefined, x: 1910 });
    expect(sync.withSeat(2, () => manager.lightBulletNode)).toBe(copy);
    expect(manager.lightBulletNode).toBe(ball);

    sync.dispose();
    expect([ball.active, ball.isValid, copy.isValid]).toEqual([false, true, false]);
    // After the disposal the game's own movement is no longer corrected, so the ball ends at the
    // origin.
    manager.updateBulletsPosition(5);
    expect(ball.position).toEqual({ x: 0, y: 0 });
  });

  test('go when they are over, and late news doesn’t bring them back', () => {
    const { ball, sync } = openGame();
    sync.sync([flight()]);
    // Older than the stored flight by 10 ms, so the ball stays at 1900 instead of jumping to 0.
    sync.sync([flight({ at: 990, bornAt: 990, position: { x: 0, y: 0 } })]);
    expect(ball.position.x).toBe(1900);
    sync.end(0, 9);
    expect(ball.active).toBe(true);
    sync.end(0, 1);
    // The later time doesn't help, because event 1 has ended. A new event id, as below, is shown
    // again at the same seat.
    sync.sync([flight({ at: 1100 })], true);
    expect(ball.active).toBe(false);
    sync.sync([flight({ eventId: 2 })]);
    // With `replace`, an empty list means that no ball flies any more.
    sync.sync([], true);
    expect(ball.active).toBe(false);
  });

  test('are refused together', () => {
    const { ball, sync } = openGame();
    ball.active = false;
    expect(() => sync.sync([flight(), flight()])).toThrow('VOSK_LIGHTNING_SEATS');
    // The first flight is valid, but the second one's speed is below 1. Nothing is applied, so the
    // ball stays hidden.
    expect(() => sync.sync([flight(), flight({ seat: 1, speed: 0 })])).toThrow('VOSK_INVALID_NUMBER');
    expect(ball.active).toBe(false);
  });
});

/** Shows a chain until its timer tells it to hide. */
class QVLightManager {
  static current: QVLightManager;
  static getInstance = () => QVLightManager.current;
  lightingPool: { clear(): void } | undefined;
  done: (() => void) | undefined;
  constructor(readonly node: FakeNode) {}
  showLightPositions(_own: boolean, _points: unknown, done?: () => void) {
    // The pool is what marks a chain as shown. Without it, `run` would release the chain as soon
    // as the work returned.
    this.lightingPool = { clear() {} };
    this.done = done;
  }
  hideAllObj() {}
}

test('every chain of lightning is shown by itself, until the page closes', () => {
  const stage = new FakeNode('stage');
  stage.addChild(new FakeNode('chains', (node) => [new QVLightManager(node)]));
  const own = stage.children[0]!.getComponent(QVLightManager)!;
  QVLightManager.current = own;
  const effects = installTolmoQvLightningEffects(QVLightManager as never, FakeNode.copy);
  const win = vi.fn();
  const start = () => {
    const manager = QVLightManager.getInstance();
    manager.showLightPositions(true, [], win);
    return manager;
  };

  const [first, second] = [effects.run(start), effects.run(start)];
  expect(new Set([own, first, second]).size).toBe(3);
  expect(QVLightManager.getInstance()).toBe(own);
  first.done!();
  // This is the replaced method, which releases the chain and destroys its node. The second chain
  // isn't touched.
  first.hideAllObj();
  expect([first, second].map(({ node }) => node.isValid)).toEqual([false, true]);
  effects.dispose();
  // The callback comes after the cancellation and isn't passed on, so `win` has been called only
  // for the first chain.
  second.done!();
  expect(second.node.isValid).toBe(false);
  expect(win).toHaveBeenCalledTimes(1);

  // Work that shows nothing leaves a copy without a pool, which is destroyed before `run` returns.
  effects.run(() => undefined);
  expect(stage.children.at(-1)!.isValid).toBe(false);
});

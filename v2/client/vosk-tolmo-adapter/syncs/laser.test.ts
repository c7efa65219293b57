/*
 * Checks that laser beams keep to the authority's time and to their own seats in a game that has a
 * single laser node. `openGame` records timeouts instead of running them, so that a test decides
 * when a beam's end comes due. `fire` goes through `lasers.run`, which swaps the node and the
 * timer only while the hosted handler runs.
 */
import { expect, test } from 'vitest';
import { FakeNode } from '../../vosk-page/testing/FakeNode';
import type { EngineNode, HostedEngine } from '../../vosk-page/game-engine';
import type { BulletManager, TimerManager } from '../hosted/game';
import { installVoskLaserPresentation } from './laser';

class Animation {
  readonly clip = { duration: 0.8, time: 0, wrapMode: 0 };
  getState = () => this.clip;
}

/** A game that has one laser, which it makes when it has none, and ends after 1.4 s. */
function openGame() {
  const timeouts: { run: () => void; seconds: number }[] = [];
  const timer = { setTimeout: (run: () => void, seconds: number) => void timeouts.push({ run, seconds }) };
  const manager = {
    laserBulletNode: undefined as EngineNode | undefined,
    fireLaserBullet() {
      manager.laserBulletNode ??= new FakeNode('laser', () => [new Animation()]);
      manager.laserBulletNode.active = true;
      timer.setTimeout(() => manager.closeLaserBullet(), 1.4);
      // A timeout of another length, which must reach the timer unchanged.
      timer.setTimeout(() => {}, 0.5);
      return manager.laserBulletNode as FakeNode;
    },
    closeLaserBullet() {
      if (manager.laserBulletNode) manager.laserBulletNode.active = false;
    },
  };
  const engine = { Animation, AnimationClip: { WrapMode: { Loop: 2 } } };
  const lasers = installVoskLaserPresentation(
    manager as unknown as BulletManager,
    timer as TimerManager,
    engine as unknown as HostedEngine,
    false,
  );
  // Each beam lasts 4 s in all, so 1000 ms remaining means that 3000 ms have gone by.
  const fire = (seat: number, eventId: number, remainingMs: number) =>
    lasers.run({ seat, eventId, remainingMs, elapsedMs: 4000 - remainingMs }, () => manager.fireLaserBullet())!;
  return { timeouts, manager, lasers, fire };
}

test('a beam that is joined late ends with the authority’s', () => {
  const { timeouts, fire } = openGame();
  const node = fire(0, 1, 1000);
  expect(timeouts.map(({ seconds }) => seconds)).toEqual([1, 0.5]);
  const { clip } = node.getComponent(Animation)!;
  expect(clip.wrapMode).toBe(2);
  // 3 s into a looping clip of 0.8 s is three full rounds and 0.6 s.
  expect(clip.time).toBeCloseTo(0.6);
  timeouts[0]!.run();
  expect(node.active).toBe(false);
  expect(fire(0, 2, 0)).toBeUndefined();
});

test('every seat has a beam of its own', () => {
  const { manager, lasers, timeouts, fire } = openGame();
  const [first, second] = [fire(0, 1, 1000), fire(1, 2, 1000)];
  // Event 9 isn't the beam that seat 0 shows, so nothing ends. Without an event id, as below,
  // whatever beam the seat has is ended.
  lasers.end(0, 9);
  expect([first.active, second.active]).toEqual([true, true]);
  lasers.end(0);
  expect([first.active, second.active]).toEqual([false, true]);
  // The first beam's timeout is still to come, and must leave the next one alone.
  expect(fire(0, 3, 2000)).toBe(first);
  timeouts[0]!.run();
  expect(first.active).toBe(true);
  lasers.dispose();
  // The manager's own field was only swapped during each call, so it is as empty as at the start.
  expect([first.isValid, second.isValid, manager.laserBulletNode]).toEqual([false, false, undefined]);
});

test('a beam that can’t be fired is over', () => {
  const { lasers, manager } = openGame();
  const { fireLaserBullet } = manager;
  let node: FakeNode | undefined;
  const invoke = () => {
    // The node is lit before the error, so `run` has to close the beam as well as pass the error
    // on.
    node = manager.fireLaserBullet();
    throw new Error('broken');
  };
  expect(() => lasers.run({ seat: 0, eventId: 1, remainingMs: 1, elapsedMs: 0 }, invoke)).toThrow('broken');
  expect(node!.active).toBe(false);
  expect(manager.fireLaserBullet).toBe(fireLaserBullet);
});

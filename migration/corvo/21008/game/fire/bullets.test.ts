/*
 * Checks that a long frame is flown in short steps, so that a shot can't leap over a fish, and
 * that it ends once, with a hit.
 */
import { expect, test, vi } from 'vitest';
import { Node } from '../../../../../hosted/engine';
import { Facade } from '../../../../shared/mvc';
import { SymbolCenterProxy } from '../sea/SymbolCenterProxy';
import { NormalBulletComponent } from './bullets';

vi.mock('../art/spine', () => ({ addSpine: () => undefined, playSpine() {} }));

test('a shot strikes the fish on its way, also where a frame takes a sixth of a second', () => {
  const fish = { id: 'f1', isValid: true, touches: ({ y }: { y: number }) => Math.abs(y - 150) < 30 };
  const sea = new SymbolCenterProxy();
  sea.symbolMap.set('f1', fish as never);
  sea.isBanned = () => false;
  Facade.getInstance().registerProxy(sea);
  const bullet = new Node('bullet').addComponent(NormalBulletComponent);
  const over = vi.fn();
  bullet.begin({ direction: { x: 0, y: 1 }, level: 1, mode: 1, lockFishID: '', over } as never);
  // One sixth of a second makes up to nine steps. The flight must stop with y between 120 and 180,
  // where the fish is.
  bullet.update(1 / 6);
  expect(over.mock.calls).toEqual([[true]]);
  expect(fish.touches(bullet.node.position)).toBe(true);
});

/*
 * Checks that one second after `getaway()` a fish is 520 further to the right, whether it starts
 * inside the sea or just beyond its edge.
 */
import { expect, test } from 'vitest';
import { Node } from '../../../../../hosted/engine';
import { SymbolControllerComponent } from './SymbolControllerComponent';

test.each([
  { why: 'in the sea hurries on', from: 900, to: 1420 },
  { why: 'that is only coming in draws back', from: 1000, to: 1520 },
])('at a getaway a fish $why', ({ from, to }) => {
  // Below 960 the fish is turned to the right, beyond it to the left, so the second case proves
  // that an inward heading is reversed.
  const isIn = from < 960;
  const node = new Node('fish');
  const swimmer = node.addComponent(SymbolControllerComponent);
  node.setPosition(from, 270);
  node.setRotationFromEuler(0, isIn ? 90 : -90, 0);
  swimmer.symbol = { place: node.position, body: {} } as never;
  swimmer.getaway();
  swimmer.update(1);
  expect(node.position.x).toBeCloseTo(to);
});

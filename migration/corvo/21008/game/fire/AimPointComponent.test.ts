/*
 * Checks that stop() forgets the locked fish but leaves the lock on, so that the next aim takes
 * the one fish the sea then offers.
 */
import { expect, test } from 'vitest';
import { aim, choose } from '../../../../../v2/src/hand/hand';
import { Facade, proxyOf } from '../../../../shared/mvc';
import { ControlProxy } from '../data/ControlProxy';
import { AimPointComponent } from './AimPointComponent';

test('when all fish flee, the lock leaves its own and goes on with those that come', () => {
  Facade.getInstance().registerProxy(new ControlProxy());
  const { hand } = proxyOf(ControlProxy);
  hand.isLocking = true;
  choose(hand, { id: 'fleeing', kind: 4 });
  // Works without onLoad(), since stop() touches the hand and not the marker.
  new AimPointComponent().stop();
  const sea = { place: () => ({ x: 480, y: 270 }), next: () => [{ id: 'new', kind: 2 }] };
  expect(aim(hand, sea, 0)?.fish?.id).toBe('new');
});

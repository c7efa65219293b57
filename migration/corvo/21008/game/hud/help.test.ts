/*
 * Checks that the first visit's guide stops automatic fire, locking and a held finger as soon as
 * it loads.
 */
import { expect, test } from 'vitest';
import { Node } from '../../../../../hosted/engine';
import { Facade } from '../../../../shared/mvc';
import { ControlProxy } from '../data/ControlProxy';
import { PlayersProxy } from '../seats/PlayersProxy';
import { GuideGroupComponent } from './help';

test('the guide of the first visit ends the fire that it comes over', () => {
  const control = new ControlProxy();
  // The guide looks up both proxies while it loads. No player is seated here, so it falls back to
  // the first place.
  for (const proxy of [control, new PlayersProxy()]) Facade.getInstance().registerProxy(proxy);
  Object.assign(control.hand, { isAutomatic: true, isLocking: true, finger: 1 });
  new Node().addComponent(GuideGroupComponent).onLoad();
  expect(control.hand).toMatchObject({ isAutomatic: false, isLocking: false, finger: undefined });
});

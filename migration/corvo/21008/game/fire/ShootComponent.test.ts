/*
 * Checks which touches lock a fish while the lock is on, and that spending a won weapon lets go of
 * the fish but leaves the lock on.
 */
import { expect, test } from 'vitest';
import { Node, Vec2 } from '../../../../../hosted/engine';
import { Facade } from '../../../../shared/mvc';
import { ControlProxy } from '../data/ControlProxy';
import { FortType } from '../data/types';
import { SymbolCenterProxy } from '../sea/SymbolCenterProxy';
import { PlayersProxy } from '../seats/PlayersProxy';
import { RunOutWeaponCommand } from '../weapons/RunOutWeaponCommand';
import { ShootComponent } from './ShootComponent';

test('with the lock on, a touch locks its fish until a won weapon is spent, unless it fires a won beam', () => {
  const [control, players, sea] = [new ControlProxy(), new PlayersProxy(), new SymbolCenterProxy()];
  for (const proxy of [control, players, sea]) Facade.getInstance().registerProxy(proxy);
  const { hand } = control;
  hand.isLocking = true;
  // Finds the same fish wherever the touch is, so only the type of the cannon decides.
  sea.near = () => ({ id: 'f1', config: { type: 4 } }) as never;
  const node = new Node('sea');
  // onLoad() is called by hand because it adds the touch listeners that emit() is to reach.
  node.addComponent(ShootComponent).onLoad();
  // The beam goes first: after the other cannon, "f1" could still be in the hand and pass for a
  // fish that the beam had locked.
  const locked = [FortType.LIGHTNING, FortType.LEVEL_3].map((type) => {
    players.user = { fortComponent: { type } } as never;
    node.emit(Node.EventType.TOUCH_START, { pointerId: 1, point: new Vec2(480, 270) });
    return hand.fish?.id;
  });
  expect(locked).toEqual([undefined, 'f1']);
  new RunOutWeaponCommand().execute({ getBody: () => ({ isUser: true, runOut() {} }) } as never);
  expect([hand.isLocking, hand.fish]).toEqual([true, undefined]);
});

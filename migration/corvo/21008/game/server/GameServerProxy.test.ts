/*
 * Sends messages through the transport and GameServerProxy and checks what a listener hears. Names
 * that look like JSON must arrive as the same strings, while the entity list must arrive as a real
 * list.
 */
import { expect, test, vi } from 'vitest';
import { GSX } from '../../../../shared/game-server';
import { Facade, Mediator, type GameNotification } from '../../../../shared/mvc';
import { createMirrorCorvoGameServer } from '../../client/MirrorCorvoTransport';
import { GameServerProxy } from './GameServerProxy';

const heard: unknown[] = [];

class Listener extends Mediator {
  static override readonly NAME = 'Listener';
  override listNotificationInterests = () => ['EV_SG_OTHERS_LOGIN', 'EV_SG_SYNC'];
  override handleNotification = (notification: GameNotification) => void heard.push(notification.getBody());
}

test('lists come as lists, and a player may call himself like one', () => {
  const { GameServer, receive } = createMirrorCorvoGameServer(GSX, () => {}, 'ab'.repeat(16));
  // This must come before `connect`, which takes the GameServer class from GSX when it builds its
  // line.
  vi.stubGlobal('GSX', { ...GSX, GameServer });
  Facade.getInstance().registerMediator(new Listener());
  new GameServerProxy().connect();
  // Parsing would turn four of these into something other than text, and the lone quote would
  // throw.
  const names = ['[]', '{}', '[7]', '"', 'null'];
  const bodies = [...names.map((nickName) => ({ location: 1, nickName })), { entity: [{ location: 1 }] }];
  for (const [i, body] of bodies.entries())
    receive(1, [{ kind: 'public', command: i < names.length ? 'EV_SG_OTHERS_LOGIN' : 'EV_SG_SYNC', body }]);
  // Compares the order of the messages as well as their contents.
  expect(heard).toEqual(bodies);
});

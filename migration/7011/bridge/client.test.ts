/*
 * Plays the game's real protocol modules against the runtime, with neither a browser nor a server.
 * Events handed to the controller pass through the patched server proxy and end as state in
 * ProtocolProxy, while everything that the game asks is collected in "said".
 */
import { expect, test } from 'vitest';
import { installMirror7011Runtime } from './runtime';
import { event, init } from './test-messages';

test('the game itself plays over the port', async () => {
  const said: { type?: string; command?: string; fields?: object }[] = [];
  const page = { location: new URL('http://site/game/authority.html') } as unknown as Window;
  const runtime = installMirror7011Runtime(page, init, (message) => void said.push(message as object));
  // The game's scripts come after whoever changes them.
  const { registerModules } = await import('../assets/main/framework/modules');
  const { notify } = await import('../assets/main/framework/mvc');
  const { CSProtocolEvent } = await import('../assets/main/protocol/events');
  const { GameServerProxy } = await import('../assets/main/protocol/GameServerProxy');
  const { REGISTRATIONS } = await import('../assets/main/protocol/modules');
  const { ProtocolProxy } = await import('../assets/main/protocol/ProtocolProxy');
  registerModules(REGISTRATIONS);

  // Numbers run from 1 without holes, since the controller's gate refuses a gap.
  let sequence = 0;
  const tell = (channel: string, command: string, fields: object) => {
    sequence += 1;
    runtime.controller.receive(event(sequence, command, fields, channel));
  };
  // Makes this proxy the runtime's session. Until then events would only wait in the queue.
  GameServerProxy.getInstance().connect();
  tell('transport', 'login', { playerId: 7 });
  tell('transport', 'lobbyJoin', { id: 1, name: 'Lobby' });
  notify(CSProtocolEvent.LOGIN, 2);
  const view = { 1: { id: 7, cb: 5000, uid: 'Ann' } };
  const bets = { iMinBet: 1, iMaxBet: 10, iRoomType: 2, iRoomNum: 3, llTurn: 40 };
  // The room's view is JSON text inside the fields, as is the entity of the later sync, which is a
  // list even for one hit.
  tell('extension', 'EV_SG_LOGIN', { bLogInSuccess: true, bStreamer: false, sRoomView: JSON.stringify(view), ...bets });
  const bulletInfo = { bulletType: 'NormalBullet', credit: 1 };
  const hit = {
    playerId: 7,
    bulletId: 3,
    creditBalance: 4999,
    spinRequest: { credit: 1, bulletInfo, targetInfo: '{}' },
  };
  tell('public', 'EV_SG_SYNC', { entity: JSON.stringify([hit]), ts: 5 });

  // The login intent comes before "awaiting-authority" because the runtime first notifies the game
  // that it's connected, and the game logs in during that very notification.
  expect(said.map(({ type, command }) => command ?? type)).toEqual([
    'mirror7011.transport.login-intent',
    'mirror7011.bridge.awaiting-authority',
    'gameLogin',
    'EV_GS_QUICK_LOGIN',
  ]);
  const { selfPlayerID, scLobbyJoin, scRoomLogin, scSync } = ProtocolProxy.getInstance();
  expect([selfPlayerID, scLobbyJoin?.name, scRoomLogin?.llTurn]).toEqual([7, 'Lobby', 40]);
  // The hit's playerId 7 is that of the login, which makes it the player's own.
  expect(scSync).toMatchObject({ isSelf: true, creditBalance: 4999 });
  runtime.dispose();
});

/*
 * Runs the 7011 client against its bridge runtime while its modules register under other names.
 * The runtime collects in one list what is said, the session logs in, a shot is sent as a protocol
 * message, and the list is compared in order. The client's scripts are imported inside the test,
 * after the runtime is installed and the loader changed.
 */
import { expect, test, vi } from 'vitest';
import { installMirror7011Runtime } from '../../migration/7011/bridge/runtime';
import { event, init } from '../../migration/7011/bridge/test-messages';
import { registerOtherwise } from './server-names';

const CONFIG = { host: 'elsewhere', zone: '', useSSL: false, isWSBinary: true };

test('7011’s own client plays over the port in a build for another server', async () => {
  const said: { type?: string; command?: string }[] = [];
  const page = { location: new URL('http://site/game/authority.html') } as unknown as Window;
  const runtime = installMirror7011Runtime(page, init, (message) => void said.push(message as object));
  registerOtherwise();
  const { GameServerEvent, ProtocolEvent } = await import('../../migration/7011/assets/main/protocol/events');
  // Changes the texts in place, so whoever reads this object later sees the new ones. Only the
  // first "GameServer" in each text is replaced, and the keys stay as they are.
  for (const [name, text] of Object.entries(GameServerEvent))
    Object.assign(GameServerEvent, { [name]: text.replace('GameServer', 'Harbour') });
  const { registerModules } = await import('../../migration/7011/assets/main/framework/modules');
  const { notify } = await import('../../migration/7011/assets/main/framework/mvc');
  const { LogStoreProxy } = await import('../../migration/7011/assets/main/host/logs');
  const { ClientTypeProtocolEnum } = await import('../../migration/7011/assets/main/protocol/commands');
  const { GameServerProxy } = await import('../../migration/7011/assets/main/protocol/GameServerProxy');
  const { REGISTRATIONS } = await import('../../migration/7011/assets/main/protocol/modules');
  const { ProtocolProxy } = await import('../../migration/7011/assets/main/protocol/ProtocolProxy');
  const { CSFireProtocolData, ExtraDataProtocolData } =
    await import('../../migration/7011/assets/main/protocol/requests');
  registerModules(REGISTRATIONS);

  const session = GameServerProxy.getInstance();
  session.setConfig(CONFIG, {});
  session.connect();
  // The player's id in this event has to be the one in the shot below, and it is expected back as
  // selfPlayerID.
  runtime.controller.receive(event(1, 'login', { playerId: 7 }));
  const shot = {
    iBet: 1,
    iBulletID: 1,
    iBulletType: 1,
    iPlayerID: 7,
    iRotation: 90,
    iTargetSN: 0,
    sExtraData: new ExtraDataProtocolData(),
  };
  notify(ProtocolEvent.NEW_PROTOCOL, [ClientTypeProtocolEnum.CSFire, new CSFireProtocolData(shot)]);
  const log = new LogStoreProxy();
  // The spy records calls and still lets them through. The empty list expected below means that
  // sendMessage never got to the spied method.
  const logged = vi.spyOn(log, 'k');
  log.sendMessage('a picture is missing');

  const { selfPlayerID, gsxConfig } = ProtocolProxy.getInstance();
  expect([selfPlayerID, gsxConfig, logged.mock.calls]).toEqual([7, CONFIG, []]);
  // A message with a command is listed by it, others by their type, so one list shows the order of
  // both kinds.
  expect(said.map(({ type, command }) => command ?? type)).toEqual([
    'mirror7011.transport.login-intent',
    'mirror7011.bridge.awaiting-authority',
    'gameLogin',
    'EV_GS_FIRE',
  ]);
});

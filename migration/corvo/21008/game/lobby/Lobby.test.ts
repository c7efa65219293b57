/*
 * Plays through the lobby's way into a room with real components and proxies, while the reading of
 * files and the sending of requests are replaced. It guards two rules: the room is the one in
 * front at the press, and no second request leaves until the first has been refused.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { assetManager, Button, type Scene } from '../../../../../hosted/engine';
import { Facade, notify } from '../../../../shared/mvc';
import { AudioProxy } from '../data/AudioProxy';
import { ConfigProxy } from '../data/ConfigProxy';
import { GameDataProxy } from '../data/GameDataProxy';
import { GameServerProxy } from '../server/GameServerProxy';
import { Lobby, lobbyScene } from './Lobby';
import { RoomMenuView } from './RoomMenuView';

afterEach(() => vi.restoreAllMocks());

const componentIn = <Type extends Lobby | RoomMenuView>(scene: Scene, name: string, type: new () => Type): Type =>
  scene.findByName(name)!.getComponent(type)!;

test('one press enters, whatever cards are turned meanwhile; a refusal allows the next', async () => {
  // Each read succeeds with an empty object, so the wait for the room's art ends without real
  // files.
  const read = async () => ({});
  vi.spyOn(assetManager, 'getBundle').mockReturnValue({ read } as never);
  vi.spyOn(assetManager, 'readAsset').mockImplementation(read as never);
  const data = new GameDataProxy();
  data.rooms = [0, 1, 2].map(() => ({ minBet: 1, maxBet: 10, enabled: true }));
  const server = new GameServerProxy();
  const request = vi.spyOn(server, 'request').mockReturnValue();
  for (const proxy of [data, server, new AudioProxy(), new ConfigProxy()]) Facade.getInstance().registerProxy(proxy);
  const scene = lobbyScene();
  componentIn(scene, 'Canvas', Lobby).onLoad();
  const cards = componentIn(scene, 'OptionGroup', RoomMenuView);
  cards.onLoad();
  const button = scene.findByName('EnterBtn')!;
  const press = () => {
    // The emit would reach the listener even on a disabled button, so the check a real press
    // undergoes is made here.
    if (button.getComponent(Button)!.interactable) button.emit(Button.EventType.CLICK, undefined as never);
  };

  press();
  // Turning a card refreshes the button, which must stay disabled because an entry is under way.
  cards._turnMenuByIndex(1);
  press();
  // The request goes out only after the art has been awaited, hence the wait.
  await vi.waitFor(() => expect(request).toHaveBeenCalled());
  press();
  // Still room 0, although card 1 is in front by now.
  expect(request.mock.calls).toEqual([['EV_GS_JOIN_FISHING', { roomIndex: 0 }]]);
  notify('V2_JOIN_REJECTED', {});
  press();
  await vi.waitFor(() => expect(request).toHaveBeenCalledTimes(2));
  expect(request).toHaveBeenLastCalledWith('EV_GS_JOIN_FISHING', { roomIndex: 1 });
});

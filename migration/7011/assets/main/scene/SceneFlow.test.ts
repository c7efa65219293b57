/*
 * Drives the scene flow through notifications alone and checks the order in which scenes are
 * entered. Before each test a new SceneProxy and SceneMediator are registered, and small helpers
 * send the events that assets and server would cause. A witness records finished changes and login
 * requests, which the tests compare with what they expect.
 */
import { beforeEach, expect, test } from 'vitest';
import { Node, Prefab } from '../../../../../hosted/engine';
import { Facade } from '../../../../shared/mvc';
import { AssetsProxy } from '../assets/AssetsProxy';
import { AssetsEvent } from '../assets/events';
import { notify, RootMediator } from '../framework/mvc';
import { CSProtocolEvent, CSRoomLogoutEnum, ProtocolEvent } from '../protocol/events';
import { SceneEnum, SceneEvent, ScenePrefabEnum, type SceneChange } from './events';
import { SceneMediator, SceneProxy } from './SceneProxy';

const { Loading, Lobby, Battle, TransitionsB2B } = SceneEnum;

let changes: SceneChange[];
let logins: unknown[];
/** Something that happens while a scene is being changed. */
let meanwhile: (() => void) | undefined;

class Witness extends RootMediator {
  static override readonly NAME = 'Witness';

  override registerNotification() {
    return {
      [SceneEvent.ON_BEFORE_CHANGE]: () => {
        meanwhile?.();
        // Cleared after one use, so that it doesn't run again in the change that it sets off.
        meanwhile = undefined;
      },
      [SceneEvent.ON_CHANGE_DONE]: (change: SceneChange) => void changes.push(change),
      [CSProtocolEvent.LOGIN]: (room: unknown) => void logins.push(room),
    };
  }
}

const load = (batch: 0 | 1 | 2) => notify(AssetsEvent[`ON_LOAD_BATCH_${batch}_DONE`]);
const tellUser = (...iRoomType: number[]) => notify(ProtocolEvent.ON_SET_SC_USER_INFO_DONE, { iRoomType });
const enterRoom = () => notify(ProtocolEvent.ON_SET_SC_ROOM_LOGIN_DONE, {});
const leaveRoom = (type?: number) => notify(ProtocolEvent.ON_SET_CS_ROOM_LOGOUT_DONE, { type });
const entered = () => changes.map(([, scene]) => scene);

beforeEach(() => {
  changes = [];
  logins = [];
  const facade = Facade.getInstance();
  const assets = new AssetsProxy();
  // The views are bare nodes without a leaving effect, so each change ends within the call that
  // starts it and the tests needn't wait.
  for (const name of Object.values(ScenePrefabEnum))
    assets.addResource(Prefab, name, Object.assign(new Prefab(), { data: new Node(name) }));
  facade.registerProxy(assets);
  facade.registerProxy(new SceneProxy());
  facade.registerMediator(new SceneMediator());
  facade.registerMediator(new Witness());
  // Enters Loading, which is why the full lists of entered scenes begin with it.
  load(0);
});

test('a player who may choose comes to the lobby, into a battle, and back to the lobby', () => {
  tellUser(0, 1);
  load(1);
  enterRoom();
  load(2);
  leaveRoom();
  tellUser(0, 1);
  expect(entered()).toEqual([Loading, Lobby, Battle, TransitionsB2B, Lobby]);
});

// The first user info is never used up by a lobby, so after the logout the transition leads on to
// the lobby at once. The second one asks for no login, because the scene is already past Loading.
test('one whose room is settled goes straight into it, and chooses only after that', () => {
  tellUser(2);
  load(1);
  enterRoom();
  load(2);
  leaveRoom();
  tellUser(2);
  expect([entered(), logins]).toEqual([[Loading, Battle, TransitionsB2B, Lobby], [2]]);
});

// The login arrives while isLoading holds the flow back. Its flag stays set, and the check at the
// end of the lobby's change leads into the battle.
test('a room that lets him in while the scene changes is entered after it', () => {
  load(1);
  load(2);
  meanwhile = enterRoom;
  tellUser(0, 1);
  expect(entered()).toEqual([Loading, Lobby, Battle]);
});

// The second [Lobby, Battle] is told without a change of view. The login for room 1 comes from the
// room type remembered at the quick login, not from the offered rooms.
test('after maintenance he is back in the same battle, whose parts begin anew', () => {
  load(1);
  load(2);
  tellUser(0, 1);
  notify(ProtocolEvent.ON_SET_CS_QUICK_ROOM_LOGIN_DONE, { iRoomType: 1 });
  enterRoom();
  leaveRoom(CSRoomLogoutEnum.MAINTENANCE);
  tellUser(0, 1);
  enterRoom();
  expect([changes.slice(2), logins]).toEqual([
    [
      [Lobby, Battle],
      [Lobby, Battle],
    ],
    [1],
  ]);
});

/*
 * Runs the module hooks against small game classes and checks what comes of it. hookGame supplies
 * a loader with the hooks installed, a controller whose calls are recorded in asked, and the
 * messages sent to the page in emitted. Registering a class through the loader is what gets it
 * changed, and setController is the point from which requests go through, so some tests act both
 * before and after it.
 */
import { expect, test, vi } from 'vitest';
import { virtual } from '../../vosk-page/modules';
import { FakeNode } from '../../vosk-page/testing/FakeNode';
import { hookGame } from './testing/hook-game';

const OFFLINE = 'VOSK_ORIGINAL_NETWORK_DISABLED';

test('modules see the game as the page has changed it', () => {
  const { loader, hooks } = hookGame(14003);
  class NetworkProxy {
    enterGame() {}
  }
  loader.script('NetworkProxy', NetworkProxy);
  const { NetworkProxy: seen, default: same } = loader.exports.get(virtual('NetworkProxy'))!;
  // The class is changed in place: the named export, the default export and the registry entry are
  // all the very class that was registered, so references taken earlier see the changes too.
  expect([seen, same, hooks.registry.get(virtual('NetworkProxy'))!.NetworkProxy]).toEqual(Array(3).fill(NetworkProxy));
  expect(() => new NetworkProxy().enterGame()).toThrow(OFFLINE);
  // A method that the class lacks is not added to it.
  expect('routeConnect' in NetworkProxy.prototype).toBe(false);
  // Other builds end the names of their scripts otherwise.
  class WebUtil {
    static isLocalTest = () => true;
  }
  loader.register('chunks:///_virtual/WebUtil.js', [], (give) => ({ execute: () => give({ WebUtil }) }));
  // The hook is found although this module's name ends in .js, and the registry files it under the
  // usual name.
  expect([WebUtil.isLocalTest(), hooks.registry.has(virtual('WebUtil'))]).toEqual([false, true]);

  hooks.restore();
  class FishConnector {
    connect = vi.fn();
  }
  loader.script('FishConnector', FishConnector);
  // After restore, a module that registers is no longer recorded.
  expect(hooks.registry.has(virtual('FishConnector'))).toBe(false);
});

test('what the player does reaches the authority once it is there; leaving always works', () => {
  const { loader, hooks, asked, emitted, controller } = hookGame(38001);
  // One class holds the methods of all the scripts, and each script registers its own subclass of
  // it. The shared list ran shows which spins reach the game's own method.
  class Game {
    static readonly ran: string[] = [];
    sendMessage(_route: string, _payload?: object) {}
    onBagBtnClick() {}
    rollRoulete(speed: number) {
      Game.ran.push(`roll ${speed}`);
    }
    sendExchange(_ratio: string, _points: string) {}
    exit() {}
    backToHarbourLobby() {}
  }
  const script = (name: string) => new (loader.script(name, class extends Game {}))();
  const connector = script('FishConnector');
  const panel = script('AchievementManager');
  const roulette = script('BNRouletteManager');
  const main = script('BNGameMain');
  const act = () => {
    connector.sendMessage('achieve.achieveHandler.activeProp', { id: 3 });
    panel.onBagBtnClick();
    roulette.rollRoulete(2);
    main.sendExchange('1:1', '5');
    main.exit();
    main.backToHarbourLobby();
  };
  act();
  // Without a controller the requests are dropped without an error, while the spin still runs in
  // the game and leaving is still announced.
  expect(asked).toEqual([]);
  hooks.setController(controller);
  act();
  // This room has no exchange set up, so sendExchange arrives as unsupported. The other three
  // calls each arrive as their own kind of request.
  expect(asked).toEqual([
    ['legacy', 'achieve.achieveHandler.activeProp', { id: 3 }],
    ['inventory', 'list'],
    ['queueAction', 'spin', 'Roulette'],
    ['unsupported', 'sendExchange'],
  ]);
  // One spin for each act: the hook tells the controller about it and still lets the game's method
  // run.
  expect(Game.ran).toEqual(['roll 2', 'roll 2']);
  // Two ways of leaving in each of two acts make four messages, with or without a controller.
  expect(emitted).toEqual(Array(4).fill({ type: 'vosk.intent.leave' }));
  // A controller does not open every route: shooting through the connector still throws, unlike
  // the activeProp route above.
  expect(() => connector.sendMessage('fish.fishHandler.shoot')).toThrow(OFFLINE);
});

test('a room with an exchange sends one exchange at a time, and uses no items', () => {
  // The wdExchange entry is what gives this room an exchange.
  const { loader, hooks, asked, controller } = hookGame(38002, { wdExchange: { ratio: '4:1' } });
  class Main {
    isSendExchange = false;
    sendExchange(_ratio: string, _points: string) {}
  }
  class Backpack {
    detailInfoUseBtn = { interactable: true, node: new FakeNode() };
    detailInfoContent = { string: '' };
    selectedItemID = 3;
    updateDetailInfo() {
      this.detailInfoContent.string = '炸弹';
    }
  }
  const main = new (loader.script('WDGameMain', Main))();
  const backpack = new (loader.script('Backpack', Backpack))();
  hooks.setController(controller);
  main.sendExchange('4:1', '8');
  // Sent while the first exchange is still unanswered, so it must not reach the controller.
  main.sendExchange('4:1', '8');
  expect(asked).toEqual([['exchange', '8']]);
  backpack.updateDetailInfo();
  expect(backpack.detailInfoUseBtn.interactable).toBe(false);
  expect(backpack.detailInfoContent.string).toBe('炸弹\n此金币预算道具暂不支持兑换场，原场仍可使用');
});

test.each([
  { why: 'a whole heading by the game itself', rotation: 45, angle: 'own' },
  { why: 'a fraction by its own angle', rotation: 45.5, angle: 45.5 / 57.29577951 },
])('a bullet flies $why', ({ rotation, angle }) => {
  const { loader } = hookGame(14003);
  class QVBullet {
    angleRad: unknown;
    velocityX = 0;
    constructor(
      readonly rotation: number,
      readonly speed = 1000,
    ) {}
    calculateAngleRad() {
      this.angleRad = 'own';
    }
  }
  const Bullet = loader.script('QVBullet', QVBullet);
  const bullet = new Bullet(rotation);
  bullet.calculateAngleRad();
  expect(bullet.angleRad).toBe(angle);
  // The range ends at 450 and is checked before anything else, so 451 throws although it is a
  // whole number.
  expect(() => new Bullet(451).calculateAngleRad()).toThrow('VOSK_INVALID_NUMBER');
});

// The rotation here is simply the x of the point aimed at, which makes the source of each answer
// visible: 90 is the fish's next position, 0 would be its present one, and 1 is the game's own
// method.
test('a locked cannon leads its fish, but only for the game’s own frame', () => {
  const { loader, hooks, controller } = hookGame(38001);
  const fish = {
    getPosition: () => ({ x: 0, y: 400 }),
    getNextMovePosition: () => ({ x: 90, y: 400 }),
  };
  class BNShootManager {
    /**
     * Created before the class is registered; the hook still applies to it because it changes the
     * method on the prototype.
     */
    static current = new BNShootManager();
    static getInstance = () => BNShootManager.current;
    customerRealPositions = [{ x: 0, y: 0 }];
    autoShootRotation = 0;
    getLockTargetRotation(..._parameters: unknown[]) {
      return 1;
    }
    calculateHarbourRotation = (_seat: number, { x }: { x: number }) => x;
  }
  const cannon = { setRotation: vi.fn() };
  class BNGameMain {
    isEnterRoom = true;
    cannonUI = { getCannonBySeat: () => cannon };
    update() {
      return BNShootManager.current.getLockTargetRotation(0, 1000, fish, true);
    }
  }
  const locking = { isLockMode: true, isAutoMode: false, getLockFish: () => fish };
  loader.script('BNShootManager', BNShootManager);
  loader.script('BNAutoShootManager', { getInstance: () => locking });
  loader.script('FishGameInfo', { customCannonLV: 0 });
  const main = new (loader.script('BNGameMain', BNGameMain))();
  expect(main.update()).toBe(1);
  hooks.setController(controller);
  expect(main.update()).toBe(90);
  // One call in two updates: the frame before the controller was set left the cannon alone.
  expect(cannon.setRotation.mock.calls).toEqual([[90]]);
  // The same call outside update gets the game's answer again, so the flag was lowered.
  expect(BNShootManager.current.getLockTargetRotation()).toBe(1);
});

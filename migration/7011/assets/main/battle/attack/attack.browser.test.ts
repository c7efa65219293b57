/*
 * Drives the attack mode proxy with small tables and reads the result from the notifications that
 * are sent. The setup before each test registers the proxies and mocks the sea, the cannon and the
 * screen check. Tests fill the shared sea, then aim, touch or advance a frame, and shots() gives
 * the rotations fired. The last ones cover the return from won bullets and the start of automatic
 * fire.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Node, Vec3 } from '../../../../../../hosted/engine';
import { Facade, Mediator, type GameNotification } from '../../../../../shared/mvc';
import { notify } from '../../framework/mvc';
import { registerCommands } from '../../framework/modules';
import { CSProtocolEvent } from '../../protocol/events';
import { ProtocolProxy } from '../../protocol/ProtocolProxy';
import type { SCSyncProtocolData } from '../../protocol/sync';
import { SymbolStateTableEnum } from '../../tables/records';
import { TableProxy } from '../../tables/TableProxy';
import { BulletProxy } from '../bullets/BulletProxy';
import { FeatureProxy } from '../feature/FeatureProxy';
import { FortProxy } from '../forts/FortProxy';
import type { FortViewObject } from '../forts/FortViewObject';
import { RoomBetProxy } from '../seats/RoomBetProxy';
import { SeatData } from '../seats/SeatData';
import { SeatProxy } from '../seats/SeatProxy';
import { SymbolComponent } from '../targets/SymbolComponent';
import { symbolData } from '../targets/SymbolData';
import { GameSymbolUtil, SymbolProxy } from '../targets/SymbolProxy';
import { AiAttackModeProxy } from './AiAttackModeProxy';
import { AttackModeProxy } from './AttackModeProxy';
import { AIMenuEvent, AttackModeEvent } from './events';
import { startAutoFire } from './menu/start-auto-fire';
import { BazookaRestoreNormalRetryCommand } from './won-bullets';

// No camera looks at this sea.
vi.mock('./aiming', () => ({
  // The finger's x becomes the place's x, which the mocked cannon returns as its rotation. So a
  // touch at x 10 shows up as a shot with rotation 10.
  placeAt: ({ x }: { readonly x: number }) => new Vec3(x, 0, 0),
  // Touches find no target here, so the tests hand targets to the strategy directly.
  targetAt: () => undefined,
}));

const PLAYER = 7;
const [FREE, LOCKED, WON] = [1, 2, 3];
const [SMALL, LARGE, ARMOURED] = [1, 9, 10];
/**
 * Without waiting times, several shots can follow each other with no frame in between.
 */
const TIMES = { manualBufferTime: 0, autoBufferTime: 0, elapsedShootTime: 0, normalChangeElapsedTime: 0 };

const TABLES = {
  AttackMode: [
    { ...TIMES, id: FREE, className: 'OneFireByClickBGAttack', betLevelFortIDs: [1] },
    {
      ...TIMES,
      id: LOCKED,
      className: 'ContFireByClickSymbolAttack',
      betLevelFortIDs: [1],
      isTargetSymbol: true,
      isAimNext: true,
    },
    { ...TIMES, id: WON, className: 'BazookaOneFireByClickBGAttack', betLevelFortIDs: [3] },
  ],
  AttackControlSymbol: [
    { id: SMALL, bulletType0: 1 },
    { id: LARGE, bulletType0: 1 },
    { id: ARMOURED, bulletType0: 0 },
  ],
  AttackModeNext: [SMALL, LARGE].map((id) => ({ id, isCanNext: true })),
  SCSyncAttackModeMap: [{ id: WON, key0: LOCKED }],
  BulletType: [{ id: 5, enumName: 'Bazooka', name: 'bazooka', isFree: true }],
  Symbol: [SMALL, LARGE, ARMOURED].map((id) => ({ id })),
  Fort: [{ id: 1, bulletType: 0 }],
};

/**
 * Pairs of name and body in the order of arrival; names that the listener doesn't list are not
 * recorded.
 */
const told: (readonly [name: string, body: unknown])[] = [];
class Listener extends Mediator {
  static override readonly NAME = 'Listener';
  listNotificationInterests = () => [
    CSProtocolEvent.FIRE,
    AttackModeEvent.MODIFY_ATTACK_MODE,
    AIMenuEvent.IS_USE_AI_FIRE_COUNT,
    AIMenuEvent.SET_AI_FIRE_COUNT,
    AIMenuEvent.SET_AI_FIRE,
    AIMenuEvent.ON_AI_BUTTON,
  ];
  handleNotification = (each: GameNotification) => void told.push([each.getName(), each.getBody()]);
}

/**
 * The mocked getSymbolMap() returns this very map, so whatever fish() adds is in the sea at once.
 */
const sea = new Map<number, Node>();
let modes: AttackModeProxy;
/**
 * Read anew at each getFortTable() call, so a test can change the cannon's bullet midway.
 */
let bulletType = 0;

/** A fish so far in front of the cannon. */
function fish(id: number, away: number): Node {
  const node = new Node('fish');
  // Numbers start at 1 and stay unique within a test, because the map is cleared only between
  // tests.
  const sn = sea.size + 1;
  // canAttack() refuses nodes without a parent.
  new Node('sea').addChild(node);
  // The cannon's root stays at the origin, so this is exactly the distance that canReach()
  // measures.
  node.setPosition(0, 0, -away);
  const symbol = node.addComponent(SymbolComponent);
  symbol.reset(symbolData({ tableEntityID: id, sn }), { disableState() {}, enableState() {} });
  symbol.setStatus(SymbolStateTableEnum.Move);
  sea.set(sn, node);
  return node;
}

beforeEach(() => {
  const facade = Facade.getInstance();
  const store = new TableProxy();
  store.obj = TABLES;
  store.injectData();
  const seats = new SeatProxy();
  modes = new AttackModeProxy();
  const others = [ProtocolProxy, RoomBetProxy, SymbolProxy, BulletProxy, FeatureProxy, FortProxy, AiAttackModeProxy];
  for (const proxy of [store, seats, modes, ...others.map((Type) => new Type())]) facade.registerProxy(proxy);
  facade.registerMediator(new Listener());
  // The seat must be there before the proxy begins, since begin() takes the mode from it.
  seats.setSeatData(0, new SeatData(true, 0, PLAYER));
  sea.clear();
  bulletType = 0;
  vi.spyOn(SymbolProxy.getInstance(), 'getSymbolMap').mockImplementation(() => sea);
  // With this, only a node's active flag decides whether watchTargets() takes it in.
  vi.spyOn(GameSymbolUtil, 'inCanvasScreen').mockReturnValue(true);
  vi.spyOn(BulletProxy.getInstance(), 'canFire').mockReturnValue(true);
  const root = new Node('cannon');
  vi.spyOn(FortProxy.getInstance(), 'getViewObject').mockReturnValue({
    // Targets give 120, which is beyond the limit for places, so a shot at one also proves that
    // the limit doesn't apply to it.
    calculateFortRotation: (at: Node | Vec3) => (at instanceof Node ? 120 : at.x),
    getFortTable: () => ({ bulletType }),
    getFortRootNode: () => root,
  } as unknown as FortViewObject);
  modes.enable();
  modes.onLoginDone();
  modes.initAllSeatData();
  // Comes last, to drop whatever the setup itself has sent.
  told.length = 0;
});

const shots = () => told.filter(([name]) => name === CSProtocolEvent.FIRE).map(([, rotation]) => rotation);

test('a place is shot at as far as the cannon turns', () => {
  // Each aim shoots at once, without a frame. -90.4 is rounded to -90 and passes; 91 and -91 are
  // out of reach.
  for (const angle of [90, -90.4, 91, -91]) modes.aimAtPlace(new Vec3(angle, 0, 0));
  expect(shots()).toEqual([90, -90]);
});

test('the next cannon waits for a new touch, whatever finger is still down', () => {
  // The touch fires 10 at once and the frame repeats it. After the change, the move to 20 and the
  // next frame give nothing; only the new touch fires 30.
  modes.touch('onTouchBegin', { x: 10, y: 0 });
  modes.update(1);
  for (const isComplete of [false, true]) modes.onChangeFort(isComplete);
  modes.touch('onTouchMove', { x: 20, y: 0 });
  modes.update(1);
  modes.touch('onTouchBegin', { x: 30, y: 0 });
  expect(shots()).toEqual([10, 10, 30]);
});

test.each([
  { why: 'in front of the cannon', shot: true },
  { why: 'too near', away: 50 },
  { why: 'that this bullet can’t hurt', id: ARMOURED },
  { why: 'for bullets that are fired at no target', type: 9 },
  { why: 'that dies', status: SymbolStateTableEnum.Die },
])('a target $why', ({ id = SMALL, away = 400, type = 0, status = SymbolStateTableEnum.Move, shot = false }) => {
  modes.modifyAttackMode(LOCKED);
  const target = fish(id, away);
  // Type 9 has no bulletType9 column in the tables above, so no target can be shot with it.
  bulletType = type;
  target.getComponent(SymbolComponent)!.setStatus(status);
  // This frame puts the fish among the attackable ones; without it even the first case would give
  // no shot.
  modes.update(1);
  modes['strategy']!.onTouchBegin(target);
  expect(shots()).toEqual(shot ? [120] : []);
});

test('when its target has gone, the cannon goes on with another of its kind', () => {
  modes.modifyAttackMode(LOCKED);
  // Seen from the lost fish at 300, the small one is 10 away and the other large one 600. The
  // third is expected all the same, because its kind outweighs the distance.
  const [first, , third] = [fish(LARGE, 300), fish(SMALL, 310), fish(LARGE, 900)];
  modes.update(1);
  modes['strategy']!.onTouchBegin(first);
  // watchTargets() leaves out inactive nodes, so the next frame treats this one as gone.
  first!.active = false;
  modes.update(1);
  expect(modes.getStrategyTarget()).toBe(third);
  // A released aim isn't replaced: this mode is no AI mode, and only a lost target leads to a next
  // one.
  modes.release();
  modes.update(1);
  expect(modes.getStrategyTarget()).toBeUndefined();
});

describe('won bullets', () => {
  const info = { bulletType: 'bazooka', credit: 1 };
  const retry = (seat: SeatData) => notify(BazookaRestoreNormalRetryCommand.NAME, seat);
  /** By the server's count. */
  const left = (playerId: number, count: number) =>
    BulletProxy.getInstance().resetBulletInfoAndSize(playerId, info, count);

  beforeEach(() => registerCommands([BazookaRestoreNormalRetryCommand]));

  test('the player gets his cannon back once the last one is settled', () => {
    const seat = SeatProxy.getInstance().getSelfSeatData()!;
    seat.attackModeTableEnum = WON;
    seat.bulletType = 5;
    left(PLAYER, 1);
    // It still flies.
    BulletProxy.getInstance().getBulletId();
    // The last bullet isn't settled yet, so nothing may be told until the server's count is 0.
    retry(seat);
    expect(told).toEqual([]);
    left(PLAYER, 0);
    retry(seat);
    expect(told).toEqual([[AttackModeEvent.MODIFY_ATTACK_MODE, LOCKED]]);
  });

  test('so does somebody else, also if his last one has failed', () => {
    const seat = new SeatData(false, 1, PLAYER + 1);
    SeatProxy.getInstance().setSeatData(1, seat);
    seat.attackModeTableEnum = WON;
    left(seat.playerId, 1);
    // Only the player and the bullet's info are filled in, hence the cast.
    const failed = { playerId: seat.playerId, spinRequest: { bulletInfo: info } } as unknown as SCSyncProtocolData;
    BulletProxy.getInstance().onSCSyncDone(failed);
    retry(seat);
    // Another seat's mode is changed in its data. MODIFY_ATTACK_MODE acts on the player's own
    // seat, so it must not be sent here.
    expect([seat.attackModeTableEnum, told]).toEqual([LOCKED, []]);
  });
});

test('automatic fire begins with a count or without an end, and never without a target', () => {
  const choice = { buttons: [SMALL], credit: 0, odds: 0 };
  // Without buttons there is no target, so this call must add nothing to the list.
  startAutoFire({ ...choice, buttons: [], count: 100 });
  startAutoFire({ ...choice, count: 5000 });
  // This count means fire without an end: SET_AI_FIRE is sent in place of a number.
  startAutoFire({ ...choice, count: 99_999 });
  expect(told).toEqual([
    [AIMenuEvent.IS_USE_AI_FIRE_COUNT, true],
    [AIMenuEvent.SET_AI_FIRE_COUNT, 5000],
    [AIMenuEvent.ON_AI_BUTTON, undefined],
    [AIMenuEvent.IS_USE_AI_FIRE_COUNT, false],
    [AIMenuEvent.SET_AI_FIRE, undefined],
    [AIMenuEvent.ON_AI_BUTTON, undefined],
  ]);
});

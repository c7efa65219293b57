/*
 * Flies bullets through a real BulletProxy, with made-up table rows and bare nodes in place of
 * prefabs. Before each test a new seat, fish and set of proxies are built and the player's bullet
 * 1 is fired; the test then moves time on with update and plays the server's part by calling the
 * sync methods itself. Results are read from the seat's credit, the bullet's node and the
 * notifications gathered in told.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Node, Vec3 } from '../../../../../../hosted/engine';
import { Facade, Mediator, type GameNotification } from '../../../../../shared/mvc';
import { CSProtocolEvent } from '../../protocol/events';
import { ProtocolProxy } from '../../protocol/ProtocolProxy';
import type { SCSyncProtocolData } from '../../protocol/sync';
import { SymbolStateTableEnum as Phase } from '../../tables/records';
import { TableProxy } from '../../tables/TableProxy';
import { TolmoUtil } from '../../util/TolmoUtil';
import { CollideProxy } from '../collision/CollideProxy';
import { bulletContacts } from './contacts';
import { SeatData } from '../seats/SeatData';
import { SeatProxy } from '../seats/SeatProxy';
import { RoomBetProxy } from '../seats/RoomBetProxy';
import { SymbolComponent } from '../targets/SymbolComponent';
import { symbolData } from '../targets/SymbolData';
import { SymbolProxy } from '../targets/SymbolProxy';
import type { BulletData } from './BulletData';
import { BulletMediator } from './BulletMediator';
import { BulletProxy } from './BulletProxy';
import { BulletTipEvent } from './events';
import './flight';

const [PLAYER, BET, FRAME] = [7, 100, 1 / 60];
/**
 * Ids of rows in the Symbol and BulletType tables below; the magazine finds type 5 by its name
 * 'won'.
 */
const [FISH, WON] = [3, 5];

/**
 * Each phase gives a column and a table: 'Init' makes initStrategyType and BulletInitStrategyType,
 * whose row 2 names Normal3DInitBulletStrategy.
 */
const PHASES = ['Init', 'Idle', 'Move', 'Hit', 'Die'];
const TABLES = {
  Fort: [{ id: 1, bulletID: 11, bulletType: 0 }],
  Bullet: [
    {
      id: 11,
      bulletResID: 1,
      scale: 1,
      speed: 1,
      timeScale: 1,
      otherScale: 1,
      otherTimeScale: 1,
      isSyncRecycle: true,
      netEffectID: 0,
      missTipID: 1,
      moveLabelName: 'x',
    },
  ],
  Prefab: [{ id: 1, prefabName: 'shot' }],
  BulletType: [
    { id: 0, enumName: 'NormalBullet', name: 'plain', betRatio: 2, isFree: false },
    { id: WON, enumName: 'Bazooka', name: 'won', betRatio: 1, isFree: true },
  ],
  BulletStrategy: [{ id: 11, ...Object.fromEntries(PHASES.map((phase) => [`${phase.toLowerCase()}StrategyType`, 2])) }],
  ...Object.fromEntries(
    PHASES.map((phase) => [`Bullet${phase}StrategyType`, [{ id: 2, className: `Normal3D${phase}BulletStrategy` }]]),
  ),
  BulletComponent: [{ id: 11, componentNameArray: ['MoveBulletComponent', 'HitBulletComponent'] }],
  BulletConfig: [{ id: 1, enableRecycleLimit: false }],
  BulletBoundary: [{ id: 1, left: 0, right: 1000, top: -500, down: 500 }],
  Config: [{ id: 1, bulletSpeedByFrame: 20, enableReverse: true }],
  Symbol: [{ id: FISH, hitScale: 1 }],
};

/**
 * Shared by all tests, so the setup empties it; only the two kinds of notification that Listener
 * asks for get in.
 */
const told: (readonly [name: string, body: unknown])[] = [];
class Listener extends Mediator {
  static override readonly NAME = 'Listener';
  listNotificationInterests = () => [CSProtocolEvent.HIT, BulletTipEvent.PLAY];
  handleNotification = (each: GameNotification) => void told.push([each.getName(), each.getBody()]);
}

let seat: SeatData;
let bullets: BulletProxy;
/** The fish that every bullet touches, if there is one. */
let fish: Node | undefined;
/** The phases that the fish has come to. */
let phases: number[];

/**
 * The bet is 100, but type 0 has a betRatio of 2, so the shot costs 200.
 */
const shot: BulletData = {
  self: true,
  fortTableID: 1,
  startPos: new Vec3(500, 70, 400),
  bulletID: 1,
  bulletType: 0,
  playerID: PLAYER,
  betCent: BET,
  attackModeEnum: 1,
  bulletInfo: { bulletType: 'plain', credit: BET },
  bundleID: -1,
  targetNode: undefined,
  rotation: 0,
  odds: [0],
};

beforeEach(() => {
  const facade = Facade.getInstance();
  const store = new TableProxy();
  store.obj = TABLES;
  store.injectData();
  bullets = new BulletProxy();
  const contacts = new CollideProxy();
  const seats = new SeatProxy();
  for (const proxy of [store, new ProtocolProxy(), new RoomBetProxy(), seats, new SymbolProxy(), contacts, bullets])
    facade.registerProxy(proxy);
  facade.registerMediator(new BulletMediator());
  facade.registerMediator(new Listener());
  // No prefab is loaded: every call gives a new, empty node.
  vi.spyOn(TolmoUtil, 'createPrefabNode').mockImplementation(() => new Node('shot'));
  seat = new SeatData(true, 0, PLAYER);
  seat.serverCreditCent = 1000;
  seats.setSeatData(0, seat);
  // Any contact passes, wherever bullet and fish are, while handleHit keeps its real rules. The
  // spread makes a copy, so bulletContacts itself stays as it is.
  contacts.setCollideHandle({ ...bulletContacts, handleCollide: () => true });
  fish = new Node('fish');
  phases = [];
  fish.addComponent(SymbolComponent).reset(symbolData({ tableEntityID: FISH, sn: 1 }), {
    disableState() {},
    enableState: (_, phase) => void phases.push(phase),
  });
  // The map is built anew at each call, so a test can still take the fish away after the setup by
  // setting it to undefined.
  vi.spyOn(SymbolProxy.getInstance(), 'getSymbolMap').mockImplementation(() => new Map(fish ? [[1, fish]] : []));
  bullets.setLayer(new Node('layer'));
  // CollideProxy counts no hit while its activity is unset, so it goes through the same steps as
  // the bullets.
  for (const part of [contacts, bullets]) {
    part.enable();
    part.onLoginDone();
    part.initAllSeatData();
  }
  // Drops whatever the setup has sent, so that told starts with the shot.
  told.length = 0;
  // As the server's echo has it.
  seat.pushDataToHoldCostCentArray(2 * BET);
  // Bullet 1 is already flying when a test begins, so further bullets need other ids.
  bullets.play(shot);
});

/**
 * 60 frames make one second.
 */
const frames = (count: number) => {
  for (let i = 0; i < count; i++) bullets.update(FRAME);
};

test('a bullet that hits nothing comes back from the edges, ends, and has cost nothing', () => {
  fish = undefined;
  frames(60);
  // After one second 200 of the 1000 are held, and the position proves that the node is still
  // there: without it the value would be undefined.
  expect([seat.getClientCreditCent(), bullets.getBulletNode(1)?.position.z]).toEqual([800, expect.any(Number)]);
  frames(600);
  expect(bullets.getBulletNode(1)).toBeUndefined();
  // The 200 held are free again, and the seat no longer counts as busy.
  expect([seat.getClientCreditCent(), seat.isSelfIdle]).toEqual([1000, true]);
  expect(told).toEqual([[BulletTipEvent.PLAY, expect.objectContaining({ seatId: 0, pay: '0.2' })]]);
});

test('the server hears once of a hit, and the bullet waits for its answer', () => {
  frames(100);
  // The fish stays in reach for all the frames, yet only one hit is sent.
  expect(told.map(([name]) => name)).toEqual([CSProtocolEvent.HIT]);
  // The node is hidden but kept until the server answers, and the seat counts as having a bullet
  // under way for as long.
  expect([bullets.getBulletNode(1)?.active, seat.isNoQueueBulletAndBonusBySelf]).toEqual([false, false]);
  const spinRequest = { credit: 2 * BET, bulletInfo: shot.bulletInfo, targetInfo: '{}' };
  // The answer is matched by player and bullet id; only then does the node go.
  bullets.onScSyncStart({ playerId: PLAYER, bulletId: 1, spinRequest } as unknown as SCSyncProtocolData);
  expect([bullets.getBulletNode(1), seat.isNoQueueBulletAndBonusBySelf]).toEqual([undefined, true]);
});

test.each([
  { why: 'swims', phase: Phase.Move, shows: true },
  { why: 'performs', phase: Phase.Hurt, shows: false },
])('a fish that $why is hit by others, and shows it: $shows', ({ phase, shows }) => {
  fish!.getComponent(SymbolComponent)!.setStatus(phase);
  // This one belongs to another player, so nothing has to wait: it is gone at the end without any
  // sync.
  bullets.play({ ...shot, bulletID: 2, self: false });
  bullets.playDone(bullets.getBulletNode(1)!);
  frames(100);
  // The first phase comes from setStatus above. Only the swimming fish goes on to Hit; the one in
  // Hurt isn't interrupted.
  expect([phases, bullets.getBulletNode(2)]).toEqual([shows ? [phase, Phase.Hit] : [phase], undefined]);
});

test('a hit of which the server never speaks has cost nothing either', () => {
  // Nearly 17 seconds without an answer: the waiting bullet is dropped and the 200 held are given
  // back.
  frames(1000);
  expect([bullets.getBulletNode(1), seat.getClientCreditCent()]).toEqual([undefined, 1000]);
});

test('who can’t pay any more needn’t wait for the server', () => {
  // Three frames are too few to reach an end, so it is the error that removes the bullet.
  frames(3);
  bullets.onInsufficientBalanceError();
  expect([bullets.getBulletNode(1), bullets.canFire()]).toEqual([undefined, false]);
});

test('the last won bullet is there again when the server never speaks of the shot', () => {
  seat.bulletType = WON;
  bullets.resetBulletInfoAndSize(PLAYER, { bulletType: 'won', credit: BET }, 1);
  // Takes the only won bullet: the count stays 1 with one away, which leaves none to fire.
  bullets.getBulletId();
  expect(bullets.canFire()).toBe(false);
  // A shot is kept while its wait is at most 5 seconds, so the fifth update still holds it and the
  // sixth gives it back.
  for (let seconds = 0; seconds < 6; seconds++) bullets.update(1);
  expect(bullets.canFire()).toBe(true);
});

test('the server’s count of won bullets holds, less those that still fly', () => {
  const info = { bulletType: 'won', credit: BET };
  bullets.resetBulletInfoAndSize(PLAYER, info, 5);
  seat.bulletType = WON;
  // Both are taken from the 5, but only the first is settled below; the second stays away.
  const ids = [bullets.getBulletId(), bullets.getBulletId()];
  const magazineBag = { magazines: [{ bulletInfo: info, count: 3 }] };
  const settled = { playerId: PLAYER, bulletId: ids[0], spinRequest: { bulletInfo: info } };
  bullets.play({ ...shot, bulletID: ids[0]!, bulletType: WON });
  for (const step of ['onScSyncStart', 'onSCSyncDone'] as const)
    bullets[step]({
      ...settled,
      spinResult: { mechanismResult: { mechanismType: 'MN_056', magazineBag } },
    } as unknown as SCSyncProtocolData);
  // The server's 3 replaces the 5, and the one still away comes off: 3 - 1 = 2.
  expect(bullets.getRemainBulletCount(PLAYER, WON)).toBe(2);
});

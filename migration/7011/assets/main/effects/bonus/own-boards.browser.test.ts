/*
 * Sends the player's own hits through the registered commands, the seat's queue and the bowls, and
 * checks which boards open, in what order, and what he is credited. Tables, layers and the board
 * component are made here, so that a board ends only when a test calls its `onComplete`, while the
 * clips of the bowls end at once. Every test starts from new proxies and an empty `open`; `hit`
 * brings boards in, and `load` or an error message decides whether they are seen.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { director, Node, Scene, UITransform } from '../../../../../../hosted/engine';
import { Facade } from '../../../../../shared/mvc';
import { FortProxy } from '../../battle/forts/FortProxy';
import { RoomBetProxy } from '../../battle/seats/RoomBetProxy';
import { SeatData } from '../../battle/seats/SeatData';
import { SeatMediator, SeatProxy } from '../../battle/seats/SeatProxy';
import { SymbolProxy } from '../../battle/targets/SymbolProxy';
import { ErrorMessageEvent } from '../../errors/events';
import { notify, registerClasses } from '../../framework/mvc';
import { registerModules } from '../../framework/modules';
import { DataProxy } from '../../host/DataProxy';
import { ProtocolEvent } from '../../protocol/events';
import { ProtocolProxy } from '../../protocol/ProtocolProxy';
import { TableProxy } from '../../tables/TableProxy';
import type { JuBaoPenLayerComponent } from '../bowls/JuBaoPenLayer';
import { JuBaoPenProxy } from '../bowls/JuBaoPenProxy';
import * as bowls from '../bowls/modules';
import { JackpotProxy, type IJackpotLayer } from '../jackpot/JackpotProxy';
import * as jackpot from '../jackpot/modules';
import { Coin3DProxy } from '../kinds';
import type { PresentationLayer } from '../presentation';
import { PhaseBonusEvent, PhaseBonusProxy } from '../shows/bonus-bundles';
import { BaseFXBonusComponent, BonusProxy } from './BonusProxy';
import * as bonus from './modules';

const [PLAYER, FISH, WIN] = [7, 5, 3000];
const TABLES = {
  BonusConfig: [{ id: 1 }],
  Bonus: [1, 3, 5].map((id) => ({ id, componentName: 'ShownBoard', isHideFish: id === 3 })),
  BulletType: [{ id: 0, enumName: 'NormalBullet' }],
  JackpotConfig: [{ id: 1 }],
  Jackpot: [{ id: 1 }],
};

/** Boards that are open, in their order. */
let open: ShownBoard[];
/**
 * It only notes that it has been opened. As it never ends by itself, a test can look at seat and
 * credit while a board is still up.
 */
class ShownBoard extends BaseFXBonusComponent {
  protected playFX(): void {
    open.push(this);
  }
}
// The rows of `Bonus` name their component as text, so the class has to be known under that name.
registerClasses({ ShownBoard });
const shown = () => open.map(({ data }) => data.tableEntityID);

/**
 * These are keys of `FEATURES` and also the ids of the rows in `Bonus`, so what is sent in `hit`
 * can be compared directly with `shown()`.
 */
const [WHEEL, DRAW, CARD] = [1, 3, 5];
const FEATURES = {
  [WHEEL]: { specialFeatureType: 'SF_48', awardType: 1, reelOddsList: [['1']] },
  [DRAW]: { specialFeatureType: 'SF_48', awardType: 0, redEnvelopeList: [['1']] },
  [CARD]: { specialFeatureType: 'SF_53', cardType: 1 },
};

/**
 * `opens` stands in the order of the bowls, blue before green. Without it no bowl opens, and draws
 * and wheels go through the seat's queue instead of the bowls.
 */
const hit = (boards: readonly (keyof typeof FEATURES)[], opens = [false, false]) =>
  notify(ProtocolEvent.ON_SET_SC_SYNC_DONE, {
    playerId: PLAYER,
    isSelf: true,
    creditBalance: 0,
    spinRequest: {
      bulletInfo: { bulletType: 'NormalBullet', credit: 100 },
      targetInfo: JSON.stringify({ targetId: FISH, targetSN: 1 }),
    },
    spinResult: {
      mechanismResult: {
        mechanismType: 'MN_056',
        totalWin: WIN,
        isTreasureBowlOpen: opens,
        specialFeatureResults: boards.map((id) => ({ ...FEATURES[id], flag: true, totalWin: WIN })),
      },
    },
  });

const seat = () => SeatProxy.getInstance().getSelfSeatData()!;
const credit = () => seat().getClientCreditCent();

beforeEach(() => {
  open = [];
  const facade = Facade.getInstance();
  const store = new TableProxy();
  store.obj = TABLES;
  store.injectData();
  facade.registerProxy(store);
  for (const Type of [ProtocolProxy, RoomBetProxy, SeatProxy, SymbolProxy, FortProxy, DataProxy, PhaseBonusProxy])
    facade.registerProxy(new Type());
  facade.registerProxy(new Coin3DProxy());
  facade.registerMediator(new SeatMediator());
  registerModules({ ...bonus.REGISTRATIONS, ...bowls.REGISTRATIONS, ...jackpot.REGISTRATIONS });
  bonus.INSTALLATIONS.SetBonusModuleCommand!();
  // The player sits at seat 0. `seat()` relies on this with its non-null assertion.
  SeatProxy.getInstance().setSeatData(0, new SeatData(true, 0, PLAYER));
  const root = new Node('Canvas');
  root.addComponent(UITransform);
  const scene = new Scene();
  scene.addChild(root);
  director.runScene(scene);
  BonusProxy.getInstance().setLayer({ getRootNode: () => root, cleanAllUiObjs() {} } as unknown as PresentationLayer);
  // Calling back within the call lets a bowl run through all its levels and open before `hit` or
  // `onComplete` returns, so no test has to wait for frames.
  const atOnce = (_side: string, ended: () => void) => ended();
  JuBaoPenProxy.getInstance().setLayer({
    isValid: true,
    idle() {},
    upgrade: (_side: string, _level: number, _isHeard: boolean, ended: () => void) => ended(),
    open: atOnce,
    comeBack: atOnce,
    getCollectPoint() {},
  } as unknown as JuBaoPenLayerComponent);
  for (const part of [BonusProxy.getInstance(), JuBaoPenProxy.getInstance()]) {
    part.enable();
    part.onLoginDone();
    part.initAllSeatData();
  }
});

const load = () => {
  PhaseBonusProxy.getInstance().completeMap['bundles/bonus1'] = true;
  notify(PhaseBonusEvent.ON_BONUS1_COMPLETE);
};

test('boards wait for their bundle, open one after the other, and each pays when it is over', () => {
  const sea = new Node('sea');
  SymbolProxy.getInstance().setLayer(sea);
  const makeRoom = vi.fn();
  JackpotProxy.getInstance().setLayer({ makeRoom } as unknown as IJackpotLayer);
  hit([DRAW]);
  hit([WHEEL]);
  // The server's balance is 0 and both wins of 3000 are held back while their boards wait, which
  // gives -6000. Each board that ends gives back its 3000: -3000 after the draw, 0 after the
  // wheel.
  expect([shown(), seat().isBonus, credit()]).toEqual([[], true, -2 * WIN]);
  load();
  // Its row hides all that swims.
  expect([shown(), sea.active]).toEqual([[DRAW], false]);
  open[0]!.onComplete();
  expect(sea.active).toBe(true);
  expect([shown(), credit()]).toEqual([[DRAW, WHEEL], -WIN]);
  expect(makeRoom).toHaveBeenLastCalledWith(true);
  open[1]!.onComplete();
  expect(makeRoom).toHaveBeenLastCalledWith(false);
  expect([seat().isBonus, credit()]).toEqual([false, 0]);
});

test('a card is scratched before the bowl of the same hit opens, and a board that was open already goes on', () => {
  load();
  hit([WHEEL]);
  hit([DRAW, CARD], [true, false]);
  // The wheel is still open, so neither the card nor the bowl of the second hit may show anything
  // yet.
  expect(shown()).toEqual([WHEEL]);
  for (const next of [CARD, DRAW]) {
    open.at(-1)!.onComplete();
    // Ending the wheel brings the card, and ending the card lets the bowl run up and open its
    // draw. He can't fire at either point, since a prize is still to come.
    expect([shown().at(-1), JuBaoPenProxy.getInstance().canFire()]).toEqual([next, false]);
  }
  open.at(-1)!.onComplete();
  expect([seat().isBonus, JuBaoPenProxy.getInstance().canFire(), credit()]).toEqual([false, true, 0]);
});

test('without their bundle boards are paid unseen', () => {
  hit([DRAW], [false, true]);
  hit([CARD]);
  // The draw is waiting for the bundle and the card is waiting for the draw. The failure has to
  // finish both, or the seat would stay in its bonus and the wins would stay held.
  notify(ErrorMessageEvent.SHOW_ERROR, [0, 0, 'bundles/bonus1']);
  expect([shown(), seat().isBonus, credit()]).toEqual([[], false, 0]);
});

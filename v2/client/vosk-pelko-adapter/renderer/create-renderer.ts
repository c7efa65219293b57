/*
 * Builds the driver through which the authority's room is shown in the hosted game. The pieces are
 * installed on the game's systems at once, except for the exchange dialog, which waits for
 * `enter`. Afterwards the driver mostly hands calls on: messages to `Pushes`, poses to the boss,
 * bomb and shot syncs, props to their clocks. What is installed is registered for undoing, so
 * `dispose` can take it back and close the game.
 */
import { clearPelkoLockSelection } from '../../../src/vosk/page/pelko-lock';
import type { VoskBridgeInit } from '../../../src/vosk/records';
import type { ModuleRegistry } from '../../vosk-page/modules';
import { Undos } from '../../vosk-page/Undos';
import type { FishId } from '../hosted/fish';
import type { PelkoMain } from '../hosted/game';
import { constantsOf, requiredExport } from '../hosted/modules';
import { installPelkoCaptureCarriers } from '../syncs/captures/carriers';
import { installPelkoSpecialLifecycle } from '../syncs/captures/special-lifecycle';
import { installPelkoCrazyHold } from '../syncs/crazy-hold';
import { installPelkoExchangeUi, type PelkoExchangeDialog } from '../syncs/exchange/ExchangeDialog';
import { installPelkoBombPoseSync } from '../syncs/poses/bomb-sync';
import { installPelkoBossPoseSync } from '../syncs/poses/boss-sync';
import { createPelkoRoarRewardFx } from '../syncs/roar/reward-fx';
import { installPelkoLockedProjectiles } from '../syncs/shots/locked-projectiles';
import { aimMuzzle } from './muzzle';
import type { PelkoDriver } from './PelkoDriver';
import { PropClocks } from './props/PropClocks';
import { Pushes } from './Pushes';
import { ClickCredit } from './room/ClickCredit';
import { enterRoom, openView } from './room/enter';
import { HostedRoom } from './room/HostedRoom';
import { ModelGate } from './room/ModelGate';
import { between, intoSpace } from './room/points';

/** Shows the authority's room through the hosted game's own objects. `now` is the page's calendar clock. */
export function createPelkoRenderer(
  init: VoskBridgeInit,
  main: PelkoMain,
  registry: ModuleRegistry,
  now: () => number = Date.now,
): PelkoDriver {
  const room = new HostedRoom(init, main, registry, now);
  const { ownSeat, model } = room;
  const { _fishSystem: fishView, _bulletSystem: bullets, _gameLogic: logic, _aniEffectViewSystem: effects } = main;
  const strategy = new (requiredExport(registry, 'Fish1ConnectStrategy'))();
  const undos = new Undos();
  // Registers a piece in the same step that makes it, so that the dialog, made later in `enter`,
  // is undone as well.
  const undone = <Piece extends { dispose(): void }>(piece: Piece): Piece => {
    undos.add(() => piece.dispose());
    return piece;
  };
  // Stays undefined until `enter`, and for good if the room has no exchange. Until then `canFire`
  // says yes and `wdExchange` does nothing.
  let dialog: PelkoExchangeDialog | undefined;
  let isOver = false;
  // Looks the dialog up at each call, so pieces that are given this function before `enter` still
  // notice the dialog later.
  const isDialogOpen = () => dialog?.blocked() ?? false;

  // Registered before all pieces because it is meant to run after them, when they have let go of
  // the game's objects.
  undos.add(() => closeGame(main));
  const gate = undone(new ModelGate(model));
  const props = undone(new PropClocks(room));
  const click = undone(new ClickCredit(room, isDialogOpen));
  const showRoar = createPelkoRoarRewardFx(main, registry, ownSeat);
  const { AniEffectTypeMap: types } = constantsOf(registry, 'AniEffectDefinitions');
  undone(installPelkoSpecialLifecycle(effects, types?.ANI_showPayoffMoneyAndDigits));
  const definitions = constantsOf(registry, 'FishGameLogicDefinitions');
  const carriers = undone(installPelkoCaptureCarriers(effects, definitions));
  const boss = undone(installPelkoBossPoseSync(fishView, registry, ownSeat, now));
  const bomb = undone(installPelkoBombPoseSync(fishView, registry, ownSeat, now));
  // The condition is a function because both parts change while the game runs: `isOver` at
  // disposal, and the block on clicks in between.
  undone(installPelkoCrazyHold(logic, () => !isOver && !click.isBlocked));
  // Fish and bullets lie under different nodes, so a point of the paths has to be converted before
  // a shot is placed there.
  const toBullets = (point: { x: number; y: number }) => between(point, fishView.node, bullets.node);
  const shots = undone(installPelkoLockedProjectiles(bullets, toBullets, now, (pose) => aimMuzzle(room, pose)));
  const pushes = new Pushes(room, strategy, gate, carriers, props, click);

  return {
    enter(start) {
      // The room's entry gets the same `show` that later serves `source`, so its messages pass the
      // same validation and gate.
      enterRoom(room, start, pushes.show);
      if (start.wdExchange != null) {
        const onChange = () => {
          if (isDialogOpen()) logic._mouseBehavior?.resetClickStatus?.();
          click.sync(true);
        };
        // Made before the click credit starts, which asks through `isDialogOpen` whether the
        // dialog blocks.
        dialog = undone(installPelkoExchangeUi(main, registry, onChange));
      }
      click.start();
      openView(room);
    },
    source: pushes.show,
    removeFish(ids) {
      // The boss sync is told first, while the fish are still in the view's list.
      boss.remove(ids);
      for (const id of ids) removeFish(main, id);
    },
    syncSessions: (sessions, at) => props.sync(sessions, at),
    projectiles: (poses, isAll) => shots.receive(poses, isAll),
    settleProjectiles: (ids) => shots.settle(ids),
    syncBossPoses: (rows) => boss.receive(rows),
    syncBombPoses: (rows) => bomb.receive(rows),
    roarReward(award) {
      // The roar effect isn't among the pieces that are undone, so this flag is what stops an
      // award that arrives after disposal.
      if (!isOver) showRoar(award);
    },
    wdExchange: (view, mode, pendingPoints) => dialog?.present(view, mode, pendingPoints),
    intentError(code) {
      model._inGameMessage = { type: '', code: -1, msg: code };
    },
    clearSelection: (fishId) => clearPelkoLockSelection(main, ownSeat, fishId),
    canFire: () => !isDialogOpen(),
    isAutomatic: () => logic._autoShootStatus,
    toMouse: (point) => between(point, fishView.node, logic._mouseContainerNode),
    toPath: (point) => between(point, logic._mouseContainerNode, fishView.node),
    // Starts from stage coordinates, unlike `toPath`, whose points lie in the pointer's container.
    toLockPath: (point) => intoSpace(point, fishView.node),
    dispose() {
      // Set before the undoing starts, so that a callback that runs during it already finds the
      // game over.
      isOver = true;
      undos.run();
    },
  };
}

/**
 * An id that the view doesn't hold is passed over, so removing the same fish twice does no harm.
 * Ids are compared strictly: the text "7" doesn't match the number 7.
 */
function removeFish({ _fishSystem: view }: PelkoMain, id: FishId): void {
  const fish = view._aryFishData.find((each) => each.id === id);
  if (!fish) return;
  view.removeFishById(id);
  // The game takes out by itself what has swum away.
  if (view._aryFishData.includes(fish)) {
    fish.fishFlockUnit.isAway = true;
    // Also ends the aiming at it: `aimMuzzle` skips a dead fish and turns the cannon to the shot's
    // own aim, or to a point ahead of it.
    fish.isDead = true;
  }
}

/** The last of all: nothing of the game runs on. */
function closeGame(main: PelkoMain): void {
  // Each step is optional, so a system that is absent doesn't keep the rest from being closed. The
  // node goes last, after the tables are cleared and the timers stopped.
  main._gameLogic?.loseFocusToCloseTimeStemp?.();
  main._fishSystem?.cleanTable?.();
  main._bulletSystem?.cleanTable?.();
  main.unscheduleAllCallbacks?.();
  main.node?.destroy();
}

/*
 * Builds the list of patches for one room, keyed by module name and in places limited to certain
 * games by a when condition. Calls to the game's own network, cookies and settings get fixed
 * answers or are refused, while what the player does goes to room.controller. The controller is
 * looked up at the moment of each call, because it may not be there yet when the list is built.
 * Several entries name spec.main, so their changes add up on the same class.
 */
import { namesOf } from '../../../src/packages/free-names';
import { fail } from '../../../src/primitives';
import { nothing, offline, silence, type ModuleHook, type Patch } from '../../vosk-page/module-hook';
import type { GameMain } from '../hosted/game';
import { installVoskPermanentItemExpiry } from '../syncs/item-expiry';
import { aimHooks } from './aim';
import { appEntryHook } from './app-entry';
import { backpackHook } from './backpack';
import { bulletHooks } from './bullet';
import { installTolmoWdFreePointGate } from './free-point-gate';
import type { HookedRoom } from './HookedRoom';
import { startMain } from './main-start';
import { redEnvelopeHook } from './red-envelope';
import { secretPackHook } from './secret-pack';

/**
 * A patch takes the original member and returns its replacement. Here the original is ignored and
 * the replacement gives the same value for whatever arguments.
 */
const answer =
  (value: unknown): Patch =>
  () =>
  () =>
    value;

/**
 * The one route that FishConnector still lets through.
 */
const ITEM_ROUTE = 'achieve.achieveHandler.activeProp';
/** The bonus game in which shots are free. It fires by itself. */
const FREE_SPIN = 3;

interface ExchangeUI {
  readonly autoQuickBtn: { isChecked: boolean };
  readonly autoGlow: { active: boolean };
}

/** All that the page changes about the hosted games, by module. */
export function moduleHooks(room: HookedRoom): readonly ModuleHook[] {
  const { game, spec, hasExchange, leave } = room;
  const leaves: Patch = () => leave;
  return [
    // Its own servers, trackers and settings are out of reach.
    {
      module: 'FishConnector',
      members: {
        connect: offline,
        login: offline,
        // Using an item goes to the controller, or does nothing while there is none. Any other
        // route fails loudly instead of vanishing.
        sendMessage: () => (route: string, payload: Record<string, unknown>) =>
          route === ITEM_ROUTE ? room.controller?.legacy(route, payload) : fail('VOSK_ORIGINAL_NETWORK_DISABLED'),
      },
    },
    {
      module: 'NetworkProxy',
      present: {
        login: offline,
        routeConnect: offline,
        enterGame: offline,
        sendMessage: offline,
        sendGameMessage: offline,
      },
    },
    { module: 'NetworkConnector', when: game === 14003, members: { connectGame: nothing, connectLobby: nothing } },
    { module: 'AnalysisGTM', install: silence },
    { module: 'SceneManager', members: { useRemote: answer(false) } },
    { module: 'WebUtil', statics: { isLocalTest: answer(false) } },
    {
      module: 'Util',
      statics: { getCookie: nothing, setCookie: nothing, urlGet: nothing, getLanguage: answer('cn') },
    },
    { module: 'LobbyOptionUI', when: game === 14003, members: { onExitGameClick: leaves } },

    // What the player has.
    { module: 'BackpackItem', install: installVoskPermanentItemExpiry },
    { module: 'AchievementManager', members: { onBagBtnClick: () => () => room.controller?.inventory('list') } },
    backpackHook(room),
    {
      module: 'WDExchangeUI',
      when: hasExchange,
      members: {
        // Passes false whatever the caller asked for, so the button can't be enabled again.
        setAutoQuickBtnInteractable: (own) =>
          function (this: ExchangeUI) {
            return own.call(this, false);
          },
        // The game's own handler isn't called. A press puts the check mark, the glow and the flag
        // back to off together, so that they can't disagree.
        _onAutoQuickSwitch: () =>
          function (this: ExchangeUI) {
            this.autoQuickBtn.isChecked = false;
            this.autoGlow.active = false;
            room.info.isAutoExchange = false;
          },
      },
    },

    // What he does.
    ...bulletHooks(room),
    ...aimHooks(room),
    {
      module: `${spec.prefix}TouchManager`,
      present: {
        /** A shot leaves with the press, not a frame later. */
        onTouchLayerMouseDown: (own) =>
          function (this: unknown, ...parameters: unknown[]) {
            // The game's own handler runs first, and its result is still returned after the extra
            // shot. During free spins that shot is left out, because they fire without a press.
            const result = own.apply(this, parameters);
            const main = room.playedMain;
            if (main && main.customBonusGameType !== FREE_SPIN) main.getTouchFireBullet?.();
            return result;
          },
      },
    },
    secretPackHook(room),
    {
      module: `${spec.prefix}RouletteManager`,
      present: {
        rollRoulete: (own) =>
          function (this: unknown, ...parameters: unknown[]) {
            // Queued before the game's own roll starts, so the controller knows of the spin by
            // then.
            room.controller?.queueAction('spin', 'Roulette');
            return own.apply(this, parameters);
          },
      },
    },
    redEnvelopeHook(room),

    // The game itself.
    appEntryHook(room),
    {
      module: spec.main,
      when: game === 38002,
      has: 'sendSpShoot',
      // Both values are passed as functions, so the gate can read the current feature and cannon
      // level whenever it needs them.
      install: (type) =>
        installTolmoWdFreePointGate(
          type,
          () => room.controller?.currentFeature('FreeBullets'),
          () => room.info.customCannonLV,
        ),
    },
    {
      module: spec.main,
      members: {
        start: startMain(room),
        connectGame: () => () => room.controller?.unsupported('connectGame'),
        exit: leaves,
        sendLeaveRoom: leaves,
        onLeaveRoomClick: leaves,
      },
      // It also leads to the lobby of whoever runs the game, and names that way after him.
      install({ prototype }) {
        // The whole name has to match, in any case: backToLobby is replaced, but enterLobby and
        // backToLobbyNow are not.
        const ways = namesOf(prototype).filter((name) => /^(?:back|exit|go|leave|return)\w*Lobby$/i.test(name));
        Object.assign(prototype, Object.fromEntries(ways.map((way) => [way, leave])));
      },
    },
    {
      module: spec.main,
      when: hasExchange,
      members: {
        sendExchange: () =>
          function (this: GameMain, _ratio: unknown, points: string) {
            // While an exchange is under way a second press sends nothing. The flag stays false
            // when there is no controller or it declines, so the player can try again;
            // presentWdExchange clears it once the exchange has completed or failed.
            if (!this.isSendExchange) this.isSendExchange = room.controller?.exchange(points) ?? false;
          },
        checkAutoExchange: nothing,
        sendRecompensate: leaves,
      },
    },
    {
      module: spec.main,
      when: !hasExchange,
      members: { sendExchange: () => () => room.controller?.unsupported('sendExchange') },
    },
  ];
}

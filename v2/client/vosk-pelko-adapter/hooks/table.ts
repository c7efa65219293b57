import type { Fields } from '../../../src/primitives';
import { nothing, offline, silence, type ModuleHook, type Patch } from '../../vosk-page/module-hook';
import type { PelkoMain } from '../hosted/game';
import type { ResizeToolClass } from '../syncs/viewport/resize-tool';
import { installPelkoCannonDecimalGlyphs } from './cannon-glyphs';
import type { HookedGame } from './HookedGame';
import { startMain } from './main-start';

const LEAVE = 'fp.fpHandler.LeaveRoom';
/** What the game would have learnt from the page of its own server. */
const ENTRY = { lang: 'cn', cid: 0, exit_option: 0, gs_subdomain: '', rule_path: '', wagers_path: '' };

const CONNECTING = { connect: offline, login: offline, sessionLogin: offline, send: offline, init: offline };
const DEBUGGING = {
  localDebugMode: offline,
  localDebugInitRoom: offline,
  afterFirstSendServerDebug: offline,
  changeRoomStatus: offline,
  testPropRoomStateTimer: offline,
  localDebugCreateFish: offline,
};

/** Sounds that the game names without their folder. */
const UNNAMED_SOUNDS: readonly unknown[] = ['bigfishkill-1', 'bigfishkill-2'];

/** All that the page changes about hosted game 38003, by module. Real builds have them all, our sample only a few. */
export function moduleHooks(game: HookedGame): readonly ModuleHook[] {
  const { restores, viewport } = game;
  return [
    // Its own servers, trackers and settings are out of reach.
    { module: 'index', record: (exports) => changeUtilities(game, exports) },
    {
      module: 'FishGameConnectBase',
      members: {
        prepareBeforeConnect: () => async () => ({ ...ENTRY }),
        connect: offline,
        sendServer:
          () =>
          (route: string, data: Fields = {}) =>
            game.controller?.request(route, data),
      },
    },
    { module: 'connector', present: CONNECTING },
    { module: 'ConnectToGSDemo', present: CONNECTING },
    { module: 'TestConnect', present: CONNECTING },
    { module: 'TestConnectStrategy', present: CONNECTING },
    { module: 'Fish1Connect', members: DEBUGGING },
    { module: 'Fish1VM', members: DEBUGGING },
    { module: 'FishVM', members: DEBUGGING },
    { module: 'AnalysisGTM', install: silence },

    // Its looks and sounds.
    { module: 'ResizeTool', install: (type) => viewport?.bindResizeTool(type as unknown as ResizeToolClass) },
    { module: 'SoundsManager', present: { play: nameSounds } },
    {
      module: 'LoadingResManager',
      has: 'getSpriteFrames',
      install: (type) => restores.push(installPelkoCannonDecimalGlyphs(type)),
    },

    // The game itself. It starts in the room that the page shows.
    { module: 'Main', members: { onLoad: nothing, start: nothing, update: nothing } },
    { module: 'Fish1GuisSystemView', members: { lobbySetPlayerRoom: nothing } },
    {
      module: 'Fish1GameMain',
      members: {
        initGameSystemReady: startMain(game),
        handleVisibilityChangeHide: () =>
          function (this: PelkoMain) {
            this._gameLogic?.loseFocusToCloseTimeStemp?.();
          },
        handleVisibilityChangeShow: () =>
          function (this: PelkoMain) {
            this._gameLogic?.reFocusToOpenTimeStemp?.();
          },
      },
    },
  ];
}

const nameSounds: Patch = (own) =>
  function (this: unknown, key: unknown, ...rest: unknown[]) {
    return own.call(this, UNNAMED_SOUNDS.includes(key) ? `sounds/${key as string}` : key, ...rest);
  };

interface Utilities {
  readonly general?: Fields;
  readonly analytic?: Fields;
}

/** The game's own record of functions for its page. */
function changeUtilities(game: HookedGame, { general, analytic }: Utilities): void {
  if (general) {
    Object.assign(general, {
      isLocalTesting: () => false,
      loginWithDemo: offline(() => undefined),
      getCookie: () => null,
      setCookie: () => undefined,
      exit: () => game.controller?.request(LEAVE, {}),
    });
  }
  if (analytic?.analyze) analytic.analyze = () => undefined;
}

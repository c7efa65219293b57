/*
 * Replaces the main component's start: its messages are routed to the controller, its init runs,
 * and onMain receives it once its components have started. If it has an achievement node, that is
 * prepared before onMain is called. A rejection in this chain is reported through room.fail.
 */
import { afterTolmoComponentsStarted } from '../../vosk-page/after-start';
import type { Patch } from '../../vosk-page/module-hook';
import type { GameMain, Message } from '../hosted/game';
import { prepareOriginalAchievement } from './achievement';
import type { HookedRoom } from './HookedRoom';

type Send = (route: number | string, payload?: Message) => unknown;

interface StartingMain extends GameMain {
  connector?: { sendMessage: Send };
  init(): unknown;
}

/** The game's own start would log in to its server. Instead the page takes the component over once it is ready. */
export const startMain =
  (room: HookedRoom): Patch =>
  () =>
    function (this: StartingMain) {
      room.main = this;
      // The controller is looked up at each send, so one that is set later is used at once; until
      // then messages are dropped. Both senders are in place before init runs, which may already
      // use them.
      const sendMessage: Send = (route, payload) => room.controller?.legacy(route, payload);
      this.sendMessage = sendMessage;
      this.connector = { sendMessage };
      start(room, this).catch((error: unknown) => room.fail('VOSK_ORIGINAL_MAIN_FAILED', error));
    };

async function start({ loader, registry, game, onMain }: HookedRoom, main: StartingMain): Promise<void> {
  await main.init();
  await afterTolmoComponentsStarted(loader, main, () => {
    if (!main.achievementNodeOut) return onMain(main, registry);
    return prepareOriginalAchievement(loader, main, registry, game).then(() => onMain(main, registry));
  });
}

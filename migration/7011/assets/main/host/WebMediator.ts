/*
 * Passes the game's notifications on to the page. Plain wishes are looked up in `CALLS` and sent
 * with their payload to the page's function of that name through `getWebFun`, while sound, full
 * screen, frames, errors and scene changes have handlers of their own. Nothing is returned this
 * way: what the page says enters through `WebProxy`.
 */
import { SoundEvent } from '../effects/sound/events';
import { ErrorMessageEvent } from '../errors/events';
import { RootMediator, type EventMap } from '../framework/mvc';
import { SceneEnum, SceneEvent, type SceneChange } from '../scene/events';
import { WebEvent } from './events';
import { WebProxy } from './WebProxy';

/** The page's function for each wish of the game. */
const CALLS: Readonly<Record<string, string>> = {
  [WebEvent.SHOW_WEB_REPORT]: 'gotoReport',
  [WebEvent.GO_WEB_GAME_HOME]: 'gotoGameHall',
  [WebEvent.RECONNECT]: 'updateTicket',
  [WebEvent.GO_WEB_ACHIEVEMENT]: 'gotoAchievement',
  [WebEvent.RESET_WEB_ERROR_MESSAGE]: 'resetWebErrors',
  [WebEvent.SET_TRANSFER_AMOUNT_DATA]: 'showTransferAmountPanel',
  [WebEvent.SET_AMOUNT_TRANSFER_COMPLETE_DONE_DATA]: 'showAmountTransferCompleted',
};

export class WebMediator extends RootMediator {
  static override readonly NAME = 'WebMediator';

  override registerNotification(): EventMap {
    const call = (name: string) => (argument: unknown) => WebProxy.getInstance().getWebFun(name, argument);
    return {
      ...Object.fromEntries(Object.entries(CALLS).map(([event, name]) => [event, call(name)])),
      [SoundEvent.MODIFY_SWITCH_COMPLETE]: (isOn: boolean) => WebProxy.getInstance().onSoundSwitched(isOn),
      // The pair is spread, so the kind and the address reach the page as two arguments rather
      // than as one array.
      [WebEvent.OPEN_FRAME]: (frame: readonly [kind: number, address: unknown]) =>
        WebProxy.getInstance().getWebFun('openFrame', ...frame),
      [WebEvent.SET_FULL_SCREEN]: () => WebProxy.getInstance().setFullScreen(),
      [SceneEvent.ON_CHANGE_DONE]: ([, entered]: SceneChange) => {
        if (entered !== SceneEnum.Lobby && entered !== SceneEnum.Battle) return;
        // The listener goes at the first entry to the lobby or the battle, so `notifyGameReady` is
        // called once. Other scenes return above and leave it waiting.
        this.offEvent(SceneEvent.ON_CHANGE_DONE);
        call('notifyGameReady')(undefined);
      },
      [ErrorMessageEvent.ON_SHOW_ERROR_MSG]: ([code]: readonly [number]) => call('showErrorMsgByCode')(code),
    };
  }
}

import { script } from '../../../../../hosted/engine/script';
import { AssetsEvent, type BundleNews } from '../assets/events';
import { WebErrorCodeErrorMessageEnum } from '../errors/events';
import { BaseProxy, RootMediator, type EventMap } from '../framework/mvc';
import { WebEvent } from './events';
import type { InitTicketWebData } from './records';
import { WebProxy } from './WebProxy';

/** Everything up to the server's name is its place. */
const hostOf = (gsInfo: string | undefined) => gsInfo?.split('_')[0];
const textOf = (type: number | undefined) => type?.toString();

/** Writes records of the game's own into the log of the page around it. A page may silence it: it replaces what sends. */
export class LogStoreProxy extends BaseProxy {
  static override readonly NAME = 'LogStoreProxy';

  gameType: string | undefined;
  machineType: string | undefined;
  version: string | undefined;
  host: string | undefined;

  /** Fields without a value are left out. */
  k(logType: string, record: object): void {
    const { gameType, machineType, version, host } = this;
    const stamp = { logType, logId: Date.now(), gameType, machineType, version, host };
    const { userAgent } = globalThis.navigator;
    WebProxy.getInstance().writeLog(JSON.stringify({ ...stamp, isMobile: false, userAgent, ...record }));
  }

  sendMessage(error: unknown): void {
    this.k('fish_onItemLoadError', { errorCode: WebErrorCodeErrorMessageEnum.GameLoadingFail, errorMsg: error });
  }
}

export class LogStoreMediator extends RootMediator {
  static override readonly NAME = 'LogStoreMediator';

  override registerNotification(): EventMap {
    const log = () => LogStoreProxy.getInstance();
    return {
      [WebEvent.ON_GET_INIT_TICKET_DONE]: ({ gameType, machineType, gsInfo }: InitTicketWebData) =>
        void Object.assign(log(), {
          gameType: textOf(gameType),
          machineType: textOf(machineType),
          host: hostOf(gsInfo),
        }),
      [WebEvent.ON_GET_VERSION_DONE]: (version: string) => void (log().version = version),
      // Where one asset fails, many do.
      [AssetsEvent.ON_LOAD_ERROR]: (error: BundleNews) => {
        this.offEvent(AssetsEvent.ON_LOAD_ERROR);
        log().sendMessage(error);
      },
    };
  }
}

script('LogStoreProxy', { LogStoreProxy });

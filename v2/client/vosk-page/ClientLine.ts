import { ClientPort, VOSK_ADAPTER_PROTOCOL } from './ClientPort';
import { showStatus, type PackagePage, type PageMessage } from './page';

/** A game's line to its client. The player reads, too, that the game is ready or has failed. */
export class ClientLine extends ClientPort {
  constructor(page: PackagePage, sourceIds: readonly number[], hear: (message: unknown) => void) {
    const greeting = { type: 'vosk.bridge.connected', protocol: VOSK_ADAPTER_PROTOCOL, sourceIds };
    super(page, 'vosk.bridge.connect', greeting, hear);
  }

  readonly say = (message: PageMessage): void => {
    if (this.isClosed) return;
    const { type, code } = message;
    if (type === 'vosk.bridge.ready') showStatus(this.page, '');
    if (type === 'vosk.bridge.error') showStatus(this.page, `原画面加载失败：${code as string}`);
    this.post(message);
  };
}

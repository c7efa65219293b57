import { isRecord } from '../../src/primitives';
import { showStatus, type PackagePage, type PageMessage } from './page';

export const VOSK_ADAPTER_PROTOCOL = 1;

/** The line to the client that the page lies in. The client's first call opens it; all others go unheard. */
export class ClientLine {
  private port: MessagePort | undefined;
  private isClosed = false;

  constructor(
    private readonly page: PackagePage,
    private readonly sourceIds: readonly number[],
    private readonly hear: (message: unknown) => void,
  ) {
    page.addEventListener('message', this.connect);
  }

  private readonly connect = ({ source, origin, data, ports }: MessageEvent): void => {
    const { parent, location } = this.page;
    const isClient = source === parent && origin === location.origin;
    const isConnect = isRecord(data) && data.type === 'vosk.bridge.connect' && data.protocol === VOSK_ADAPTER_PROTOCOL;
    if (this.port || this.isClosed || !isClient || !isConnect || ports.length !== 1) return;
    const [port] = ports as [MessagePort];
    this.port = port;
    port.addEventListener('message', ({ data: message }: MessageEvent) => {
      if (!this.isClosed) this.hear(message);
    });
    port.start();
    const { sourceIds } = this;
    port.postMessage({ type: 'vosk.bridge.connected', protocol: VOSK_ADAPTER_PROTOCOL, sourceIds });
  };

  /** The player reads, too, that the game is ready or has failed. */
  readonly say = (message: PageMessage): void => {
    if (this.isClosed) return;
    const { type, code } = message;
    if (type === 'vosk.bridge.ready') showStatus(this.page, '');
    if (type === 'vosk.bridge.error') showStatus(this.page, `原画面加载失败：${code as string}`);
    this.port?.postMessage(message);
  };

  close(): void {
    this.isClosed = true;
    this.page.removeEventListener('message', this.connect);
    this.port?.close();
  }
}

import { isRecord } from '../../src/primitives';
import type { PackagePage, PageMessage } from './page';

export const VOSK_ADAPTER_PROTOCOL = 1;

/** The page's end of the line to the client that it lies in. The client's first call opens it; all others go unheard. */
export class ClientPort {
  private port: MessagePort | undefined;
  protected isClosed = false;

  constructor(
    protected readonly page: PackagePage,
    /** The type of the client's call. */
    private readonly call: string,
    private readonly greeting: PageMessage,
    private readonly hear: (message: unknown) => void,
  ) {
    page.addEventListener('message', this.connect);
  }

  private readonly connect = ({ source, origin, data, ports }: MessageEvent): void => {
    const { parent, location } = this.page;
    const isClient = source === parent && origin === location.origin;
    const isCall = isRecord(data) && data.type === this.call && data.protocol === VOSK_ADAPTER_PROTOCOL;
    if (this.port || this.isClosed || !isClient || !isCall || ports.length !== 1) return;
    const [port] = ports as [MessagePort];
    this.port = port;
    port.addEventListener('message', ({ data: message }: MessageEvent) => {
      if (!this.isClosed) this.hear(message);
    });
    port.start();
    port.postMessage(this.greeting);
  };

  readonly post = (message: PageMessage): void => {
    if (!this.isClosed) this.port?.postMessage(message);
  };

  close(): void {
    this.isClosed = true;
    this.page.removeEventListener('message', this.connect);
    this.port?.close();
  }
}

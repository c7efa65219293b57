import { acceptPort } from '../parent-port';
import type { PackagePage, PageMessage } from './page';

export const VOSK_ADAPTER_PROTOCOL = 1;

/** The page's end of the line to the client that it lies in. The client's first call opens it; all others go unheard. */
export class ClientPort {
  private port: MessagePort | undefined;
  protected isClosed = false;
  private readonly stopWaiting: () => void;

  constructor(
    protected readonly page: PackagePage,
    /** The type of the client's call. */
    call: string,
    private readonly greeting: PageMessage,
    private readonly hear: (message: unknown) => void,
  ) {
    const wanted = { type: call, protocol: VOSK_ADAPTER_PROTOCOL };
    this.stopWaiting = acceptPort(page, wanted, (port) => this.open(port));
  }

  private open(port: MessagePort): void {
    this.port = port;
    port.addEventListener('message', ({ data: message }: MessageEvent) => {
      if (!this.isClosed) this.hear(message);
    });
    port.start();
    port.postMessage(this.greeting);
  }

  readonly post = (message: PageMessage): void => {
    if (!this.isClosed) this.port?.postMessage(message);
  };

  close(): void {
    this.isClosed = true;
    this.stopWaiting();
    this.port?.close();
  }
}

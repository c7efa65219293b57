import type { PackagePage, PageMessage, VoskPackage } from '../page';

const ORIGIN = 'https://client.test';
const SETTINGS = 'src/settings.89520.json';

/** The page of a hosted game as a window without a browser, and the client that it lies in. */
export class HostedPage {
  readonly status = { textContent: '' };
  /** What the page has told the client. */
  readonly told: PageMessage[] = [];
  readonly window: PackagePage;
  private readonly parent = {};
  private readonly channel = new MessageChannel();

  /** `fields` are those of the window that the game needs, and `elements` those of its document. */
  constructor(descriptor: Partial<VoskPackage>, fields: object, elements: Readonly<Record<string, object>> = {}) {
    const known: Readonly<Record<string, object>> = { 'vosk-status': this.status, ...elements };
    this.window = Object.assign(new EventTarget(), {
      parent: this.parent,
      location: { origin: ORIGIN },
      document: { getElementById: (id: string) => known[id] ?? null },
      VOSK_LOCAL_PACKAGE: { settingsPath: SETTINGS, ...descriptor },
      ...fields,
    }) as unknown as PackagePage;
    this.channel.port1.addEventListener('message', ({ data }) => this.told.push(data));
    this.channel.port1.start();
  }

  /** Calls the page as its client would, but for what the test changes. */
  connect({ data, ...fields }: { data?: object; [field: string]: unknown } = {}): void {
    const call = { type: 'vosk.bridge.connect', protocol: 1, ...data };
    const ports = [this.channel.port2];
    this.window.dispatchEvent(
      Object.assign(new Event('message'), { data: call, origin: ORIGIN, source: this.parent, ports, ...fields }),
    );
  }

  /** Sends messages, and waits until the page has answered. */
  async send(...messages: unknown[]): Promise<void> {
    for (const message of messages) this.channel.port1.postMessage(message);
    await settled();
  }

  /** The types of what the page has told. */
  get types(): readonly string[] {
    return this.told.map(({ type }) => type);
  }

  close(): void {
    this.channel.port1.close();
  }
}

/** Ports hand messages over between turns of the event loop, there and back again. */
export async function settled(): Promise<void> {
  for (let turn = 0; turn < 10; turn++) await new Promise((resolve) => setImmediate(resolve));
}

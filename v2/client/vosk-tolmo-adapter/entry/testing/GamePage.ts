import { vi } from 'vitest';
import { FakeVoskTable } from '../../../keel/vosk/testing/FakeVoskTable';
import type { PageMessage } from '../../authority/PageRoom';
import { SPECS, type TolmoGame } from '../../games';
import { FakeLoader } from '../../hooks/testing/FakeLoader';
import type { GameMain } from '../../hosted/game';
import { FakeHostedGame } from '../../renderer/testing/FakeHostedGame';
import { FakeNode } from '../../syncs/testing/FakeNode';
import { installVoskTolmoAdapter } from '../install';
import type { PackagePage } from '../page';

const ORIGIN = 'https://client.test';

/**
 * The page of a hosted game, and the client that it lies in. The projection, the adapter and the renderer are the real
 * ones; the game is a fake whose engine boots when the test says so.
 */
export class GamePage {
  readonly table: FakeVoskTable;
  readonly game: FakeHostedGame;
  readonly scene = new FakeNode('scene');
  readonly status = { textContent: '' };
  readonly pause = vi.fn();
  /** What the page has told the client. */
  readonly told: PageMessage[] = [];
  readonly dispose: () => void;
  private readonly parent = {};
  private readonly page: PackagePage;
  private readonly channel = new MessageChannel();
  private finishBoot = () => {};
  private afterUpdate = () => {};
  private readonly loader: FakeLoader;

  constructor(sourceId: TolmoGame, descriptor: object = {}) {
    this.table = new FakeVoskTable(sourceId);
    this.game = new FakeHostedGame(sourceId);
    const booted = new Promise<void>((resolve) => (this.finishBoot = resolve));
    this.loader = new FakeLoader({
      Director: { EVENT_AFTER_UPDATE: 'after' },
      director: {
        once: (_event: string, callback: () => void) => void (this.afterUpdate = callback),
        getScene: () => this.scene,
      },
      game: { init: () => booted, run: () => this.startGame(sourceId), pause: this.pause },
    });
    this.page = Object.assign(new EventTarget(), {
      parent: this.parent,
      location: { origin: ORIGIN },
      document: { getElementById: () => this.status },
      System: this.loader,
      VOSK_LOCAL_PACKAGE: { sourceIds: [sourceId], settingsPath: 'src/settings.89520.json', ...descriptor },
    }) as unknown as PackagePage;
    this.channel.port1.addEventListener('message', ({ data }) => this.told.push(data));
    this.channel.port1.start();
    this.dispose = installVoskTolmoAdapter(this.page);
  }

  /** Calls the page as its client would, but for what the test changes. */
  connect({ data, ...fields }: { data?: object; [field: string]: unknown } = {}): void {
    const call = { type: 'vosk.bridge.connect', protocol: 1, ...data };
    const ports = [this.channel.port2];
    this.page.dispatchEvent(
      Object.assign(new Event('message'), { data: call, origin: ORIGIN, source: this.parent, ports, ...fields }),
    );
  }

  /** Sends messages, and waits until the page has answered. */
  async send(...messages: unknown[]): Promise<void> {
    for (const message of messages) this.channel.port1.postMessage(message);
    await settled();
  }

  get init() {
    return this.table.adapter.init(this.table.room.next());
  }

  async boot(): Promise<void> {
    await this.startEngine();
    await this.playFrame();
  }

  startEngine(): Promise<void> {
    this.finishBoot();
    return settled();
  }

  playFrame(): Promise<void> {
    this.afterUpdate();
    return settled();
  }

  /** Its scripts register, and its main component starts. */
  private startGame(sourceId: TolmoGame): void {
    for (const [id, exports] of this.game.registry) {
      if (id !== 'cc') this.loader.register(id, [], (set) => ({ execute: () => set(exports) }));
    }
    class Main {
      init() {}
      start() {}
    }
    const { prototype } = this.loader.script(SPECS[sourceId].main, Main);
    (Object.setPrototypeOf(this.game.main, prototype) as GameMain & Main).start();
  }

  close(): void {
    this.dispose();
    this.channel.port1.close();
  }
}

/** Ports hand messages over between turns of the event loop, there and back again. */
async function settled(): Promise<void> {
  for (let turn = 0; turn < 10; turn++) await new Promise((resolve) => setImmediate(resolve));
}

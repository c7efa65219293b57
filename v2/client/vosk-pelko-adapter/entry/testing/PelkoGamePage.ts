/*
 * Stands in for the browser window, the module loader and the engine, so that the real adapter can
 * be driven step by step. The constructor builds the fake engine and installs the adapter. After
 * that a test sends messages, and `boot` fulfils the engine's init and plays one frame. `run` is
 * the link between them: when the adapter calls it, the game's modules register with the loader,
 * where the hooks catch them.
 */
import { vi } from 'vitest';
import type { FakeVoskTable } from '../../../keel/vosk/testing/FakeVoskTable';
import { ENGINE } from '../../../vosk-page/modules';
import { FakeLoader } from '../../../vosk-page/testing/FakeLoader';
import { FakeNode } from '../../../vosk-page/testing/FakeNode';
import { HostedPage, settled } from '../../../vosk-page/testing/HostedPage';
import { pelkoTable } from '../../authority/testing/PelkoAtTable';
import { FakePelkoGame } from '../../renderer/testing/FakePelkoGame';
import { installVoskPelkoAdapter } from '../install';

const element = () => ({ style: { cssText: '' } });

/**
 * The page of game 38003, and the client that it lies in. The projection, the adapter and the renderer are the real ones;
 * the game is a fake whose engine boots when the test says so.
 */
export class PelkoGamePage extends HostedPage {
  readonly table: FakeVoskTable = pelkoTable();
  readonly game = new FakePelkoGame();
  readonly scene = new FakeNode('scene');
  readonly pause = vi.fn();
  readonly run = vi.fn(() => this.startGame());
  readonly canvas = element();
  readonly loader: FakeLoader;
  readonly dispose: () => void;
  private finishBoot = () => {};
  private afterUpdate = () => {};

  constructor(descriptor: object = {}) {
    // Kept in locals, as `super` needs both and `this` doesn't exist before it returns.
    const loader = new FakeLoader();
    const canvas = element();
    const elements = { GameDiv: element(), GameCanvas: canvas };
    const size = { innerWidth: 1920, innerHeight: 1080, devicePixelRatio: 1 };
    super({ sourceIds: [38003], ...descriptor }, { System: loader, ...size }, elements);
    this.loader = loader;
    this.canvas = canvas;
    // The executor runs at once, so `finishBoot` is already the real one when the constructor
    // ends.
    const booted = new Promise<void>((resolve) => (this.finishBoot = resolve));
    Object.assign(loader.engine, this.game.registry.get(ENGINE), {
      Director: { EVENT_AFTER_UPDATE: 'after' },
      director: {
        // Holds one callback, the latest, until `playFrame` calls it.
        once: (_event: string, callback: () => void) => void (this.afterUpdate = callback),
        getScene: () => this.scene,
      },
      view: { setOrientation() {} },
      macro: {},
      game: { init: vi.fn(() => booted), run: this.run, pause: this.pause },
    });
    // Comes last, when the loader's engine is complete.
    this.dispose = installVoskPelkoAdapter(this.window);
  }

  /**
   * Each read takes another `next()` from the room. A test that wants to send the same message
   * twice has to keep it.
   */
  get init() {
    return this.table.adapter.init(this.table.room.next());
  }

  startEngine(): Promise<void> {
    this.finishBoot();
    return settled();
  }

  playFrame(): Promise<void> {
    this.afterUpdate();
    return settled();
  }

  async boot(): Promise<void> {
    await this.startEngine();
    // The frame has to follow the start: a callback registered after it would wait for another.
    await this.playFrame();
  }

  /** Its scripts register, and its main component gets ready. */
  private startGame(): void {
    for (const [id, exports] of this.game.registry) {
      // The engine is left out, as the constructor has put its exports into `loader.engine`.
      if (id !== ENGINE) this.loader.register(id, [], (set) => ({ execute: () => set(exports) }));
    }
    class Fish1GameMain {
      initGameSystemReady() {}
    }
    const { prototype } = this.loader.script('Fish1GameMain', Fish1GameMain);
    // Gives the fake component the hooked prototype, so that the page's replacement of this empty
    // method runs with the fake as `this`.
    (Object.setPrototypeOf(this.game.main, prototype) as Fish1GameMain).initGameSystemReady();
  }

  override close(): void {
    this.dispose();
    super.close();
  }
}

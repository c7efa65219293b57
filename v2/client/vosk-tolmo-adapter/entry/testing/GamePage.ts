/*
 * Builds a page whose engine moves only when a test tells it to. The constructor puts a fake
 * engine into the loader and installs the adapter. After an init has been sent, `startEngine` lets
 * the engine's init finish, which runs the game's scripts and its main component, and `playFrame`
 * then fires the callback that waits for the end of a frame. A test that calls them out of this
 * order finds no callback to fire.
 */
import { vi } from 'vitest';
import { FakeVoskTable } from '../../../keel/vosk/testing/FakeVoskTable';
import { FakeLoader } from '../../../vosk-page/testing/FakeLoader';
import { FakeNode } from '../../../vosk-page/testing/FakeNode';
import { HostedPage, settled } from '../../../vosk-page/testing/HostedPage';
import { SPECS, type TolmoGame } from '../../games';
import type { GameMain } from '../../hosted/game';
import { FakeHostedGame } from '../../renderer/testing/FakeHostedGame';
import { installVoskTolmoAdapter } from '../install';

/**
 * The page of a hosted game, and the client that it lies in. The projection, the adapter and the renderer are the real
 * ones; the game is a fake whose engine boots when the test says so.
 */
export class GamePage extends HostedPage {
  readonly table: FakeVoskTable;
  readonly game: FakeHostedGame;
  readonly scene = new FakeNode('scene');
  readonly pause = vi.fn();
  readonly dispose: () => void;
  private finishBoot = () => {};
  private afterUpdate = () => {};
  private readonly loader: FakeLoader;

  constructor(sourceId: TolmoGame, descriptor: object = {}) {
    // Made in a local first, because `this` can't be used before `super`, which needs the loader.
    const loader = new FakeLoader();
    super({ sourceIds: [sourceId], ...descriptor }, { System: loader });
    this.loader = loader;
    this.table = new FakeVoskTable(sourceId);
    this.game = new FakeHostedGame(sourceId);
    // The resolver is kept, so the engine's init stays pending until `startEngine` calls it.
    const booted = new Promise<void>((resolve) => (this.finishBoot = resolve));
    Object.assign(loader.engine, {
      Director: { EVENT_AFTER_UPDATE: 'after' },
      director: {
        // Holds one callback: a later registration replaces the one before it.
        once: (_event: string, callback: () => void) => void (this.afterUpdate = callback),
        getScene: () => this.scene,
      },
      game: { init: () => booted, run: () => this.startGame(sourceId), pause: this.pause },
    });
    this.dispose = installVoskTolmoAdapter(this.window);
  }

  /**
   * Each read asks the room for its next state again, so keep the value when the same init is
   * needed twice.
   */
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
      // The engine module is left out, as the loader has an engine of its own.
      if (id !== 'cc') this.loader.register(id, [], (set) => ({ execute: () => set(exports) }));
    }
    class Main {
      init() {}
      start() {}
    }
    const { prototype } = this.loader.script(SPECS[sourceId].main, Main);
    // The fake main takes on the prototype of the class that went through the loader, so whatever
    // hooks did to that class applies when `start` runs.
    (Object.setPrototypeOf(this.game.main, prototype) as GameMain & Main).start();
  }

  /**
   * The adapter goes first, while the window that it listens on is still open.
   */
  override close(): void {
    this.dispose();
    super.close();
  }
}

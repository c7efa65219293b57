/*
 * Carries the page through its life, driven by the client's messages. The first valid init
 * prepares the viewport, hooks the game's modules and boots the engine; when the hooks report the
 * game's main object, the renderer and the adapter are made. Messages that come before that wait
 * in a queue and are replayed in the adapter. Each step leaves its undoing in `undos`, which
 * `dispose` runs, whether the client asks for it or the page is hidden.
 */
import { PELKO_GAME, validatePelkoInit } from '../../../src/vosk/bridge';
import { assertPelkoHarmless } from '../../../src/vosk/bridge/pelko-harmless';
import type { VoskBridgeInit } from '../../../src/vosk/records';
import { setUpEngine, stopEngine } from '../../vosk-page/boot';
import { BootQueue } from '../../vosk-page/BootQueue';
import { ClientLine } from '../../vosk-page/ClientLine';
import { loaderOf, type ModuleRegistry } from '../../vosk-page/modules';
import { PageClock } from '../../vosk-page/page-clock';
import { LOADING, showStatus, type PackagePage, type PageMessage } from '../../vosk-page/page';
import { Undos } from '../../vosk-page/Undos';
import { PelkoAuthorityAdapter } from '../authority/PelkoAuthorityAdapter';
import { installPelkoModuleHooks, type PelkoModuleHooks } from '../hooks/install';
import type { PelkoEngine } from '../hosted/engine';
import type { PelkoMain } from '../hosted/game';
import { createPelkoRenderer } from '../renderer/create-renderer';
import { preparePelkoViewport, type PelkoViewport } from '../syncs/viewport/PelkoViewport';

const now = () => Date.now();

/** The page of hosted game 38003: waits for the client, starts the game in the room that it names, and ends with it. */
export class PelkoPage {
  private readonly line: ClientLine;
  private readonly queue = new BootQueue('PELKO_BOOT_QUEUE', now);
  private readonly undos = new Undos();
  private readonly clock = new PageClock();
  private init: VoskBridgeInit | undefined;
  /**
   * Taken when the init arrives, as the adapter is made only after the boot and needs the earlier
   * time.
   */
  private initReceivedAt = 0;
  private hooks: PelkoModuleHooks | undefined;
  private adapter: PelkoAuthorityAdapter | undefined;
  private isClosed = false;

  constructor(
    private readonly page: PackagePage,
    private readonly onDispose: () => void,
  ) {
    this.undos.add(this.clock.stop);
    this.line = new ClientLine(page, [PELKO_GAME], (message) => this.attempt(() => this.take(message)));
    page.addEventListener('pagehide', this.dispose);
  }

  /** What one message leads to. A failure is told, and the next one is taken as ever. */
  private attempt(work: () => void): void {
    try {
      work();
    } catch (error) {
      // The checks throw their code as the error's message, so the message goes out as the code.
      // Without one, the thrown value itself is told as text.
      this.line.say({ type: 'vosk.bridge.error', code: (error as Partial<Error> | null)?.message || String(error) });
    }
  }

  private take(value: unknown): void {
    const message = (value ?? {}) as PageMessage;
    this.clock.hear(message);
    // Closing comes first because it has to work in every state, even before an init.
    if (message.type === 'vosk.bridge.dispose') this.dispose();
    else if (!this.init) this.start(validatePelkoInit(message));
    else if (this.adapter) this.adapter.receive(message);
    else {
      // Checked before it waits, so a failure is told now and the message never enters the queue.
      assertPelkoHarmless(message);
      this.queue.add(message);
    }
  }

  private start(init: VoskBridgeInit): void {
    const { page, undos, line } = this;
    // Set only after validation, so a refused init can be followed by another. From here on,
    // messages are queued and not read as an init.
    this.init = init;
    this.initReceivedAt = now();
    const viewport = preparePelkoViewport(page);
    undos.add(() => viewport.dispose());
    showStatus(page, LOADING);
    // Before the engine: no script of the game may come unseen.
    const hooks = installPelkoModuleHooks(loaderOf(page), this.play, line.say, viewport);
    undos.add(() => hooks.restore());
    this.hooks = hooks;
    // The boot outlives the `attempt` around this call, so a later failure would go untold without
    // its own catch.
    this.boot(viewport).catch((error: unknown) => {
      const message = error instanceof Error ? error.message : String(error);
      line.say({ type: 'vosk.bridge.error', code: 'PELKO_ENGINE_BOOT', message });
    });
  }

  private async boot(viewport: PelkoViewport): Promise<void> {
    const { page, undos } = this;
    const { screenSettings: screen, container } = viewport;
    const setUp = { screen, container, badPath: 'PELKO_SETTINGS_PATH' };
    const engine = await setUpEngine<PelkoEngine>(page, page.VOSK_LOCAL_PACKAGE!, setUp);
    // The page may have closed during the wait; the engine is then neither attached nor run.
    if (this.isClosed) return;
    undos.add(() => stopEngine(engine));
    viewport.attach(engine);
    engine.game.run();
  }

  /** The hosted game has started: from here on the authority plays it. */
  private readonly play = (main: PelkoMain, registry: ModuleRegistry): void => {
    // The hooks call this when the game gets there, which may be after closing.
    if (this.isClosed) return;
    const driver = createPelkoRenderer(this.init!, main, registry);
    this.undos.add(() => driver.dispose());
    const adapter = new PelkoAuthorityAdapter(this.init, driver, this.line.say, now, this.initReceivedAt);
    this.undos.add(() => adapter.dispose());
    this.adapter = adapter;
    this.hooks!.setController(adapter);
    // Comes last, when the adapter and the hooks' controller are in place. Each message has its
    // own attempt, so one that fails doesn't hold up the rest.
    this.queue.replay((message) => this.attempt(() => adapter.receive(message)));
  };

  /**
   * A field and not a method, so that adding and removing the listener name the same function,
   * with `this` bound.
   */
  readonly dispose = (): void => {
    if (this.isClosed) return;
    // Set before the rest, so that a call coming back from `onDispose` or an undo ends at the
    // check above.
    this.isClosed = true;
    this.page.removeEventListener('pagehide', this.dispose);
    this.queue.clear();
    this.onDispose();
    this.line.close();
    this.undos.run();
  };
}

/*
 * Runs a hosted game's page from the client's first message to its disposal. Messages pass from
 * the line through `attempt`, `take` and `handle`: the first must be a valid init, which starts
 * the engine boot, and those that follow wait in the queue until the game's main component calls
 * `play`. From then on they go straight to the authority adapter. `dispose` may come at any stage,
 * so the steps that finish later check `isClosed` and undo themselves.
 */
import { isRecord, requireValue } from '../../../src/primitives';
import { validateInit } from '../../../src/vosk/bridge';
import type { VoskBridgeInit } from '../../../src/vosk/records';
import { ClientLine } from '../../vosk-page/ClientLine';
import { stopEngine } from '../../vosk-page/boot';
import { loaderOf, type ModuleRegistry } from '../../vosk-page/modules';
import { PageClock } from '../../vosk-page/page-clock';
import { LOADING, showStatus, type PackagePage, type PageMessage, type VoskPackage } from '../../vosk-page/page';
import { VoskAuthorityAdapter } from '../authority/VoskAuthorityAdapter';
import { installTolmoModuleHooks, type TolmoModuleHooks } from '../hooks/install';
import type { HostedEngine } from '../../vosk-page/game-engine';
import type { GameMain } from '../hosted/game';
import { createTolmoRenderer } from '../renderer/create-renderer';
import { bootOriginalTolmo } from './boot';
import { BootQueue } from './BootQueue';
import { packageOf } from './page';

const now = () => Date.now();

/** The page of a hosted game: waits for the client, starts the game in the room that it names, and ends with it. */
export class AdapterPage {
  private readonly descriptor: VoskPackage;
  private readonly queue = new BootQueue(now);
  private readonly line: ClientLine;
  private readonly clock = new PageClock();
  private init: VoskBridgeInit | undefined;
  /**
   * Taken when the init arrives and not when the game starts, so the adapter can count the time
   * that the boot took.
   */
  private initReceivedAt = 0;
  private hooks: TolmoModuleHooks | undefined;
  private engine: HostedEngine | undefined;
  private adapter: VoskAuthorityAdapter | undefined;
  private isClosed = false;

  constructor(private readonly page: PackagePage) {
    this.descriptor = packageOf(page);
    this.line = new ClientLine(page, this.descriptor.sourceIds, (message) => this.attempt(() => this.take(message)));
    // `dispose` is an arrow property, so the same function can be handed to removeEventListener
    // later and needs no binding.
    page.addEventListener('pagehide', this.dispose);
  }

  /** What one message leads to. A failure is told, and the next one is taken as ever. */
  private readonly attempt = (work: () => void): void => {
    try {
      work();
    } catch (error) {
      this.report(error);
    }
  };

  private take(message: unknown): void {
    requireValue(isRecord(message), 'VOSK_PROTOCOL');
    this.clock.hear(message as PageMessage);
    this.handle(message as PageMessage);
  }

  private handle(message: PageMessage): void {
    // Undefined until `play` has run. Intent errors and fire messages that come before then are
    // dropped, not queued.
    const { adapter } = this;
    const { requestSequence, sessionId, shotSeq, weaponLevel } = message;
    switch (message.type) {
      case 'vosk.bridge.dispose':
        return this.dispose();
      case 'vosk.bridge.intent-error':
        return adapter?.intentError(String(message.code || 'VOSK_INTENT_FAILED'), requestSequence, message.target);
      case 'vosk.bridge.fire-request':
        return void adapter?.bindFireRequest(requestSequence, sessionId, shotSeq, weaponLevel);
      case 'vosk.bridge.fire-result':
        return void adapter?.confirmFireReceipt(requestSequence, sessionId, shotSeq);
    }
    // The init is validated before `start` stores it, so a malformed first message throws and
    // leaves the page free to take a proper one afterwards.
    if (!this.init) this.start(validateInit(message));
    else if (adapter) adapter.receive(message);
    else this.queue.add(message);
  }

  private start(init: VoskBridgeInit): void {
    // Stored ahead of the package check. After a mismatch no second init is accepted, and later
    // messages just go to the queue.
    this.init = init;
    this.initReceivedAt = now();
    requireValue(this.descriptor.sourceIds.includes(init.gameType), 'VOSK_PACKAGE_GAME_MISMATCH');
    showStatus(this.page, LOADING);
    // Before the engine: no script of the game may come unseen.
    this.hooks = installTolmoModuleHooks(loaderOf(this.page), init, this.play, this.line.say);
    // The boot outlives the `attempt` that began it, so a rejection would never reach `report` and
    // is told to the client here.
    bootOriginalTolmo(this.page, this.descriptor).then(
      (engine) => {
        this.engine = engine;
        // A disposal during the boot found no engine to stop, so it is stopped as soon as it
        // exists.
        if (this.isClosed) stopEngine(engine);
      },
      (error: unknown) => {
        const message = error instanceof Error ? error.message : String(error);
        this.line.say({ type: 'vosk.bridge.error', code: 'VOSK_ENGINE_BOOT_FAILED', message });
      },
    );
  }

  /** The hosted game has started: from here on the authority plays it. */
  private readonly play = (main: GameMain, registry: ModuleRegistry): void => {
    // The page can be closed after the engine runs but before the main component gets here. The
    // component is then removed and no adapter is made.
    if (this.isClosed) {
      main.node?.destroy();
      return;
    }
    const renderer = createTolmoRenderer(this.init!, main, registry);
    const adapter = new VoskAuthorityAdapter(this.init, renderer, this.line.say, now, this.initReceivedAt);
    this.adapter = adapter;
    this.hooks!.setController(adapter);
    // Bonus games are restored first, then the queued messages follow in order. Each message has
    // its own attempt, so one that fails doesn't hold back the rest, and the whole runs
    // synchronously, so no live message can overtake the queue.
    adapter.restoreFeatures(this.attempt);
    this.queue.replay((message) => this.attempt(() => adapter.receive(message)));
  };

  private report(error: unknown): void {
    // Anything can be thrown, null included. A thrown string 'x' has no message, so the code
    // becomes 'x' and the stack stays empty.
    const { message, stack = '', voskContext: context } = (error ?? {}) as Partial<Error> & { voskContext?: unknown };
    const code = message || String(error);
    this.line.say({ type: 'vosk.bridge.error', code, stack, ...(context !== undefined && { context }) });
  }

  readonly dispose = (): void => {
    if (this.isClosed) return;
    // Set before any clean-up, so a second call, or one made from within the clean-up, returns at
    // once.
    this.isClosed = true;
    this.line.close();
    this.page.removeEventListener('pagehide', this.dispose);
    try {
      this.adapter?.dispose();
    } finally {
      // The hooks are restored and the engine is stopped even when the adapter's own disposal
      // throws.
      this.hooks?.restore();
      if (this.engine) stopEngine(this.engine);
      this.clock.stop();
    }
  };
}

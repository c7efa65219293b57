/*
 * Joins the hosted game's page to the client around it through one message port. The constructor
 * sets up the world, the aspect and the page's listeners; the client then hands over a port, and
 * its init message fixes the currency and starts the game. Starting loads the build's scripts in
 * order and puts the transport's connection in place before the game boots. From then on a timer
 * polls, while messages from the client go first to the world and what is left to the transport.
 * One abort signal ends the listeners and marks the room as disposed.
 */
import { fetchJson } from '../../../../files/fetch-file';
import { failAs } from '../../../../files/file-fate';
import { acceptPort } from '../../../../v2/client/parent-port';
import type { MirrorCorvoMessage } from '../../../../v2/src/mirror-corvo/records';
import { type Fields, hexOf, isRecord, requireValue } from '../../../../v2/src/primitives';
import { libraryOn } from './library';
import { installMirrorInputStopEvents, pauseMirrorPresentation, stopMirrorCorvoInput } from './MirrorInputLifecycle';
import { MirrorCorvoAspect } from './MirrorCorvoAspect';
import { createMirrorCorvoGameServer, type MirrorCorvoTransport } from './MirrorCorvoTransport';
import { HostedGame, type CorvoPage } from './page';
import { BUILD_VERSION, GAME_SERVER, SCRIPT_LIST, SCRIPTS, scriptsIn, without, type BuildScripts } from './scripts';
import { MirrorCorvoWorld } from './world/MirrorCorvoWorld';

const SOURCE_ID = 21008;
const POLL_MS = 50;
const LONGEST_CODE = 240;
/**
 * The debug list keeps the first errors up to this number; later ones are still posted.
 */
const MOST_ERRORS = 30;
const NONCE_BYTES = 16;
/**
 * The one amount scale that init takes besides 100. With it the game is told of four decimals
 * instead of two, and of room index -1 instead of 0.
 */
const BOUND_SCALE = 10_000;

/**
 * Runs the hosted game on its page. The game speaks to a server of its own; the page takes that server's place, and hands
 * everything on to the client around it through the one port that it is given.
 */
export class MirrorCorvoRoom {
  readonly debug = {
    sourceId: SOURCE_ID,
    ready: false,
    scene: '',
    requests: 0,
    received: 0,
    errors: [] as string[],
    world: {} as object,
    viewport: {} as object,
  };
  private readonly world: MirrorCorvoWorld;
  private readonly aspect: MirrorCorvoAspect;
  /**
   * Holds the defaults until findScripts has answered; script() reads areModules from it at each
   * call.
   */
  private scripts = SCRIPTS;
  private readonly forgetFocus: () => void;
  /**
   * Aborting it removes the page listeners, runs what acceptPort returned, and makes isDisposed
   * true.
   */
  private readonly life = new AbortController();
  private port: MessagePort | undefined;
  private transport: MirrorCorvoTransport | undefined;
  private amountScale = 100;
  private hasStarted = false;
  private isPlayable = false;
  private timer: ReturnType<typeof setInterval> | undefined;

  constructor(private readonly page: CorvoPage) {
    const game = new HostedGame(page);
    // fail and exit are arrow functions in fields, which are set before this body runs, so they
    // can be handed on without binding.
    this.world = new MirrorCorvoWorld(game, this.fail);
    this.aspect = new MirrorCorvoAspect(game, this.exit);
    // The debug objects themselves are hung in, not copies, so what the world and the aspect write
    // there shows on the page.
    Object.assign(this.debug, { world: this.world.debug, viewport: this.aspect.debug });
    Object.assign(page, { __mirrorCorvo: this.debug });
    this.forgetFocus = installMirrorInputStopEvents(page, () => this.stop());
    const { signal } = this.life;
    const wanted = { type: 'mirrorCorvo.connect', protocol: 1 };
    // acceptPort is called here at once; what it returns becomes the abort listener.
    signal.addEventListener(
      'abort',
      acceptPort(page, wanted, (port) => this.open(port)),
    );
    // An error event may come without an error object; its message text is used then.
    page.addEventListener('error', ({ error, message }) => this.fail(error ?? message), { signal });
    page.addEventListener('unhandledrejection', ({ reason }) => this.fail(reason), { signal });
    page.addEventListener('pagehide', () => this.dispose(), { signal });
  }

  // ── The client around the page ─────────────────────────────────────────────────────────────────────────────────

  private open(port: MessagePort): void {
    this.port = port;
    // A message that is no record is passed over, and whatever hear throws is posted as an error
    // instead of leaving the handler.
    port.onmessage = ({ data: message }) => this.attempt(() => isRecord(message) && this.hear(message));
    this.post({ type: 'mirrorCorvo.connected' });
  }

  private post(message: Fields): void {
    // Until the client has given a port, a message is dropped, not kept for later.
    this.port?.postMessage(message);
  }

  private readonly exit = (): void => this.post({ type: 'mirrorCorvo.exit' });

  /** Errors never stop the game; the client decides what they mean. */
  private readonly fail = (error: unknown): void => {
    // An Error with the message 'X' gives 'X' and a thrown string gives itself; where the message
    // is empty, the whole value is turned into text.
    const said = isRecord(error) || error instanceof Error ? (error as Error).message : undefined;
    const code = String(said || error).slice(0, LONGEST_CODE);
    if (this.debug.errors.length < MOST_ERRORS) this.debug.errors.push(code);
    this.post({ type: 'mirrorCorvo.error', code });
  };

  private hear(message: Fields): void {
    switch (message.type) {
      case 'mirrorCorvo.init':
        return this.init(message);
      case 'mirrorCorvo.messages': {
        const messages = (message.messages ?? []) as readonly MirrorCorvoMessage[];
        this.debug.received += messages.length;
        // The world takes its own before there is a transport, too.
        const others = this.world.receive(messages);
        // Without a transport, what the world leaves over is dropped.
        return this.transport?.receive(Number(message.socketId), others);
      }
      case 'mirrorCorvo.stop':
        return this.stop();
      case 'mirrorCorvo.dispose':
        return this.dispose();
      default:
    }
  }

  /**
   * Another protocol or source is passed over in silence, but a wrong amount scale throws, which
   * attempt around hear reports. The scale has to be set before start, because provideSettings
   * reads it.
   */
  private init({ protocol, sourceId, amountScale = 100, allowedBets = [] }: Fields): void {
    if (protocol !== 1 || sourceId !== SOURCE_ID) return;
    requireValue(amountScale === 100 || amountScale === BOUND_SCALE, 'MIRROR_CORVO_AMOUNT_SCALE');
    this.amountScale = amountScale;
    this.world.configureCurrency(amountScale, allowedBets as readonly number[]);
    // start is asynchronous, so attempt can't catch its failures; a second init ends here too, as
    // MIRROR_CORVO_ALREADY_STARTED.
    this.start().catch(this.fail);
  }

  // ── Start ──────────────────────────────────────────────────────────────────────────────────────────────────────

  async start(): Promise<void> {
    requireValue(!this.hasStarted, 'MIRROR_CORVO_ALREADY_STARTED');
    // Set before the first await, so that a second call during loading is refused. It is not set
    // back, so a start that has failed can't be repeated on this room.
    this.hasStarted = true;
    const { page } = this;
    this.provideSettings();
    const contract = await failAs('MIRROR_CORVO_WORLD_LOAD', fetchJson('world-contract.json'));
    this.world.configure(contract);

    // This has to come before loadSettings, which takes the path of the settings script from the
    // result.
    this.scripts = await this.findScripts();
    const settings = await this.loadSettings();
    // A path named in the scripts wins, then the last entry of jsList: ['a.js', 'b.js'] gives
    // src/b.js. An empty list gives the default.
    const gameServer = this.scripts.gameServer ?? `src/${settings.jsList.at(-1) ?? GAME_SERVER}`;
    await this.script(gameServer);
    // The page may have gone during the loading. dispose does its work once, so a transport made
    // after it would stay open.
    if (this.isDisposed) return;
    const { library, connectBy } = libraryOn(page);
    // Sixteen bytes make 32 hex digits, within the 16 to 64 that the transport takes.
    const nonce = hexOf(crypto.getRandomValues(new Uint8Array(NONCE_BYTES)));
    const send = (message: Fields) => {
      if (message.type === 'mirrorCorvo.request') this.debug.requests++;
      this.post(message);
    };
    // The library must have run by now, since the transport needs its request classes; the
    // remaining scripts load after the connection is handed over.
    this.transport = createMirrorCorvoGameServer(library, send, nonce);
    connectBy(this.transport.GameServer);
    // The library is there already, with the page's own connection in it.
    settings.jsList = without(settings.jsList, gameServer);
    const { libraries, boot, configuration, engine } = this.scripts;
    // Scripts added from code don't wait for one another, so each is awaited to keep this order.
    for (const script of [...libraries, boot, configuration, ...engine]) await this.script(script);
    if (this.isDisposed) return;
    this.aspect.install();
    this.aspect.poll();
    // The aspect is installed and polled once before the game boots, and the regular polling
    // begins after it.
    page.boot!();
    this.timer = setInterval(() => this.poll(), POLL_MS);
  }

  /**
   * Later sources win: the defaults, then what the script list yields, then what the page itself
   * was told. If the page names an engine, the list isn't fetched; if fetching it fails, the other
   * two are enough.
   */
  private async findScripts(): Promise<BuildScripts> {
    const { __mirrorCorvoScripts: told, document, location } = this.page;
    if (told?.engine) return { ...SCRIPTS, ...told };
    const list = (await fetchJson(SCRIPT_LIST).catch(() => undefined)) as Parameters<typeof scriptsIn>[0] | undefined;
    const loaded = new Set(Array.from(document.scripts, ({ src }) => src));
    // A script element gives its src as an absolute address, so the path is resolved against the
    // page before the two are compared.
    const isLoaded = (path: string) => loaded.has(new URL(path, location.href).href);
    return { ...SCRIPTS, ...(list && scriptsIn(list, isLoaded)), ...told };
  }

  /** The game's start takes them off the page. */
  private async loadSettings(): Promise<{ jsList: readonly string[] }> {
    await this.script(this.scripts.settings);
    const { _CCSettings: settings } = this.page as unknown as { _CCSettings: { jsList: readonly string[] } };
    // The page's own object is changed and returned, so the shorter jsList that start sets later
    // is seen on the page as well.
    settings.jsList ??= [];
    return settings;
  }

  private get isDisposed(): boolean {
    return this.life.signal.aborted;
  }

  /** What the hosted game reads of its host, and tells it. */
  private provideSettings(): void {
    const { location } = this.page;
    const isBound = this.amountScale === BOUND_SCALE;
    const nothing = () => {};
    const gameSetting = {
      gameId: String(SOURCE_ID),
      cdnResUrl: new URL('.', location.href).href,
      cdnLibsUrl: '',
      gameServerSocket: `${location.hostname}:${location.port || 80}`,
      gameZone: 'CORVO_GAME_ZONE',
      loginName: 'parent-authorized',
      token: 'frame-holdover',
      language: 2,
      currency: 'CNY',
      decimalPoint: isBound ? 4 : 2,
      reduceDisplay: false,
      homeUrl: new URL('exit.html', location.href).href,
      homeBtn: true,
      reportBtn: false,
      prizeViewer: false,
      jackpotStatus: false,
      freeSpinStatus: false,
      canChangeGame: false,
      isLandscapeGame: true,
      helpVersion: '',
      showPointPrefix: '',
      logoUrl: '',
      agentBrandCode: '',
      fishDefaultRoomIndex: isBound ? -1 : 0,
      showLogoStatus: false,
      supportFullScreenStatus: false,
      levelStatus: false,
      version: { [SOURCE_ID]: BUILD_VERSION },
      versionTxt: BUILD_VERSION,
    };
    Object.assign(this.page, {
      gameSetting,
      getLineSetting: () => ({ apiPath: [] }),
      callLog: nothing,
      notifyMilestone: nothing,
      notifyStartLoading: nothing,
      notifyGameReady: nothing,
      notifyError: this.fail,
      closeGame: this.exit,
      notifyExit: this.exit,
    });
  }

  private script(path: string): Promise<void> {
    const { document } = this.page;
    const script = document.createElement('script');
    if (this.scripts.areModules) script.type = 'module';
    script.src = path;
    // The handlers are set before the element is added, so that neither outcome can be missed.
    const loaded = new Promise<void>((resolve, reject) => {
      script.onload = () => resolve();
      script.onerror = () => reject(new Error(`MIRROR_CORVO_SCRIPT_LOAD:${path}`));
    });
    document.body.append(script);
    return loaded;
  }

  // ── While it runs ──────────────────────────────────────────────────────────────────────────────────────────────

  private poll(): void {
    // Each step has its own attempt, so one that throws doesn't keep the others from running. The
    // aspect goes first, as follow asks it whether the game is still loading.
    this.attempt(() => this.aspect.poll());
    this.attempt(() => this.world.poll());
    this.attempt(() => this.follow());
  }

  private attempt(step: () => unknown): void {
    try {
      step();
    } catch (error) {
      this.fail(error);
    }
  }

  private follow(): void {
    const scene = this.page.cc?.director.getScene();
    if (!scene) return;
    const { debug } = this;
    // A scene without a name counts as well and is reported as 'original'.
    debug.scene = scene.name || 'original';
    // Posted once, with the first scene that is seen; the flag is set just after.
    if (!debug.ready) this.post({ type: 'mirrorCorvo.ready', sourceId: SOURCE_ID, scene: debug.scene });
    debug.ready = true;
    // Until then the client shows how the game loads, and the way out.
    if (this.isPlayable || this.aspect.isLoading) return;
    this.isPlayable = true;
    this.post({ type: 'mirrorCorvo.playable' });
  }

  stop(): void {
    stopMirrorCorvoInput(this.page);
  }

  dispose(): void {
    if (this.isDisposed) return;
    // First of all, so that a second call returns at once and a start still under way stops at its
    // next check. The port closes last, after everything that could still post.
    this.life.abort();
    clearInterval(this.timer);
    this.stop();
    this.forgetFocus();
    pauseMirrorPresentation(this.page);
    this.world.dispose();
    this.aspect.dispose();
    this.transport?.dispose();
    this.port?.close();
  }
}

/*
 * Runs the lobby renderer with the real engine inside a fake page. The constructor writes the
 * bundles into a map that the engine reads its files from, installs the renderer and connects to
 * it. After that, open sends the rooms and ticks frames until the page has answered, and the other
 * methods look up, press or read nodes of the current scene. Time passes only through frame, as
 * the page's timers run at once.
 */
import { vi } from 'vitest';
import { assets } from '../../../engine/index';
import * as cc from '../../../hosted/engine';
import { registerEngineClasses } from '../../../hosted/engine/classes';
import { hallRooms } from '../../../v2/client/keel/KeelCatalog';
import { catalogue } from '../../../v2/client/keel/testing/catalogue';
import { installVoskLobbyRenderer } from '../../../v2/client/vosk-lobby-renderer';
import type { VoskLobbyDiagnostics } from '../../../v2/client/vosk-lobby-renderer/LobbyPresentation';
import { walkLobby } from '../../../v2/client/vosk-lobby-renderer/tree';
import { FakeLoader } from '../../../v2/client/vosk-page/testing/FakeLoader';
import { HostedPage } from '../../../v2/client/vosk-page/testing/HostedPage';
import type { BundleWriter, FileContent } from '../../../v2/src/packages/write';
import type { HallRoom } from '../../../v2/src/records/hall';
import { VOSK_PRODUCTS, type VoskSourceId } from '../../../v2/src/vosk/products';

registerEngineClasses();
/**
 * Shared by all lobbies of a test run. Paths begin with the source's number, which keeps the
 * games' files apart.
 */
const files = new Map<string, FileContent>();
assets.source = {
  bytes: async (url) => {
    const content = files.get(url);
    if (content === undefined) throw new Error(`MISSING ${url}`);
    // Copies the bytes first, because a Buffer may be a view of a larger pool, and its buffer
    // would then hold foreign bytes too.
    return Uint8Array.from(Buffer.from(content)).buffer;
  },
};
// Nothing is drawn here.
cc.assetManager.downloader.register('.png', (_url, _options, done) => done(null, {}));

const MINUTE = 60_000;

/** The page of a lobby, with the real engine and as much art as the test gives it. The test runs the frames. */
export class LobbyOnScreen extends HostedPage {
  /** How long the page has waited for what, in milliseconds. */
  readonly waits: number[] = [];
  readonly pause = vi.fn();
  readonly dispose: () => void;

  constructor(
    readonly sourceId: VoskSourceId,
    bundles: readonly BundleWriter[],
  ) {
    const configs: Record<string, string> = {};
    for (const bundle of bundles) {
      const written = [...bundle.files()];
      // The first file of a bundle is published as its config, so each bundle needs at least one
      // file.
      configs[bundle.name] = `${sourceId}/${bundle.name}/${written[0]![0]}`;
      for (const [path, content] of written) files.set(`${sourceId}/${bundle.name}/${path}`, content);
    }
    // This function and the timer below use this, so neither may be called before super() has
    // returned.
    const game = { init: async () => cc.assetManager.publish(configs), run() {}, pause: () => this.pause() };
    const setTimeout = (done: () => void, ms: number) => {
      this.waits.push(ms);
      done();
    };
    super({ sourceIds: [sourceId] }, { System: new FakeLoader({ ...cc, game }), setTimeout });
    // Has to come before the connect message, which would otherwise find no listener.
    this.dispose = installVoskLobbyRenderer(this.window);
    this.connect({ data: { type: 'vosk.lobby.connect' } });
  }

  get rooms(): HallRoom[] {
    return hallRooms(catalogue(VOSK_PRODUCTS[this.sourceId]));
  }

  get diagnostics(): VoskLobbyDiagnostics | undefined {
    return (this.window as { __voskLobbyDiagnostics?: VoskLobbyDiagnostics }).__voskLobbyDiagnostics;
  }

  init(fields: object = {}): object {
    // The given fields come last, so a test can replace any of the usual ones, such as the rooms
    // or the source.
    return { type: 'vosk.lobby.init', protocol: 1, sourceId: this.sourceId, rooms: this.rooms, ...fields };
  }

  /** Has the page show its rooms, and gives what it says of itself, or of its failure. */
  async open(rooms: readonly HallRoom[] = this.rooms): Promise<object> {
    await this.send(this.init({ rooms }));
    await vi.waitFor(() => {
      // Nothing else moves the engine on, so each try ticks one frame.
      this.frame();
      // Throwing makes waitFor try again until a second message is there. This counts from the
      // page's start, so open suits a fresh lobby.
      if (this.told.length < 2) throw new Error('Nothing is heard of it.');
    }, MINUTE);
    // Sends nothing, but gives the page time to finish before its last message is read.
    await this.send();
    return this.told.at(-1)!;
  }

  frame(seconds = 0.05): void {
    cc.director.tick(seconds);
  }

  node(name: string): cc.Node {
    const all = walkLobby(cc.director.getScene() as never) as unknown as cc.Node[];
    // Takes the first node of that name, though several may share it, such as the texts on each
    // plate.
    const found = all.find((node) => node.name === name);
    if (!found) throw new Error(`There is no "${name}".`);
    return found;
  }

  /** Presses and releases a node, and waits until the page has told of it. */
  async press(name: string): Promise<void> {
    this.node(name).emit('touch-end');
    await this.send();
  }

  /** The texts below a node, from left to right. */
  texts(name: string): string {
    return this.node(name)
      .getComponentsInChildren(cc.Label)
      .filter(({ enabledInHierarchy }) => enabledInHierarchy)
      .toSorted((one, other) => one.node.position.x - other.node.position.x)
      .map(({ string }) => string)
      .join('');
  }

  override close(): void {
    // The renderer ends before the page that it was installed in is closed.
    this.dispose();
    super.close();
  }
}

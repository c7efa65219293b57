import { assets } from '../../../engine/index';
import { gameScripts, modules } from '../../../hosted/engine/module-loader';
import { FakeVoskTable } from '../../../v2/client/keel/vosk/testing/FakeVoskTable';
import type { PageMessage } from '../../../v2/client/vosk-tolmo-adapter/authority/PageRoom';
import { installVoskTolmoAdapter } from '../../../v2/client/vosk-tolmo-adapter/entry/install';
import type { PackagePage } from '../../../v2/client/vosk-tolmo-adapter/entry/page';
import { SPECS, type TolmoGame } from '../../../v2/client/vosk-tolmo-adapter/games';
import { BundleWriter, component, node, type FileContent } from '../../../v2/src/packages/write';
import type { VoskSourceId } from '../../../v2/src/vosk/products';
import { registerGames } from '../modules';

const SETTINGS = 'src/settings.0.json';

export const canvas = (script: string) => node('Canvas', { at: [960, 540], components: [component(script)] });

/** As little as a package may hold: what begins the game, and no art at all. */
export function barePackage(
  filled: Readonly<Record<string, (bundle: BundleWriter) => void>>,
): Map<string, FileContent> {
  const files = new Map<string, FileContent>();
  const bundles: Record<string, string> = {};
  for (const [name, fill] of Object.entries(filled)) {
    const bundle = new BundleWriter(name);
    fill(bundle);
    for (const [path, content] of bundle.files()) {
      bundles[name] ??= `remote/${name}/${path}`;
      files.set(`remote/${name}/${path}`, content);
    }
  }
  const launch = { launchScene: 'Launch' };
  return files.set(SETTINGS, JSON.stringify({ bundles, preload: ['main'], launch }));
}

/** What sets the games' pages apart. */
export interface HostedGame {
  readonly files: ReadonlyMap<string, FileContent>;
  register(): void;
  /** Puts the adapter into the page. Returns what ends it. */
  install(page: PackagePage): () => void;
}

function tolmoGame(sourceId: TolmoGame): HostedGame {
  const { bundle: own, root, main, scene: hasScene } = SPECS[sourceId];
  return {
    files: barePackage({
      main: (bundle) => bundle.scene('scene/Launch', [canvas('AppEntry')]),
      [own]: (bundle) => (hasScene ? bundle.scene(root, [canvas(main)]) : bundle.prefab(root, canvas(main))),
      [`${own}_Lang_cn`]: () => {},
      achievement(bundle) {
        const panel = node('achievementMod', { components: [component('AchievementManager')] });
        bundle.prefab('prefab/achievementMod', panel);
      },
    }),
    register: () => registerGames(sourceId),
    install: installVoskTolmoAdapter,
  };
}

/** A game in its page, with the real adapter around it and a room that the real projection tells of. */
export class HostedPage {
  readonly table: FakeVoskTable;
  /** What the page has told the client. */
  readonly told: PageMessage[] = [];
  readonly dispose: () => void;
  private readonly channel = new MessageChannel();

  constructor(sourceId: TolmoGame);
  constructor(sourceId: VoskSourceId, game: HostedGame, table: FakeVoskTable);
  constructor(
    sourceId: VoskSourceId,
    { files, register, install } = tolmoGame(sourceId as TolmoGame),
    table = new FakeVoskTable(sourceId),
  ) {
    this.table = table;
    gameScripts.push(async () => register());
    assets.source = {
      bytes: async (url) => {
        const content = files.get(url);
        if (content === undefined) throw new Error(`MISSING ${url}`);
        const bytes = typeof content === 'string' ? new TextEncoder().encode(content) : content;
        return bytes.slice().buffer as ArrayBuffer;
      },
    };
    const page = Object.assign(new EventTarget(), {
      innerWidth,
      innerHeight,
      devicePixelRatio,
      // What a test dispatches has no source.
      parent: null,
      location,
      document,
      System: modules,
      VOSK_LOCAL_PACKAGE: { sourceIds: [sourceId], settingsPath: SETTINGS },
    });
    this.dispose = install(page as unknown as PackagePage);
    const { port1, port2 } = this.channel;
    port1.onmessage = ({ data }) => this.told.push(data as PageMessage);
    const data = { type: 'vosk.bridge.connect', protocol: 1 };
    page.dispatchEvent(new MessageEvent('message', { data, origin: location.origin, ports: [port2] }));
  }

  enter(): void {
    this.channel.port1.postMessage(this.table.adapter.init(this.table.room.next()));
  }

  /** What the client tells the page besides the room's news. */
  say(message: PageMessage): void {
    this.channel.port1.postMessage(message);
  }

  /** Shows the page the room's next state. */
  play(after?: number): void {
    for (const { body } of this.table.receive(after)) this.channel.port1.postMessage(body);
  }

  /** What the page has said of one kind. */
  says(type: string): PageMessage[] {
    return this.told.filter((message) => message.type === type);
  }
}

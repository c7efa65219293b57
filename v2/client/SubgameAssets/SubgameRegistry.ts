import { fetchFile, openParcel, type FileRequest } from '../../../files/fetch-file';
import { fitsParcel, PARCEL } from '../../../files/parcel';
import { SharedReadings } from '../../../files/shared-readings';
import { codeOf } from '../../src/primitives';
import { familyOf } from '../../src/primitives/sources';
import { sha256 } from '../../src/primitives/sha256';
import { isPackMeta, type PymPackMeta } from '../pym/art/pack-meta';
import {
  isForAppAlone,
  isManifestOf,
  isReleaseIndex,
  pathOK,
  readFiles,
  readGames,
  type HostedPage,
  type SubgameFile,
  type SubgameRecord,
} from './records';
import { checkLoadSignal, isCancellation } from './waiting';

/** The games of this build's release, and where each can be played. */
export type PublishedGames = ReadonlyMap<number, 'here' | 'in-app'>;

/** A game's release, as its manifest tells of it. */
interface ListedSubgame {
  readonly record: SubgameRecord;
  readonly files: ReadonlyMap<string, SubgameFile>;
}

interface LoadedSubgame extends ListedSubgame {
  /** Contents of the verified JSON files by path. */
  readonly contents: ReadonlyMap<string, unknown>;
}

const REFUSAL = {
  download: '游戏资源下载失败，请重试',
  build: '游戏版本已更新，请返回大厅刷新后重试',
  index: '游戏资源清单不完整，请稍后重试',
  unpublished: '该游戏资源尚未发布，请稍后重试',
  inApp: '该游戏只在手机应用中开放，请先玩其他游戏。',
  digest: '游戏资源校验失败，请重试',
  identity: '游戏资源版本不一致，请重试',
  files: '游戏文件清单不完整',
  protocol: '游戏协议尚未准备好，请稍后重试',
  entry: '游戏入口校验失败，请重试',
  notLoaded: '请先加载所选游戏',
  path: '游戏资源路径无效',
  meta: '游戏资料尚未加载',
  reference: '游戏资源引用缺失',
} as const;

/** The files that a game can't do without: they are checked before it opens. */
function requiredFiles({ sourceId, entry }: SubgameRecord): string[] {
  const folder = `migration/marl/${sourceId}`;
  return [
    entry,
    ...(familyOf(sourceId) === 'marl' ? [`${folder}/protocol.json`] : []),
    ...(sourceId === 5009 ? [`${folder}/world-contract.json`] : []),
  ];
}

const parse = (bytes: Uint8Array): unknown => JSON.parse(new TextDecoder().decode(bytes));

function demand(condition: unknown, refusal: keyof typeof REFUSAL): asserts condition {
  if (!condition) throw new Error(REFUSAL[refusal]);
}

/**
 * The games whose release has been checked against the build that the page runs. Nothing of a game is opened before.
 */
export class SubgameRegistry {
  /** Hears of each of this build's files that hasn't come. */
  onMissing: () => void = () => {};
  private index: Map<number, SubgameRecord> | undefined;
  private readonly listed = new Map<number, ListedSubgame>();
  private readonly listing = new SharedReadings<ListedSubgame>();
  private readonly loaded = new Map<number, LoadedSubgame>();

  constructor(
    private readonly releaseId: () => string | undefined,
    private readonly fetch: typeof fetchFile = fetchFile,
  ) {}

  async published(): Promise<PublishedGames> {
    this.index ??= await this.readIndex();
    const games = Array.from(this.index.values());
    return new Map(games.map((record) => [record.sourceId, isForAppAlone(record) ? 'in-app' : 'here']));
  }

  /** Verifies the game's release; once that has succeeded it answers at once. */
  async prepare(sourceId: number, signal?: AbortSignal): Promise<SubgameRecord> {
    checkLoadSignal(signal);
    const known = this.loaded.get(sourceId);
    if (known) return known.record;
    const { record, files } = await this.list(sourceId, signal);
    const contents = new Map<string, unknown>();
    for (const path of requiredFiles(record)) {
      const bytes = await this.verify(record, files.get(path), signal);
      if (path.endsWith('.json')) contents.set(path, parse(bytes));
    }
    checkLoadSignal(signal);
    this.loaded.set(sourceId, { record, files, contents });
    return record;
  }

  /**
   * Addresses of what a hosted game's pages begin with, by the page that asks for it first, and their sizes. They can come
   * while the game is still being verified.
   */
  async pageFiles(
    sourceId: number,
    pages: readonly HostedPage[],
    signal?: AbortSignal,
  ): Promise<ReadonlyMap<string, number>> {
    const { files, record } = await this.list(sourceId, signal);
    const wanted = pages.flatMap((page) => [...files.values()].filter((file) => file.page === page));
    return new Map(wanted.map(({ path, bytes }) => [record.baseUrl + path, bytes]));
  }

  /** Address of a file of a loaded game, or of a directory where the path ends in "/". */
  url(sourceId: number, path: string): string {
    const { record } = this.game(sourceId);
    demand(pathOK(path.endsWith('/') ? path.slice(0, -1) : path), 'path');
    return record.baseUrl + path;
  }

  /** Whether a loaded game's release holds the file of an address. */
  holds(address: string): boolean {
    return Array.from(this.loaded.values()).some(
      ({ record: { baseUrl }, files }) => address.startsWith(baseUrl) && files.has(address.slice(baseUrl.length)),
    );
  }

  /** Names the loaded release: caches of what was made from it carry it in their keys. */
  cacheKey(sourceId: number): string {
    return `${sourceId}:${this.game(sourceId).record.version}`;
  }

  /** A second-family pack's manifest, its file names turned into addresses. */
  meta(sourceId: number): PymPackMeta {
    const { files, contents } = this.game(sourceId);
    const meta = contents.get(`dragon${sourceId}/meta.json`);
    demand(isPackMeta(meta), 'meta');
    const address = (path: string) => {
      demand(files.has(path), 'reference');
      return this.url(sourceId, path);
    };
    return {
      ...meta,
      resources: Object.fromEntries(Object.entries(meta.resources).map(([name, path]) => [name, address(path)])),
      sheets: meta.sheets.map((sheet) => ({ ...sheet, json: address(sheet.json), png: address(sheet.png) })),
    };
  }

  evidence() {
    const games = Array.from(this.loaded.values(), ({ record: { sourceId, version, baseUrl } }) => ({
      sourceId,
      version,
      baseUrl,
    }));
    return { indexLoaded: this.index !== undefined, games };
  }

  private game(sourceId: number): LoadedSubgame {
    const game = this.loaded.get(sourceId);
    demand(game, 'notLoaded');
    return game;
  }

  private async list(sourceId: number, signal?: AbortSignal): Promise<ListedSubgame> {
    return (
      this.listed.get(sourceId) ?? this.listing.join(`${sourceId}`, (life) => this.readList(sourceId, life), signal)
    );
  }

  private async readList(sourceId: number, signal: AbortSignal): Promise<ListedSubgame> {
    this.index ??= await this.readIndex(signal);
    const record = this.index.get(sourceId);
    demand(record, 'unpublished');
    demand(!isForAppAlone(record), 'inApp');
    const files = await this.readManifest(record, signal);
    // Hosted pages open theirs themselves.
    const home = `dragon${sourceId}/`;
    if (files.has(home + PARCEL)) openParcel(record.baseUrl + home);
    const list = { record, files };
    this.listed.set(sourceId, list);
    return list;
  }

  private async readIndex(signal?: AbortSignal): Promise<Map<number, SubgameRecord>> {
    const index = parse(await this.bytes('/subgames.json', { signal, cache: 'no-store' }));
    const build = this.releaseId();
    if (isReleaseIndex(index) && index.releaseId !== build) this.onMissing();
    demand(isReleaseIndex(index) && build && index.releaseId === build, 'build');
    const games = readGames(index.games);
    demand(games, 'index');
    return games;
  }

  private async readManifest(record: SubgameRecord, signal?: AbortSignal): Promise<Map<string, SubgameFile>> {
    const isWhole = (bytes: Uint8Array) => sha256(bytes) === record.manifestSha256;
    const manifest = parse(await this.bytes(record.manifestUrl, { signal, isWhole }, 'digest'));
    demand(isManifestOf(record, manifest), 'identity');
    const files = readFiles(manifest.files);
    demand(files, 'files');
    return files;
  }

  private async verify(record: SubgameRecord, file?: SubgameFile, signal?: AbortSignal): Promise<Uint8Array> {
    demand(file, 'protocol');
    const isWhole = (bytes: Uint8Array) => bytes.length === file.bytes && sha256(bytes) === file.sha256;
    return this.bytes(
      record.baseUrl + file.path,
      { signal, isWhole, isSingle: !fitsParcel(file.path, file.bytes) },
      'entry',
    );
  }

  private async bytes(url: string, request: FileRequest, broken?: keyof typeof REFUSAL): Promise<Uint8Array> {
    try {
      const bytes = await this.fetch(url, request);
      checkLoadSignal(request.signal);
      return bytes;
    } catch (error) {
      checkLoadSignal(request.signal);
      if (isCancellation(error)) throw error;
      if (broken && codeOf(error) === 'FILE_BROKEN') throw new Error(REFUSAL[broken], { cause: error });
      this.onMissing();
      throw new Error(REFUSAL.download, { cause: error });
    }
  }
}

import { fateOf } from '../../../../files/file-fate';
import { Assets, assets, type Texture } from '../../../../engine/index';
import { fieldsOf } from '../../../src/packages/model/records';
import { fail, isInteger } from '../../../src/primitives';
import { isRoomPicture } from '../../files/package-parts';
import { Losses } from './Losses';
import { gamePackages } from './packages';
import { readOnce } from './read-once';

/** So few that whatever else the player wants is hardly held up. */
const AT_ONCE = 6;
/** Smaller pictures, such as the names of weapons, take the line no time worth waiting for. */
const SMALL_PIXELS = 256 * 256;
/** A show waits no longer for its pictures. */
const MOST_PATIENCE_MS = 8000;

const pause = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));

type Size = readonly [width: number, height: number];

/** Those that something needs. */
export interface LatePictures {
  /** None is still to come. */
  areHere(): boolean;
  /** Fetches them at once. The line may lose some all the same. */
  bring(): Promise<void>;
}

/**
 * The files of one game's package. Documents and pictures are read once and kept until it is disposed of. A package may
 * list pictures that can wait, with their sizes: they can be drawn at once, show nothing yet, and come after `bringLate`.
 */
export class PackageFiles {
  private readonly pictures = new Assets();
  private readonly loaded = new Set<string>();
  private readonly documents = new Map<string, Promise<unknown>>();
  /** Late pictures that somebody has asked for and that aren't there yet. */
  private readonly missing = new Set<string>();
  /** What is asked for by each `ahead` that reads now. */
  private readonly shows = new Set<Set<string>>();
  private readonly losses = new Losses();
  private isBringing = false;
  private isPlaying = false;
  private isClosed = false;

  private constructor(
    readonly game: number,
    /** All paths, in the package's own order. */
    readonly paths: readonly string[],
    /** In the order in which players may need them. */
    private readonly late: ReadonlyMap<string, Size>,
    /** The pictures that the rooms begin with. */
    private readonly first: readonly string[],
  ) {
    this.pictures.source = { bytes: (url, signal) => assets.source.bytes(url, signal) };
  }

  static async open(game: number): Promise<PackageFiles> {
    const packages = gamePackages();
    const paths = await packages.files(game);
    const list = `late/${game}.json`;
    if (!paths.includes(list)) return new PackageFiles(game, paths, new Map(), []);
    const late = new Map(Object.entries(fieldsOf(JSON.parse(await packages.text(game, list)))));
    const sizes = Array.from(late).filter((row): row is [string, Size] => isSize(row[1]));
    const first = paths.filter((path) => isRoomPicture(path) && !late.has(path));
    return new PackageFiles(game, paths, new Map(sizes), first);
  }

  url(path: string): string {
    return gamePackages().url(this.game, path);
  }

  /**
   * Reads art that is kept. A room can do without much, but what the line has lost isn't missing: this fails then, and the next
   * one who reads asks for it again.
   */
  lossless<Art>(read: () => Promise<Art>): Promise<Art> {
    return this.losses.forbid(read);
  }

  text(path: string): Promise<string> {
    return this.losses.watch(gamePackages().text(this.game, path));
  }

  json(path: string): Promise<unknown> {
    return readOnce(this.documents, path, async () => JSON.parse(await this.text(path)));
  }

  async bytes(path: string): Promise<Uint8Array> {
    return new Uint8Array(await this.losses.watch(assets.source.bytes(this.url(path))));
  }

  texture(path: string): Promise<Texture> {
    return this.losses.watch(this.picture(path));
  }

  private async picture(path: string): Promise<Texture> {
    // Nobody would free it.
    if (this.isClosed) return fail('PACKAGE_CLOSED');
    const url = this.url(path);
    this.loaded.add(url);
    const size = this.late.get(path);
    for (const show of this.shows) show.add(path);
    if (size && !this.pictures.texture(url)) {
      this.pictures.expect(url, ...size);
      this.missing.add(path);
      if (this.isPlaying) void this.bringLate(true);
    }
    const [fault] = size ? [] : await this.pictures.load([{ url, kind: 'image' }]);
    if (fault) throw fault.cause;
    return this.pictures.texture(url) ?? fail('PACKAGE_CLOSED');
  }

  /**
   * Brings what the rooms begin with, and tells how much of it is there. Only a package that lists what can wait says what
   * that is.
   */
  async bringFirst(told: (share: number) => void = () => {}): Promise<void> {
    const left = [...this.first];
    let done = 0;
    const bringNext = async (): Promise<void> => {
      for (let path = left.shift(); path && !this.isClosed; path = left.shift()) {
        this.loaded.add(this.url(path));
        await this.bring(path);
        told(++done / this.first.length);
      }
    };
    await Promise.all(Array.from({ length: AT_ONCE }, bringNext));
  }

  /** Reads what a show needs whose time runs from its beginning: its late pictures come at once, and are waited for. */
  async whole<Type>(read: () => Promise<Type>): Promise<Type> {
    const [ready, pictures] = await this.ahead(read);
    await Promise.race([pictures.bring(), pause(MOST_PATIENCE_MS)]);
    return ready;
  }

  /** Reads what will be shown later, and what brings its late pictures then. */
  async ahead<Type>(read: () => Promise<Type>): Promise<readonly [Type, LatePictures]> {
    const asked = new Set<string>();
    this.shows.add(asked);
    const ready = await read().finally(() => this.shows.delete(asked));
    const late = () => [...asked].filter((path) => this.missing.has(path));
    const bring = async () => void (await Promise.all(late().map((path) => this.bring(path))));
    return [ready, { areHere: () => late().length === 0, bring }];
  }

  private async bring(path: string): Promise<void> {
    const [fault] = await this.pictures.load([{ url: this.url(path), kind: 'image' }]);
    // What the server refuses is told at once, and never comes. What the line has lost may.
    if (!fault || fateOf(fault.cause) !== 'FILE_LOST') this.missing.delete(path);
  }

  /**
   * Brings the late pictures that have been asked for, the small ones at once and the others one after the other: what is
   * missing before the player's eyes first. In play also those that will be asked for.
   */
  async bringLate(isPlaying = false): Promise<void> {
    this.isPlaying = isPlaying;
    const small = [...this.missing].filter((path) => isSmall(this.late.get(path)!));
    const coming = small.map((path) => this.bring(path));
    if (this.isBringing) return;
    this.isBringing = true;
    const asked = new Set(this.missing);
    const tried = new Set(small);
    const isWanted = (path: string) =>
      this.missing.has(path) && !tried.has(path) && (this.isPlaying || asked.has(path));
    while (!this.isClosed) {
      const paths = new Map([...this.late.keys()].filter(isWanted).map((path) => [this.url(path), path]));
      const path = paths.get(this.pictures.mostMissed([...paths.keys()]) ?? '');
      if (!path) break;
      tried.add(path);
      await this.bring(path);
    }
    this.isBringing = false;
    await Promise.all(coming);
  }

  dispose(): void {
    this.isClosed = true;
    for (const url of this.loaded) this.pictures.release(url);
  }
}

const isSmall = ([width, height]: Size): boolean => width * height <= SMALL_PIXELS;

const isSize = (size: unknown): size is Size =>
  Array.isArray(size) && size.length === 2 && size.every((side) => isInteger(side, 1));

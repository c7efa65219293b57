import { fateOf } from '../../../files/file-fate';
import { expandId, ownerId } from '../../../v2/src/packages';
import { BitmapFont } from '../draw/fonts';
import { SkeletonAsset } from '../skeleton/skeleton-asset';
import { ImageAsset, type Asset } from './asset';
import { READERS, readOther, type Reading } from './readers';
import type { AssetPlace, Bundle } from './bundle';

interface Entry extends Reading {
  linked: boolean;
  finished?: Promise<unknown>;
}

/**
 * What becomes of an asset whose pictures don't come: it has failed if none of them does ("needed"), it shows them as soon as
 * they come ("wanted"), or nobody waits for them before `finishLate` ("late").
 */
export type Pictures = 'needed' | 'wanted' | 'late';

/** Every asset of all bundles by id, each made once. */
export class AssetStore {
  private readonly entries = new Map<string, Promise<Entry>>();
  private readonly made = new Map<string, Asset>();
  private readonly loaded = new Set<string>();
  private readonly late = new Set<Entry>();
  private isTimeForLate = false;
  private isFinishing = false;

  constructor(private readonly bundles: () => Iterable<Bundle>) {}

  get(id: string): Asset | undefined {
    const key = keyOf(id);
    return this.loaded.has(key) ? this.made.get(key) : undefined;
  }

  /**
   * Loads an asset with all that it needs. Assets may need each other in a ring, so they are all made before any is told of
   * the others. One that it needs and that is broken is reported, and costs no more than itself. What the line has lost isn't
   * broken: then this fails, and may be asked for again.
   */
  async load(id: string, pictures: Pictures = 'wanted'): Promise<Asset> {
    const wanted = keyOf(id);
    const needed = await this.gather(wanted);
    for (const [key, entry] of needed) {
      if (entry.linked) continue;
      try {
        entry.link?.((each) => this.made.get(keyOf(each)));
        entry.linked = true;
      } catch (error) {
        if (key === wanted) throw error;
        reportError(error);
      }
    }
    const complete = async (key: string, entry: Entry): Promise<void> => {
      if (pictures === 'late' && entry.asset instanceof ImageAsset) this.late.add(entry);
      // These take their measures from their pictures.
      else if (pictures === 'late' && (entry.asset instanceof BitmapFont || entry.asset instanceof SkeletonAsset))
        await this.load(key);
      else await finish(entry);
      this.loaded.add(key);
    };
    const lost: unknown[] = [];
    const orLater = async (key: string, entry: Entry): Promise<void> => {
      try {
        await complete(key, entry);
      } catch (error) {
        if (!(entry.asset instanceof ImageAsset)) return reportBroken(error);
        missed(entry, error);
        lost.push(error);
      }
    };
    await Promise.all(Array.from(needed, ([key, entry]) => (key === wanted ? complete : orLater)(key, entry)));
    const images = [...needed.values()].filter(({ asset }) => asset instanceof ImageAsset);
    if (pictures === 'needed' && lost.length > 0 && lost.length === images.length) throw lost[0];
    if (this.isTimeForLate) void this.finishLate();
    return this.made.get(wanted)!;
  }

  /**
   * From now on late pictures come, one after another, those first that a node should be showing.
   */
  async finishLate(): Promise<void> {
    this.isTimeForLate = true;
    if (this.isFinishing) return;
    this.isFinishing = true;
    while (this.late.size > 0) {
      const entries = [...this.late];
      const entry = entries.find(({ asset }) => (asset as ImageAsset).waiting.size > 0) ?? entries[0]!;
      this.late.delete(entry);
      await finish(entry)?.catch((error: unknown) => missed(entry, error));
    }
    this.isFinishing = false;
  }

  /** Where the files lie that an asset is loaded with. Sounds have none: they come when they are played. */
  async filesOf(id: string): Promise<string[]> {
    const keys = [...(await this.gather(keyOf(id))).keys()];
    return keys.flatMap((key) => {
      const { bundle, index } = this.find(key)!;
      const isFetched = bundle.hasNativeFile(index) && bundle.index.typeAt(index) !== 'cc.AudioClip';
      return isFetched ? bundle.nativeUrl(index) : [];
    });
  }

  /** An asset and all that it needs, by their ids. */
  private async gather(wanted: string): Promise<Map<string, Entry>> {
    const needed = new Map<string, Entry>();
    const begun = new Set<string>();
    const gather = async (key: string): Promise<void> => {
      if (begun.has(key)) return;
      begun.add(key);
      const entry = await this.begin(key);
      needed.set(key, entry);
      await Promise.all(entry.needs.map((each) => gather(keyOf(each)).catch(reportBroken)));
    };
    await gather(wanted);
    return needed;
  }

  private begin(key: string): Promise<Entry> {
    let entry = this.entries.get(key);
    if (!entry) {
      this.entries.set(key, (entry = this.read(key)));
      // May be asked for again.
      entry.catch(() => this.entries.delete(key));
    }
    return entry;
  }

  find(id: string): AssetPlace | undefined {
    for (const bundle of this.bundles()) {
      const index = bundle.index.indexOf(id);
      if (index !== undefined) return { bundle, index };
    }
    return undefined;
  }

  private async read(key: string): Promise<Entry> {
    const place = this.find(key);
    if (!place) throw new Error(`HOSTED_ASSET: ${key}`);
    const { bundle, index } = place;
    const path = bundle.index.pathAt(index) ?? '';
    const read = READERS[bundle.index.typeAt(index) ?? ''] ?? readOther;
    const reading = await read(bundle, index);
    reading.asset.uuid = key;
    reading.asset.name = path.slice(path.lastIndexOf('/') + 1);
    this.made.set(key, reading.asset);
    return { ...reading, linked: false };
  }
}

const RETRY_MS = 5000;

const reported = new Set<string>();

/** A missing picture costs nothing but itself, so it is no error of the page, which may take those for its game's end. */
function reportPicture(error: unknown): void {
  const text = String(error);
  if (reported.has(text)) return;
  reported.add(text);
  console.warn(text);
}

/** What shows a picture that the line has lost waits for it. */
function missed(entry: Entry, error: unknown): void {
  reportPicture(error);
  if (fateOf(error) !== 'FILE_LOST') return;
  setTimeout(() => void finish(entry)?.catch((again: unknown) => missed(entry, again)), RETRY_MS);
}

function reportBroken(error: unknown): void {
  if (fateOf(error) === 'FILE_LOST') throw error;
  reportError(error);
}

function finish(entry: Entry): Promise<unknown> | undefined {
  if (!entry.finish) return undefined;
  return (entry.finished ??= entry.finish().catch((error: unknown) => {
    entry.finished = undefined;
    throw error;
  }));
}

/** Textures are parts of their images. */
const keyOf = (id: string) => ownerId(expandId(id));

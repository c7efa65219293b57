import { cconDocument, expandId, type Dependency } from '../../../src/packages';
import type { AssetDocument, OriginalAssetRef } from '../../../src/packages/model/asset-source';
import { fieldsOf, list } from '../../../src/packages/model/records';
import type { PackageArt } from './PackageArt';
import { readOnce } from './read-once';

/** Prefabs in prefabs, and so on. */
const DEEPEST = 3;
/** Fields by which prefabs name their materials, and other prefabs. */
const NEEDED = new Set<string | undefined>(['asset', 'value', '_cpuMaterial', '_gpuMaterial']);
const CLIP = 'cc.AnimationClip';

/** What assets are, as far as they have been read: bundles list only what scripts ask for. */
export class LearnedAssets {
  private readonly classes = new Map<string, string>();
  /** What clips call themselves: models ask for them by name. */
  private readonly clipNames = new Map<string, string>();
  private readonly clipsRead = new Map<string, Promise<void>>();

  constructor(private readonly art: PackageArt) {}

  classOf(id: string): string | undefined {
    return this.classes.get(expandId(id));
  }

  clipName(id: string): string | undefined {
    return this.clipNames.get(expandId(id));
  }

  learn(document: AssetDocument): void {
    const main = document.fields(document.instances[0]);
    if (main) this.classes.set(document.id, main.kind);
  }

  /** Reads what a model needs; `isKnown` leaves out clips about which the bundles say enough. */
  async readModel(ref: OriginalAssetRef, isKnown: (id: string) => boolean): Promise<void> {
    const { art } = this;
    const { bundle } = ref;
    const scanned = new Set<string>();
    const scan = async (prefab: AssetDocument, depth: number): Promise<void> => {
      if (depth > DEEPEST || scanned.has(prefab.id)) return;
      scanned.add(prefab.id);
      await Promise.all(prefab.dependencies.map((each) => read(each, depth)));
    };
    const read = async ({ uuid, field }: Dependency, depth: number): Promise<void> => {
      const clip = uuid && art.animationFile(uuid, bundle);
      if (clip) return isKnown(uuid) ? undefined : this.readClip(uuid, clip);
      if (!art.isHeld(uuid) || !(typeof field === 'number' || NEEDED.has(field))) return;
      const reading = art.read(uuid, bundle);
      // What isn't a part of the model itself may be missing.
      const document = await (field === 'asset' ? reading : reading.catch(() => undefined));
      if (document && art.hasAsset(uuid, 'cc.Prefab')) await scan(document, depth + 1);
    };
    await scan(await art.read(art.namedAsset(ref, 'cc.Prefab'), bundle), 0);
  }

  /** A broken one costs the model no more than itself. */
  private async readClip(id: string, file: string): Promise<void> {
    const { art } = this;
    const reading = readOnce(this.clipsRead, file, async () => {
      const { __type__: type, _name: name } = fieldsOf(list(cconDocument(await art.binary(file), art.codes.prefix))[0]);
      if (type !== CLIP || typeof name !== 'string') return;
      this.classes.set(expandId(id), CLIP);
      this.clipNames.set(expandId(id), name);
    });
    await art.optional(`clip ${id}`, reading);
  }
}

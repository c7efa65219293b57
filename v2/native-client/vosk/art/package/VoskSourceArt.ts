import { freeSurfaceTexture, surfaceTexture, type Texture } from '../../../../../engine/index';
import { cconDocument, expandId, type Dependency } from '../../../../src/packages';
import type { AssetDocument, OriginalAssetRef } from '../../../../src/packages/model';
import { fieldsOf, list } from '../../../../src/packages/model/records';
import type { VoskSourceId } from '../../../../src/vosk/products';
import { openPackage } from '../../../kit/package/packages';
import { PackageArt, type PackageCodes } from '../../../kit/package/PackageArt';
import { PackageFiles } from '../../../kit/package/PackageFiles';
import { readOnce } from '../../../kit/package/read-once';
import type { AtlasRules } from '../../../kit/picture/frame-art';
import { bundleConfigs } from './game-bundles';

const CODES: PackageCodes = {
  prefix: 'VOSK_NATIVE',
  config: 'VOSK_NATIVE_BUNDLE_CONFIG',
  path: 'VOSK_NATIVE_MODEL_NAME: ',
  asset: 'VOSK_NATIVE_MODEL_ASSET: ',
  file: 'VOSK_NATIVE_ASSET_FILE: ',
  ambiguousFile: 'VOSK_NATIVE_AMBIGUOUS_FILE: ',
  ambiguousRecord: 'VOSK_NATIVE_AMBIGUOUS_IMPORT',
  format: 'VOSK_NATIVE_PACK_FORMAT: ',
  instances: 'VOSK_NATIVE_MODEL_INSTANCES',
  font: 'VOSK_BIG_COIN_FONT',
};

const ATLASES: Readonly<Record<number, AtlasRules>> = {
  38003: {
    inset: 0.5,
    authoredSizes: {
      '19e93d99-e4dd-430d-9d97-379b3ea0f990': [1022, 608],
      '5163787a-fcc8-4e85-8119-71c61b64b8ac': [1905, 1822],
    },
  },
};

/** Prefabs in prefabs, and so on. */
const DEEPEST = 3;
/** Fields by which prefabs name their materials, and other prefabs. */
const NEEDED = new Set<string | undefined>(['asset', 'value', '_cpuMaterial', '_gpuMaterial']);
const CLIP = 'cc.AnimationClip';

/** The art in a first-family game's package. */
export class VoskSourceArt extends PackageArt {
  /** The game as it is installed now: the same reader for all who show it. */
  static open(sourceId: number): Promise<VoskSourceArt> {
    return openPackage(sourceId, async () => {
      const files = await PackageFiles.open(sourceId);
      const bundles = await PackageArt.readBundles(files, bundleConfigs(sourceId, files.paths), CODES.config);
      return new VoskSourceArt(files, bundles, { codes: CODES, atlas: ATLASES[sourceId] });
    });
  }

  private readonly surfaces = new Map<string, Promise<Texture>>();
  /** Classes of assets by id, as far as they have been read: bundles list only some of what they hold. */
  private readonly classes = new Map<string, string>();
  /** What clips call themselves, by their ids: models ask for them by name. */
  private readonly clipNames = new Map<string, string>();
  private readonly clipsRead = new Map<string, Promise<void>>();

  /** No other package opens. */
  override get sourceId(): VoskSourceId {
    return super.sourceId as VoskSourceId;
  }

  override async read(id: string, preferred?: string): Promise<AssetDocument> {
    const document = await super.read(id, preferred);
    const main = document.fields(document.instances[0]);
    if (main) this.classes.set(document.id, main.kind);
    return document;
  }

  /** Reads what a model needs, so that the reader of models can ask what each of it is, and clips by their names. */
  async prepareMesh(ref: OriginalAssetRef): Promise<void> {
    const { bundle } = ref;
    const scanned = new Set<string>();
    const scan = async (prefab: AssetDocument, depth: number): Promise<void> => {
      if (depth > DEEPEST || scanned.has(prefab.id)) return;
      scanned.add(prefab.id);
      await Promise.all(prefab.dependencies.map((each) => learn(each, depth)));
    };
    const learn = async ({ uuid, field }: Dependency, depth: number): Promise<void> => {
      const clip = uuid && this.animationFile(uuid, bundle);
      if (clip) return this.learnClip(uuid, clip);
      if (!this.isHeld(uuid) || !(typeof field === 'number' || NEEDED.has(field))) return;
      const reading = this.read(uuid, bundle);
      // What isn't a part of the model itself may be missing.
      const document = await (field === 'asset' ? reading : reading.catch(() => undefined));
      if (document && this.hasAsset(uuid, 'cc.Prefab')) await scan(document, depth + 1);
    };
    await scan(await this.read(this.namedAsset(ref, 'cc.Prefab'), bundle), 0);
  }

  /** A broken one costs the model no more than itself. */
  private async learnClip(id: string, file: string): Promise<void> {
    const reading = readOnce(this.clipsRead, file, async () => {
      const { __type__: type, _name: name } = fieldsOf(list(cconDocument(await this.binary(file), CODES.prefix))[0]);
      if (type !== CLIP || typeof name !== 'string') return;
      this.classes.set(expandId(id), CLIP);
      this.clipNames.set(expandId(id), name);
    });
    await this.optional(`clip ${id}`, reading);
  }

  override hasAsset(id: string, type: string): boolean {
    const known = this.classes.get(expandId(id));
    return known === undefined ? super.hasAsset(id, type) : known === type;
  }

  override assetName(id: string): string | undefined {
    return this.clipNames.get(expandId(id)) ?? super.assetName(id);
  }

  /** A picture for models that begins again at its edges. */
  surface(path: string): Promise<Texture> {
    return readOnce(this.surfaces, path, async () =>
      surfaceTexture((await this.binary(path)) as Uint8Array<ArrayBuffer>, { wrapU: 'repeat', wrapV: 'repeat' }),
    );
  }

  override dispose(): void {
    super.dispose();
    for (const surface of this.surfaces.values()) void surface.then(freeSurfaceTexture, () => {});
  }
}

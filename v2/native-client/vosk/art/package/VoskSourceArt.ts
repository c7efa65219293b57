/*
 * Opens the package of one game and serves its art by path or id. Opening goes from the list of
 * files to the bundle configurations, the game's own first, and from there to a reader; the
 * lookups themselves are inherited from PackageArt. Added here are repeating textures for models,
 * which are kept by path and freed with the reader.
 */
import { freeSurfaceTexture, surfaceTexture, type Texture } from '../../../../../engine/index';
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

/**
 * By source id. A game without an entry is opened with no atlas rules at all.
 */
const ATLASES: Readonly<Record<number, AtlasRules>> = {
  38003: {
    inset: 0.5,
    authoredSizes: {
      '19e93d99-e4dd-430d-9d97-379b3ea0f990': [1022, 608],
      '5163787a-fcc8-4e85-8119-71c61b64b8ac': [1905, 1822],
    },
  },
};

/** The art in a first-family game's package. */
export class VoskSourceArt extends PackageArt {
  /** The game as it is installed now: the same reader for all who show it. */
  static open(sourceId: number): Promise<VoskSourceArt> {
    // VoskRoomArt keeps its loaded art by this very object, so a new reader for each call would
    // read a room's art again. An id without a main folder fails in bundleConfigs.
    return openPackage(sourceId, async () => {
      const files = await PackageFiles.open(sourceId);
      const bundles = await PackageArt.readBundles(files, bundleConfigs(sourceId, files.paths), CODES.config);
      return new VoskSourceArt(files, bundles, { codes: CODES, atlas: ATLASES[sourceId] });
    });
  }

  /**
   * Holds promises, so that callers who ask while a picture is still loading share that one read.
   */
  private readonly surfaces = new Map<string, Promise<Texture>>();

  /** No other package opens. */
  override get sourceId(): VoskSourceId {
    return super.sourceId as VoskSourceId;
  }

  /** A picture for models that begins again at its edges. */
  surface(path: string): Promise<Texture> {
    return readOnce(this.surfaces, path, async () =>
      surfaceTexture((await this.binary(path)) as Uint8Array<ArrayBuffer>, { wrapU: 'repeat', wrapV: 'repeat' }),
    );
  }

  override dispose(): void {
    super.dispose();
    // A texture that is still loading is freed as soon as it arrives. A failed one has nothing to
    // free, and its rejection is swallowed here.
    for (const surface of this.surfaces.values()) void surface.then(freeSurfaceTexture, () => {});
  }
}

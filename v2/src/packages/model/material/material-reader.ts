import type { OriginalAssetSource } from '../asset-source';
import { once } from '../once';
import { pictureFile } from '../picture-file';
import type { Fields } from '../records';
import { readCoinSurface } from './coin-surface';
import { depthSurface } from './depth-surface';
import type { M7011MeshMaterial } from './mesh-material';
import { readM7011OriginalSurface, type M7011OriginalSurface } from './original-surface';
import { definesOf } from './properties';
import { readScroll, readTiling, readWave } from './wave-surface';

const PICTURES = new Set<unknown>(['mainTexture', 'albedoMap']);
/** The plain effect, whose third technique adds light. */
const UNLIT = 'a3zQCfCrBCDZJ4uf2rk5u8';
const ADDING = 2;

/** Reads each material and effect once; a failure stays with its id. */
export class MaterialReader {
  private readonly materials = new Map<string, Promise<M7011MeshMaterial | undefined>>();
  private readonly effects = new Map<string, Promise<Fields | undefined>>();

  /** With `wavesInColor` waves run also over what has colours of its own. */
  constructor(
    private readonly source: OriginalAssetSource,
    private readonly wavesInColor = false,
  ) {}

  /** Nothing for what is no material or has no picture. */
  async readMaterial(id: string, bundle?: string): Promise<M7011MeshMaterial | undefined> {
    return once(this.materials, id, async () =>
      (await this.isMaterial(id, bundle)) ? this.read(id, bundle) : undefined,
    );
  }

  /** Bundles needn't list what no script asks for: then the record says what it is. */
  private async isMaterial(id: string, bundle: string | undefined): Promise<boolean> {
    if (this.source.hasAsset(id, 'cc.Material')) return true;
    const asset = await this.source.read(id, bundle).catch(() => undefined);
    return asset?.fields(asset.instances[0])?.kind === 'cc.Material';
  }

  /** Nothing where the effect can't be read. */
  readEffect(id: string, bundle?: string): Promise<Fields | undefined> {
    return once(this.effects, id, async () => {
      const asset = await this.source.read(id, bundle).catch(() => undefined);
      return asset?.fields(asset.instances[0])?.data;
    });
  }

  /** Of all materials so far, which may still be on their way. */
  async originalSurfaces(): Promise<M7011OriginalSurface[]> {
    const materials = await Promise.all(this.materials.values());
    return materials.flatMap((material) => material?.originalSurface ?? []);
  }

  private async read(id: string, bundle: string | undefined): Promise<M7011MeshMaterial | undefined> {
    const { source } = this;
    const asset = await source.read(id, bundle);
    const picture = asset.dependencies.find(({ field }) => PICTURES.has(field))?.uuid;
    if (!picture) return undefined;
    const imageOf = (texture: string) => pictureFile(source, texture, bundle);
    const effectId = asset.dependencies.find(({ field }) => field === '_effectAsset')?.uuid;
    const effect = effectId ? await this.readEffect(effectId, bundle) : undefined;
    const material = asset.fields(asset.instances[0])?.data;
    return {
      image: await imageOf(picture),
      ...(material &&
        effect && {
          coinSurface: await readCoinSurface(asset, material, effect, imageOf),
          originalSurface: await readM7011OriginalSurface(source, asset, material, effect, bundle),
          surface: depthSurface(effect, material),
          scroll: readScroll(material, effect),
          tiling: readTiling(material),
          wave: await readWave(asset, material, effect, imageOf, this.wavesInColor),
        }),
      ...(effectId === UNLIT && material?._techIdx === ADDING && { blend: 'add' }),
      useVertexColors: !!material && definesOf(material).USE_VERTEX_COLOR === true,
    };
  }
}

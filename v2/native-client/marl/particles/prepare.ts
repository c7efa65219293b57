/*
 * Gathers a battle's particle art from its assets and hands it to the modules that draw it. Source
 * 5009 has its own coin spray, purse effect and scene height, while other sources take the common
 * path. The loaders share no state beyond the art passed in, so none has to wait for another.
 */
import type { SceneNode } from '../../../../engine/index';
import { COIN_SPRAY, WALLET_CLIP_5009, WALLET_SPRAY_5009 } from '../../../src/mirror-marl/art/coins';
import { fail, requireValue } from '../../../src/primitives';
import type { MarlVexaArt } from '../art/MarlVexaArt';
import { MarlVexaClip } from '../art/MarlVexaClip';
import { refOf } from '../package/rows';
import { readMarlAmbientEmitters } from './ambient';
import {
  mountMarl5009WalletArrival,
  readMarlCoinEmitter,
  type CoinArt,
  type MarlCoinParticles,
  type WalletArrival,
} from './coins';
import { prepareMarlDeathParticles, type DeathEmitters } from './deaths';

/** The spray of arriving coins; a game may have none. */
export async function coinParticles(art: MarlVexaArt): Promise<CoinArt | undefined> {
  const { assets, files } = art;
  // Here the spray is required and an unfit record fails, whereas below a missing file just means
  // that there is no spray.
  if (art.sourceId === 5009) {
    const { __type__: type, _native, texture } = await assets.record(WALLET_SPRAY_5009);
    const [picture, path] = [refOf(texture), assets.particleFile(WALLET_SPRAY_5009)];
    if (type !== 'cc.ParticleAsset' || _native !== '.plist' || picture === undefined || !path) {
      return fail('MARL5009_WALLET_PARTICLE_ASSET');
    }
    const [text, image] = await Promise.all([files.text(path), art.sourceTexture(picture)]);
    return { params: readMarlCoinEmitter(text, true), texture: image, wallet5009: true };
  }
  const numbers = assets.rawFile(COIN_SPRAY.numbers, 'cc.ParticleAsset');
  const picture = assets.rawFile(COIN_SPRAY.picture, 'cc.Texture2D');
  if (!numbers || !picture) return undefined;
  const [text, texture] = await Promise.all([files.text(numbers), art.texture(picture)]);
  return { params: readMarlCoinEmitter(text), texture };
}

/** Puts the effect of arriving coins on a purse's icon. */
export async function prepareWalletArrival5009(
  art: MarlVexaArt,
  particles: MarlCoinParticles | undefined,
): Promise<(icon: SceneNode) => WalletArrival> {
  requireValue(art.sourceId === 5009, 'MARL5009_WALLET_EFFECT_SOURCE');
  const clip = await art.loadClipRef(WALLET_CLIP_5009);
  // The clip is loaded once, but each icon gets its own MarlVexaClip, since mounting puts the
  // clip's node under that icon.
  return (icon) => mountMarl5009WalletArrival(icon, new MarlVexaClip(clip), particles);
}

export const deathParticles = (art: MarlVexaArt): Promise<DeathEmitters> =>
  prepareMarlDeathParticles({
    assets: art.assets,
    // The reader takes these functions out of their object before calling them, so they are
    // wrapped to keep the right receiver.
    texture: (ref) => art.sourceTexture(ref),
    text: (path) => art.files.text(path),
  });

export function ambientParticles(art: MarlVexaArt) {
  // The height from which y is turned downwards: a node at 100 lands at 980 in source 5009 and at
  // 620 elsewhere.
  const height = art.sourceId === 5009 ? 1080 : 720;
  return Promise.all(
    readMarlAmbientEmitters(art.battle, height).map(async (emitter) => ({
      ...emitter,
      texture: await art.sourceTexture(emitter.textureRef),
    })),
  );
}

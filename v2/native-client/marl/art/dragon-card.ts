/*
 * Searches the hall scene for an armature under the given names and loads its skeleton, atlas and
 * texture into a function that makes actors.
 */
import { fail } from '../../../src/primitives';
import { MarlDragonBones } from '../dragon-bones/MarlDragonBones';
import { MarlDragonBonesActor } from '../dragon-bones/MarlDragonBonesActor';
import { isNode, partsOf, refOf, type AssetRef } from '../package/rows';
import type { MarlVexaArt } from './MarlVexaArt';

export interface DragonCard {
  /** The animation that the hall's scene gives the card. */
  readonly animation: string;
  create(): MarlDragonBonesActor;
}

export type LoadedCard = () => MarlDragonBonesActor;

/** The armature of the first of the hall's nodes that has one. */
export async function prepareDragonBonesCard(
  art: MarlVexaArt,
  names: readonly string[],
  once: (key: string, begin: () => Promise<LoadedCard>) => Promise<LoadedCard>,
): Promise<DragonCard> {
  const rows = await art.hallScene();
  // Names are tried in the order given, then the nodes of that name, then their parts.
  for (const name of names) {
    for (const node of rows.filter(isNode).filter(({ _name }) => _name === name)) {
      for (const part of partsOf(rows, node, 'dragonBones.ArmatureDisplay')) {
        const [skeleton, atlas] = [refOf(part._N$dragonAsset), refOf(part._N$dragonAtlasAsset)];
        const { _animationName: animation } = part;
        // An incomplete part is passed over for the next one, and only a search without any result
        // fails. Once a part is chosen, an error in loading it isn't answered by trying another.
        if (skeleton === undefined || atlas === undefined || typeof animation !== 'string' || !animation) continue;
        // The animation isn't in the key: nodes with the same skeleton and atlas share one loaded
        // card, and each keeps its own animation.
        const create = await once(`${skeleton}|${atlas}`, () => loadCard(art, skeleton, atlas));
        return { animation, create };
      }
    }
  }
  return fail(`MARL_NATIVE_DRAGONBONES_CARD: ${names.join('/')}`);
}

async function loadCard(art: MarlVexaArt, skeletonRef: AssetRef, atlasRef: AssetRef): Promise<LoadedCard> {
  const [{ _dragonBonesJson: skeleton }, { _atlasJson: atlas, _texture }] = await Promise.all([
    art.assets.record(skeletonRef),
    art.assets.record(atlasRef),
  ]);
  const picture = refOf(_texture);
  if (typeof skeleton !== 'string' || typeof atlas !== 'string' || picture === undefined) {
    return fail(`MARL_NATIVE_DRAGONBONES_ASSET: ${atlasRef}`);
  }
  const file = art.assets.textureFile(picture) ?? fail(`MARL_NATIVE_DRAGONBONES_TEXTURE: ${picture}`);
  const card = MarlDragonBones.parse(skeleton, atlas);
  const texture = await art.texture(file);
  // Each call makes a new actor over the same parsed card and texture.
  return () => new MarlDragonBonesActor(card, texture);
}

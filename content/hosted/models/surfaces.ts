import { ModelWriter, type Data, type MeshPiece } from '../../../v2/src/packages/write';
import type { AssetRow } from '../bundle/rows';

/** How a surface lies over what is behind it, by the place of its technique in the effect. */
export const SURFACES = { solid: 0, clear: 1, light: 2, cloth: 3 } as const;

const over = { blend: true, blendSrc: 2, blendDst: 4, blendSrcAlpha: 1, blendDstAlpha: 4 };
const added = { blend: true, blendSrc: 2, blendDst: 1, blendSrcAlpha: 2, blendDstAlpha: 1 };
const see = (target: typeof over, cullMode: number) => ({
  depthStencilState: { depthTest: true, depthWrite: false },
  rasterizerState: { cullMode },
  blendState: { targets: [target] },
});
const [BOTH_SIDES, FRONT_ONLY] = [0, 2];

const WAYS: readonly Readonly<Record<string, Data>>[] = [
  {},
  see(over, FRONT_ONLY),
  see(added, BOTH_SIDES),
  see(over, BOTH_SIDES),
];

/** A picture without lights, in each of the ways of `SURFACES`. */
export const plainEffect = (path: string, id?: string): AssetRow => ({
  path,
  type: 'cc.EffectAsset',
  write: (writer) => new ModelWriter(writer).effect(path, { name: 'builtin-unlit', techniques: WAYS, id }),
});

/** One to four numbers that a program takes, as they are unless a material says otherwise. */
export const numbers = (...value: readonly number[]): Data => ({ type: 12 + value.length, value: [...value] });

/** The same ways for a fragment program, which finds the picture as `mainTexture`. */
export const programEffect = (
  path: string,
  name: string,
  program: string,
  properties: Readonly<Record<string, Data>>,
): AssetRow => ({
  path,
  type: 'cc.EffectAsset',
  write(writer) {
    const own = { program: name, properties: { mainTexture: { type: 28, value: 'white' }, ...properties } };
    const techniques = WAYS.map((way) => ({ ...way, ...own }));
    return new ModelWriter(writer).effect(path, { name, techniques, programs: { [name]: program } });
  },
});

/** A picture of the same path as a surface for meshes. */
export const surface = (picture: string, effect: string, kind: keyof typeof SURFACES): AssetRow => ({
  path: picture,
  type: 'cc.Material',
  write(writer, find) {
    const models = new ModelWriter(writer);
    const image = find('cc.ImageAsset', picture);
    const mainTexture = models.texture(`${picture}/texture`, image, { wrap: kind === 'solid' ? 'repeat' : 'clamp' });
    const options = { effect: find('cc.EffectAsset', effect), technique: SURFACES[kind], textures: { mainTexture } };
    return models.material(picture, options);
  },
});

/** A square of one unit that faces the player. */
export const SQUARE: MeshPiece = {
  points: [-0.5, -0.5, 0, 0.5, -0.5, 0, 0.5, 0.5, 0, -0.5, 0.5, 0],
  uvs: [0, 1, 1, 1, 1, 0, 0, 0],
  indices: [0, 1, 2, 0, 2, 3],
};

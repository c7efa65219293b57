/*
 * Writes a small prefab with one particle system on a child node, for a bundle that the caller
 * owns. Effect, texture, material and mesh go through one `ModelWriter`, each handing its link to
 * the next, and the renderer and the system are built around them. The link of the finished prefab
 * comes back.
 */
import {
  AssetObject,
  component,
  modelNode,
  ModelWriter,
  Packed,
  type AssetLink,
  type BundleWriter,
  type FieldValue,
  type MeshPiece,
} from '../../write';

const PARTICLES = 'db:/internal/effects/particles/builtin-particle';
const BLENDED = {
  rasterizerState: { cullMode: 0 },
  blendState: { targets: [{ blend: true, blendSrc: 2, blendDst: 4 }] },
};

const range = (fields: Record<string, FieldValue>) => new AssetObject('cc.CurveRange', fields);
const constant = (value: number) => range({ constant: value });

/** A curve that goes straight from key to key. */
export function spline(values: Readonly<Record<number, number>>): AssetObject {
  // Keys of a record come as text, and fractions such as 0.5 keep the order they were written in.
  // Sorting by number makes the times rise, and both lists below rely on that one order.
  const keys = Object.entries(values).sort(([one], [other]) => Number(one) - Number(other));
  return new AssetObject('cc.RealCurve', {
    _times: keys.map(([at]) => Number(at)),
    _values: keys.map(([, value]) => new AssetObject('cc.RealKeyframeValue', { value, interpolationMode: 0 })),
  });
}

export interface NetOptions {
  readonly mesh: MeshPiece;
  /** Red, green, blue and alpha; half of each leaves the picture as it is. */
  readonly tint?: number;
  /** Changes to the emitter. */
  readonly emitter?: Record<string, FieldValue>;
}

/** A net that shows the four tiles of its picture in one second while it fades. */
export function writeNet(bundle: BundleWriter, { mesh, tint = 0x80808080, emitter = {} }: NetOptions): AssetLink {
  const models = new ModelWriter(bundle);
  // The material below asks for technique 1, so the list has two entries, here the same.
  const effect = models.effect(PARTICLES, { name: 'builtin-particle', techniques: [BLENDED, BLENDED] });
  // One byte stands for the image, so nothing can decode it as a picture.
  const picture = models.texture('net/texture', bundle.image('net', new Uint8Array([1])));
  const material = models.material('Gun_Net_01', {
    effect,
    technique: 1,
    textures: { mainTexture: picture },
    values: { tintColor: new Packed([4, tint]) },
  });
  const renderer = component('cc.ParticleSystemRenderer', {
    renderMode: 4,
    mainTexture: picture,
    mesh: models.mesh('net/mesh', [mesh]),
    cpuMaterial: material,
  });
  const alphaKeys = [
    new AssetObject('cc.AlphaKey', { time: 0, alpha: 255 }),
    new AssetObject('cc.AlphaKey', { time: 1, alpha: 0 }),
  ];
  // One burst of one particle with speed 0 and a life of 1. `emitter` is spread last: a field
  // given there replaces the whole field here, so a new animation module must bring all its
  // settings.
  const system = new AssetObject('cc.ParticleSystem', {
    renderer,
    loop: false,
    bursts: [new AssetObject('cc.Burst', { count: constant(1) })],
    startSpeed: constant(0),
    startDelay: constant(0),
    startLifetime: constant(1),
    startSizeX: constant(10),
    _textureAnimationModule: new AssetObject('cc.TextureAnimationModule', {
      _enable: true,
      _numTilesX: 2,
      _numTilesY: 2,
      frameOverTime: range({ spline: spline({ 0: 0, 1: 1 }), multiplier: 1 }),
      startFrame: constant(0),
      cycleCount: 1,
    }),
    _colorOverLifetimeModule: new AssetObject('cc.ColorOvertimeModule', {
      color: new AssetObject('cc.GradientRange', { gradient: new AssetObject('cc.Gradient', { alphaKeys }) }),
    }),
    ...emitter,
  });
  return bundle.prefab(
    'net/Net',
    modelNode('Root', { children: [modelNode('Net', { at: [0, 1, 0], components: [system] })] }),
  );
}

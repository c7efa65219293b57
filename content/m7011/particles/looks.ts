/*
 * Draws the pictures that particles show and writes them, with their effects and materials, as
 * rows for a bundle. Many of the drawings are plain white, so one drawing can serve several
 * colours. Pictures and materials are written and found by paths made from their keys, which keeps
 * both ends in step as long as the same helpers are used. `looks` joins a picture, a material and
 * a colour into the part of a particle system that says what it looks like.
 */
import { MIRROR7011_EFFECTS } from '../../../v2/src/mirror7011/art';
import { ModelWriter, type AssetLink, type Data, type SolidParticles } from '../../../v2/src/packages/write';
import { glint } from '../../creatures/volume';
import { around, softRing } from '../../hosted/art/auras';
import { turningCoin } from '../../hosted/art/coins';
import type { Find } from '../../hosted/bundle/find';
import { skin, type AssetRow, type Row } from '../../hosted/bundle/rows';
import { fade, glow, linear, picture, radial, type Canvas, type Colour, type Pen } from '../../kit';

const SIDE = 128;
/**
 * The pen's origin moves to the middle, so painters work from 0, 0 with r as the distance to the
 * edge: 64 at the usual side, 128 for the rays. Nothing is drawn until the returned function is
 * called.
 */
const round =
  (paint: (pen: Pen, r: number) => void, side = SIDE) =>
  (): Canvas =>
    picture(side, side, (pen) => {
      pen.translate(side / 2, side / 2);
      paint(pen, side / 2);
    });

const trail = (): Canvas =>
  picture(128, 32, (pen) => {
    // The colour runs across the height alone: clear at 0 and 32, full white at 16. The streak
    // therefore looks the same all along its length.
    pen.fillStyle = linear(pen, 0, 0, 0, 32, ['#ffffff00', [0.5, '#ffffff'], '#ffffff00']);
    pen.fillRect(0, 0, 128, 32);
  });

/** What single particles show: white where a colour is laid over them. */
const PICTURES = {
  dot: round((pen, r) => glow(pen, 0, 0, r, '#ffffff')),
  star: round((pen, r) => {
    glow(pen, 0, 0, r * 0.7, '#ffffff', 0.7);
    glint(pen, 0, 0, r * 0.9);
  }),
  ring: round((pen, r) => softRing(pen, r * 0.8, r * 0.3, '#ffffff')),
  rays: round(
    (pen, r) =>
      around(pen, 14, 0, (i) => {
        // Long and short rays alternate. With r at 128 they reach 125.44 and 89.6. The count of 14
        // is even, so the alternation also holds where the circle closes.
        const far = r * (i % 2 ? 0.7 : 0.98);
        pen.fillStyle = linear(pen, 0, 0, 0, -far, ['#ffffff', '#ffffff00']);
        pen.beginPath();
        pen.moveTo(-r * 0.02, 0);
        pen.lineTo(-r * 0.07, -far);
        pen.lineTo(r * 0.07, -far);
        pen.lineTo(r * 0.02, 0);
        pen.fill();
      }),
    256,
  ),
  smoke: round((pen, r) => {
    around(pen, 7, r * 0.34, (i) => {
      pen.fillStyle = radial(pen, 0, 0, r * 0.5, ['#ffffff90', [0.6, '#ffffff40'], '#ffffff00']);
      // The square is larger than the puff, but past its last stop a gradient keeps that stop's
      // colour, here fully clear, so no edge shows.
      pen.fillRect(-r, -r, 2 * r, 2 * r);
      if (i % 2) glow(pen, 0, 0, r * 0.3, '#ffffff', 0.2);
    });
  }),
  bubble: round((pen, r) => {
    // The rim is brightest at 0.95 of a radius that is itself 0.9 of r: about 54.7 when r is 64.
    // It is clear again at 57.6, before the picture ends.
    pen.fillStyle = radial(pen, 0, 0, r * 0.9, ['#bff4ff10', [0.75, '#bff4ff30'], [0.95, '#e8fcffd0'], '#e8fcff00']);
    pen.fillRect(-r, -r, 2 * r, 2 * r);
    glow(pen, -r * 0.36, -r * 0.4, r * 0.24, '#ffffff');
  }),
  /** Six moments of a coin that turns, three in a row. */
  coins: (): Canvas =>
    picture(288, 192, (pen) => {
      const coin = turningCoin(42, '#ffc22e');
      // Cells are 96 by 96. Moment 4 lands in column 1 of row 1, at 96, 96, with a phase of 4/6.
      for (let i = 0; i < 6; i++) pen.drawImage(coin(i / 6), (i % 3) * 96, Math.floor(i / 3) * 96);
    }),
  /** Stretched along a way. */
  streak: trail,
} as const;

export type ParticlePicture = keyof typeof PICTURES;
export const particlePicture = (name: ParticlePicture): string => `texture/fx/${name}`;

/**
 * Depth is tested but not written: solid things in front hide a particle, while particles do not
 * cut holes in one another.
 */
const see = (blendSrc: number, blendDst: number, blendSrcAlpha: number, blendDstAlpha: number): Data => ({
  depthStencilState: { depthTest: true, depthWrite: false },
  rasterizerState: { cullMode: 0 },
  blendState: { targets: [{ blend: true, blendSrc, blendDst, blendSrcAlpha, blendDstAlpha }] },
});
const added = see(2, 1, 0, 1);
const over = see(2, 4, 1, 4);
/** The fourth has its colours multiplied by their alpha already. */
const TECHNIQUES = [added, over, added, see(1, 4, 1, 4), over];

/** What particles are drawn with, under the path by which readers know it. */
export const particleEffect = (path: string = MIRROR7011_EFFECTS.particles): AssetRow => ({
  path,
  type: 'cc.EffectAsset',
  write: (writer) =>
    new ModelWriter(writer).effect(path, { name: path.slice(path.lastIndexOf('/') + 1), techniques: TECHNIQUES }),
});

/** Readers know some materials by their names. */
const MATERIALS = {
  light: { technique: 0 },
  cloth: { technique: 1 },
  Scene_Bubble: { technique: 3 },
  shockwave_fx_7: { technique: 0 },
  Gun_Net_01: { technique: 1 },
  Gun_Net_02: { technique: 1 },
  'WFX_T_MF Side RIFLE1 A8': { technique: 0, trail: true },
} as const satisfies Record<string, { technique: number; trail?: boolean }>;

export type ParticleMaterial = keyof typeof MATERIALS;
export const particleMaterial = (find: Find, name: ParticleMaterial) => find('cc.Material', `material/fx/${name}`);

const STREAK = particlePicture('streak');

/** The pictures, effects and materials of all particles. Each bundle that has any gets its own. */
export const PARTICLE_ART: readonly Row[] = [
  ...Object.entries(PICTURES).map(([name, draw]) => skin(particlePicture(name as ParticlePicture), draw)),
  particleEffect(),
  particleEffect(MIRROR7011_EFFECTS.trails),
  ...Object.entries(MATERIALS).map(([name, { technique, ...more }]): AssetRow => ({
    path: `material/fx/${name}`,
    type: 'cc.Material',
    write(writer, find, path) {
      const models = new ModelWriter(writer);
      // The key's presence decides, not its value. Such a material takes the trails' effect and
      // carries the streak as its texture.
      const isTrail = 'trail' in more;
      const link = find('cc.EffectAsset', isTrail ? MIRROR7011_EFFECTS.trails : MIRROR7011_EFFECTS.particles);
      // Particles have pictures of their own; trails take the material's.
      const textures: Record<string, AssetLink> = isTrail
        ? { mainTexture: models.texture(`${STREAK}/texture`, find('cc.ImageAsset', STREAK)) }
        : {};
      // `technique` is a place in TECHNIQUES, counted from 0, so the 3 of Scene_Bubble picks the
      // fourth. Both effects hold the same list, so a number means the same in either.
      return models.material(path, { name, technique, effect: link, textures });
    },
  })),
];

/** What a set of particles looks like: the rest says how they live. */
export const looks = (find: Find, shown: ParticlePicture, colour: Colour, material: ParticleMaterial = 'light') => ({
  picture: find('cc.ImageAsset', particlePicture(shown)),
  material: particleMaterial(find, material),
  colour,
});

/** Small lights that come and go where they are. */
export const sparkle = (
  find: Find,
  colour: Colour,
): Pick<SolidParticles, 'picture' | 'material' | 'colour' | 'grows' | 'fades'> => ({
  ...looks(find, 'dot', colour),
  grows: { 0: 0.3, 0.5: 1, 1: 0.2 },
  fades: { 0: '#ffffff00', 0.3: '#ffffff', 0.7: '#ffffff', 1: '#ffffff00' },
});

export const gone = { 0: '#ffffff', 0.6: fade('#ffffff', 0.9), 1: '#ffffff00' } as const;

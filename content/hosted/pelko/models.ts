/*
 * Builds the fish that have depth, along with the surfaces and particles they use. Most are one
 * side view that `swimmingBody` turns into a body, with joints bent by a sway for each clip. The
 * dragon goes the same way with a longer spine, his own winding and sprays of coins; the bomb is a
 * ball wrapped in a drawn picture. Rows refer to each other by path and asset type, so one path
 * can stand for both a picture and its material. `MODELS` gathers them all, and `drawBomb` is
 * shared with the popup.
 */
import { MIRROR7011_EFFECTS } from '../../../v2/src/mirror7011/art';
import { PELKO_BOSS_CLIPS } from '../../../v2/src/vosk/boss/boss-clock';
import { color, component, modelNode, ModelWriter, moves, solidParticles, vec2 } from '../../../v2/src/packages/write';
import { PELKO_BOMB, PELKO_BOSS, PELKO_FISH } from '../../../v2/src/vosk/pelko-art/fish';
import { PELKO_IDS } from '../../../v2/src/vosk/pelko-art/ids';
import { VOSK_SPECIES } from '../../../v2/src/vosk/species';
import { apart, glow, linear, picture, radial, random, type Canvas, type Pen } from '../../kit';
import { particleEffect } from '../../m7011/particles/looks';
import { sunburst } from '../art/big-win';
import { turningCoin } from '../art/coins';
import { drawSwimmer, swimmer } from '../art/swimmer';
import { skin, type AssetRow, type Row } from '../bundle/rows';
import { ballOf } from '../models/ball';
import { trimmed } from '../models/hull';
import { straightDragon } from './dragon';
import { plainEffect, surface } from '../models/surfaces';
import { beat, swimmingBody, type BodyClip, type Sway } from '../models/swimming-body';

/** The effect of all surfaces. */
export const PLAIN = 'effect/plain';
/** Six moments of a coin that turns. */
export const COINS = 'texture/particle/coins';
const STAR = 'texture/particle/star';
const RAYS = 'texture/particle/rays';
/** Dots for each unit: models are seen from near as they turn. */
const FINE = 1.3;
/**
 * Where the joints sit along the body, as shares of it. The beats below take their number of
 * joints from this list, so a joint can be added here alone.
 */
const SPINE = [0.74, 0.56, 0.42, 0.28, 0.16, 0.06];
const lengthOf = (radius: number) => radius * 2.1 + 18;

/**
 * The canvas is twice the length each way, with the fish in its middle, so that fins may reach
 * beyond the length; `trimmed` then cuts off the empty border. A length of 144 starts on a canvas
 * of about 374 × 374.
 */
const drawn = (name: string, length: number): Canvas =>
  trimmed(
    picture(length * 2 * FINE, length * 2 * FINE, (pen) => {
      pen.translate(length * FINE, length * FINE);
      drawSwimmer(pen, swimmer(name, length, { scale: FINE }), 0);
    }),
  );

/** Stars that a precious fish leaves behind. */
const STARS: Readonly<Record<number, readonly [name: string, radius: number]>> = {
  16: ['stingray_star', 120],
  17: ['goldseaturtle_star', 130],
};

/**
 * Clips of the halos, by fish type. A type that is missing here has no halo; 17 stands in both
 * tables and has a halo as well as stars.
 */
const LIGHTS: Readonly<Record<number, string>> = { 17: PELKO_IDS.narwhalLight, 19: PELKO_IDS.goldenSharkLight };

/**
 * The dragon and the bomb are built separately below. Fish without clips are left to the flat
 * rows.
 */
const swims = PELKO_FISH.filter(({ type, clips }) => clips && type !== PELKO_BOSS && type !== PELKO_BOMB);

/**
 * The picture is drawn `FINE` times too large, so the body is scaled back by that and by the
 * fish's own scale: with a scale of 2 this is 1 / 1.3 / 2, about 0.38. The size of the halo is
 * divided by the fish's scale too.
 */
const bodies = swims.flatMap(({ type, prefab, clips, scale }): Row[] => {
  const { name, radius } = VOSK_SPECIES[38003][type]!;
  const stars = STARS[type];
  // The filter above has made sure that there are clips, which the type does not show. Their order
  // counts: the first is for swimming, the second for being hurt.
  const [swim, hurt] = clips as [string, string];
  return swimmingBody({
    path: prefab,
    effect: PLAIN,
    draw: () => drawn(name, lengthOf(radius)),
    thickness: 0.15,
    bones: SPINE,
    scale: 1 / FINE / scale,
    origin: [0.5, 0.5],
    tilt: 24,
    clips: {
      [swim]: { seconds: 1.6, loop: true, sway: beat(26, SPINE.length) },
      [hurt]: { seconds: 0.5, sway: beat(44, SPINE.length, 2) },
    },
    ...(LIGHTS[type] && { halo: { surface: RAYS, size: (radius * 3.4) / scale, clip: LIGHTS[type] } }),
    ...(stars && {
      // Stars hang on the first joint. At 16 a second, each living up to 1.5 seconds, there are at
      // most 24 at a time, which is just what `most` allows.
      carries: (find) => ({
        0: [
          modelNode(stars[0], {
            components: [
              solidParticles({
                picture: find('cc.ImageAsset', STAR),
                rate: 16,
                life: [0.8, 1.5],
                size: [18, 42],
                most: 24,
                from: { shape: 'sphere', radius: stars[1] },
                grows: { 0: 0.2, 0.4: 1, 1: 0 },
                fades: { 0: '#ffffff00', 0.3: '#ffffff', 0.8: '#ffffff', 1: '#ffffff00' },
              }),
            ],
          }),
        ],
      }),
    }),
  });
});

// ── The golden dragon ────────────────────────────────────────────────────────────────────────────────────────────────

/** He looks in from an edge of the screen, where his origin lies, and ends outside of it. */
const DRAGON = { length: 1180, outside: 0.42, joints: 16 };

/** He winds from the edge to his head; `rears` lifts the head. */
const winding =
  (degrees: number, times: number, rears: (share: number) => number = () => 0): Sway =>
  (bone, share) => {
    // A wave that runs along the body, 1.25 waves long. Halfway along and halfway through a clip
    // with `times` 1, the sine is that of (0.5 - 0.625) × 360 = -45 degrees, about -0.71; with 6.5
    // degrees the last angle is then about -4.6. `times` has to be whole, or a looping clip would
    // jump at its end.
    const along = bone / DRAGON.joints;
    const wave = Math.sin((share * times - along * 1.25) * 2 * Math.PI);
    // Of the 16 joints this lifts the last four: joint 12 lies at 0.75, joint 11 only at 0.69.
    const lift = along > 0.72 ? rears(share) : 0;
    return [degrees * 0.3 * wave, degrees * 0.5 * wave, degrees * wave + lift];
  };

/**
 * Swells from 0 to 9 degrees in the middle of the clip and back to 0. The square makes it start
 * and end softly; a quarter of the way through it is 4.5.
 */
const bite = (share: number) => 9 * Math.sin(share * Math.PI) ** 2;
/**
 * Keyed by the boss's clips, so a clip without a sway does not compile. Lengths are left out here
 * and taken from `PELKO_BOSS_CLIPS` below, so that they are kept in one place.
 */
const DRAGON_SWAYS: Readonly<Record<keyof typeof PELKO_BOSS_CLIPS, Omit<BodyClip, 'seconds'>>> = {
  idle: { sway: winding(6.5, 1), loop: true },
  in: { sway: winding(9, 1) },
  roar: {
    sway: winding(5, 2, (share) => 4 * Math.sin(share * 6 * Math.PI)),
    loop: true,
    // From here on he spits gold.
    events: [{ at: 110, name: 'onAniTriggerEvt', args: ['roar'] }],
  },
  attack01: { sway: winding(6.5, 1, bite) },
  attack02: { sway: winding(6.5, 1, (share) => -bite(share)) },
  out: { sway: winding(10, 1) },
};

/**
 * Looks the boss up by position, though elsewhere his number is compared with `type`: the list has
 * to keep him at the place of his type. The same holds for the bomb. His joints run from 0.02 at
 * the edge to about 0.86 near the head.
 */
const dragon = (() => {
  const { prefab } = PELKO_FISH[PELKO_BOSS]!;
  const clips = Object.entries(DRAGON_SWAYS).map(([clip, sway]): [string, BodyClip] => [
    clip,
    { ...sway, seconds: PELKO_BOSS_CLIPS[clip as keyof typeof PELKO_BOSS_CLIPS] },
  ]);
  // Kept after the first drawing, because both the body and its scale ask for it.
  let body: Canvas | undefined;
  const draw = () => (body ??= straightDragon(2.2));
  return swimmingBody({
    path: prefab,
    effect: PLAIN,
    draw,
    thickness: 0.05,
    bones: Array.from({ length: DRAGON.joints }, (_, i) => 0.02 + (i / DRAGON.joints) * 0.9),
    // A getter, so that the dragon is not drawn just to make this object, but when the scale is
    // read. A picture 2360 wide would give 1180 / 2360 = 0.5.
    get scale() {
      return DRAGON.length / draw().width;
    },
    origin: [DRAGON.outside, 0.5],
    clips: Object.fromEntries(clips),
    // Both sprays hang on the last joint and so follow the head; the empty node `middle` hangs on
    // joint 12. The sprays do not play on load, and have to be started. 26 coins a second that
    // live 1.6 seconds make about 42 at once, below the limit of 60.
    carries: (find) => {
      const spray = (name: string, rate: number, size: number) =>
        modelNode(name, {
          at: [150, -20, 30],
          turn: [0, -90, 0],
          components: [
            solidParticles({
              picture: find('cc.ImageAsset', COINS),
              material: find('cc.Material', COINS),
              rate,
              life: 1.6,
              speed: [500, 900],
              size,
              most: 60,
              gravity: 60,
              tiles: [3, 2],
              from: { shape: 'cone', radius: 12, angle: 34 },
              stay: true,
              playOnLoad: false,
            }),
          ],
        });
      return {
        [DRAGON.joints - 1]: [spray('particleCoin', 26, 54), spray('particleIngot', 9, 84)],
        [Math.round(DRAGON.joints * 0.75)]: [modelNode('middle')],
      };
    },
  });
})();

// ── The bomb ─────────────────────────────────────────────────────────────────────────────────────────────────────────

/** Dark iron whose cracks glow. It is wrapped around a ball. */
const iron = (): Canvas =>
  picture(512, 256, (pen) => {
    const chance = random('bomb');
    pen.fillStyle = linear(pen, 0, 0, 0, 256, ['#8a9ac0', [0.3, '#46527a'], [0.7, '#27305a'], '#141a3a']);
    pen.fillRect(0, 0, 512, 256);
    for (const y of [70, 178]) {
      pen.fillStyle = linear(pen, 0, y, 0, y + 22, ['#fff0a0', '#e89a1f', '#7a3a04']);
      pen.fillRect(0, y, 512, 22);
      // The beads are 32 apart from 8 to 488. The next would fall on 520, which is 8 past the
      // right edge, so the row goes on evenly where the picture meets itself around the ball.
      for (let x = 8; x < 512; x += 32) glow(pen, x, y + 11, 9, '#fff8d0', 0.9);
    }
    for (let i = 0; i < 16; i++) {
      let [x, y] = [chance.between(0, 512), chance.between(96, 172)];
      apart(pen, () => {
        pen.beginPath();
        pen.moveTo(x, y);
        // The assignments inside the arguments move `x` and `y` along, so each piece of the crack
        // starts where the last one ended.
        for (let k = 0; k < 5; k++) pen.lineTo((x += chance.between(-22, 22)), (y += chance.between(-16, 16)));
        // One path is stroked three times, from wide and dim to thin and bright. In another order
        // the wide strokes would cover the bright core.
        for (const [width, colour] of [
          [9, '#ff5a1a70'],
          [4, '#ffb02a'],
          [1.6, '#fff6c0'],
        ] as const) {
          pen.lineWidth = width;
          pen.strokeStyle = colour;
          pen.stroke();
        }
      });
    }
    // Glows at the top and bottom edges, which come together at the poles of the ball. Half of
    // each falls outside the picture.
    for (const y of [0, 256]) {
      pen.fillStyle = radial(pen, 256, y, 60, ['#ffd25a', '#ffd25a00']);
      pen.fillRect(0, y - 40, 512, 80);
    }
  });

const IRON = 'texture/particle/iron';
const EMBERS = 'texture/particle/embers';
const BURNING = 'effect/burning';
const BALL = 74;

/** The bomb from its front, around the origin. */
export function drawBomb(pen: Pen, radius: number): void {
  glow(pen, 0, 0, radius * 1.5, '#ff8a2a', 0.7);
  apart(pen, () => {
    pen.beginPath();
    pen.arc(0, 0, radius, 0, 2 * Math.PI);
    pen.clip();
    // The picture is twice as wide as high, so it is laid over the circle at 4 by 2 radii. The
    // clip shows the middle half of it: for a radius of 46, the part from -46 to 46 of a strip
    // from -92 to 92.
    pen.drawImage(iron(), -2 * radius, -radius, 4 * radius, 2 * radius);
    pen.fillStyle = radial(pen, 0, 0, radius, ['#00000000', [0.6, '#00000030'], '#000014d0']);
    pen.fillRect(-radius, -radius, 2 * radius, 2 * radius);
    glow(pen, -0.35 * radius, -0.45 * radius, radius * 0.4, '#ffffff', 0.6);
  });
}

/** The heat that runs over the iron. Its ends meet. */
const embers = (): Canvas =>
  picture(256, 128, (pen) => {
    const chance = random('embers');
    pen.fillStyle = '#000000';
    pen.fillRect(0, 0, 256, 128);
    for (let i = 0; i < 22; i++) {
      const [x, y, r] = [chance.between(0, 256), chance.between(0, 128), chance.between(10, 34)];
      // Each spot is painted again one whole picture further on every side, so what crosses an
      // edge comes in at the opposite one. A spot at x 250 with a radius of 20 also lies at -6,
      // and reaches to 14 on the left.
      for (const [right, down] of [
        [0, 0],
        [-256, 0],
        [256, 0],
        [0, -128],
        [0, 128],
      ] as const)
        glow(pen, x + right, y + down, r, i % 3 ? '#ff5a14' : '#ffc04a', 0.55);
    }
  });

/** Readers that know the effect by its name let a second picture run over the first; for the others it is a plain one. */
const burningIron: readonly Row[] = [
  skin(IRON, iron),
  skin(EMBERS, embers),
  {
    path: BURNING,
    type: 'cc.EffectAsset',
    write: (writer, _find, path) =>
      new ModelWriter(writer).effect(path, { name: '../game/material/effects/wave-mesh', techniques: [{}] }),
  },
  {
    path: IRON,
    type: 'cc.Material',
    write(writer, find, path) {
      const models = new ModelWriter(writer);
      // Both pictures repeat, since the embers are drawn to be moved across their own edges.
      const textureOf = (image: string) =>
        models.texture(`${image}/texture`, find('cc.ImageAsset', image), { wrap: 'repeat' });
      return models.material(path, {
        effect: find('cc.EffectAsset', BURNING),
        textures: { mainTexture: textureOf(IRON), _waveTexture: textureOf(EMBERS) },
        numbers: { _speed: 0.16, _tilling: 1 },
        values: { _waveBaseColor: color('#ffffff'), _offset: vec2(1, 0.4) },
        defines: { HAS_SECOND_UV: true, USE_TILLING_OFFSET: true },
      });
    },
  },
];

const bomb: AssetRow = {
  path: PELKO_FISH[PELKO_BOMB]!.prefab,
  type: 'cc.Prefab',
  write(writer, find) {
    const models = new ModelWriter(writer);
    const round = ballOf(BALL);
    // The material is set to use a second set of coordinates, so the mesh has to carry one. It is
    // the same as the first.
    const mesh = models.mesh('model/bomb/mesh', [{ ...round, uvs2: round.uvs! }]);
    const ball = { mesh, materials: [find('cc.Material', IRON)] };
    const pulse = moves({ 0: [1, 1, 1], 0.2: [1.09, 1.09, 1.09], 0.4: [1, 1, 1] });
    // The track finds its node by name, so `Ball` must match the child made below. The pulse ends
    // at the size it began with, which lets it loop.
    const spark = models.clip('model/bomb/bombSpark', {
      duration: 0.4,
      loop: true,
      tracks: new Map([['Ball', { scale: pulse }]]),
    });
    const animation = component('cc.Animation', { clips: [spark], defaultClip: spark, playOnLoad: true });
    const shown = modelNode('Ball', { components: [component('cc.MeshRenderer', ball)] });
    // `this.path` needs `write` to be called on the row itself; pulled off as a bare function, it
    // would lose the path.
    return writer.prefab(this.path, modelNode('fish_16', { components: [animation], children: [shown] }));
  },
};

/** Six moments of a coin that turns, three in a row. */
const coinSheet = (): Canvas =>
  picture(288, 192, (pen) => {
    const coin = turningCoin(42, '#ffc22e');
    // Fills rows from the left: moment 4 lands in the second column of the second row, at 96, 96.
    // The dragon's sprays cut the sheet by the same 3 × 2 tiles.
    for (let i = 0; i < 6; i++) pen.drawImage(coin(i / 6), (i % 3) * 96, Math.floor(i / 3) * 96);
  });

/** Coins are solid: particles without a material are light. */
const coinSurface: AssetRow = {
  path: COINS,
  type: 'cc.Material',
  write: (writer, find, path) =>
    new ModelWriter(writer).material(path, {
      effect: find('cc.EffectAsset', MIRROR7011_EFFECTS.particles),
      technique: 1,
      textures: {},
    }),
};

const star = (): Canvas =>
  picture(64, 64, (pen) => {
    glow(pen, 32, 32, 32, '#ffe27a', 0.8);
    glow(pen, 32, 32, 14, '#ffffff');
  });

const rays = (): Canvas =>
  picture(256, 256, (pen) => sunburst('#ffe9a0', '#ffb84a')(pen, { x: 0, y: 0, w: 256, h: 256 }));

/** Fish in depth. */
export const MODELS: readonly Row[] = [
  plainEffect(PLAIN, PELKO_IDS.plainEffect),
  skin(COINS, coinSheet),
  particleEffect(),
  coinSurface,
  skin(STAR, star),
  skin(RAYS, rays),
  surface(RAYS, PLAIN, 'light'),
  ...burningIron,
  ...bodies,
  ...dragon,
  bomb,
];

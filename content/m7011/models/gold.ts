/*
 * Builds the coin, the two treasure bowls and the flat planes that carry their shadows and glows,
 * each with the textures, materials and clips it needs. Rows refer to one another by path, and
 * prefabs borrow the shared planes, changing only place, size or material. Both bowls have one
 * shape, with a bone for the vessel and a child bone for the gold. Their waiting, filling, opening
 * and returning clips take the gold's place from one function of the level, so that one clip can
 * follow another without a jump.
 */
import {
  MIRROR7011_ASSETS,
  MIRROR7011_BONES,
  MIRROR7011_CLIPS,
  MIRROR7011_EFFECTS,
  MIRROR7011_SCRIPTS,
} from '../../../v2/src/mirror7011/art';
import {
  AssetObject,
  color,
  component,
  curve,
  ModelWriter,
  vec2,
  vec3,
  type Data,
  type MeshPiece,
} from '../../../v2/src/packages/write';
import { coin as drawCoin } from '../../creatures/gold';
import type { Find } from '../../hosted/bundle/find';
import { clip, skin, type AssetRow, type Row } from '../../hosted/bundle/rows';
import { numbers, surface } from '../../hosted/models/surfaces';
import { caption, darker, glow, linear, picture, radial, type Colour, type Pen } from '../../kit';
import { sunburst } from '../../hosted/art/big-win';
import { coat, COAT, STRIPS, texture } from '../build/coat';
import { model, type BoneMoves, type Limb, type ModelClip } from '../build/model';
import { change, elsewhere, identified, known, plain, standsFor, type Vector } from '../build/nodes';
import { disc, sheet, turned, withNormals } from '../build/solids';
import { DEEP } from '../look';
import { PLAIN } from './fish';

// ── What lies flat under or over things ──────────────────────────────────────────────────────────────────────────────

const ROOT_ID = 'plane root';
/**
 * The ids mark the nodes that borrowing prefabs change: the root for place and size, the renderer
 * for the material. An id given here and one used in a change must stay the same.
 */
const MODEL_ID = 'plane model';
const RENDERER_ID = 'plane renderer';

/** One square on the ground, which other prefabs place and colour. */
const flat = (path: string, material: string): AssetRow => ({
  path,
  type: 'cc.Prefab',
  write(writer, find) {
    // Half sides of 0.5 make a square one unit wide, so the scale set by a borrower is its width:
    // 46 under a coin, 150 under a bowl.
    const mesh = new ModelWriter(writer).mesh(`${path}/mesh`, [sheet([0, 0, 0], [0.5, 0, 0], [0, 0, -0.5])]);
    const renderer = identified(
      RENDERER_ID,
      component('cc.MeshRenderer', { mesh, materials: [find('cc.Material', material)] }),
    );
    const plane = known(MODEL_ID, plain('Plane', { components: [renderer] }));
    return writer.prefab(path, known(ROOT_ID, plain(path.slice(path.lastIndexOf('/') + 1), { children: [plane] })));
  },
});

const SHADE = '3d/texture/Shadow';
const SHADOW_MATERIAL = '3d/material/Shadow';

/** The soft dark spot under coins and bowls. Its colours don't count, only how opaque it is. */
export const SHADOW: readonly Row[] = [
  skin(SHADE, () =>
    picture(128, 128, (pen) => {
      // The spot fades from opaque through about 63 percent halfway to nothing at 62, two pixels
      // before the edge, so the square never shows a border.
      pen.fillStyle = radial(pen, 64, 64, 62, ['#000000ff', [0.5, '#000000a0'], '#00000000']);
      pen.fillRect(0, 0, 128, 128);
    }),
  ),
  texture(SHADE),
  {
    path: MIRROR7011_EFFECTS.billboard,
    type: 'cc.EffectAsset',
    write(writer, _find, path) {
      // Depth is tested but not written: solid things can cover a shadow, while the shadow hides
      // nothing that is drawn after it.
      const over: Data = {
        depthStencilState: { depthTest: true, depthWrite: false },
        rasterizerState: { cullMode: 0 },
        blendState: { targets: [{ blend: true, blendSrc: 2, blendDst: 4, blendSrcAlpha: 1, blendDstAlpha: 4 }] },
        properties: { tintColor: { type: 16, value: [0.5, 0.5, 0.5, 0.5] }, mainTexture: { type: 28, value: 'white' } },
      };
      // The shadow's material asks for technique 1, counted from 0, so there have to be two, and
      // both are the same.
      return new ModelWriter(writer).effect(path, { name: 'particles/builtin-billboard', techniques: [over, over] });
    },
  },
  {
    path: SHADOW_MATERIAL,
    type: 'cc.Material',
    write: (writer, find, path) =>
      new ModelWriter(writer).material(path, {
        name: 'Shadow',
        effect: find('cc.EffectAsset', MIRROR7011_EFFECTS.billboard),
        technique: 1,
        textures: { mainTexture: find('cc.Texture2D', `${SHADE}/texture`) },
        values: { tintColor: color('#80808038') },
      }),
  },
  flat(MIRROR7011_ASSETS.shadow.path, SHADOW_MATERIAL),
];

// ── The coin ─────────────────────────────────────────────────────────────────────────────────────────────────────────

export const COIN = 'battle/3d/prefab/coin/GoldCoin';
/**
 * Picture and material share this path and are told apart by their type, while the texture is
 * found one step below it.
 */
const COIN_SKIN = 'battle/3d/prefab/coin/face';
const COIN_SPIN = 'battle/3d/prefab/coin/Coin_turn';
const COIN_RADIUS = 20;
const TURN_SECONDS = 0.9;

const paintCoin = () =>
  picture(256, 128, (pen) => {
    // The right half is for the rim and takes the top 30 percent of a coat that is gold
    // throughout. The left half holds the face. The patches in the coin's mesh rely on this
    // division.
    pen.drawImage(
      coat({ main: '#ffc22e', trim: '#ffc22e', glass: '#ffc22e' })(),
      0,
      0,
      COAT,
      COAT * 0.3,
      128,
      0,
      128,
      128,
    );
    // The clip keeps the face out of the rim's half and must be lifted again by the restore.
    pen.save();
    pen.beginPath();
    // Seven radians are more than a full turn of about 6.28, so the circle closes.
    pen.arc(64, 64, 62, 0, 7);
    pen.clip();
    pen.fillStyle = darker('#ffc22e', 0.3);
    pen.fillRect(0, 0, 128, 128);
    drawCoin(pen, 64, 64, 60);
    pen.restore();
  });

const MIRRORED = `${COIN_SKIN}-mirrored`;
const EMBOSSING = `${COIN_SKIN}-embossing`;
const POLISH = 'battle/3d/prefab/coin/shaders/matcap_with_glow_Normal';

/** What polished gold mirrors, by the way in which it looks: the upper half of the sea lies below. */
const paintMirrored = () =>
  picture(64, 64, (pen) => {
    pen.fillStyle = linear(pen, 0, 0, 0, 64, ['#8a4a0c', [0.35, '#d8901c'], [0.6, '#ffd24a'], '#fff2a8']);
    pen.fillRect(0, 0, 64, 64);
    glow(pen, 22, 46, 16, '#ffffff');
    glow(pen, 50, 14, 14, '#ffb46a', 0.6);
  });

/** How the coin's picture leans: out from its rims, and into the square hole. */
const paintEmbossing = () =>
  picture(128, 64, (pen) => {
    const pixels = pen.createImageData(128, 64);
    for (let y = 0; y < 64; y++) {
      for (let x = 0; x < 128; x++) {
        // Both run from about -1 to 1 across the left half. Rows count downwards, so the second is
        // reversed to make up positive.
        const [right, up] = [(x - 31.5) / 31, (31.5 - y) / 31];
        // One distance is round, for the rims, and the other takes the larger of the two sides,
        // which gives the hole its square outline.
        const [far, square] = [Math.hypot(right, up), Math.max(Math.abs(right), Math.abs(up))];
        // Two ridges lean outwards and a third ring leans back in. The hole's band ends at a round
        // distance of about 0.42, even in its corners, and so never meets the rings, which begin
        // at 0.6.
        const out = Number(far > 0.86 && far < 1) + Number(far > 0.7 && far < 0.76) - Number(far > 0.6 && far < 0.66);
        const into = square > 0.2 && square < 0.3 ? -1 / square : 0;
        // Dividing by the distance gives each band an even slope. On the outer rim straight to the
        // right, red becomes 128 + 100 = 228 and green stays near 128. Pixels from 64 on belong to
        // the rim's half and stay flat.
        const lean = x < 64 ? (out / (far || 1) + into) * 100 : 0;
        pixels.data.set([128 + right * lean, 128 + up * lean, 255, 255], (y * 128 + x) * 4);
      }
    }
    pen.putImageData(pixels, 0, 0);
  });

/** Readers know the coin's gold by its name. */
const GOLD: readonly Row[] = [
  skin(COIN_SKIN, paintCoin),
  skin(MIRRORED, paintMirrored),
  skin(EMBOSSING, paintEmbossing),
  ...[COIN_SKIN, MIRRORED, EMBOSSING].map(texture),
  {
    path: POLISH,
    type: 'cc.EffectAsset',
    write: (writer, _find, path) =>
      new ModelWriter(writer).effect(path, {
        name: `../bundles/batch2/${path}`,
        techniques: [{ properties: { mainColor: numbers(1, 1, 1, 1) } }],
      }),
  },
  {
    path: COIN_SKIN,
    type: 'cc.Material',
    write: (writer, find, path) =>
      new ModelWriter(writer).material(path, {
        name: 'Coin_matcap.material',
        effect: find('cc.EffectAsset', POLISH),
        textures: {
          mainTexture: find('cc.Texture2D', `${COIN_SKIN}/texture`),
          matcapTexture: find('cc.Texture2D', `${MIRRORED}/texture`),
          normalMap: find('cc.Texture2D', `${EMBOSSING}/texture`),
        },
        numbers: { glowStrength: 0.2, time: 0.4, textureBlend: 0.6, normalStrength: 0.8 },
        defines: { USE_NORMAL_MAP: true, USE_TEXTURE: true },
      }),
  },
];

/** The way to the right of the picture on each corner of a coin. */
const coinTangents = (normals: ArrayLike<number>): number[] =>
  Array.from({ length: normals.length / 3 }, (_, i) => Math.round(normals[i * 3 + 2]!)).flatMap((faces) =>
    faces ? [faces, 0, 0, 1] : [0, 0, 1, 1],
  );

const coinRow: AssetRow = {
  path: COIN,
  type: 'cc.Prefab',
  write(writer, find) {
    // The faces lie at 2.6, just clear of the rim, which ends at 2.5. The way to the right is
    // reversed with the side, so that each face looks outwards and its picture isn't mirrored from
    // behind.
    const face = (side: 1 | -1) =>
      disc([0, 0, side * 2.6], [side * COIN_RADIUS, 0, 0], [0, COIN_RADIUS, 0], [0, 0, 0.5, 1], 18);
    const rim = turned({
      profile: [
        [-2.5, COIN_RADIUS * 0.96],
        [0, COIN_RADIUS],
        [2.5, COIN_RADIUS * 0.96],
      ],
      axis: 'ahead',
      patch: [0.5, 0, 1, 1],
      sides: 16,
    });
    // The tangents are read from the normals, so these must be worked out first. A face's normal
    // rounds to 1 or -1 along the axis. The rim's slope of 0.8 over 2.5 tilts its normals by only
    // about 0.3, which rounds to 0.
    const gold = joinedPieces([rim, face(1), face(-1)].map(withNormals));
    const piece = { ...gold, tangents: coinTangents(gold.normals!) };
    const mesh = new ModelWriter(writer).mesh(`${COIN}/mesh`, [piece]);
    const metal = component('cc.MeshRenderer', { mesh, materials: [find('cc.Material', COIN_SKIN)] });
    const spin = find('cc.AnimationClip', COIN_SPIN);
    const shade = standsFor(plain('Shadow'), elsewhere(MIRROR7011_ASSETS.shadow), {
      changes: [change(ROOT_ID, ['_lscale'], vec3(46, 1, 46))],
      scripts: [new AssetObject(MIRROR7011_SCRIPTS.coinShadow, {})],
    });
    // The clip turns the child named Coin, so the shadow hangs beside it under EX and doesn't spin
    // along. Renaming that child would leave the clip without its node. The clip is the default
    // one but doesn't start by itself.
    return writer.prefab(
      COIN,
      known(
        'coin',
        plain('GoldCoin', {
          components: [component('cc.Animation', { clips: [spin], defaultClip: spin, playOnLoad: false })],
          children: [
            plain('Coin', { components: [metal] }),
            plain('EX', { components: [component('ExComponent')], children: [shade] }),
          ],
        }),
      ),
    );
  },
};

/**
 * Makes one mesh of several, so that the coin needs a single renderer and material. Every piece
 * must already have normals and uvs.
 */
function joinedPieces(pieces: readonly MeshPiece[]) {
  const points: number[] = [];
  const normals: number[] = [];
  const uvs: number[] = [];
  const indices: number[] = [];
  for (const piece of pieces) {
    // Taken before the points are added, as indices count within their own piece. If 40 points are
    // already there, the new piece's index 2 becomes 42.
    const first = points.length / 3;
    points.push(...Array.from(piece.points));
    normals.push(...Array.from(piece.normals!));
    uvs.push(...Array.from(piece.uvs!));
    indices.push(...Array.from(piece.indices, (index) => index + first));
  }
  return { points, normals, uvs, indices };
}

/**
 * The curve ends a whole turn after its start, so the loop closes without a seam. The node's name
 * has to match a child of the prefab that plays the clip.
 */
const spinning = (path: string, node: string) =>
  clip(path, {
    duration: TURN_SECONDS,
    loop: true,
    curves: { [node]: [curve('angle.y', { 0: 0, [TURN_SECONDS]: 360 })] },
  });

// ── The treasure bowls ───────────────────────────────────────────────────────────────────────────────────────────────

/** The light over a bowl: motes that rise, and rays that turn. Readers change this text at certain places. */
const GLOW_PROGRAM = `precision highp float;
uniform highp vec4 cc_time;
varying vec2 v_uv;
uniform sampler2D mainTexture;
uniform sampler2D secondaryTexture;
uniform sampler2D maskTexture;
uniform vec4 mainColor;
uniform vec2 flow;
uniform float maskSoftness;
uniform float fSize;
uniform float fadeLimit;
uniform float fadeRange;
void main() {
  float d = length(v_uv - 0.5) * 2.0;
  float angle = cc_time.x * flow.x;
  vec2 centred = v_uv - 0.5;
  vec2 rotatedUV = vec2(centred.x * cos(angle) - centred.y * sin(angle), centred.x * sin(angle) + centred.y * cos(angle)) + 0.5;
  vec2 dir = vec2(0.0, 1.0);
  float life = fract(cc_time.x * flow.y);
  float dist = abs(d - life);
  float pFade = smoothstep(1.0, 1.0 - maskSoftness, d) * texture2D(maskTexture, v_uv).a;
  vec4 finalPart = vec4(0.0);
  finalPart += texture2D(mainTexture, rotatedUV) * smoothstep(fadeLimit, fadeLimit - fadeRange, dot(rotatedUV - 0.5, dir) + 0.5);
  finalPart += texture2D(secondaryTexture, v_uv) * smoothstep(fSize * 0.5, fSize * 0.4, dist) * smoothstep(1.0, 0.75, life);
  gl_FragColor = vec4(finalPart.rgb * mainColor.rgb, finalPart.a * pFade * mainColor.a);
}
`;

const GLOW_EFFECT = MIRROR7011_ASSETS.planeEffect.path;
const RAYS = 'battle/3d/texture/Bowl_Rays';
const RING = 'battle/3d/texture/Bowl_Ring';

const glowEffect: AssetRow = {
  path: GLOW_EFFECT,
  type: 'cc.EffectAsset',
  write(writer, _find, path) {
    // Depth isn't written, so the two glows over a bowl don't cut each other out. The properties
    // are defaults: the material sets no mask, which therefore stays white and lets everything
    // through.
    const technique: Data = {
      program: 'glow',
      depthStencilState: { depthTest: true, depthWrite: false },
      rasterizerState: { cullMode: 0 },
      blendState: { targets: [{ blend: true, blendSrc: 2, blendDst: 1, blendSrcAlpha: 1, blendDstAlpha: 4 }] },
      properties: {
        mainColor: numbers(1, 1, 1, 1),
        flow: numbers(0.5, 0.4),
        maskSoftness: numbers(0.6),
        fSize: numbers(0.3),
        fadeLimit: numbers(1.2),
        fadeRange: numbers(0.3),
        mainTexture: { type: 28, value: 'white' },
        secondaryTexture: { type: 28, value: 'black' },
        maskTexture: { type: 28, value: 'white' },
      },
    };
    const name = `../bundles/batch2/${path}`;
    return new ModelWriter(writer).effect(path, { name, techniques: [technique], programs: { glow: GLOW_PROGRAM } });
  },
};

/**
 * The turn is in radians per second: 0.5 takes the rays around in about 12.6 seconds, and a
 * negative value turns them the other way. At 0.35 a ring spreads anew about every 2.9 seconds.
 * The 50 added to the light makes it about 31 percent opaque.
 */
const glowMaterial = (path: string, light: Colour, turn: number): AssetRow => ({
  path,
  type: 'cc.Material',
  write: (writer, find) =>
    new ModelWriter(writer).material(path, {
      effect: find('cc.EffectAsset', GLOW_EFFECT),
      textures: {
        mainTexture: find('cc.Texture2D', `${RAYS}/texture`),
        secondaryTexture: find('cc.Texture2D', `${RING}/texture`),
      },
      values: { mainColor: color(`${light}50`), flow: vec2(turn, 0.35) },
    }),
});

interface Bowl {
  readonly path: string;
  readonly colour: Colour;
  /**
   * Has to be six hex digits, since two more for the opacity are appended.
   */
  readonly light: Colour;
  readonly word: string;
}

/**
 * The shared plane takes its own material from the first entry, so this list must not be empty.
 */
const BOWLS: readonly Bowl[] = [
  { path: MIRROR7011_ASSETS.bowlBlue.path, colour: '#3a6af0', light: '#8ac8ff', word: '发' },
  { path: MIRROR7011_ASSETS.bowlGreen.path, colour: '#1fa86a', light: '#a0ffb8', word: '财' },
];

const [DUMMY, HEAP] = [MIRROR7011_BONES.bowl, 'Gold'];
/**
 * There is one waiting clip for each level, from the emptiest to the fullest. At least two are
 * needed, because the level is divided by one less than this.
 */
const LEVELS = MIRROR7011_CLIPS.bowl.length;

/**
 * Draws around the origin, so the pen must already stand in the middle of the sign.
 */
const signOf = (word: string) => (pen: Pen) => {
  pen.fillStyle = '#fff0b8';
  pen.beginPath();
  pen.arc(0, 0, 23, 0, 7);
  pen.fill();
  caption(pen, word, 0, 0, { size: 32, weight: 900, fill: ['#c8281a'] });
};

const bowlLimbs = (): Limb[] => {
  // A profile pairs a height with the radius there: [28, 48] is a ring 48 from the axis at height
  // 28. Ends close at 0.1 and not at 0, so that no ring shrinks to a single point.
  const round = (
    bone: string,
    profile: readonly (readonly [number, number])[],
    patch: readonly [number, number, number, number],
  ): Limb => ({
    bone,
    piece: turned({ profile, axis: 'up', patch, sides: 26 }),
  });
  return [
    round(
      DUMMY,
      [
        [0, 24],
        [4, 26],
        [8, 22],
        [14, 30],
        [28, 48],
        [42, 54],
        [52, 50],
      ],
      STRIPS.main,
    ),
    round(
      DUMMY,
      [
        [48, 52],
        [52, 57],
        [58, 57],
        [60, 50],
        [54, 46],
      ],
      STRIPS.trim,
    ),
    round(
      DUMMY,
      [
        [0, 0.1],
        [0, 26],
        [5, 30],
        [8, 24],
      ],
      STRIPS.trim,
    ),
    {
      bone: DUMMY,
      piece: turned({
        profile: [
          [20, 0.1],
          [28, 42],
          [58, 50],
        ],
        axis: 'up',
        patch: STRIPS.dark,
        sides: 26,
        hollow: true,
      }),
    },
    ...[-1, 1].map((side): Limb => ({
      bone: DUMMY,
      piece: turned({
        profile: [
          [44, 0.1],
          [50, 7],
          [62, 5],
          [72, 0.1],
        ],
        axis: 'up',
        at: [side * 56, 0, 0],
        patch: STRIPS.trim,
        sides: 10,
      }),
    })),
    { bone: DUMMY, piece: disc([0, 32, 52], [15, 0, 0], [0, 14, 5], STRIPS.sign) },
    // The heap is as high as the bowl is full.
    round(
      HEAP,
      [
        [0, 50],
        [6, 44],
        [16, 32],
        [26, 17],
        [32, 0.1],
      ],
      STRIPS.glass,
    ),
    ...Array.from({ length: 9 }, (_, i): Limb => {
      // Each coin lies 2.4 radians, about 137.5 degrees, on from the one before, which scatters
      // them without visible rows.
      const angle = i * 2.4;
      // Coins farther out lie lower, along the slope of the heap: the first is 8 from the middle
      // at height 28, the last 36.8 away at 7.2.
      const far = 8 + i * 3.6;
      return {
        bone: HEAP,
        piece: turned({
          profile: [
            [0, 0.1],
            [0, 9],
            [3, 9],
            [3, 0.1],
          ],
          axis: 'up',
          at: [Math.sin(angle) * far, 28 - i * 2.6, Math.cos(angle) * far],
          patch: STRIPS.trim,
          sides: 10,
        }),
      };
    }),
  ];
};

/**
 * Names all three channels, so that a clip using it also puts back what an earlier clip has moved.
 */
const STILL: BoneMoves = { at: { 0: [0, 0, 0] }, turn: { 0: [0, 0, 0] }, scale: { 0: [1, 1, 1] } };

/** How high and wide the gold lies, by how full the bowl is. */
function heap(level: number): { readonly at: Vector; readonly scale: Vector } {
  // From 0 at the lowest level to 1 at the highest.
  const full = level / (LEVELS - 1);
  // The bowl widens upwards and the gold with it. Its foot has a radius of 43 at height 30 and 48
  // at height 46, close to the lining, which measures about 42.5 and 46.8 there.
  const wide = 0.86 + 0.1 * full;
  // The heap is 32 high before scaling, so it stands about 5 high at the lowest level and 40 at
  // the highest.
  return { at: [0, 30 + 16 * full, 0], scale: [wide, 0.16 + 1.1 * full, wide] };
}

/** The gold moves a little, and more the higher it lies. */
function waiting(level: number): ModelClip {
  const { at, scale } = heap(level);
  const [wide, high] = scale;
  // The lowest level swells by 3 percent, the third by 9. The clip ends at the scale it began
  // with, so the loop runs on smoothly.
  const lively: Vector = [wide, high * (1 + 0.03 * (level + 1)), wide];
  return {
    seconds: 1,
    loop: true,
    bones: { [DUMMY]: STILL, [HEAP]: { at: { 0: at, 1: at }, scale: { 0: scale, 0.5: lively, 1: scale } } },
  };
}

/** The bowl gives way to the gold that falls in. */
function growing(level: number): ModelClip {
  // Needs a level of at least 1, since it starts from the one below. It ends just where the
  // waiting clip of the new level begins, after shooting 30 percent too high halfway.
  const [from, to] = [heap(level - 1), heap(level)];
  const [wide, high] = to.scale;
  return {
    seconds: 0.7,
    bones: {
      [DUMMY]: { ...STILL, scale: { 0: [1, 1, 1], 0.15: [1.18, 0.8, 1.18], 0.35: [0.92, 1.16, 0.92], 0.7: [1, 1, 1] } },
      [HEAP]: {
        at: { 0: from.at, 0.35: to.at, 0.7: to.at },
        scale: { 0: from.scale, 0.35: [wide * 1.05, high * 1.3, wide * 1.05], 0.7: to.scale },
      },
    },
  };
}

/** It leaps, turns around itself, and pours its gold out. */
const opening: ModelClip = {
  seconds: 2.2,
  bones: {
    [DUMMY]: {
      at: { 0: [0, 0, 0], 0.3: [0, 0, 0], 0.8: [0, 30, 110], 1.5: [0, 30, 120], 2.2: [0, 0, 0] },
      turn: { 0: [0, 0, 0], 0.5: [0, 90, 0], 0.9: [0, 180, 0], 1.3: [0, 270, 0], 1.6: [0, 360, 0], 2.2: [0, 360, 0] },
      scale: { 0: [1, 1, 1], 0.3: [1.25, 0.75, 1.25], 0.8: [1.3, 1.3, 1.3], 1.6: [1.4, 1.4, 1.4], 2.2: [1, 1, 1] },
    },
    [HEAP]: {
      at: { 0: heap(LEVELS - 1).at, 1.2: [0, 50, 0], 2.2: heap(0).at },
      scale: { 0: heap(LEVELS - 1).scale, 1.2: [1.05, 1.9, 1.05], 1.7: [1.1, 2.2, 1.1], 2.2: heap(0).scale },
    },
  },
  events: [
    [0, 'JPOut'],
    [1.6, 'showBonus'],
  ],
};

/**
 * Grows from a twentieth of its size, overshoots at 0.45 and settles. The gold lies at the lowest
 * level, which is where the opening clip leaves it. The event comes just after the largest size.
 */
const comingBack: ModelClip = {
  seconds: 0.8,
  bones: {
    [DUMMY]: { ...STILL, scale: { 0: [0.05, 0.05, 0.05], 0.45: [1.15, 1.2, 1.15], 0.8: [1, 1, 1] } },
    [HEAP]: { at: { 0: heap(0).at }, scale: { 0: heap(0).scale } },
  },
  events: [[0.5, 'JPIn']],
};

/**
 * Names count from 1 and levels from 0: UP_LV2 is growing(1), which leads from the lowest level to
 * the second. Nothing leads up to the lowest, so there is no UP_LV1.
 */
const BOWL_CLIPS: Readonly<Record<string, ModelClip>> = {
  ...Object.fromEntries(MIRROR7011_CLIPS.bowl.map((name, level) => [name, waiting(level)])),
  ...Object.fromEntries(Array.from({ length: LEVELS - 1 }, (_, i) => [`UP_LV${i + 2}`, growing(i + 1)])),
  WIN_BONUS: opening,
  IN_LV1: comingBack,
};

const bowl = ({ path, colour, light, word }: Bowl): Row[] => {
  const skinPath = `${path}/skin`;
  const materials = [`${path}/rays`, `${path}/halo`] as const;
  // Takes find as an argument because the materials can only be looked up while the model is being
  // written. The order of the materials decides the planes' numbers, sizes and heights.
  const planes = (find: Find) =>
    materials.map((material, i) => {
      // The rays are 150 wide at height 66 and the halo 200 wide at 70, both above the rim, whose
      // top is at 60.
      const size = [150, 200][i]!;
      return standsFor(plain(`Shader_Model_Plane_${i + 1}`), elsewhere(MIRROR7011_ASSETS.plane), {
        changes: [
          change(ROOT_ID, ['_lpos'], vec3(0, 66 + i * 4, 0)),
          change(ROOT_ID, ['_lscale'], vec3(size, 1, size)),
          change(RENDERER_ID, ['_materials', '0'], find('cc.Material', material)),
        ],
      });
    });
  const shade = () =>
    standsFor(plain('Shadow', { at: [0, 1, 0] }), elsewhere(MIRROR7011_ASSETS.shadow), {
      changes: [change(ROOT_ID, ['_lscale'], vec3(150, 1, 150))],
    });
  return [
    skin(
      skinPath,
      coat({ main: colour, trim: DEEP.gold, glass: '#ffc22e', dark: darker(colour, 0.5) }, undefined, signOf(word)),
    ),
    surface(skinPath, PLAIN, 'solid'),
    glowMaterial(materials[0], light, 0.5),
    glowMaterial(materials[1], '#ffe0a0', -0.3),
    model({
      path,
      skin: skinPath,
      bones: { [DUMMY]: {}, [HEAP]: { parent: DUMMY, at: [0, 20, 0] } },
      // The gold's bone rests 20 up, so its points are raised by the same 20, y being the second
      // of each three. The heap then scales from its foot. If only one of the two numbers changed,
      // the gold would shift and stretch around the wrong height.
      limbs: () =>
        bowlLimbs().map((limb) =>
          limb.bone === HEAP
            ? {
                ...limb,
                piece: {
                  ...limb.piece,
                  points: Array.from(limb.piece.points, (each, i) => each + (i % 3 === 1 ? 20 : 0)),
                },
              }
            : limb,
        ),
      clips: BOWL_CLIPS,
      // Glows and shadow hang on the bowl's bone and follow its leaps. The collecting point hangs
      // on the gold and rises with the level.
      carries: (find) => ({
        [DUMMY]: [plain('EX', { components: [component('ExComponent')], children: [...planes(find), shade()] })],
        [HEAP]: [plain('CollectPoint', { components: [component('JuBaoPenCollectPoint')] })],
      }),
    }),
  ];
};

/** Where the bowls stand: at the far end, each above its caption on the flat screen. */
export function bowlsLayer(): AssetObject {
  // Counted from the layer's place at 490, the bowls stand at -93 and 1073.
  const blue = plain('JuBaoPen_Blue', { at: [-583, 0, 0] });
  const green = plain('JuBaoPen_Green', { at: [583, 0, 0] });
  // The script is given the very nodes that become the layer's children. They carry only a name
  // and a place, and no bowl prefab is set into them here.
  const script = component('JuBaoPenLayerComponent', { juBaoBlue: blue, juBaoGreen: green });
  return plain('JuBaoPenLayer', { at: [490, 0, -308], components: [script], children: [blue, green] });
}

const layer: AssetRow = {
  path: MIRROR7011_ASSETS.bowls.path,
  type: 'cc.Prefab',
  write: (writer, _find, path) => writer.prefab(path, bowlsLayer()),
};

const square = (paint: (pen: Pen) => void) => () =>
  picture(256, 256, (pen) => {
    // The origin moves to the middle, so a glow of radius 126 ends two pixels before the edge.
    pen.translate(128, 128);
    paint(pen);
  });

/**
 * The shadow's rows are a list of their own, yet the coin and the bowls borrow its plane, so these
 * prefabs need that list as well.
 */
export const GOLD_ROWS: readonly Row[] = [
  ...GOLD,
  spinning(MIRROR7011_ASSETS.coinTurn.path, ''),
  spinning(COIN_SPIN, 'Coin'),
  coinRow,
  glowEffect,
  skin(RAYS, () => picture(256, 256, (pen) => sunburst('#ffffff', '#ffffff')(pen, { x: 0, y: 0, w: 256, h: 256 }))),
  skin(
    RING,
    square((pen) => glow(pen, 0, 0, 126, '#ffffff')),
  ),
  texture(RAYS),
  texture(RING),
  flat(MIRROR7011_ASSETS.plane.path, `${BOWLS[0]!.path}/rays`),
  ...BOWLS.flatMap(bowl),
  layer,
];

/*
 * Builds the bonus round in which a player picks one of five crabs that carry purses, and the
 * small crab that others see meanwhile. The rows hold pictures, a font, clips and prefabs, and
 * packNode supplies the tree for the large one. One long clip drives that tree: title, crabs and
 * hint first, then from ENDING on the board with the prize. The clip's paths repeat the node names
 * of packNode, and both number the crabs by their index in PLACES, so names and order must change
 * together.
 */
import type { VoskChannel } from '../../../v2/src/packages';
import { curve } from '../../../v2/src/packages/write';
import { flareRing } from '../art/auras';
import { headline, sunburst } from '../art/big-win';
import { board } from '../art/boards';
import { CRAB_STEPS, purseCrab } from '../art/crab-purse';
import { goldAmounts } from '../art/digits';
import { word } from '../art/words';
import { chestOpen } from '../art/treasure';
import { grown } from '../bundle/curves';
import { font } from '../bundle/fonts';
import type { GameLook } from './look';
import { clip, movie, pictures, prefab, series, type Row } from '../bundle/rows';
import { animation, label, motions, node, sprite, type Branch } from '../bundle/tree';
import { downwards, linear } from '../../kit';

/**
 * The crab's steps lie under a stem of their own in here, beside the single pictures.
 */
const FOLDER = 'texture/bonus/purses';
const CRAB = `${FOLDER}/crab`;
/**
 * Shared by all the crab films, which replace the pictures at most and keep the rate. Its first
 * picture is also what the prefabs show before a film runs. CrabAnimation's length divides by a 12
 * of its own, so a new rate must be entered there too.
 */
const steps = { pictures: series(CRAB, CRAB_STEPS), rate: 12 };

/** From the middle of the screen; the game lays its own buttons over them. */
const PLACES = [
  [-311, 100],
  [237, 100],
  [-552, -290],
  [-10, -290],
  [530, -290],
] as const;
/**
 * Tints by index in PLACES, so that one set of crab pictures serves five colours. White leaves the
 * first crab as drawn, and another place needs another entry here.
 */
const SHELLS = ['#ffffff', '#ffe2a0', '#d8c0ff', '#ffc0e0', '#c8ffd8'] as const;

/** The game stops the clip after 4.2 seconds, when all purses can be picked, and goes on from the ending. */
const ENDING = 6;
/**
 * Crabs and hint vanish from 6 to 6.3 seconds, and film counts this time in. The board fades in
 * over a 0.3 written out in the clip, so change both to keep them crossing.
 */
const FADE = 0.3;
/**
 * Length of the whole clip. Background and board begin to fade at 11.4, so this has to stay later
 * than that.
 */
const DONE = 12;

/** Crabs come up from below one after the other, and hop in turn while they wait. */
function comes(i: number): VoskChannel[] {
  // Only the height is needed, since the curve leaves x to the node, which packNode has already
  // put in its place.
  const [, y] = PLACES[i]!;
  // Crab 0 leaves the depth at 1.3 seconds, overshoots to 140 at 1.8 and rests at 100 from 2.0.
  // Crab 4 starts at 2.7 and rests at 3.4, just before the hint drops in at 3.5 and well before
  // the stop at 4.2. A longer delay or a sixth crab would use up that margin.
  const at = 1.3 + i * 0.35;
  return [
    curve('position.y', { 0: -900, [at]: -900, [at + 0.5]: y + 40, [at + 0.7]: y, [ENDING]: y }, 'smooth'),
    curve('angle', { 0: 0, [at + 0.2]: -8, [at + 0.4]: 8, [at + 0.7]: 0 }, 'smooth'),
  ];
}

/** For as long as the crabs can be seen. */
const film = (group: string) => {
  // 6.3 seconds at 12 pictures a second make 75.6 pictures. Rounding up to whole rounds keeps the
  // crab moving until it has faded: with ten steps, for example, eight rounds give 80.
  const rounds = Math.ceil(((ENDING + FADE) * steps.rate) / CRAB_STEPS);
  return [[group, { ...steps, pictures: Array.from({ length: rounds }, () => steps.pictures).flat() }]] as const;
};

/** The pack of five purses. */
const PACK = 'animation/bonus/Secret/SecretPackStart';
/**
 * Stem of three clips that follow each other: this one, Keep and FadeOut. It ends at scale 0.5,
 * where both of the others begin, so that the crab doesn't jump in size between them.
 */
const PEER = 'animation/bonus/Secret/UnCustomSecretPack';

/**
 * The hint is drawn for one source only, and the prefab made here calls packNode without it, so it
 * never refers to a picture that other looks lack.
 */
export const purses = ({ style, sourceId }: GameLook): Row[] => [
  ...movie(CRAB, CRAB_STEPS, purseCrab('#f0523a', '#2a8ad8', 330)),
  ...pictures(FOLDER, {
    ring: [360, 360, flareRing('#ffe27a')],
    rays: [450, 450, sunburst('#fff0a8', '#ff9a2a')],
    chest: [450, 390, chestOpen],
    board: [900, 520, board(style, 60)],
    title: [900, 190, headline('神秘钱袋')],
    prize: word([420, 76], '恭喜获得'),
    ...(sourceId === 38001 && { hint: word([900, 90], '请点选一个钱袋！') }),
  }),
  ...pictures('texture/QuillvaneMainUI', {
    // It is stretched over the whole screen, and coloured.
    pic_bg: [
      16,
      16,
      (pen, { w, h }) => {
        // White, so that the tint of the node alone decides the colour. An even fill also lets 16
        // pixels be stretched to 4000 by 2400 without a visible pattern.
        pen.fillStyle = '#ffffff';
        pen.fillRect(0, 0, w, h);
      },
    ],
  }),
  ...pictures('texture/QuillvaneCrab', {
    pic_info_bg: [
      1080,
      135,
      (pen, box) => {
        // The last two digits of each colour are its opacity. The bar is 135 high, so it is
        // strongest from 27 to 108 and runs out to nothing above and below.
        pen.fillStyle = downwards(pen, box, ['#04203a00', [0.2, '#04203ae0'], [0.8, '#04203ae0'], '#04203a00']);
        pen.fillRect(0, 0, box.w, box.h);
        pen.fillStyle = '#ffd98a';
        for (const y of [22, 110]) pen.fillRect(0, y, box.w, 3);
        // It fades towards both ends.
        pen.globalCompositeOperation = 'destination-in';
        // In this mode only the opacity of the new fill counts: it keeps or removes what is
        // already there, and its black is never seen. So it must come after the bar and its two
        // lines. Of 1080 pixels, those from 270 to 810 stay whole.
        pen.fillStyle = linear(pen, 0, 0, box.w, 0, ['#00000000', [0.25, '#000000'], [0.75, '#000000'], '#00000000']);
        pen.fillRect(0, 0, box.w, box.h);
      },
    ],
  }),
  ...font('font/score', goldAmounts(110), 'ab3QBxp+1DibapRdh4KRpj'),

  clip(PACK, {
    duration: DONE,
    films: Object.fromEntries(PLACES.flatMap((_, i) => film(`NODE_2/CRAB_GRP_${i}/CRAB`))),
    curves: {
      BG: [curve('opacity', { 0: 0, 0.3: 150, 11.4: 150, [DONE]: 0 })],
      TITLE: [
        ...grown({ 0: 0.2, 0.3: 1.2, 0.45: 1, 1.6: 1, 2: 0.6 }),
        curve('position.y', { 0: 60, 1.6: 60, 2: 400 }, 'smooth'),
        curve('opacity', { 0: 0, 0.15: 255, 1.7: 255, 2.1: 0 }),
      ],
      NODE_2: [curve('opacity', { 0: 255, [ENDING]: 255, [ENDING + FADE]: 0 })],
      // It asks the player to pick one, so it comes just before he can.
      'NODE_2/INFO_BG': [
        curve('position.y', { 0: 700, 3.5: 700, 4: 400 }, 'smooth'),
        curve('opacity', { 0: 0, 3.5: 0, 3.8: 255 }),
      ],
      ...Object.fromEntries(PLACES.map((_, i) => [`NODE_2/CRAB_GRP_${i}`, comes(i)])),
      NODE_3: [
        curve('opacity', { 0: 0, [ENDING]: 0, [ENDING + 0.3]: 255, 11.4: 255, [DONE]: 0 }),
        ...grown({ 0: 0.3, [ENDING]: 0.3, [ENDING + 0.45]: 1.12, [ENDING + 0.65]: 1 }),
      ],
      'NODE_3/RAYS': [curve('angle', { 0: 0, [ENDING]: 0, [DONE]: -180 })],
      'NODE_3/SCORE_NUM': [curve('opacity', { 0: 0, 7.2: 0, 7.34: 255 })],
    },
  }),
  prefab('prefab/bonus/Secret/SecretPack', packNode()),

  clip('animation/bonus/Secret/CrabAnimation', { duration: CRAB_STEPS / 12, loop: true, films: { crab: steps } }),
  prefab(
    'prefab/bonus/Secret/Crab',
    node('Crab', animation('animation/bonus/Secret/CrabAnimation'), [node('crab', sprite(steps.pictures[0]!))]),
  ),

  // Another player's: small, above his cannon.
  clip(PEER, {
    duration: 3.6,
    films: { crab: { ...steps, pictures: [1, 2, 3, 4].flatMap(() => steps.pictures).concat(steps.pictures[0]!) } },
    curves: {
      '': grown({ 0: 0.1, 0.3: 0.8, 0.45: 0.7, 2.9: 0.7, 3.3: 0.5, 3.6: 0.5 }),
      ring: [curve('angle', { 0: 0, 3.6: -200 }), curve('opacity', { 0: 0, 0.3: 255 })],
    },
  }),
  clip(`${PEER}Keep`, {
    duration: 4,
    loop: true,
    films: { crab: { ...steps, pictures: [1, 2, 3, 4, 5].flatMap(() => steps.pictures).slice(0, 48) } },
    curves: { '': grown({ 0: 0.5, 2: 0.54, 4: 0.5 }), ring: [curve('angle', { 0: 0, 4: -360 })] },
  }),
  clip(`${PEER}FadeOut`, {
    duration: 0.5,
    films: { crab: steps },
    curves: { '': [...grown({ 0: 0.5, 0.5: 0.8 }), curve('opacity', { 0: 255, 0.5: 0 })] },
  }),
  prefab(
    'prefab/bonus/Secret/SecretPackUnCustom',
    node('SecretPackUnCustom', motions(PEER, `${PEER}Keep`, `${PEER}FadeOut`), [
      node('ring', sprite(`${FOLDER}/ring`, { glow: true })),
      node('crab', sprite(steps.pictures[0]!)),
    ]),
  ),
];

/** The whole pack, which some games have in their main prefab. There its bar says what to do; else the game writes it. */
export function packNode(saysWhatToDo = false): Branch {
  // Needs the hint picture, which exists only for source 38001; pass true for that look alone.
  const hint = saysWhatToDo ? [node('HINT', sprite(`${FOLDER}/hint`))] : [];
  // Later children lie over earlier ones, so the dark background comes first and the prize last.
  // The hint bar starts at 700 and NODE_3 at opacity 0, as in the clip's first keys, so neither
  // shows before the clip runs.
  return node('SecretPack', motions(PACK), [
    // Some games show more of the sea than their stage.
    node('BG', { size: [4000, 2400] }, sprite('texture/QuillvaneMainUI/pic_bg', { stretched: true, tint: '#000a18' })),
    node('NODE_2', { opacity: 255 }, [
      node('INFO_BG', { at: [0, 700] }, sprite('texture/QuillvaneCrab/pic_info_bg'), hint),
      ...PLACES.map(([x, y], i) =>
        node(`CRAB_GRP_${i}`, { at: [x, y] }, [
          node('Hover_0', { active: false }, sprite(`${FOLDER}/ring`, { glow: true })),
          node('CRAB', sprite(steps.pictures[0]!, { tint: SHELLS[i] })),
        ]),
      ),
    ]),
    node('TITLE', sprite(`${FOLDER}/title`)),
    node('NODE_3', { opacity: 0 }, [
      node('RAYS', { scale: 2 }, sprite(`${FOLDER}/rays`, { glow: true })),
      node('BOARD', { at: [0, -90] }, sprite(`${FOLDER}/board`)),
      node('CHEST', { at: [0, 250] }, sprite(`${FOLDER}/chest`)),
      node('PRIZE', { at: [0, -36] }, sprite(`${FOLDER}/prize`)),
      node('SCORE_NUM', { at: [0, -183] }, label('', { font: 'font/score', size: 110 })),
    ]),
  ]);
}

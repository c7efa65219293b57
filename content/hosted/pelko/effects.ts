/*
 * Makes the rows for lightning, coins, blasts, light at the cannon and the title over a caught
 * dragon: pictures painted in code, the clips that move them and the prefabs that play them.
 * Motion comes in two kinds: films that step through numbered frames, and curves that grow, turn,
 * lift or fade. Prefabs find clips and pictures by path, so a path changed in one row must change
 * in the rows that use it.
 */
import { PELKO_FOLDERS, PELKO_GUI, PELKO_MARKS } from '../../../v2/src/vosk/pelko-art/frames';
import { curve, solidParticles } from '../../../v2/src/packages/write';
import { downwards, fade, linear, panel, picture, random, roundBox } from '../../kit';
import { blast } from '../art/blast';
import { lightning } from '../art/bolts';
import { COIN_FRAMES } from '../art/coins';
import { grown } from '../bundle/curves';
import { PELKO_IDS } from '../../../v2/src/vosk/pelko-art/ids';
import { COINS } from './models';
import {
  backdrop,
  clip,
  moments,
  pictures,
  prefab,
  series,
  skin,
  type Paint,
  type Row,
  type Size,
} from '../bundle/rows';
import { animation, node, sprite } from '../bundle/tree';

/**
 * Used for the canvas, its black ground and the bolt's box alike, so the three stay equal.
 */
const BEAM: Size = [512, 150];
/**
 * Number of frames painted and played. At 18 a second they last about 0.78 seconds, and the clip's
 * duration is worked out from both, so film and clip end together.
 */
const BLASTS = 14;
const BLAST_RATE = 18;

/** A broad stroke of ink and gold, on which great signs stand. */
const brush: Paint = (pen, { w, h }) => {
  const chance = random('brush');
  for (let i = 0; i < 90; i++) {
    // On the picture 236 high the strokes run from y 33 to about 201, 1.9 apart.
    const y = h * (0.14 + 0.72 * (i / 90));
    // 0 at the top, 1 halfway down and near 0 again at the bottom, which makes the middle strokes
    // the longest.
    const bend = Math.sin((i / 90) * Math.PI);
    // At a width of 1224 the left end starts from 73 at the top and from 12 in the middle; chance
    // then moves both ends inwards, which leaves them ragged.
    const [from, to] = [
      w * (0.06 - 0.05 * bend) + chance.between(0, 60),
      w * (0.94 + 0.05 * bend) - chance.between(0, 110),
    ];
    // The gradient is laid along each single stroke, so it fades at that stroke's own ends,
    // wherever chance has put them.
    pen.fillStyle = linear(pen, from, 0, to, 0, [
      fade('#3a0410', 0.2),
      [0.12, fade('#7a0a1c', 0.92)],
      [0.7, fade('#c8281a', 0.9)],
      fade('#ff9a2a', 0),
    ]);
    // At least 2 high where the strokes lie 1.9 apart, so no gaps open between them.
    pen.fillRect(from, y, to - from, chance.between(2, 5));
  }
};

const paper: Paint = (pen, box) => {
  pen.fillStyle = downwards(pen, box, ['#e8c88a', [0.12, '#fff2cc'], [0.88, '#ffeab8'], '#d8ac62']);
  pen.fillRect(0, 0, box.w, box.h);
  // Both red lines keep 12 from the edge: at a height of 308 they cover 12 to 18 and 290 to 296.
  for (const y of [12, box.h - 18]) {
    pen.fillStyle = '#b8321a';
    pen.fillRect(0, y, box.w, 6);
  }
};

const rod: Paint = (pen, box) => {
  // Painted before the caps, which must cover its ends. At a height of 406 it runs from 30 to 376,
  // the caps from 4 to 40 and 366 to 402, so each overlaps it by 10.
  panel(
    pen,
    { x: 8, y: 30, w: box.w - 16, h: box.h - 60 },
    { skin: { top: '#d8482a', bottom: '#6a0c14', frame: '#ffd25a' }, radius: 16, rim: 5 },
  );
  for (const y of [4, box.h - 40]) {
    roundBox(pen, { x: 4, y, w: box.w - 8, h: 36 }, 14);
    pen.fillStyle = linear(pen, 0, 0, box.w, 0, ['#a86a10', [0.35, '#fff0a8'], '#b8780f']);
    pen.fill();
  }
};

const SKIN = 256;
/** What the lightning fish is covered with: water that light shines through, and the light that runs over it. */
const lightningSkin = () =>
  picture(SKIN, SKIN, (pen) => {
    pen.fillStyle = linear(pen, 0, 0, 0, SKIN, ['#bff0ff', [0.5, '#4ab0ff'], '#2a62d8']);
    pen.fillRect(0, 0, SKIN, SKIN);
  });
const lightningWave = () =>
  picture(SKIN, SKIN, (pen) => {
    pen.fillStyle = '#0a1a4a';
    pen.fillRect(0, 0, SKIN, SKIN);
    // The bolts lie 64 apart, a quarter of the picture, so the spacing carries on from the last to
    // the first where the picture is repeated.
    for (const y of [36, 100, 164, 228]) {
      pen.save();
      // Centres the band, 60 high, on y.
      pen.translate(0, y - 30);
      // Each bolt is given another share, from 0.14 for the first to 0.89 for the last.
      lightning('#8ad8ff')(y / SKIN)(pen, { x: 0, y: 0, w: SKIN, h: 60 });
      pen.restore();
    }
  });

/** Light that rises at a cannon as a prop works there, and signs over a caught dragon: for whoever shows them whole. */
const props: readonly Row[] = (
  [
    ['itemCallTowerFx', 1.2],
    ['itemCrazyTowerFx', 0.6],
  ] as const
).flatMap(([name, seconds]) => [
  clip(`animation/effect/${name}`, {
    duration: seconds,
    loop: name === 'itemCrazyTowerFx',
    curves: {
      ring: [...grown({ 0: 0.4, [seconds]: 1.8 }), curve('opacity', { 0: 0, [seconds * 0.2]: 255, [seconds]: 0 })],
      flame: [
        curve('angle', { 0: 0, [seconds]: 120 }),
        curve('opacity', { 0: 120, [seconds / 2]: 255, [seconds]: 120 }),
      ],
    },
  }),
  prefab(
    `prefab/aniEffect/${name}`,
    node(name, animation(`animation/effect/${name}`), [
      node('flame', sprite(PELKO_FOLDERS.gui + PELKO_MARKS.lightningGlow, { glow: true })),
      node('ring', sprite(PELKO_FOLDERS.gui + PELKO_GUI.propHighlight, { glow: true })),
    ]),
  ),
]);

const KILL = 'animation/effect/kill';
/**
 * The brush overshoots to 1.1 at 0.2 seconds, settles at 1 by 0.3 and stays so to the end; the
 * clip does not fade it out.
 */
const killTitle: readonly Row[] = [
  clip(KILL, { duration: 2.3, curves: { brush: [...grown({ 0: 0.1, 0.2: 1.1, 0.3: 1, 2.3: 1 })] } }),
  prefab(
    'prefab/aniEffect/aniKillDragonTitle',
    node('aniKillDragonTitle', animation(KILL), [node('brush', sprite(`${PELKO_FOLDERS.dragon}kill_dragon_brush`))]),
  ),
];

/** What flies, strikes and is announced. */
export const EFFECTS: readonly Row[] = [
  // Light is added to the sea, so that black leaves it as it is.
  backdrop('prefab/textures/lightning', () =>
    picture(...BEAM, (pen) => {
      pen.fillStyle = '#000000';
      pen.fillRect(0, 0, ...BEAM);
      // A single moment of the bolt, at 0.2, for this picture does not move by itself.
      lightning('#6ab8ff')(0.2)(pen, { x: 0, y: 0, w: BEAM[0], h: BEAM[1] });
    }),
  ),
  ...pictures(PELKO_FOLDERS.dragon.slice(0, -1), {
    kill_dragon_brush: [1224, 236, brush],
    reel_mid: [929, 308, paper],
    reel_rod: [53, 406, rod],
  }),
  clip('animation/coin/turning', {
    duration: 2,
    loop: true,
    films: { '': { pictures: [1, 2].flatMap(() => series('texture/coin/turning', COIN_FRAMES)), rate: COIN_FRAMES } },
    curves: { '': [curve('position.y', { 0: 0, 0.16: 70, 0.32: 0, 0.42: 24, 0.52: 0 }, 'smooth')] },
  }),
  ...moments('texture/blast/blast', BLASTS, [420, 420], blast('#ff7a2a')),
  clip('animation/effect/blast', {
    duration: BLASTS / BLAST_RATE,
    films: { '': { pictures: series('texture/blast/blast', BLASTS), rate: BLAST_RATE } },
  }),
  prefab(
    'prefab/aniEffect/particleCoins',
    node('particleCoins', (find) =>
      solidParticles({
        picture: find('cc.ImageAsset', COINS),
        rate: 80,
        life: 1,
        size: 100,
        tiles: [3, 2],
        seconds: 3.5,
        loop: false,
      }),
    ),
  ),
  ...props,
  ...killTitle,
  skin('texture/lightning/skin', lightningSkin, PELKO_IDS.lightningSkin),
  skin('texture/lightning/wave', lightningWave, PELKO_IDS.lightningWave),
  prefab('prefab/aniEffect/blast', node('blast', sprite('texture/blast/blast_1'), animation('animation/effect/blast'))),
];

/*
 * Draws the laser with its button, charge, announcement and winnings, and beside it barrels by bet
 * and health bars. `laser` collects these as rows from the small helpers, and `laserNodes` places
 * the ones that stand in the scene, by their names in the same folder. Names that other code
 * shares come from the imported constants. The ring painters are constants declared below `laser`,
 * so it can run only once this module has loaded.
 */
import { HEALTH_BAR_5004, HEALTH_FILLS_5004 } from '../../../v2/src/mirror-marl/art/fish';
import { CANNON_SKINS_5004, LASER_BUTTON, LASER_NODES, LASER_PROFIT } from '../../../v2/src/mirror-marl/art/laser';
import { marlFish } from '../../../v2/src/mirror-marl/fish';
import { glint } from '../../creatures/volume';
import { around, aura, softRing } from '../../hosted/art/auras';
import { headline } from '../../hosted/art/big-win';
import { betPlate, plate } from '../../hosted/art/boards';
import { laserBeam } from '../../hosted/art/bolts';
import { laserCrystal } from '../../hosted/art/bubble-fish';
import { cannonBarrel } from '../../hosted/art/cannon';
import { goldAmounts, silverAmounts } from '../../hosted/art/digits';
import { muzzleFire } from '../../hosted/art/shots';
import {
  button,
  caption,
  CAPTIONS,
  downwards,
  fade,
  glow,
  inset,
  lighter,
  linear,
  picture,
  radial,
  roundBox,
  type Box,
  type Canvas,
  type Colour,
  type Pen,
} from '../../kit';
import { clip, named } from '../build/clips';
import {
  digits,
  frame,
  pictures,
  series,
  table,
  texture,
  type Drawn,
  type PictureRow,
  type Row,
  inSheet,
} from '../build/rows';
import { node, prefab, sprite, type Branch } from '../build/tree';
import type { MarlLook } from '../look';
import { numerals } from './prizes';
import { upwards } from './weapons';

const FOLDER = 'laser';
const own = inSheet(FOLDER);

/**
 * How many pictures the beam has. `beams` draws them and `laserEffectAni` plays them in 0.36
 * seconds, so both take the count from here.
 */
const BEAM = 6;
/** Only the ends keep their length, so that the beam can be drawn out. */
const beams = (colour: Colour): PictureRow[] =>
  series(`${FOLDER}/beam`, BEAM).map((path, i) => ({
    path,
    sheet: `${FOLDER}/beam`,
    borders: [0, 60, 0, 60],
    // The share grows from 0.3 in the first picture to 0.65 in the sixth. With borders of 60 at
    // either end, 300 of the 420 units are left to stretch.
    draw: () =>
      picture(200, 420, (pen) => upwards(laserBeam(colour))(0.3 + i * 0.07)(pen, { x: 0, y: 0, w: 200, h: 420 })),
  }));

const skins = ({ cannons, style }: MarlLook): PictureRow[] =>
  CANNON_SKINS_5004.flatMap(({ barrel, flash, plate: bet }, i) => {
    // Cannons and skins are matched by their place in the lists, so there must be a cannon for
    // each entry of `CANNON_SKINS_5004`.
    const look = cannons[i]!;
    // Barrels grow broader by 8 from skin to skin: 54, 62, 70. The bet plate gets the cannon's
    // trim as its frame through copies, which leaves `style` unchanged for the other pictures.
    return [
      own(barrel, [54 + i * 8, 88, cannonBarrel(look)]),
      own(flash, [110, 110, muzzleFire(look.light)]),
      own(bet, [112, 46, betPlate({ ...style, panel: { ...style.panel, frame: look.trim } })]),
    ];
  });

/**
 * The bar's ground is 112 by 16, so a fill in its middle leaves 4 free at the sides and 3 above
 * and below. A radius of half the height rounds the ends.
 */
const fill = (colour: Colour): Drawn => [
  104,
  10,
  (pen, box) => {
    roundBox(pen, box, 5);
    pen.fillStyle = downwards(pen, box, [lighter(colour, 0.5), colour]);
    pen.fill();
  },
];

/** From this multiple on a fish shows how much it still takes. */
const STRONG = 30;

/**
 * The limit itself counts: a fish with a multiple of 30 is listed in the table, one with 29 is
 * not. The fills take green, yellow and red in the order of their ids, and a fourth id would find
 * no colour.
 */
const health = ({ sourceId }: MarlLook): Row[] => [
  own(HEALTH_BAR_5004, [
    112,
    16,
    (pen, box) => {
      roundBox(pen, box, 8);
      pen.fillStyle = '#0a0424d0';
      pen.fill();
    },
  ]),
  ...HEALTH_FILLS_5004.map((id, i) => own(id, fill((['#3aff8a', '#ffd83a', '#ff4a5a'] as const)[i]!))),
  table('ResConfig/fishReward.json', {
    rewardList: marlFish(sourceId).flatMap(({ id, multiple }) => (multiple >= STRONG ? [{ fishType: id }] : [])),
  }),
];

/** The charge lies on the empty button, at the same scale: it fills that one's crystal with light. */
const CHARGE = 164;

/**
 * The crystal gets a canvas of its own, so that the button can dull it as one picture. Its middle
 * lies 6 above that of the box, at (90, 84) on the button and (82, 76) on the charge.
 */
const crystal = ({ w, h }: Box): Canvas =>
  picture(w, h, (pen) => {
    pen.translate(w / 2, h / 2 - 6);
    laserCrystal(pen);
  });

/** Beside the laser, cannons by bet and bars over strong fish. */
export const laser = (look: MarlLook): Row[] => {
  const { style } = look;
  return [
    ...health(look),
    ...skins(look),
    ...beams('#ff5ae8'),
    named('laserEffectAni', { seconds: 0.36, pictures: series(`${FOLDER}/beam`, BEAM) }),
    ...pictures(FOLDER, {
      button: [
        180,
        180,
        (pen, box) => {
          // The inset leaves 164, the same as `CHARGE`, and a radius of 82 turns that square into
          // a circle.
          button(pen, inset(box, 8), { skin: style.deep, radius: 82 });
          // A filter acts on what is drawn after it, so it has to follow the button, which keeps
          // its colours. Anything added below would be dulled as well.
          pen.filter = 'grayscale(0.85) brightness(0.4)';
          pen.drawImage(crystal(box), 0, 0);
        },
      ],
      energy: [
        CHARGE,
        CHARGE,
        (pen, box) => {
          // An arc to 7 goes past a full turn of about 6.28, which closes the circle. The clip
          // must come before the fill, or the corners of the square would be painted too.
          pen.beginPath();
          pen.arc(CHARGE / 2, CHARGE / 2, 72, 0, 7);
          pen.clip();
          pen.fillStyle = radial(pen, CHARGE / 2, CHARGE / 2, 72, [lighter(style.panel.top, 0.35), style.panel.bottom]);
          pen.fillRect(0, 0, CHARGE, CHARGE);
          pen.drawImage(crystal(box), 0, 0);
        },
      ],
      title: [700, 190, headline('激光炮', '#ff3ad0')],
      light: [
        640,
        60,
        (pen, { w, h }) => {
          pen.fillStyle = linear(pen, 0, 0, w, 0, ['#7affff00', [0.5, '#d8ffff'], '#7affff00']);
          pen.fillRect(0, h / 2 - 5, w, 10);
          glow(pen, w / 2, h / 2, 30, '#ffffff');
        },
      ],
      aim: [
        900,
        96,
        (pen, { w, h }) => {
          // The band fades in over the first 180 of its 900 units and out over the last 180.
          pen.fillStyle = linear(pen, 0, 0, w, 0, ['#0e043000', [0.2, '#0e0430d0'], [0.8, '#0e0430d0'], '#0e043000']);
          pen.fillRect(0, 0, w, h);
          caption(pen, '点击海面，选择激光的方向', w / 2, h / 2, { size: 48, ...CAPTIONS.white });
        },
      ],
    }),
    own(LASER_BUTTON.ready, [200, 200, readyRing]),
    clip(LASER_BUTTON.readyClip, {
      seconds: 1.2,
      moves: {
        scale: { 0: 0.94, 0.6: 1.1, 1.2: 0.94 },
        rotation: { 0: 0, 1.2: 60 },
        opacity: { 0: 190, 0.6: 255, 1.2: 190 },
      },
    }),
    { ...frame(LASER_BUTTON.tipGround, [120, 99, plate(style)], [50, 40, 50, 40]), sheet: FOLDER },
    texture(LASER_BUTTON.spark, [
      40,
      40,
      (pen) => {
        glow(pen, 20, 20, 19, '#7affff');
        glint(pen, 20, 20, 18);
      },
    ]),
    prefab(
      LASER_BUTTON.tipPrefab,
      node(LASER_BUTTON.tipNode, [
        node('Bg', sprite(), [node('tipParticle', { at: [0, 50] }, sprite())]),
        // The bubble is broader than its words.
        node('tipLabel', { at: [21, 50] }, sprite()),
      ]),
    ),
    clip(LASER_BUTTON.tipClip, {
      seconds: 3,
      once: true,
      moves: { scale: { 0: 0.2, 0.18: 1.1, 0.3: 1, 3: 1 }, opacity: { 0: 0, 0.12: 255, 2.6: 255, 3: 0 } },
    }),
    own(LASER_PROFIT.ring, [257, 160, plateRing]),
    own(LASER_PROFIT.failure, [
      249,
      65,
      (pen, { w, h }) => caption(pen, '未命中', w / 2, h / 2, { size: 46, ...CAPTIONS.white }),
    ]),
    ...digits(LASER_PROFIT.ownDigits, numerals(goldAmounts(44))),
    ...digits(LASER_PROFIT.peerDigits, numerals(silverAmounts(44))),
    ...pictures(FOLDER, { rays: [280, 280, aura('#ffe86a', '#ff7af0')] }),
    named(LASER_PROFIT.lightClip, {
      seconds: 1.8,
      pictures: [`${FOLDER}/rays`],
      moves: { rotation: { 0: 0, 1.8: 120 }, opacity: { 0: 0, 0.2: 255, 1.4: 255, 1.8: 0 } },
    }),
  ];
};

/** It leaves the lit crystal alone. */
const readyRing = (pen: Pen): void => {
  pen.translate(100, 100);
  softRing(pen, 80, 30, '#ffe86a');
  softRing(pen, 80, 14, '#ffffff');
  around(pen, 6, 80, (i) => glint(pen, 0, 0, i % 2 ? 12 : 19, '#ffffff'));
};

const plateRing = (pen: Pen): void => {
  pen.translate(128, 80);
  // Flattens the circles below into ellipses: a radius of 120 becomes 72 high, which fits the
  // picture's 160. If this came before the shift, the centre would land at 80 * 0.6 = 48.
  pen.scale(1, 0.6);
  glow(pen, 0, 0, 120, fade('#0e0430', 0.9));
  softRing(pen, 104, 22, '#7affff');
  softRing(pen, 92, 10, '#ff7af0');
};

/**
 * Button and charge are both shown at half the size of their pictures, 90 for 180 and 82 for 164.
 * Changing only one of them would move the lit crystal off the dark one.
 */
export const laserNodes = (): Branch[] => [
  node(LASER_NODES.button, { at: [710, 50], size: [90, 90] }, sprite(`${FOLDER}/button`), [
    node(LASER_NODES.energy, { size: [82, 82] }, sprite(`${FOLDER}/energy`)),
  ]),
  node(LASER_NODES.intro, { size: [1280, 720] }, [
    node('lightNode', [
      node('laserName_light', { at: [0, 70], size: [960, 60] }, sprite(`${FOLDER}/light`)),
      node('laserName_light_1', { at: [0, -70], size: [960, 60] }, sprite(`${FOLDER}/light`)),
    ]),
    node('laserIntroNode', { size: [560, 152] }, sprite(`${FOLDER}/title`)),
  ]),
  node(LASER_NODES.word, [node('word', { at: [640, 190], size: [600, 64] }, sprite(`${FOLDER}/aim`))]),
];

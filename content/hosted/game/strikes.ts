/*
 * Builds the laser, the lightning and the bombs of the bonus games. Pictures are painted as
 * numbered series, film collects such a series by name, and show turns a film into a clip together
 * with a prefab that plays it. The count given when painting must therefore be the count that film
 * asks for. The column of lightning and the jumping bomb are put together by hand, because they
 * need a place, a scale or curves of their own.
 */
import { curve } from '../../../v2/src/packages/write';
import { blast } from '../art/blast';
import { laserBeam, lightning, plasma, strike } from '../art/bolts';
import { bomb } from '../art/bubble-fish';
import { grown } from '../bundle/curves';
import { clip, lights, moments, pictures, prefab, series, type Row } from '../bundle/rows';
import { animation, node, sprite } from '../bundle/tree';

/**
 * One colour for bolt, strike and ball, and for the single picture of the bullet.
 */
const FLASH = '#5ab8ff';
const FOLDER = 'texture/bonus';
/**
 * Pictures in each lightning series. At 15 a second a loop lasts 8 / 15, or about 0.53 seconds.
 */
const COUNT = 8;

/**
 * The laser beam sets both values itself: 12 pictures at 10 a second fill its clip of 1.2 seconds
 * exactly.
 */
const film = (name: string, count = COUNT, rate = 15) => ({ pictures: series(`${FOLDER}/${name}`, count), rate });

/** A node that shows a film, and its clip of the same folder. */
const show = (
  folder: string,
  name: string,
  motion: string,
  shown: ReturnType<typeof film>,
  loop: boolean,
  glow = true,
): Row[] => [
  clip(`animation/bonus/${folder}/${motion}`, {
    duration: shown.pictures.length / shown.rate,
    loop,
    films: { pic: shown },
  }),
  prefab(
    `prefab/bonus/${folder}/${name}`,
    node(name, animation(`animation/bonus/${folder}/${motion}`), [node('pic', sprite(shown.pictures[0]!, { glow }))]),
  ),
];

/**
 * Path of the clip, used again by the prefab. The bolt is 1000 wide and doubled, so with its
 * middle at 1000 it spans 0 to 2000.
 */
const COLUMN = 'animation/bonus/Lighting/LightingColumn';
/**
 * Two hops, of 170 and 60, with one full turn; at the end the bomb swells to 1.25.
 */
const JUMP = 'animation/bonus/Bomb/BombJump';
/**
 * The rate is worked out from this as 14 / 0.8, or 17.5 a second, so the blast lasts 0.8 seconds
 * with any number of pictures.
 */
const BLASTS = 14;

/** Laser, lightning and bombs. */
export const strikes = (): Row[] => [
  ...moments(`${FOLDER}/ani_laser_beam`, 12, [700, 130], laserBeam('#ff4ad0'), 'texture/bonus/laser'),
  ...moments(`${FOLDER}/ani_laser_spark`, 6, [220, 220], strike('#ff6ad8'), 'texture/bonus/laser'),
  clip('animation/bonus/Laser/LaserClip', { duration: 1.2, films: { '': film('ani_laser_beam', 12, 10) } }),

  ...lights([
    ...moments(`${FOLDER}/bolt`, COUNT, [1000, 130], lightning(FLASH), 'texture/bonus/lightning'),
    ...moments(`${FOLDER}/strike`, COUNT, [230, 230], strike(FLASH), 'texture/bonus/lightning'),
    ...moments(`${FOLDER}/ball`, COUNT, [170, 170], plasma(FLASH), 'texture/bonus/lightning'),
  ]),
  clip(COLUMN, { duration: COUNT / 15, loop: true, films: { bolt: film('bolt') } }),
  prefab(
    'prefab/bonus/Lighting/LightingColumn',
    // It reaches 2000 to the right of its own place.
    node('LightingColumn', animation(COLUMN), [
      node('bolt', { at: [1000, 0], scale: [2, 1.6] }, sprite(`${FOLDER}/bolt_1`, { glow: true })),
    ]),
  ),
  ...show('Lighting', 'LightNode', 'LightingPoint', film('strike'), true),
  ...pictures('texture/QuillvaneThunderBeam', {
    pic_lightning_bullet: [170, 170, plasma(FLASH)(0)],
  }),
  ...show('Lighting', 'LightBullet', 'LightBulletExport', film('ball'), true),

  ...pictures(`${FOLDER}/bomb`, {
    bomb: [
      130,
      140,
      (pen) => {
        // The bomb is drawn around the origin, which would otherwise be the picture's corner. This
        // point lies a little left of and below the middle, 65 by 70.
        pen.translate(62, 76);
        bomb(pen);
      },
    ],
  }),
  clip(JUMP, {
    duration: 1,
    curves: {
      bomb: [
        curve('position.y', { 0: 0, 0.3: 170, 0.58: 0, 0.74: 60, 0.9: 0, 1: 0 }, 'smooth'),
        curve('angle', { 0: 0, 0.58: -300, 1: -360 }),
        ...grown({ 0: 0.7, 0.2: 1.1, 0.58: 1, 0.9: 1, 1: 1.25 }),
      ],
    },
  }),
  prefab(
    'prefab/bonus/Bomb/BombNode',
    node('BombNode', animation(JUMP), [node('bomb', sprite(`${FOLDER}/bomb/bomb`))]),
  ),
  ...moments(`${FOLDER}/blast`, BLASTS, [400, 400], blast('#ff8a2a'), 'texture/bonus/blast'),
  ...show('Bomb', 'BombExplosionNode', 'BombExplosion', film('blast', BLASTS, BLASTS / 0.8), false, false),
];

/*
 * Shows free shots as a ring of fire that burns in a loop and a label that pops up and goes again.
 * The label's two clips fit together: the first ends at height 176, full size and fully opaque,
 * and the second starts from there. It uses `motions`, so neither plays by itself.
 */
import { curve } from '../../../v2/src/packages/write';
import { headline } from '../art/big-win';
import { fireRing } from '../art/free-spins';
import { grown } from '../bundle/curves';
import { clip, moments, pictures, prefab, series, type Row } from '../bundle/rows';
import { animation, motions, node, sprite } from '../bundle/tree';

const FOLDER = 'texture/bonus/free';
const CLIPS = 'animation/bonus/CrazyShoot';
const PREFABS = 'prefab/bonus/CrazyShoot';
/** Views of the ring count on exactly so many pictures. */
const FLAMES = 12;
/**
 * Twelve pictures at 12 a second last one second, just the `duration` of the looping clip. Change
 * one of the three and the loop jumps or stops short.
 */
const ring = { pictures: series(`${FOLDER}/ring`, FLAMES), rate: 12 };

/**
 * `moments` must write the same stem and count that `ring` lists, or the film would name pictures
 * that aren't there.
 */
export const freeSpins = (): Row[] => [
  ...moments(`${FOLDER}/ring`, FLAMES, [340, 340], fireRing('#ff6a1a', '#ffd24a')),
  ...pictures(FOLDER, { label: [280, 90, headline('免费射击', '#ff5a1a')] }),
  clip(`${CLIPS}/crazyShootFireBase`, { duration: 1, loop: true, films: { Sprite_1: ring } }),
  prefab(
    `${PREFABS}/CrazyShootFireBase`,
    node('CrazyShootFireBase', animation(`${CLIPS}/crazyShootFireBase`), [node('Sprite_1', sprite(ring.pictures[0]!))]),
  ),
  clip(`${CLIPS}/seatCrazyShootAnimationOn`, {
    duration: 0.8,
    curves: {
      pic: [
        ...grown({ 0: 0.2, 0.3: 1.3, 0.5: 0.94, 0.65: 1 }),
        curve('position.y', { 0: 60, 0.5: 176 }, 'smooth'),
        curve('opacity', { 0: 0, 0.15: 255 }),
      ],
    },
  }),
  clip(`${CLIPS}/seatCrazyShootAnimationOff`, {
    duration: 0.5,
    curves: {
      pic: [
        ...grown({ 0: 1, 0.15: 1.15, 0.5: 0.2 }),
        curve('position.y', { 0: 176 }),
        curve('opacity', { 0: 255, 0.2: 255, 0.5: 0 }),
      ],
    },
  }),
  prefab(
    `${PREFABS}/CrazyShootFreeLabel`,
    node('CrazyShootFreeLabel', motions(`${CLIPS}/seatCrazyShootAnimationOn`, `${CLIPS}/seatCrazyShootAnimationOff`), [
      node('pic', { at: [0, 176] }, sprite(`${FOLDER}/label`)),
    ]),
  ),
];

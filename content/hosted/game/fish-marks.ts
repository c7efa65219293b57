/*
 * Draws the mark of the lock and the circle of purses, and has the clips that move them. Clips
 * find their nodes by name, so the keys `mark`, `ring` and `halo` must match the nodes here. The
 * lock starts inactive and waits to be told to play, while the circle swims at once, since that
 * clip is named first. `BonusCircle_hurt` ends with the halo at 110, where the swimming starts,
 * and with the ring at scale 1, which the swimming clip doesn't set.
 */
import { curve } from '../../../v2/src/packages/write';
import { around, aura, softRing } from '../art/auras';
import { purse } from '../art/bubble-fish';
import { HURT_SECONDS } from '../art/fish-rows';
import { lockMark } from '../art/marks';
import { grown } from '../bundle/curves';
import { clip, pictures, prefab, type Row } from '../bundle/rows';
import { animation, motions, node, sprite } from '../bundle/tree';

export const LIGHTS = 'texture/fish/lights';
/** What can lie on common fish. */
const MARKS = 'texture/fish/marks';
/**
 * Clips are written and named by nodes under this same path, so both sides follow when it changes.
 */
const CLIPS = 'animation/fish';

/** Marks the fish that a player has locked. */
export const lockNode = node('lockNode', { active: false }, [
  node('lockTarget', motions(`${CLIPS}/lockTargetRotate`), [node('mark', sprite(`${MARKS}/lock`))]),
]);

/** What can lie on any fish: the mark of the lock, and the circle under those that bring money. */
export const fishMarks = (): Row[] => [
  ...pictures(
    LIGHTS,
    {
      circle: [
        260,
        260,
        (pen) => {
          // The ring and the purses are laid around the origin, so it goes to the middle of the
          // 260 first.
          pen.translate(130, 130);
          softRing(pen, 112, 26, '#ffc22e');
          // The same 112 as the ring's, so the eight purses sit on it, and over it as they are
          // drawn later.
          around(pen, 8, 112, () => {
            pen.scale(0.16, 0.16);
            purse(pen);
          });
        },
      ],
      halo: [260, 260, aura('#ffb52a', '#fff0a0')],
    },
    MARKS,
  ),
  ...pictures(MARKS, { lock: [230, 230, lockMark] }),
  clip(`${CLIPS}/lockTargetRotate`, {
    duration: 4,
    loop: true,
    curves: { mark: [curve('angle', { 0: 0, 4: -360 }), ...grown({ 0: 1.25, 0.3: 1, 2: 1.06, 4: 1 })] },
  }),
  clip(`${CLIPS}/BonusCircle_swim`, {
    duration: 6,
    loop: true,
    curves: {
      ring: [curve('angle', { 0: 0, 6: -360 })],
      halo: [curve('opacity', { 0: 110, 1.5: 200, 3: 110, 4.5: 200, 6: 110 }, 'smooth')],
    },
  }),
  clip(`${CLIPS}/BonusCircle_hurt`, {
    duration: HURT_SECONDS,
    curves: {
      ring: grown({ 0: 1.15, [HURT_SECONDS]: 1 }),
      halo: [curve('opacity', { 0: 255, [HURT_SECONDS]: 110 })],
    },
  }),
  prefab(
    'prefab/fish/FishNormal',
    node('FishNormal', [
      node('BonusCircle', animation(`${CLIPS}/BonusCircle_swim`, `${CLIPS}/BonusCircle_hurt`), [
        node('halo', sprite(`${LIGHTS}/halo`)),
        node('ring', sprite(`${LIGHTS}/circle`)),
      ]),
    ]),
  ),
];

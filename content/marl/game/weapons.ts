/*
 * Draws the special weapons and builds the clips, prefabs, signs and sounds that show them.
 * `weapons` is the entry: it puts the rows of `tracks`, which are the same for each game, before
 * those that depend on the game's style and coin burst. A painter gets its share of the film first
 * and then a pen and box, so one function yields all frames of a film. Clips and prefabs find
 * those frames by name, so a stem must be spelt alike where it is drawn and where it is shown.
 */
import { COIN_BURSTS } from '../../../v2/src/mirror-marl/art/coins';
import { SOUND_NAMES } from '../../../v2/src/mirror-marl/art/sounds';
import { WEAPON_READY, WEAPON_TRACKS } from '../../../v2/src/mirror-marl/art/weapons';
import { glint } from '../../creatures/volume';
import { softRing } from '../../hosted/art/auras';
import { blast } from '../../hosted/art/blast';
import { barFill, plate } from '../../hosted/art/boards';
import { laserBeam, lightning, strike } from '../../hosted/art/bolts';
import { bomb, laserCrystal } from '../../hosted/art/bubble-fish';
import { explosion, laserFires, lightningStrikes } from '../../hosted/art/sounds';
import { caption, CAPTIONS, glow, SOUNDS, type Box, type Pen } from '../../kit';
import { clip } from '../build/clips';
import { moments, pictureAtlas, pictures, series, sound, type Drawn, type Row } from '../build/rows';
import { node, prefab, sprite, type Branch } from '../build/tree';
import type { MarlLook } from '../look';

/**
 * A film's painter: `share` is how far the film has run, and the function it returns paints that
 * one frame.
 */
type Moment = (share: number) => (pen: Pen, box: Box) => void;

/** What is painted from left to right, from the foot to the top. */
export const upwards =
  (moment: Moment): Moment =>
  (share) =>
  (pen, { w, h }) => {
    // With the origin at the foot and a quarter turn back, the painter's x runs up the picture and
    // its y runs to the right. Width and height are therefore swapped in the box handed on: a beam
    // of 150 by 620 is painted as 620 by 150, and its x of 620 lands on the top edge.
    pen.translate(0, h);
    pen.rotate(-Math.PI / 2);
    moment(share)(pen, { x: 0, y: 0, w: h, h: w });
  };

/** A weapon in a ball of light, on its way from the fish to the cannon. */
const prize: Moment =
  (share) =>
  (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    // Two beats in one run of the film. The sine is zero at share 0 and at share 1, so the film
    // can repeat without a jump; at share 1/8 the light is at its widest, 1.06.
    const beat = 1 + 0.06 * Math.sin(share * 4 * Math.PI);
    glow(pen, 0, 0, w * 0.48 * beat, '#7ad8ff', 0.9);
    softRing(pen, w * 0.36 * beat, 14, '#c8f4ff');
    // Keeps the smaller scale to the crystal; the glints below are placed and sized in the
    // unscaled box.
    pen.save();
    pen.scale(0.8, 0.8);
    laserCrystal(pen);
    pen.restore();
    for (let i = 0; i < 5; i++) {
      // Five glints a fifth of a turn apart go round once, so the last picture leads back into the
      // first.
      const turn = (share + i / 5) * 2 * Math.PI;
      glint(pen, Math.cos(turn) * w * 0.36, Math.sin(turn) * w * 0.36, 12, '#ffffff');
    }
  };

const arriving: Moment =
  (share) =>
  (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    // The light fades as it widens. Halfway, in a box of 220, the glow measures 0.46 * 0.7 * 220,
    // about 71, and the ring about 60 with a width of 11. The added 1 keeps the ring from reaching
    // zero width at the end.
    const left = 1 - share;
    glow(pen, 0, 0, w * 0.46 * (0.4 + share * 0.6), '#fff0b0', left);
    softRing(pen, w * 0.42 * (0.3 + 0.7 * share), 20 * left + 1, '#7ad8ff', left);
  };

const turning: Moment =
  (share) =>
  (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    // One whole turn, so a repeated film spins on without a jerk.
    pen.rotate(share * 2 * Math.PI);
    pen.scale(0.9, 0.9);
    bomb(pen);
  };

/**
 * Shared by the painting and by the clips below: a clip that counted more frames than were painted
 * would name pictures that do not exist.
 */
const FRAMES = 8;
/**
 * `more` is spread last, so it can add events or moves and would also win over `seconds` and
 * `pictures`.
 */
const film = (stem: string, seconds: number, more = {}) => ({ seconds, pictures: series(stem, FRAMES), ...more });

/**
 * Matched by position with `WEAPON_READY.words`, so the order matters and each name there needs a
 * word here.
 */
const WORDS = ['电磁炮', '连环弹', '闪电链'];

/**
 * Pictures come first, then the clips and prefabs that use them. Each prefab shows frame 1 until
 * its clip takes over. Clips with `below` move a child, so their path has to lead to the node that
 * the prefab creates; the others change the node they play on.
 */
const tracks = (): Row[] => {
  const { electric, flight, impact, link, burst, acquire, collected } = WEAPON_TRACKS;
  return [
    ...moments('weapons/beam', FRAMES, [150, 620], upwards(laserBeam('#5ad8ff')), 'weapons/beam'),
    ...moments('weapons/bomb', FRAMES, [100, 100], turning, 'weapons'),
    ...moments('weapons/blast', FRAMES, [330, 330], blast('#ff7a3a'), 'weapons/blast'),
    ...moments('weapons/link', FRAMES, [90, 256], upwards(lightning('#8f9aff')), 'weapons'),
    ...moments('weapons/strike', FRAMES, [180, 180], strike('#8f9aff'), 'weapons'),
    ...moments('weapons/prize', FRAMES, [200, 200], prize, 'weapons'),
    ...moments('weapons/arrival', FRAMES, [220, 220], arriving, 'weapons'),

    clip(electric.clip, { seconds: 0.9, below: { [electric.path]: { pictures: series('weapons/beam', FRAMES) } } }),
    prefab(
      electric.prefab,
      node('weapon', [node(electric.node, { anchor: [0.5, 0], scale: [1.1, 2.1] }, sprite('weapons/beam_1'))]),
    ),
    clip(flight.clip, film('weapons/bomb', 0.6)),
    clip(impact.clip, film('weapons/blast', 0.7, { events: { 0.66: 'shootOver' } })),
    prefab(flight.prefab, node('bomb', sprite('weapons/bomb_1'))),
    clip(link.clip, { seconds: 0.5, below: { [link.path]: { pictures: series('weapons/link', FRAMES) } } }),
    clip(burst.clip, { seconds: 0.5, below: { [burst.path]: { pictures: series('weapons/strike', FRAMES) } } }),
    prefab(
      link.prefab,
      node('chain', [node(link.node, sprite('weapons/link_1')), node(burst.node, sprite('weapons/strike_1'))]),
    ),
    clip(acquire.clip, film('weapons/prize', 1)),
    clip(collected.clip, film('weapons/arrival', 1, { moves: { opacity: { 0: 255, 0.7: 255, 1: 0 } } })),
    prefab(acquire.prefab, node('weaponGet', [node(acquire.node, sprite('weapons/prize_1'))])),
  ];
};

/**
 * Size of the full bar as shown. Its backing is 8 larger each way, 128 by 20, which leaves a rim
 * of 4. The pictures are painted at twice these sizes: 240 by 24 for the fill and 256 by 40 for
 * the backing. The fill is anchored at its left end, so a change of width moves only the right
 * end.
 */
const BAR: readonly [w: number, h: number] = [120, 12];

/** Over a cannon, which weapon waits there and for how long. */
const readySign = (i: number): Branch =>
  node(`weapon${i + 1}`, [
    node('icon', { at: [0, 14], size: [132, 38] }, sprite()),
    node('barBg', { at: [0, -14], size: [BAR[0] + 8, BAR[1] + 8] }, sprite('weapons/bar'), [
      node('bar', { at: [-BAR[0] / 2, 0], size: BAR, anchor: [0, 0.5] }, sprite('weapons/fill')),
    ]),
  ]);

/** What the three weapon fish bring. */
export function weapons({ sourceId, style }: MarlLook): Row[] {
  // Each game with the weapons trait needs an entry here, since its clip and prefab are read
  // without a check. An entry without `node` puts the burst on the root itself instead of on a
  // child.
  const burst = COIN_BURSTS[sourceId]!;
  // Twice the 132 by 38 at which the icon over the cannon is shown.
  const word = (text: string): Drawn => [
    264,
    76,
    (pen, { w, h }) => caption(pen, text, w / 2, h / 2, { size: 56, ...CAPTIONS.gold }),
  ];
  return [
    ...tracks(),
    ...pictures('weapons', {
      bar: [256, 40, plate(style)],
      fill: [240, 24, barFill],
    }),
    ...pictureAtlas(
      WEAPON_READY.atlas,
      Object.fromEntries(WEAPON_READY.words.map((name, i) => [name, word(WORDS[i]!)])),
    ),
    prefab(WEAPON_READY.prefab, node(WEAPON_READY.node, [0, 1, 2].map(readySign))),
    // The burst behind an amount is that of a caught fish.
    clip(burst.clip, { seconds: 0.5, pictures: series('hits/flash2', 10) }),
    prefab(
      burst.prefab,
      burst.node
        ? node('coins', [node(burst.node, { scale: 1.3 }, sprite('hits/flash2_1'))])
        : node('coins', { scale: 1.3 }, sprite('hits/flash2_1')),
    ),
    sound(SOUND_NAMES.weapons[51], laserFires),
    sound(SOUND_NAMES.weapons[52], SOUNDS.heavyShot),
    sound(SOUND_NAMES.weapons[53], lightningStrikes),
    sound(SOUND_NAMES.bombLands, explosion),
  ];
}

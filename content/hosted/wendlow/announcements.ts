/*
 * Announces a boss with music, pictures, two clips and a tree of nodes. The main clip finds the
 * nodes by name, so base, rays, beast and title must be spelled alike in its curves and in the
 * tree. Rays also carries a clip of its own that turns it while the main one changes its size and
 * opacity. The nodes that fade in start at opacity 0, as their curves do.
 */
import { ALARM_BESIDE } from '../../../v2/src/vosk/boss/alarm';
import { curve } from '../../../v2/src/packages/write';
import { headline, sunburst } from '../art/big-win';
import { swimFrames } from '../art/fish-rows';
import { grown } from '../bundle/curves';
import { clip, pictures, sound, type Row } from '../bundle/rows';
import { motions, node, sprite, type Branch } from '../bundle/tree';
import { BEAST_SONG } from '../game/music';
import type { Box, Pen } from '../../kit';
import { bossBubbles } from './bubbles';

const BOSS = 'animation/anim/boss';
/**
 * Length of both clips and time of their last keys. The other keys are fixed numbers up to 2.8, so
 * it has to stay above that.
 */
const SECONDS = 3.4;

/** A red frame of light around the stage. At its edges it is as strong as what goes on beside it. */
const alarm = (pen: Pen, { w, h }: Box): void => {
  // Solid strips at the sides, then rings at full strength, then rings that fade out, each
  // measured in pixels of the picture.
  const [sides, edge, fade] = [20, 18, 50];
  pen.fillStyle = pen.strokeStyle = ALARM_BESIDE;
  // Must come before the loop, which lowers the pen's alpha.
  for (const x of [0, w - sides]) pen.fillRect(x, 0, sides, h);
  for (let inset = 0; inset < edge + fade; inset++) {
    // Rings 0 to 18 have full strength; after that the square makes the light fall quickly. Ring
    // 43 has 25 of 50 left, which gives 0.25.
    pen.globalAlpha = Math.min(1, (edge + fade - inset) / fade) ** 2;
    // The half pixel puts a line of width 1 exactly on one row of pixels, so neighbouring rings do
    // not overlap and add up.
    pen.strokeRect(sides + inset + 0.5, inset + 0.5, w - 2 * (sides + inset) - 1, h - 2 * inset - 1);
  }
};

/**
 * The alarm picture is small and is scaled by 4.75 in the tree, to 2280 by 1282.5. In the main
 * clip the light peaks at 0.3, 1.3 and 2.3. The beast rushes in from 1500, drifts from 60 to -40
 * between 0.9 and 2.6, and leaves on the left. The title waits unseen until 0.7.
 */
export const ANNOUNCEMENT_ART: readonly Row[] = [
  sound('audio/BGM_Boss', BEAST_SONG),
  ...pictures('texture/boss', {
    title: [900, 230, headline('深渊巨兽来袭', '#ff2a1a')],
    rays: [400, 400, sunburst('#ff9a6a', '#d0101a')],
    alarm: [480, 270, alarm],
  }),
  clip(`${BOSS}/BossComing`, {
    duration: SECONDS,
    curves: {
      base: [curve('opacity', { 0: 0, 0.3: 255, 0.8: 90, 1.3: 255, 1.8: 90, 2.3: 255, [SECONDS]: 0 }, 'smooth')],
      rays: [
        ...grown({ 0: 0.4, 0.6: 3, [SECONDS]: 3.4 }),
        curve('opacity', { 0: 0, 0.3: 200, 2.8: 200, [SECONDS]: 0 }),
      ],
      beast: [
        curve('position.x', { 0: 1500, 0.9: 60, 2.6: -40, [SECONDS]: -1500 }, 'smooth'),
        curve('opacity', { 0: 255 }),
      ],
      title: [
        ...grown({ 0: 0.2, 0.7: 0.2, 1: 1.25, 1.15: 1, 2.8: 1.04, [SECONDS]: 1.5 }),
        curve('opacity', { 0: 0, 0.7: 0, 0.82: 255, 2.8: 255, [SECONDS]: 0 }),
      ],
    },
  }),
  clip(`${BOSS}/bossComing_Coin`, { duration: SECONDS, curves: { '': [curve('angle', { 0: 0, [SECONDS]: -130 })] } }),
];

/** The beast of the deep is on its way. */
export const bossComing: Branch = node('bossComing', { active: false }, motions(`${BOSS}/BossComing`), [
  // Larger than the stage with its margin: some clients lay the title above the middle.
  node('base', { scale: 4.75, opacity: 0 }, sprite('texture/boss/alarm')),
  node('rays', { opacity: 0 }, sprite('texture/boss/rays', { glow: true }), motions(`${BOSS}/bossComing_Coin`)),
  node('beast', { at: [1500, 60] }, sprite(swimFrames('Fish_22')[2]!)),
  bossBubbles,
  node('title', { at: [0, -190], opacity: 0 }, sprite('texture/boss/title')),
]);

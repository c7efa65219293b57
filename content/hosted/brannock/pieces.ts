/*
 * Builds rows for a bundle: nets that swell, turn and fade, a sunburst behind a catch, three
 * sounds and two fonts of digits. Rows refer to each other only by path, so a path has to be
 * spelled the same where a row is defined and where a prefab or clip names it. The six net prefabs
 * share one clip, whose `net` curves move the child of that name. Nothing is drawn or written
 * here: that happens when a bundle is made from the rows.
 */
import { curve } from '../../../v2/src/packages/write';
import { sunburst } from '../art/big-win';
import { amounts, goldAmounts } from '../art/digits';
import { treasureOpens } from '../art/sounds';
import { SOUNDS } from '../../kit';
import { grown } from '../bundle/curves';
import { font } from '../bundle/fonts';
import { clip, pictures, prefab, sound, type Row } from '../bundle/rows';
import { animation, motions, node, sprite } from '../bundle/tree';

/**
 * Seconds. It is both the clip's length and the last key of its curves, so it must stay above 0.3,
 * the latest key before it. The net is opaque until 0.3 and fades over the remaining 0.2.
 */
const NET = 0.5;
/**
 * Seconds, shared by the two clips of `BigFishHitBG`, so that the turning ends with the fading. It
 * must stay above 1.3, the last fixed key of the size.
 */
const CATCH = 1.6;

/** What only this game has: nets that open, and the light behind a great catch. */
export const PIECES: readonly Row[] = [
  clip('animation/fishNet/FishNet', {
    duration: NET,
    curves: {
      net: [
        ...grown({ 0: 0.2, 0.16: 1.1, 0.26: 1, [NET]: 1.1 }),
        curve('angle', { 0: 0, [NET]: 24 }),
        curve('opacity', { 0: 255, 0.3: 255, [NET]: 0 }),
      ],
    },
  }),
  ...[1, 2, 3, 4, 5, 6].map((n) =>
    prefab(
      `prefab/fishNet/FishNet_${n}`,
      node(`FishNet_${n}`, motions('animation/fishNet/FishNet'), [
        node('net', sprite(`texture/QuillvaneTowerFx/pic_net_${n}`)),
      ]),
    ),
  ),
  clip('animation/coin/fadeout', { duration: 0.5, curves: { '': [curve('opacity', { 0: 255, 0.5: 0 })] } }),

  ...pictures('texture/coin/catch', { base: [330, 330, sunburst('#fff0d8', '#ff8ab8')] }),
  clip('animation/coin/bigCoinFishBase', {
    duration: CATCH,
    curves: {
      base: [...grown({ 0: 0.4, 0.3: 2.4, 1.3: 2.2, [CATCH]: 1 }), curve('opacity', { 0: 255, 1.2: 255, [CATCH]: 0 })],
    },
  }),
  clip('animation/coin/light', { duration: CATCH, curves: { '': [curve('angle', { 0: 0, [CATCH]: -110 })] } }),
  prefab(
    'prefab/coin/BigFishHitBG',
    node('BigFishHitBG', motions('animation/coin/bigCoinFishBase', 'animation/coin/light'), [
      node('base', { scale: 2 }, sprite('texture/coin/catch/base'), animation('animation/coin/light')),
    ]),
  ),

  sound('audio/BNHit', SOUNDS.net),
  sound('audio/BNSwitchWeapon', SOUNDS.open),
  sound('audio/BNTreasureOpen', treasureOpens),

  ...font('font/30102_num_angry_puffer', amounts(60, ['#fff6c0', '#ffb03a', '#ff5a2a'], '#4a0a00')),
  ...font('font/purse', goldAmounts(96), '3a5efl29xCg5JJaNVXNBR/'),
];

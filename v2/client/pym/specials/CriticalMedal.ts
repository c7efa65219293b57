/*
 * Builds the medal for one critical capture and hands it back as a show that its owner ticks and
 * disposes. The armature is dressed slot by slot first, with portrait, ribbon, amount and message,
 * and joins the layer when all that has succeeded. From then on a MedalCourse moves it by the time
 * since the award.
 */
import type { SceneNode } from '../../../../engine/index';
import { requireValue } from '../../../src/primitives';
import { speciesSymbol } from '../../../src/pym/capture/species';
import type { PymCritical } from '../../../src/records/pym';
import type { Award } from '../../battle-base/award';
import {
  dragonArmature,
  dragonMoney,
  dragonOriginalSlotDisplay,
  dragonSlotDisplay,
  dragonSlotImage,
  dragonSound,
} from '../art';
import { CRITICAL_MULTIPLES } from '../captures/critical';
import { MedalCourse } from '../captures/medals/MedalCourse';
import type { CriticalMedalLook } from '../games/PymGame';
import type { Show } from '../staging/Shows';
import { pinPicture } from './slot-picture';

const MONEY_BOSS = 'dragon7001_104';

/** The picture on the medal's ribbon, by multiple. */
const RIBBONS: ReadonlyMap<number, number> = new Map([
  [3, 0],
  [10, 1],
  [7, 2],
]);

const WIDEST = 250;
const CLIPS = ['Start', 'Loop', 'End'] as const;

export interface CriticalMedal extends Show {
  readonly own: boolean;
}

/** The medal of a critical capture in the middle of the screen, whoever made it. */
export function criticalMedal(
  layer: SceneNode,
  { capture, own, now }: Award,
  { multiple }: PymCritical,
  { skeleton, scale, font, hasPortrait, sound }: CriticalMedalLook,
): CriticalMedal {
  const { species, reward } = capture;
  const armatureName = species === MONEY_BOSS ? 'Critical_Bonus_02' : 'Critical_Medal';
  const medal = dragonArmature(skeleton, armatureName, 'Start');
  const { armature, node } = medal;
  try {
    // Asked before the slots are filled, since the medal needs its start, loop and end clips to
    // run its course.
    requireValue(
      CLIPS.every((clip) => armature.animation.hasAnimation(clip)),
      'PYM_MEDAL_CLIP_MISSING',
    );
    if (hasPortrait) {
      dragonOriginalSlotDisplay(armature, skeleton, armatureName, 'Fish', `Symbol_${speciesSymbol(species)}`);
    }
    pinPicture(armature.getSlot('Times'), RIBBONS.get(multiple)!);
    const amount = dragonMoney(reward, font);
    // Long amounts shrink to 250: a width of 500 gives 0.5, one of 200 stays at 1. The inner
    // maximum avoids dividing by a width of zero.
    const fit = Math.min(1, WIDEST / Math.max(1, amount.width));
    dragonSlotDisplay(armature.getSlot('FNT'), amount.scale(fit).at((-amount.width * fit) / 2, -25 * fit));
    dragonSlotImage(armature, 'MSG', `Battle_Critical_Medal_MSG_${multiple}X_cn_png`);
    if (own) {
      // The place of the multiple in the list picks the sounds: place 0 plays `sound` itself and
      // CoinGetSpecial1, place 1 the next of both.
      const rank = CRITICAL_MULTIPLES.indexOf(multiple);
      if (sound !== undefined) dragonSound(sound + rank);
      dragonSound(`CoinGetSpecial${rank + 1}`);
    }
  } catch (error) {
    // The armature was made before the try, and a caller that gets an error has no show to
    // dispose, so it is freed here.
    medal.dispose();
    throw error;
  }
  layer.add(node).at(640, 295).scale(scale).input = 'off';
  const course = new MedalCourse(medal);
  return { own, tick: (at) => course.tick(at - now), dispose: () => medal.dispose() };
}

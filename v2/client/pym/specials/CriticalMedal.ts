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
import { MedalCourse } from '../captures/medals/MedalCourse';
import type { Show } from '../staging/Shows';
import { pinPicture } from './slot-picture';

interface Look {
  readonly skeleton: string;
  readonly scale: number;
  readonly font: string;
}

const LOOKS: ReadonlyMap<number, Look> = new Map([
  [7001, { skeleton: 'Critical_Medal', scale: 0.8, font: 'Battle_WinMedal_FNT' }],
  [7004, { skeleton: 'Medal', scale: 0.9, font: 'Battle_WinBoard_FNT' }],
]);
const MONEY_BOSS = 'dragon7001_104';

/** By multiple: the picture on the medal's ribbon, and what the winner hears. */
const CRITICALS: ReadonlyMap<
  number,
  { times: number; sounds: Readonly<Record<number, readonly (number | string)[]>> }
> = new Map(
  (
    [
      [3, 0],
      [10, 1],
      [7, 2],
    ] as const
  ).map(([multiple, times]) => {
    const rank = [3, 7, 10].indexOf(multiple);
    const coins = `CoinGetSpecial${rank + 1}`;
    return [multiple, { times, sounds: { 7001: [1504 + rank, coins], 7004: [coins] } }];
  }),
);

const WIDEST = 250;
const CLIPS = ['Start', 'Loop', 'End'] as const;

/** True when the pack shows criticals with a medal. 7003 sprays coins instead. */
export const hasCriticalMedal = (pack: number): boolean => LOOKS.has(pack);

export interface CriticalMedal extends Show {
  readonly own: boolean;
}

/** The medal of a critical capture in the middle of the screen, whoever made it. */
export function criticalMedal(
  layer: SceneNode,
  { pack, capture, own, now }: Award,
  { multiple }: PymCritical,
): CriticalMedal {
  const { skeleton, scale, font } = LOOKS.get(pack)!;
  const { species, reward } = capture;
  const armatureName = species === MONEY_BOSS ? 'Critical_Bonus_02' : 'Critical_Medal';
  const medal = dragonArmature(skeleton, armatureName, 'Start');
  const { armature, node } = medal;
  try {
    requireValue(
      CLIPS.every((clip) => armature.animation.hasAnimation(clip)),
      'PYM_MEDAL_CLIP_MISSING',
    );
    const { times, sounds } = CRITICALS.get(multiple)!;
    if (pack === 7004) {
      dragonOriginalSlotDisplay(armature, skeleton, armatureName, 'Fish', `Symbol_${speciesSymbol(species)}`);
    }
    pinPicture(armature.getSlot('Times'), times);
    const amount = dragonMoney(reward, font);
    const fit = Math.min(1, WIDEST / Math.max(1, amount.width));
    dragonSlotDisplay(armature.getSlot('FNT'), amount.scale(fit).at((-amount.width * fit) / 2, -25 * fit));
    dragonSlotImage(armature, 'MSG', `Battle_Critical_Medal_MSG_${multiple}X_cn_png`);
    if (own) for (const sound of sounds[pack]!) dragonSound(sound);
  } catch (error) {
    medal.dispose();
    throw error;
  }
  layer.add(node).at(640, 295).scale(scale).input = 'off';
  const course = new MedalCourse(medal);
  return { own, tick: (at) => course.tick(at - now), dispose: () => medal.dispose() };
}

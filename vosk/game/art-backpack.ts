import type { ArtRow } from '../../hosted/kit/art';

const ACHIEVEMENT = { kind: 'picture', bundle: 'achievement' } as const;

/** What the games with a backpack show of it. */
export const BACKPACK_ART = {
  bag: { ...ACHIEVEMENT, path: 'texture/AchievementUI/btn_bag_1_up', size: [118, 118], means: 'opens the backpack' },
  bagIcon: { ...ACHIEVEMENT, path: 'texture/AchievementUI/btn_bag_icon1', size: [79, 79], means: 'lies on it' },
} as const satisfies Readonly<Record<string, ArtRow>>;

export type BackpackKey = keyof typeof BACKPACK_ART;

/*
 * Builds the rows for the backpack's button and its contents. Item names serve both as keys and as
 * the last part of their paths, so a new item needs no row of its own, but its name must match its
 * picture.
 */
import type { ArtRow } from '../../hosted/kit/art';

const ACHIEVEMENT = { kind: 'picture', bundle: 'achievement' } as const;

/**
 * The literal counts become part of the key type: 10 gives "item_freebullet_1x10". Widened to
 * number, they would let misspelt counts pass.
 */
const FREE_SHOTS = [10, 20, 30, 50, 100] as const;

/** Pictures of what can be in the backpack. */
export const ITEM_PICTURES = [
  ...(['item_bomb', 'item_wheel', 'item_thunder', 'item_pouch', 'item_nuclear', 'item_envelope'] as const),
  ...FREE_SHOTS.map((count) => `item_freebullet_1x${count}` as const),
] as const;

type ItemKey = (typeof ITEM_PICTURES)[number];

const itemRow = (name: ItemKey): [ItemKey, ArtRow] => [
  name,
  { ...ACHIEVEMENT, path: `texture/AchievementItem/${name}`, size: [72, 72], means: 'a thing in the backpack' },
];

const PANEL = {
  bag: { ...ACHIEVEMENT, path: 'texture/AchievementUI/btn_bag_1_up', size: [118, 118], means: 'opens the backpack' },
  bagIcon: { ...ACHIEVEMENT, path: 'texture/AchievementUI/btn_bag_icon1', size: [79, 79], means: 'lies on it' },
} as const satisfies Readonly<Record<string, ArtRow>>;

export type BackpackKey = keyof typeof PANEL | ItemKey;

/** What the games with a backpack show of it. */
export const BACKPACK_ART = {
  ...PANEL,
  ...Object.fromEntries(ITEM_PICTURES.map(itemRow)),
} as Readonly<Record<BackpackKey, ArtRow>>;

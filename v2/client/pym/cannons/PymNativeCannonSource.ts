/*
 * Builds the table of ordinary cannons for three games, from which pymNativeCannonSpec takes what
 * a seat shows. A game lists its attack modes, and a mode names one fort for each bet level; that
 * id leads to an entry with the fort's row, body, bullet, projectile and net. The entries are
 * computed: `forts` goes through the groups and the three levels and asks the game for its art,
 * and `entry` turns that into rows. Ids therefore have to agree between modes and groups.
 */
import { byGame } from '../../../src/pym/by-game';
import type { PymDisplayRecord } from '../../../src/records/pym-art';
import {
  bullet,
  display,
  effectFx,
  fort,
  GUN_LABELS,
  PLAIN_LABELS,
  type PymBulletRow,
  type PymEffectFx,
  type PymFortRow,
} from '../weapons/weapon-rows';

/**
 * Index into `betLevelFortIDs`. The art counts from 1, so level 0 here is art level 1.
 */
export type BetLevel = 0 | 1 | 2;

/** A way of firing, and its fort for each bet level. */
export interface PymAttackRow {
  id: number;
  enumName: string;
  className: string;
  isAimNext: boolean;
  isReleaseLockBet: boolean;
  isTargetSymbol: boolean;
  /**
   * Each id must be a key of the same pack's `forts`, as the lookup doesn't check.
   */
  betLevelFortIDs: readonly [number, number, number];
  manualCoolDownTime: number;
  autoCoolDownTime: number;
}

export interface PymNetRow {
  effectId: number;
  fx: PymEffectFx;
  db: PymDisplayRecord;
  delayMs: number;
}

/** All that one fort shows. */
export interface PymFortEntry {
  fort: PymFortRow;
  body: PymDisplayRecord;
  bullet: PymBulletRow;
  projectile: PymDisplayRecord;
  net: readonly PymNetRow[];
}

export interface PymNativeCannonPack {
  modes: readonly PymAttackRow[];
  /**
   * Order counts: pymOrdinaryFort takes the first entry for the whole game, here fort 11.
   */
  forts: ReadonlyMap<number, PymFortEntry>;
}

/** Where shots leave a fort's art, relative to its pivot. */
export const PYM_NATIVE_MUZZLE = { x: 0, y: -50 } as const;

const attack = (id: number, enumName: string, forts: PymAttackRow['betLevelFortIDs']): PymAttackRow => ({
  id,
  enumName,
  className: `${enumName}AttackModeStrategy`,
  isAimNext: enumName === 'ContFireByClickSymbol',
  isReleaseLockBet: true,
  isTargetSymbol: enumName === 'ContFireByClickSymbol',
  betLevelFortIDs: forts,
  manualCoolDownTime: 100,
  autoCoolDownTime: 166,
});

/** What a pack draws at a level, 1 to 3. */
interface LevelArt {
  skeleton: string;
  body: string;
  projectile: string;
  /**
   * Display id and effect id may differ, as 115 and 1 do in 7001. `entry` therefore sets
   * `dragonBonesDataID` from `id` after it has spread the effect row, so that this value wins.
   */
  net: { id: number; effect: number; name: string; armature: string; animation?: string };
  labels: typeof PLAIN_LABELS;
}

/**
 * Fort and bullet share one id, but body and projectile ids come from the level alone. Forts 11
 * and 21 thus have the same body 301, which lets PymNativeCannon keep its figure when only the
 * mode changes.
 */
function entry(id: number, group: number, fortName: string, bulletName: string, level: number, art: LevelArt) {
  const { skeleton, net } = art;
  const scatter = [true, 10] as const;
  const shown: PymFortEntry = {
    fort: fort({
      id,
      enumName: `${fortName}${level}`,
      bulletType: 0,
      surfaceGroup: group,
      fortDBID: 300 + level,
      changeFortSoundID: 1301,
      fireSoundID: 1302,
      ...art.labels,
    }),
    body: display(300 + level, `NormalFort${level}`, skeleton, art.body),
    bullet: bullet(
      {
        id,
        enumName: `${bulletName}${level}`,
        bulletType: 0,
        netEffectID: net.effect,
        bulletResID: 100 + level,
      },
      [scatter, scatter, scatter],
    ),
    projectile: display(100 + level, `NormalBullet${level}`, skeleton, art.projectile),
    net: [
      {
        effectId: net.effect,
        fx: { ...effectFx(net.effect, net.name, net.animation), dragonBonesDataID: net.id },
        db: display(net.id, net.name, skeleton, net.armature),
        delayMs: 0,
      },
    ],
  };
  return [id, shown] as const;
}

type FortGroup = readonly [firstId: number, group: number, fortName: string, bulletName: string];

/**
 * Level 3 of the group that starts at 21 gets the id 21 + 3 - 1 = 23. The map keeps the order of
 * the groups.
 */
const forts = (groups: readonly FortGroup[], artOf: (level: number) => LevelArt) =>
  new Map(
    groups.flatMap(([first, group, fortName, bulletName]) =>
      [1, 2, 3].map((level) => entry(first + level - 1, group, fortName, bulletName, level, artOf(level))),
    ),
  );

const LEVELS_11 = [11, 12, 13] as const;
const LEVELS_21 = [21, 22, 23] as const;
const LEVELS_31 = [31, 32, 33] as const;

/**
 * Mode ids don't mean the same in every game: 2 is ContFireByClickSymbol here, but
 * ContFireByClickBG in 7001. Look modes up by `enumName`, as pymNativeCannonSpec does.
 */
const ONE_FORT_A_MODE = {
  modes: [
    attack(1, 'OneFireByClickBG', LEVELS_11),
    attack(2, 'ContFireByClickSymbol', LEVELS_21),
    attack(3, 'ContFireByClickBG', LEVELS_31),
  ],
  groups: [
    [11, 1, 'NormalBaseLevel', 'NormalBulletLevel'],
    [21, 2, 'AimBaseLevel', 'AimBulletLevel'],
    [31, 3, 'AiBaseLevel', 'AiBulletLevel'],
  ],
} as const;

/**
 * In 7001 both fort groups have surface group 1, so a new cannon replaces the old one at once. In
 * 7003 and 7004 each mode has a surface group of its own: when mode and level change together, the
 * old cannon leaves with an animation while the new one arrives.
 */
export const PYM_NATIVE_CANNON_SOURCE = byGame<PymNativeCannonPack>({
  7001: {
    modes: [
      attack(1, 'OneFireByClickBG', LEVELS_11),
      attack(2, 'ContFireByClickBG', LEVELS_11),
      attack(3, 'ContFireByClickSymbol', LEVELS_21),
    ],
    forts: forts(
      [
        [11, 1, 'NormalBaseLevel', 'NormalBaseLevel'],
        [21, 1, 'NormalLockLevel', 'LockBaseLevel'],
      ],
      (level) => ({
        skeleton: 'FishGun',
        body: `BasicGun_L${level}`,
        projectile: `BasicBullet_L${level}`,
        net: { id: 115, effect: 1, name: 'NormalBulletNet', armature: 'Gun_Hit' },
        labels: GUN_LABELS,
      }),
    ),
  },
  7003: {
    modes: ONE_FORT_A_MODE.modes,
    forts: forts(ONE_FORT_A_MODE.groups, (level) => ({
      skeleton: 'Battle_FishGun',
      body: `Normal_Gun_${level}`,
      projectile: `Normal_Gun_${level}_Bullet`,
      net: {
        id: 110 + level,
        effect: 110 + level,
        name: `NormalBulletNetL${level}`,
        armature: `Normal_Gun_${level}_Hit`,
        animation: 'null',
      },
      labels: PLAIN_LABELS,
    })),
  },
  7004: {
    modes: ONE_FORT_A_MODE.modes,
    forts: forts(ONE_FORT_A_MODE.groups, (level) => ({
      skeleton: 'Battle_FishGun',
      body: `Normal_Gun_${level}`,
      projectile: 'Normal_Bullet',
      net: {
        id: 109 + level,
        effect: 109 + level,
        name: `NormalBulletNetL${level}`,
        armature: `Normal_Hit_${level}`,
      },
      labels: PLAIN_LABELS,
    })),
  },
});

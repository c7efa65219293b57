/*
 * Spells out the special weapons of game 7001 in code, and offers them as a map from bullet type
 * to weapon. Each entry passes through `weapon`, which joins a fort row, the body it carries and
 * the shot; a lookup in the map then yields all of it at once. The later games have no map here,
 * so a caller must expect `undefined` for them.
 */
import { byGame } from '../../../src/pym/by-game';
import type { PymSpecialType } from '../../../src/pym/weapons';
import type { PymDisplayRecord } from '../../../src/records/pym-art';
import { display, fort, GUN_LABELS, type PymFortRow, type PymSpecialFort } from './weapon-rows';

/** A special weapon of which no row of the pack tells what it shows. */
export interface PymFixedWeapon extends PymSpecialFort {
  /** Its shot. */
  readonly shot: readonly [skeleton: string, armature: string];
  /** Row of the pack's table `Effect` that shows where it hits. */
  readonly hitEffect?: number;
}

/**
 * Four fields must be given for each fort; the others may be left to the defaults of `fort`.
 */
type Fort = Pick<PymFortRow, 'id' | 'enumName' | 'bulletType' | 'surfaceGroup'> & Partial<PymFortRow>;

/**
 * `row` is spread last, so that it can override the gun labels and even `fortDBID`, which
 * otherwise follows the body's id and ties the two together.
 */
const weapon = (
  row: Fort,
  body: PymDisplayRecord,
  more: Omit<PymFixedWeapon, keyof PymSpecialFort> & Pick<PymSpecialFort, 'modes'>,
): PymFixedWeapon => ({ fort: fort({ fortDBID: body.id, ...GUN_LABELS, ...row }), body, ...more });

/**
 * Shared by the cannons and the drill, types 1 to 4. Types 12 and 13 bring sounds of their own and
 * leave `canChangeBet` to the default.
 */
const FREE = { canChangeBet: false, changeFortSoundID: 1351, fireSoundID: 1352 } as const;
const SPECIAL_GUNS = 'Fish_GunSpecial@{1}';

/** The three levels of one cannon. */
const bazooka = (level: 1 | 2 | 3): PymFixedWeapon =>
  weapon(
    { id: 30 + level, enumName: `BazookaLevel${level}`, bulletType: level, surfaceGroup: 1 + level, ...FREE },
    display(312 + level, `BazookaLevel${level}`, 'FishGun', `BazookaGun_L${level}`),
    {
      modes: { lock: { id: 40 + level, enumName: `BazookaLockLevel${level}` } },
      shot: ['FishGun', 'BazookaBullet'],
    },
  );

/**
 * The record type demands an entry for each special type of the game. Type 1, for example, becomes
 * fort 31 with body 313 and surface group 2, and its lock mode replaces the id by 41.
 */
const SPECIALS_7001: Readonly<Record<PymSpecialType<7001>, PymFixedWeapon>> = {
  1: bazooka(1),
  2: bazooka(2),
  3: bazooka(3),
  4: weapon(
    { id: 51, enumName: 'MagaDrill', bulletType: 4, surfaceGroup: 5, ...FREE, isBundle: true, isFireHide: true },
    display(316, 'MagaDrill', 'FishGun', 'MegaDrill'),
    { shot: ['FishGun', 'MegaDrillBullet'] },
  ),
  12: weapon(
    { id: 81, enumName: 'FrzFort', bulletType: 12, surfaceGroup: 5, changeFortSoundID: 1361, fireSoundID: 1362 },
    display(319, 'FrzFort', SPECIAL_GUNS, 'FRZ'),
    { shot: ['Fish_GunSpecial@base', 'FRZ_Bullet'], hitEffect: 128 },
  ),
  13: weapon(
    { id: 91, enumName: 'FrzExFort', bulletType: 13, surfaceGroup: 6, changeFortSoundID: 1363, fireSoundID: 1364 },
    display(320, 'FrzExFort', SPECIAL_GUNS, 'FRZ_EX'),
    { shot: ['Fish_GunSpecial@base', 'FRZ_EX_Bullet'], hitEffect: 129 },
  ),
};

/** Special weapons by game and bullet type. The later games have theirs in `PYM_WEAPON_VISUAL_SOURCE`. */
export const PYM_FIXED_WEAPON_SOURCE = byGame<ReadonlyMap<number, PymFixedWeapon> | undefined>({
  7001: new Map(Object.entries(SPECIALS_7001).map(([type, special]) => [Number(type), special])),
  7003: undefined,
  7004: undefined,
});

/*
 * Expands compact rows into the full set of records that each special weapon of 7003 and 7004
 * shows: cannon, bullet, projectile, effects and, for some, a shot counter. `visuals` turns a
 * game's rows into a map by bullet type, and `visual` fills in what a row leaves out and ties its
 * records together by id. What a row states itself wins over those defaults. The maps are built
 * once, when the module loads, and `pymImportedWeapon` reads them.
 */
import { byGame } from '../../../src/pym/by-game';
import { isPymFree, type PymSpecialType } from '../../../src/pym/weapons';
import type { PymDisplayRecord, PymLabelRecord } from '../../../src/records/pym-art';
import type { SourcePackId } from '../../../src/records/source-pack';
import {
  bullet,
  display,
  effectFx,
  fort,
  GUN_LABELS,
  type PymBulletRow,
  type PymEffectFx,
  type PymFortRow,
  type PymSpecialFort,
  type Scatter,
} from './weapon-rows';

export interface PymWeaponEffectRow {
  /**
   * `visual` sets 0 for each effect.
   */
  delay: number;
  fx: PymEffectFx;
  db: PymDisplayRecord;
}

/** The board that counts a free weapon's shots. */
export interface PymBulletCountBoard {
  /**
   * `board` derives the ids of the display and the font from this one.
   */
  id: number;
  enumName: string;
  /** Slot of the number. */
  countSlotName: string;
  fadeinLabelName: string;
  fadeoutLabelName: string;
  idleLabelName: string;
  /**
   * 7003's board gives the string 'null' here, 7004's boards 'Board_Retrigger'.
   */
  retriggerLabelName: string;
  db: PymDisplayRecord;
  font: PymLabelRecord & { id: number; enumName: string; textAlign: 'center'; verticalAlign: 'middle' };
}

/** All that a special bullet type of 7003 or 7004 shows. */
export interface PymWeaponVisual extends PymSpecialFort {
  bullet: PymBulletRow;
  projectile: PymDisplayRecord;
  /**
   * By effect id. A bullet may name an id that isn't here: `pymWeaponEffectRows` then plays
   * nothing for it, which is how 0 and `NO_ART` work.
   */
  effects: ReadonlyMap<number, readonly PymWeaponEffectRow[]>;
  /**
   * Not every free weapon has one: 7003's type 4 goes without.
   */
  count?: PymBulletCountBoard;
}

/**
 * What differs from weapon to weapon. The picked fields are required; the `Partial` ones are
 * overrides, needed only where a weapon departs from the defaults.
 */
interface WeaponRow extends Pick<PymSpecialFort, 'modes'> {
  fort: Pick<PymFortRow, 'id' | 'enumName' | 'surfaceGroup'> & Partial<PymFortRow>;
  body: PymDisplayRecord;
  projectile: readonly [id: number, enumName: string, armature: string];
  bullet: Pick<PymBulletRow, 'enumName'> & Partial<PymBulletRow>;
  /**
   * The order matters, as the three are told apart by position only.
   */
  scatter: readonly [hit: Scatter, net: Scatter, die: Scatter];
  effects: readonly EffectRow[];
  count?: PymBulletCountBoard;
}

/**
 * Without `more`, the time scale is 1 and the animation is left to `effectFx`.
 */
type EffectRow = readonly [
  id: number,
  fxName: string,
  dbName: string,
  armature: string,
  more?: { animation?: string; timeScale?: number },
];

/** The ending that 7004's bullets name; no effect has this id. */
const NO_ART = 1;

/**
 * Links the records: the cannon takes the body's id as `fortDBID`, the bullet takes the cannon's
 * id as its own and the projectile's as `bulletResID`. For 7004's type 8 these are 305, 51 and
 * 105.
 */
function visual(pack: SourcePackId, type: number, row: WeaponRow): PymWeaponVisual {
  const { body, modes, count } = row;
  // Settles three defaults: a free weapon can't change the bet, gets no `GUN_LABELS`, and its
  // shots are on group layer 3 instead of 4.
  const free = isPymFree(pack, type);
  // `row.fort` is spread last so that it can override the defaults and the labels. For a free
  // weapon the middle spread is of `false`, which adds nothing.
  const shown = fort({
    bulletType: type,
    canChangeBet: !free,
    fortDBID: body.id,
    ...(!free && GUN_LABELS),
    ...row.fort,
  });
  const [projectileId, projectileName, armature] = row.projectile;
  // Projectile and effects take their skeleton file and count from the body, so their armatures
  // must be in the same file as the cannon's. The body's scale isn't passed on: the 0.25 of 7004's
  // type 9 is for the cannon alone.
  const art = (id: number, name: string, shownArmature: string, timeScale = 1) =>
    display(id, name, body.dragonBonesName, shownArmature, { count: body.count, timeScale });
  // One effect for each id, wrapped in a list because the map's type allows several. If a row
  // repeated an id, the later effect would replace the earlier one.
  const effects = new Map(
    row.effects.map(([id, fxName, dbName, effectArmature, more]) => [
      id,
      [{ delay: 0, fx: effectFx(id, fxName, more?.animation), db: art(id, dbName, effectArmature, more?.timeScale) }],
    ]),
  );
  // Here too the row wins. 7003's type 4 names no net effect and keeps the 0, so its shot ends
  // with effect 120 only.
  const shot = bullet(
    {
      id: shown.id,
      bulletType: type,
      netEffectID: 0,
      bulletResID: projectileId,
      groupLayer: free ? 3 : 4,
      ...row.bullet,
    },
    row.scatter,
  );
  const projectile = art(projectileId, projectileName, armature);
  // `modes` and `count` are left out altogether, not set to undefined, when the row has none.
  return { fort: shown, body, bullet: shot, projectile, effects, ...(modes && { modes }), ...(count && { count }) };
}

/** Every weapon of the game beside the ordinary cannon has its row. */
const visuals = <Pack extends SourcePackId>(pack: Pack, rows: Readonly<Record<PymSpecialType<Pack>, WeaponRow>>) =>
  new Map(
    Object.entries<WeaponRow>(rows).map(([type, row]) => [Number(type), visual(pack, Number(type), row)] as const),
  );

/**
 * Board 2 of 'Burst' gets display 902 named 'BurstBoard' and font 1502 named
 * 'BattleWeaponBurstBulletCount'. Ids therefore need to differ only within one game: both games
 * have a board 1.
 */
function board(
  id: number,
  enumName: string,
  [countSlotName, retriggerLabelName]: readonly [slot: string, retrigger: string],
  [armature, timeScale]: readonly [armature: string, timeScale: number],
  [fontName, letterSpacing]: readonly [name: string, letterSpacing: number],
): PymBulletCountBoard {
  return {
    id,
    enumName,
    countSlotName,
    fadeinLabelName: 'In',
    fadeoutLabelName: 'Out',
    idleLabelName: 'Idle',
    retriggerLabelName,
    db: display(900 + id, `${enumName}Board`, 'Battle_FishGun', armature, { timeScale }),
    font: {
      id: 1500 + id,
      enumName: `BattleWeapon${enumName}BulletCount`,
      name: fontName,
      width: 200,
      heigh: 50,
      textAlign: 'center',
      verticalAlign: 'middle',
      scaleX: 1,
      scaleY: 1,
      letterSpacing,
    },
  };
}

/**
 * The file of the free weapons' figures and of the counting boards; its name has no season in it.
 */
const GUNS = 'Battle_FishGun';
/**
 * `{1}` is the season placeholder that `resolvePymSkeleton` fills: 'christmas' gives
 * `Fish_GunSpecial@christmas`, and no season gives `Fish_GunSpecial@base` where the pack has it.
 * The rows of the paid cannons use this file.
 */
const SPECIAL_GUNS = 'Fish_GunSpecial@{1}';
/**
 * 7003's type 4 uses this for hit, net and die alike.
 */
const STILL: Scatter = [false, 0];
/**
 * In the order hit, net, die. Shared by 7003's type 5 and 7004's types 8 and 9, so a change here
 * reaches all three.
 */
const BURST: WeaponRow['scatter'] = [
  [true, 30],
  [false, 30],
  [true, 30],
];
/**
 * Shared by all the paid cannons of both games, 7003's 11 to 13 and 7004's 11 and 12. It differs
 * from `BURST` in the hit and net entries; the die entry is the same.
 */
const FROST: WeaponRow['scatter'] = [
  [true, 10],
  [true, 10],
  [true, 30],
];

// prettier-ignore
const VISUALS_7003 = visuals(7003, {
  4: {
    fort: {
      id: 41, enumName: 'MagaDrill', surfaceGroup: 4, isBundle: true, changeFortSoundID: 1351, fireSoundID: 1352,
    },
    body: display(305, 'MegaDrillFort', GUNS, 'Special_Gun_1'),
    projectile: [104, 'MegaDrillBullet', 'Special_Gun_1_Bullet'],
    bullet: {
      enumName: 'MegaDrill', speed: 25.5, hitEffectIDArray: [114], dieEffectID: 120,
      hitSoundID: 1353, hitWallSoundID: 1355, dieSoundID: 1354, moveLabelName: 'normal', dieMoveLabelName: 'Feature',
    },
    scatter: [STILL, STILL, STILL],
    effects: [
      [114, 'MegaDrillHit', 'MegaDrillHit', 'Special_Gun_1_Hit', { animation: 'null' }],
      [120, 'MegaDrillEnd', 'MegaDrillEnd', 'Special_Gun_1_End', { animation: 'null' }],
    ],
  },
  5: {
    fort: { id: 51, enumName: 'BazookaFort', surfaceGroup: 5, changeFortSoundID: 1341, fireSoundID: 1342 },
    modes: { auto: { id: 53, enumName: 'AiBazookaFort' }, lock: { id: 52, enumName: 'AimBazookaFort' } },
    body: display(304, 'BazookaFort', GUNS, 'Free_Gun_1'),
    projectile: [105, 'BazookaBullet', 'Free_Gun_1_Bullet'],
    bullet: { enumName: 'Bazooka', netEffectID: 115 },
    scatter: BURST,
    effects: [[115, 'BazookaNet', 'BazookaNet', 'Free_Gun_1_Hit', { animation: 'null' }]],
    count: board(1, 'Bazooka', ['MSG', 'null'], ['Free_Board_1', 1], ['Battle_BazookaGun_FNT', 0]),
  },
  11: {
    fort: { id: 61, enumName: 'FrzFort', surfaceGroup: 6, changeFortSoundID: 4016, fireSoundID: 4015 },
    modes: { lock: { id: 62, enumName: 'AimFrzFort' } },
    body: display(306, 'FrzFort', SPECIAL_GUNS, 'FRZ_Tiger', { count: 2 }),
    projectile: [106, 'FrzBullet', 'FRZ_Tiger_Bullet'],
    bullet: { enumName: 'Bullet_11', netEffectID: 116 },
    scatter: FROST,
    effects: [[116, 'FrzBulletNet', 'FrzBulletNet', 'FRZ_Tiger_Hit', { animation: 'Normal' }]],
  },
  12: {
    fort: { id: 71, enumName: 'FrzExFort', surfaceGroup: 7, changeFortSoundID: 4019, fireSoundID: 4018 },
    modes: { lock: { id: 72, enumName: 'AimFrzExFort' } },
    body: display(307, 'FrzExFort', SPECIAL_GUNS, 'FRZ_Dragon', { count: 2 }),
    projectile: [107, 'FrzExBullet', 'FRZ_Dragon_Bullet'],
    bullet: { enumName: 'Bullet_12', netEffectID: 117 },
    scatter: FROST,
    effects: [[117, 'FrzExBulletNet', 'FrzExBulletNet', 'FRZ_Dragon_Hit', { animation: 'Normal' }]],
  },
  13: {
    fort: { id: 131, enumName: 'X3Fort', surfaceGroup: 8, changeFortSoundID: 4013, fireSoundID: 4012 },
    modes: { lock: { id: 132, enumName: 'AimX3Fort' } },
    body: display(308, 'X3Fort', SPECIAL_GUNS, 'FRZ_Firework', { count: 2 }),
    projectile: [108, 'X3Bullet', 'FRZ_Firework_Bullet'],
    bullet: { enumName: 'Bullet_13', netEffectID: 118 },
    scatter: FROST,
    effects: [[118, 'X3BulletNet', 'X3BulletNet', 'FRZ_Firework_Hit', { animation: 'Normal' }]],
  },
});

// prettier-ignore
const VISUALS_7004 = visuals(7004, {
  8: {
    fort: { id: 51, enumName: 'BurstFort', surfaceGroup: 5, changeFortSoundID: 1351 },
    body: display(305, 'BurstFort', GUNS, 'Free_Gun_2'),
    projectile: [105, 'BurstBullet', 'Normal_Bullet'],
    bullet: { enumName: 'Burst', netEffectID: 114, dieEffectID: NO_ART, dieSoundID: 1352 },
    scatter: BURST,
    effects: [[114, 'BurstBulletNet', 'BurstNet', 'Free_Hit_2', { timeScale: 1.5 }]],
    count: board(2, 'Burst', ['Num', 'Board_Retrigger'], ['Free_Board_2', 2], ['Battle_Symbol_201_FNT', -20]),
  },
  9: {
    fort: { id: 41, enumName: 'BazookaFort', surfaceGroup: 4, changeFortSoundID: 1341, fireSoundID: 1342 },
    body: display(304, 'BazookaFort', GUNS, 'Free_Gun_1', { scale: 0.25 }),
    projectile: [104, 'BazookaBullet', 'Free_Bullet'],
    bullet: { enumName: 'Bazooka', netEffectID: 113, dieEffectID: NO_ART },
    scatter: BURST,
    effects: [[113, 'BazookaBulletNet', 'BazookaNet', 'Free_Hit_1']],
    count: board(1, 'Bazooka', ['Num', 'Board_Retrigger'], ['Free_Board_1', 2], ['Battle_BazookaGun_FNT', -5]),
  },
  11: {
    fort: {
      id: 61, enumName: 'FrzFort', surfaceGroup: 6, changeFortSoundID: 1361, fireSoundID: 1362, lockLights: 'none',
    },
    body: display(306, 'FrzFort', SPECIAL_GUNS, 'FRZ'),
    projectile: [106, 'FrzBullet', 'FRZ_Bullet'],
    bullet: { enumName: 'Frz', netEffectID: 115, dieEffectID: NO_ART },
    scatter: FROST,
    effects: [[115, 'FrzBulletHit', 'FrzHit', 'FRZ_Hit']],
  },
  12: {
    fort: {
      id: 71, enumName: 'FrzExFort', surfaceGroup: 7, changeFortSoundID: 1363, fireSoundID: 1364, lockLights: 'frost',
    },
    modes: { lock: { id: 72, enumName: 'AimFrzExFort' } },
    body: display(307, 'FrzExFort', SPECIAL_GUNS, 'FRZ_EX'),
    projectile: [107, 'FrzExBullet', 'FRZ_EX_Bullet'],
    bullet: { enumName: 'FrzEx', netEffectID: 116, dieEffectID: NO_ART },
    scatter: FROST,
    effects: [[116, 'FrzExBulletHit', 'FrzExHit', 'FRZ_EX_Hit']],
  },
});

/** Special weapons by game and bullet type. Those of 7001 are in `PYM_FIXED_WEAPON_SOURCE`. */
export const PYM_WEAPON_VISUAL_SOURCE = byGame<ReadonlyMap<number, PymWeaponVisual> | undefined>({
  7001: undefined,
  7003: VISUALS_7003,
  7004: VISUALS_7004,
});

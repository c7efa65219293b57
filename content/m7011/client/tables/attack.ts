/*
 * Builds the tables that say how players shoot: the modes, the buttons that switch between them,
 * and which cannon may hit which target. Modes are plain numbers, and the maps below are its state
 * machine: one for switching a button on, one for switching it off, one for leaving automatic fire
 * and two for won shots. Each map becomes a table with one row per mode. Building the rows also
 * asks for skeletons and pictures, which is how these get their numbers in the art tables.
 */
import {
  AttackButtonTableEnum as Button,
  AttackFireSignConfigTableEnum,
  AttackLockSignTableEnum,
  AttackModeTableEnum as Mode,
  BaseAttackControlTypeEnum as Control,
  BulletTypeTableEnum as Type,
  FortTableEnum as Fort,
} from '../../../../migration/7011/assets/main/tables/records';
import {
  MIRROR7011_ASSETS,
  type M7011AimButtonRow,
  type M7011AttackButtonRow,
} from '../../../../v2/src/mirror7011/art';
import { PAID_CANNONS } from '../../../../v2/src/mirror7011/weapons';
import { ROOM_ART } from '../../room-art';
import { spine, sprite } from './art';
import { named, table } from './rows';
import { each } from './targets';

// ── Ways to shoot ────────────────────────────────────────────────────────────────────────────────────────────────────

/** At a place of the sea. */
const free = (className: string, fort: number) => ({ className, betLevelFortIDs: [fort] });
/** At one target until it is gone. */
const aimed = (className: string, fort: number) => ({
  className,
  betLevelFortIDs: [fort],
  isAimMode: true,
  isTargetSymbol: true,
});
/** At one target after the other. */
const automatic = (className: string, fort: number) => ({
  ...aimed(className, fort),
  isAIMode: true,
  isAimNext: true,
});
/**
 * Spread over a mode of the tiger or the dragon. Unlike won shots, these modes keep the table's
 * usual times and do not lock the bet.
 */
const EXTRA = { isExtra: true } as const;
/** Won shots keep their bet. */
const WON = {
  isExtra: true,
  isLockBet: true,
  elapsedShootTime: 200,
  manualBufferTime: 200,
  autoBufferTime: 200,
} as const;

/**
 * A row names only what differs from the defaults. The order of the spreads matters: the way of
 * shooting comes first, and what is laid over it wins. The plain single shot at a target has no
 * next aim, while the continuous one adds it.
 */
const modes = table(
  'AttackMode',
  {
    isNoBullet: false,
    isAIMode: false,
    isAimMode: false,
    isExtra: false,
    isAimNext: false,
    isLockBet: false,
    isTargetSymbol: false,
    // Milliseconds, as all that follow.
    manualBufferTime: 180,
    autoBufferTime: 200,
    changeElapsedTime: 200,
    normalChangeElapsedTime: 500,
    elapsedShootTime: 200,
  },
  named(Mode, {
    OneFireByClickSymbol: aimed('OneFireByClickSymbolAttack', Fort.NormalFort),
    ContFireByClickSymbol: { ...aimed('ContFireByClickSymbolAttack', Fort.AimFort), isAimNext: true },
    BazookaOneFireByClickBGAttack: { ...free('BazookaOneFireByClickBGAttack', Fort.BazookaFort), ...WON },
    BazookaContFireByClickSymbol: { ...aimed('BazookaContFireByClickSymbolAttack', Fort.AimBazookaFort), ...WON },
    TigerOneFireByClickSymbol: { ...aimed('TigerOneFireByClickSymbolAttack', Fort.TigerFort), ...EXTRA },
    TigerContFireByClickSymbol: {
      ...aimed('TigerContFireByClickSymbolAttack', Fort.AimTigerFort),
      ...EXTRA,
      isAimNext: true,
    },
    DragonOneFireByClickSymbol: { ...aimed('DragonOneFireByClickSymbolAttack', Fort.DragonFort), ...EXTRA },
    DragonContFireByClickSymbol: {
      ...aimed('DragonContFireByClickSymbolAttack', Fort.AimDragonFort),
      ...EXTRA,
      isAimNext: true,
    },
    OneFireByClickBGBackup: free('OneFireByClickBGAttack', Fort.BgFort),
    ContFireByAIAttack: automatic('ContFireByAIAttack', Fort.AIAimFort),
    TigerContFireByAIAttack: { ...automatic('TigerContFireByAIAttack', Fort.AIAimTigerFort), ...EXTRA },
    DragonContFireByAIAttack: { ...automatic('DragonContFireByAIAttack', Fort.AIAimDragonFort), ...EXTRA },
    BazookaOneFromAIFireByClickBGAttack: {
      ...free('BazookaOneFireFromAIByClickBGAttack', Fort.BazookaFromAIFort),
      ...WON,
    },
    BazookaContFromAIFireByClickSymbol: {
      ...aimed('BazookaContFireFromAIByClickSymbolAttack', Fort.AimBazookaFromAIFort),
      ...WON,
    },
  }),
);

// ── Buttons ──────────────────────────────────────────────────────────────────────────────────────────────────────────

/** Which mode a button leads to, by the mode that is on: lock, tiger, dragon, automatic. 0 stays where it is. */
type Leads = Readonly<Record<number, readonly [lock: number, tiger: number, dragon: number, auto: number]>>;

/**
 * Used when a button is switched on. From 1, lock leads to 2 and tiger to 5; from 5, lock then
 * leads to 6, which has both. Going from 6 to automatic gives 106, so the cannon is kept but the
 * lock is not a mode of its own there. In 3, 4, 203 and 204 nothing but lock can lead anywhere, so
 * won shots cannot be swapped for another cannon.
 */
const ON: Leads = {
  1: [2, 5, 7, 102],
  2: [0, 6, 8, 102],
  3: [4, 0, 0, 0],
  4: [0, 0, 0, 0],
  5: [6, 0, 7, 106],
  6: [0, 0, 8, 106],
  7: [8, 5, 0, 108],
  8: [0, 6, 0, 108],
  99: [2, 5, 7, 102],
  102: [2, 106, 108, 0],
  106: [6, 0, 108, 0],
  108: [8, 106, 0, 0],
  203: [204, 0, 0, 0],
  204: [0, 0, 0, 0],
};
/**
 * Used when a button is switched off, with the same order of columns. Mode 6 has lock and tiger:
 * without lock it becomes 5, without tiger 2. Switching the cannon off in 106 leads to 1, so
 * automatic fire ends with it, whereas switching automatic off leads to 5 and keeps the tiger.
 */
const OFF: Leads = {
  1: [0, 0, 0, 0],
  2: [1, 0, 0, 0],
  3: [0, 0, 0, 0],
  4: [3, 0, 0, 0],
  5: [0, 1, 0, 0],
  6: [5, 2, 0, 0],
  7: [0, 0, 1, 0],
  8: [7, 0, 2, 0],
  99: [0, 0, 0, 0],
  102: [0, 0, 0, 1],
  106: [0, 1, 0, 5],
  108: [0, 0, 1, 7],
  203: [0, 0, 0, 0],
  204: [203, 0, 0, 0],
};
/** What each automatic mode goes back to. */
const WITHOUT_AUTO: Readonly<Record<number, number>> = { 102: 1, 106: 5, 108: 7 };
/**
 * Object keys are strings, so the mode is made a number again. The four places become key1 to key4
 * in the order lock, tiger, dragon, automatic; changing that order in the type would swap the
 * buttons.
 */
const leads = (map: Leads) =>
  Object.entries(map).map(([id, [key1, key2, key3, key4]]) => ({ id: Number(id), key1, key2, key3, key4 }));

/** Won shots interrupt every mode. After them comes the plain cannon: free, locked or automatic, as they were. */
const TO_LAUNCHER: Readonly<Record<number, number>> = {
  1: 3,
  2: 4,
  5: 3,
  6: 4,
  7: 3,
  8: 4,
  99: 3,
  102: 203,
  106: 203,
  108: 203,
};
/**
 * Not the exact reverse of the map above, since several modes share one launcher mode. From 106
 * the way is 203 and then 102: automatic fire goes on, but with the plain cannon. A lock set
 * meanwhile, 204, also ends in 102.
 */
const FROM_LAUNCHER: Readonly<Record<number, number>> = { 3: 1, 4: 2, 203: 102, 204: 102 };

/**
 * Taken by position: the first aim button must be lock and the second automatic.
 */
const [lock, auto] = ROOM_ART.aimButtons!;
/**
 * Also by position: tiger first, then dragon. They fill the first and second extra button.
 */
const [tiger, dragon] = ROOM_ART.attackButtons!;

/**
 * The columns that all four buttons share. Its result is spread into a row, so fields written
 * after it win.
 */
const look = (row: M7011AimButtonRow | M7011AttackButtonRow) => {
  // Only some rows carry words. The others get 0 for all three word pictures.
  const words = 'words' in row ? row.words : undefined;
  // Asking for the skeleton and the pictures registers them as art rows. Asking again for the same
  // one with the same settings returns its first number.
  return {
    ...spine(row.spine.path),
    positionX: 700,
    positionY: row.positionY,
    areaSlotName: 'Area',
    areaWidth: row.areaWidth,
    areaHeight: row.areaHeight,
    idleAnimationName: row.idleAnimationName,
    runAnimationName: row.runAnimationName,
    disableAnimationName: row.disableAnimationName,
    idleWordSpriteID: words ? sprite(words.off.path) : 0,
    runWordSpriteID: words ? sprite(words.on.path) : 0,
    disableWordSpriteID: words ? sprite(words.disabled.path) : 0,
  };
};

/**
 * The four flags stand in the order lock, first extra, second extra, automatic. The first one
 * fills two columns, so lock is allowed or refused for both together.
 */
const allows = (id: number, [aim, one, two, ai]: readonly [boolean, boolean, boolean, boolean]) => ({
  id,
  enableAim: aim,
  enableAimByAutoPlayProtocol: aim,
  enableExtra01: one,
  enableExtra02: two,
  enableAI: ai,
});
/**
 * Cannons of won shots. While one of them is up, the button table allows lock alone; all other
 * cannons allow all four buttons. The cast lets any number be looked up in the list.
 */
const isLauncher = (fort: number) =>
  ([Fort.BazookaFort, Fort.AimBazookaFort, Fort.BazookaFromAIFort, Fort.AimBazookaFromAIFort] as number[]).includes(
    fort,
  );

// ── What may be shot with what ───────────────────────────────────────────────────────────────────────────────────────

const reaches = (target: number, type: number) =>
  target >= (PAID_CANNONS.get(type)?.firstSymbol ?? 0) ? Control.Normal : Control.None;

/**
 * Leaving automatic fire gives the same mode in all nine columns, so 106 goes to 5 whichever key
 * is read. In the sync table key5 leads into won shots and key0 out of them: mode 106 has 203 and
 * 0, mode 203 has 0 and 102, and 0 means no entry in the map. A target can be hit from the
 * cannon's first symbol upwards; a bullet type that is not among the paid cannons starts at 0 and
 * so reaches every target from there.
 */
export const attack = [
  modes,
  // Shots go wherever the player points.
  table('AttackModeDefaultMap', {}, [{ id: 7011, key0: Mode.OneFireByClickBGBackup }]),
  table('AttackModeNext', { isCanNext: true }, each({})),
  table(
    'CleanAutoFindAttackModeMap',
    {},
    Object.entries(WITHOUT_AUTO).map(([id, back]) => ({
      id: Number(id),
      key1: back,
      key2: back,
      key3: back,
      key4: back,
      key5: back,
      key6: back,
      key7: back,
      key8: back,
      key9: back,
    })),
  ),
  table(
    'AttackButton',
    {
      typeByAutoPlayProtocol: 0,
      enable: true,
      disableFilterColor: '#808080',
      idleWordSlotName: 'null',
      runWordSlotName: 'null',
      disableWordBoneName: 'null',
      fxResID: 0,
      fxAnimationName: 'null',
      betWordBoneName: 'null',
      betBitmapLabelID: 3101,
      bulletTypeID: Type.NormalBullet,
      hideMachineTypeArray: [],
    },
    named(Button, {
      AimBtn: { componentName: 'AimAttackButtonComponent', ...look(lock!), ...wordBones(lock!) },
      Extra01Btn: {
        componentName: 'Extra01AttackButtonComponent',
        ...look(tiger!),
        bulletTypeID: Type.Bullet_11,
        betWordBoneName: 'FNT',
      },
      Extra02Btn: {
        componentName: 'Extra02AttackButtonComponent',
        ...look(dragon!),
        bulletTypeID: Type.Bullet_12,
        betWordBoneName: 'FNT',
      },
      AiBtn: {
        componentName: 'AiAttackButtonComponent',
        typeByAutoPlayProtocol: 1,
        ...look(auto!),
        ...wordBones(auto!),
      },
    }),
  ),
  table(
    'AttackButtonFort',
    {},
    Object.values(Fort).map((id) =>
      allows(id, isLauncher(id) ? [true, false, false, false] : [true, true, true, true]),
    ),
  ),
  table('AttackButtonOnAttackModeMap', {}, leads(ON)),
  table('AttackButtonOffAttackModeMap', {}, leads(OFF)),
  table(
    'SCSyncAttackModeMap',
    { key11: 0, key12: 0 },
    Object.values(Mode).map((id) => ({ id, key0: FROM_LAUNCHER[id] ?? 0, key5: TO_LAUNCHER[id] ?? 0 })),
  ),
  table(
    'AttackControlType',
    {},
    Object.entries(Control)
      .filter(([, id]) => id > 0)
      .map(([enumName, id]) => ({ id, enumName })),
  ),
  table(
    'AttackControlSymbol',
    {},
    each((id) => ({
      bulletType0: reaches(id, Type.NormalBullet),
      bulletType5: reaches(id, Type.Bazooka),
      bulletType11: reaches(id, Type.Bullet_11),
      bulletType12: reaches(id, Type.Bullet_12),
    })),
  ),
  table('AttackControlCanHitConfig', {}, [{ id: 1, attackControlCanHitStatus: Control.Normal }]),
  table(
    'AttackLockSign',
    {},
    named(AttackLockSignTableEnum, {
      Fixed: { componentName: 'AttackLockSignComponent', viewHandle: 'FixedAttackLockSignView' },
    }),
  ),
  table(
    'AttackLockSignSet',
    {},
    Object.values(Fort).map((id) => ({ id, lockSignID: id === Fort.BgFort ? 0 : AttackLockSignTableEnum.Fixed })),
  ),
  table(
    'AttackLockSignSymbol',
    {},
    each((id) => {
      // Targets without a scale of their own, or a room without a reticle, fall back to 1.
      const upScale = ROOM_ART.aimReticle?.symbols?.[id]?.upScale ?? 1;
      // Both columns get the same value, so the sign keeps its size between the two.
      return { upScale, downScale: upScale };
    }),
  ),
  table(
    'AttackFireSignConfig',
    {},
    named(AttackFireSignConfigTableEnum, {
      FireSign: { ...spine(MIRROR7011_ASSETS.reticle.path, 0.5), animationLabels: ['In', 'Loop'], isLoop: true },
    }),
  ),
];

/**
 * A function declaration, so that the tables above can call it while the module loads. Just the
 * lock and automatic buttons use it; tiger and dragon keep the default "null" slots.
 */
function wordBones({ idleWordSlotName, runWordSlotName, disableWordBoneName }: M7011AimButtonRow) {
  return { idleWordSlotName, runWordSlotName, disableWordBoneName };
}

/*
 * Builds the tables for everything that is shot: the bullets and their looks, the rules of each
 * bullet type, and the strategies that carry a bullet from its start to its end. A bullet is one
 * entry of the bullet enumeration and points to a type, so a plain and an aimed bullet can share
 * the type and the model. Strategy ids in one table are matched by rows in the others that name
 * the class to run. The rows are made once, when the module loads, and ask for their prefabs on
 * the way.
 */
import {
  BulletCountTableEnum,
  BulletDieStrategyTypeTableEnum as Die,
  BulletHitStrategyTypeTableEnum as Hit,
  BulletIdleStrategyTypeTableEnum as Idle,
  BulletInitStrategyTypeTableEnum as Init,
  BulletMoveStrategyTypeTableEnum as Move,
  BulletStateTableEnum,
  BulletTableEnum,
  BulletTipTableEnum,
  BulletTypeTableEnum as Type,
  CSFireTypeTableEnum as Fire,
  CSHitTypeTableEnum as HitRequest,
  DrillConfigTableEnum,
  Effect3DTableEnum as Effect,
  I18nTableEnum,
  MedalTableEnum,
  RichTextTableEnum,
  ScoreTableEnum,
} from '../../../../migration/7011/assets/main/tables/records';
import { MIRROR_7011_BULLETS } from '../../../../v2/src/mirror7011/bridge';
import { MIRROR7011_BOUNDARY } from '../../../../v2/src/mirror7011/world/sea';
import { ROOM_ART } from '../../room-art';
import { BULLET_COUNT } from '../prefabs/shots';
import { prefab } from './art';
import { named, table } from './rows';
import { each } from './targets';

/** What a cannon shoots, and what it looks like. */
const shot = (type: 0 | 5 | 11 | 12, net: number, locked = false) => {
  // Each of the four types must have an entry in the room's art, otherwise loading this module
  // throws.
  const { bullet, sourceBullet } = ROOM_ART.weaponAssets[type]!;
  // The plain and the aimed bullet of a type ask for the same path and scale, so they get the same
  // number and one art row.
  const { resType, resID } = prefab(bullet.path);
  // Random offsets and turns of the net come from the source bullet and are off, with range 0,
  // where it names none. The fortID of 0 does not last: it is replaced once the row has its id.
  return {
    bulletType: type,
    bulletResType: resType,
    bulletResID: resID,
    netEffectID: net,
    isRandomPointByNet: sourceBullet.isRandomPointByNet ?? false,
    randomPointRangeByNet: sourceBullet.randomPointRangeByNet ?? 0,
    isRandomRotationByNet: sourceBullet.isRandomRotationByNet ?? false,
    randomRotationRangeByNet: sourceBullet.randomRotationRangeByNet ?? 0,
    fortID: 0,
    hitWallSoundID: 0,
    isRotationByBullet: locked,
  };
};

/**
 * The final map sets each bullet's fortID to its own id, which is known only after the names have
 * been given their numbers. Defaults hold for all bullets, and the two of the bazooka override the
 * tip that is shown on a miss. Other players' bullets are drawn at 0.8 instead of 1.
 */
const rows = table(
  'Bullet',
  {
    componentName: 'BulletComponent',
    groupLayer: 0,
    scale: 1,
    otherScale: 0.8,
    timeScale: 1,
    otherTimeScale: 1,
    speed: 1,
    isSyncRecycle: true,
    rotationSpeed: 0,
    delayTime: 0,
    moveSoundID: 0,
    hitSoundID: 0,
    dieSoundID: 0,
    isAlphaByOther: true,
    isSoundByOther: false,
    collisionRectangleHeight: 40,
    collisionRectangleWidth: 24,
    moveLabelName: 'Take 001',
    dieMoveLabelName: 'null',
    hitEffectIDArray: [],
    isRandomRotationByHitEffect: false,
    isRandomPointByHitEffect: false,
    randomPointRangeByHitEffect: 0,
    dieEffectID: 0,
    isRandomRotationByDieEffect: false,
    isRandomPointByDieEffect: false,
    randomPointRangeByDieEffect: 0,
    missTipID: BulletTipTableEnum.GENERAL,
  },
  named(BulletTableEnum, {
    NormalBullet: shot(Type.NormalBullet, Effect.BulletHit),
    AimBullet: shot(Type.NormalBullet, Effect.BulletHit, true),
    BazookaBullet: { ...shot(Type.Bazooka, Effect.BazookaBulletHit), missTipID: BulletTipTableEnum.FREE_BULLET },
    AimBazookaBullet: {
      ...shot(Type.Bazooka, Effect.BazookaBulletHit, true),
      missTipID: BulletTipTableEnum.FREE_BULLET,
    },
    TigerBullet: shot(Type.Bullet_11, Effect.TigerBulletHit),
    AimTigerBullet: shot(Type.Bullet_11, Effect.TigerBulletHit, true),
    DragonBullet: shot(Type.Bullet_12, Effect.DragonBulletHit),
    AimDragonBullet: shot(Type.Bullet_12, Effect.DragonBulletHit, true),
    BGBullet: shot(Type.NormalBullet, Effect.BulletHit),
  }).map((row) => ({ ...row, fortID: row.id })),
);

/** A type's name in the enumeration is what results call it. */
const typeName = (id: number) => Object.entries(Type).find(([, value]) => value === id)![0];

/**
 * Defaults of the strategy table, so a new bullet flies like the normal one unless a case below
 * says otherwise. Tiger and dragon replace only how it moves and how it dies.
 */
const FLIGHT = {
  initStrategyType: Init.Normal3D,
  idleStrategyType: Idle.Normal3D,
  moveStrategyType: Move.Normal3D,
  hitStrategyType: Hit.Normal3D,
  dieStrategyType: Die.Normal3D,
  frzMoveStrategyType: 0,
  preDieStrategyType: 0,
} as const;
/**
 * Laid over the defaults for the background bullet alone. It replaces five phases; the remaining
 * two stay 0 from the defaults.
 */
const ACROSS = {
  initStrategyType: Init.BG,
  idleStrategyType: Idle.BG,
  moveStrategyType: Move.BG,
  hitStrategyType: Hit.BG,
  dieStrategyType: Die.BG,
} as const;

/** "Normal3DMoveBulletStrategy", "BgMoveBulletStrategy" */
const phase = <Ids extends Readonly<Record<string, number>>>(ids: Ids, name: string, used: readonly (keyof Ids)[]) =>
  used.map((type) => {
    // Only the class name is written with "Bg". The enumName keeps "BG", as in the enumeration.
    const stem = type === 'BG' ? 'Bg' : String(type);
    // The parts are joined in the order kind, phase, suffix: Tiger3D in the phase Die gives
    // "Tiger3DDieBulletStrategy". A strategy that a bullet uses must be listed for its phase in
    // the tables below, or its id has no row there.
    return { id: ids[type]!, enumName: String(type), className: `${stem}${name}BulletStrategy` };
  });

/**
 * Bullet types follow the shared bullet list, and their names come from the enumeration; an id
 * that is missing there throws while loading. Conditional spreads add nothing when their test is
 * false, so other types keep the defaults. The bazooka starts with a count of 30 and is the one
 * type linked to the counter. For range hits, target 17 has order 17 and target 18 has -1 and
 * cannot be hit that way; the limit of 17 in the config and in both tests must change together.
 */
export const bullets = [
  rows,
  table(
    'BulletType',
    {
      isExtraBet: false,
      defaultCount: 0,
      isRange: false,
      isBundle: false,
      isAccWin: false,
      csFireType: Fire.Normal,
      csHitType: HitRequest.TI_01,
      hitHandleType: 0,
      frzPct: 0,
      frzTime: 0,
    },
    MIRROR_7011_BULLETS.map(({ id, betRatio, free }) => ({
      id,
      enumName: typeName(id),
      name: typeName(id),
      betRatio,
      isFree: free,
      // A free bullet that has hit something is gone.
      isRecycleSN: !free,
      ...(id === Type.Bazooka && { isAccWin: true, defaultCount: 30, csFireType: Fire.Feature }),
      ...(id === Type.OddsRange && { isRange: true, csFireType: Fire.OddsRange, csHitType: HitRequest.TI_03 }),
      ...((id === Type.Bullet_11 || id === Type.Bullet_12) && { isExtraBet: true }),
    })),
  ),
  table(
    'BulletStrategy',
    FLIGHT,
    Object.entries(BulletTableEnum).map(([enumName, id]) => ({
      id,
      enumName,
      ...((id === BulletTableEnum.TigerBullet || id === BulletTableEnum.AimTigerBullet) && {
        moveStrategyType: Move.Arc3D,
        dieStrategyType: Die.Tiger3D,
      }),
      ...((id === BulletTableEnum.DragonBullet || id === BulletTableEnum.AimDragonBullet) && {
        moveStrategyType: Move.Arc3D,
        dieStrategyType: Die.Dragon3D,
      }),
      ...(id === BulletTableEnum.BGBullet && ACROSS),
    })),
  ),
  table(
    'BulletComponent',
    { componentNameArray: ['MoveBulletComponent', 'HitBulletComponent'] },
    Object.entries(BulletTableEnum).map(([enumName, id]) => ({ id, enumName })),
  ),
  table('BulletInitStrategyType', {}, phase(Init, 'Init', ['Normal3D', 'BG'])),
  table('BulletIdleStrategyType', {}, phase(Idle, 'Idle', ['Normal3D', 'BG'])),
  table('BulletMoveStrategyType', {}, phase(Move, 'Move', ['Normal3D', 'Arc3D', 'BG'])),
  table('BulletHitStrategyType', {}, phase(Hit, 'Hit', ['Normal3D', 'BG'])),
  table('BulletDieStrategyType', {}, phase(Die, 'Die', ['Normal3D', 'Dragon3D', 'Tiger3D', 'BG'])),
  table(
    'BulletState',
    {},
    Object.entries(BulletStateTableEnum).map(([enumName, id]) => ({ id, enumName })),
  ),
  table('BulletConfig', {}, [
    {
      id: 1,
      enableRecycleLimit: true,
      moduleLimit: 60,
      shiftX: 0,
      shiftMinZ: 0,
      shiftMaxZ: 0,
      s102ShiftMinZ: 0,
      s102ShiftMaxZ: 0,
    },
  ]),
  table('BulletBoundary', MIRROR7011_BOUNDARY, [{ id: 1 }]),
  table(
    'BulletCount',
    {},
    named(BulletCountTableEnum, {
      Bazooka: {
        componentName: 'null',
        ...prefab(BULLET_COUNT),
        isAlphaByOther: true,
        otherOpacity: 127,
        changeElapsedTime: 0.3,
        retriggerElapsedTime: 0.6,
        normalChangeElapsedTime: 0.5,
        viewHandle: 'null',
      },
    }),
  ),
  table('BulletCountSet', {}, [{ id: Type.Bazooka, bulletCountID: BulletCountTableEnum.Bazooka }]),
  table(
    'BulletTip',
    { componentName: 'NormalBulletTipComponent' },
    named(BulletTipTableEnum, {
      GENERAL: { richTextID: RichTextTableEnum.BulletTipNormal, i18nLabelID: I18nTableEnum.Bullet_Returned },
      FREE_BULLET: { richTextID: RichTextTableEnum.BulletTipFree, i18nLabelID: I18nTableEnum.Bullet_Missed },
    }),
  ),
  table('BulletSCFireConfig', {}, [{ id: 1, scFireBullet: 0 }]),
  table('BulletRangeHitConfig', {}, [{ id: 1, radius: 200, hitCount: 9, maxRangeHitOrder: 17 }]),
  table(
    'BulletRangeHitSymbol',
    {},
    each((id) => ({ canRangeHit: id <= 17, rangeHitOrder: id <= 17 ? id : -1 })),
  ),
  table(
    'DrillConfig',
    {},
    named(DrillConfigTableEnum, {
      Normal: {
        coinSoundID: 1601,
        isCoinSoundShowByOther: false,
        coinShowElapsedTime: 0,
        coinGainElapsedTime: 0.8,
        scoreID: ScoreTableEnum.GoldFloat,
        scoreElapsedTime: 0,
        medalsID: MedalTableEnum.NormalLV1,
        medalsElapsedTime: 0.5,
      },
    }),
  ),
];

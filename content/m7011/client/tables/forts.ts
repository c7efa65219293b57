/*
 * Builds the cannon rows and the settings for changing the bet. One helper joins the artwork,
 * labels and sound of a bullet type with the bullet to fire, and a second builds on it for the
 * bazookas. Cells that a row gives replace the common ones, which is how a bazooka gets its own
 * view and a fixed bet.
 */
import {
  BulletTableEnum,
  BulletTypeTableEnum as Type,
  FortTableEnum,
} from '../../../../migration/7011/assets/main/tables/records';
import { MIRROR7011_SPRITES } from '../../../../v2/src/mirror7011/art';
import { ROOM_ART } from '../../room-art';
import { prefab, sprite } from './art';
import { named, table } from './rows';

/**
 * The type picks the art and fills bulletType, so the two can't drift apart. The bullet is the
 * caller's choice: Type.Bullet_11 goes with TigerBullet as well as with AimTigerBullet.
 */
const cannon = (type: 0 | 5 | 11 | 12, bulletID: number) => {
  // Each of the four types must have an entry here, or the destructuring throws while the tables
  // load. A weapon without a sound gets 0, and its fireSoundArray is then [0], not empty.
  const { gun, sourceFort, fireSoundId = 0 } = ROOM_ART.weaponAssets[type]!;
  return {
    bulletType: type,
    bulletID,
    ...prefab(gun.path),
    idleLabelName: sourceFort.idleLabelName,
    fireLabelName: sourceFort.fireLabelName,
    fireSoundID: fireSoundId,
    fireSoundArray: [fireSoundId],
  };
};
/** Won shots are fired at the bet at which they were won. */
const launcher = (bulletID: number) => ({
  ...cannon(Type.Bazooka, bulletID),
  canChangeBet: false,
  fortViewHandle: 'BazookaFortView',
});

/**
 * A name in FortTableEnum without a row here doesn't compile. The AIAim rows repeat the Aim rows
 * cell for cell apart from id and name, so a change to one usually concerns the other.
 */
export const forts = [
  table(
    'Fort',
    {
      componentName: 'null',
      canChangeBet: true,
      isBundle: false,
      isFireHide: false,
      isAlphaByOther: false,
      isSoundByOtherChange: false,
      changeFortSoundID: 1203,
      isSoundByOtherFire: false,
      surfaceGroup: 0,
      scale: 1,
      otherScale: 1,
      timeScale: 1,
      inLabelName: 'null',
      outLabelName: 'null',
      outFXLabelName: 'null',
      fortViewHandle: 'NormalIFortView',
      inElapsedTime: 0.2,
      fireEffectRange: 0,
    },
    named(FortTableEnum, {
      NormalFort: cannon(Type.NormalBullet, BulletTableEnum.NormalBullet),
      AimFort: cannon(Type.NormalBullet, BulletTableEnum.AimBullet),
      BazookaFort: launcher(BulletTableEnum.BazookaBullet),
      AimBazookaFort: launcher(BulletTableEnum.AimBazookaBullet),
      TigerFort: cannon(Type.Bullet_11, BulletTableEnum.TigerBullet),
      AimTigerFort: cannon(Type.Bullet_11, BulletTableEnum.AimTigerBullet),
      DragonFort: cannon(Type.Bullet_12, BulletTableEnum.DragonBullet),
      AimDragonFort: cannon(Type.Bullet_12, BulletTableEnum.AimDragonBullet),
      BgFort: cannon(Type.NormalBullet, BulletTableEnum.BGBullet),
      AIAimFort: cannon(Type.NormalBullet, BulletTableEnum.AimBullet),
      AIAimTigerFort: cannon(Type.Bullet_11, BulletTableEnum.AimTigerBullet),
      AIAimDragonFort: cannon(Type.Bullet_12, BulletTableEnum.AimDragonBullet),
      BazookaFromAIFort: launcher(BulletTableEnum.BazookaBullet),
      AimBazookaFromAIFort: launcher(BulletTableEnum.AimBazookaBullet),
    }),
  ),
  table('BetControlConfig', {}, [
    {
      id: 1,
      betAddSoundID: 1201,
      betSubSoundID: 1202,
      lockFilterID: 2,
      maxBetImageID: sprite(MIRROR7011_SPRITES.betBoard.path),
      isLoop: true,
    },
  ]),
  table('BetRangeStrategy', {}, [{ id: 1, className: 'null' }]),
];

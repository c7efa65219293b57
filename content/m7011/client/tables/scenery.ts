/*
 * Builds the rows for the sea backgrounds and the transitions between them, along with the
 * settings for the jackpot and the bowls. The seas come from the list of original art, and the
 * other values are written here.
 */
import { BattleBGTransitionStrategyTableEnum } from '../../../../migration/7011/assets/main/tables/records';
import { MIRROR7011_ASSETS, MIRROR7011_ORIGINAL_UI } from '../../../../v2/src/mirror7011/art';
import { nameOf, prefab } from './art';
import { named, table } from './rows';

/**
 * The order of this list is the order in which the seas follow each other.
 */
const seas = MIRROR7011_ORIGINAL_UI.backgrounds;

/**
 * The remainder closes the circle: with three seas, index 2 gives 3 % 3 = 0, so the last leads
 * back to the first, and a single sea leads to itself. In JackpotConfig, 100,000 thousandths are
 * 100 credits.
 */
export const scenery = [
  table(
    'BattleBG',
    { inAni: 'null', outAni: 'null' },
    seas.map(({ id, path, music }, index) => ({
      id,
      textureName: nameOf(path),
      prefabName: nameOf(path),
      soundID: music,
      nextID: seas[(index + 1) % seas.length]!.id,
    })),
  ),
  table('BattleBGConfig', {}, [
    { id: 1, bgEffectID: 0, randomEffectTimer: 8, randomMin: 1, randomMax: 3, waveMoveStrategy: 1 },
  ]),
  table(
    'BattleBGTransitionStrategy',
    { resType: 0, resID: 0, animationName: 'null', playTimes: 1 },
    named(BattleBGTransitionStrategyTableEnum, {
      RightToLeft: { componentName: 'RightToLeftTransitionComponent' },
      DownToUp: { componentName: 'DownToUpTransitionComponent' },
    }),
  ),
  table('AnimateBackgroundConfig', {}, [
    { id: 1, moveSpeed: 0, transitionSpeed: 600, baseWidth: 1564, baseHeight: 640 },
  ]),
  table('ExtraDataConfig', {}, [{ id: 1, className: 'NewExtraDataProtocolData' }]),
  // Seconds, and thousandths of a credit.
  table('JackpotConfig', {}, [{ id: 1, initSubValue: 100_000, defaultScoreTime: 10, scoreGap: 10, timeGap: 0.1 }]),
  table('Jackpot', {}, [
    {
      id: 1,
      mini_Default: 50_000,
      major_Default: 500_000,
      grand_Default: 5_000_000,
      mini_RB: 50_000,
      major_RB: 500_000,
      grand_RB: 5_000_000,
    },
  ]),
  table('JuBaoPenConfig', {}, [
    {
      id: 1,
      resID_0: prefab(MIRROR7011_ASSETS.bowlBlue.path).resID,
      resID_1: prefab(MIRROR7011_ASSETS.bowlGreen.path).resID,
    },
  ]),
];

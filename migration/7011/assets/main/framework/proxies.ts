import { Facade } from '../../../../shared/mvc';
import type { AttackModeProxy } from '../battle/attack/AttackModeProxy';
import type { BulletProxy } from '../battle/bullets/BulletProxy';
import type { JuBaoPenProxy } from '../effects/bowls/JuBaoPenProxy';
import type { JackpotProxy } from '../effects/jackpot/JackpotProxy';
import type { Coin3DProxy } from '../effects/kinds';
import type { BattleBackgroundProxy } from '../effects/sea/background';
import type { BonusAssetProxy } from '../effects/shows/bonus-bundles';
import type { ScoreToggleProxy } from '../screens/ScoreToggle';

/** Those that are asked by parts on which they stand themselves, and which therefore can't import them. */
type Asked =
  | typeof AttackModeProxy
  | typeof BattleBackgroundProxy
  | typeof BonusAssetProxy
  | typeof BulletProxy
  | typeof Coin3DProxy
  | typeof JackpotProxy
  | typeof JuBaoPenProxy
  | typeof ScoreToggleProxy;

type AskedName = Asked['NAME'];

/** The proxy of that name, once it is registered. All others are asked by `getInstance`. */
export const proxyNamed = <const Name extends AskedName>(name: Name) =>
  Facade.getInstance().retrieveProxy(name) as Extract<Asked, { readonly NAME: Name }>['prototype'] | undefined;

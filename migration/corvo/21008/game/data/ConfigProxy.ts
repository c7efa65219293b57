import { moneyText } from '../../../../../v2/src/numeric/money';
import { Facade, GameProxy, proxyOf } from '../../../../shared/mvc';

/** How the game writes money. The page sets both values. */
export class ConfigProxy extends GameProxy {
  static override readonly NAME = 'ConfigProxy';

  /** Points for a coin. */
  moneyRatio = 100;
  /** The most digits after the point. Amounts are written without zeros at their end. */
  decimalPoint = 2;

  /** None until the game has registered it. */
  static getInstance(): ConfigProxy | undefined {
    return Facade.getInstance().retrieveProxy(ConfigProxy.NAME) as ConfigProxy | undefined;
  }

  money(points: number): string {
    if (!Number.isSafeInteger(points) || points < 0) return '';
    return moneyText(points, this.moneyRatio);
  }
}

export const money = (points: number): string => proxyOf(ConfigProxy).money(points);

/** From the least to the most, as short as it goes: a card has little room. */
export const moneyRange = (least: number, most: number): string => [least, most].map(money).join('-');

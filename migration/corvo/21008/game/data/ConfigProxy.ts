import { Facade, GameProxy, proxyOf } from '../../../../shared/mvc';

/** How the game writes money. The page sets both values. */
export class ConfigProxy extends GameProxy {
  static override readonly NAME = 'ConfigProxy';

  /** Points for a coin. */
  moneyRatio = 100;
  decimalPoint = 2;

  /** None until the game has registered it. */
  static getInstance(): ConfigProxy | undefined {
    return Facade.getInstance().retrieveProxy(ConfigProxy.NAME) as ConfigProxy | undefined;
  }

  money(points: number): string {
    if (!Number.isSafeInteger(points) || points < 0) return '';
    const { moneyRatio, decimalPoint } = this;
    const whole = String(Math.floor(points / moneyRatio)).replaceAll(/\B(?=(?:\d{3})+$)/g, ',');
    return `${whole}.${String(points % moneyRatio).padStart(decimalPoint, '0')}`;
  }
}

export const money = (points: number): string => proxyOf(ConfigProxy).money(points);

/** From the least to the most, as short as it goes: a card has little room. */
export const moneyRange = (least: number, most: number): string =>
  [least, most].map((points) => money(points).replace(/\.?0+$/, '')).join('-');

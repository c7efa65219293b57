import { groupAmount } from '../../../kit/picture/amount-text';

/** Units of money as the boards write them: "1,234.5". The scale says how many make one, 1000 or 10000. */
export function moneyText(units: string | number | bigint, scale: number): string {
  const amount = BigInt(units);
  const digits = scale === 10000 ? 4 : 3;
  const rest = String(amount % BigInt(scale))
    .padStart(digits, '0')
    .replace(/0+$/, '');
  return groupAmount(`${amount / BigInt(scale)}${rest && `.${rest}`}`);
}

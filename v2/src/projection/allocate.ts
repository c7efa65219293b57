import { sum } from '../numeric/sum';

/**
 * Splits a total by weights so that the parts always add up to it: whole shares first, then one unit more to the
 * largest remainders, ties to the lower index. At least one weight must be above 0.
 */
export function allocate(total: number, weights: readonly number[]): number[] {
  const amount = BigInt(total);
  const whole = weights.reduce((sum, weight) => sum + BigInt(weight), 0n);
  const products = weights.map((weight) => amount * BigInt(weight));
  const parts = products.map((product) => Number(product / whole));
  const remainders = products.map((product, index) => ({ index, rest: product % whole }));
  remainders.sort((a, b) => (a.rest === b.rest ? a.index - b.index : a.rest > b.rest ? -1 : 1));
  let left = total - sum(parts);
  for (const { index } of remainders) {
    if (left === 0) break;
    parts[index]! += 1;
    left -= 1;
  }
  return parts;
}

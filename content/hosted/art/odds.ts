/** What a kind of fish pays, as panels write it: "x20", or "x20~50". */
export function odds(multiples: readonly number[]): string {
  const [least, most] = [Math.min(...multiples), Math.max(...multiples)];
  return least === most ? `x${least}` : `x${least}~${most}`;
}

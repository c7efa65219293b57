import { packRgb, type Rgb } from '../color';

const ROW = 5;

/** Changes the colours of a node and its children: each new channel is a sum over the old ones. */
export class ColorMatrixFilter {
  readonly values: readonly number[];

  /** Four rows of red, green, blue, alpha and an offset of 0 to 255. */
  constructor(values: readonly number[]) {
    if (values.length !== 4 * ROW) throw new Error('COLOR_MATRIX_SIZE');
    this.values = [...values];
  }
}

/** The one matrix that does the same as a list of filters, the first of them first. */
export function combined(filters: readonly ColorMatrixFilter[]): readonly number[] {
  return filters
    .map(({ values }) => values)
    .reduce((inner, outer) => {
      const result: number[] = [];
      for (let row = 0; row < 4; row++) {
        for (let column = 0; column < ROW; column++) {
          let sum = column === 4 ? outer[row * ROW + 4]! : 0;
          for (let i = 0; i < 4; i++) sum += outer[row * ROW + i]! * inner[i * ROW + column]!;
          result.push(sum);
        }
      }
      return result;
    });
}

/** A tint and a colour added on top: what most filters come to. */
export interface Shade {
  tint: Rgb;
  added: Rgb;
}

/** The matrix as a shade; undefined where it mixes channels, changes alpha or leaves the range of a colour. */
export function shadeOf(matrix: readonly number[]): Shade | undefined {
  const at = (row: number, column: number) => matrix[row * ROW + column]!;
  const mixes = matrix.some((value, i) => i % ROW < 4 && i % (ROW + 1) !== 0 && value !== 0);
  if (mixes || at(3, 3) !== 1 || at(3, 4) !== 0) return undefined;
  const factors = [at(0, 0), at(1, 1), at(2, 2)] as const;
  const offsets = [at(0, 4), at(1, 4), at(2, 4)] as const;
  if (factors.some((factor) => factor < 0 || factor > 1)) return undefined;
  if (offsets.some((offset) => offset < 0 || offset > 255)) return undefined;
  return {
    tint: packRgb(factors[0] * 255, factors[1] * 255, factors[2] * 255),
    added: packRgb(...offsets),
  };
}

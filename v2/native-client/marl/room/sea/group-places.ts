/*
 * Holds, for each source, the offsets from which a group's picture is built: the i-th pair is for
 * the i-th member, its y negated for the screen, and `four` has five pairs, because groups of five
 * members use it.
 */
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';

type Places = readonly (readonly [x: number, y: number])[];

/** Where the fish of a group swim around its middle, y upwards. */
// prettier-ignore
export const GROUPS: Readonly<Record<MarlSourceId, Readonly<Record<'three' | 'four', Places>>>> = {
  5001: {
    three: [[48, 0], [-46, 50], [-39, -50]],
    four: [[0, 0], [57, 55], [57, -60], [-55, -56], [-55, 56]],
  },
  5004: {
    three: [[57, -37], [-1, 42], [-47, -43]],
    four: [[0, 0], [74, 59], [74, -59], [-41, -59], [-41, 59]],
  },
  5005: {
    three: [[67, -12], [-22, 38], [-27, -65]],
    four: [[0, 0], [58, 54], [58, -54], [-49, 54], [-49, -54]],
  },
  5009: {
    three: [[139, 3], [-74, 123], [-80, -126]],
    four: [[0, 0], [-108, 98], [-115, -98], [110, -98], [110, 98]],
  },
};

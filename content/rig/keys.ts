/**
 * The frames that need a key, so that everything between two of them lies within `slack` of a straight way. `rows` has the
 * values of each frame. Nothing when they rest all the time.
 */
export function keyFrames(
  rows: readonly (readonly number[])[],
  rest: number,
  slack: number,
): readonly number[] | undefined {
  if (rows.every((row) => row.every((value) => Math.abs(value - rest) < 1e-4))) return undefined;
  const kept = [0];
  for (let from = 0; from < rows.length - 1;) {
    let to = from + 1;
    while (to + 1 < rows.length && straight(rows, from, to + 1, slack)) to++;
    kept.push(to);
    from = to;
  }
  return kept;
}

function straight(rows: readonly (readonly number[])[], from: number, to: number, slack: number): boolean {
  for (let frame = from + 1; frame < to; frame++) {
    const share = (frame - from) / (to - from);
    // Readers take a turn of more than half a circle the short way round.
    if (Math.abs(rows[to]![0]! - rows[from]![0]!) > 160) return false;
    const off = rows[frame]!.some(
      (value, i) => Math.abs(value - rows[from]![i]! - (rows[to]![i]! - rows[from]![i]!) * share) > slack,
    );
    if (off) return false;
  }
  return true;
}

/** How far a motion may be from its way: places, angles in degrees, scales and opacity. */
export const SLACK = { place: 0.12, turn: 0.25, scale: 0.006, alpha: 0.015 } as const;

export const round = (value: number, digits = 2): number => Math.round(value * 10 ** digits) / 10 ** digits || 0;

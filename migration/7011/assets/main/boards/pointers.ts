interface Pointer {
  readonly index: number;
  /** The pocket where it stops. */
  readonly stopIndex: number;
}

/** Degrees between pointers that share a pocket, and how far each may be off its place. */
export const POINTER_SPACING = 6;
const POINTER_RANDOM_OFFSET_RANGE = 3;
/** Pointers keep off a pocket's edges: of its width, this much is theirs. */
const USED = 0.7;

/** Degrees from the first pocket's middle, by the pointers' numbers. Those that share a pocket lie in it like a fan. */
export function calculateAngles(pointers: readonly Pointer[], totalPockets: number): Map<number, number> {
  const width = 360 / totalPockets;
  return new Map(
    pointers.map((pointer) => {
      const group = pointers.filter(({ stopIndex }) => stopIndex === pointer.stopIndex);
      const spread = (group.length - 1) * POINTER_SPACING;
      const room = Math.max(0, USED * width - spread);
      const jitter = group.length === 1 ? room : Math.min(room / group.length, POINTER_RANDOM_OFFSET_RANGE);
      const place = group.indexOf(pointer) * POINTER_SPACING - spread / 2;
      return [pointer.index, pointer.stopIndex * width + place + (Math.random() - 0.5) * jitter];
    }),
  );
}

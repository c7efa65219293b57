import type { Slot } from '../art';

/** No animation has this name, so none changes what the slot shows. */
const PINNED = '__vexa_wedge__';

/** Shows one of the slot's own pictures from now on, whatever the figure plays. */
export function pinPicture(slot: Slot | null | undefined, index: number): void {
  if (!slot) return;
  slot.displayController = PINNED;
  slot.displayIndex = index;
}

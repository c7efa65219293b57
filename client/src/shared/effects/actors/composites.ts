/*
 * Describes the fish that carry others on a plate, and makes the clip that sways the plate. A
 * composite gives the plate's drawn size and the places of the carried fish; `compositeClip` turns
 * these into a node tree with one empty slot node for each place.
 */
import { effectNode, keysAt } from '../../build/motion';
import { picture } from '../../build/sprites';
import type { RecoveredEffectClip } from '../../records/motion';

/**
 * One square picture serves all the composites. Each draws it at its own `plate` size, so 45
 * stretches it to 190 by 80.
 */
export const PLATE = picture({
  set: 'fish',
  name: 'yupan',
  url: 'fishing/mode-actors/original/resources/game/atlas/yupan.png',
  size: [160, 160],
  origin: 'exact-original-mode-actor',
});

interface Composite {
  readonly plate: readonly [width: number, height: number];
  /** Where the carried fish stand on the plate. */
  readonly slots: readonly (readonly [x: number, y: number])[];
}

/** The fish that carry others, by their prefab. */
export const COMPOSITES: Readonly<Record<number, Composite>> = {
  43: {
    plate: [120, 120],
    slots: [
      [0, -24],
      [0, 24],
    ],
  },
  44: {
    plate: [130, 130],
    slots: [
      [0, -30],
      [-28, 22],
      [28, 22],
    ],
  },
  45: {
    plate: [190, 80],
    slots: [
      [-60, 0],
      [-20, 0],
      [20, 0],
      [60, 0],
    ],
  },
  46: {
    plate: [160, 160],
    slots: [
      [0, -46],
      [-40, -8],
      [40, -8],
      [-24, 38],
      [24, 38],
    ],
  },
};

const SAMPLE = 24;
const keys = keysAt(SAMPLE);
/**
 * The last key repeats the first, so that the sway joins up when the clip starts again. Frame 48
 * is also the clip's end: 48 / 24 is 2 seconds.
 */
const SWAY = keys({ 0: -3, 24: 3, 48: -3 });

export function compositeClip(countType: number, { plate, slots }: Composite): RecoveredEffectClip {
  const [drawWidth, drawHeight] = plate;
  const number = `0${countType}`;
  // Parents are given by index in this list: the plate is 0, the pendant hangs on 0 and the slots
  // hang on 1. A node put in before them would break these links.
  return {
    name: `${number}_move`,
    duration: 48 / SAMPLE,
    speed: 1,
    sample: SAMPLE,
    sourcePrefab: `resources/game/prefab_fishing/fish_${number}.prefab`,
    nodes: [
      effectNode(`fish_${number}`, -1, { initialFrame: PLATE.uuid, drawWidth, drawHeight, props: { rotation: SWAY } }),
      effectNode('pendant', 0),
      ...slots.map(([x, y], index) => effectNode(`slot_${index + 1}`, 1, { x, y })),
    ],
  };
}

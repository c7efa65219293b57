/*
 * Assembles the records of five goddesses from three sets of part pictures. `parts` turns short
 * part names into picture records and finds their size and trim by name; `god` adds the clip
 * names, which follow from the set's number. Everything is built at load, and the result is looked
 * up by the goddess's id as a string.
 */
import { picture, type Trim } from '../../build/sprites';
import type { RecoveredSpriteFrame } from '../../records/sprite';

/** A goddess who watches the game. No screen plays her yet, so that her clips and pictures aren't loaded. */
export interface GodActor {
  readonly id: number;
  readonly name: string;
  readonly pic: string;
  /** The clip of her pose at rest. */
  readonly effect: string;
  /** Clip names by pose. */
  readonly poses: Readonly<Record<string, string>>;
  /** The parts that she is put together from. */
  readonly frames: readonly RecoveredSpriteFrame[];
  readonly width: number;
  readonly height: number;
  readonly scale: number;
}

const FOLDER = 'fishing/mode-actors/original/res/images/common';

type Size = readonly [width: number, height: number];

/**
 * Keyed by the full name, set included. The offsets follow from the other numbers: for nvshen02
 * the cut's centre lies at x 0 + 363 / 2 = 181.5 against 183 for the untrimmed picture, hence
 * -1.5, and at y 5 + 550 / 2 = 280 against 277.5, which is 2.5 lower, hence -2.5.
 */
const BODIES: Readonly<Record<string, Trim & { readonly size: Size }>> = {
  nvshen02_body: { at: [0, 5], size: [363, 550], raw: [366, 555], offset: [-1.5, -2.5] },
  nvshen03_body: { at: [0, 23], size: [407, 511], raw: [408, 550], offset: [-0.5, -3.5] },
  nvshen04_body: { at: [45, 0], size: [314, 541], raw: [408, 550], offset: [-2, 4.5] },
};
const FACE: Trim & { readonly size: Size } = { size: [64, 81], raw: [64, 82], offset: [0, 0.5] };
const EYES: { readonly size: Size } = { size: [64, 30] };
const HAND: { readonly size: Size } = { size: [120, 160] };

/**
 * An exact name goes first, then the ending. Whatever is left counts as a hand, so a new kind of
 * part needs a case here or it takes the hand's size without an error.
 */
const partOf = (name: string) =>
  BODIES[name] ?? (name.endsWith('face') ? FACE : name.endsWith('yanjing') ? EYES : HAND);

/** A goddess's parts in the order of their drawing. */
const parts = (set: string, ...names: readonly string[]): RecoveredSpriteFrame[] =>
  names.map((part) => {
    const name = `${set}_${part}`;
    const url = `${FOLDER}/${set}/${name}.png`;
    // The spread brings the required `size` along with any trim. The picture's id is made from
    // `goddess` and the full name, which keeps equal parts of different sets apart.
    return picture({ set: 'goddess', name, url, origin: 'exact-original-mode-actor', ...partOf(name) });
  });

/**
 * Keep the order, since it is the drawing order: the body comes third here, first in `DARK` and
 * second in `FLAMES`, with the parts before it drawn earlier.
 */
const LIGHT = parts(
  'nvshen02',
  'weixiao_youshou',
  'chanmian_youshou',
  'body',
  'chanmian_face',
  'haixiu_face',
  'maimeng_face',
  'haixiu_youshou',
  'chanmian_zuoshou',
  'haixiu_zuoshou',
  'maimeng_youshou',
  'maimeng_zuoshou',
);

const DARK = parts(
  'nvshen03',
  'body',
  'weixiao_youshou',
  'weixiao_zuoshou',
  'haixiu_yanjing',
  'haixiu_youshou',
  'haixiu_zuoshou',
  'chanmian_yanjing',
  'chanmian_youshou',
  'chanmian_zuoshou',
  'maimeng_yanjing',
  'maimeng_youshou',
);

const FLAMES = parts(
  'nvshen04',
  // Misspelt in the art.
  'weixiao_yosuhou',
  'body',
  'weixiao_zuoshou',
  'maimeng_youshou',
  'maimeng_zuoshou',
  'maimeng_face',
  'haixiu_youshou',
  'haixiu_zuoshou',
  'haixiu_face',
  'chanmian_zuoshou',
  'chanmian_youshou',
  'chanmian_face',
);

const MOODS = ['weixiao', 'maimeng', 'haixiu', 'chanmian'];

/**
 * `stands` tells whether the goddess has a stand clip. Goddess 1 gets five poses and rests in
 * `nvshen02_stand`; goddess 4 gets just the four moods and rests in `nvshen_02_default`, which
 * isn't among her `poses`. The keys of `poses` are full clip names such as `nvshen02_weixiao`, not
 * bare moods.
 */
function god(id: number, name: string, set: string, frames: GodActor['frames'], stands = true): GodActor {
  const names = [...MOODS, ...(stands ? ['stand'] : [])].map((pose) => `nvshen${set}_${pose}`);
  return {
    id,
    name,
    pic: `nvshen_${set}`,
    effect: stands ? `nvshen${set}_stand` : `nvshen_${set}_default`,
    poses: Object.fromEntries(names.map((pose) => [pose, pose])),
    frames,
    width: 274,
    height: 396,
    scale: 1,
  };
}

/**
 * Goddesses 1, 4 and 5 hold the very same `LIGHT` array, so a change made to it through one shows
 * in all three.
 */
export const GODS: Readonly<Record<string, GodActor>> = {
  1: god(1, '光明女神', '02', LIGHT),
  2: god(2, '黑暗女神', '03', DARK),
  3: god(3, '烈焰女神', '04', FLAMES),
  4: god(4, '守护女神', '02', LIGHT, false),
  5: god(5, '守护女神', '02', LIGHT, false),
};

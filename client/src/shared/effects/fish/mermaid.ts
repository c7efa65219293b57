/*
 * Cuts a mermaid out of one shared image and joins the parts into a swimming clip. The tail is a
 * chain of three joints without pictures, each carrying a body part and the next joint, so their
 * rotations add up. Their swings grow from 6 to 10 to 14 degrees and start 0, 6 and 12 frames
 * late, which sends a wave down to the fin.
 */
import { effectNode, keysAt } from '../../build/motion';
import { picture } from '../../build/sprites';
import type { RecoveredEffectClip } from '../../records/motion';
import type { RecoveredSpriteFrame } from '../../records/sprite';

/**
 * Hides the global URL class within this module. Sizes below are those of the upright part:
 * shenti02 is 96 by 130 but lies turned, taking 130 by 96 on the image, so shenti03 can begin at y
 * 98.
 */
const URL = 'fishing/scene-fish/original/res/images/game/atlas/bossmeirenyu.png';

/** A part on the shared image. Long ones are stored turned. */
const part = (
  name: string,
  size: readonly [width: number, height: number],
  at: readonly [x: number, y: number],
  rotated = false,
): RecoveredSpriteFrame => ({
  ...picture({ set: 'scene-fish', name: `${name}.png`, url: URL, size, at, raw: size, origin: 'original-scene-fish' }),
  rotated,
});

/** Body from the waist to the fin, arms, head and hair. */
export const MERMAID = {
  shenti01: part('shenti01', [110, 150], [0, 0]),
  shenti02: part('shenti02', [96, 130], [112, 0], true),
  shenti03: part('shenti03', [70, 110], [112, 98], true),
  shenti04: part('shenti04', [150, 90], [0, 172]),
  shou01: part('shou01', [46, 120], [152, 172], true),
  shou02: part('shou02', [46, 120], [152, 220], true),
  tou: part('tou', [92, 100], [244, 0]),
  toufa: part('toufa', [150, 170], [274, 102]),
};

const SAMPLE = 24;
const keys = keysAt(SAMPLE);
/** Swings from one side to the other and back, some frames late. */
const swing = (degrees: number, late = 0) => {
  // One cosine wave per 48 frames, so frame 48 equals frame 0 whatever the delay. With 10 degrees
  // and 6 frames late it starts at about 7.1 and peaks at frame 6.
  const share = (frame: number) => degrees * Math.cos(((frame - late) / 48) * 2 * Math.PI);
  return { rotation: keys(Object.fromEntries([0, 6, 12, 18, 24, 30, 36, 42, 48].map((at) => [at, share(at)]))) };
};

const limb = (name: keyof typeof MERMAID, parent: number, at: readonly [x: number, y: number], more: object) => {
  const [x, y] = at;
  // The extra options come last and win over the defaults. They are typed as a plain object, so
  // the compiler does not catch a misspelt one.
  return effectNode(name, parent, { x, y, trimmed: true, initialFrame: MERMAID[name].uuid, ...more });
};

/** Anchors count from the bottom edge. Each part hangs from its upper end. */
const HANGS = { anchorX: 0.5, anchorY: 0.92 };

/**
 * Parents are positions in this list: 3 is wei, 5 is wei2 and 7 is wei3. A node inserted ahead of
 * them means renumbering.
 */
export const mermaidClip: RecoveredEffectClip = {
  name: '022_move',
  duration: 48 / SAMPLE,
  speed: 1,
  sample: SAMPLE,
  sourcePrefab: 'resources/game/prefab_fishing/fish_022.prefab',
  nodes: [
    effectNode('fish_022', -1, { props: { y: keys({ 0: 0, 24: -8, 48: 0 }) } }),
    limb('toufa', 0, [0, -112], { anchorX: 0.5, anchorY: 0.8, props: swing(3, 6) }),
    limb('shou01', 0, [-36, -58], { ...HANGS, rotation: 30, props: {} }),
    effectNode('wei', 0, { y: 40, props: swing(6) }),
    limb('shenti02', 3, [0, 0], HANGS),
    effectNode('wei2', 3, { y: 104, props: swing(10, 6) }),
    limb('shenti03', 5, [0, 0], HANGS),
    effectNode('wei3', 5, { y: 84, props: swing(14, 12) }),
    limb('shenti04', 7, [0, 0], HANGS),
    limb('shenti01', 0, [0, -12], {}),
    limb('shou02', 0, [36, -58], { ...HANGS, rotation: -30 }),
    limb('tou', 0, [0, -112], { props: swing(2, 12) }),
  ],
};

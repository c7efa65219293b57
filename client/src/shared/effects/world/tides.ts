/*
 * Builds a tide clip of 64 frames at 24 a second, about 2.67 s, for the title it is given. Motion
 * is written as tables from frame to value, which `keys` turns into tracks. The nodes form a flat
 * list in which moving groups come first and the pictures, which carry the opacity, hang under
 * them. Bands and shown title share frames 13, 21, 56 and 60, so a change to one table alone puts
 * them out of step.
 */
import { effectNode, keysAt, type FrameKeys } from '../../build/motion';
import type { RecoveredEffectClip, RecoveredTracks } from '../../records/motion';
import { WORLD } from './pictures';

const RATE = 24;
const LENGTH = 64;

const keys = keysAt(RATE);

/** Titles stand this much above the middle. */
const TITLE_Y = -4.3857;

/** Every title has a node of its own in every clip; each clip raises one of them. */
const TITLES = {
  ziti: WORLD.yuchaolailin,
  xianyu: WORLD.xianyu,
  hudie: WORLD.hudie,
  xiangqun: WORLD.xiangqun,
  jiaoying: WORLD.jiaoying,
  yinqing: WORLD.yingqing,
};
type Title = keyof typeof TITLES;

/**
 * Frame 13 reaches the middle, 17 overshoots by 100, 21 settles; after 56 the band leaves on the
 * side opposite to its entry.
 */
const LEFT_BAND = { 0: -834.507, 13: 0, 17: 100, 21: 0, 56: 0, 60: 839.5127 };
const RIGHT_BAND = { 0: 844.3662, 13: 0, 17: -100, 21: 0, 56: 0, 60: -835.6647 };
const LEFT_LIGHT = { 0: 51, 13: 107.1, 21: 142.8, 56: 127.5, 60: 0 };
const RIGHT_LIGHT = { 0: 48.45, 13: 117.3, 21: 112.2, 56: 94.35, 60: 0 };
const RISE = { 7: 0, 13: 186.15, 21: 255, 56: 255, 60: 0 };

const still = (y: number): RecoveredTracks => {
  return { x: keys({ 0: 0 }), y: keys({ 0: y }), scaleX: keys({ 0: 1 }), scaleY: keys({ 0: 1 }) };
};

const group = (name: string, parent: number, y = 0, props = still(y)) => effectNode(name, parent, { y, props });

const image = (name: string, parent: number, initialFrame: string, scaleX: number, light: FrameKeys) =>
  effectNode(`${name}-image`, parent, {
    scaleX,
    scaleY: 2,
    initialFrame,
    trimmed: false,
    anchorX: 0.5,
    anchorY: 0.5,
    props: { opacity: keys(light) },
  });

const band = (name: string, x: FrameKeys) => {
  // Reuses the frames of the x track with a constant value, so that all four tracks of a band have
  // keys at the same moments.
  const held = (value: number) => keys(x).map((key) => ({ ...key, value }));
  return group(name, 1, 0, { x: keys(x), y: held(0), scaleX: held(1), scaleY: held(1) });
};

/** The shown title pops. The first title's node does so in every clip, and shrinks at the end. */
function titleTracks(title: Title, shown: Title): RecoveredTracks {
  if (title !== shown && title !== 'ziti') return still(TITLE_Y);
  // Without the key at 52, the shrinking to 0.5 has no key between 19 and 64 to hold the size at
  // 1.
  const end: FrameKeys = title !== 'ziti' ? { 64: 1 } : shown === 'ziti' ? { 52: 1, 64: 0.5 } : { 64: 0.5 };
  return {
    ...still(TITLE_Y),
    scaleX: keys({ 0: 1, 7: 1, 13: 2.25, 19: 1, ...end }),
    scaleY: keys({ 0: 1, 7: 1, 13: 1.95, 19: 1, ...end }),
  };
}

/** Two bands sweep in from the sides while one title pops up; all leave together. */
export function tideClip(animation: string, shown: Title): RecoveredEffectClip {
  const title = (name: Title) => group(name, 1, TITLE_Y, titleTracks(name, shown));
  const letters = (name: Title, parent: number) => {
    // For `ziti` the light starts at 255 and is 0 by frame 7, before the common rise; other shown
    // titles start at 0. Titles not shown keep opacity 0, which also hides the pop of `ziti` in
    // their clips.
    const light = name === shown ? { 0: shown === 'ziti' ? 255 : 0, ...RISE } : { 0: 0 };
    return image(name, parent, TITLES[name].uuid, 2, light);
  };
  // A parent is a position in this list, -1 for none: the picture with parent 4 hangs on the fifth
  // entry, the left band. Moving an entry means renumbering the parents.
  return {
    name: animation,
    duration: LENGTH / RATE,
    speed: 1,
    sample: RATE,
    sourceSkeleton: 'res/dragon_bone/game/yuchaolailin/yuchaolailin_ske.json',
    sourceAnimation: animation,
    nodes: [
      group('root', -1),
      group('zongtide', 0),
      title('ziti'),
      title('xianyu'),
      band('zuo1', LEFT_BAND),
      band('you1', RIGHT_BAND),
      title('hudie'),
      title('xiangqun'),
      title('jiaoying'),
      title('yinqing'),
      image('zuo1', 4, WORLD.yuchabeijing.uuid, 4, LEFT_LIGHT),
      image('you1', 5, WORLD.yuchabeijing.uuid, 4, RIGHT_LIGHT),
      letters('ziti', 2),
      letters('yinqing', 9),
      letters('jiaoying', 8),
      letters('xiangqun', 7),
      letters('hudie', 6),
      letters('xianyu', 3),
    ],
  };
}

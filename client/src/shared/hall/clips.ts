/*
 * Defines the hall's short animations as tracks of timed values and gathers them into one map for
 * the look table. The screens attach the same `CLIPS` entries to their nodes, so a track's target
 * is a path of child names below the node that has the clip, and an empty target is that node
 * itself. Renaming a node in a screen therefore cuts it off from its track.
 */
import { clipMap, namedClip, type NamedClip } from '../build/nodes';
import type { OriginalNodeTrack, OriginalTrackValue } from '../records/look';

const ONCE = 1;
const LOOP = 2;

type Key = readonly [seconds: number, value: OriginalTrackValue];

/**
 * The recorded field is called `frame`, yet it takes the seconds of the key unchanged.
 */
const track = (target: string, property: string, ...keys: readonly Key[]): OriginalNodeTrack => ({
  target,
  property,
  keys: keys.map(([frame, value]) => ({ frame, value })),
});

/** Moves a layout in from beyond an edge of the screen. */
const margin = (property: 'left' | 'right' | 'top' | 'bottom', ...keys: readonly Key[]): OriginalNodeTrack => ({
  ...track('', property, ...keys),
  component: 'cc.Widget',
});

const clip = (name: string, duration: number, wrap: number, ...tracks: readonly OriginalNodeTrack[]): NamedClip =>
  namedClip(`hall/${name}`, { speed: 1, duration, wrap, tracks });

/**
 * The scale starts and ends at 2 because the node that holds the clip is itself drawn at scale 2.
 */
const swell = (name: string) =>
  clip(
    name,
    0.25,
    ONCE,
    track('', 'scaleX', [0, 2], [0.12, 2.2], [0.25, 2]),
    track('', 'opacity', [0, 255], [0.25, 0]),
  );

/**
 * Entrances end at the resting margins of their layouts, such as bottom 3 and left -2. Swaying
 * loops end on their first value, and `halo` ends a full turn on, so none jumps when it repeats.
 */
export const CLIPS = {
  quickIn: clip('quick-in', 0.35, ONCE, track('', 'position', [0, [488, -439]], [0.35, [488, -294]])),
  topIn: clip('top-in', 0.3, ONCE, track('', 'opacity', [0, 0], [0.3, 255])),
  bottomIn: clip('bottom-in', 0.3, ONCE, margin('bottom', [0, -110], [0.3, 3])),
  modesIn: clip('modes-in', 0.3, ONCE, track('', 'opacity', [0, 0], [0.3, 255])),
  eventsIn: clip('events-in', 0.3, ONCE, margin('left', [0, -120], [0.3, -2])),
  manySwim: clip(
    'many-swim',
    4,
    LOOP,
    track('btn_anim/drmsgrounding_1', 'rotation', [0, 0], [2, 4], [4, 0]),
    track('btn_anim/drmsgrounding_3', 'opacity', [0, 255], [2, 170], [4, 255]),
  ),
  pressLarge: swell('press-large'),
  pressSmall: swell('press-small'),
  goddessGlow: clip('goddess-glow', 3, LOOP, track('bwnsgrounding_3', 'opacity', [0, 255], [1.5, 140], [3, 255])),
  poolSwim: clip('pool-swim', 3, LOOP, track('szggrounding_1', 'rotation', [0, -3], [1.5, 3], [3, -3])),
  cupShine: clip('cup-shine', 3, LOOP, track('ka1jiangbei', 'rotation', [0, -2], [1.5, 2], [3, -2])),
  /** Turns behind an offer's picture; the weapon dialog binds it too. */
  halo: clip('halo', 8, LOOP, track('', 'rotation', [0, 0], [8, 360])),
};

export const HALL_CLIPS = clipMap(CLIPS);

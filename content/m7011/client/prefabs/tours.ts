/*
 * Turns each recorded path of the boss into an animation clip with position, turning and timed
 * events. Samples are thinned out before they become curve keys, while events keep their own
 * times.
 */
import { curve } from '../../../../v2/src/packages/write';
import { clip } from '../../../hosted/bundle/rows';
import { ROOM_ART } from '../../room-art';
import type { ClientArt } from './client-art';

/**
 * Clips are named through this, so whoever plays one by name should build it here too.
 */
export const tourOf = (path: number | string): string => `Ombrel_Tour_${path}`;

/** Of the many places that the live room needs. */
const EVERY = 8;

/** The boss's ways, which he swims by a clip each. */
export const tours: ClientArt = {
  batch2: Object.entries(ROOM_ART.ombrelPaths).map(([id, { samples, duration, events, body }]) => {
    // Keeps samples 0, 8, 16 and so on, keyed by their first entry, the time. All four curves
    // therefore have keys at the same times.
    const column = (index: number) =>
      Object.fromEntries(samples.filter((_, i) => i % EVERY === 0).map((sample) => [sample[0], sample[index]!]));
    // Both kinds of events are merged by time. The sort is stable, so at equal times a path's own
    // event comes before the body's pose.
    return clip(`battle/3d/animation/${tourOf(id)}`, {
      duration,
      curves: {
        '': [
          curve('position.x', column(1)),
          curve('position.y', column(2)),
          curve('position.z', column(3)),
          curve('angle.y', column(5)),
        ],
      },
      events: [
        ...events.map(({ frame, func, params }) => ({ at: frame, name: func, args: params })),
        ...body.map(({ begin, clip: pose }) => ({ at: begin, name: 'playBody', args: [pose] })),
      ].toSorted((one, other) => one.at - other.at),
    });
  }),
};

import type { Rig } from '../rig/rig';

/** The same figure, larger: a movie's frames need more pixels where the client enlarges them. */
export const enlarged = (rig: Rig, by: number): Rig => ({
  ...rig,
  parts: [
    { name: 'Zoom', bare: true, scale: by },
    ...rig.parts.map((part) => ({ ...part, parent: part.parent ?? 'Zoom' })),
  ],
});

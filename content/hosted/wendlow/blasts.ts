/*
 * Makes fifteen rows: for each of three sizes, four clips that tint one shared film in a seat's
 * colour, and a prefab that lists those four as its motions. Films and curves find their target by
 * the node name blast, so the clips and the prefab must agree on it.
 */
import { curve } from '../../../v2/src/packages/write';
import { grown } from '../bundle/curves';
import { clip, prefab, series, type Row } from '../bundle/rows';
import { motions, node, sprite } from '../bundle/tree';

/** The upper cannons strike where they aim: their size, and the colour of each seat. */
const LEVELS = [1.4, 1.9, 2.5] as const;
const SEATS = [
  [255, 255, 255],
  [255, 190, 255],
  [170, 255, 200],
  [170, 220, 255],
] as const;
/**
 * Fourteen pictures at 15 a second take about 0.93 s, which fits into the clips' 1.1 s.
 */
const FILM = { pictures: series('texture/bonus/blast', 14), rate: 15 };

const nameOf = (level: number) => `Weapon_ExpLV${level}`;

export const BLASTS: readonly Row[] = LEVELS.flatMap((size, i) => {
  const name = nameOf(i + 1);
  // Seats count from 0 here and from 1 in the path: level 2, seat 0 gives Weapon_ExpLV2_p1.
  const clips = SEATS.map((_, seat) => `animation/anim/explosion/${name}_p${seat + 1}`);
  return [
    ...SEATS.map(([red, green, blue], seat) =>
      clip(clips[seat]!, {
        duration: 1.1,
        films: { blast: FILM },
        curves: {
          blast: [
            ...grown({ 0: size * 0.6, 0.3: size }),
            curve('color.r', { 0: red }),
            curve('color.g', { 0: green }),
            curve('color.b', { 0: blue }),
          ],
        },
      }),
    ),
    prefab(`prefab/explosion/${name}`, node(name, motions(...clips), [node('blast', sprite(FILM.pictures[0]!))])),
  ];
});

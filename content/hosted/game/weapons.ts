/*
 * Turns a game's list of weapons into rows of pictures: three parts for each cannon, then a bullet
 * and a net for each, with one muzzle fire for them all. A picture's number is the weapon's place
 * in the list, counted from 1, and not its `rank`, so a new order of weapons renames their
 * pictures.
 */
import { cannonBarrel, cannonBase, cannonCap } from '../art/cannon';
import { bullet, muzzleFire, thrownNet } from '../art/shots';
import { pictures, type Drawn, type Row, type Size } from '../bundle/rows';
import type { GameLook, Weapon } from './look';

/** The sizes in which the games show the parts of their cannons. Stronger ones than the last have its sizes. */
const SIZES: readonly (readonly [base: Size, barrel: Size, cap: Size])[] = [
  [
    [282, 180],
    [62, 54],
    [114, 96],
  ],
  [
    [282, 170],
    [74, 74],
    [132, 106],
  ],
  [
    [282, 170],
    [82, 86],
    [132, 106],
  ],
  [
    [282, 170],
    [100, 124],
    [138, 118],
  ],
  [
    [282, 170],
    [106, 126],
    [136, 102],
  ],
  [
    [282, 170],
    [108, 136],
    [136, 116],
  ],
];

type Named = readonly [name: string, drawn: Drawn];

/** Cannons with their shots and nets, the weakest first. */
export function cannons({ weapons }: GameLook): Row[] {
  // `flatMap` opens only the outer list, so the pairs of name and drawing stay whole for
  // `fromEntries`.
  const numbered = (make: (weapon: Weapon, number: number) => readonly Named[]) =>
    Object.fromEntries(weapons.flatMap((weapon, i) => make(weapon, i + 1)));
  return [
    ...pictures(
      'texture/QuillvaneTowerUI',
      numbered(({ look }, n) => {
        // The eighth weapon finds nothing at `SIZES[7]` and takes the sixth entry, with a barrel
        // of 108 by 136.
        const [base, barrel, cap] = SIZES[n - 1] ?? SIZES.at(-1)!;
        return [
          [`pic_fort${n}_1`, [...barrel, cannonBarrel(look)]],
          [`pic_fort${n}_2`, [...cap, cannonCap(look)]],
          [`pic_fort${n}_3`, [...base, cannonBase(look)]],
        ];
      }),
    ),
    ...pictures('texture/QuillvaneTowerFx', {
      pic_fortFire: [130, 130, muzzleFire('#ffb03c')],
      ...numbered(({ shot }, n) => [
        [`pic_bullet_${n}`, [50, 90, bullet(shot)]],
        [`pic_net_${n}`, [240, 240, thrownNet(shot.colour, shot.kind === 'ice' ? 'frost' : 'web')]],
      ]),
    }),
  ];
}

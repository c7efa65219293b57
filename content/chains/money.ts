/*
 * Builds one rig with two clips of coins springing up: a small one for a single fish and a large
 * one for a whole chain. Both coin groups are parts of the same rig, so each clip moves one group
 * and passes the other to `unseen`. The rays, the flash and the sparks serve both clips.
 */
import { glow } from '../kit';
import { coin } from '../creatures/gold';
import { glint } from '../creatures/volume';
import { halo, rays } from '../specials/light';
import { both, keys, spin } from '../rig/motion';
import { art, type Clip, type Rig } from '../rig/rig';
import { script } from '../rig/script';
import { lightPart, RATE, scattered, size, unseen } from './troupe';

const piece = art(-16, -16, 32, 32, (pen) => coin(pen, 0, 0, 14));
const spark = art(-14, -14, 28, 28, (pen) => {
  glow(pen, 0, 0, 13, '#ffc83a');
  glint(pen, 0, 0, 12, '#fff2b0');
});

/** Coins spring up and fall back, turning. */
const fountain = (name: string, count: number, reach: number, height: number) =>
  scattered(
    name,
    count,
    () => ({ art: piece }),
    (chance) => {
      const side = chance.between(-1, 1);
      const high = height * chance.between(0.6, 1.1);
      const late = chance.between(0, 0.25);
      const turns = chance.between(2, 4);
      const large = chance.between(0.7, 1.1);
      return (share) => {
        // Stays 0 until the coin's own start, then runs to 1 at the end of the clip. With a start
        // of 0.25, share 0.5 gives a third.
        const age = Math.max(0, (share - late) / (1 - late));
        // The width follows a turning coin; the floor of 0.12 keeps a thin edge when it is seen
        // from the side.
        const flat = Math.max(0.12, Math.abs(Math.cos(age * turns * Math.PI)));
        // Tiny before the start, full size in flight and shrinking over the last fifth, but never
        // exactly zero.
        const left = share < late ? 0.001 : large * Math.min(1, (1 - age) * 5 + 0.001);
        // The first term of the height is an arc that peaks at `high` halfway; the second pulls
        // the coin down to half of `height` below its start.
        return {
          x: side * reach * age,
          y: -high * 4 * age * (1 - age) + height * 0.5 * age ** 3,
          turn: side * 60 * age,
          scaleX: left * flat,
          scaleY: left,
        };
      };
    },
  );

/** A fish turns to money; the whole chain's money comes out in the middle. */
export function moneyOut(): Rig {
  const few = fountain('Coin', 9, 70, 74);
  const many = fountain('Rain', 26, 210, 190);
  const sparks = scattered(
    'Spark',
    10,
    () => ({ add: true, art: spark }),
    (chance) => {
      const angle = chance.between(0, 2 * Math.PI);
      const far = chance.between(40, 100);
      return (share) => ({
        x: Math.cos(angle) * far * Math.sqrt(share),
        y: Math.sin(angle) * far * Math.sqrt(share),
        ...size(1.2 * (1 - share) + 0.001),
      });
    },
  );
  const light = [
    lightPart('Rays', rays(90, '#ffb52a', 16, 0.36), { scale: 1.6 }),
    lightPart('Flash', halo(70, '#ffa01a', 0.9)),
  ];
  // Only the sizes depend on `scale`; the timing is in shares of the clip, so the longer clip also
  // flashes longer. At scale 2 the flash peaks at 2.6.
  const flash = (scale: number) => ({
    Rays: both(spin(0.08), keys([0, size(0.2 * scale)], [0.3, size(0.8 * scale)], [1, { ...size(scale), alpha: 0 }])),
    Flash: keys(
      [0, size(0.6 * scale)],
      [0.15, size(1.3 * scale)],
      [0.7, { ...size(scale), alpha: 0 }],
      [1, { alpha: 0 }],
    ),
  });
  // `shown` and `hidden` must be the two different groups, or the coins that should move would
  // also be listed as unseen.
  const clip = (frames: number, scale: number, shown: typeof few, hidden: typeof few): Clip =>
    script({ frames, seen: unseen(hidden.parts), moves: { ...flash(scale), ...sparks.moves, ...shown.moves } });
  return {
    name: 'MoneyOut',
    frameRate: RATE,
    parts: [...light, ...few.parts, ...many.parts, ...sparks.parts],
    clips: { Normal: clip(26, 0.8, few, many), TurnMoney: clip(54, 2, many, few) },
  };
}

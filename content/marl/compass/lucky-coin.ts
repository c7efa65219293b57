/*
 * Builds the art for lucky catches as rows: fish that leap, a coin that turns, amounts, stamps and
 * the pictures of a tip. Fish and coin are sets of still pictures under names such as turn3, and a
 * clip picks one by name from the share of it that has passed. The names made for the pictures and
 * those worked out in the motions therefore have to agree. The stamps come from the same table as
 * the settlement badges, only drawn larger.
 */
import { marlFish } from '../../../v2/src/mirror-marl/fish';
import { LUCKY_COIN, LUCKY_FISH } from '../../../v2/src/mirror-marl/art/lucky-coin';
import { flareRing } from '../../hosted/art/auras';
import { COIN_FRAMES, turningCoin } from '../../hosted/art/coins';
import { goldAmounts, silverAmounts } from '../../hosted/art/digits';
import { caption, CAPTIONS, glow, type Canvas } from '../../kit';
import { heart } from '../../look/icons';
import { both, drift, keys, spin } from '../../rig/motion';
import type { Art, Rig } from '../../rig/rig';
import { digits, skeleton, type Row, inSheet } from '../build/rows';
import { fishDrawer, stroke } from '../game/fish';
import { numerals } from '../game/prizes';
import type { MarlLook } from '../look';
import { stamp, STAMPS } from './pearls';
import { centred, round, smallSkeleton } from './wheels';

const own = inSheet('lucky');

/**
 * Puts the origin in the middle of the image. The sizes are in design units, so an image 300
 * pixels wide at detail 2 is 150 wide and starts at x -75.
 */
const artOf = (image: Canvas, detail = 1): Art => {
  const [w, h] = [image.width / detail, image.height / detail];
  return { image, detail, x: -w / 2, y: -h / 2, w, h };
};

/**
 * Both the number of pictures asked for and the number at which the clip wraps round. Two strokes
 * fill its 42 frames, so a picture stays for 3.5 of them: a share of 0.75 gives 9 % 6, picture 3,
 * and a share of 1 is back at picture 0.
 */
const STROKES = 6;
/** The largest that the fish is shown, as it leaps. */
const LEAP = 0.41;

/** The caught fish leaps into the light, and swims there. */
const fishRig = (look: MarlLook, isLarge: boolean, size: number): Rig => {
  // A fish that isn't in LUCKY_FISH gives undefined, which equals neither true nor false, so it
  // goes into neither skeleton.
  const kinds = marlFish(look.sourceId).filter(({ id }) => LUCKY_FISH[id]?.large === isLarge);
  const pictures = kinds.flatMap((kind) => {
    const moments = stroke(kind, fishDrawer(kind, look, size), STROKES);
    // The fish share one part, so the id in the name keeps their moments from overwriting each
    // other.
    return moments.map((moment, i) => [`${kind.id}_${i}`, artOf(moment)] as const);
  });
  // For the first clip of a fish only. In its later clips the fish is already there and just
  // drifts.
  const pop = keys([0, { scaleX: 0.1, scaleY: 0.1 }], [0.35, { scaleX: 1.25, scaleY: 1.25 }], [0.55, {}], [1, {}]);
  return {
    name: 'lucky',
    frameRate: 24,
    parts: [
      { name: 'light', add: true, art: round(760, centred(flareRing('#ffd24a'), 760, 760), 0.6) },
      { name: 'fish', art: Object.fromEntries(pictures) },
    ],
    clips: Object.fromEntries(
      kinds.flatMap(({ id }) =>
        LUCKY_FISH[id]!.animations.map((clip, part) => [
          clip,
          {
            frames: 42,
            moves: {
              light: part === 0 ? both(pop, spin(0.2)) : spin(0.2),
              fish: both(part === 0 ? pop : drift(0, 8), (share) => ({
                show: `${id}_${Math.floor(share * 2 * STROKES) % STROKES}`,
              })),
            },
          },
        ]),
      ),
    ),
  };
};

const coinRig = (): Rig => {
  const draw = turningCoin(70, '#ffbe2b');
  // The last picture stops one step short of a full turn, which would look like turn0 again.
  const turns = Array.from({ length: COIN_FRAMES }, (_, i) => [`turn${i}`, artOf(draw(i / COIN_FRAMES))] as const);
  // The coin drops from 160 above its place, sinks 20 below it, hops 24 up and rests from about
  // frame 14. It turns four times in the 48 frames, half a second for each turn.
  return {
    name: 'coin',
    frameRate: 24,
    parts: [{ name: 'coin', at: [0, 60], art: Object.fromEntries(turns) }],
    clips: {
      [LUCKY_COIN.coinAnimation]: {
        frames: 48,
        moves: {
          coin: both(
            keys([0, { y: -160, alpha: 0 }], [0.15, { y: 20 }], [0.22, { y: -24 }], [0.3, {}], [1, {}]),
            (share) => ({ show: `turn${Math.floor(share * 4 * COIN_FRAMES) % COIN_FRAMES}` }),
          ),
        },
      },
    },
  };
};

export const luckyCoin = (look: MarlLook): Row[] => [
  smallSkeleton(LUCKY_COIN.medium, () => fishRig(look, false, 1.4), LEAP),
  smallSkeleton(LUCKY_COIN.large, () => fishRig(look, true, 1.5), LEAP),
  skeleton(LUCKY_COIN.coin, coinRig),
  ...digits(LUCKY_COIN.ownDigits, numerals(goldAmounts(56))),
  ...digits(LUCKY_COIN.peerDigits, numerals(silverAmounts(56))),
  ...digits(LUCKY_COIN.centreDigits, numerals(goldAmounts(78))),
  ...STAMPS.map(([multiple, colour]) => own(LUCKY_COIN.stamps[multiple], stamp(multiple, colour, 150))),
  own(LUCKY_COIN.tipIcon, [
    120,
    120,
    (pen) => {
      // Painted first so that it lies behind the heart, whose box also has its middle at 60, 60.
      glow(pen, 60, 60, 58, '#ffe27a');
      heart(pen, { x: 22, y: 24, w: 76, h: 72 });
    },
  ]),
  own(LUCKY_COIN.tipSeconds, [50, 60, (pen) => caption(pen, '秒', 25, 30, { size: 42, ...CAPTIONS.white })]),
  ...digits(LUCKY_COIN.tipDigits, { ...numerals(goldAmounts(50), '0123456789.:'), shown: { ':': '%' } }),
];

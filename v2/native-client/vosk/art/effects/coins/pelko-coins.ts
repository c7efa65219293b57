/*
 * Builds a coin effect with a bouncing fall, a flight to the winner's corner and an amount drawn
 * from digit frames. A throw picks a random hop for each coin and draws the amount once; each draw
 * then places the coins anew from the age and only moves, scales and fades the finished amount.
 * The hop has its own functions, which take a point and a share of the way and know nothing of
 * coins.
 */
import type { Point, SceneNode } from '../../../../../../engine/index';
import { bounceOut, mix, quadOut } from '../../../../../src/presentation/easing';
import { pelkoDigitPaths, PELKO_DIGITS, PELKO_FOLDERS, PELKO_MARKS } from '../../../../../src/vosk/pelko-art/frames';
import { PELKO_SOUNDS } from '../../../../../src/vosk/pelko-art/sounds';
import type { DigitFrames } from '../../../../kit/controls/FrameDigits';
import { readFrames } from '../../../../kit/package/frame-places';
import { groupAmount } from '../../../../kit/picture/amount-text';
import { drawArt, type FrameArt } from '../../../../kit/picture/frame-art';
import { drawTurned } from '../../../../kit/picture/particles';
import type { VoskSourceArt } from '../../package/VoskSourceArt';
import { clamp, isRight, isTop, STAGE } from '../../stage';
import { effectNode, type VoskRoomEffect } from '../room-effect';
import type { CoinFlight, PrizeCoins } from './prize-coins';

interface PelkoCoinArt {
  readonly coin: FrameArt;
  readonly digits: DigitFrames;
}

export async function preparePelkoCoins(source: VoskSourceArt): Promise<PrizeCoins> {
  const [coin, digits] = await Promise.all([
    source.frame(PELKO_FOLDERS.gui + PELKO_MARKS.prizeCoin),
    readFrames(source, pelkoDigitPaths(PELKO_DIGITS.prize)),
  ]);
  return {
    throw: (parent, flight) => createPelkoCoins(parent, { coin, digits }, flight),
    jumpSound: source.audio(PELKO_SOUNDS.coinsDrop),
  };
}

/** How something falls out of a fish: up to one side, and down again where it bounces. */
export interface Hop {
  readonly from: Point;
  readonly over: Point;
  readonly landingX: number;
}

/** Points with y upwards. */
export function hopFrom(from: Point, random: () => number = Math.random): Hop {
  const landingX = from.x + 300 * random() - 150;
  // The curve bends towards the side where the coin lands, never away from it, and its control
  // point lies 200 to 300 above the start.
  const over = { x: from.x + Math.sign(landingX - from.x) * 150 * random(), y: from.y + 200 + 100 * random() };
  return { from, over, landingX };
}

export function hopAt({ from, over, landingX }: Hop, share: number): Point {
  const at = bounceOut(share);
  const rest = 1 - at;
  // A quadratic curve from the start over the control point to a landing at the same height. The
  // coin rises half as high as that point, so 100 to 150. When the easing swings back from its
  // end, the coin goes back along the curve, and that is the bounce.
  return {
    x: rest * rest * from.x + 2 * rest * at * over.x + at * at * landingX,
    y: from.y + 2 * rest * at * (over.y - from.y),
  };
}

export const HOP_MS = 500;
const FLIGHT_MS = 400;
const COINS = 10;
const NEXT_AFTER = 40;
const MARGIN = 16;
const PEER_ALPHA = 128 / 255;
const GONE_ALPHA = 70 / 255;

/** Ten coins that bounce out of a fish and fly to the corner of the winner's seat, and the amount over them. */
function createPelkoCoins(
  parent: SceneNode,
  { coin, digits }: PelkoCoinArt,
  { position: from, end: cannon, own, amount, showNumber }: CoinFlight,
): VoskRoomEffect {
  const node = effectNode(parent, 'coins');
  const to = { x: isRight(cannon) ? 1886 : 34, y: isTop(cannon) ? 1027 : 64 };
  const hops = Array.from({ length: COINS }, () => hopFrom(from));
  const coins = effectNode(node);
  const write = showNumber ? writeAmount(node, digits, `+${groupAmount(amount)}`, from) : undefined;
  // The last coin starts 360 ms after the first, which makes 1260 ms in all. The amount has faded
  // by 1000 ms and needs no time of its own.
  return {
    node,
    duration: HOP_MS + FLIGHT_MS + NEXT_AFTER * (COINS - 1),
    draw(age) {
      coins.draw.clear();
      for (const [i, hop] of hops.entries()) {
        const since = age - NEXT_AFTER * i;
        // A coin that has arrived is left out at once, as the flight only fades it to 70 of 255
        // and not to nothing.
        if (since >= HOP_MS + FLIGHT_MS) continue;
        const { x, y } = hopAt(hop, since / HOP_MS);
        // The hop's end point is mixed with the corner, so the flight goes on from where the coin
        // landed.
        const flown = quadOut((since - HOP_MS) / FLIGHT_MS);
        const alpha = mix(own ? 1 : PEER_ALPHA, GONE_ALPHA, flown);
        drawTurned(coins, coin, mix(x, to.x, flown), STAGE.height - mix(y, to.y, flown), 1, 1, 0, alpha, '#ffffff');
      }
      write?.(age);
    },
  };
}

const GROWS_MS = 100;
const SINKS = 50;

function writeAmount(parent: SceneNode, digits: DigitFrames, text: string, from: Point): (age: number) => void {
  const node = effectNode(parent, 'amount');
  // Each character needs a frame, the sign and any separators included, because the sizes are read
  // from it right below.
  const frames = Array.from(text, (character) => digits[character]!);
  const width = frames.reduce((sum, { originalWidth }) => sum + originalWidth, 0);
  const height = Math.max(...frames.map(({ originalHeight }) => originalHeight));
  // Starting half the width to the left centres the text on the node, which lets it grow evenly to
  // both sides.
  let x = -width / 2;
  for (const frame of frames) {
    drawArt(node, frame, x + frame.originalWidth / 2, 0);
    x += frame.originalWidth;
  }
  // Too near an edge, the amount moves one full height inwards. With a height of 60, a fish at y
  // 1060 puts it at 1000; one at 70 puts it at 130, as the way it sinks counts too.
  const isHigh = from.y + height / 2 > STAGE.height;
  const isLow = from.y - height / 2 - SINKS <= 0;
  const base = from.y + (isHigh ? -height : isLow ? height : 0);
  return (age) => {
    // Grows to double size in 100 ms and returns to normal in the next 100: at age 150 the scale
    // is 1.75.
    const pop = age < GROWS_MS ? quadOut(age / GROWS_MS) : 1 - Math.min(1, (age - GROWS_MS) / GROWS_MS) ** 2;
    const fade = clamp((age - 2 * GROWS_MS) / 800, 0, 1);
    const grown = 1 + (age < 2 * GROWS_MS ? pop : 0);
    const free = { width: STAGE.width - 2 * MARGIN, height: STAGE.height - 2 * MARGIN };
    const scale = Math.min(grown, free.width / width, free.height / height);
    // The scale was limited first, so half the text and its margin never exceed half the stage and
    // the limits below can't cross.
    const [halfWidth, halfHeight] = [(width * scale) / 2 + MARGIN, (height * scale) / 2 + MARGIN];
    node.at(
      clamp(from.x, halfWidth, STAGE.width - halfWidth),
      clamp(STAGE.height - base + SINKS * fade, halfHeight, STAGE.height - halfHeight),
    );
    node.scale(scale).alpha = 1 - fade;
  };
}

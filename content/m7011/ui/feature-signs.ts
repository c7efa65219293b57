/*
 * Draws the pictures that stand beside the feature texts of the help. A sign is a function that
 * paints around the pen's origin; small factories turn ready pictures, envelopes, wheels and guns
 * into such functions, and `fitted` brings art of other sizes down or up to the square. Position
 * in the final list ties a sign to its picture name and its texts in the help, so an entry put in
 * between shifts all that follow it.
 */
import { lockMark } from '../../hosted/art/marks';
import { softRing } from '../../hosted/art/auras';
import { wheelHub, wheelRing } from '../../hosted/art/wheel';
import { apart, caption, CAPTIONS, glow, panel, type Canvas, type Colour, type Pen } from '../../kit';
import type { GunLook } from '../../weapons/gun-look';
import { paintBarrel, paintHouse } from '../../weapons/gun-paint';
import { DEEP } from '../look';
import { ombrelLikeness } from '../models/ombrel';
import { treasureLikeness } from '../models/treasures';
import { BOWL, paintBowl, TIERS } from './duel';
import { PAID_GUNS } from './figures';
import { envelope, LOOKS as ENVELOPES, POCKET } from './pockets';

/** A sign's side. Each is drawn around its middle. */
export const SIGN = 150;

type Sign = (pen: Pen) => void;

/** Draws something of its own size, as large as it fits. */
function fitted(pen: Pen, [w, h]: readonly [number, number], draw: () => void, side = SIGN - 10): void {
  // The longer side decides, so the shape is kept: a 300 by 300 wheel at the usual side of 140
  // gets 140 / 300, about 0.47. The pen stays scaled and moved afterwards, which is why signs that
  // draw several things wrap them in `apart`.
  const scale = side / Math.max(w, h);
  pen.scale(scale, scale);
  pen.translate(-w / 2, -h / 2);
  draw();
}

const likeness =
  (made: () => Canvas): Sign =>
  (pen) => {
    // Made when the sign is painted, not when the list is built.
    const picture = made();
    fitted(pen, [picture.width, picture.height], () => pen.drawImage(picture, 0, 0));
  };
const target = (symbol: number) => likeness(() => treasureLikeness(symbol));

/** One of them large, and others behind it. */
const envelopes =
  (look: keyof typeof ENVELOPES, turns: readonly number[]): Sign =>
  (pen) => {
    // Later turns cover earlier ones, so the upright 0 comes last to lie in front.
    for (const turn of turns)
      apart(pen, () => {
        pen.rotate((turn * Math.PI) / 180);
        // Moved after the rotation, so along the turned axes: a turn of 16 gives 11.2 across and 4
        // down.
        pen.translate(turn * 0.7, Math.abs(turn) * 0.25);
        fitted(pen, POCKET, () => envelope(pen, ENVELOPES[look], false), 124);
      });
  };

const wheel =
  (colours: readonly [Colour, Colour, ...Colour[]], hub: Colour): Sign =>
  (pen) =>
    fitted(pen, [300, 300], () => {
      apart(pen, () => wheelRing(50, 140, colours)(pen, { x: 0, y: 0, w: 300, h: 300 }));
      // The hub's box is half as wide as the ring's; 75 on both sides centres it at 150.
      pen.translate(75, 75);
      wheelHub(hub)(pen, { x: 0, y: 0, w: 150, h: 150 });
    });

const gun =
  (look: GunLook): Sign =>
  (pen) => {
    // Moved before scaling, so this is 34 units of the sign and not 51.
    pen.translate(0, 34);
    pen.scale(1.5, 1.5);
    paintBarrel(pen, look);
    paintHouse(pen, look);
  };

const bowls: Sign = (pen) => {
  for (const [name, x, y] of [
    ['Cai', 24, -22],
    ['Fa', -24, 22],
  ] as const)
    apart(pen, () => {
      pen.translate(x, y);
      fitted(pen, BOWL, () => paintBowl(pen, name), 98);
    });
};

const jackpots: Sign = (pen) => {
  for (const [i, name] of (['Grand', 'Major', 'Mini'] as const).entries()) {
    // Plates narrow downwards, 138, 122 and 106 wide, at heights -44, 0 and 44. Being 40 high,
    // they leave gaps of 4.
    const [w, y] = [138 - i * 16, i * 44 - 44];
    panel(
      pen,
      { x: -w / 2, y: y - 20, w, h: 40 },
      { skin: { top: TIERS[name][3], bottom: '#140a3a', frame: DEEP.gold }, radius: 16, rim: 4 },
    );
    caption(pen, name.toUpperCase(), 0, y, { size: 24, ...CAPTIONS.gold, outlineWidth: 3 });
  }
};

/** A shot that hits all in a circle. */
const range: Sign = (pen) => {
  // Drawn before `fitted` changes the scale, so its radius counts in units of the sign.
  softRing(pen, 56, 22, DEEP.light);
  fitted(pen, [180, 180], () => lockMark(pen, { x: 0, y: 0, w: 180, h: 180 }), 104);
};

/** What stands beside the words about each feature, in their order. */
export const FEATURE_SIGNS: readonly Sign[] = [
  likeness(ombrelLikeness),
  bowls,
  envelopes('red', [-16, 16, 0]),
  envelopes('gold', [-16, 16, 0]),
  wheel(['#3a6af0', '#7a3af0', '#1fa86a', '#d8284a'], '#5a2ad0'),
  wheel(['#e8a02a', '#a8341a'], '#c8641a'),
  jackpots,
  target(102),
  target(103),
  target(104),
  target(101),
  target(200),
  range,
  gun(PAID_GUNS.tiger),
  gun(PAID_GUNS.dragon),
].map((draw) => (pen) => {
  // The glow goes first, to lie behind the sign.
  glow(pen, 0, 0, SIGN / 2, DEEP.violet);
  draw(pen);
});

/*
 * Draws a savings jar as separate layers that share one set of coordinates, with y growing
 * downwards, so that they fit together without offsets. `belly` traces the outline from which the
 * back, the filling and the glass are all made. The filling alone is a bare picture with its
 * origin in the corner, and `fullPot` puts it back in its place while stacking the layers from the
 * back to the front.
 */
import {
  apart,
  caption,
  CAPTIONS,
  darker,
  downwards,
  fade,
  lighter,
  panel,
  random,
  type Colour,
  type Pen,
} from '../kit';
import { flip, trace } from '../creatures/curve';
import { coin } from '../creatures/gold';
import { glint, oval, volume } from '../creatures/volume';
import { twice } from '../specials/twice';
import { art, type Art } from '../rig/rig';

const GOLD: Colour = '#ffbe2b';

/** The belly of the jar, in units of the game's 960x540 stage. Its foot is where the client stands the filling. */
export const FOOT = 39;
/**
 * With the foot at 39, the belly reaches from y -35 to 39. A change of these numbers doesn't move
 * the collar, the lid or the stand, whose points are written out.
 */
const BELLY = { width: 78, height: 74 } as const;

/**
 * Only traces the path; the caller fills, strokes or clips it. `less` draws the outline inwards on
 * all sides: 3 gives a half width of 36, a top of -32 and a foot of 36.
 */
function belly(pen: Pen, less = 0): void {
  const side = BELLY.width / 2 - less;
  const top = FOOT - BELLY.height + less;
  const foot = FOOT - less;
  pen.beginPath();
  pen.moveTo(-side * 0.56, top);
  // The control points lie outside the jar, but the curve itself bulges only to about 1.01 of
  // `side`, so the belly keeps to its width.
  pen.bezierCurveTo(-side * 1.12, top + 12, -side * 1.2, foot - 8, -side * 0.54, foot);
  pen.lineTo(side * 0.54, foot);
  pen.bezierCurveTo(side * 1.2, foot - 8, side * 1.12, top + 12, side * 0.56, top);
  pen.closePath();
}

/** What has been saved: bright water full of coins. The client shows as much of it as there is. */
export const filling = (colour: Colour) =>
  twice(BELLY.width, BELLY.height, (pen) => {
    // The colour is the seed for the scatter. Coins and glints draw from the same sequence, so one
    // more call in the loop shifts whatever is drawn after it.
    const chance = random(colour);
    // Moves the origin by 39 and 35, so that the belly's y from -35 to 39 falls on 0 to 74, the
    // picture's full height.
    pen.translate(BELLY.width / 2, BELLY.height - FOOT);
    belly(pen, 3);
    pen.fillStyle = downwards(pen, { y: FOOT - BELLY.height, h: BELLY.height }, [
      lighter(colour, 0.55),
      [0.45, colour],
      [1, darker(colour, 0.4)],
    ]);
    pen.fill();
    // Filling keeps the path, so the same outline now cuts off the coins, the tint and the glints
    // at the jar's wall.
    pen.clip();
    // Rows rise by 10 from y 35 to -25, give or take 2, and odd ones move 5 aside, about half a
    // coin's step. Going upwards, each row overlaps the one below it.
    for (let row = 0; row < 7; row++) {
      for (let i = -3; i <= 3; i++) {
        const x = i * 11 + (row % 2) * 5 + chance.between(-2, 2);
        coin(pen, x, FOOT - 4 - row * 10 + chance.between(-2, 2), 6.6, chance.between(0.55, 1));
      }
    }
    apart(pen, () => {
      // This mode keeps the brightness of the coins and takes hue and saturation from the fill, so
      // they wear the filling's colour but keep their shading. The glints come later and stay
      // untinted.
      pen.globalCompositeOperation = 'color';
      pen.globalAlpha = 0.8;
      pen.fillStyle = colour;
      pen.fillRect(-50, -50, 100, 100);
    });
    for (let i = 0; i < 9; i++) glint(pen, chance.between(-28, 28), chance.between(-28, 34), chance.between(1.6, 3.4));
  });

export const back = art(-46, -44, 92, 90, (pen) => {
  belly(pen);
  // The last two digits of each colour are its opacity, from about 0.82 at the top to 0.91 at the
  // foot, so a little of the background shows through.
  pen.fillStyle = downwards(pen, { y: FOOT - BELLY.height, h: BELLY.height }, ['#2a0a1ed0', '#5a1030d8', '#2a0614e8']);
  pen.fill();
});

export const glass = art(-46, -44, 92, 90, (pen) => {
  belly(pen);
  pen.lineWidth = 3.4;
  pen.strokeStyle = '#5a2a00';
  pen.stroke();
  // The light line runs 1.4 inside the dark one and is narrower, which leaves a dark edge around
  // it.
  belly(pen, 1.4);
  pen.lineWidth = 1.8;
  pen.strokeStyle = '#ffe6a0';
  pen.stroke();
  apart(pen, () => {
    belly(pen, 3);
    pen.clip();
    pen.fillStyle = '#ffffff60';
    // Without a new path the ellipse would join the belly's outline, and the fill would cover the
    // whole glass. The end angle of 7 is more than a full turn, which closes the ellipse.
    pen.beginPath();
    pen.ellipse(-22, -8, 6, 21, 0.2, 0, 7);
    pen.fill();
    pen.fillStyle = '#ffffff38';
    pen.beginPath();
    pen.ellipse(25, 6, 3.4, 20, -0.16, 0, 7);
    pen.fill();
  });
});

export const collar = art(-40, -50, 80, 30, (pen) => {
  volume(pen, trace('-26,-41 26,-41 29,-34 25,-28 -25,-28 -29,-34'), GOLD, { gloss: 0.95, lineWidth: 2 });
  for (let i = -2; i <= 2; i++) volume(pen, oval(i * 10, -34.5, 3, 3), '#e0241f', { lineWidth: 1, gloss: 1 });
});

export const lid = art(-36, -76, 72, 40, (pen) => {
  volume(pen, trace('-24,-41 -20,-52 -8,-59 8,-59 20,-52 24,-41'), '#d8241f', { gloss: 0.8, lineWidth: 2.2 });
  for (const side of [-1, 1])
    volume(pen, flip(side, '4,-46 12,-52 18,-46 12,-43'), GOLD, { lineWidth: 1.2, gloss: 0.9 });
  // Drawn after the dome to cover its lower edge. It reaches down to -38, 3 units over the
  // collar's top at -41, so no gap shows while the lid is on.
  volume(pen, trace('-26,-42 26,-42 26,-38 -26,-38'), GOLD, { gloss: 0.9, lineWidth: 1.8 });
  volume(pen, oval(0, -64, 7, 7), GOLD, { gloss: 1, lineWidth: 2 });
  glint(pen, -2.4, -66.5, 3.4);
});

/** The stand, with a plate that the client writes the amount on. */
export const stand = art(-56, 26, 112, 66, (pen) => {
  for (const side of [-1, 1]) {
    volume(pen, flip(side, '22,38 44,34 50,44 40,52 20,50'), GOLD, { gloss: 0.9, lineWidth: 2 });
    volume(pen, oval(side * 41, 43, 4, 4), '#e0241f', { lineWidth: 1.2, gloss: 1 });
  }
  volume(pen, trace('-30,37 30,37 35,52 -35,52'), '#c8241f', { hard: true, gloss: 0.5, lineWidth: 2 });
  const skin = { top: '#5a0d18', bottom: '#26040a', frame: GOLD } as const;
  panel(pen, { x: -51, y: 55, w: 102, h: 32 }, { skin, radius: 14, rim: 3 });
});

/** Invites the player to take what he has saved. */
export const tag = art(-42, -24, 84, 48, (pen) => {
  const skin = { top: '#ffe27a', bottom: '#f08a1a', frame: '#fff6d0' } as const;
  panel(pen, { x: -36, y: -17, w: 72, h: 31 }, { skin, radius: 14, rim: 3 });
  caption(pen, '领取', 0, -1.5, { size: 21, ...CAPTIONS.white, outline: '#8a1a06', outlineWidth: 2.6 });
});

export const coinArt: Art = art(-11, -11, 22, 22, (pen) => coin(pen, 0, 0, 9.5));

export const ring = art(-70, -70, 140, 140, (pen) => {
  // Three strokes on one circle, from wide and faint to narrow and solid, give a soft glow around
  // a sharp line. The widest reaches 66.5, inside the art's 70.
  for (const [width, alpha] of [
    [13, 0.25],
    [7, 0.5],
    [2.6, 1],
  ] as const) {
    pen.beginPath();
    pen.arc(0, 0, 60, 0, 7);
    pen.lineWidth = width;
    pen.strokeStyle = fade('#ffd24a', alpha);
    pen.stroke();
  }
});

/** The whole pot as it stands when it is full. */
export const fullPot = (): Art[] => {
  const { width: w, height: h } = BELLY;
  // The corner at -39, -35 undoes the shift made in `filling`, and `detail` 2 matches its drawing
  // at twice the size.
  const coins: Art = { image: filling('#ff5a2a'), detail: 2, x: -w / 2, y: FOOT - h, w, h };
  return [stand, back, coins, glass, collar, lid];
};

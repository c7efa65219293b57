/*
 * Builds the moving sea behind the open window of a lobby card, as a rig placed in the coordinates
 * of the box it is given. A motion here is a function from the share of a round, 0 to 1, to a
 * pose, and the factories take a lateness that shifts its start. The pictures become parts, the
 * motions go into a table under the parts' names, and one looping clip runs that table. A motion
 * has to end a round where it began, or be unseen at the seam.
 */
import { creature } from '../../creatures/catalogue';
import {
  darker,
  downwards,
  fade,
  lighter,
  linear,
  mix,
  radial,
  roundBox,
  type Box,
  type Colour,
  type Pen,
} from '../../kit';
import { drawCreature } from '../../look/creature';
import { swimming, swing } from '../../rig/motion';
import { art, type Motion, type Part, type Pose, type Rig } from '../../rig/rig';
import { bubblePicture } from '../../scenes/lights';
import { scene } from '../../scenes/scene';
import type { ReefMood } from './reef-scene';

/** A round of everything that moves. */
const SECONDS = 8;
const FRAME_RATE = 15;

/** A small fish passes from side to side and back, and is lost in the haze before it reaches the frame. */
const passing =
  (reach: number, late: number): Motion =>
  (share) => {
    // The first half of a round leads to the right, the second half back, and way runs from 0 to 1
    // in each. With reach 100 and no lateness, share 0.125 gives way 0.25 and x -50, while share
    // 0.625 gives way 0.25 and x 50. The fish turns round where alpha is 0.
    const round = (share + late) % 1;
    const toRight = round < 0.5;
    const way = (round * 2) % 1;
    return {
      x: (toRight ? way - 0.5 : 0.5 - way) * 2 * reach,
      y: 7 * Math.sin(way * 4 * Math.PI),
      scaleX: toRight ? -1 : 1,
      alpha: Math.min(1, way * 6, (1 - way) * 6),
    };
  };

/**
 * A bubble climbs twice in a round and grows from half its size to the whole. Its jump from the
 * top back to the foot falls where alpha is 0, which also hides that the sway doesn't close.
 */
const rising =
  (height: number, late: number): Motion =>
  (share): Pose => {
    const way = (share * 2 + late) % 1;
    const size = 0.5 + way / 2;
    const alpha = Math.min(1, way * 5, (1 - way) * 5);
    return { x: 9 * Math.sin(way * 14), y: -height * way, scaleX: size, scaleY: size, alpha };
  };

/**
 * Light sways while its alpha swells between 0.24 and 1. Two whole waves fit into a round, so the
 * brightness closes without a jump.
 */
const shining =
  (late: number): Motion =>
  (share) => ({ ...swing(5, { late })(share), alpha: 0.62 + 0.38 * Math.sin((share * 2 + late) * 2 * Math.PI) });

/** Long leaves from one root. They lie on their side, so that they can bend along their length. */
function weed(name: string, at: readonly [number, number], length: number, colour: Colour): Part {
  const leaf = (pen: Pen, lean: number, long: number, shade: number) => {
    const tone = mix(colour, '#04304a', shade);
    const tip = length * long;
    pen.beginPath();
    pen.moveTo(0, lean * 0.3 - 4);
    pen.bezierCurveTo(tip * 0.3, lean * 0.2 - 13, tip * 0.62, lean * 1.5 - 9, tip, lean);
    pen.bezierCurveTo(tip * 0.66, lean * 1.5 + 5, tip * 0.3, lean * 0.2 + 11, 0, lean * 0.3 + 4);
    pen.fillStyle = linear(pen, 0, 0, tip, 0, [darker(tone, 0.5), [0.5, tone], lighter(tone, 0.35)]);
    pen.fill();
    pen.beginPath();
    pen.moveTo(4, lean * 0.3);
    pen.bezierCurveTo(tip * 0.3, lean * 0.2, tip * 0.62, lean * 1.5 - 2, tip * 0.92, lean);
    pen.lineWidth = 1.4;
    pen.strokeStyle = fade(lighter(tone, 0.6), 0.5);
    pen.stroke();
  };
  // Short, dark leaves come first, so that the longest and brightest lies in front.
  const paint = (pen: Pen) => {
    leaf(pen, -19, 0.62, 0.42);
    leaf(pen, 20, 0.7, 0.34);
    leaf(pen, -9, 0.86, 0.2);
    leaf(pen, 6, 1, 0.06);
  };
  // The quarter turn makes the leaves, which are painted along x, stand up from their root.
  return {
    name,
    at,
    turn: -90,
    art: art(-4, -40, length + 8, 80, paint, 1.5),
    bend: { from: 0, to: length * 0.94, joints: 6 },
  };
}

/**
 * What is seen through the window of a tier's card: its sea, in which light, leaves and small fish move. `late`: by how much
 * of a round, so that windows beside each other don't move alike.
 */
export function tierWindow({ x, y, w, h }: Box, mood: ReefMood, late = 0): Rig {
  const { light, corals, shoals = [] } = mood;
  const sea = art(
    x,
    y,
    w,
    h,
    (pen) => {
      // The scene is scaled by height alone and centred, and the clip cuts off what is wider than
      // the window. The corner radius of 26 is the one the card uses for its opening.
      const drawn = scene(mood);
      const size = h / drawn.height;
      roundBox(pen, { x, y, w, h }, 26);
      pen.clip();
      pen.drawImage(drawn, x + (w - drawn.width * size) / 2, y, drawn.width * size, h);
      pen.fillStyle = radial(pen, x + w / 2, y + h * 0.45, w * 0.7, ['#f0fdff70', '#f0fdff00']);
      pen.fillRect(x, y, w, h);
    },
    1,
  );
  const ray = art(
    -34,
    0,
    68,
    h * 0.86,
    (pen) => {
      pen.filter = 'blur(5px)';
      pen.beginPath();
      pen.moveTo(-8, 6);
      pen.lineTo(8, 6);
      pen.lineTo(24, h * 0.84);
      pen.lineTo(-24, h * 0.84);
      pen.fillStyle = downwards(pen, { y: 0, h: h * 0.84 }, [fade(lighter(light, 0.3), 0.42), fade(light, 0)]);
      pen.fill();
    },
    1,
  );
  const small = creature(shoals[0] ?? '小黄鱼', 46);
  const fish = art(-34, -26, 68, 52, (pen) => drawCreature(pen, small, { x: 0, y: 0 }), 1.5);
  const bubble = { image: bubblePicture(), detail: 64 / 18, x: -9, y: -9, w: 18, h: 18 };
  const foot = y + h;
  const weeds = [
    weed('weed1', [x + 44, foot + 6], h * 0.44, mix(corals[0] ?? '#3ac88a', '#1fa06a', 0.55)),
    weed('weed2', [x + w - 40, foot + 6], h * 0.36, mix(corals[1] ?? '#3ac88a', '#1fa06a', 0.55)),
  ];
  const rays = [-0.28, 0.02, 0.3];
  const shoal = [
    [-0.2, 0],
    [-0.1, 0.1],
    [0.3, 0.46],
  ] as const;
  const bubbles = [-0.3, -0.24, 0.26, 0.34, 0.1];
  const middle = [x + w / 2, y + h / 2] as const;
  // The keys have to match the names of the parts below.
  const moves: Readonly<Record<string, Motion>> = {
    ...Object.fromEntries(rays.map((_, i) => [`ray${i}`, shining(i / 3)])),
    ...Object.fromEntries(shoal.map(([, late], i) => [`fish${i}`, passing(w * 0.36, late)])),
    ...Object.fromEntries(bubbles.map((_, i) => [`bubble${i}`, rising(h * 0.7, i * 0.37)])),
    ...Object.assign(
      {},
      ...weeds.map((part) => swimming(part, { reach: 0.16, head: 0, tilt: 1, waves: 0.5, times: 2 })),
    ),
  };
  // In the clip every motion gets the share shifted by late and wrapped: with late 0.25, share 0.9
  // becomes 0.15. Keep late at 0 or more, since the remainder of a negative sum is negative too.
  return {
    name: 'window',
    frameRate: FRAME_RATE,
    parts: [
      { name: 'sea', art: sea },
      ...rays.map((share, i): Part => ({ name: `ray${i}`, at: [middle[0] + share * w, y - 4], art: ray, add: true })),
      ...shoal.map(([share], i): Part => ({ name: `fish${i}`, at: [middle[0], middle[1] + share * h], art: fish })),
      ...weeds,
      ...bubbles.map((share, i): Part => ({ name: `bubble${i}`, at: [middle[0] + share * w, foot - 30], art: bubble })),
    ],
    clips: {
      idle: {
        frames: SECONDS * FRAME_RATE,
        moves: Object.fromEntries(
          Object.entries(moves).map(([name, move]) => [name, (share: number) => move((share + late) % 1)]),
        ),
      },
    },
  };
}

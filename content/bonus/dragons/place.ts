/*
 * Paints still canvas pictures for a bonus stage and builds the rigs that move on it. Each rig
 * pairs a list of parts with moves under the same names, and a move turns the share of the clip
 * that has passed, 0 to 1, into a pose. Because times are shares, the opening stretches to
 * whatever number of frames its caller asks for. The mist moves by whole sine turns, so its end
 * meets its start, and the sparks come from one table of functions that build a rig when called.
 */
import { apart, fade, glow, linear, picture, radial, random, type Colour, type Pen } from '../../kit';
import { burst } from '../bursts';
import { balls } from './balls';
import { cloud, headline } from '../shapes';
import { both, keys, spin } from '../../rig/motion';
import { art, type Motion, type Part, type Pose, type Rig } from '../../rig/rig';
import { halo, rays, sparkles } from '../../specials/light';

const grow = (scale: number) => ({ scaleX: scale, scaleY: scale });
/**
 * Hides a part by strength alone. Used as the first and last key, it keeps a light unseen before
 * and after its cue.
 */
const GONE: Pose = { alpha: 0 };

/**
 * Here x is the pillar's middle, so gradient and rectangle both start half a width to its left.
 * The bright stop at 35 percent, between two dark edges, makes the flat strip look round.
 */
function pillar(pen: Pen, x: number, w: number, colour: Colour): void {
  pen.fillStyle = linear(pen, x - w / 2, 0, x + w / 2, 0, [
    fade('#06123a', 0.9),
    [0.35, colour],
    [1, fade('#06123a', 0.9)],
  ]);
  pen.fillRect(x - w / 2, 0, w, 540);
  // A dragon of light winds round it.
  pen.lineWidth = w * 0.16;
  pen.strokeStyle = fade('#ffd86a', 0.5);
  pen.beginPath();
  // The wave swings 0.42 of the width and the line adds 0.08 on its outer side, so the dragon just
  // touches the pillar's edges. One winding takes 34 × 2π, about 214 pixels, which gives some two
  // and a half over the height.
  for (let y = 0; y <= 540; y += 6) pen.lineTo(x + Math.sin(y / 34) * w * 0.42, y);
  pen.stroke();
  // The bands are 1.32 times as wide as the pillar and so jut out 0.16 of its width on each side.
  for (const y of [18, 470]) {
    pen.fillStyle = linear(pen, x - w * 0.7, 0, x + w * 0.7, 0, ['#6a3a00', [0.4, '#ffd86a'], [1, '#6a3a00']]);
    pen.fillRect(x - w * 0.66, y, w * 1.32, 13);
  }
}

/** The hall of the dragons under the ice. */
export const hall = () =>
  picture(960, 540, (pen) => {
    pen.fillStyle = linear(pen, 0, 0, 0, 540, ['#0a1a5a', [0.45, '#1f4fb0'], [0.75, '#2f8fd8'], [1, '#8fe0ff']]);
    pen.fillRect(0, 0, 960, 540);
    const dice = random('hall');
    // The origin moves to the middle of the gate for this block alone; the pillars below count
    // from the picture's corner again.
    apart(pen, () => {
      pen.translate(480, 250);
      // A moon gate with rays behind it.
      for (let i = 0; i < 20; i++) {
        pen.beginPath();
        pen.moveTo(0, 0);
        // Each ray fills 0.4 of its 18 degrees, so 7.2 degrees of light are followed by 10.8 of
        // gap. The gradient is clear at 600, before the arc at 620, so the rays show no outer
        // edge.
        pen.arc(0, 0, 620, (i / 20) * 2 * Math.PI, ((i + 0.4) / 20) * 2 * Math.PI);
        pen.fillStyle = radial(pen, 0, 0, 600, ['#c8f0ff50', '#c8f0ff00']);
        pen.fill();
      }
      glow(pen, 0, 0, 320, '#a0e8ff', 0.8);
      // The order matters: three rings share the radius 232, and each narrower one leaves 5 pixels
      // of the one beneath on both sides.
      for (const [radius, width, colour] of [
        [232, 26, '#16307a'],
        [232, 16, '#ffcf5a'],
        [232, 6, '#fff6c8'],
        [206, 4, '#ffcf5a'],
      ] as const) {
        pen.beginPath();
        // An end angle of 7 is more than 2π, which the canvas draws as a full circle.
        pen.arc(0, 0, radius, 0, 7);
        pen.lineWidth = width;
        pen.strokeStyle = colour;
        pen.stroke();
      }
    });
    for (const [x, w] of [
      [60, 66],
      [216, 46],
      [744, 46],
      [900, 66],
    ] as const)
      pillar(pen, x, w, '#3a6ad0');
    for (let i = 0; i < 70; i++) {
      const size = dice.between(1, 5);
      glow(pen, dice.between(0, 960), dice.between(0, 420), size * 3, '#e0f8ff', 0.7);
    }
    // The edges fall back into the dark.
    pen.fillStyle = radial(pen, 480, 270, 620, ['#04103a00', [0.62, '#04103a00'], [1, '#04103ac8']]);
    pen.fillRect(0, 0, 960, 540);
  });

/** Clouds before the dragons' feet. */
export const clouds = () =>
  picture(1152, 112, (pen) => {
    const dice = random('clouds');
    // No gap may show at the foot.
    pen.fillStyle = '#a8cdf0';
    pen.fillRect(0, 84, 1152, 28);
    // The rows go from back to front, each 22 pixels lower and paler than the one before.
    for (const [row, colour] of (['#7fb8f0', '#b8e0ff', '#f0faff'] as const).entries()) {
      for (let x = -20; x < 1180; x += 56)
        cloud(pen, x + dice.between(-18, 18), 52 + row * 22 + dice.between(-6, 6), 34 + dice.between(-5, 8), colour);
    }
  });

/** Over the stones for as long as they can be chosen. */
export const logo = () => headline('请选择龙珠', 32, '#3a8aff');
export const wonWords = () => headline('恭喜获得', 38, '#3a8aff');

/** The dragons' pearls circle each other, become one, and the game's name is there. */
export function opening(frames: number): Rig {
  const { items } = balls();
  // The order sets where each pearl starts on the circle. The names serve as part and move names
  // and must also exist among the ball items, since the lookup below asserts this and the compiler
  // won't notice a wrong one.
  const pearls = ['WhiteBall', 'BlueBall', 'GreenBall', 'RedBall', 'PurpleBall'];
  const title = headline('龙珠夺宝', 60, '#3a8aff');
  const [w, h] = [title.width / 2, title.height / 2];
  const orbit =
    (i: number): Motion =>
    (share) => {
      const age = Math.min(1, share / 0.42);
      const far = 150 * (1 - age ** 2.2);
      // 1.2566 is a fifth of a full turn, which spaces five pearls evenly. The added 9 radians,
      // nearly one and a half turns, come faster and faster while the radius shrinks from 150 to
      // 0.
      const angle = i * 1.2566 + age ** 1.5 * 9;
      // The pearls meet at 42 percent and vanish after 43, just when the flash is at its full
      // strength and the title has begun to grow.
      return {
        x: Math.cos(angle) * far,
        y: Math.sin(angle) * far * 0.62,
        ...grow(1.5 - 0.5 * age),
        alpha: share > 0.43 ? 0 : Math.min(1, age * 8),
      };
    };
  const parts: Part[] = [
    // Lights stay inside the movie's room: cut off, they would show its edges.
    { name: 'Rays', scale: 1.75, add: true, art: rays(70, '#8fd8ff', 14, 0.5) },
    ...pearls.map((name): Part => ({ name, art: items[`點擊效果/${name}`]! })),
    { name: 'Title', art: art(-w, -h, w * 2, h * 2, (pen) => pen.drawImage(title, -w, -h), 1) },
    { name: 'Flash', scale: 3.3, add: true, art: halo(36, '#ffffff', 1) },
    { name: 'Sparks', scale: 1.9, add: true, art: sparkles(70, '#e0f8ff', 16) },
  ];
  return {
    name: 'Opening',
    frameRate: 30,
    parts,
    clips: {
      play: {
        frames,
        moves: {
          ...Object.fromEntries(pearls.map((name, i) => [name, orbit(i)])),
          Rays: both(
            spin(0.3),
            keys([0, GONE], [0.3, { ...grow(0.3), alpha: 0.4 }], [0.42, grow(0.6)], [0.5, grow(1.1)], [1, {}]),
          ),
          Flash: keys(
            [0, GONE],
            [0.36, { ...grow(0.3), alpha: 0 }],
            [0.43, grow(1.1)],
            [0.54, { ...grow(1.5), alpha: 0 }],
            [1, GONE],
          ),
          Title: keys(
            [0, GONE],
            [0.42, { ...grow(0.1), alpha: 0 }],
            [0.48, grow(1.2)],
            [0.53, grow(0.95)],
            [0.57, {}],
            [1, grow(1.04)],
          ),
          Sparks: keys(
            [0, GONE],
            [0.43, { ...grow(0.2), alpha: 0 }],
            [0.46, grow(0.6)],
            [0.75, { ...grow(1.4), alpha: 0 }],
            [1, GONE],
          ),
        },
      },
    },
  };
}

/** Mist that drifts by at the stage's foot, around the middle of its right half. The client mirrors it. */
export const mist = (): Rig => ({
  name: 'Mist',
  frameRate: 30,
  parts: [0, 1, 2].map((i) => ({
    name: `Mist${i}`,
    at: [-150 + i * 140, 100 + (i % 2) * 16],
    scale: 1.6,
    art: art(-70, -40, 140, 80, (pen) => {
      // Halving the height turns the round glow into a flat one, 68 wide and 34 high on each side
      // of the joint, which fits the box.
      pen.scale(1, 0.5);
      glow(pen, 0, 0, 68, '#d8f4ff', 0.5);
    }),
  })),
  clips: {
    play: {
      frames: 16,
      moves: Object.fromEntries(
        [0, 1, 2].map((i): [string, Motion] => [
          `Mist${i}`,
          (share) => ({
            x: 26 * Math.sin(share * 2 * Math.PI + i * 2),
            y: 5 * Math.cos(share * 2 * Math.PI + i),
            alpha: 0.75 + 0.25 * Math.sin(share * 2 * Math.PI + i),
          }),
        ]),
      ),
    },
  },
});

/**
 * One reach sets the whole shape: with 78, sparks spread 78 across and 62.4 up, and fall 19.5.
 */
const light = (name: string, colour: Colour, look: 'ice' | 'stars', reach: number, frames: number, count = 18): Rig =>
  burst(name, { look, count, reach: [reach, reach * 0.8], fall: reach * 0.25, frames, light: colour });

/** What flies off a stone, and what a dragon's catch, its leaving and the credits bring. */
export const SPARKS = {
  click: () => light('Click', '#8fe8ff', 'ice', 78, 12),
  greatClick: () => light('GreatClick', '#ffc83a', 'stars', 110, 14, 26),
  caught: () => light('Caught', '#ffd24a', 'stars', 54, 10, 12),
  crest: () => light('Crest', '#ffb52a', 'stars', 90, 11, 18),
  aura: () => light('Aura', '#ffe08a', 'stars', 100, 16, 26),
  leaving: () => light('Leaving', '#c8f0ff', 'ice', 130, 14, 30),
  // Built directly with burst, because light takes no coins and ties the height to 0.8 of the
  // width.
  credits: () =>
    burst('Credits', { look: 'coins', count: 36, reach: [290, 140], fall: 90, frames: 14, light: '#5aa8ff' }),
  times: () => light('Times', '#ff8a2a', 'stars', 170, 12, 30),
} as const;

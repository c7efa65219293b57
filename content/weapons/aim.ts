import { apart, fade, glow, linear, radial, type Colour, type Pen } from '../kit';
import { painted, type PaintedClip } from '../rig/painted';
import { breathe, spin } from '../rig/motion';
import { artsOf, type Motion, type Rig } from '../rig/rig';

/** A target's colours: its line, and the light around it. */
export interface AimLook {
  readonly line: Colour;
  readonly light: Colour;
}

const easeOut = (share: number) => 1 - (1 - share) ** 3;
const wheel = (turns: number) => Math.sin(turns * 2 * Math.PI);

/** Drawn three times, each finer and brighter: legible on any sea. */
function neon(pen: Pen, { line, light }: AimLook, width: number, path: () => void): void {
  for (const [thick, colour] of [
    [width + 3, '#04121ecc'],
    [width, line],
    [width * 0.36, light],
  ] as const) {
    pen.beginPath();
    path();
    pen.lineWidth = thick;
    pen.strokeStyle = colour;
    pen.stroke();
  }
}

/** Four hooks around a point, `open` from 0 to 1. */
function hooks(pen: Pen, look: AimLook, radius: number, turn: number): void {
  apart(pen, () => {
    pen.rotate(turn);
    for (let i = 0; i < 4; i++) {
      const middle = (i * Math.PI) / 2 + Math.PI / 4;
      neon(pen, look, 4, () => pen.arc(0, 0, radius, middle - 0.5, middle + 0.5));
      neon(pen, look, 3, () => {
        const [cos, sin] = [Math.cos(middle), Math.sin(middle)];
        pen.moveTo(cos * radius, sin * radius);
        pen.lineTo(cos * (radius - 9), sin * (radius - 9));
      });
    }
  });
}

function ripple(pen: Pen, { light }: AimLook, radius: number, strength: number): void {
  pen.beginPath();
  pen.ellipse(0, 0, radius, radius, 0, 0, 7);
  pen.lineWidth = 5 * strength;
  pen.strokeStyle = fade(light, 0.8 * strength);
  pen.stroke();
}

function dot(pen: Pen, { line, light }: AimLook, size: number): void {
  glow(pen, 0, 0, size * 4, line, 0.8);
  pen.beginPath();
  pen.arc(0, 0, size, 0, 7);
  pen.fillStyle = light;
  pen.fill();
}

/**
 * Marks the place that the player presses. It drops onto it under the first label, and settles under the second, whose
 * last picture stays.
 */
export function pressMark(look: AimLook, [touch, hold]: readonly [string, string], touchFrames: number): Rig {
  const drop: PaintedClip = {
    frames: touchFrames,
    paint(pen, share) {
      ripple(pen, look, 10 + 34 * easeOut(share), 1 - share);
      hooks(pen, look, 40 - 12 * easeOut(share), -0.9 * (1 - share));
      dot(pen, look, 4);
    },
  };
  // A short first label leaves the drop to the second.
  const far = touchFrames < 6 ? 14 : 0;
  const frames = 10;
  const settle: PaintedClip = {
    frames,
    paint(pen, share) {
      const done = share * (frames / (frames - 1));
      if (done < 0.95) ripple(pen, look, 14 + 34 * easeOut(done), 1 - done);
      hooks(pen, look, 28 + far * (1 - easeOut(done)) - 4 * Math.sin(done * Math.PI), -0.06 * far * (1 - done));
      dot(pen, look, 4 + 2 * Math.sin(done * Math.PI));
    },
  };
  return painted('Press', [-52, -52, 104, 104], { [touch]: drop, [hold]: settle });
}

/** A long beam that points up. Only as much of it shows as the way needs, from its foot. */
export function upwardBeam({ line, light }: AimLook, length: number): Rig {
  return painted('Beam', [-12, -length, 24, length], {
    shine: {
      frames: 1,
      paint(pen) {
        pen.fillStyle = linear(pen, -12, 0, 12, 0, [
          fade(line, 0),
          [0.3, fade(line, 0.35)],
          [0.5, fade(line, 0.6)],
          [0.7, fade(line, 0.35)],
          fade(line, 0),
        ]);
        pen.fillRect(-12, -length, 24, length);
        for (let y = 18; y < length; y += 26) {
          pen.beginPath();
          pen.moveTo(-6, -y + 7);
          pen.lineTo(0, -y);
          pen.lineTo(6, -y + 7);
          pen.lineWidth = 3;
          pen.strokeStyle = light;
          pen.stroke();
        }
      },
    },
  });
}

/** A beam from left to right, which is stretched along its way. */
export function stretchedBeam({ line, light }: AimLook, frames = 8): Rig {
  const length = 240;
  const thread = (pen: Pen, share: number, phase: number, reach: number) => {
    pen.beginPath();
    for (let x = 0; x <= length; x += 6) {
      const held = Math.sin((x / length) * Math.PI);
      pen.lineTo(x, wheel(x / 80 - share + phase) * reach * held);
    }
  };
  return painted('Beam', [0, -14, length, 28], {
    shine: {
      frames,
      paint(pen, share) {
        pen.fillStyle = linear(pen, 0, -13, 0, 13, [fade(line, 0), [0.5, fade(line, 0.55)], fade(line, 0)]);
        pen.fillRect(0, -13, length, 26);
        for (const [phase, width, colour] of [
          [0.5, 3, fade(line, 0.9)],
          [0, 3, fade(line, 0.9)],
          [0.25, 1.6, light],
        ] as const) {
          thread(pen, share, phase, 5);
          pen.lineWidth = width;
          pen.strokeStyle = colour;
          pen.stroke();
        }
      },
    },
  });
}

/** A ball of light with sparks that circle around it. */
export function lightBall({ line, light }: AimLook, frames = 12): Rig {
  return painted('Ball', [-48, -48, 96, 96], {
    shine: {
      frames,
      paint(pen, share) {
        glow(pen, 0, 0, 44 + 3 * wheel(share), line, 0.9);
        pen.beginPath();
        pen.arc(0, 0, 13, 0, 7);
        pen.fillStyle = radial(pen, -3, -4, 17, [light, [0.5, fade(light, 0.8)], fade(line, 0.35)]);
        pen.fill();
        for (let i = 0; i < 3; i++) {
          const angle = (share / 3 + i / 3) * 2 * Math.PI;
          pen.beginPath();
          pen.arc(0, 0, 26, angle, angle + 1.1);
          pen.lineWidth = 3;
          pen.strokeStyle = fade(light, 0.9);
          pen.stroke();
        }
      },
    },
  });
}

/** The same two as figures, for a cannon whose lights are armatures. */
export const lockFigures = (look: AimLook): Rig[] => [
  figure('FRZ_EX_Effect', stretchedBeam(look, 1), breathe(0.22, { alongX: 0, times: 2 })),
  figure('FRZ_EX_Ball', lightBall(look, 1), spin()),
];

const figure = (name: string, { parts, frameRate }: Rig, motion: Motion): Rig => ({
  name,
  frameRate,
  parts: [{ name: 'Light', add: true, art: artsOf(parts[0]!)[0]![1] }],
  clips: { newAnimation: { frames: 40, moves: { Light: motion } } },
});

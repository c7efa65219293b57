/*
 * Draws one field of the wheel in three colours and makes the rig that carries it, with a shine
 * and a joint for its number. Idle keeps the shine hidden; FNT_Change makes the number spring
 * while the shine flares and fades over it. The field is drawn pointing left from the wheel's
 * middle, and shine and number are placed along that same direction, so all three turn together.
 * The icon for the upgrade is a separate picture.
 */
import { apart, caption, CAPTIONS, darker, fade, glow, lighter, radial, type Colour } from '../../kit';
import { trace } from '../../creatures/curve';
import { volume } from '../../creatures/volume';
import { keys } from '../../rig/motion';
import { art, type Art, type Rig } from '../../rig/rig';
import { twice } from '../twice';
import { HALF_FIELD, RATE, RIM } from './measures';

/** A field of the wheel, pointing left: the client turns each to its place. */
const field = (colour: Colour): Art =>
  art(-RIM.inner - 6, -66, RIM.inner + 8, 132, (pen) => {
    // A wedge from the wheel's middle, 20 degrees to each side of left. It is filled to 174, so
    // its outer edge falls within the rim's inner band, which spans 167 to 179.
    const path = (radius: number) => {
      pen.beginPath();
      pen.moveTo(0, 0);
      pen.arc(0, 0, radius, Math.PI - HALF_FIELD, Math.PI + HALF_FIELD);
      pen.closePath();
    };
    path(RIM.inner + 4);
    pen.fillStyle = radial(pen, 0, 0, RIM.inner + 4, [
      darker(colour, 0.35),
      [0.42, colour],
      [0.8, lighter(colour, 0.32)],
      [0.93, colour],
      [1, darker(colour, 0.55)],
    ]);
    pen.fill();
    apart(pen, () => {
      path(RIM.inner + 4);
      pen.clip();
      // A fan of scales fills the field up to its number.
      for (let ring = 0; ring < 4; ring++) {
        for (let i = -2; i <= 2; i++) {
          // Scales stand 12.5 degrees apart, and odd rings shift by half a step so that they sit
          // in the gaps. The outer ones pass the border at 20 degrees, which is why the clip is
          // set first.
          const angle = Math.PI + ((i + (ring % 2) * 0.5) * HALF_FIELD) / 1.6;
          const far = 62 + ring * 13;
          pen.beginPath();
          pen.arc(Math.cos(angle) * far, Math.sin(angle) * far, 9 + ring * 1.6, 0, 7);
          pen.lineWidth = 1.2;
          pen.strokeStyle = fade(lighter(colour, 0.6), 0.22);
          pen.stroke();
        }
      }
    });
    for (const side of [-1, 1]) {
      const angle = Math.PI + side * HALF_FIELD;
      // The broad dark line must come before the narrow gold one, which leaves a dark edge of 1 on
      // each side.
      for (const [width, tone] of [
        [4.4, '#6b3200'],
        [2.4, '#ffdf7a'],
      ] as const) {
        pen.beginPath();
        pen.moveTo(0, 0);
        pen.lineTo(Math.cos(angle) * (RIM.inner + 4), Math.sin(angle) * (RIM.inner + 4));
        pen.lineWidth = width;
        pen.strokeStyle = tone;
        pen.stroke();
      }
    }
  });

/**
 * The place in this list becomes the picture's name: the second colour is Field_1. New colours
 * belong at the end, or the existing names change their look.
 */
const FIELD_COLOURS: readonly Colour[] = ['#1f78e0', '#8a36d8', '#e0401f'];

export const wheelField = (): Rig => {
  const shine = art(-RIM.inner, -50, RIM.inner, 100, (pen) => {
    // Flattens the round glow of 60 to a height of 36 each way, which fits the box of 50.
    pen.scale(1, 0.6);
    glow(pen, -122, 0, 60, '#fff2b0', 1);
  });
  return {
    name: 'Wheel_Board',
    frameRate: RATE,
    parts: [
      {
        name: 'Wheel_Board_01',
        art: Object.fromEntries(FIELD_COLOURS.map((colour, i) => [`Field_${i}`, field(colour)])),
      },
      { name: 'Shine', add: true, hidden: true, art: shine },
      // Its number hangs below the joint and reads upright at the top of the wheel.
      { name: 'FNT', at: [-148, 0], turn: -90, scale: 0.5 },
    ],
    clips: {
      Idle: { frames: 30, moves: { Shine: () => ({ show: '' }) } },
      FNT_Change: {
        frames: 14,
        moves: {
          FNT: keys(
            [0, { scaleX: 0.3, scaleY: 0.3 }],
            [0.35, { scaleX: 1.45, scaleY: 1.45 }],
            [0.7, { scaleX: 0.95, scaleY: 0.95 }],
            [1, {}],
          ),
          // Halfway through, the shine is at half strength and 1.25 times its height. It is taken
          // away at 0.95, so nothing of it is left when the clip ends.
          Shine: (share) => ({ show: share < 0.95 ? 'Shine' : '', alpha: 1 - share, scaleY: 1 + share * 0.5 }),
        },
      },
    },
  };
};

/** Fills a field that raises all the others. */
export const upgradeIcon = () =>
  twice(88, 82, (pen) => {
    glow(pen, 44, 40, 42, '#9aff6a', 0.8);
    volume(pen, trace('44,3 80,40 60,40 60,52 28,52 28,40 8,40'), '#5fe03a', { hard: true, gloss: 0.9 });
    caption(pen, '升级', 44, 65, { size: 28, ...CAPTIONS.gold, outlineWidth: 4 });
  });

/*
 * Draws the round figures at the side of the battle as small rigs and lists them as skeleton rows.
 * A shared painter makes the button and lets a callback put the sign on it, so the offers differ
 * in nothing but that sign. The signs are exported as well, for buttons that have no rig.
 */
import { coin } from '../../../creatures/gold';
import { trace } from '../../../creatures/curve';
import { volume } from '../../../creatures/volume';
import { skeleton, type Row } from '../../../hosted/bundle/rows';
import { ICONS } from '../../../interface/icons';
import { button, glow, type Pen, type Skin } from '../../../kit';
import { breathe, keys, swing } from '../../../rig/motion';
import { art, type Rig } from '../../../rig/rig';
import { DEEP, STYLE } from '../../look';
import { cup, sheet } from '../../ui/menu';

/**
 * Frames turn into seconds by this: Idle's 60 last 2, an offer's Loop of 90 lasts 3, and Click's 9
 * last 0.3. Keys count in shares of a clip, so Click is smallest at 0.35 × 9, about frame 3.
 */
const RATE = 30;

// ── Round buttons ────────────────────────────────────────────────────────────────────────────────────────────────────

const round = (skin: Skin, sign: (pen: Pen) => void) =>
  art(-42, -42, 84, 84, (pen) => {
    // A radius of half the width makes the box a circle. The art is 84 wide, which leaves 6 units
    // around the button.
    button(pen, { x: -36, y: -36, w: 72, h: 72 }, { skin, radius: 36, rim: 5 });
    sign(pen);
  });

/** Two ways that cross. */
const change = (pen: Pen) => {
  // Scaling both axes by -1 is a half turn, so one outline gives both arrows: the tip at 20,-8
  // comes back at -20,8. Without save and restore the first turn would still hold for the second
  // arrow, and both would lie on the same spot.
  for (const side of [-1, 1]) {
    pen.save();
    pen.scale(side, side);
    volume(pen, trace('-18,-13 4,-13 4,-21 20,-8 4,5 4,-4 -18,-4'), '#ffffff', { hard: true, gloss: 0.5 });
    pen.restore();
  }
};

const switchRoom = (): Rig => ({
  name: 'switch room',
  frameRate: RATE,
  parts: [{ name: 'Button', art: round(STYLE.panel, change) }],
  clips: {
    Idle: { frames: 60 },
    Click: {
      frames: 9,
      moves: { Button: keys([0, {}], [0.35, { scaleX: 0.86, scaleY: 0.86 }], [1, {}]) },
    },
  },
});

/** Something at the side of the battle that wants to be seen. Its words hang on "MSG", an amount on "FNT". */
const offer = (sign: (pen: Pen) => void) => (): Rig => ({
  name: 'offer',
  frameRate: RATE,
  parts: [
    { name: 'Light', add: true, art: art(-60, -60, 120, 120, (pen) => glow(pen, 0, 0, 58, DEEP.gold, 0.7), 1) },
    { name: 'Button', art: round(STYLE.deep, sign) },
    { name: 'Area', bare: true },
    { name: 'MSG', at: [0, 34], bare: true },
    { name: 'FNT', at: [0, 56], bare: true },
  ],
  clips: {
    Loop: { frames: 90, moves: { Light: breathe(0.18, { times: 2 }), Button: swing(5, { times: 3 }) } },
  },
});

export const OFFERS = {
  Promote: 'battle/2d/spine/Battle_Promote/Battle_Promote',
  Achievement: 'battle/2d/spine/Battle_Achievement/Battle_Achievement',
} as const;

/**
 * skeleton takes a function that makes the rig, not the rig itself. `offer` is called here with a
 * sign and returns such a function, while switchRoom already is one.
 */
export const SCREEN_FIGURES: readonly Row[] = [
  skeleton('battle/2d/spine/Lobby_SwitchRoom/Lobby_SwitchRoom', switchRoom, true),
  skeleton(
    OFFERS.Promote,
    offer((pen) => coin(pen, 0, 0, 24)),
    true,
  ),
  skeleton(OFFERS.Achievement, offer(cup), true),
];

/** Signs that flat buttons wear too. */
export const SIGNS = { ...ICONS, report: sheet } as const;

/*
 * Builds the rig of the wheel and that of its button, with the clips from springing in to the win.
 * Nearly every part hangs from Body, so moving that one joint carries them all. Motions depend on
 * the share of a clip that has passed, so blink and rattle fit clips of different lengths. The
 * button is seen only in Start: the other clips spread turning, which removes it and shows the
 * star, and the upgrades made by levelUp then remove the star as well.
 */
import { caption, CAPTIONS, radial } from '../../kit';
import { both, breathe, keys, spin } from '../../rig/motion';
import { art, type Motion, type Part, type Rig } from '../../rig/rig';
import { halo, sparkles } from '../light';
import { beam, hub, pointer, rims, star, winner } from './dress';
import { disc, frames, gone, RATE, RIM } from './measures';

/** The button has done its work: the star stands in its place. */
const turning = { Press_BTN: gone, Star: () => ({}) } satisfies Record<string, Motion>;

/** Nudged by every field that passes, ever more slowly. */
const rattle: Motion = (share) => {
  // Counts the knocks so far, 40 in all, with a cubic slowing: at half the clip 40 * (1 - 0.125) =
  // 35 have passed, and the last 5 take the other half.
  const passed = 40 * (1 - (1 - Math.min(1, share)) ** 3);
  // Cutting off the negative half of the sine lets the pointer swing to one side only and rest
  // between knocks. The last factor weakens the swing from 16 degrees to about 13 at half the clip
  // and to none at the end.
  return { turn: -16 * Math.max(0, Math.sin(passed * 2 * Math.PI)) * (1 - share) ** 0.3 };
};

/**
 * Alpha swings between 0.1 and 1 and starts at full. With a whole number of times it ends at full
 * too. The picture has to be named because the part is hidden by default.
 */
const blink =
  (times: number): Motion =>
  (share) => ({ show: 'Winner', alpha: 0.55 + 0.45 * Math.cos(share * times * 2 * Math.PI) });

/** The upgrade's text springs up, and bursts over the fields when they begin to change. */
function levelUp(text: 'Add_FNT' | 'Xer_FNT', lengthMs: number, changeMs: number, force: number) {
  // Turns milliseconds into the share that keys expects. For the keys below to stay in order,
  // changeMs must be above 630, since the text settles at 470 and swells again 160 before the
  // burst. The clip must also run 960 past the change, or the beam is cut short: 1250 + 960 = 2210
  // fits into 2400.
  const at = (ms: number) => ms / lengthMs;
  const burst = at(changeMs);
  const sweep: Motion = (share) => {
    // Time from the moment the fields change, negative before it. The beam appears 60 ms early and
    // waits at the top, because the turn is held at 0 until then. It goes round once in 900 ms:
    // with a change at 1250 it stands at 180 degrees at 1700. It stays for 60 ms beyond the full
    // circle before it goes out.
    const ms = share * lengthMs - changeMs;
    const seen = ms > -60 && ms < 960;
    return { show: seen ? 'Beam' : '', turn: (Math.max(0, ms) / 900) * 360, alpha: seen ? 1 : 0 };
  };
  // The resting size of the text, from which its other sizes are taken: a force of 1 gives 1.25,
  // and 1.5 gives 1.875.
  const size = 1.25 * force;
  // Star has to come after the spread of turning, which would otherwise leave it standing behind
  // the text. The growth is given to the joint Upgrade and the fading to the text below it, so the
  // text swells around the wheel's middle and not around its own joint.
  return {
    frames: frames(lengthMs),
    moves: {
      ...turning,
      Star: gone,
      Upgrade: keys(
        [0, { scaleX: 0.01, scaleY: 0.01 }],
        [at(230), { scaleX: size * 1.5, scaleY: size * 1.5 }],
        [at(380), { scaleX: size * 0.92, scaleY: size * 0.92 }],
        [at(470), { scaleX: size, scaleY: size }],
        [burst - at(160), { scaleX: size * 1.08, scaleY: size * 1.08 }],
        [burst, { scaleX: size * 1.9, scaleY: size * 1.9 }],
        [1, { scaleX: size * 1.9, scaleY: size * 1.9 }],
      ),
      [text]: keys([0, {}], [burst - at(160), {}], [burst, { alpha: 0 }], [1, { alpha: 0 }]),
      Winner: blink(lengthMs / 500),
      Beam: sweep,
      Flash: keys(
        [0, { scaleX: 0.2, scaleY: 0.2 }],
        [at(260), { scaleX: force, scaleY: force }],
        [burst - at(80), { scaleX: force * 0.8, scaleY: force * 0.8 }],
        [burst + at(60), { scaleX: force * 2, scaleY: force * 2 }],
        [burst + at(420), { scaleX: force * 2.4, scaleY: force * 2.4, alpha: 0 }],
        [1, { alpha: 0, scaleX: 0.01, scaleY: 0.01 }],
      ),
      Sparks: keys(
        [0, { alpha: 0, scaleX: 0.2, scaleY: 0.2 }],
        [burst - at(60), { alpha: 0, scaleX: 0.3, scaleY: 0.3 }],
        [burst, { scaleX: 0.6, scaleY: 0.6 }],
        [burst + at(600), { scaleX: 1.7 * force, scaleY: 1.7 * force, alpha: 0, turn: 30 }],
        [1, { alpha: 0, scaleX: 0.01, scaleY: 0.01 }],
      ),
    },
  };
}

export const wheel = (): Rig => {
  // Winds in from 200 degrees back, swings 10 past its place and 2 back again. The empty last key
  // is the resting pose, so the next clip can begin there without a jump. Start gives this to Body
  // alone, and everything hanging from it follows.
  const spring = keys(
    [0, { scaleX: 0.02, scaleY: 0.02, turn: -200, alpha: 0 }],
    [0.12, { scaleX: 0.2, scaleY: 0.2, turn: -170 }],
    [0.62, { scaleX: 1.1, scaleY: 1.1, turn: 10 }],
    [0.82, { scaleX: 0.97, scaleY: 0.97, turn: -2 }],
    [1, {}],
  );
  // The type keeps name and parent out of the extra settings, so none of them can replace Body as
  // the parent. Parts that should stay still while the wheel springs, like Wheel_BTN_Area, are
  // written without this helper.
  const hanging = (name: string, part: Omit<Part, 'name' | 'parent'> = {}): Part => ({ name, parent: 'Body', ...part });
  return {
    name: 'Wheel',
    frameRate: RATE,
    parts: [
      { name: 'Body', bare: true },
      hanging('Shade', {
        scale: 4,
        art: art(-58, -58, 116, 116, (pen) => {
          // Drawn at a quarter of its size and scaled by 4: the disc reaches 228, past the rim's
          // 208. It stays dark to 0.86 of that, about 196, and then fades out, so a soft shadow
          // shows around the rim.
          disc(pen, 57);
          pen.fillStyle = radial(pen, 0, 2, 57, ['#000a1ed0', [0.86, '#000a1ed0'], '#000a1e00']);
          pen.fill();
        }),
      }),
      hanging('Wheel_Board'),
      hanging('Winner', { add: true, hidden: true, art: winner() }),
      hanging('Beam', { add: true, hidden: true, art: beam() }),
      hanging('Wheel', { art: rims() }),
      hanging('Hub', { art: hub() }),
      hanging('Star', { art: star() }),
      hanging('Press_BTN', { rig: 'Press_BTN' }),
      hanging('Pointer', { at: [0, -RIM.outer + 4], art: pointer() }),
      hanging('Flash', { add: true, scale: 2, art: halo(60, '#fff0a0', 1) }),
      hanging('Sparks', { add: true, scale: 1.5, art: sparkles(110, '#ffe27a', 22) }),
      // The client hangs texts below their joints; these grow around the wheel's middle.
      hanging('Upgrade', { bare: true }),
      { name: 'Add_FNT', parent: 'Upgrade', at: [0, -40] },
      { name: 'Xer_FNT', parent: 'Upgrade', at: [0, -40] },
      { name: 'Wheel_BTN_Area' },
    ],
    clips: {
      Start: {
        frames: frames(800),
        moves: {
          Body: spring,
          Star: gone,
          Flash: keys(
            [0, { scaleX: 0.3, scaleY: 0.3 }],
            [0.5, { scaleX: 2, scaleY: 2, alpha: 0.8 }],
            [1, { scaleX: 2.4, scaleY: 2.4, alpha: 0 }],
          ),
          Sparks: keys(
            [0, { scaleX: 0.3, scaleY: 0.3, alpha: 0 }],
            [0.45, { scaleX: 0.9, scaleY: 0.9 }],
            [1, { scaleX: 1.5, scaleY: 1.5, alpha: 0 }],
          ),
        },
      },
      Idle: {
        frames: frames(2600),
        moves: { ...turning, Star: breathe(0.08, { times: 5 }), Pointer: rattle, Flash: gone, Sparks: gone },
      },
      In: {
        frames: frames(950),
        moves: {
          ...turning,
          Winner: blink(3),
          Pointer: keys([0, { y: -9 }], [0.18, { y: 5, scaleX: 1.2, scaleY: 1.2 }], [0.4, {}], [1, {}]),
          Flash: gone,
          Sparks: keys(
            [0, { scaleX: 0.5, scaleY: 0.5, alpha: 0.9 }],
            [0.7, { scaleX: 1.4, scaleY: 1.4, alpha: 0 }],
            [1, { alpha: 0 }],
          ),
        },
      },
      LevelUP_Add: levelUp('Add_FNT', 2400, 1250, 1),
      LevelUP_Xer_L1: levelUp('Xer_FNT', 3150, 2000, 1.15),
      LevelUP_Xer_L2: levelUp('Xer_FNT', 3150, 2000, 1.5),
      Out: {
        frames: frames(1500),
        moves: {
          ...turning,
          Winner: blink(5),
          Star: both(spin(2), breathe(0.2, { times: 3 })),
          Pointer: breathe(0.15, { times: 4 }),
          Flash: keys(
            [0, { scaleX: 0.4, scaleY: 0.4 }],
            [0.3, { scaleX: 2.2, scaleY: 2.2, alpha: 0.5 }],
            [0.7, { scaleX: 2.6, scaleY: 2.6, alpha: 0 }],
            [1, { alpha: 0 }],
          ),
          Sparks: keys(
            [0, { scaleX: 0.4, scaleY: 0.4 }],
            [0.8, { scaleX: 2, scaleY: 2, alpha: 0, turn: 40 }],
            [1, { alpha: 0 }],
          ),
        },
      },
    },
  };
};

/** The button on the hub; it beats until it is pressed. */
export const press = (): Rig => ({
  name: 'Press_BTN',
  frameRate: RATE,
  parts: [
    { name: 'Glow', add: true, art: halo(66, '#ffd24a', 0.9) },
    {
      name: 'Word',
      art: art(-44, -30, 88, 60, (pen) => caption(pen, '开转', 0, 0, { size: 34, ...CAPTIONS.gold, outlineWidth: 4 })),
    },
  ],
  clips: {
    newAnimation: {
      frames: 30,
      moves: {
        Word: keys([0, {}], [0.18, { scaleX: 0.86, scaleY: 0.86 }], [0.45, { scaleX: 1.14, scaleY: 1.14 }], [1, {}]),
        Glow: keys([0, { alpha: 0.5 }], [0.45, { scaleX: 1.2, scaleY: 1.2 }], [1, { alpha: 0.5 }]),
      },
    },
  },
});

/*
 * Paints the fortune wheel and describes how it moves, as rigs made of named parts and clips. The
 * scene holds the wheel, the wheel holds its button, and they refer to one another by rig name, so
 * those names must agree; the fields are a rig of their own, outside the scene's list. Motions are
 * functions of the share of a clip that has passed, from 0 to 1, and return the changes to a
 * part's pose. Parts with neither art nor a rig are places for the client to fill. Radii and
 * angles come from shared constants, so that fields, rim, lights and highlights line up.
 */
import { apart, caption, CAPTIONS, darker, fade, glow, lighter, radial, type Colour, type Pen } from '../kit';
import { twice } from './twice';
import { trace } from '../creatures/curve';
import { lamp } from '../creatures/fish/fish-paint';
import { glint, oval, volume } from '../creatures/volume';
import { both, breathe, keys, spin } from '../rig/motion';
import { art, type Art, type Motion, type Part, type Rig } from '../rig/rig';
import { halo, rays, sparkles } from './light';

/** The fortune wheel, in units of the game's 960x540 stage. The winning field stands at the top, under the pointer. */
const RATE = 30;
/**
 * The fields are painted to 4 beyond the inner radius and the rim begins 3 within it, so the two
 * overlap by 7 and leave no gap.
 */
const RIM = { inner: 170, outer: 208 } as const;
/**
 * Sets the angles of a field, the winner's frame and the dividers. The beads on the hub and the
 * lamps on the rim have counts of their own, which suit nine.
 */
const FIELDS = 9;
/**
 * Half the angle of a field, 20 degrees: a field spans this much to either side of its middle.
 */
const HALF_FIELD = Math.PI / FIELDS;

/**
 * Leaves a path for the caller to fill or stroke. An angle of 7 is more than a full turn (about
 * 6.28), which canvas draws as a whole circle.
 */
const disc = (pen: Pen, radius: number) => {
  pen.beginPath();
  pen.arc(0, 0, radius, 0, 7);
};

// ── Fields ───────────────────────────────────────────────────────────────────────────────────────────────────────

/** A field of the wheel, pointing left: the client turns each to its place. */
const field = (colour: Colour): Art =>
  art(-RIM.inner - 6, -66, RIM.inner + 8, 132, (pen) => {
    // Traces the wedge from 160 to 200 degrees around the centre, where 180 points left. At the
    // outer radius of 174 it reaches about 59.5 up and down, inside the box's 66.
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
    // The clip has to end with the scales: the dividers below are centred on the wedge's edges and
    // would otherwise lose their outer halves.
    apart(pen, () => {
      path(RIM.inner + 4);
      pen.clip();
      // A fan of scales fills the field up to its number.
      for (let ring = 0; ring < 4; ring++) {
        for (let i = -2; i <= 2; i++) {
          // Scales stand 12.5 degrees apart, and odd rings are moved by half of that, so they sit
          // in the gaps of the ring before. The outermost pass the wedge's 20 degrees and are cut
          // by the clip.
          const angle = Math.PI + ((i + (ring % 2) * 0.5) * HALF_FIELD) / 1.6;
          // Rings lie at 62, 75, 88 and 101. The last has circles of radius 13.8 and so ends near
          // 115, short of the number's joint at 148.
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
      // The dark line comes first and the gold over it, which leaves a dark border of 1 on both
      // sides.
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
 * The position in this list becomes the picture's name, `Field_0` to `Field_2`, so reordering it
 * changes which colour a name shows.
 */
const FIELD_COLOURS: readonly Colour[] = ['#1f78e0', '#8a36d8', '#e0401f'];

export const wheelField = (): Rig => {
  const shine = art(-RIM.inner, -50, RIM.inner, 100, (pen) => {
    // Squeezing the pen first flattens the glow: its radius of 60 becomes 36 in height and stays
    // inside the box's 50.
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
          // Fades as it stretches: halfway through, alpha is 0.5 and the height 1.25. It is
          // switched off from 0.95 on, when hardly any light is left.
          Shine: (share) => ({ show: share < 0.95 ? 'Shine' : '', alpha: 1 - share, scaleY: 1 + share * 0.5 }),
        },
      },
    },
  };
};

// ── Rim, hub and pointer ─────────────────────────────────────────────────────────────────────────────────────────

interface Metal {
  /**
   * Colours the scallops as well as the inner and outer bands.
   */
  readonly metal: Colour;
  /**
   * Fills the wide band in the middle, behind the lamps.
   */
  readonly enamel: Colour;
  /**
   * Colours every second lamp; those between them stay pale yellow whatever the dress.
   */
  readonly jewel: Colour;
}

/** Each multiplication dresses the wheel more richly. */
const RIMS: readonly Metal[] = [
  { metal: '#ffb92e', enamel: '#0d4f9e', jewel: '#5fe6ff' },
  { metal: '#ffc93a', enamel: '#7a1fb8', jewel: '#ff9af0' },
  { metal: '#ffd95a', enamel: '#b80f2a', jewel: '#fff2a0' },
];

/**
 * Paints from the outside in, since later shapes cover the inner halves of the scallops. These
 * reach 218 from the centre, and the box of 222 leaves room for their outlines.
 */
const rim = ({ metal, enamel, jewel }: Metal): Art => {
  const size = RIM.outer + 14;
  return art(-size, -size, size * 2, size * 2, (pen) => {
    const band = (inner: number, outer: number, colour: Colour) => {
      pen.beginPath();
      pen.arc(0, 0, outer, 0, 7);
      // Runs the inner circle backwards from where the outer one stopped, making one path of both.
      // The even-odd fill then leaves the hole open, through which the fields are seen.
      pen.arc(0, 0, inner, 7, 0, true);
      const fill = pen.createRadialGradient(0, 0, inner, 0, 0, outer);
      fill.addColorStop(0, darker(colour, 0.6));
      fill.addColorStop(0.16, colour);
      fill.addColorStop(0.4, lighter(colour, 0.75));
      fill.addColorStop(0.62, colour);
      fill.addColorStop(1, darker(colour, 0.6));
      pen.fillStyle = fill;
      pen.fill('evenodd');
    };
    // Scallops of shell around the outside.
    for (let i = 0; i < 36; i++) {
      const angle = (i / 36) * 2 * Math.PI;
      apart(pen, () => {
        pen.rotate(angle);
        volume(pen, oval(0, -RIM.outer, 15, 10), metal, { lineWidth: 2 });
      });
    }
    band(RIM.outer - 12, RIM.outer + 2, metal);
    // Overlaps its neighbours, covering 178 to 198 between metal that ends at 179 and starts at
    // 196, so no seam opens where the bands meet.
    band(RIM.inner + 8, RIM.outer - 10, enamel);
    band(RIM.inner - 3, RIM.inner + 9, metal);
    // Comes to 188, the centre line of the enamel band.
    const middle = (RIM.inner + RIM.outer) / 2 - 1;
    for (let i = 0; i < 18; i++) {
      // The half step places a lamp straight up: lamp 13 stands at 13.5 / 18 of a turn, which is
      // 270 degrees. Lamps are 20 degrees apart, so they fall on the middles and edges of fields
      // when one of those is centred at the top.
      const angle = ((i + 0.5) / 18) * 2 * Math.PI;
      lamp(pen, Math.cos(angle) * middle, Math.sin(angle) * middle, 5.2, i % 2 ? jewel : '#fff4c0');
    }
    pen.lineWidth = 1.4;
    pen.strokeStyle = '#4a2200';
    for (const radius of [RIM.inner - 3, RIM.inner + 8.5, RIM.outer - 11]) {
      disc(pen, radius);
      pen.stroke();
    }
  });
};

/** Every other lamp of the rim alight, at a third of its size. */
const lamps = (odd: number): Art =>
  art(-72, -72, 144, 144, (pen) => {
    // A sixth of the sum is 63, and the scene's scale of 3 makes it 189, which covers the painted
    // lamps at 188. The scale there and the divisor here have to change together.
    const middle = (RIM.inner + RIM.outer) / 6;
    for (let i = odd; i < 18; i += 2) {
      // Must match the angles of the painted lamps. Starting at 0 or 1 in steps of 2 splits the 18
      // into two sets of nine.
      const angle = ((i + 0.5) / 18) * 2 * Math.PI;
      glow(pen, Math.cos(angle) * middle, Math.sin(angle) * middle, 6, '#fff0a0', 1);
    }
  });

const hub = art(-64, -64, 128, 128, (pen) => {
  disc(pen, 62);
  pen.fillStyle = '#3a1a00a0';
  pen.fill();
  volume(pen, oval(0, 0, 56, 56), '#ffbe2b', { lineWidth: 3, gloss: 0.9 });
  disc(pen, 45);
  pen.fillStyle = radial(pen, -8, -14, 62, ['#ff8a5a', [0.45, '#d8241f'], '#6a0410']);
  pen.fill();
  pen.lineWidth = 3;
  pen.strokeStyle = '#7a3a00';
  pen.stroke();
  // Nine beads on the gold ring left between the red disc (45) and the hub's edge (56), the first
  // straight up.
  for (let i = 0; i < 9; i++) {
    const angle = (i / 9) * 2 * Math.PI - Math.PI / 2;
    volume(pen, oval(Math.cos(angle) * 50.5, Math.sin(angle) * 50.5, 3.6, 3.6), '#fff6d8', { lineWidth: 1.2 });
  }
});

/** A star of the sea stands on the hub while the wheel turns. */
const star = art(-46, -46, 92, 92, (pen) => {
  const points = Array.from({ length: 10 }, (_, i) => {
    const angle = (i / 10) * 2 * Math.PI - Math.PI / 2;
    // Even points are tips and odd ones notches, giving five arms. The angle starts a quarter turn
    // back, so the first tip points up.
    const far = i % 2 ? 17 : 38;
    return [Math.cos(angle) * far, Math.sin(angle) * far] as const;
  });
  volume(pen, points, '#ffd24a', { gloss: 0.9, lineWidth: 2.6 });
  glint(pen, -7, -15, 8);
});

const pointer = art(-26, -30, 52, 78, (pen) => {
  volume(pen, trace('-22,-16 -12,-26 0,-28 12,-26 22,-16 15,6 0,42 -15,6'), '#ffbe2b', { gloss: 0.9 });
  volume(pen, trace('-12,-12 0,-18 12,-12 8,4 0,24 -8,4'), '#ff2f3f', { gloss: 1, lineWidth: 2, line: '#6a0410' });
  glint(pen, -4, -9, 6);
});

/** Frames the field that has won, and leaves its number readable. */
const winner = art(-70, -RIM.inner - 4, 140, RIM.inner + 4, (pen) => {
  const path = () => {
    pen.beginPath();
    pen.moveTo(0, 0);
    // Centred on straight up, from -110 to -70 degrees, because the winning field comes to rest
    // there.
    pen.arc(0, 0, RIM.inner - 2, -Math.PI / 2 - HALF_FIELD, -Math.PI / 2 + HALF_FIELD);
    pen.closePath();
  };
  path();
  pen.fillStyle = radial(pen, 0, 0, RIM.inner, ['#ffe27a60', [0.5, '#ffe27a30'], '#ffe27a18']);
  pen.fill();
  // Cuts off the outer half of the strokes below, so widths of 26, 14 and 6 show as 13, 7 and 3
  // inside the edge and do not spill onto the neighbours.
  pen.clip();
  for (const [width, colour] of [
    [26, '#ffb52a50'],
    [14, '#ffd86a90'],
    [6, '#fffbe0'],
  ] as const) {
    path();
    pen.lineWidth = width;
    pen.strokeStyle = colour;
    pen.stroke();
  }
});

/** Runs once around the wheel while the fields change. */
const beam = art(-80, -RIM.inner - 4, 160, RIM.inner + 4, (pen) => {
  pen.beginPath();
  pen.moveTo(0, 0);
  // Lopsided on purpose of its motion: it turns clockwise with about 7 degrees ahead of its
  // joint's upward line and 26 behind, like a light with a tail.
  pen.arc(0, 0, RIM.inner, -Math.PI / 2 - 0.45, -Math.PI / 2 + 0.12);
  pen.closePath();
  pen.fillStyle = radial(pen, 0, 0, RIM.inner, ['#ffffff00', [0.4, '#bff4ff70'], '#ffffffc0']);
  pen.fill();
});

// ── The wheel's clips ────────────────────────────────────────────────────────────────────────────────────────────

const frames = (ms: number) => Math.round((ms / 1000) * RATE);
/**
 * Hides a part by shrinking and fading it together. The scale stays just above zero, so the part's
 * transform can still be inverted.
 */
const gone: Motion = () => ({ scaleX: 0.001, scaleY: 0.001, alpha: 0 });
/** The button has done its work: the star stands in its place. */
const turning = { Press_BTN: gone, Star: () => ({}) } satisfies Record<string, Motion>;

/** Nudged by every field that passes, ever more slowly. */
const rattle: Motion = (share) => {
  // Counts the nudges so far on a cubic that slows down: half the clip brings 40 * (1 - 0.125) =
  // 35 of the 40. Negative halves of the sine are dropped below, so the pointer is pushed to one
  // side and falls back, and the swing shrinks towards the end.
  const passed = 40 * (1 - (1 - Math.min(1, share)) ** 3);
  return { turn: -16 * Math.max(0, Math.sin(passed * 2 * Math.PI)) * (1 - share) ** 0.3 };
};

/**
 * Swings alpha between 1 and 0.1, starting at full light. A whole number of times also ends at
 * full light; the upgrades pass their length over 500, which gives a blink each half second
 * instead.
 */
const blink =
  (times: number): Motion =>
  (share) => ({ show: 'Winner', alpha: 0.55 + 0.45 * Math.cos(share * times * 2 * Math.PI) });

/** The upgrade's text springs up, and bursts over the fields when they begin to change. */
function levelUp(text: 'Add_FNT' | 'Xer_FNT', lengthMs: number, changeMs: number, force: number) {
  // Turns milliseconds into a share of this clip, so the beats keep their real time in clips of
  // different length: 1250 of 2400 is about 0.52.
  const at = (ms: number) => ms / lengthMs;
  const burst = at(changeMs);
  const sweep: Motion = (share) => {
    // Time since the fields began to change, negative before. The beam appears 60 ms early and
    // waits at the top, then turns once in 900 ms, being at 180 degrees after 450, and vanishes at
    // 960.
    const ms = share * lengthMs - changeMs;
    const seen = ms > -60 && ms < 960;
    return { show: seen ? 'Beam' : '', turn: (Math.max(0, ms) / 900) * 360, alpha: seen ? 1 : 0 };
  };
  // Resting size of the text; at the burst it reaches 1.9 times this. The moments in the lists
  // below stay in rising order only while changeMs is above 630 and lengthMs above changeMs + 600,
  // so check both when retiming an upgrade.
  const size = 1.25 * force;
  return {
    frames: frames(lengthMs),
    moves: {
      ...turning,
      Star: gone,
      [text]: keys(
        [0, { scaleX: 0.01, scaleY: 0.01 }],
        [at(230), { scaleX: size * 1.5, scaleY: size * 1.5 }],
        [at(380), { scaleX: size * 0.92, scaleY: size * 0.92 }],
        [at(470), { scaleX: size, scaleY: size }],
        [burst - at(160), { scaleX: size * 1.08, scaleY: size * 1.08 }],
        [burst, { scaleX: size * 1.9, scaleY: size * 1.9, alpha: 0 }],
        [1, { scaleX: 0.01, scaleY: 0.01, alpha: 0 }],
      ),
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

/**
 * Nearly all parts hang from Body, so one motion on it carries the whole wheel in. The button's
 * area has no parent and keeps its size and place meanwhile, and parts meant to stay hidden in a
 * clip have to be sent away in that clip's moves.
 */
const wheel = (): Rig => {
  // Unwinds while growing, overshoots to 1.1 and 10 degrees at 0.62, swings slightly back and
  // settles in the resting pose.
  const spring = keys(
    [0, { scaleX: 0.02, scaleY: 0.02, turn: -200, alpha: 0 }],
    [0.12, { scaleX: 0.2, scaleY: 0.2, turn: -170 }],
    [0.62, { scaleX: 1.1, scaleY: 1.1, turn: 10 }],
    [0.82, { scaleX: 0.97, scaleY: 0.97, turn: -2 }],
    [1, {}],
  );
  // Fills in the parent, and the parameter's type forbids passing another name or parent.
  const hanging = (name: string, part: Omit<Part, 'name' | 'parent'> = {}): Part => ({ name, parent: 'Body', ...part });
  return {
    name: 'Wheel',
    frameRate: RATE,
    parts: [
      { name: 'Body', bare: true },
      hanging('Shade', {
        scale: 4,
        art: art(-58, -58, 116, 116, (pen) => {
          disc(pen, 57);
          // Stays dark up to 0.86 of 57 and then fades out. At the part's scale of 4 that is about
          // 196 to 228, so the soft edge shows around the rim.
          pen.fillStyle = radial(pen, 0, 2, 57, ['#000a1ed0', [0.86, '#000a1ed0'], '#000a1e00']);
          pen.fill();
        }),
      }),
      hanging('Wheel_Board'),
      hanging('Winner', { add: true, hidden: true, art: winner }),
      hanging('Beam', { add: true, hidden: true, art: beam }),
      hanging('Wheel', { art: Object.fromEntries(RIMS.map((look, i) => [`Rim_${i}`, rim(look)])) }),
      hanging('Hub', { art: hub }),
      hanging('Star', { art: star }),
      hanging('Press_BTN', { rig: 'Press_BTN' }),
      hanging('Pointer', { at: [0, -RIM.outer + 4], art: pointer }),
      hanging('Flash', { add: true, scale: 2, art: halo(60, '#fff0a0', 1) }),
      hanging('Sparks', { add: true, scale: 1.5, art: sparkles(110, '#ffe27a', 22) }),
      hanging('Add_FNT', { at: [0, -40] }),
      hanging('Xer_FNT', { at: [0, -40] }),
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
const press = (): Rig => ({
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

// ── The scene ────────────────────────────────────────────────────────────────────────────────────────────────────

/** Light, title and lamps around the wheel, and the prize that covers it in the end. */
const scene = (): Rig => {
  const turns = spin(0.25);
  // Splits the clip by rounding into eighths, lighting one set on even numbers and the other on
  // odd. Share 0 gives 0 and share 1 gives 8, both even, so the loop closes without a jump; in 120
  // frames the sets change places every 15.
  const chase =
    (late: number): Motion =>
    (share) => ({ alpha: Math.round(share * 8) % 2 === late ? 1 : 0.08 });
  // Spread into the opening and closing clips, so that the lamps flash just in the loop.
  const quiet = { Lamps_A: gone, Lamps_B: gone } satisfies Record<string, Motion>;
  // Moves the joint that carries wheel and lamps, which makes them shrink as one. It holds near
  // 0.8 from 0.2 to 0.9, roughly while the prize is fully visible, from 0.18 to 0.92.
  const sinks = keys(
    [0, {}],
    [0.1, { scaleX: 1.06, scaleY: 1.06 }],
    [0.2, { scaleX: 0.82, scaleY: 0.82 }],
    [0.9, { scaleX: 0.8, scaleY: 0.8 }],
    [1, { scaleX: 0.6, scaleY: 0.6, alpha: 0 }],
  );
  return {
    name: 'TST',
    frameRate: RATE,
    parts: [
      { name: 'Rays', at: [0, 34], scale: 4.4, add: true, art: rays(110, '#ffcf4a') },
      { name: 'Hang', bare: true, at: [0, 34] },
      { name: 'Wheel', parent: 'Hang', rig: 'Wheel' },
      { name: 'Lamps_A', parent: 'Hang', add: true, scale: 3, art: lamps(0) },
      { name: 'Lamps_B', parent: 'Hang', add: true, scale: 3, art: lamps(1) },
      { name: 'TST_LOGO', at: [0, -222], scale: 0.5 },
      { name: 'CreditEnd', rig: 'CreditEnd' },
    ],
    clips: {
      Start: {
        frames: frames(700),
        moves: {
          ...quiet,
          CreditEnd: gone,
          Rays: both(
            turns,
            keys([0, { scaleX: 0.05, scaleY: 0.05, alpha: 0 }], [0.8, { scaleX: 1.1, scaleY: 1.1 }], [1, {}]),
          ),
          TST_LOGO: keys([0, { y: -130 }], [0.45, { y: -130 }], [0.8, { y: 8 }], [1, {}]),
        },
      },
      Loop: {
        frames: 120,
        moves: {
          CreditEnd: gone,
          Rays: turns,
          Lamps_A: chase(0),
          Lamps_B: chase(1),
          TST_LOGO: breathe(0.025, { times: 2 }),
        },
      },
      End: {
        frames: frames(3000),
        moves: {
          ...quiet,
          Hang: sinks,
          Wheel: keys([0, {}], [0.9, {}], [1, { alpha: 0 }]),
          Rays: both(
            turns,
            keys(
              [0, {}],
              [0.2, { scaleX: 1.3, scaleY: 1.3 }],
              [0.9, { scaleX: 1.3, scaleY: 1.3 }],
              [1, { scaleX: 0.4, scaleY: 0.4, alpha: 0 }],
            ),
          ),
          TST_LOGO: keys([0, {}], [0.1, { y: 10 }], [0.2, { y: -130 }], [1, { y: -130 }]),
          CreditEnd: keys([0, { alpha: 0 }], [0.12, { alpha: 0 }], [0.18, {}], [0.92, {}], [1, { alpha: 0 }]),
        },
      },
    },
  };
};

/** The armature of the credit board is shared with the total that the client shows alone. */
export const wheelScene = (board: Rig): Rig[] => [scene(), wheel(), press(), board];

export const wheelLogo = () =>
  twice(420, 92, (pen) => {
    // Mirrors the ornament by its points, at x = 38 and x = 382, so the two face each other across
    // the title. They are painted first and the title's shadow falls over them.
    for (const side of [-1, 1]) {
      apart(pen, () => {
        pen.translate(210 + side * 172, 48);
        volume(
          pen,
          trace('-26,4 -10,-16 12,-12 26,0 12,12 -10,16').map(([x, y]) => [side * x, y] as const),
          '#ffbe2b',
        );
      });
    }
    caption(pen, '财富转轮', 210, 46, {
      size: 66,
      ...CAPTIONS.gold,
      outlineWidth: 7,
      shadow: { colour: '#000a1ee0', blur: 10, y: 5 },
    });
  });

/** Fills a field that raises all the others. */
export const upgradeIcon = () =>
  twice(88, 82, (pen) => {
    glow(pen, 44, 40, 42, '#9aff6a', 0.8);
    // An arrow pointing up that ends at y = 52, leaving the lower part of the picture to the
    // caption.
    volume(pen, trace('44,3 80,40 60,40 60,52 28,52 28,40 8,40'), '#5fe03a', { hard: true, gloss: 0.9 });
    caption(pen, '升级', 44, 65, { size: 28, ...CAPTIONS.gold, outlineWidth: 4 });
  });

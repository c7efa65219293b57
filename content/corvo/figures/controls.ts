import { trace } from '../../creatures/curve';
import { stroke, volume } from '../../creatures/volume';
import { around, softRing } from '../../hosted/art/auras';
import { apart, button, caption, CAPTIONS, fade, glow, roundBox, type Colour, type Pen, type Skin } from '../../kit';
import { ICONS } from '../../interface/icons';
import { both, breathe, keys, spin, swing } from '../../rig/motion';
import { art, type Art, type Clip, type Motion, type Rig } from '../../rig/rig';
import { BRASS, cog, COPPER, DEEP, EMBER, HULL, IRON, LAMP, LIT, plate, porthole, rivet, SPARK, STEEL } from '../look';
import { clip, RATE, size, wearing } from './moves';

const press = keys([0, {}], [0.4, size(0.88)], [1, {}]);

/** A button with a light that turns around it while it is on. Its face is one of three pictures. */
function lamp(
  name: string,
  radius: number,
  light: Colour,
  face: (pen: Pen, state: 'on' | 'off' | 'dead') => void,
): Rig {
  const reach = radius * 1.24;
  const worn = (state: 'on' | 'off' | 'dead'): Art =>
    art(-reach, -reach, reach * 2, reach * 2, (pen) => face(pen, state));
  const dark: Motion = () => ({ alpha: 0 });
  const shown = (state: string, motion?: Motion, ring: Motion = dark): Clip['moves'] => ({
    Face: wearing(state, motion),
    Ring: ring,
    Glow: ring === dark ? dark : breathe(0.08, { times: 2 }),
  });
  return {
    name,
    frameRate: RATE,
    parts: [
      {
        name: 'Glow',
        add: true,
        art: art(-reach, -reach, reach * 2, reach * 2, (pen) => glow(pen, 0, 0, reach, light, 0.6)),
      },
      { name: 'Face', art: { off: worn('off'), on: worn('on'), dead: worn('dead') } },
      {
        name: 'Ring',
        add: true,
        art: art(-reach, -reach, reach * 2, reach * 2, (pen) => {
          softRing(pen, radius, radius * 0.12, light, 0.7);
          around(pen, 4, radius, () => glow(pen, 0, 0, radius * 0.26, light));
        }),
      },
    ],
    clips: {
      close: clip(1, shown('off')),
      running: clip(1.6, shown('on', breathe(0.02, { times: 2 }), spin(1))),
      press: clip(0.3, shown('on', press, spin(0.25))),
      disable: clip(1, shown('dead')),
    },
  };
}

type Face = Parameters<typeof lamp>[3];

/** A cog around a porthole with a sign in it, and a word below. */
const mode =
  (word: string, icon: 'auto' | 'lock'): Face =>
  (pen, state) => {
    if (state === 'dead') pen.globalAlpha = 0.7;
    cog(pen, 0, 0, 44, 16, state === 'on' ? BRASS : state === 'dead' ? '#4a5560' : IRON);
    porthole(
      pen,
      0,
      0,
      34,
      state === 'on' ? (inner) => glow(inner, 0, 0, 34, LAMP, 0.9) : undefined,
      state === 'dead' ? STEEL : BRASS,
    );
    apart(pen, () => {
      pen.translate(0, -3);
      pen.scale(0.86, 0.86);
      ICONS[icon](pen);
    });
    caption(pen, word, 0, 24, { size: 17, ...(state === 'on' ? CAPTIONS.gold : CAPTIONS.white), outlineWidth: 3 });
  };

export const auto = (): Rig => lamp('auto', 46, LAMP, mode('自动', 'auto'));
export const lock = (): Rig => lamp('lock', 46, '#ff6a3a', mode('锁定', 'lock'));

/** An extra bet: how many times the stake, over a slot for the amount. */
const extraFace =
  (times: string, skin: Skin): Face =>
  (pen, state) => {
    if (state === 'dead') pen.globalAlpha = 0.6;
    plate(pen, { x: -39, y: -40, w: 78, h: 80 }, { skin: state === 'on' ? LIT : skin, radius: 18, rim: 4, bolts: 2.6 });
    const style = {
      size: 33,
      weight: 900,
      fill: ['#ffffff', '#ffe28a', '#ff9a2a'],
      outline: '#3a0e02',
      outlineWidth: 4,
    } as const;
    caption(pen, `×${times}`, 0, -12, { ...style, maxWidth: 66 });
    roundBox(pen, { x: -34, y: 16, w: 68, h: 21 }, 8);
    pen.fillStyle = '#020b12d8';
    pen.fill();
    pen.lineWidth = 1.4;
    pen.strokeStyle = fade(BRASS, 0.8);
    pen.stroke();
  };

export const extra1 = (): Rig => lamp('extra_bet_1', 44, LAMP, extraFace('1.5', HULL));
export const extra2 = (): Rig =>
  lamp('extra_bet_2', 44, EMBER, extraFace('3', { ...HULL, top: '#7a5432', bottom: '#2a160c' }));
export const extra3 = (): Rig =>
  lamp('extra_bet_3', 44, '#ff3a5a', extraFace('6', { ...HULL, top: '#8a3434', bottom: '#2c0a10' }));

const BOLT = trace('5,-25 -14,4 -3,4 -8,25 14,-6 3,-6 9,-25');

/** Fills with lightning while the player plays. */
export const meter = (): Rig =>
  lamp('meter', 33, SPARK, (pen, state) => {
    cog(pen, 0, 0, 34, 12, state === 'on' ? BRASS : IRON);
    porthole(pen, 0, 0, 28, state === 'on' ? (inner) => glow(inner, 0, 0, 28, SPARK) : undefined, COPPER);
    apart(pen, () => {
      pen.scale(0.72, 0.72);
      pen.globalAlpha = state === 'dead' ? 0.35 : 1;
      volume(pen, BOLT, state === 'on' ? '#eaffff' : state === 'off' ? SPARK : STEEL, {
        hard: true,
        gloss: 1,
        lineWidth: 4,
        line: '#04202e',
      });
    });
  });

/** A switch of the menu: lit while it is on, struck through while it is off. */
const toggle = (name: string, sign: (pen: Pen) => void) => (): Rig => {
  const face = (on: boolean): Art =>
    art(-33, -33, 66, 66, (pen) => {
      button(pen, { x: -31, y: -31, w: 62, h: 62 }, { skin: on ? LIT : HULL, radius: 31 });
      apart(pen, () => {
        pen.scale(0.78, 0.78);
        if (!on) pen.globalAlpha = 0.6;
        sign(pen);
      });
      if (on) return;
      for (const [width, colour] of [
        [9, '#1a0402'],
        [5, '#ff5a3a'],
      ] as const)
        stroke(pen, trace('-19,-19 19,19'), width, colour);
    });
  return {
    name,
    frameRate: RATE,
    parts: [{ name: 'Face', art: { on: face(true), off: face(false) } }],
    clips: {
      running: clip(1, { Face: wearing('on') }),
      close: clip(1, { Face: wearing('off') }),
      press: clip(0.25, { Face: press }),
    },
  };
};

export const menuSound = toggle('menu_sound', (pen) => ICONS.sound(pen));
export const menuEffects = toggle('menu_effects', (pen) => {
  around(pen, 8, 15, (i) =>
    volume(pen, trace('-3,4 0,-10 3,4'), i % 2 ? '#ffffff' : '#ffe08a', {
      hard: true,
      lineWidth: 2.6,
      line: '#0b1e3c',
    }),
  );
  rivet(pen, 0, 0, 8, LAMP);
});

/** Where a player's money stands. Readers write the amount a little to the right of the middle. */
export function credit(): Rig {
  const coin = art(-22, -22, 44, 44, (pen) => {
    cog(pen, 0, 0, 20, 14, BRASS);
    volume(
      pen,
      Array.from(
        { length: 12 },
        (_, i) => [Math.cos((i / 6) * Math.PI) * 13, Math.sin((i / 6) * Math.PI) * 13] as const,
      ),
      LAMP,
      { gloss: 1, lineWidth: 2 },
    );
    stroke(pen, trace('0,-7 0,7'), 2.6, '#8a4a0a');
    stroke(pen, trace('-6,1 -4,6 0,8 4,6 6,1'), 2.6, '#8a4a0a');
    stroke(pen, trace('-4,-4 4,-4'), 2.4, '#8a4a0a');
  });
  return {
    name: 'credit',
    frameRate: RATE,
    parts: [
      {
        name: 'Plate',
        art: art(-90, -22, 180, 46, (pen) => {
          plate(pen, { x: -84, y: -18, w: 170, h: 38 }, { skin: DEEP, radius: 19, rim: 3, bolts: 0 });
          roundBox(pen, { x: -58, y: -10, w: 138, h: 24 }, 11);
          pen.fillStyle = '#01080ed0';
          pen.fill();
        }),
      },
      {
        name: 'Light',
        add: true,
        art: art(-100, -34, 200, 70, (pen) => {
          pen.scale(1, 0.34);
          glow(pen, 0, 0, 98, LAMP);
        }),
      },
      { name: 'Coin', at: [-72, 1], art: coin },
    ],
    clips: {
      normal: clip(1, { Light: () => ({ alpha: 0 }) }),
      play: clip(0.5, {
        Light: keys([0, { alpha: 0 }], [0.25, {}], [1, { alpha: 0 }]),
        Coin: keys([0, {}], [0.25, size(1.35, { turn: 40 })], [0.6, size(0.95, { turn: 100 })], [1, { turn: 120 }]),
      }),
    },
  };
}

/** The sight: a heavy one on what is locked, a light one where automatic fire aims. */
export function aim(): Rig {
  const ring = (radius: number, colour: Colour, marks: number): Art =>
    art(-radius - 14, -radius - 14, radius * 2 + 28, radius * 2 + 28, (pen) => {
      for (const [width, tone] of [
        [7, '#1a0804c0'],
        [3.6, colour],
      ] as const) {
        for (let i = 0; i < marks; i++) {
          pen.beginPath();
          pen.arc(0, 0, radius, ((i + 0.14) / marks) * 2 * Math.PI, ((i + 0.86) / marks) * 2 * Math.PI);
          pen.lineWidth = width;
          pen.strokeStyle = tone;
          pen.stroke();
        }
      }
      around(pen, marks, radius, () =>
        volume(pen, trace('-6,-9 6,-9 0,11'), colour, { hard: true, lineWidth: 2.4, gloss: 0.9 }),
      );
    });
  const names = ['Target0', 'Target1'];
  const moved = (name: string, seconds: number) =>
    clip(seconds, {
      Outer: wearing(name, both(spin(0.5), breathe(0.07, { times: 2 }))),
      Inner: wearing(name, spin(-0.5)),
    });
  return {
    name: 'target',
    frameRate: RATE,
    parts: [
      { name: 'Outer', art: { Target0: ring(46, '#ff5a2a', 4), Target1: ring(30, LAMP, 4) } },
      { name: 'Inner', art: { Target0: ring(24, LAMP, 3), Target1: ring(12, '#ffffff', 2) } },
    ],
    clips: { Target0: moved(names[0]!, 1.8), Target1: moved(names[1]!, 2.4) },
  };
}

const pointer = art(-26, -60, 52, 64, (pen) =>
  volume(pen, trace('-9,-56 9,-56 9,-26 22,-26 0,0 -22,-26 -9,-26'), LIT.top, {
    hard: true,
    gloss: 1,
    lineWidth: 4,
    line: '#4a1802',
  }),
);

const note = (text: string, w: number): Art =>
  art(-w / 2 - 4, -20, w + 8, 40, (pen) => {
    plate(pen, { x: -w / 2, y: -17, w, h: 34 }, { skin: DEEP, radius: 16, rim: 2.5, bolts: 0 });
    caption(pen, text, 0, 0, { size: 17, ...CAPTIONS.white, maxWidth: w - 18 });
  });

/**
 * What the arrows point at: bone, its place on the plane seen from the middle, the arrow's turn, and the note with its width.
 * The two in the middle leave the sides to the player's own note, which comes as low as they do on some screens.
 */
const HINTS = [
  ['guide001', 'text004', [-432, 0], 90, [-250, 0], '菜单：帮助、声音、离开', 252],
  ['guide', 'text002', [-60, 178], 0, [-62, 78], '自动开炮', 96],
  ['guide - copy', 'text003', [53, 178], 0, [62, 78], '锁定一条鱼', 114],
  ['guide003', 'text005', [433, 0], -90, [252, 0], '额外押注：更高的奖励', 252],
] as const;

/**
 * A player at the left table's end, and one at the right. The page moves these parts as far as the cannon stands from
 * (-195, 206) or (195, 206), which is 165 outwards: so they come to lie over the player's bet.
 */
const SEATS = [
  ['arrow', 'text001', [-30, 206], [-60, 126]],
  ['arrow - copy', 'text001 - copy', [30, 206], [60, 126]],
] as const;

/** How far down these move for a player at the upper edge. The board in the middle makes room for the note. */
const FOR_THE_TOP = { arrow: -428, note: -268, middle: 35 };

/** How to play, over the whole plane. The clip names the player's seat: the app, which turns the pond, plays the first two. */
export function guide(): Rig {
  const bob = (share: number) => 9 * Math.abs(Math.sin(share * 4 * Math.PI));
  const nod: Motion = (share) => ({ y: -bob(share) });
  const hidden: Motion = () => ({ alpha: 0 });
  const own = '点 － ＋ 调整你的炮倍';
  const moves = (seat: number): Clip['moves'] => {
    const [arrow, text] = SEATS[seat % 2]!;
    const [otherArrow, otherText] = SEATS[1 - (seat % 2)]!;
    const isTop = seat > 1;
    return {
      [arrow]: isTop ? (share) => ({ y: FOR_THE_TOP.arrow + bob(share), turn: 180 }) : nod,
      ...(isTop && { [text]: () => ({ y: FOR_THE_TOP.note }), middle: () => ({ y: FOR_THE_TOP.middle }) }),
      [otherArrow]: hidden,
      [otherText]: hidden,
    };
  };
  const nods = Object.fromEntries(HINTS.map(([bone, , , turn]) => [bone, turn ? swing(4, { times: 2 }) : nod]));
  return {
    name: 'rule',
    frameRate: RATE,
    parts: [
      {
        name: 'middle',
        at: [0, -110],
        art: art(-230, -48, 460, 96, (pen) => {
          plate(pen, { x: -226, y: -44, w: 452, h: 88 }, { skin: HULL, radius: 18, rim: 4 });
          caption(pen, '点按鱼场开炮，按住连续开炮', 0, -15, { size: 23, ...CAPTIONS.gold });
          caption(pen, '捕获风暴水雷或充满闪电，可用特殊武器', 0, 18, { size: 18, ...CAPTIONS.white, maxWidth: 420 });
        }),
      },
      ...HINTS.flatMap(([bone, text, at, turn, noteAt, words, width]) => [
        { name: bone, at, turn, art: pointer },
        { name: text, at: noteAt, art: note(words, width) },
      ]),
      ...SEATS.flatMap(([arrow, text, at, noteAt]) => [
        { name: arrow, at, art: pointer },
        { name: text, at: noteAt, art: note(own, 196) },
      ]),
    ],
    clips: Object.fromEntries([0, 1, 2, 3].map((seat) => [`rule_00${seat + 1}`, clip(2, { ...nods, ...moves(seat) })])),
  };
}

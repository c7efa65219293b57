/*
 * Draws the lobby: the ship's hold with its window on the sea, the cards for the tiers, a hand
 * that shows how to swipe, and the plate behind the player's details. Each exported function
 * paints its pictures and returns them as a rig with looping clips. The cards are the one figure
 * that depends on outside settings: their number and names follow the tiers, and the field for the
 * stakes follows the lobby scene's layout.
 */
import { TIERS } from '../../../v2/config/tiers';
import { corvoCardClip } from '../../../v2/src/mirror-corvo/art';
import { trace } from '../../creatures/curve';
import { glint, volume } from '../../creatures/volume';
import {
  apart,
  caption,
  CAPTIONS,
  fade,
  glow,
  linear,
  picture,
  radial,
  roundBox,
  type Canvas,
  type Colour,
  type Pen,
} from '../../kit';
import { both, breathe, drift, keys, swing } from '../../rig/motion';
import { art, type Part, type Rig } from '../../rig/rig';
import { rays } from '../../specials/light';
import { STAKES } from '../lobby-scene';
import { anchorSign, BRASS, chain, DEEP, EMBER, HULL, IRON, LAMP, plate, porthole, rivet, SPARK, STEEL } from '../look';
import { SEAS } from '../pictures/seas';
import { portrait } from './portrait';
import { clip, each, RATE, size, wearing } from './moves';

const [W, H] = [960, 540];

/** The hold of the expedition's ship, with the sea behind a long window. */
export function backdrop(): Rig {
  // The canvas is 1.34 times the scene's size and the pen is scaled to match, so everything below
  // is measured in 960 by 540. The same 1.34 is given as the picture's detail and must change with
  // it.
  const sea = (): Canvas =>
    picture(W * 1.34, H * 1.34, (pen) => {
      pen.scale(1.34, 1.34);
      // Blurring thins an image out at its borders, so the sea is drawn 24 and 14 beyond the
      // canvas. The filter must be reset before the beams and rivets, or they would be blurred as
      // well.
      pen.filter = 'blur(1.5px)';
      pen.drawImage(SEAS[1]!(), -24, -14, W + 48, H + 28);
      pen.filter = 'none';
      pen.fillStyle = radial(pen, W / 2, H * 0.45, 560, ['#04142030', [0.6, '#04142080'], '#020810e0']);
      pen.fillRect(0, 0, W, H);
      for (const [y, h] of [
        [0, 34],
        [H - 62, 62],
      ] as const) {
        pen.fillStyle = linear(pen, 0, y, 0, y + h, ['#3a5260', '#14222c']);
        pen.fillRect(0, y, W, h);
        // The bright lip sits on the edge that faces the window. The top beam starts at y 0, so
        // its lip goes to its lower edge at 29; the bottom beam has it at its own top, 478.
        pen.fillStyle = linear(pen, 0, y ? y : y + h - 5, 0, (y ? y : y + h - 5) + 5, ['#ffe6a8', '#a8661a']);
        pen.fillRect(0, y ? y : y + h - 5, W, 5);
        for (let x = 20; x < W; x += 46) rivet(pen, x, y + h / 2 + (y ? 4 : -3), 3.4);
      }
      for (const x of [0, W - 30]) {
        pen.fillStyle = linear(pen, x, 0, x + 30, 0, ['#14222c', '#4a6472', '#14222c']);
        // The posts run from 34 to 478, exactly between the two beams.
        pen.fillRect(x, 34, 30, H - 96);
        for (let y = 60; y < H - 70; y += 52) rivet(pen, x + 15, y, 3.4);
      }
    });
  // The chain starts at 0,0 and the lamp hangs below it, so a turn about that point swings it like
  // a pendulum.
  const lamp = art(-60, -10, 120, 170, (pen) => {
    chain(
      pen,
      Array.from({ length: 8 }, (_, i) => [0, i * 8] as const),
      5,
      IRON,
    );
    glow(pen, 0, 92, 58, LAMP, 0.9);
    volume(pen, trace('-16,70 16,70 20,78 -20,78'), BRASS, { hard: true });
    porthole(pen, 0, 94, 18, (inner) => glow(inner, 0, 0, 20, LAMP));
    volume(pen, trace('-18,110 18,110 12,118 -12,118'), BRASS, { hard: true });
  });
  return {
    name: 'hell',
    frameRate: RATE,
    parts: [
      { name: 'Sea', art: { image: sea(), detail: 1.34, x: -W / 2, y: -H / 2, w: W, h: H } },
      { name: 'Rays', at: [0, -40], scale: 2.6, add: true, art: rays(90, '#3f6a90', 12, 0.1) },
      ...[-400, 400].map((x, i): Part => ({ name: `Lamp${i}`, at: [x, -H / 2 + 30], art: lamp })),
    ],
    clips: {
      idle: clip(8, {
        Rays: (share) => ({ turn: share * 30 }),
        Lamp0: swing(5, { times: 2 }),
        Lamp1: swing(-5, { times: 2, late: 0.1 }),
      }),
    },
  };
}

/**
 * Picked by the tier's position, as are LIGHTS and the list of seas in cardFace. A further tier
 * needs an entry in all three.
 */
const STARS = [4, 16, 105];
const LIGHTS: readonly Colour[] = [LAMP, SPARK, EMBER];
/** Where a card's window lies, and how large it is. */
const VIEW = { x: -96, y: -118, w: 192, h: 172 };

function cardFace(pen: Pen, tier: number): void {
  plate(
    pen,
    { x: -115, y: -165, w: 230, h: 330 },
    {
      skin: tier === 2 ? { ...HULL, top: '#7a3a30', bottom: '#240c0c' } : tier === 1 ? DEEP : HULL,
      radius: 26,
      rim: 8,
      bolts: 5,
    },
  );
  apart(pen, () => {
    roundBox(pen, VIEW, 18);
    pen.clip();
    // Tiers 0, 1 and 2 take seas 0, 2 and 3; sea 1 is the one behind the hold's window.
    const sea = SEAS[[0, 2, 3][tier]!]!();
    // The cut of 800 by 717 has nearly the same proportions as the window of 192 by 172, so the
    // sea isn't visibly squeezed.
    pen.drawImage(sea, 560, 160, 800, 717, VIEW.x, VIEW.y, VIEW.w, VIEW.h);
    glow(pen, 0, VIEW.y + VIEW.h / 2, 100, LIGHTS[tier]!, 0.5);
  });
  // The frame is stroked outside the clipped section. Within it, the outer half of the line, 3 of
  // its 6, would be cut away.
  roundBox(pen, VIEW, 18);
  pen.lineWidth = 6;
  pen.strokeStyle = linear(pen, 0, VIEW.y, 0, VIEW.y + VIEW.h, ['#ffe9b8', BRASS, '#7a4812']);
  pen.stroke();
  caption(pen, TIERS[tier]!.name, 0, -138, { size: 27, ...CAPTIONS.gold });
  // The height comes from the lobby scene with its sign turned. The field is 42 high around that
  // line and stays empty here; its caption sits 34 above the line, clear of the field's top edge.
  const [, stakes] = STAKES.at;
  roundBox(pen, { x: -98, y: -stakes - 21, w: 196, h: 42 }, 18);
  pen.fillStyle = '#020a10d0';
  pen.fill();
  pen.lineWidth = 2;
  pen.strokeStyle = fade(BRASS, 0.9);
  pen.stroke();
  caption(pen, '炮倍', 0, -stakes - 34, { size: 16, ...CAPTIONS.white });
}

/** One card for each tier: its waters, and who swims there. */
export function cards(): Rig {
  // One name selects a card's clip as well as its light, face and portrait, so all of them must be
  // keyed by this list.
  const names = TIERS.map((_, i) => corvoCardClip(i));
  return {
    name: 'hall_all',
    frameRate: RATE,
    parts: [
      {
        name: 'Light',
        add: true,
        art: each(names, (_, i) =>
          art(
            -190,
            -230,
            380,
            460,
            (pen) => {
              // Stretches the round glow into an oval that reaches 184 sideways and 230 up and
              // down, to suit a tall card.
              pen.scale(1, 1.25);
              glow(pen, 0, 0, 184, LIGHTS[i]!, 0.5);
            },
            1,
          ),
        ),
      },
      { name: 'Card', art: each(names, (_, i) => art(-120, -170, 240, 340, (pen) => cardFace(pen, i))) },
      { name: 'Star', at: [0, -34], art: each(names, (_, i) => portrait(STARS[i]!, [200, 130], 2)) },
      {
        name: 'Glint',
        at: [-92, -140],
        add: true,
        art: art(-26, -26, 52, 52, (pen) => glint(pen, 0, 0, 24, '#fff6d0')),
      },
    ],
    clips: each(names, (name) =>
      clip(3, {
        Light: wearing(name, breathe(0.05)),
        Card: wearing(name),
        Star: wearing(name, both(drift(7, 5), swing(3, { late: 0.2 }))),
        // Twinkles three times in a clip and has no size at either end, which hides the jump of
        // its turn from 90 degrees back to 0.
        Glint: (share) => size(Math.abs(Math.sin(share * 3 * Math.PI)), { turn: share * 90 }),
      }),
    ),
  };
}

/** Shows that the cards can be turned. */
export function hand(): Rig {
  // The hand appears at x 70, shrinks a little as if pressing, drags to -70, lets go and fades. It
  // is transparent at both ends, so its leap back to the right isn't seen when the clip repeats.
  // The trail is brightest at 0.5, in the middle of the drag.
  return {
    name: 'hand',
    frameRate: RATE,
    parts: [
      {
        name: 'Trail',
        at: [0, 116],
        add: true,
        art: art(-90, -18, 180, 36, (pen) => {
          // Flattens the glow of radius 88 to about 14 in height, which fits the low picture.
          pen.scale(1, 0.16);
          glow(pen, 0, 0, 88, '#ffffff', 0.7);
        }),
      },
      {
        name: 'Hand',
        at: [0, 128],
        art: art(-34, -36, 72, 84, (pen) => {
          volume(
            pen,
            trace('-6,-30 2,-32 6,-26 7,-4 20,-2 28,6 26,26 16,40 -6,40 -20,20 -24,8 -16,6 -8,14'),
            '#fff0dc',
            { line: '#2a140a', lineWidth: 4, gloss: 0.6 },
          );
          volume(pen, trace('-8,34 18,34 20,46 -10,46'), SPARK, { hard: true, lineWidth: 3, line: '#0a2430' });
        }),
      },
    ],
    clips: {
      idle: clip(2.2, {
        Hand: keys(
          [0, { x: 70, alpha: 0 }],
          [0.15, { x: 70 }],
          [0.3, { x: 70, scaleX: 0.9, scaleY: 0.9 }],
          [0.65, { x: -70, scaleX: 0.9, scaleY: 0.9 }],
          [0.8, { x: -70 }],
          [1, { x: -70, alpha: 0 }],
        ),
        Trail: keys([0, { alpha: 0 }], [0.3, { alpha: 0 }], [0.5, {}], [0.75, { alpha: 0 }], [1, { alpha: 0 }]),
      }),
    },
  };
}

/** Behind the player's name and money, which readers write from its left edge on. */
export function player(): Rig {
  return {
    name: 'player_info',
    frameRate: RATE,
    parts: [
      {
        name: 'Plate',
        art: art(-134, -42, 284, 84, (pen) => {
          plate(pen, { x: -128, y: -36, w: 272, h: 72 }, { skin: DEEP, radius: 20, rim: 4, bolts: 0 });
          // The line fades out at x 90, just past the rectangle's end at 88, so it shows no hard
          // stop.
          pen.fillStyle = linear(pen, -112, 0, 90, 0, [fade(BRASS, 0.8), fade(BRASS, 0)]);
          pen.fillRect(-112, 0, 200, 1.6);
        }),
      },
      {
        name: 'Anchor',
        at: [114, 0],
        art: art(-32, -32, 64, 64, (pen) => {
          glow(pen, 0, 0, 30, LAMP, 0.5);
          anchorSign(pen, 0, 0, 52, STEEL);
        }),
      },
    ],
    clips: { idle: clip(3, { Anchor: swing(9) }) },
  };
}

/*
 * Describes the fish as data that `fish` turns into creatures. A body profile lists x, back and
 * belly from the nose near 0 to the root of the tail near 100; y is 0 along the middle and
 * negative above it, and fins, eye and mouth are placed in the same units. `marks` are painters
 * that receive the body's shape and can follow its outline, while `extra` gets only the pen and so
 * repeats places from the look by hand. Whoever reshapes a fish must move those numbers too.
 */
import { profile, trace } from '../../creatures/curve';
import type { FishLook } from '../../creatures/fish/fish-look';
import { all, along, bands, rear, spots } from '../../creatures/marks';
import { stroke, volume } from '../../creatures/volume';
import { BRASS, COPPER, EMBER, IRON, LAMP, rivet, SPARK, STEEL } from '../look';
import { goggle, hoops, lantern, nozzle, screw } from './fittings';

/**
 * Shared by the needle fish and the saw fish, so a change alters both. The upper and lower halves
 * mirror each other around y = 0, with the notch at x = 113.
 */
const forked = trace('108,-9 122,-21 117,-6 113,0 117,6 122,21 108,9');

/** Swimmers of the wrecks: fish that have grown into the iron, and iron that has learnt to swim. */
export const LOOKS = {
  /** A round rascal that lives in a rivet hole. */
  rivetFish: {
    body: profile('0,-1,3 6,-12,10 20,-27,22 40,-35,30 64,-28,24 86,-12,11 100,-8,8'),
    colours: {
      back: '#e06a10',
      flank: '#ffab2a',
      belly: '#fff0b8',
      fin: '#ff8a1e',
      finEdge: '#ffe08a',
      line: '#5a2200',
    },
    tail: trace('106,-11 119,-22 126,-8 122,0 126,8 119,22 106,11'),
    fins: [{ outline: trace('24,-28 34,-46 52,-47 70,-38 80,-16') }, { outline: trace('46,28 58,42 74,34 78,15') }],
    side: { at: [38, 7], outline: trace('0,-5 12,-5 22,3 17,12 6,9 0,4') },
    eye: { at: [17, -8], size: 8, iris: '#3b2410' },
    mouth: { line: trace('0,4 5,8 11,7') },
    marks: all(hoops([[52, 13]]), spots('#ffffff80', 9, 2, { low: 0.2, high: 0.5, from: 66 })),
    // Repeats the place and size of `eye`; the two must move together. With size 8 the ring lies
    // at radius 10.8 and leaves the eye itself open.
    extra: (pen) => goggle(pen, [17, -8], 8),
  },
  /** Its fins point where the compass does. */
  compassFish: {
    body: profile('0,1,4 8,-8,11 26,-34,32 46,-44,44 68,-34,34 88,-12,12 100,-7,7'),
    colours: {
      back: '#1c4f7c',
      flank: '#4fb7d8',
      belly: '#f4fbff',
      fin: '#2f7fb0',
      finEdge: '#ffe3a0',
      line: '#06243a',
    },
    tail: trace('106,-9 118,-24 124,-12 120,0 124,12 118,24 106,9'),
    fins: [
      { outline: trace('34,-38 52,-66 84,-92 86,-62 82,-34 78,-22') },
      { outline: trace('34,38 52,66 84,92 86,62 82,34 78,22') },
    ],
    side: { at: [40, 6], outline: trace('0,-4 13,-4 22,4 15,12 4,9 0,4'), colour: '#ffe3a0' },
    eye: { at: [18, -8], size: 6.4, iris: '#ffb43a' },
    mouth: { line: trace('0,3 5,5.6 9,4.6') },
    marks: all(
      bands('#0d2f4c', [
        [30, 9],
        [72, 8],
      ]),
      bands('#fff2cc', [[51, 12]], BRASS),
    ),
    // The red half points up and the steel half down, each 18 long and starting 3 away from the
    // middle. Both are centred on x = 51, the place of the pale band in `marks`.
    extra: (pen) => {
      volume(pen, trace('46,-3 51,-21 56,-3'), '#e03a2a', { hard: true, lineWidth: 1.2 });
      volume(pen, trace('46,3 51,21 56,3'), STEEL, { hard: true, lineWidth: 1.2 });
      // Painted last, as the pin of the needle: it bridges the gap between the two halves.
      rivet(pen, 51, 0, 4);
    },
  },
  /** Thin as a needle for mending sails. */
  needleFish: {
    body: profile('-14,0,1.6 0,-2,3 12,-8,8 34,-14,13 62,-12,11 86,-5.5,5.5 100,-4,4'),
    colours: {
      back: '#0f7f86',
      flank: '#7fe3d4',
      belly: '#f4fffb',
      fin: '#2aa79f',
      finEdge: '#d6fff2',
      line: '#023a3e',
    },
    tail: forked,
    fins: [{ outline: trace('40,-13 50,-28 64,-20 74,-9') }, { outline: trace('52,12 62,24 74,16 80,7') }],
    side: { at: [32, 4], outline: trace('0,-3 10,-2 18,4 12,9 4,7 0,3') },
    eye: { at: [11, -2.4], size: 4.4, iris: '#ffd24a' },
    mouth: { line: trace('-14,1 -4,2.4 4,2.6') },
    gill: 22,
    marks: all(along('#ff5f3aa0', 0.42, 3, 14), hoops([[70, 7]], COPPER)),
  },
  /** Carries the lamp of a ship that no longer needs it. */
  lampFish: {
    body: profile('0,-4,10 7,-16,22 24,-28,30 46,-30,27 68,-21,18 88,-9,8 100,-6,6'),
    colours: {
      back: '#4b2f78',
      flank: '#8a5fd0',
      belly: '#ffd9f2',
      fin: '#a56ae0',
      finEdge: '#ffcf8a',
      line: '#1c0a3a',
    },
    tail: trace('106,-10 120,-21 126,-9 121,0 126,9 120,21 106,10'),
    fins: [{ outline: trace('44,-29 56,-43 74,-34 82,-14') }, { outline: trace('50,26 62,38 76,28 82,12') }],
    side: { at: [44, 8], outline: trace('0,-5 13,-5 23,4 16,13 5,9 0,4') },
    eye: { at: [21, -7], size: 7, iris: LAMP },
    mouth: { line: trace('2,9 10,16 21,13'), teeth: 6 },
    marks: all(spots('#ffd9f280', 12, 2.4, { low: 0.1, high: 0.6, from: 36 }), hoops([[84, 8]])),
    // The pipe starts at 24,-28, which is exactly a point of the back in the profile, so the two
    // stay joined only while both agree. It ends at -6,-36, in front of the nose, and the lamp
    // hangs there; its glow of 6.4 * 3.4, about 22, spreads further still, hence the room asked
    // for on the left.
    extra: (pen) => lantern(pen, trace('24,-28 18,-46 2,-48 -6,-36'), 6.4, LAMP),
    room: { left: 26, top: 22 },
  },
  /** Has swallowed a naval mine, and minds it. */
  minePuffer: {
    body: profile('0,-2,6 6,-16,18 22,-37,36 46,-45,44 70,-36,36 90,-13,14 100,-8,9'),
    colours: {
      back: '#3c4650',
      flank: '#7d8f99',
      belly: '#e8dcc0',
      fin: '#d8502a',
      finEdge: '#ffb46a',
      line: '#10161c',
    },
    tail: trace('105,-9 116,-17 121,-7 118,0 121,7 116,17 105,9'),
    fins: [],
    side: { at: [46, 6], outline: trace('0,-6 12,-7 21,2 16,12 5,10 0,4'), colour: '#ff7a3a' },
    eye: { at: [20, -10], size: 8.4, iris: '#ff6a2a', angry: true },
    mouth: { line: trace('0,5 6,9 12,8') },
    marks: all(hoops([[64, 9]], '#4a5a64'), spots('#1a222a90', 12, 2.4, { low: 0.05, high: 0.5, from: 26 })),
    extra: (pen) => {
      // Eleven spikes around the body. The first six pass over the back, from -167 degrees above
      // the nose to about 1 degree at the tail; the other five follow below.
      for (let i = 0; i < 11; i++) {
        // One step is 0.187 of a half turn, about 34 degrees. From i = 6 on, 0.55 radians more are
        // added, which widens the gap between the sixth and seventh spike to about 65 degrees,
        // beneath the tail.
        const angle = (-0.93 + i * 0.187) * Math.PI + (i > 5 ? 0.55 : 0);
        // The tips lie on an ellipse around 46,0, the x where the profile is thickest, with radii
        // 46 and 45 that nearly match its back of -45 and belly of 44.
        const [x, y] = [46 + Math.cos(angle) * 46, Math.sin(angle) * 45];
        // The shaft starts 6 further in than its tip, so it looks rooted in the skin.
        stroke(
          pen,
          [
            [46 + Math.cos(angle) * 40, Math.sin(angle) * 39],
            [x, y],
          ],
          6,
          '#1c252c',
        );
        // The knob sits 3 beyond the tip and covers the end of the shaft. Every third one, i = 0,
        // 3, 6 and 9, is brass and the others are red.
        rivet(pen, x + Math.cos(angle) * 3, y + Math.sin(angle) * 3, 4.6, i % 3 ? '#c8402a' : BRASS);
      }
    },
    room: { left: 6, top: 12, bottom: 12 },
  },
  sawFish: {
    body: profile('0,0,3 8,-7,8 26,-16,15 50,-17,16 74,-11,10 90,-5.5,5.5 100,-4.5,4.5'),
    colours: {
      back: '#2b6a2c',
      flank: '#86c83e',
      belly: '#f6ffcf',
      fin: '#5aa02e',
      finEdge: '#e8ff9a',
      line: '#10300c',
    },
    tail: forked,
    fins: [
      { outline: trace('30,-16 38,-30 46,-22 54,-31 61,-21 69,-27 76,-10') },
      { outline: trace('58,14 66,25 76,17 82,8') },
    ],
    side: { at: [34, 4], outline: trace('0,-3 11,-3 20,4 14,10 5,7 0,3') },
    eye: { at: [15, -3.4], size: 4.8, iris: '#ff8a2a', angry: true },
    mouth: { line: trace('0,2.6 10,5 20,4'), teeth: 8 },
    gill: 27,
    marks: all(
      bands('#1f4f1c90', [
        [40, 5],
        [52, 5],
        [64, 5],
        [76, 4],
      ]),
      along('#ffffff60', 0.3, 2, 20),
    ),
  },
  /** Coiled like the ship's rope in which it hides. */
  ropeEel: {
    body: profile('0,-2,3 7,-9,9 20,-13,13 44,-14,13 70,-13,12 90,-9,8 104,-6,6 122,-3,3'),
    colours: {
      back: '#8a5a24',
      flank: '#e0b060',
      belly: '#fff0c8',
      fin: '#b87a34',
      finEdge: '#ffe2a0',
      line: '#3a1f08',
    },
    tail: trace('126,-4 140,-9 146,0 140,9 126,4'),
    fins: [{ outline: trace('24,-13 40,-25 70,-27 100,-22 122,-8') }, { outline: trace('60,12 80,22 104,18 120,6') }],
    side: { at: [26, 4], outline: trace('0,-4 9,-4 15,3 10,9 3,7 0,3') },
    eye: { at: [12, -3.6], size: 4.6, iris: '#3fd8c0' },
    mouth: { line: trace('0,3 8,6 17,4.6'), teeth: 5 },
    // Written out here because the twists of a rope must lean, and follow a body that grows
    // thinner toward the tail.
    marks: (pen, body) => {
      // Fourteen strokes, from x = 24 to 115. Each climbs from the belly at x - 4 to the back at x
      // + 7, a slant of 11 that is wider than the step of 7, so neighbours overlap in x and read
      // as wound strands. The 2 units added at both ends carry them past the outline.
      for (let x = 24; x < 120; x += 7)
        stroke(
          pen,
          [
            [x - 4, body.belly(x) + 2],
            [x + 1, 0],
            [x + 7, body.back(x) - 2],
          ],
          2,
          '#7a4a1a90',
        );
    },
    swim: { waves: 1.4 },
  },
  /** Wears the cap of a sunken stove. */
  helmetFish: {
    body: profile('0,-2,6 5,-14,14 18,-27,23 38,-32,27 62,-24,21 86,-10,9 100,-7,7'),
    colours: {
      back: '#a3152a',
      flank: '#f2484e',
      belly: '#ffe0c8',
      fin: '#d8303a',
      finEdge: '#ffc07a',
      line: '#3a040c',
    },
    tail: trace('106,-11 122,-24 118,-7 114,0 118,7 122,24 106,11'),
    fins: [{ outline: trace('40,-31 50,-44 64,-36 80,-12') }, { outline: trace('50,24 62,36 76,26 82,10') }],
    side: { at: [38, 6], outline: trace('0,-5 12,-5 22,4 16,11 5,9 0,4') },
    eye: { at: [16, -4], size: 6, iris: '#ffd24a', angry: true },
    mouth: { line: trace('0,6 6,9 12,7.6') },
    scales: 6.4,
    gill: 30,
    extra: (pen) => {
      // The cap follows the back and ends at y = -12 near x = 12, which keeps its rim above the
      // eye at 16,-4.
      volume(pen, trace('-2,-9 4,-20 18,-31 34,-36 42,-34 40,-20 28,-14 12,-12'), IRON, { gloss: 0.9, lineWidth: 2 });
      // Four rivets placed by hand just inside the rim; they don't follow if the outline of the
      // cap is changed.
      for (const [x, y] of trace('6,-14 16,-18 27,-21 37,-27')) rivet(pen, x, y, 1.9);
      // The foot of the crest uses two points of the cap's upper edge, 18,-31 and 34,-36, so it
      // stands on the iron without a gap.
      volume(pen, trace('18,-31 26,-46 34,-36'), COPPER, { hard: true, lineWidth: 2 });
    },
    room: { top: 8, left: 4 },
  },
  torpedoShark: {
    body: profile('0,-1,4 9,-9,10 28,-17,16 52,-19,16 76,-12,11 92,-6,6 100,-5,5'),
    colours: { back: '#37546a', flank: '#7f9fb2', belly: '#f0ece0', fin: '#45657c', line: '#0c1c28' },
    tail: trace('106,-5 118,-26 126,-30 120,-8 117,0 119,8 122,18 106,5'),
    fins: [
      { outline: trace('44,-18 54,-36 64,-38 66,-28 70,-14'), rays: false, colour: '#e05a2a' },
      { outline: trace('64,13 72,22 78,20 80,10'), rays: false },
    ],
    side: { at: [36, 8], outline: trace('0,-3 10,0 24,13 28,19 16,15 3,5'), rays: false },
    eye: { at: [17, -5], size: 3.6, iris: '#ff4a2a', angry: true },
    mouth: { line: trace('5,8 14,11 25,7.4'), teeth: 11 },
    gill: 33,
    marks: all(
      hoops([
        [46, 5],
        [74, 5],
      ]),
      along('#e05a2a', 0.5, 4, 50, 72),
    ),
    extra: (pen) => {
      // Size 9 at x = 102 reaches back to about 94, onto the end of the body at 100, and opens
      // near 105, just before the tail begins at 106.
      nozzle(pen, 102, 0, 9);
      // The same place and size as `eye`, with the ring in steel in place of the usual brass.
      goggle(pen, [17, -5], 3.6, STEEL);
    },
  },
  /** Half fish, half aeroplane: two engines, and a wing that the current lifts. */
  wingFish: {
    body: profile('0,-3,6 6,-12,14 22,-20,20 46,-21,19 72,-14,13 90,-8,8 100,-7,7'),
    colours: {
      back: '#a8322a',
      flank: '#e86a3a',
      belly: '#ffe9c0',
      fin: '#c8442a',
      finEdge: '#ffd08a',
      line: '#3a0c08',
    },
    tail: trace('104,-6 112,-26 122,-28 120,-8 118,0 120,7 116,14 104,6'),
    fins: [{ outline: trace('60,-18 70,-26 82,-10'), rays: false }],
    eye: { at: [18, -4], size: 6, iris: SPARK },
    mouth: { line: trace('0,6 7,10 15,8') },
    marks: all(
      hoops([
        [36, 6],
        [80, 6],
      ]),
      bands('#ffe9c0', [[60, 8]]),
    ),
    // This look has no `side` fin; the two wings painted here take its place.
    extra: (pen) => {
      goggle(pen, [18, -4], 6);
      // The upper wing comes first, then the spar along it, and the lower wing last, so that the
      // lower one covers the place where both meet the body.
      volume(pen, trace('30,-2 40,-12 74,-34 92,-38 88,-26 66,-2 44,6'), '#f0a050', { gloss: 0.8, lineWidth: 2 });
      stroke(pen, trace('42,0 62,-12 84,-32'), 1.6, '#7a2a12');
      volume(pen, trace('30,6 42,2 70,14 84,26 74,28 46,18'), '#d8803a', { gloss: 0.7, lineWidth: 2 });
      // Set 2 further back than on the torpedo shark: its mouth opens near x = 107 and overlaps
      // the root of the tail at 104.
      nozzle(pen, 104, 0, 9);
      // Size 20 is the size the screw was drawn for, so its blades reach 20 up and down from y =
      // 1, to -19 and 21. At x = -4 it turns in front of the nose, which is why the look asks for
      // room on the left.
      screw(pen, -4, 1, 20);
    },
    room: { left: 12, top: 18, bottom: 10 },
  },
  /** The shark that the harbour's cannons could not sink. */
  ironShark: {
    body: profile('0,-2,3 6,-9,8 18,-16,15 38,-21,19 60,-19,16 80,-10,9 93,-5,5 100,-4.4,4.4'),
    colours: { back: '#22343f', flank: '#5d7a88', belly: '#d8cdb4', fin: '#2f4653', line: '#060e14' },
    tail: trace('105,-4 116,-25 128,-35 122,-12 117,0 120,9 126,22 105,5'),
    fins: [
      { outline: trace('38,-20 48,-40 60,-47 60,-30 66,-16'), rays: false },
      { outline: trace('74,-11 80,-19 86,-17 86,-8'), rays: false },
      { outline: trace('66,13 73,22 80,20 80,9'), rays: false },
    ],
    side: { at: [33, 9], outline: trace('0,-3 12,0 29,15 37,26 21,21 3,6'), rays: false },
    eye: { at: [16, -5], size: 3.4, iris: '#ff3a1a', angry: true },
    mouth: { line: trace('4,5 13,10.6 24,9 29,5'), teeth: 15 },
    gill: 31,
    marks: all(
      hoops(
        [
          [44, 4],
          [56, 4],
          [68, 4],
        ],
        '#3d545f',
      ),
      rear('#0b1a2260', 70, 100),
      spots('#a8492a70', 14, 2.6, { low: 0.1, high: 0.7, from: 34 }),
    ),
    extra: (pen) => {
      // The plate runs along the back about 1 unit outside it: it passes 42,-22 where the profile
      // has its highest point at 38,-21.
      volume(pen, trace('2,-6 12,-13 30,-20 42,-22 40,-13 26,-9 10,-7'), IRON, { gloss: 0.9, lineWidth: 1.2 });
      for (const [x, y] of trace('11,-9.4 18,-12 26,-14 34,-16.6')) rivet(pen, x, y, 1);
      // Three brass spikes on the first back fin, shrinking toward the tail. The tip drops by 0.6
      // for each unit of x and the front foot by 0.3, so the spike at 49 goes from -31 to -44, 13
      // high, and the one at 59 from -28 to -38, only 10.
      for (const x of [49, 54, 59])
        volume(
          pen,
          [
            [x - 2, -31 + (x - 49) * 0.3],
            [x, -44 + (x - 49) * 0.6],
            [x + 3, -33],
          ],
          BRASS,
          { hard: true, lineWidth: 0.8 },
        );
      // Three glowing slits from y = -5 to 4, leaning 1.6 toward the tail. They lie just behind
      // the gill at x = 31, so move them along with it.
      for (const [x, y] of trace('33,-5 36,-5 39,-5'))
        stroke(
          pen,
          [
            [x, y],
            [x + 1.6, y + 9],
          ],
          1.2,
          EMBER,
        );
    },
    swim: { reach: 0.14 },
  },
} as const satisfies Record<string, FishLook>;

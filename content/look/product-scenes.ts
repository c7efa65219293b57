/*
 * Describes each product's icon as colours for the sea plus functions that draw what swims or
 * stands in it. The icon maker paints the sea first, then `behind`, then a glow in the scene's
 * light, then `hero`, so things behind are veiled by that glow and the hero is not. Creatures are
 * built when these functions run, not when the table is loaded. `hero` places its creature at 80,
 * 54 unless the scene overrides part of that. Positions are fixed numbers in the icon's own units,
 * 149 x 111 for a card and 146 x 136 for the one shown whole, and do not follow the box.
 */
import type { Product } from '../../v2/config/products';
import { beast } from '../creatures/animals/beast';
import { BEASTS } from '../creatures/animals/beasts';
import { BIG_FISH } from '../creatures/fish/big-fish';
import { crab } from '../creatures/animals/crab';
import type { Creature } from '../creatures/creature';
import { fish } from '../creatures/fish/fish';
import type { FishLook } from '../creatures/fish/fish-look';
import { manta } from '../creatures/fish/manta';
import { REEF_FISH } from '../creatures/fish/reef-fish';
import { SMALL_FISH } from '../creatures/fish/small-fish';
import { ship, SHIPS, wheel } from '../creatures/treasures';
import { turtle, TURTLES } from '../creatures/animals/turtle';
import { apart, glow, radial, random, type Box, type Colour, type Pen, type Stops } from '../kit';
import { drawCreature, type CreaturePlace } from './creature';
import { anchor, compass, lantern, lava, moon, stars } from './props';

/**
 * `light` serves twice, for the sea and for the glow under the hero. Without `corals` the sea is
 * called with no such option at all. `behind` may be left out, `hero` may not.
 */
export interface IconScene {
  water: Stops;
  light: Colour;
  corals?: readonly Colour[];
  behind?: (pen: Pen, box: Box) => void;
  hero: (pen: Pen, box: Box) => void;
}

/**
 * Typed with plain text as its key, so the compiler accepts any name and the `!` in `swimmer`
 * hides a missing one. Names in the scenes must match the fish tables exactly.
 */
const FISH: Readonly<Record<string, FishLook>> = { ...SMALL_FISH, ...REEF_FISH, ...BIG_FISH };
const swimmer = (name: string, length: number) => fish(FISH[name]!, length);

/** The animal in the middle of what every card shows. */
const hero =
  (creature: () => Creature, place: Partial<CreaturePlace> = {}) =>
  (pen: Pen): void =>
    drawCreature(pen, creature(), { x: 80, y: 54, ...place });

/** Small fish around the hero. */
const school = (name: string, length: number, places: readonly (readonly [x: number, y: number])[]) => (pen: Pen) => {
  // Each fish gets another `share`, so the members of a school differ: 0, 0.37 and 0.74 for three,
  // and a fourth would wrap round to 0.11.
  places.forEach(([x, y], index) => drawCreature(pen, swimmer(name, length), { x, y, share: (index * 0.37) % 1 }));
};

/**
 * Draws in the order given, so later drawings cover earlier ones. A drawing that needs only the
 * pen can ignore the box.
 */
const both =
  (...draws: readonly ((pen: Pen, box: Box) => void)[]) =>
  (pen: Pen, box: Box): void =>
    draws.forEach((draw) => draw(pen, box));

/** What each product's icon shows, by product id. */
export const ICON_SCENES: Readonly<Record<Product['id'], IconScene>> = {
  fishing_00: {
    water: ['#46c3f2', '#1482c8', '#0b4f92', '#062a58'],
    light: '#d4f8ff',
    behind: school('小黄鱼', 20, [
      [120, 22],
      [132, 32],
      [116, 36],
    ]),
    hero: hero(() => swimmer('大白鲨', 104), { turn: -8, y: 58 }),
  },
  fishing_01: {
    water: ['#3b2a86', '#241a66', '#130f42', '#080622'],
    light: '#8f7bff',
    corals: ['#7b4cff', '#3fb6ff', '#b04cff'],
    hero: hero(() => swimmer('灯笼鱼', 80), { x: 78, y: 58, right: true }),
  },
  fishing_02: {
    water: ['#8a3d1e', '#5b1f2c', '#33143a', '#170a26'],
    light: '#ffc46a',
    corals: ['#ff8a3c', '#ffc23c', '#e24a4a'],
    behind: both(
      (pen) => lantern(pen, 122, 20, 15),
      (pen) => lantern(pen, 96, 14, 10),
    ),
    hero: hero(() => swimmer('金龙鱼', 94), { turn: -6, x: 82, y: 57 }),
  },
  fishing_03: {
    water: ['#5fe0e6', '#24a7c9', '#0f6da0', '#073a68'],
    light: '#e4fffb',
    corals: ['#ff5d7a', '#ff8ec2', '#ffb13d', '#b96bff'],
    behind: school('蓝倒吊', 34, [
      [112, 28],
      [38, 72],
    ]),
    hero: hero(() => swimmer('小丑鱼', 82), { y: 56 }),
  },
  fishing_04: {
    water: ['#33508f', '#1f3672', '#122250', '#080f2c'],
    light: '#cfdcff',
    corals: ['#7f9dff', '#5cc8e8', '#a58cff'],
    behind: both(stars('whale'), (pen) => moon(pen, 106, 26, 17)),
    hero: hero(() => swimmer('独角鲸', 100), { x: 84, y: 60, turn: 8 }),
  },
  fishing_05: {
    water: ['#ffcf62', '#e08a24', '#95460f', '#4a1d08'],
    light: '#fff0b8',
    corals: ['#ffd25c', '#ff9a3c', '#fff0b0'],
    hero: hero(() => turtle(TURTLES['黄金龟']!, 90), { x: 80, y: 58, right: true }),
  },
  fishing_06: {
    water: ['#2f7f78', '#175a60', '#0c3944', '#051c26'],
    light: '#a6ffe2',
    // Covers 97 to 127 across and 11 to 41 down, clear of the family tab, which takes the left
    // edge up to 56.
    behind: (pen) => compass(pen, 112, 26, 15),
    hero: hero(() => ship(SHIPS['幽灵宝船']!, 88), { x: 78, y: 58 }),
  },
  fishing_07: {
    water: ['#24439c', '#182c78', '#0e1a52', '#070c2c'],
    light: '#a8c4ff',
    corals: ['#6f8cff', '#ff9ad5', '#5fe0ff'],
    behind: stars('river'),
    hero: hero(() => manta(80), { x: 80, y: 54, turn: -20, right: true }),
  },
  fishing_08: {
    water: ['#2b9a8e', '#146a76', '#0b4358', '#052338'],
    light: '#b8fff0',
    corals: ['#36e0c0', '#5fb0ff', '#ffd24a'],
    hero: hero(() => beast(BEASTS['深渊巨兽']!, 86), { x: 74, y: 60, right: true }),
  },
  fishing_09: {
    water: ['#5d9fc4', '#2c6f9e', '#154672', '#092442'],
    light: '#e2f4ff',
    // The middle of its strokes runs from about y = 9 to 71, and the crab, placed at y = 64 and
    // drawn later, comes in front of the lower end.
    behind: (pen) => anchor(pen, 84, 42, 62),
    hero: hero(() => crab({ shell: '#e8492a' }, 70), { x: 80, y: 64 }),
  },
  fishing_10: {
    water: ['#c22f9c', '#6a1f9a', '#32156c', '#130a38'],
    light: '#ff9cf0',
    corals: ['#ff4fd0', '#4fe8ff', '#ffe14f'],
    behind: school('蓝灯鱼', 34, [
      [112, 24],
      [46, 50],
      [118, 66],
    ]),
    hero: hero(() => swimmer('霓虹鱼', 84), { x: 82, y: 50 }),
  },
  fishing_11: {
    water: ['#d2502c', '#92242c', '#4d1232', '#210820'],
    light: '#ffb46a',
    corals: ['#ff6a2c', '#ffb02c', '#c2304a'],
    behind: lava,
    hero: hero(() => swimmer('狮子鱼', 84), { x: 80, y: 52 }),
  },
  fishing_12: {
    water: ['#2f6bd8', '#1b3fa4', '#101f66', '#080d34'],
    light: '#9fd0ff',
    behind: (pen, box) => {
      // Made anew from a fixed seed on each call, so the sparks do not depend on what other
      // drawings have drawn from their dice.
      const dice = random('sparks');
      for (let index = 0; index < 14; index++)
        glow(pen, dice.between(0, box.w), dice.between(0, box.h), 5, '#ffe9a0', 0.7);
    },
    // Written out instead of using `hero`, since a warm light has to be painted before the wheel.
    hero: (pen) => {
      apart(pen, () => {
        // The light is centred in the 146 x 136 picture and fades to nothing at a radius of 66. It
        // therefore ends at 7 and 139 across and at 2 and 134 down, inside the filled rectangle,
        // and shows no hard edge.
        pen.fillStyle = radial(pen, 73, 68, 66, ['#ffd98a90', '#ffd98a00']);
        pen.fillRect(0, 0, 146, 136);
      });
      // Comes after the light to lie on top of it, with its centre 4 lower. The eight labels are
      // passed as text.
      drawCreature(pen, wheel(104, ['10', '88', '20', '50', '30', '100', '15', '66']), { x: 73, y: 72 });
    },
  },
};

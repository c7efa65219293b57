/*
 * Turns a creature's name and a width into the parts and motions that a rig takes. Tables of looks
 * are spread into one map when the module loads, each look paired with the painter for its kind,
 * and single creatures follow by hand. The map holds functions, so a creature is built when it is
 * asked for and at the width asked for. Where two rows share a name, the later one wins, as in any
 * Map.
 */
import { paintBarrel, paintCrystals, paintDrill } from '../weapons/gun-paint';
import { beast } from './animals/beast';
import { BEASTS } from './animals/beasts';
import { BIG_FISH } from './fish/big-fish';
import { crab } from './animals/crab';
import type { Creature } from './creature';
import { FESTIVE_FISH } from './fish/festive-fish';
import { figure } from './figure';
import { fish } from './fish/fish';
import { clam, toad } from './animals/lucky-animals';
import { LUCKY_FIGURES } from './animals/lucky-figures';
import { manta } from './fish/manta';
import { phoenix } from './animals/phoenix';
import { REEF_FISH } from './fish/reef-fish';
import { DRAGONS, screenDragon } from './animals/screen-dragon';
import { SEASON_FIGURES } from './animals/season-figures';
import { SMALL_FISH } from './fish/small-fish';
import { jellyfish, JELLIES, krill, octopus, seahorse, starfish } from './animals/soft';
import { ship, SHIPS, wheel } from './treasures';
import { turtle, TURTLES } from './animals/turtle';

/** Makes a creature of a width, in the game's own units. */
type Maker = (width: number) => Creature;

/**
 * Each maker closes over its look, so the type T stays inside this helper and tables of quite
 * different types fit into one map.
 */
const each = <T>(looks: Readonly<Record<string, T>>, make: (look: T, width: number) => Creature) =>
  Object.entries(looks).map(([name, look]): [string, Maker] => [name, (width) => make(look, width)]);

/**
 * The first call fixes the barrel count and hands back the paint function that crab gets in its
 * load.
 */
const guns = (barrels: 1 | 2 | 3) => (pen: Parameters<typeof paintBarrel>[0]) => {
  pen.translate(0, 6);
  paintBarrel(pen, { metal: '#4f6fd0', trim: '#ffd25a', light: '#5fe0ff', barrels, width: 22 });
};

/** Every creature under the name that the symbol tables give it. */
const CREATURES: ReadonlyMap<string, Maker> = new Map<string, Maker>([
  ...each(SMALL_FISH, fish),
  ...each(REEF_FISH, fish),
  ...each(BIG_FISH, fish),
  ...each(FESTIVE_FISH, fish),
  ...each(TURTLES, turtle),
  ...each(JELLIES, jellyfish),
  ...each(BEASTS, beast),
  ...each(SHIPS, ship),
  ...each(LUCKY_FIGURES, figure),
  ...each(SEASON_FIGURES, figure),
  ...each(DRAGONS, screenDragon),
  ['魔鬼鱼', manta],
  ['章鱼', octopus],
  ['海马', seahorse],
  ['海星', starfish],
  ['磷虾', krill],
  ['寒冰凤凰', phoenix],
  ['龙珠蚌', clam],
  ['招财金蟾', toad],
  ['幸运转盘', (width) => wheel(width)],
  ['幸运轮盘', (width) => wheel(width)],
  ['火炮蟹', (width) => crab({ shell: '#e8442a', load: { Cannon: guns(1) } }, width)],
  [
    '升级炮蟹',
    (width) => crab({ shell: '#8a3fd0', load: { Cannon_1: guns(1), Cannon_2: guns(2), Cannon_3: guns(3) } }, width),
  ],
  ['连珠炮蟹', (width) => crab({ shell: '#2a9ad0', load: { Cannon: guns(3) } }, width)],
  [
    '钻头蟹',
    (width) =>
      crab({ shell: '#f08a1a', load: { Drill: (pen) => paintDrill(pen, 0, 0, 44, 60, '#9fb2c8', '#ffb52a') } }, width),
  ],
  [
    '冰晶巨蟹',
    (width) =>
      crab(
        {
          shell: '#5fc8f0',
          spikes: '#d8f8ff',
          load: {
            // paintCrystals is given no place, so moving the pen beforehand is what sets the
            // crystals 26 lower.
            Ice: (pen) => {
              pen.translate(0, 26);
              paintCrystals(pen, '#b0f0ff');
            },
          },
        },
        width,
      ),
  ],
]);

/**
 * An unknown name throws instead of giving an empty creature. Nothing is cached here: two calls
 * run the maker twice.
 */
export function creature(name: string, width: number): Creature {
  const make = CREATURES.get(name);
  if (!make) throw new Error(`CREATURE_UNKNOWN ${name}`);
  return make(width);
}

/*
 * Paints two pictures for each game's loading screen: a reef with a few animals in front, and the
 * product's name as a headline. Each key of `GAMES` is one job, and `make` turns the job back into
 * a number to find the look, the animals and the product.
 */
import { PRODUCTS } from '../../v2/config/products';
import { creature } from '../creatures/catalogue';
import { picture, type Output } from '../kit';
import { drawCreature, type CreaturePlace } from '../look/creature';
import { headline } from './art/big-win';
import { reefScene } from './art/reef-scene';
import type { GameLook } from './game/look';
import { BRANNOCK_LOOK } from './looks/brannock';
import { PELKO_LOOK } from './looks/pelko';
import { QUILLVANE_LOOK } from './looks/quillvane';
import { WENDLOW_LOOK } from './looks/wendlow';

const [W, H] = [1280, 720];

/**
 * The name and width choose the creature, the place says where it goes; a name may come twice, as
 * the two small fish of 14003 do.
 */
type Animal = readonly [name: string, width: number, place: CreaturePlace];

/** Who looks at the player while a game loads. */
const GAMES = {
  14003: [
    QUILLVANE_LOOK,
    [
      ['海龟', 280, { x: 1000, y: 470, turn: -10 }],
      ['大白鲨', 400, { x: 290, y: 440, right: true, turn: -6 }],
      ['小丑鱼', 130, { x: 590, y: 440, right: true }],
      ['小丑鱼', 100, { x: 700, y: 510, right: true, share: 0.5 }],
    ],
  ],
  38001: [
    BRANNOCK_LOOK,
    [
      ['独角鲸', 400, { x: 300, y: 460, right: true, turn: -4 }],
      ['狮子鱼', 190, { x: 960, y: 410 }],
      ['神仙鱼', 140, { x: 1100, y: 470, share: 0.6 }],
      ['蝴蝶鱼', 120, { x: 800, y: 500, share: 0.3 }],
    ],
  ],
  38002: [
    WENDLOW_LOOK,
    [
      ['虎鲸', 400, { x: 290, y: 450, right: true, turn: -4 }],
      ['魔鬼鱼', 300, { x: 1010, y: 460, turn: 8 }],
      ['飞鱼', 150, { x: 620, y: 500, right: true }],
    ],
  ],
  38003: [
    PELKO_LOOK,
    [
      ['大白鲨', 400, { x: 1000, y: 460, turn: 6 }],
      ['海龟', 260, { x: 270, y: 480, right: true, turn: -8 }],
      ['狮子鱼', 170, { x: 590, y: 460, right: true }],
    ],
  ],
} as const satisfies Record<string, readonly [Pick<GameLook, 'moods'>, readonly Animal[]]>;

export const jobs = Object.keys(GAMES);

const NAME = { w: 560, h: 125 };

/** What is to be seen until a game begins. */
export function make(output: Output, game: string): void {
  // The cast checks nothing: a job that isn't in `GAMES` throws on the next line.
  const sourceId = Number(game) as keyof typeof GAMES;
  const [{ moods }, animals] = GAMES[sourceId];
  const sea = picture(W, H, (pen) => {
    // Takes the second mood, so each look needs at least two. Its own seed replaces the mood's
    // while colours and landmark stay: 14003 shows its green lagoon with the wreck.
    pen.drawImage(reefScene({ ...moods[1]!, seed: 'loading' }), 0, 0, W, H);
    // Later animals are drawn over earlier ones.
    for (const [animal, width, place] of animals) drawCreature(pen, creature(animal, width), place);
  });
  // Throws when no product has this `sourceId`, before either picture is written.
  const { name } = PRODUCTS.find((product) => product.sourceId === sourceId)!;
  const title = picture(NAME.w, NAME.h, (pen) => headline(name)(pen, { x: 0, y: 0, ...NAME }));
  output.image(`loading/${sourceId}/background.webp`, sea);
  output.image(`loading/${sourceId}/character.png`, title);
}

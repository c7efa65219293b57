/*
 * Paints the backdrops in code and hands each to `output.image` under the path where it is wanted.
 * The hall and login pictures are a `sea` with further layers on top; each scene's room is a plain
 * `sea`, and its card is a reduced copy of that room. Scenes are matched by position alone: the
 * catalogue's `scenes`, `SCENES` and `ROOMS` must keep the same order.
 */
import { FISHING_HALL_CATALOG } from '../../client/src/shared/hall/fishingHallCatalog';
import { BIG_FISH } from '../creatures/fish/big-fish';
import { fish } from '../creatures/fish/fish';
import { manta } from '../creatures/fish/manta';
import { REEF_FISH } from '../creatures/fish/reef-fish';
import { SMALL_FISH } from '../creatures/fish/small-fish';
import { turtle, TURTLES } from '../creatures/animals/turtle';
import { glow, linear, picture, type Output, type Pen } from '../kit';
import { drawCreature } from './creature';
import { logo } from './logo';
import { palace } from './palace';
import { sea, type Sea } from './sea';

/**
 * Hall and login share this size, and `company` places its animals by parts of it.
 */
const SCREEN = { x: 0, y: 0, w: 1600, h: 900 };

/**
 * `distance` wraps `palace` to pass it 92% of the height; `LOGIN` hands over `palace` itself.
 */
const HALL: Sea = {
  seed: 'hall',
  water: ['#2391d2', [0.3, '#1268ac'], [0.65, '#0a4484'], '#04224a'],
  light: '#9fe6ff',
  glare: 0.3,
  growth: 1,
  // High enough to stand behind the products as a whole: lit windows between the buttons look like faults.
  distance: (pen, w, h, colour) => palace(pen, w, h * 0.92, colour),
};

const LOGIN: Sea = {
  seed: 'login',
  water: ['#4fc6f2', [0.32, '#1a86cc'], [0.68, '#0c4f96'], '#062a5a'],
  light: '#d2f6ff',
  glare: 0.55,
  lightAt: 0.6,
  growth: 1,
  ground: 0.24,
  bubbles: 40,
  distance: palace,
};

/** Animals keep to the sides: the account form and the product grid cover the middle. */
function company(pen: Pen): void {
  // Places are parts of the screen, so 0.83 of the width is 1328. Later animals are painted over
  // earlier ones where they meet. The names must exist in their tables, as `!` checks nothing when
  // this runs.
  const { w, h } = SCREEN;
  drawCreature(pen, turtle(TURTLES['宝石神龟']!, 330), { x: w * 0.83, y: h * 0.62, turn: -8 });
  drawCreature(pen, manta(210), { x: w * 0.9, y: h * 0.2, turn: 18 });
  drawCreature(pen, fish(BIG_FISH['黄金鲸']!, 250), { x: w * 0.13, y: h * 0.42, right: true, turn: -6 });
  drawCreature(pen, fish(SMALL_FISH['小丑鱼']!, 150), { x: w * 0.22, y: h * 0.72, right: true });
  drawCreature(pen, fish(REEF_FISH['蓝倒吊']!, 120), { x: w * 0.09, y: h * 0.66, right: true, share: 0.5 });
  drawCreature(pen, fish(SMALL_FISH['蝴蝶鱼']!, 100), { x: w * 0.72, y: h * 0.82, share: 0.7 });
}

/**
 * A scene added to the catalogue needs an entry here and in `ROOMS` at the same index.
 */
const SCENES: readonly Sea[] = [
  { seed: 'bay', growth: 0.9, water: ['#8ff0f0', '#3cc4dc', '#1688b8', '#0a5486'], light: '#ffffff', glare: 0.6 },
  { seed: 'court', water: ['#3fb6e6', '#1a7fc2', '#0c4f92', '#072c5c'], light: '#c8f6ff', glare: 0.5, growth: 1.4 },
  { seed: 'wreck', water: ['#2f8a86', '#17606a', '#0b3c4c', '#051f2c'], light: '#b6ffe6', glare: 0.4 },
  {
    seed: 'abyss',
    water: ['#4a3fae', '#2b2680', '#171552', '#080826'],
    light: '#b8a8ff',
    glare: 0.4,
    distance: palace,
  },
];

const GAME = 'fishing/original/resources/game/images';
const ROOMS = ['fishing/bg01.jpg', `${GAME}/bg02.jpg`, `${GAME}/bg03.jpg`, `${GAME}/bg04.jpg`] as const;

/** What lies behind the account form, the hall and the rooms of the scenes, the scenes' cards, and the logo. */
export function make(output: Output): void {
  const hall = picture(SCREEN.w, SCREEN.h, (pen) => {
    // The sea goes first, as the shade has to lie over it.
    sea(pen, SCREEN, HALL);
    // The bar and the heading lie on the upper edge.
    pen.fillStyle = linear(pen, 0, 0, 0, 240, ['#06397a90', '#06397a00']);
    // The shade ends where its gradient reaches full transparency, at 240, so no edge shows.
    pen.fillRect(0, 0, SCREEN.w, 240);
  });
  // The cast only satisfies the type; the catalogue's path itself has to end in `.webp`.
  output.image(FISHING_HALL_CATALOG.background as `${string}.webp`, hall);

  // The glow comes last and so tints the animals as well as the water.
  const login = picture(SCREEN.w, SCREEN.h, (pen) => {
    sea(pen, SCREEN, LOGIN);
    company(pen);
    glow(pen, SCREEN.w / 2, SCREEN.h / 2, 420, '#7fd8ff', 0.12);
  });
  output.image('fishing/login/mode_selection.jpg', login);
  output.image(
    'fishing/login/logo.png',
    picture(550, 240, (pen) => logo(pen, { x: 0, y: 0, w: 550, h: 240 })),
  );

  // The room is kept as a canvas because the card is drawn from it too.
  FISHING_HALL_CATALOG.scenes.forEach(({ card }, index) => {
    const room = picture(1280, 720, (pen) => sea(pen, { x: 0, y: 0, w: 1280, h: 720 }, SCENES[index]!));
    output.image(ROOMS[index]!, room);
    // At 355 wide, 16:9 needs about 200 rows. The room is drawn at that height to keep its
    // proportions, and the lowest 5 rows fall outside the 195 of the card.
    output.image(
      card as `${string}.webp`,
      picture(355, 195, (pen) => pen.drawImage(room, 0, 0, 355, 200)),
    );
  });
}

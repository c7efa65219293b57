/*
 * Three acts, one for each kind of boss, that share the contract of an `Act`: nodes are built once
 * under the roll's root, and `tick` places them from the roll's time alone. Sounds and shakes must
 * happen a single time although `tick` runs again and again, so they are wrapped in `once`. Looped
 * sound is left to the roll, which stops its sounds when it is disposed.
 */
import { clamped } from '../../../../src/presentation/easing';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import { SceneNode } from '../../../../../engine/index';
import { dragonImage, dragonMC, dragonSmoke } from '../../art';
import { once, type Act, type RollStageSet } from './act';

const BALL = 1301;
const BOLT = 1302;
/** A bolt's length as it is drawn. */
const BOLT_LENGTH = 468;
const BEGIN_MS = 200;
const BALLS_END_MS = 2700;
const SHIP_IMAGES = ['Battle_Symbol_101_Net_png', 'Battle_Symbol_101_sails_png'] as const;
/**
 * Also the moment at which the ship's coins start for the cannon, so moving it shifts the whole
 * roll after it.
 */
export const SHIP_END_MS = 7880;

/** Lightning runs from the caught clam to a ring of dragon balls. */
export function lightningBalls({ root, from, sounds, shake }: RollStageSet): Act {
  // Eight places 45 degrees apart on an ellipse around (640, 330); the last, at 360 degrees, is
  // (880, 330).
  const ring = Array.from({ length: 8 }, (_, i) => {
    const angle = ((i + 1) * Math.PI) / 4;
    return { x: 640 + Math.cos(angle) * 240, y: 330 + Math.sin(angle) * 160 };
  });
  const balls = [from, ...ring].map(({ x, y }) => {
    const movie = dragonMC(BALL);
    root.add(movie.node).at(x, y).scale(0.85);
    return movie;
  });
  const bolts = ring.map(({ x, y }) => {
    const movie = dragonMC(BOLT);
    const [dx, dy] = [x - from.x, y - from.y];
    // A target straight to the right has angle 0 and gives a rotation of 90, so the bolt's art has
    // to point upwards.
    root.add(movie.node).at(from.x, from.y).rotation = (Math.atan2(dy, dx) * 180) / Math.PI + 90;
    return { movie, length: Math.hypot(dx, dy) / BOLT_LENGTH };
  });
  const strike = once((now: number) => {
    sounds.play('Smoke');
    shake('ball', now);
  });
  return {
    tick(ms, now) {
      const shown = ms < BALLS_END_MS;
      for (const movie of [...balls, ...bolts.map((bolt) => bolt.movie)]) {
        movie.node.visible = shown;
        if (shown) movie.tick(ms / 1000);
      }
      // Bolts grow from the clam during the first 200 ms: one with 234 to cover ends at a scale of
      // 0.5 and has 0.25 at 100 ms. The floor keeps the scale above zero.
      for (const { movie, length } of bolts) movie.node.scale(1, Math.max(0.001, length * clamped(ms / BEGIN_MS)));
      if (ms >= BEGIN_MS) strike(now);
    },
    dispose: () => [...balls, ...bolts.map((bolt) => bolt.movie)].forEach((movie) => movie.dispose()),
  };
}

/** The treasure ship sails across the screen. */
export function treasureShip({ root, sounds, shake }: RollStageSet): Act {
  const ship = root.add(new SceneNode('treasure-ship').scale(SOURCE_SCALE));
  let x = 0;
  // An image that isn't there takes no width, so the next one moves up into its place.
  for (const image of SHIP_IMAGES.map(dragonImage)) {
    if (!image) continue;
    ship.draw.image(image, x, 0);
    x += image.width;
  }
  let song: ReturnType<typeof sounds.play>;
  const sail = once(() => {
    song = sounds.play('BonusSymbol101Ship', 0);
  });
  const land = once((now: number) => {
    // There is no song if the first tick comes after the ship's end, or if no channel was given.
    song?.stop();
    sounds.play('Smoke');
    shake('treasure', now);
  });
  return {
    tick(ms, now) {
      ship.visible = ms >= BEGIN_MS && ms < SHIP_END_MS;
      ship.at(-1280 + 2560 * clamped((ms - BEGIN_MS) / (SHIP_END_MS - BEGIN_MS)), 165);
      if (ms >= SHIP_END_MS) land(now);
      else if (ms >= BEGIN_MS) sail();
    },
    dispose: () => ship.destroy(),
  };
}

/** Smoke stays where the beast of the abyss was. */
export function abyssSmoke({ root, from }: RollStageSet): Act {
  const smoke = dragonSmoke();
  root.add(smoke.node).at(from.x, from.y);
  return { tick: (ms) => smoke.tick(ms), dispose: () => smoke.dispose() };
}

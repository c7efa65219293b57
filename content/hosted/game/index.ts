import type { Row } from '../bundle/rows';
import { fish } from './fish';
import { fishMarks } from './fish-marks';
import { freeSpins } from './free-spins';
import type { GameLook } from './look';
import { prizes } from './prizes';
import { purses } from './purses';
import { rareFish } from './rare-fish';
import { sceneArt } from './scene';
import { sea } from './sea';
import { seats } from './seats';
import { heardIn } from './sounds';
import { strikes } from './strikes';
import { cannons } from './weapons';
import { wheel } from './wheel';

/** These look the same everywhere. Being the same rows in all games, they are drawn once. */
const SHARED: readonly Row[] = [...fishMarks(), ...prizes(), ...strikes(), ...freeSpins(), ...wheel()];
const OWN = [sea, fish, cannons, seats, purses, sceneArt, heardIn];

/** All that a game shows and lets be heard, but for its scene. The games of the reef have the rare fish too. */
export const gameArt = (look: GameLook): Row[] => [
  ...SHARED,
  ...OWN.flatMap((part) => part(look)),
  ...(look.sourceId === 38002 ? [] : rareFish(look)),
];

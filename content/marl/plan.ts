/*
 * Puts together the package plan of each game in the family. `game` takes a look, reads the game's
 * traits and gathers the rows for its packs: the hall, the battle with its scene, and what is read
 * later. Rows that belong to one game alone come in through `Own`, so `game` needs no case for a
 * particular id. The plans are built once, as this module loads, and `GAMES` hands them to the
 * code that makes the packages.
 */
import { FROZEN_ART } from '../../v2/src/mirror-marl/art/fish';
import { WAITING_ART } from '../../v2/src/mirror-marl/art/seats';
import type { MarlSourceId } from '../../v2/src/mirror-marl/sources';
import { MARL_TRAITS } from '../../v2/src/mirror-marl/traits';
import type { PackagePlan } from './build/package';
import { pictureAtlas, type Row } from './build/rows';
import { scene, type Branch } from './build/tree';
import { kings } from './compass/creatures';
import { luckyCoin } from './compass/lucky-coin';
import { modeNodes, modes } from './compass/modes';
import { notice, pearls } from './compass/pearls';
import { bonusSounds } from './compass/sounds';
import { classicWheel, wheels } from './compass/wheels';
import { autoFish } from './game/auto-fish';
import { controlNodes, controls } from './game/controls';
import { festival } from './game/festival';
import { fish } from './game/fish';
import { hall } from './game/hall';
import { laser, laserNodes } from './game/laser';
import { prizes } from './game/prizes';
import { frozenWord, sea, seaNodes } from './game/sea';
import { seatNodes, seats } from './game/seats';
import { heard } from './game/sounds';
import { weapons } from './game/weapons';
import type { MarlLook } from './look';
import { AMBER, COMPASS, NEON, WHALE } from './looks';

/**
 * What one game adds to the common plan; a part left out counts as empty.
 */
interface Own {
  /** What the game has beside what all of them have, and what its traits bring. */
  readonly rows?: readonly Row[];
  /**
   * Placed in the battle scene after the nodes of sea, seats, controls and laser.
   */
  readonly nodes?: readonly Branch[];
  /** Beside the side menu. */
  readonly side?: readonly Branch[];
  /** What is seen late or seldom: it is read apart from the battle. */
  readonly later?: readonly Row[];
}

/**
 * A trait switches on its rows, and for the laser its nodes too; both must hang on the same trait,
 * or the scene would be without the laser's pictures or the pictures without a use.
 */
function game(look: MarlLook, { rows = [], nodes = [], side = [], later = [] }: Own = {}): PackagePlan {
  const { sourceId } = look;
  const traits = MARL_TRAITS[sourceId];
  // Undefined for a game without such a word. `isShared` is then false, and neither the seats nor
  // an atlas of its own gets the word.
  const frozen = FROZEN_ART[sourceId];
  // Some keep this word beside those of the seats.
  const isShared = frozen?.atlas === WAITING_ART[sourceId][0];
  // When the word shares the seats' atlas it is handed to `seats`, so that atlas is made in one
  // place; otherwise it gets its own. The `later` pack is left out entirely when it has no rows,
  // as for 5005, rather than written empty.
  return {
    sourceId,
    packs: {
      hall: hall(look),
      battle: [
        ...sea(look),
        ...fish(look),
        ...seats(look, frozen && isShared ? { [frozen.word]: frozenWord } : {}),
        ...(frozen && !isShared ? pictureAtlas(frozen.atlas, { [frozen.word]: frozenWord }) : []),
        ...controls(look),
        ...prizes(look),
        ...heard(look),
        ...(traits.festival ? festival(look) : []),
        ...(traits.weapons ? weapons(look) : []),
        ...(traits.laser ? laser(look) : []),
        ...rows,
        scene(
          'GameScene',
          ...seaNodes(look),
          ...seatNodes(look),
          ...controlNodes(look, side),
          ...(traits.laser ? laserNodes() : []),
          ...nodes,
        ),
      ],
      ...(later.length > 0 && { later }),
    },
  };
}

/**
 * The type demands a plan for each id of the family, so a new id will not compile until it has one
 * here. Whole-number keys are listed in ascending order, whatever order they are written in, and
 * code that walks over `GAMES` sees them so.
 */
export const GAMES: Readonly<Record<MarlSourceId, PackagePlan>> = {
  5001: game(WHALE, { later: autoFish(WHALE) }),
  5004: game(NEON, { later: autoFish(NEON) }),
  5005: game(AMBER),
  5009: game(COMPASS, {
    rows: [...kings(), ...modes(COMPASS), ...pearls(COMPASS), ...luckyCoin(COMPASS)],
    nodes: [...modeNodes(), classicWheel()],
    side: [notice()],
    later: [...autoFish(COMPASS), ...wheels(COMPASS), ...bonusSounds()],
  }),
};

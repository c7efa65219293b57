/*
 * Describes the package of game 38001, whose main content is one prefab and not a scene. The art
 * rows are built first, then the node tree, and the plan takes both in. Besides the launch,
 * common, achievement and language bundles there is the game's own, which also carries a script.
 */
import { autoPanel, autoPanelArt } from '../brannock/auto-panel';
import { HUD } from '../brannock/hud';
import { brannockNames } from '../brannock/names';
import { PATH_SCRIPT } from '../brannock/paths';
import { PIECES } from '../brannock/pieces';
import { SOUNDS } from '../brannock/sounds';
import { WORD_ROWS } from '../brannock/words';
import type { PackagePlan } from '../bundle/package';
import { prefab } from '../bundle/rows';
import { node, part } from '../bundle/tree';
import { gameArt } from '../game';
import { achievement } from '../game/achievement';
import { common } from '../game/common';
import { packNode } from '../game/purses';
import { stage } from '../game/scene';
import { treasure } from '../game/treasure';
import { BRANNOCK_LOOK as look } from '../looks/brannock';
import { launch } from './launch';

/**
 * Held once, because brannockNames and autoPanelArt work from the same rows that the bundle lists.
 */
const shared = gameArt(look);

/** Some views find the chest by its way through the tree. Its middle is that of the player's plate, on which it stands. */
const chest = treasure('Treasure', { board: [44, 64], size: [250, 56], chest: [-118, 86], opens: 'treasureOpen' });

/**
 * GameUI starts inactive, and that hides the chest below it. Renaming GameUI, PlayerInfoUI or
 * TreasureGroup changes the way by which the chest is found.
 */
const root = node('Brannock', { size: [1920, 1080] }, part(look.main), [
  ...stage(look),
  node('GameUI', { active: false }, [node('PlayerInfoUI', [node('TreasureGroup', [chest])])]),
  // The pack and the panel wait until they are asked for.
  node('Panels', { active: false }, [packNode(true), autoPanel]),
]);

/**
 * Game 38002 has the same page, so the page alone does not tell the two plans apart.
 */
export const BRANNOCK: PackagePlan = {
  gameId: 38001,
  page: 'vosk/brann',
  bundles: [
    launch,
    { name: 'common', folder: 'assets/common', rows: common(look) },
    { name: 'achievement', folder: 'assets/achievement', rows: achievement(look) },
    { name: 'Brannock_Lang_cn', folder: 'assets/Brannock_Lang_cn', rows: WORD_ROWS },
    {
      name: 'Brannock',
      folder: 'assets/Brannock',
      script: PATH_SCRIPT,
      rows: [
        ...shared,
        ...brannockNames(shared),
        ...HUD,
        ...PIECES,
        ...SOUNDS,
        ...autoPanelArt(shared),
        prefab('prefab/Brannock', root),
      ],
    },
  ],
};

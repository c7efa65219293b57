/*
 * Describes the package of game 38003 by gathering rows made elsewhere: a launch bundle, one for
 * the language and one for all other resources.
 */
import { PELKO_LANGUAGE } from '../../../v2/src/vosk/pelko-art/frames';
import type { PackagePlan } from '../bundle/package';
import { AWARDS } from '../pelko/awards';
import { BURSTS } from '../pelko/bursts';
import { DIGITS } from '../pelko/digits';
import { EFFECTS } from '../pelko/effects';
import { FLAT_FISH } from '../pelko/fish';
import { GUI, guiNames } from '../pelko/gui';
import { LOBBY } from '../pelko/lobby';
import { MODELS } from '../pelko/models';
import { POPUP } from '../pelko/popup';
import { SEA } from '../pelko/sea';
import { SOUNDS } from '../pelko/sounds';
import { WORDS } from '../pelko/words';
import { launchOf } from './launch';

/**
 * This game launches with its own script, while the other packages take the ready launch bundle.
 * PELKO_LANGUAGE gives both name and folder. GUI goes in as rows and again as input to guiNames.
 */
export const PELKO: PackagePlan = {
  gameId: 38003,
  page: 'vosk/38003',
  bundles: [
    launchOf('Fish1GameMain'),
    { name: PELKO_LANGUAGE, folder: `remote/${PELKO_LANGUAGE}`, rows: WORDS },
    {
      name: 'GameResources',
      folder: 'remote/GameResources',
      rows: [
        ...GUI,
        ...guiNames(GUI),
        ...DIGITS,
        ...POPUP,
        ...FLAT_FISH,
        ...MODELS,
        ...SEA,
        ...LOBBY,
        ...AWARDS,
        ...EFFECTS,
        ...BURSTS,
        ...SOUNDS,
      ],
    },
  ],
};

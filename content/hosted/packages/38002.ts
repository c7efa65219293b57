/*
 * Describes the package of game 38002: launch, common, achievement and language bundles, then the
 * game's own, which ends with one prefab of the whole tree. Art, guns, stage and wave title are
 * drawn from one look, so a change there reaches them together.
 */
import type { PackagePlan } from '../bundle/package';
import { prefab } from '../bundle/rows';
import { node, part } from '../bundle/tree';
import { gameArt } from '../game';
import { achievement } from '../game/achievement';
import { common } from '../game/common';
import { stage, waveTitle } from '../game/scene';
import { WENDLOW_LOOK as look } from '../looks/wendlow';
import { autoPanel, autoPanelArt } from '../wendlow/auto-panel';
import { ANNOUNCEMENT_ART, bossComing } from '../wendlow/announcements';
import { BIG_WIN } from '../wendlow/big-win';
import { BLASTS } from '../wendlow/blasts';
import { ambient, PARTICLE_ART, WAVE_BUBBLES } from '../wendlow/bubbles';
import { ENVELOPES, envelopePanel } from '../wendlow/envelopes';
import { WENDLOW_FISH } from '../wendlow/fish';
import { guns } from '../wendlow/guns';
import { HUD, WORD_ROWS } from '../wendlow/hud';
import { wendlowNames } from '../wendlow/names';
import { SOUNDS } from '../wendlow/sounds';
import { launch } from './launch';

/**
 * Goes into the bundle as it is, and also into wendlowNames and autoPanelArt, which need the rows
 * that are really there.
 */
const shared = gameArt(look);

/**
 * In a Cocos tree later children are drawn over earlier ones, so the two panels at the end lie
 * over the stage, the title and the bubbles.
 */
const root = node('Wendlow', { size: [1920, 1080] }, part(look.main), [
  ...stage(look),
  // Some views know the title of a wave by this name.
  waveTitle(look, 'fishComing', WAVE_BUBBLES),
  ambient,
  bossComing,
  autoPanel,
  envelopePanel,
]);

/**
 * Its page is shared with game 38001; gameId and the names of the bundles differ.
 */
export const WENDLOW: PackagePlan = {
  gameId: 38002,
  page: 'vosk/brann',
  bundles: [
    launch,
    { name: 'common', folder: 'assets/common', rows: common(look) },
    { name: 'achievement', folder: 'assets/achievement', rows: achievement(look) },
    { name: 'Wendlow_Lang_cn', folder: 'assets/Wendlow_Lang_cn', rows: WORD_ROWS },
    {
      name: 'Wendlow',
      folder: 'assets/Wendlow',
      rows: [
        ...shared,
        ...wendlowNames(shared),
        ...HUD,
        ...guns(look.weapons),
        ...WENDLOW_FISH,
        ...ANNOUNCEMENT_ART,
        ...autoPanelArt(shared),
        ...PARTICLE_ART,
        ...BIG_WIN,
        ...BLASTS,
        ...ENVELOPES,
        ...SOUNDS,
        prefab('prefab/Wendlow', root),
      ],
    },
  ],
};

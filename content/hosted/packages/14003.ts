/*
 * Lays out the package of game 14003 as plain data: the shared launch bundle, one bundle of common
 * art, two without rows, and the game's own, whose scene hangs the stage under one Canvas. One
 * look feeds the common rows, the art and the stage.
 */
import type { PackagePlan } from '../bundle/package';
import { scene } from '../bundle/rows';
import { node, part } from '../bundle/tree';
import { gameArt } from '../game';
import { common } from '../game/common';
import { stage } from '../game/scene';
import { QUILLVANE_LOOK as look } from '../looks/quillvane';
import { SIDE_MENU } from '../quillvane/side-menu';
import { launch } from './launch';

/**
 * The Canvas stands at [960, 540], half of its own size.
 */
export const QUILLVANE: PackagePlan = {
  gameId: 14003,
  page: 'vosk/14003',
  bundles: [
    launch,
    { name: 'common', folder: 'assets/common', rows: common(look) },
    // Lobby pages open these two as well.
    { name: 'gameCommon', folder: 'assets/gameCommon', rows: [] },
    { name: 'fishCommon', folder: 'remote/fishCommon', rows: [] },
    {
      name: 'Quillvane',
      folder: 'remote/Quillvane',
      rows: [
        ...gameArt(look),
        ...SIDE_MENU,
        scene(
          'scene/Quillvane',
          node('Canvas', { at: [960, 540], size: [1920, 1080] }, part(look.main), [...stage(look)]),
        ),
      ],
    },
  ],
};

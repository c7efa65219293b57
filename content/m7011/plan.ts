/*
 * Decides which rows go into which bundle. Rows come ready from the modules for models, particles,
 * sounds and screens, and are spread into one flat list for each bundle. Shared groups such as the
 * surfaces and the particle art are repeated in several bundles, so that a prefab finds its
 * pictures and materials beside it. References elsewhere name a bundle as well as a path: moving a
 * group, for instance the bonus panels out of "bonus1" or the fish out of "batch2", means changing
 * those references too.
 */
import type { Row } from '../hosted/bundle/rows';
import { plainEffect } from '../hosted/models/surfaces';
import { LUSTRE } from './build/lustre';
import { bundle } from './build/package';
import { DATA } from './client/data';
import { clientArt } from './client/prefabs';
import { LAUNCH } from './client/prefabs/scenes';
import { PLAIN, FISH } from './models/fish';
import { GOLD_ROWS, SHADOW } from './models/gold';
import { GUNS } from './models/guns';
import { OMBREL_ROWS } from './models/ombrel';
import { TREASURES } from './models/treasures';
import { PARTICLE_ART } from './particles/looks';
import { NET_ROWS } from './particles/nets';
import { BATTLE_SETS, BONUS1_SETS, BONUS2_SETS } from './particles/sets';
import { PANELS } from './plan-panels';
import { SOUND_ROWS } from './sounds';
import { STAGE } from './stage';
import { BOARD_ART, CRITICAL_ROWS, MAGAZINE_ROWS, sumBoard } from './ui/boards';
import { DUEL_ROWS, JACKPOT_ROWS } from './ui/duel';
import { FIGURES, REEL } from './ui/figures';
import { HELP } from './ui/help';
import { HUD, WORDS_CN } from './ui/hud';
import { LETTERS } from './ui/letters';
import { BATCH0, BATCH0_CN, BATCH1, BATCH1_CN } from './ui/lobby';
import { addingMaterial } from './ui/parts';
import { POCKET_ART, pocketPanel } from './ui/pockets';
import { MEDAL_ART, SCRATCH_ART, scratchCard, SCRATCH_MARK, scratchMedal } from './ui/scratch';
import { WHEEL_ART, wheelPanel } from './ui/wheels';

/** What pictures and models need in each bundle that shows any. */
const SURFACES: readonly Row[] = [plainEffect(PLAIN), addingMaterial];

/**
 * The rows of the bonus panels, with paths taken from PANELS so that what is written and what is
 * referred to cannot drift apart. The win boards are built just twice, since eight keys share
 * those two paths. The last flag is true for the "Other" form of pockets, wheels and medals, but
 * in `sumBoard` it is true for the main board and false for the other. Each scratch type gives two
 * cards: type 2 fills ScratchCard02 and ScratchCard02Other. The `as const` on the numbers lets the
 * composed keys be checked against PANELS.
 */
const panels: readonly Row[] = [
  ...pocketPanel(PANELS.DrawMain.path, 'red', 'draw', false),
  ...pocketPanel(PANELS.DrawMainOther.path, 'red', 'draw', true),
  ...pocketPanel(PANELS.GoldDrawMain.path, 'gold', 'gold-draw', false),
  ...pocketPanel(PANELS.GoldDrawMainOther.path, 'gold', 'gold-draw', true),
  ...wheelPanel(PANELS.RouletteWheel.path, 'roulette', false),
  ...wheelPanel(PANELS.RouletteMainOther.path, 'roulette', true),
  ...wheelPanel(PANELS.GoldRouletteWheel.path, 'gold-roulette', false),
  ...wheelPanel(PANELS.GoldRouletteMainOther.path, 'gold-roulette', true),
  ...sumBoard(PANELS.DrawWinBoard.path, 'Battle_CreditWin_FNT', true),
  ...sumBoard(PANELS.DrawWinBoardOther.path, 'Battle_CreditWin_Other_FNT', false),
  ...([1, 2, 3] as const).flatMap((type) => [
    ...scratchCard(PANELS[`ScratchCard0${type}`].path, type),
    ...scratchCard(PANELS[`ScratchCard0${type}Other`].path, type, true),
  ]),
  ...scratchMedal(PANELS.ScratchCardMedal01.path, false),
  ...scratchMedal(PANELS.ScratchCardOtherMedal01.path, true),
];

/** By the names that the game's pages and the app know. */
export const BUNDLES = [
  bundle('main', LAUNCH),
  bundle('batch0', [...BATCH0, ...clientArt('batch0')]),
  bundle('batch0_cn', [...BATCH0_CN, ...clientArt('batch0_cn')]),
  bundle('batch0_en', clientArt('batch0_en')),
  bundle('batch1', [...SURFACES, ...BATCH1, ...clientArt('batch1')]),
  bundle('batch1_cn', BATCH1_CN),
  bundle('batch1_en', clientArt('batch1_en')),
  bundle('batch2', [
    ...SURFACES,
    ...LUSTRE,
    ...PARTICLE_ART,
    ...STAGE,
    ...FISH,
    ...GUNS,
    ...NET_ROWS,
    ...BATTLE_SETS,
    ...OMBREL_ROWS,
    ...TREASURES,
    ...GOLD_ROWS,
    ...LETTERS,
    ...HUD,
    ...FIGURES,
    ...BOARD_ART,
    ...CRITICAL_ROWS,
    ...MAGAZINE_ROWS,
    ...JACKPOT_ROWS,
    ...HELP,
    ...clientArt('batch2'),
  ]),
  bundle('batch2_cn', WORDS_CN),
  bundle('batch2_en', clientArt('batch2_en')),
  bundle('bonus1', [
    ...SURFACES,
    ...PARTICLE_ART,
    ...SHADOW,
    ...BONUS1_SETS,
    ...REEL,
    ...DUEL_ROWS,
    ...BOARD_ART,
    ...POCKET_ART,
    ...WHEEL_ART,
    ...SCRATCH_ART,
    ...MEDAL_ART,
    ...panels,
    ...clientArt('bonus1'),
  ]),
  bundle('bonus2', [...SURFACES, ...PARTICLE_ART, ...BONUS2_SETS, ...SCRATCH_MARK, ...clientArt('bonus2')]),
  bundle('preload', DATA),
  bundle('sound', SOUND_ROWS),
];

/* Others' draws and wheels: the same pockets as on the player's own boards, which open and turn by themselves. */
import type { Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { PrefabTableEnum } from '../../tables/records';
import { translate } from '../../util/i18n';
import { getWinString } from '../../util/numbers';
import type { Board, Element, Phase } from '../board';
import { addPockets, openPocket, picksOf, type Draw } from '../draws';
import { addArt, Clips, nodeBelow, write } from '../elements';
import { addWinBoard, phasesOf } from '../frame';
import { showMultiplier } from '../growth';
import { medal } from '../medal';
import type { BoardRecord } from '../records';
import { addWheel, awardsOf, type Wheel } from '../wheels';
import { replayedBoard } from './replayed';

/** Something strikes the board once for each multiplier, and at least once. */
function hitElement<Data extends BoardRecord>(board: Board<Data>, map: Clips): Element<Data> {
  // Each blow starts the next when its clip ends. Three multipliers tell playHit 0, 1 and 2; then
  // the map leaves, and only after that does the signal go out.
  const strike = (step: number): void => {
    const steps = board.data.multiplierShowList.length;
    // With an empty list one blow is still played, but no playHit is told, as there is no step 0.
    if (step < steps) board.tell('playHit', step);
    map.play('Players_Bonus_Hit', () => {
      if (step + 1 < steps) return strike(step + 1);
      map.play('Players_Bonus_Out', () => {
        map.hide();
        board.signal('onMultiplierGrowthDone');
      });
    });
  };
  const hide = () => map.hide();
  return {
    reset: hide,
    readyMultiplierGrowth: () => map.play('Players_Bonus_In', () => strike(0)),
    playFinalWin: hide,
    onComplete: hide,
  };
}

/** On wheels the multipliers are seen, too. The last one stays. */
function multipliersElement<Data extends BoardRecord>(board: Board<Data>, label: Clips): Element<Data> {
  // Walks the list by its own clips, beside the blows, and signals nothing: the end of the growth
  // is left to hitElement. No clip follows the last value, so it stays until the board completes
  // or is reset.
  const show = (step: number): void => {
    const { multiplierShowList } = board.data;
    showMultiplier(label.node, multiplierShowList[step]);
    label.play('Players_Wheel_Hit', () => {
      if (step + 1 < multiplierShowList.length) show(step + 1);
    });
  };
  const hide = () => label.hide();
  return {
    reset: hide,
    // The label comes in without a value; show(0) sets the first one when that clip has ended.
    readyMultiplierGrowth() {
      showMultiplier(label.node, undefined);
      label.play('Players_Pocket_Hit_In', () => show(0));
    },
    onComplete: hide,
  };
}

/**
 * The wait before each pocket opens, and the rest after the final win.
 */
const SECONDS = { pick: 0.7, prizes: 1.2 };

/** Leaves time to read what has been won. */
function restElement<Data>(board: Board<Data>): Element<Data> {
  // One function for the board's whole life, since unschedule finds a callback by its identity.
  // Its signal is what ends the playFinalWin phase set in boardOf.
  const done = () => board.signal('onPlayAccumulateWinDone');
  return {
    playFinalWin: () => board.host.scheduleOnce(done, SECONDS.prizes),
    onComplete: () => board.host.unschedule(done),
  };
}

/**
 * The ending that draws and wheels share. Builders call it after adding their own pockets or
 * wheel, so that translate, its last step, finds their nodes under the root as well.
 */
function finish<Data extends BoardRecord>(board: Board<Data>, winBoard: number, hasMultipliers: boolean): void {
  const map = addArt(board.root, 'PlayersHit', true);
  const label = new Clips(nodeBelow(map, 'Bonus_Hit_FNT'));
  // The label is part of the hit art, so it has to be hidden even on draws, where no element looks
  // after it.
  label.hide();
  board.add(hitElement(board, new Clips(nodeBelow(map, 'Hit_Map'))), restElement(board));
  if (hasMultipliers) board.add(multipliersElement(board, label));
  addWinBoard(board, winBoard, true);
  board.add(medal(board as unknown as Board<BoardRecord>, { scale: 0.8, isSilent: true }));
  translate(board.root);
}

/**
 * Puts the game's own phase together with the common ending. The build runs once for each
 * component and the board is then started again with new records, so elements must clear their old
 * state in reset.
 */
const boardOf = <Data extends BoardRecord>(game: Phase<Data>, build: (board: Board<Data>) => void) =>
  replayedBoard<Data>({
    phases: phasesOf(game, { tell: ['playFinalWin'], until: 'onPlayAccumulateWinDone' }),
    build,
  });

// ── Draws ────────────────────────────────────────────────────────────────────────────────────────────────────────────

function pickElement(board: Board<Draw>): Element<Draw> {
  // The number of pockets clicked so far is the index of the next pick: after two, drawOrder[2] is
  // opened, or pocket 2 if there is no order.
  const pick = () => {
    const { drawOrder, clickedList } = board.data;
    openPocket(board, drawOrder?.[clickedList.length] ?? clickedList.length);
  };
  return {
    readyDraw: () => board.host.scheduleOnce(pick, SECONDS.pick),
    // A pick still waiting must not open a pocket once the board has completed.
    onComplete: () => board.host.unschedule(pick),
  };
}

const sumElement = (board: Board<Draw>, plate: Node): Element<Draw> => ({
  // The plate outlives a replay, so the last sum is hidden before a new one is written.
  reset: () => void (plate.active = false),
  playFinalWin() {
    write(plate, getWinString(board.data.totalWin));
    plate.active = true;
  },
});

/**
 * The phase is repeated as often as picksOf says, and each round waits for onPocketClickDone
 * before the next pick is scheduled.
 */
const draw = (name: 'Draw' | 'GoldDraw') =>
  boardOf<Draw>({ tell: ['readyNextClick', 'readyDraw'], until: 'onPocketClickDone', times: picksOf }, (board) => {
    const { plate } = addPockets(board, { name, isOther: true });
    board.add(pickElement(board), sumElement(board, plate));
    finish(board, PrefabTableEnum.DrawWinBoardOther, false);
  });

// ── Wheels ───────────────────────────────────────────────────────────────────────────────────────────────────────────

/** The pockets that have won light up. */
const winnersElement = (board: Board<Wheel>): Element<Wheel> => ({
  playFinalWin() {
    // Only the keys of the awards are needed here; each is told separately, so several pockets can
    // light up for one win.
    for (const award of awardsOf(board.data).keys()) board.tell('playAccumulateWin', award);
  },
});

/**
 * A single phase that lasts until spinDone. Unlike draws, wheels pass true to finish and so show
 * their multipliers.
 */
const wheel = (name: 'Roulette' | 'GoldRoulette', winBoard: number) =>
  boardOf<Wheel>({ tell: ['spin'], until: 'spinDone' }, (board) => {
    addWheel(board, name, true);
    board.add(winnersElement(board));
    finish(board, winBoard, true);
  });

script('AutoBoards', {
  AutoDrawComponent: draw('Draw'),
  AutoGoldDrawComponent: draw('GoldDraw'),
  AutoRouletteComponent: wheel('Roulette', PrefabTableEnum.RouletteWinBoardOther),
  AutoGoldRouletteComponent: wheel('GoldRoulette', PrefabTableEnum.GoldDrawWinBoardOther),
});

/*
 * The player turns a wheel of ten pockets, and its pointer stops where the server has said. The golden wheel has a pointer for
 * each of its awards.
 */
import { instantiate, Node, Tween, tween } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import {
  MIRROR7011_WHEEL,
  mirror7011FieldShows,
  mirror7011WheelEasing,
  mirror7011WheelTurn,
} from '../../../../../v2/src/mirror7011/specials/panels';
import { Bonus3DTableEnum, PrefabTableEnum } from '../tables/records';
import { getWinString } from '../util/numbers';
import type { Board, Element } from './board';
import { addArt, addPanel, addPrefab, clipElement, Clips, nodeBelow, showOnly, write, type ClipRow } from './elements';
import { isGolden, openingOf, ownBoard, titleElement } from './frame';
import { hitMap } from './growth';
import { calculateAngles } from './pointers';
import { FlyingPrize, writeOdds } from './prizes';
import { amountOf, tierOf, type BoardRecord, type GoldRouletteExtraData, type RouletteExtraData } from './records';

/** Golden ones have awards. */
export type Wheel = BoardRecord &
  Pick<RouletteExtraData, 'wheelList'> &
  Partial<Pick<RouletteExtraData, 'pointerStopIndex'> & GoldRouletteExtraData>;

/**
 * How many pocket elements are built. The turning doesn't use it, but counts the columns of the
 * first row in `wheelList`.
 */
const POCKETS = 10;
type WheelName = 'Roulette' | 'GoldRoulette';

/**
 * Nodes count from 01, pockets from 0: index 0 gives "01" and index 9 gives "10".
 */
const digits = (index: number) => String(index + 1).padStart(2, '0');
const prefixOf = (name: WheelName) => (isGolden(name) ? 'Bonus_GoldenWheel' : 'Bonus_BaseWheel');
/** The pockets that win, in the order of the awards. */
export const awardsOf = ({ awardList, pointerStopIndex = 0 }: Wheel): readonly number[] =>
  awardList ?? [pointerStopIndex];

// ── Pockets ──────────────────────────────────────────────────────────────────────────────────────────────────────────

/** Its colour tells what it holds as the board opens. */
function pocketElement(board: Board<Wheel>, panel: Node, index: number): Element<Wheel> {
  const node = nodeBelow(panel, `Bonus_Wheel_Board_${digits(index)}`);
  const clips = new Clips(node);
  const [odds, jackpot] = [nodeBelow(node, 'Reward_FNT'), nodeBelow(node, 'Reward_JP')];
  // Row 0 is the prize as the board opens, row n the one after n multipliers. A row or column that
  // doesn't exist gives undefined.
  const prize = (row: number) => board.data.wheelList[row]?.[index];
  // Odds and jackpot exclude each other: "50" is a number and shows as "50X", while "major*2" is
  // none, so the odds hide and `Reward_Major` shows. A missing prize hides both.
  const show = (row: number) => {
    const value = amountOf(prize(row));
    odds.active = value !== undefined;
    if (value !== undefined) writeOdds(odds, value, `${value}X`);
    const tier = tierOf(prize(row));
    jackpot.active = !!tier;
    showOnly(jackpot.children, (name) => name === `Reward_${tier}`);
  };
  return {
    reset() {
      clips.rewind();
      // Row 0 alone decides the look, with 0 for a pocket without a jackpot, so later multipliers
      // change the prize but not the colour.
      const first = tierOf(prize(0)) ?? 0;
      for (const group of ['Board', 'FX'] as const)
        showOnly(nodeBelow(node, group).children, (name) => !!mirror7011FieldShows(first, group, name));
      show(0);
    },
    playHit(step) {
      // Steps count from 0, so the first hit shows row 1. Without a further row the pocket keeps
      // the prize that it has.
      if (prize(step + 1) !== undefined) show(step + 1);
    },
    playAccumulateWin(award) {
      // Each pocket hears of every award, and answers only to its own. With an `awardList` of [3,
      // 7], award 1 lights index 7, the node that ends in "08".
      if (awardsOf(board.data)[award] !== index) return;
      clips.play(`Bonus_Wheel_Board_${tierOf(prize(0)) === 'Grand' ? 'Grand' : ''}Win`);
    },
    onComplete: () => clips.stop(),
  };
}

// ── Turning ──────────────────────────────────────────────────────────────────────────────────────────────────────────

/** The player turns the wheel by a touch. */
function touchElement(board: Board<Wheel>, panel: Node): Element<Wheel> {
  const prompt = nodeBelow(panel, 'Bonus_Wheel_Tap_MSG');
  // Closed until `readySpin`, and closed again by the first turn, so that early or repeated
  // touches can't tell `spin` a second time.
  let isReady = false;
  const turn = () => {
    if (!isReady) return;
    isReady = false;
    // Once is enough here, also for all hands of the golden wheel, whose clips show it again.
    prompt.active = false;
    // Reaches both the pointers, which start to run, and the panel, whose whirl clip signals
    // `spinDone` at its end.
    board.tell('spin');
  };
  panel.on(Node.EventType.TOUCH_END, turn);
  return {
    reset: () => void (prompt.active = true),
    readySpin: () => void (isReady = true),
    playAlone: turn,
    onComplete: () => void (isReady = false),
  };
}

/** The pointers run to their pockets. */
function pointersElement(board: Board<Wheel>, panel: Node, name: WheelName): Element<Wheel> {
  const all = nodeBelow(panel, `${prefixOf(name)}_Pointer_All`);
  // A copy, since clones join `children` later. It holds only the first pointers, so the colours
  // repeat in turn: with three looks, a fourth pointer takes the first one's.
  const looks = all.children.slice();

  // An empty or absent `pointerShowList` falls back to the pockets that win, which for a plain
  // wheel is the single `pointerStopIndex`.
  const stops = () => {
    const { pointerShowList } = board.data;
    return pointerShowList?.length ? pointerShowList : awardsOf(board.data);
  };
  // Must come before the angles are set back, or a tween still running would go on turning its
  // pointer.
  const rest = () => {
    for (const pointer of all.children) Tween.stopAllByTarget(pointer);
  };

  const spin = () => {
    // Needs at least one row; wheels without any are not opened in the first place.
    const pockets = board.data.wheelList[0]!.length;
    const angles = calculateAngles(
      stops().map((stopIndex, index) => ({ index, stopIndex })),
      pockets,
    );
    // Hidden pointers are turned as well. They have no entry in `angles` and count as 0.
    for (const [index, pointer] of all.children.entries()) {
      const angle = -mirror7011WheelTurn(angles.get(index) ?? 0);
      // The duration is kept in milliseconds, and a tween takes seconds.
      tween(pointer)
        .to(MIRROR7011_WHEEL.stops / 1000, { angle }, { easing: mirror7011WheelEasing })
        .start();
    }
  };

  return {
    reset() {
      rest();
      // As many as stop somewhere, in the colours that there are.
      while (looks.length > 0 && all.children.length < stops().length)
        all.addChild(instantiate(looks[all.children.length % looks.length]!));
      // Pointers left over from a board with more stops are hidden rather than removed, so a later
      // board can use them again.
      for (const [index, pointer] of all.children.entries()) {
        pointer.active = index < stops().length;
        pointer.angle = 0;
      }
    },
    spin,
    onComplete: rest,
  };
}

/**
 * The end of the whirl clip, not that of the pointers' tweens, signals `spinDone`. With an
 * opening, the entry clip's end leaves `gameInDone` unsignalled.
 */
const panelClips = (prefix: string, whirl: string, hasOpening: boolean): ClipRow => ({
  calls: { in: `${prefix}_In`, spin: whirl, out: `${prefix}_Out` },
  next: { [`${prefix}_In`]: `${prefix}_Loop`, [whirl]: `${prefix}_Loop` },
  loops: [`${prefix}_Loop`],
  signals: { [whirl]: 'spinDone', ...(!hasOpening && { [`${prefix}_In`]: 'gameInDone' }) },
});

/** Lights that run around the wheel: a skeleton. */
const LINE: ClipRow = {
  calls: { in: 'Bonus_BaseWheel_In', out: null },
  next: { Bonus_BaseWheel_In: 'Bonus_BaseWheel_Loop' },
  loops: ['Bonus_BaseWheel_Loop'],
};

/**
 * Goes straight into its loop at `in`, with no entry clip before it.
 */
const running = (clip: string): ClipRow => ({ calls: { in: clip, out: null }, loops: [clip] });
/** At others' places by the wheel's kind: what runs around it, and with which clip. */
const OTHERS_LIGHTS = {
  Roulette: { WheelLine: running('Bonus_BaseWheel_Loop') },
  GoldRoulette: { GoldWheelBase: running('Golden_Wheel_Loop'), GoldWheelDragon: running('Golden_Wheel_Dragon') },
} as const satisfies Readonly<Record<WheelName, Readonly<Record<string, ClipRow>>>>;

// ── The sum ──────────────────────────────────────────────────────────────────────────────────────────────────────────

/** The win of each award flies into the wheel's middle. */
function sumElement(board: Board<Wheel>, panel: Node, name: WheelName): Element<Wheel> {
  const flying = new FlyingPrize(addPrefab(board, PrefabTableEnum[`${name}Fly`]), 'Reward_FNT');
  const label = nodeBelow(panel, 'TotalScore');
  const logo = new Clips(label);
  // The flying prize has an element of its own, which has to be on the board too.
  board.add(flying.element);
  return {
    reset: () => write(label, ''),
    playAccumulateWin(award) {
      const { wheelList, totalWin, totalWinRunningList, eachWinRunningList } = board.data;
      const pocket = awardsOf(board.data)[award] ?? 0;
      // The last row holds the prize after all multipliers, whatever their number.
      const prize = wheelList.at(-1)?.[pocket];
      // A plain wheel has neither list of wins, so both the flying win and the label show
      // `totalWin`. A golden one flies the win of this award, then writes the running total at the
      // same index.
      flying.fly(
        {
          prize,
          win: getWinString(eachWinRunningList?.[award] ?? totalWin),
          from: nodeBelow(panel, `Bonus_Wheel_Board_${digits(pocket)}`),
          to: label,
        },
        () => {
          write(label, getWinString(totalWinRunningList?.[award] ?? totalWin));
          // The signal waits for the logo's clip, which is chosen by whether the prize is a number
          // or a jackpot.
          logo.play(`Bonus_WheelLOGO_Score_${amountOf(prize) === undefined ? 'JP' : 'FNT'}`, () =>
            board.signal('onPlayAccumulateWinDone'),
          );
        },
      );
    },
    onComplete: () => logo.stop(),
  };
}

// ── Both boards ──────────────────────────────────────────────────────────────────────────────────────────────────────

/** The wheel with its pockets and pointers. Another player's turns by itself. */
export function addWheel(board: Board<Wheel>, name: WheelName, isOther: boolean): Node {
  const isGold = isGolden(name);
  // Another player's panel takes its own entry, loop and exit clips, such as
  // `Players_GoldenWheel_In`, but the whirl clip and the node names keep the `Bonus` prefix.
  const prefix = prefixOf(name);
  const panel = addPanel(board.root, isOther ? `${name}MainOther` : `${name}Wheel`, isOther);
  const title = nodeBelow(panel, `${prefix}_MSG`);
  title.active = !isOther;
  // Others' wheels get no touch element, so nothing added here tells them `spin`; whoever runs the
  // board has to.
  board.add(
    clipElement(
      board,
      panel,
      panelClips(isOther ? prefix.replace('Bonus', 'Players') : prefix, `${prefix}_Whirl`, isGold && !isOther),
    ),
    ...(isOther ? [] : [titleElement(title), touchElement(board, panel)]),
    pointersElement(board, panel, name),
    ...Array.from({ length: POCKETS }, (_, i) => pocketElement(board, panel, i)),
    ...Object.entries(isOther ? OTHERS_LIGHTS[name] : { WheelLine: LINE }).map(([art, row]) =>
      clipElement(board, addArt(panel, art, isOther), row),
    ),
  );
  return panel;
}

function build(board: Board<Wheel>, name: WheelName): void {
  const panel = addWheel(board, name, false);
  board.add(
    sumElement(board, panel, name),
    hitMap(board, addArt(board.root, 'RouletteHit'), {
      show: Bonus3DTableEnum[name],
      multipliers: ['Bonus_Hit_FNT', 'Bonus_Hit_FNT'],
      struck: () => [],
    }),
  );
  if (isGolden(name)) openingOf(board, PrefabTableEnum.GoldRouletteOpen);
}

/**
 * The game phase tells `readySpin`, which only unlocks the touch. The wheel turns once the player
 * touches it, and the phase lasts until `spinDone`.
 */
const wheel = (name: WheelName) =>
  ownBoard<Wheel>({
    name,
    game: { tell: ['readySpin'], until: 'spinDone', byHand: true },
    // One for a plain wheel, else the length of `awardList`; an empty list means no awards, not
    // one.
    awards: (data) => awardsOf(data).length,
    build: (board) => build(board, name),
  });

script('Wheels', { RouletteComponent: wheel('Roulette'), GoldRouletteComponent: wheel('GoldRoulette') });

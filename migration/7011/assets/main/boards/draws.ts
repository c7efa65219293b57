/*
 * The player opens one of five pockets, or several golden ones. What each pick pays is settled: he only chooses where it comes
 * out.
 */
import { Color, Component, Node, Renderable } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { Bonus3DTableEnum, PrefabTableEnum } from '../tables/records';
import { showWords } from '../util/i18n';
import { getWinString } from '../util/numbers';
import type { Board, Element } from './board';
import { addArt, addPanel, addPrefab, clipElement, Clips, nodeBelow, showOnly, write, type ClipRow } from './elements';
import { isGolden, openingOf, ownBoard, titleElement } from './frame';
import { hitMap } from './growth';
import { FlyingPrize } from './prizes';
import { amountOf, tierOf, type BoardRecord, type DrawExtraData, type GoldDrawMedalExtraData } from './records';

/** Golden ones have awards. */
export type Draw = BoardRecord & Pick<DrawExtraData, 'drawList' | 'clickedList'> & Partial<GoldDrawMedalExtraData>;

/**
 * The number of pocket nodes in the art, and so also the limit of picksOf: a pick beyond it would
 * find no shut pocket.
 */
const POCKETS = 5;

interface Which {
  readonly name: DrawName;
  /** Another player's: it opens by itself, in the order of its record. */
  readonly isOther: boolean;
}

/**
 * Indices count from 0 and node names from 01, so index 4 gives "05".
 */
const digits = (index: number) => String(index + 1).padStart(2, '0');
/**
 * Without an awardList there is one pick. Three awards give 3, seven give 5, and an empty list
 * gives 0, which leaves the choosing out altogether.
 */
export const picksOf = ({ awardList }: Draw) => Math.min(POCKETS, awardList?.length ?? 1);

/**
 * The values are also parts of names: they make up the art names such as GoldDrawMain and
 * GoldDrawHouse and pick the entry of Bonus3DTableEnum, so they can't be changed alone.
 */
type DrawName = 'Draw' | 'GoldDraw';
/** "RedPocket_01" */
const pocketName = (name: DrawName) => (isGolden(name) ? 'GoldenPocket' : 'RedPocket');

// ── Pockets ──────────────────────────────────────────────────────────────────────────────────────────────────────────

const CLICK = 'Bonus_RedPocket_Button_Click';
const [DARK, LIT] = [new Color(110, 100, 130), Color.WHITE];

/**
 * Lighting writes plain white and doesn't bring back an earlier colour, so a picture with a tint
 * of its own would lose it.
 */
const dim = (node: Node, isDark: boolean) => {
  for (const picture of node.getComponentsInChildren(Renderable)) picture.color = isDark ? DARK : LIT;
};

/** One pocket with its shadow and its prize. */
function pocketElement(board: Board<Draw>, card: Clips, index: number, { name, isOther }: Which): Element<Draw> {
  const score = new Clips(nodeBelow(board.root, `Bonus_RedPocket_Score_${digits(index)}`));
  const shadow = new Clips(nodeBelow(board.root, `Bonus_RedPocket_Shadow_${digits(index)}`));
  const amount = nodeBelow(score.node, 'FNT');
  /** Of the pick that has opened it: its column, and -1 while it is shut. */
  const pick = () => board.data.clickedList.indexOf(index);
  // A row of drawList is a stage of the growth and a column is a pick. Where there is no amount,
  // as for a jackpot or a pocket that is still shut, the label keeps what it has.
  const writeRow = (row: number) => {
    const value = amountOf(board.data.drawList[row]?.[pick()]);
    if (value !== undefined) write(amount, getWinString(value));
  };

  // Needs the pocket to be in clickedList already, as its column comes from its place there. With
  // [4, 0], pocket 0 takes column 1.
  const open = () => {
    const tier = tierOf(board.data.drawList[0]?.[pick()]);
    const ending = tier === 'Grand' ? 'GrandClick' : 'Click';
    // Writing a row leaves the label alone for a jackpot, so the amount of an earlier play would
    // otherwise stay beside the mark.
    write(amount, '');
    writeRow(0);
    // A prize without a tier matches no name, which puts out every mark.
    showOnly(nodeBelow(score.node, 'Marks').children, (name) => name === `JP_${tier}`);
    dim(card.node, false);
    dim(score.node, false);
    score.play(`Bonus_RedPocket_Score_${ending}`);
    shadow.play(`Bonus_RedPocket_Shadow_${ending}`, () => {
      if (isOther && isGolden(name) && tier !== 'Grand') shadow.hide();
    });
    // The round ends with this clip, not with the touch. With three picks the first two just
    // signal, while the third first tells the elements that the choosing is over.
    card.play(tier === 'Grand' ? `Bonus_${pocketName(name)}_Button_GrandClick` : CLICK, () => {
      if (board.data.clickedList.length === picksOf(board.data)) board.tell('onCardClickDone');
      board.signal('onPocketClickDone');
    });
  };

  return {
    // The same elements serve play after play, so whatever a play has dimmed or shown is put back
    // here.
    reset() {
      card.rewind();
      dim(card.node, false);
      score.hide();
      shadow.hide();
    },
    in: () => shadow.loop('Bonus_RedPocket_Shadow_Loop'),
    clickedChange(picked) {
      // The opened pocket plays, those still shut go dark until readyNextClick, and those opened
      // earlier are left as they are. After the last pick no such call follows, so the rest stay
      // dark.
      if (picked === index) open();
      else if (pick() < 0) {
        dim(card.node, true);
        if (isOther && !isGolden(name)) shadow.play('Bonus_RedPocket_Shadow_Out');
      }
    },
    readyNextClick() {
      if (pick() < 0) dim(card.node, false);
    },
    // Row 0 was written when the pocket opened, so growth step 0 shows row 1.
    playHit: (step) => writeRow(step + 1),
    // Awards are numbered like picks, so the pocket whose prize is now flying to the sum is the
    // one that dims.
    playAccumulateWin(award) {
      if (pick() === award) dim(score.node, true);
    },
    out: () => shadow.play('Bonus_RedPocket_Shadow_Out', () => shadow.hide()),
    onComplete() {
      for (const clips of [card, score, shadow]) clips.stop();
    },
  };
}

/**
 * The index must be stored before anyone is told, because the pocket finds its prize by its place
 * in the list. The caller makes sure that it isn't there yet: a duplicate would count as a pick
 * and end the choosing too early.
 */
export function openPocket(board: Board<Draw>, index: number): void {
  board.data.clickedList.push(index);
  board.tell('clickedChange', index);
  board.tell('onCardClick', index);
}

/** Pockets that are still shut can be touched, one after the other. */
function touchElement(board: Board<Draw>, cards: readonly Clips[]): Element<Draw> {
  // Each readyDraw allows one pick. It is taken back before the pocket opens, so a second touch
  // during the clip does nothing.
  let isReady = false;
  const pick = (index: number) => {
    if (!isReady || board.data.clickedList.includes(index)) return;
    isReady = false;
    openPocket(board, index);
  };
  // Listeners are attached once, when the board is built; a play just switches isReady.
  for (const [index, { node }] of cards.entries())
    nodeBelow(node, 'Touch_Button').on(Node.EventType.TOUCH_END, () => pick(index));
  return {
    readyDraw: () => void (isReady = true),
    // Takes the first pocket that is still shut. As picks never exceed the pockets, there is one
    // whenever a pick is allowed, provided the record's list began empty.
    playAlone: () => pick(cards.findIndex((_, index) => !board.data.clickedList.includes(index))),
    onComplete: () => void (isReady = false),
  };
}

// ── Around the pockets ───────────────────────────────────────────────────────────────────────────────────────────────

const logo = (isGold: boolean): ClipRow => ({
  calls: {
    in: 'Bonus_RedPocket_Times_Loop',
    showRoundCount: 'Bonus_RedPocket_Times_Add',
    [isGold ? 'onCardClickDone' : 'onCardClick']: 'Bonus_RedPocket_Times_Out',
  },
  loops: ['Bonus_RedPocket_Times_Loop'],
});

/** The pockets, and how they beckon until one is opened. */
const panelClips = (prefix: string, isGold: boolean): ClipRow => ({
  calls: { in: `${prefix}_In`, out: `${prefix}_Out` },
  next: { [`${prefix}_In`]: `${prefix}_Loop` },
  loops: [`${prefix}_Loop`],
  signals: isGold ? {} : { [`${prefix}_In`]: 'gameInDone' },
});
/**
 * Golden pockets go on beckoning until the last pick is done, since several are opened; a plain
 * board stops at its single pick.
 */
const beckoning = (prefix: string, isGold: boolean): ClipRow => ({
  calls: { onGameInDone: `${prefix}_Select_In`, [isGold ? 'onCardClickDone' : 'onCardClick']: `${prefix}_Select_Out` },
  next: { [`${prefix}_Select_In`]: `${prefix}_Select_Loop` },
  loops: [`${prefix}_Select_Loop`],
  stays: true,
});

/** Others' never stop. */
const beckonsOn = (prefix: string): ClipRow => ({
  calls: { in: `${prefix}_Select_Loop` },
  loops: [`${prefix}_Select_Loop`],
  stays: true,
});

/** How many pockets the player may still open. */
function picksLeft(board: Board<Draw>, { isOther }: Which): Element<Draw> {
  const message = nodeBelow(board.root, 'Bonus_RedPocket_Select_MSG');
  let left = 1;
  // A count of 3 shows the words ending in 03. There are none for 0, so after the last pick the
  // message keeps its text.
  const show = (count: number) => {
    if (count > 0) showWords(message, `Bonus_RedPocket_Select_MSG_${digits(count - 1)}`);
  };
  return {
    reset(data) {
      left = picksOf(data);
      // The player's own golden board counts up to them as it opens.
      show(isOther ? left : 1);
    },
    showRoundCount: show,
    // With three picks the message goes to 2 and then 1, and the third leaves it there.
    onCardClick: () => show(--left),
  };
}

/** The win of each pick flies down to the sum, whose plate comes with the first of them. */
function sumElement(board: Board<Draw>, { cards, plate }: Pockets, isGold: boolean): Element<Draw> {
  // The flying prize joins the board at once, while build is still making its list, so it is told
  // things before the elements of that list.
  const flying = new FlyingPrize(addArt(board.root, 'DrawFly'), 'Reward_RedPocket_FNT');
  const sum = new Clips(plate);
  board.add(flying.element);
  return {
    reset: () => sum.hide(),
    playAccumulateWin(award) {
      // The plate appears with the first award and must read 0 until that prize lands, not the sum
      // of an earlier play.
      if (award === 0) write(plate, getWinString(0));
      plate.active = true;
      const { drawList, clickedList, multiplierShowList, totalWin, totalWinRunningList } = board.data;
      // The last row holds the prizes after all growth, and the award's number is the column.
      const prize = drawList.at(-1)?.[award];
      const amount = amountOf(prize);
      flying.fly(
        {
          prize,
          win: getWinString(amount ?? 0),
          // A golden jackpot says itself what has multiplied it.
          multiplier: isGold ? undefined : multiplierShowList.at(-1),
          from: cards[clickedList[award] ?? 0]!.node,
          to: plate,
        },
        () => {
          // Runs when the prize has landed. Running totals of 40_000, 90_000 and 170_000 make
          // award 1 show 90; without them the whole win is shown. The next award waits for the
          // signal after the plate's clip.
          write(plate, getWinString(totalWinRunningList?.[award] ?? totalWin));
          sum.play(`Bonus_RedPocket_Score_${amount === undefined ? 'JP' : 'FNT'}`, () =>
            board.signal('onPlayAccumulateWinDone'),
          );
        },
      );
    },
    onComplete: () => sum.stop(),
  };
}

type ShowsCount = (count: number) => void;

/** The opening's clip counts up how many pockets the player may open, as far as he has won them. */
export class DrawRoundsEventComponent extends Component {
  private show: ShowsCount | undefined;
  /**
   * Counts the events of this play, not the number that an event names.
   */
  private calls = 0;
  private maxCount = 0;

  setTimesShow(show: ShowsCount): void {
    this.show = show;
  }
  setMaxCount(count: number): void {
    this.maxCount = count;
  }
  /**
   * Needed before each play: calls left over from the last one would use up the limit, and the
   * count would stand still.
   */
  resetCount(): void {
    this.calls = 0;
  }

  /**
   * These begin at 2 because the message already shows 1 when a play is reset.
   */
  Times02Show(): void {
    this.tell(2);
  }
  Times03Show(): void {
    this.tell(3);
  }
  Times04Show(): void {
    this.tell(4);
  }
  Times05Show(): void {
    this.tell(5);
  }

  private tell(count: number): void {
    // For three picks the limit is 2, so the events for 2 and 3 pass, and those for 4 and 5 are
    // dropped. A single pick has limit 0 and passes none.
    if (++this.calls <= this.maxCount) this.show?.(count);
  }
}

function opening(board: Board<Draw>): Element<Draw> {
  const node = openingOf(board, PrefabTableEnum.GoldDrawOpen);
  // Reuses the component if the opening already carries one; with a second, the limit could be set
  // on one while the clip's events reach the other.
  const rounds = node.getComponent(DrawRoundsEventComponent) ?? node.addComponent(DrawRoundsEventComponent);
  // Goes to the whole board, so the message and the logo's clip change together.
  rounds.setTimesShow((count) => board.tell('showRoundCount', count));
  return {
    reset(data) {
      rounds.resetCount();
      // One less than the picks, as the first is shown without an event.
      rounds.setMaxCount(picksOf(data) - 1);
    },
  };
}

// ── Both boards ──────────────────────────────────────────────────────────────────────────────────────────────────────

/** Pockets whose prizes a step changes. */
function struckBy({ drawList, clickedList }: Draw, step: number): readonly string[] | undefined {
  // Step 0 compares rows 0 and 1. After the last row there is nothing to compare, and no pocket is
  // named.
  const [before, after] = [drawList[step], drawList[step + 1]];
  if (!before || !after) return undefined;
  // Prizes are compared as they stand in the record, so 'major' to 'major*2' is a change too. If
  // both of the picks [4, 0] have changed, the names end in 05 and 01.
  const changed = clickedList.filter((_, pick) => before[pick] !== after[pick]);
  return changed.length > 0 ? changed.map((index) => `Bonus_Hit_RedPocket_${digits(index)}`) : undefined;
}

/** A skeleton. */
const LANTERN: ClipRow = { calls: { in: 'In', out: 'Out' }, next: { In: 'Loop' }, loops: ['Loop'] };

interface Pockets {
  readonly cards: readonly Clips[];
  /** For the sum. */
  readonly plate: Node;
}

/** The pockets with what stands around them. */
export function addPockets(board: Board<Draw>, which: Which): Pockets {
  const { name, isOther } = which;
  const isGold = isGolden(name);
  const pocket = pocketName(name);
  const prefix = `Bonus_${pocket}`;
  const house = addArt(board.root, `${name}House`, isOther);
  const panel = addPanel(board.root, `${name}Main${isOther ? 'Other' : ''}`, isOther);
  const title = nodeBelow(panel, `${prefix}_MSG`);
  const cards = Array.from({ length: POCKETS }, (_, i) => new Clips(nodeBelow(panel, `${pocket}_${digits(i)}`)));
  // Others' boards say nothing to the player, and leave him his view.
  title.active = nodeBelow(house, 'Lantern').active = !isOther;
  board.add(
    clipElement(
      board,
      panel,
      isOther ? panelClips(isGold ? 'Players_GoldenPocket' : 'Players_Pocket', false) : panelClips(prefix, isGold),
    ),
    clipElement(board, nodeBelow(panel, 'Board'), isOther ? beckonsOn(prefix) : beckoning(prefix, isGold)),
    clipElement(board, nodeBelow(house, 'Bonus_RedPocketLOGO_All'), logo(isGold)),
    ...(isOther ? [] : [titleElement(title)]),
    picksLeft(board, which),
    ...cards.map((card, i) => pocketElement(board, card, i, which)),
  );
  // Looked for below the panel, not from the root, because the art above the pockets can have a
  // House of its own.
  return { cards, plate: nodeBelow(panel, 'House') };
}

function build(board: Board<Draw>, name: DrawName): void {
  const isGold = isGolden(name);
  // The pockets' elements are added here, before those below, and so hear every call first:
  // readyNextClick lights the shut pockets before readyDraw lets them be touched.
  const pockets = addPockets(board, { name, isOther: false });
  board.add(
    touchElement(board, pockets.cards),
    sumElement(board, pockets, isGold),
    hitMap(board, addPrefab(board, PrefabTableEnum.DrawHit), {
      show: Bonus3DTableEnum[name],
      multipliers: ['Bonus_Hit_RedPocket_FX', 'Bonus_Hit_RedPocket_FX'],
      struck: struckBy,
    }),
  );
  if (isGold) board.add(clipElement(board, nodeBelow(board.root, 'Lantern'), LANTERN), opening(board));
}

/**
 * Choosing is one phase played once for each pick, and it ends when the opened pocket's clip is
 * over. Picks and awards come from the same function, so as many prizes are counted as pockets
 * were opened.
 */
const draw = (name: DrawName) =>
  ownBoard<Draw>({
    name,
    game: { tell: ['readyNextClick', 'readyDraw'], until: 'onPocketClickDone', byHand: true, times: picksOf },
    awards: picksOf,
    build: (board) => build(board, name),
  });

// The keys are the names by which the classes are looked up, such as GoldDrawComponent, so
// renaming one affects whoever asks for it by name.
script('Draws', { DrawRoundsEventComponent, DrawComponent: draw('Draw'), GoldDrawComponent: draw('GoldDraw') });

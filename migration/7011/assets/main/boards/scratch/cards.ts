/*
 * Eight fields under a cover. The player rubs it away, or lets the button do it; then the fields that win are marked one after
 * the other. A critical card has a second cover, over what multiplies the sum. All of it is settled before the card is seen.
 */
import { Node, Tween, tween } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { ScratchComponent } from '../../../../room/specials/ScratchComponent';
import { BaseFXBonusComponent } from '../../effects/bonus/BonusProxy';
import { PerformanceMaskEvent } from '../../effects/events';
import { SoundEvent } from '../../effects/sound/events';
import { notify } from '../../framework/mvc';
import { I18nTableEnum, PrefabTableEnum, SoundTableEnum } from '../../tables/records';
import { I18nUtil, translate } from '../../util/i18n';
import { getWinString } from '../../util/numbers';
import { replayedBoard } from '../auto/replayed';
import { Board, type Element, type Phase } from '../board';
import { addArt, addPrefab, clipElement, Clips, nodeBelow, write, type ClipRow } from '../elements';
import { amountOf } from '../records';
import { cardMedal } from './medal';

/** Amounts are thousandths of a credit. */
export interface ScratchExtraData {
  /** 1 plain, 2 of the boss, 3 critical. */
  readonly cardType: 1 | 2 | 3;
  /** Of each field. */
  readonly scratchedAwards: readonly string[];
  /** The fields that win, in the order in which they are marked. */
  readonly awardIndex: readonly number[];
  readonly winWithoutMultiplier: number;
  readonly multiplier: number;
  readonly totalWin: number;
}

type Card = Board<ScratchExtraData>;

/** Servers leave out what has its usual value. A special award is a sum alone, which the first field shows. */
const recordOf = ({ totalWin = 0, ...settled }: Partial<ScratchExtraData>): ScratchExtraData => ({
  cardType: 1,
  scratchedAwards: [String(totalWin)],
  awardIndex: [0],
  winWithoutMultiplier: totalWin,
  multiplier: 1,
  ...settled,
  totalWin,
});

const PHASES: readonly Phase<ScratchExtraData>[] = [
  { tell: ['in'], until: 'gameInDone' },
  { tell: ['readyDraw'], until: 'onScratchDone', byHand: true },
  {
    tell: ['playAccumulateWin'],
    until: 'onPlayAccumulateWinDone',
    times: ({ awardIndex }) => awardIndex.length,
  },
  { tell: ['readyNextClick'], until: 'onScratchDone', byHand: true },
  { tell: ['play'], until: 'gameEnd' },
];

const SOUNDS = { rubs: 2204, wins: 2205 };
const FIELDS = 8;
const MARK = { seconds: 0.25, pause: 0.35 };

function fieldsElement(board: Card, card: Node): Element<ScratchExtraData> {
  const fields = Array.from({ length: FIELDS }, (_, i) => nodeBelow(card, `Points_${i}`));
  const factor = nodeBelow(card, 'ScratchCard_Multiplier');
  const marks = fields.map((field) => nodeBelow(field, 'ScratchCard_Select'));
  const clean = () => {
    for (const mark of marks) {
      Tween.stopAllByTarget(mark);
      mark.active = false;
    }
  };
  return {
    reset({ scratchedAwards, multiplier }) {
      clean();
      for (const [i, field] of fields.entries()) {
        const award = scratchedAwards[i] ?? '';
        const amount = amountOf(award);
        write(field, amount === undefined ? award : getWinString(amount));
      }
      factor.active = true;
      write(factor, `×${multiplier}`);
    },
    playAccumulateWin(award) {
      const done = () => board.signal('onPlayAccumulateWinDone');
      const mark = marks[board.data.awardIndex[award]!];
      if (!mark) return done();
      mark.active = true;
      mark.setScale(2, 2, 1);
      tween(mark)
        .to(MARK.seconds, { scale: { x: 1, y: 1 } }, { easing: 'backOut' })
        .delay(MARK.pause)
        .call(done)
        .start();
    },
    onComplete: clean,
  };
}

/** The fields' cover comes first: the winners are marked while the other one may still be closed. Others' cards have none. */
function coversElement(board: Card, card: Node): Element<ScratchExtraData> {
  const covers = card.getComponentsInChildren(ScratchComponent);
  const button = nodeBelow(card, 'ScratchCard_Button');
  /** Shows how it is done, until the player does it. */
  const hand = covers.length > 0 ? new Clips(addArt(board.root, 'ScratchCardHand')) : undefined;
  const open = new Set<ScratchComponent>();
  let awaited: readonly ScratchComponent[] = covers;
  let isTouched = false;

  const touch = () => {
    if (!isTouched) hand?.play('ScratchCard_Hand_Out');
    isTouched = true;
  };
  const check = () => {
    button.active = open.size < covers.length;
    if (awaited.every((cover) => open.has(cover))) board.signal('onScratchDone');
  };
  const uncover = (...all: readonly ScratchComponent[]) => {
    for (const cover of all) {
      cover.unregisterTouchEvents();
      cover.revealAll();
      open.add(cover);
    }
    check();
  };
  const wait = (which: readonly ScratchComponent[]) => {
    awaited = which;
    check();
  };

  for (const cover of covers) {
    cover.stopOnThreshold = true;
    cover.setStartScratchCallback(() => {
      touch();
      notify(SoundEvent.PLAY, SOUNDS.rubs);
    });
    cover.setCompleteCallback(() => uncover(cover));
  }
  const uncoverAll = () => {
    touch();
    uncover(...covers);
  };
  if (covers.length > 0) nodeBelow(button, 'ScratchCard_Sprite').on(Node.EventType.TOUCH_END, uncoverAll);

  return {
    reset() {
      open.clear();
      isTouched = false;
      button.active = true;
      hand?.hide();
      write(button, I18nUtil.getTextByID(I18nTableEnum.Scratch_Reveal));
      for (const cover of covers) cover.reset();
    },
    readyDraw() {
      if (!isTouched) hand?.loop('ScratchCard_Hand_Loop');
      wait(covers.slice(0, 1));
    },
    readyNextClick: () => wait(covers),
    playAlone: uncoverAll,
    onComplete() {
      hand?.hide();
      for (const cover of covers) cover.unregisterTouchEvents();
    },
  };
}

function cardClips(type: ScratchExtraData['cardType']): ClipRow {
  const [into, idle, out] = ['In', 'Idle', 'Out'].map(
    (name) => `Bonus_ScratchCard_${type === 3 ? 'Ex_' : ''}${name}`,
  ) as [string, string, string];
  return { calls: { in: into, out }, next: { [into]: idle }, loops: [idle], signals: { [into]: 'gameInDone' } };
}

/** What is heard of the player's own card, and the darkness around it. */
function surroundings(): Element<ScratchExtraData> {
  let isDark = false;
  const stopMusic = () => notify(SoundEvent.STOP_BY_ID, SoundTableEnum.Feature_Background_5);
  return {
    in() {
      isDark = true;
      notify(PerformanceMaskEvent.SHOW);
      notify(SoundEvent.PLAY, SoundTableEnum.Feature_Background_5);
    },
    playAccumulateWin: () => notify(SoundEvent.PLAY, SOUNDS.wins),
    out: stopMusic,
    onComplete() {
      stopMusic();
      if (isDark) notify(PerformanceMaskEvent.HIDE);
      isDark = false;
    },
  };
}

function build(board: Card, { cardType }: ScratchExtraData, isOther: boolean): void {
  const card = addPrefab(board, PrefabTableEnum[`ScratchCard0${cardType}${isOther ? 'Other' : ''}`], { isOther });
  board.add(clipElement(board, card, cardClips(cardType)), fieldsElement(board, card), coversElement(board, card));
  if (!isOther) board.add(surroundings());
  board.add(cardMedal(board, isOther));
  translate(board.root);
}

/** A row of the tables for each kind of card: a node shows always the same kind. */
class ScratchCardComponent extends BaseFXBonusComponent<Partial<ScratchExtraData>> {
  private readonly board: Card = new Board(this, PHASES, () => this.onComplete());

  protected override initFX(): void {
    build(this.board, recordOf(this.data.extra), false);
  }

  protected override playFX(): void {
    this.board.start(recordOf(this.data.extra));
  }

  protected override onCompleteFX(): void {
    this.board.stop();
  }
}

const AutoScratchCardComponent = replayedBoard<ScratchExtraData>({
  phases: PHASES,
  build: (board, record) => build(board, record, true),
  recordOf,
});

script('ScratchCards', { ScratchComponent, ScratchCardComponent, AutoScratchCardComponent });

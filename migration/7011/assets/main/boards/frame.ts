/* What surrounds the game on the player's own boards: backdrop, coins, a golden opening, the sum, and the way from one to the next. */
import type { Node } from '../../../../../hosted/engine';
import type { Constructor } from '../../../../../hosted/engine/class-registry';
import { MIRROR7011_PANEL_SOUNDS } from '../../../../../v2/src/mirror7011/specials/panels';
import { BaseFXBonusComponent } from '../effects/bonus/BonusProxy';
import { SoundEvent } from '../effects/sound/events';
import { notify } from '../framework/mvc';
import { PrefabTableEnum } from '../tables/records';
import { translate } from '../util/i18n';
import { getWinString } from '../util/numbers';
import { Board, type Element, type Phase } from './board';
import { addPrefab, clipElement, write, type ClipRow } from './elements';
import { medal } from './medal';
import type { BoardRecord } from './records';

const BACKDROP: ClipRow = {
  calls: { in: 'Black_In', end: 'Black_Out' },
  next: { Black_In: 'Black_Loop' },
  loops: ['Black_Loop'],
  signals: { Black_Out: 'blackEnd' },
};
const COINS: ClipRow = {
  calls: { in: 'Bonus_CoinRain_In', onGameInDone: null, playTotalWin: 'Bonus_CoinRain_TotalWin' },
};
/** Golden boards open with a show of their own, and have coins only for their sum. */
const GOLD_COINS: ClipRow = { calls: { playTotalWin: 'Bonus_CoinRain_TotalWin' } };
const GRAND: ClipRow = {
  calls: { playGrandWin: 'Bonus_Grand', playTotalWin: null },
  signals: { Bonus_Grand: 'grandWinEnd' },
};
const TOTAL: ClipRow = {
  calls: { playTotalWin: 'Bonus_TotalWin', play: null },
  signals: { Bonus_TotalWin: 'totalWinEnd' },
};

const OPENING: ClipRow = {
  calls: { in: 'Bonus_Golden_Opening', onGameInDone: null },
  signals: { Bonus_Golden_Opening: 'gameInDone' },
};

/** Golden boards open with it. */
export function openingOf(board: Pick<Board<never>, 'root' | 'signal' | 'add'>, prefab: number): Node {
  const node = addPrefab(board, prefab);
  board.add(clipElement(board, node, OPENING));
  return node;
}

/** Says what the player can do, until he has. */
export const titleElement = (node: Node): Element => ({
  in: () => void (node.active = true),
  spin: () => void (node.active = false),
  readyMultiplierGrowth: () => void (node.active = false),
  playAccumulateWin: () => void (node.active = false),
});

/** As the tables name them: "GoldDrawBlack". */
export type BoardName = 'Draw' | 'GoldDraw' | 'Roulette' | 'GoldRoulette';
export const isGolden = (name: BoardName): boolean => name.startsWith('Gold');

/** Shows a grand jackpot, and then the sum. */
export function addWinBoard<Data extends BoardRecord>(board: Board<Data>, prefab: number, isOther = false): void {
  const [grand, total] = addPrefab(board, prefab, { isOther }).children;
  board.add(
    {
      reset({ grandWin, totalWin }) {
        if (grand) write(grand, getWinString(grandWin));
        if (total) write(total, getWinString(totalWin));
      },
    },
    ...(grand ? [clipElement(board, grand, GRAND)] : []),
    ...(total ? [clipElement(board, total, TOTAL)] : []),
  );
}

/** The game itself comes between backdrop and sum. */
type Build<Data> = (board: Board<Data>) => void;

function surround<Data extends BoardRecord>(board: Board<Data>, name: BoardName, build: Build<Data>) {
  const music = MIRROR7011_PANEL_SOUNDS[isGolden(name) ? 'gold-draw' : 'draw'].song;
  board.add(clipElement(board, addPrefab(board, PrefabTableEnum[`${name}Black`]), BACKDROP));
  build(board);
  const rain = addPrefab(board, PrefabTableEnum[`${name}CoinRain`]);
  board.add(clipElement(board, rain, isGolden(name) ? GOLD_COINS : COINS), {
    in: () => notify(SoundEvent.PLAY, music),
    onComplete: () => notify(SoundEvent.STOP_BY_ID, music),
  });
  addWinBoard(board, PrefabTableEnum[`${name}WinBoard`]);
  board.add(medal(board as unknown as Board<BoardRecord>));
  translate(board.root);
}

/** From `game`, in which the prizes come out, over their growth and what `prizes` shows of them, to the medal. */
export const phasesOf = <Data extends BoardRecord>(game: Phase<Data>, prizes: Phase<Data>): readonly Phase<Data>[] => [
  { tell: ['in'], until: 'gameInDone' },
  { tell: ['onGameInDone'] },
  game,
  { tell: ['readyMultiplierGrowth'], until: 'onMultiplierGrowthDone', when: ({ multiplierFlag }) => multiplierFlag },
  prizes,
  { tell: ['out'] },
  { tell: ['playGrandWin'], until: 'grandWinEnd', when: ({ grandFlag }) => grandFlag },
  { tell: ['playTotalWin'], until: 'totalWinEnd' },
  { tell: ['play'], until: 'gameEnd' },
];

interface OwnBoard<Data> {
  readonly name: BoardName;
  readonly game: Phase<Data>;
  /** Each of so many goes to the sum. */
  readonly awards: (data: Data) => number;
  readonly build: Build<Data>;
}

/** A board that the player plays himself. Its node is made once and plays again and again. */
export const ownBoard = <Data extends BoardRecord>({
  name,
  game,
  awards,
  build,
}: OwnBoard<Data>): Constructor<BaseFXBonusComponent> =>
  class extends BaseFXBonusComponent<Data> {
    private readonly board = new Board<Data>(
      this,
      [
        ...phasesOf(game, { tell: ['playAccumulateWin'], until: 'onPlayAccumulateWinDone', times: awards }),
        { tell: ['end'], until: 'blackEnd' },
      ],
      () => this.onComplete(),
    );

    protected override initFX(): void {
      surround(this.board, name, build);
    }

    protected override playFX(): void {
      this.board.start(this.data.extra);
    }

    protected override onCompleteFX(): void {
      this.board.stop();
    }
  };

import type { MarlSourceId } from '../sources';

/** Games with a panel in which players choose what to fish for: all but these. */
export type AutoFishGame = Exclude<MarlSourceId, 5005>;

export const AUTO_FISH_PREFAB = '22FWoGvX5FCZgca1P4LWvy';
export const AUTO_FISH_ROOT = 'AutoFishing';
export const AUTO_FISH_WORDS = 'Lang_zh/Self/autoFishing.plist';
/** Words that begin so are called the same in all games. */
export const COMMON_WORD = 'autofishing_';
export const SELECT_TITLE = 'autofishing_word';
export const RESULTS_TITLE = 'autofishing_word02';

interface PanelArt {
  readonly title: string;
  /** A picture for each kind of fish, by its number. */
  readonly icons: string;
  /** Under each fish. */
  readonly plate: string;
  /** The window of the chosen fish hangs from its node, and doesn't lie about it. */
  readonly hangs?: true;
}

export const AUTO_FISH_ART: Readonly<Record<AutoFishGame, PanelArt>> = {
  5001: {
    title: 'lorva_help_zidongbuyu',
    icons: '95j6b1C9RFKpQcf83EWQ6w',
    plate: '2cE4ZkSH1NzJn+euG+V2rT',
    hangs: true,
  },
  5004: { title: 'autofishing_title', icons: 'a9uFKBlqxNpJUrRihvwFX5', plate: '3a/rFtdltFwrnhMgl/t/JT' },
  5009: { title: 'lorva_help_zidongbuyu', icons: '0bO0yqxnZItYZcc4HG/vFE', plate: '3c5CcZjL5PWppZHJGBwD7r' },
};

/** Game 5004 marks the chosen fish, and writes multiples in digits. */
export const CHOSEN_PLATE_5004 = '25n/UKiuNGMIGg6WNlDy5s';
export const UNCHECKED_5004 = 'a2M/1XOQ1NdLrPQe+la/Q8';
export const CHECKED_5004 = 'adJBNZgptDI63Fp6olpuyy';
export const MULTIPLE_DIGITS_5004 = '62TOvHacZDd4IhiLpSNXkf';

interface PanelButton {
  readonly node: string;
  readonly group: 'selectButton' | 'resetButton';
  /** The button's child that shows its word, in 5001 and 5009. */
  readonly wordNode: string;
  /** In 5004 the button itself shows it, and the same name with "_press" while it is held. */
  readonly words: Readonly<Record<AutoFishGame, string>>;
}

const button = (
  node: string,
  group: PanelButton['group'],
  wordNode: number,
  word5001: number,
  word5004: number,
): PanelButton => ({
  node,
  group,
  wordNode: `lorva_help_text0${wordNode}`,
  words: {
    5001: `lorva_help_text0${word5001}`,
    5004: `autofishing_botton0${word5004}`,
    5009: `lorva_help_text0${wordNode}`,
  },
});

export const AUTO_FISH_BUTTONS = [
  button('lastSelectBtn', 'selectButton', 1, 1, 4),
  button('allSelect', 'selectButton', 3, 2, 2),
  button('reSelect', 'selectButton', 2, 3, 1),
  button('startFish', 'selectButton', 4, 4, 3),
  button('changeConfigBtn', 'resetButton', 6, 5, 5),
  button('cancelAutoBtn', 'resetButton', 5, 6, 6),
] as const;

const SHORTEST_END = 2;

/**
 * All other words, and the nodes that show them, begin with a name of the game's own: how they end tells which they are.
 * Gives the one that ends most like a name of ours.
 */
export function mostAlike(name: string, among: readonly string[]): string | undefined {
  const alike = (other: string) => {
    let length = 0;
    while (length < name.length && other.at(-1 - length) === name.at(-1 - length)) length++;
    return length;
  };
  const [best] = among.slice().sort((one, other) => alike(other) - alike(one));
  return best !== undefined && alike(best) >= SHORTEST_END ? best : undefined;
}

/** Rare fish of game 5009 are shown as the ordinary ones that they are made from. */
export const RARE_ICONS_5009: Readonly<Record<number, number>> = { 106: 5, 107: 7, 108: 4, 109: 3, 110: 6 };

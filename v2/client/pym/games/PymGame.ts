import type { Point, Rect } from '../../../src/records/geometry';
import type { BattleViewport } from '../../../src/records/battle-viewport';
import type { MoneyPose } from '../../battle-base/SeatHudLayout';
import type { PackSelection } from '../art/selection-7001';
import type { PymControlNames } from '../controls/control-names';
import type { PymMenuSource } from '../menu/PymOriginalMenuSource';
import type { Pym7001BottomHud } from '../Pym7001BottomHudLayout';
import type { ScheduleSlots } from '../scene/ambience/background-slots';

/**
 * What one game of the family shows otherwise than the others: values and pure functions, so that all of `pym` may ask it.
 * What both client and authority go by stands in `v2/src/pym`, and the long lists of cannons and boards by game beside
 * those who draw them (`byGame`).
 */
export interface PymGame {
  readonly controls: PymControlNames;
  readonly menu: PymMenuSource;
  /** Places of its own for the attack modes' buttons and the player's wallet. */
  readonly bottomHud?: {
    readonly modes: (safe: Rect, cannon: Point, viewport?: BattleViewport) => Pym7001BottomHud;
    readonly wallet: (displaySeat: number, own: boolean, safe: Rect, viewport?: BattleViewport) => MoneyPose;
  };
  /** The board at the top that says which room this is. Without one a plain plate does. */
  readonly title?: TitleStyle;
  readonly money: MoneyStyle;

  readonly aim: AimStyle;
  readonly forts: FortStyle;
  readonly dock: DockStyle;

  readonly fish: FishStyle;
  readonly captures: CaptureStyle;

  readonly sounds: SoundStyle;
  /** What happens in the sea beside the fish. */
  readonly ambience?: ScheduleSlots;

  /** What a room loads of the pack, where that isn't all. */
  readonly selection?: PackSelection;
  /** What the rooms of older authorities may leave out. */
  readonly olderRooms: {
    /** The id and the state of a grant of free shots. */
    readonly grantState: boolean;
    /** Which paid cannons they offer: then it is all or none. */
    readonly paidCannons: boolean;
  };
}

export interface TitleStyle {
  readonly board: string;
  /** It hangs from the screen's edge and tells the tier's bets, too. */
  readonly hangs: boolean;
  /** Where it shows how fast the line is. */
  readonly signal: Point;
}

export interface MoneyStyle {
  /** Fonts of the player's own wins, of the others' and of a number of free shots. */
  readonly fonts: { readonly own: string; readonly other: string; readonly shots?: string };
  /** Between the letters of wins. */
  readonly spacing: number;
  /** Rows of the pack's table `Score` that show plain amounts, and those with a figure for a season's guest. */
  readonly plainScores: readonly number[];
  readonly seasonScores: readonly number[];
  readonly othersAlpha: number;
}

export interface AimStyle {
  /** How a pressed place is marked. */
  readonly ground?: GroundLook;
  /** Locks have lights of their own, by the cannon. */
  readonly hasLockLights: boolean;
  /** Whether a line leads to the locked fish, by the weapon. */
  readonly hasLine: (type: number) => boolean;
  /** Only what the weapon in use can hit can be locked. */
  readonly locksByWeapon: boolean;
  /** The symbol of which the lock takes one fish and no more. */
  readonly lockedOnce: number;
}

export interface GroundLook {
  /** Row of the pack's `MovieClipData`. */
  readonly movie: number;
  readonly touch: string;
  readonly hold: string;
  /** Seconds until it holds. */
  readonly holdAfter: number;
  /** Automatic fire marks its aim as well. */
  readonly marksAuto: boolean;
}

/** The cannons that stand in place of the ordinary ones. */
export interface FortStyle {
  /**
   * They leave with an animation, free ones when the last of their shots has landed, and others' may be faint. Else they are
   * gone at once, and a drill takes its cannon along.
   */
  readonly linger: boolean;
}

/** The paid cannons at the screen's edge. */
export interface DockStyle {
  /** How much lower than usual they stand. */
  readonly lower: number;
  /** What free shots lock turns grey. Else it has a clip for that. */
  readonly greysLocked: boolean;
}

export interface FishStyle {
  /** Its movies are laid out for an offset that counts twice. */
  readonly doublesOffsets: boolean;
  /** All keep the side that they are drawn from. */
  readonly keepsSide: boolean;
  /** Its weapon fish turn to stone for weapons that can't hit them. */
  readonly weapons?: {
    /** As stone they are half transparent. */
    readonly fade: boolean;
    /** The one that shows its weapon, which grows with the player's own. */
    readonly growing?: number;
  };
  /** Which of those that have a death of their own play it under a celebration. */
  readonly deaths: 'none' | 'fading' | 'all';
}

export interface CaptureStyle {
  readonly coins: CoinStyle;
  readonly medals: MedalStyle;
  /** The medal in the middle of the screen for a critical. Without one its multiple blasts out of the fish. */
  readonly criticalMedal?: CriticalMedalLook;
  /** A critical has effects of its own where the fish was. */
  readonly hasCriticalEffects: boolean;
}

export interface CoinStyle {
  /** Every second of the player's own coins springs up from his purse once more. */
  readonly jump: boolean;
  /** All end in the purse as they arrive, and only those that jump are heard. */
  readonly endInPurse: boolean;
  /** They fly among the fish until they jump, and of those that could only the jumping ones flash. */
  readonly flyLow: boolean;
}

/** The medals beside the winners' cannons. */
export interface MedalStyle {
  /** Whose captures may bring one, and the rows of the table `Medal` that this client draws. */
  readonly symbols: readonly number[];
  readonly medals: readonly number[];
  /** Its column in `MedalSet`, where that isn't the usual one; "none" for no medal. */
  readonly column?: (
    symbol: number,
    shot: { readonly paid: boolean; readonly critical: boolean },
  ) => string | undefined;
  /** The fish whose bonus game the others see as a medal. */
  readonly forOthers?: number;
  /** From the nearer edge to the first place, in the pack's units, where it isn't the usual distance. */
  readonly x?: number;
  readonly othersSize?: number;
  /** The picture with a critical's multiple, "{0}", and its slot where the medal doesn't name it. */
  readonly ribbon: { readonly picture: string; readonly slot?: string };
}

export interface CriticalMedalLook {
  readonly skeleton: string;
  readonly scale: number;
  readonly font: string;
  /** It shows the fish. */
  readonly hasPortrait: boolean;
  /** What its winner hears beside the coins, for a critical of 3; the next two numbers are for 7 and 10. */
  readonly sound?: number;
}

export interface SoundStyle {
  readonly modeOn: number;
  readonly modeOff: number;
  /** The boss that brings music of his own. */
  readonly boss?: number;
  /** Fish are heard freezing. */
  readonly freeze: boolean;
  /** What is called out for catches, where that isn't every one that wins something. */
  readonly calls?: {
    readonly messages: readonly string[];
    /** Their bonus games have voices of their own. */
    readonly silentWithBonus: readonly number[];
  };
}

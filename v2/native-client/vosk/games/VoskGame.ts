import type { Color, Point } from '../../../../engine/index';
import type { ShotSpeed } from '../hud';
import type { AutoFire, VoskPart } from '../room/joins';
import type { BrannHand } from '../room/aim/brann-lock';
import type { LockRules } from '../room/aim/lock-rules';
import type { CreateControls } from '../room/controls/game-controls';
import type { CannonOffsets } from '../room/seats/cannon-parts';
import type { FishDress } from '../room/fish/FishPainter';
import type { FishRoom } from '../room/fish/PelkoFish';
import type { Exit } from '../room/fish/retreat';
import type { ChestPlace } from '../room/seats/LuckyChest';
import type { VoskPond } from '../room/VoskPond';
import type { CoinRules } from '../features/awards/coin-plan';
import type { Awards } from '../features/awards/Awards';
import type { CatchStyle } from '../features/captures/Captures';
import type { Props } from '../features/props/Props';
import type { WheelAmounts } from '../features/roulette/wheel-texts';

/**
 * What one game of the family does otherwise than the others. All its rules stand here: its art decides only what is seen of
 * them.
 */
export interface VoskGame {
  /** The sea covers the whole screen, and touches beside the stage count. */
  readonly isWide: boolean;
  /** The pond turns until the player's own cannon stands at the bottom left. */
  readonly turnsPond: boolean;
  /** Beside the stage, where the sea doesn't cover the screen. */
  readonly bars?: Color;
  /** Each wave of fish leaves another sea behind. */
  readonly changesSea?: true;
  readonly controls: CreateControls;

  /** Which fish swim above which; of equals, or without this, the latest. */
  fishOrder?(type: number, level: number): number;
  /** Fish are drawn between two states of the authority, and their clips go by a clock of their own. */
  readonly blendsFish: boolean;
  /** Kinds that never turn to where they swim, such as toad, purses and bottle. */
  readonly uprightFish: readonly number[];
  /** What its fish have besides their clips. */
  dressFish?(room: FishRoom): FishDress;
  /** Between the states the boss goes on along its own way, and its title comes with them. */
  readonly guidesBoss: boolean;
  /** How fish make room for others, if they don't just swim off. `step` is how they last moved. */
  retreat?(from: Point, step: Point): Exit;

  /** Milliseconds between the player's own shots, if his weapon lets him. */
  shotMs(level: number, speed: ShotSpeed): number;
  /** The time to the next shot counts from the moment in which the last one was seen. */
  readonly countsFromLaunch?: true;
  /** After the last weapon comes the first, and a change keeps lock and automatic fire. */
  readonly weaponsGoRound: boolean;
  /** Where its cannons are put together otherwise. */
  readonly cannonOffsets?: CannonOffsets;
  lockRules(hand: BrannHand): LockRules;
  /** What players use besides their cannons. */
  props?(room: VoskPond): Props;
  autoFire(room: VoskPond, props?: Props): AutoFire & VoskPart;

  /** So many fire or win in some games that each player hears himself alone. */
  readonly hearsOthers: { readonly shots: boolean; readonly wins: boolean };
  catches(room: VoskPond, awards: Awards): CatchStyle;
  readonly coins: CoinRules;
  /** Where captures bring laser, lightning, bomb and wheel as bonus games. */
  readonly bonus?: {
    /** Fish below this type that are seen once more have a shadow. */
    readonly ghostShadowsBelow: number;
    /** Bombs that were paid with their capture go off by themselves. */
    readonly bombsGoOff: boolean;
    readonly wheelAmounts: WheelAmounts;
  };

  readonly hasBackpack: boolean;
  readonly chest?: ChestPlace;
  /** From a weapon's level to the grade of the bar for its free shots. */
  readonly firstBarGrade?: number;
}

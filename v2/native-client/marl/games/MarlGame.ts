import type { MarlVexaArt } from '../art/MarlVexaArt';
import type { AutoFishStyle } from '../features/auto-fish/choice';
import type { CoinStyle } from '../features/coins/coin-style';
import type { Marl5009ModeHud } from '../features/modes/mode-hud';
import type { Coins } from '../room/catches/Coins';
import type { Claimants } from '../room/Claims';
import type { ModeButtons } from '../room/controls/ModeButtons';
import type { MarlPart } from '../room/MarlPart';
import type { MarlTable } from '../room/MarlTable';
import type { FishStyle } from '../room/sea/fish-looks';
import type { FreezeStyle } from '../room/sea/MarlFreeze';
import type { SeatHud } from '../room/seats/docks';
import type { SeatExtras } from '../room/seats/seat-extras';
import type { StationStyle } from '../room/seats/Station';

/** What the parts that only some games have may join. */
export interface Joined {
  readonly room: MarlTable;
  readonly coins: Coins;
  readonly buttons: ModeButtons;
  readonly modes: Marl5009ModeHud | undefined;
}

/** The parts that only some games have, in the order in which they hear of what happens. */
export interface Extras extends Omit<Claimants, 'panel'> {
  readonly payouts?: MarlPart;
  readonly festival?: MarlPart;
  readonly health?: MarlPart;
}

/**
 * What one game of the family does otherwise than the others. Ids of art stand in `v2/src/mirror-marl/art`, and what a single
 * part draws for a single game stays with that part.
 */
export interface MarlGame {
  extras(joined: Joined): Promise<Extras>;
  /** For games in which a shot can be charged. */
  readonly prepareModes?: (art: MarlVexaArt) => Promise<Marl5009ModeHud>;

  readonly seats: SeatHud;
  readonly station: StationStyle;
  /** Loads what its seats have besides cannon and purse, and gives what makes it for each of them. */
  readonly prepareSeatExtras?: (art: MarlVexaArt, modes?: Marl5009ModeHud) => Promise<() => SeatExtras>;

  readonly fish: FishStyle;
  readonly freeze: FreezeStyle;
  /** What is seen of a caught fish: nothing, a clip in its place, or the fish itself as it dies. */
  readonly deaths: 'none' | 'clip' | 'fish';
  readonly coins: CoinStyle;

  /** The panel in which players choose what to fish for. Without it, its button fires automatically at once. */
  readonly autoFish?: AutoFishStyle;

  /** The sea leaves out what lies above and below the safe area. */
  readonly seaKeepsSafe: boolean;
  /** How much of the way from the cannon to a locked fish stays free of dots. */
  readonly lockLineGap: number;
  readonly menuScale: number;
  /** Each tier has a song of its own. */
  readonly hasTierSongs: boolean;
  /** In the panel of the sounds: back to the sea, and out of it. */
  readonly closers: readonly [back: string, out: string];
}

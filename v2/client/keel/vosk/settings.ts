/*
 * Builds the settings that the hosted game starts with, out of the catalogue's presentation
 * settings, the game's rules and the bets of the room. The weapon levels of the game decide which
 * weapons are listed; each needs a row in the catalogue and a valid bet in the room, otherwise the
 * whole call fails.
 */
import { AMOUNT_SCALE, sourceCredits } from '../../../src/numeric/money';
import { fail, isInteger, requireValue, type Fields } from '../../../src/primitives';
import type { Point } from '../../../src/records/geometry';
import type { CatalogGame, HallRoom } from '../../../src/records/hall';
import { keelVoskFishSettings } from '../../../src/vosk/fish-settings';
import type { VoskSourceId } from '../../../src/vosk/products';
import type { VoskSettings, VoskWeaponSetting } from '../../../src/vosk/records';
import { VOSK_WEAPONS, weaponLevels } from '../../../src/vosk/weapons';

interface CatalogSettings extends Fields {
  weapons?: { level: number }[];
  allowedPathIds?: number[];
  cannonPositions?: Point[];
  luckyProgress?: number;
}

/** What the hosted game is set up with: the catalogue's tables, and what each cannon costs in this room. */
export function roomSettings(sourceId: VoskSourceId, { powers }: HallRoom, game: CatalogGame): VoskSettings {
  const settings = (game.presentation.settings ?? {}) as CatalogSettings;
  const { allowedPathIds = [], cannonPositions = [], luckyProgress = 0 } = settings;
  const { luckyTreasureEnabled, luckyThresholdPaidHits } = (game.voskRules ?? {}) as Fields;
  // Rounded up to whole milliseconds, so the interval is never shorter than the catalogue's: 133.2
  // becomes 134.
  const intervalMs = Math.ceil(game.shotIntervalMs);
  return {
    weapons: weaponLevels(sourceId).map((level): VoskWeaponSetting => {
      const weapon = settings.weapons?.find((row) => row.level === level) ?? fail('KEEL_VOSK_WEAPON_UNBOUND');
      // The catalogue's row is spread first, so the cost, interval and base point set here win
      // over fields of the same name.
      return { ...weapon, cost: costOf(sourceId, powers, level), intervalMs, basePoint: 0 };
    }),
    fish: keelVoskFishSettings(sourceId, game, settings),
    luckyProgress: luckyTreasureEnabled ? (luckyThresholdPaidHits as number) : luckyProgress,
    allowedPathIds,
    cannonPositions,
  };
}

/** In coins. A room without a bet for each cannon can't be played, and says so before it is entered. */
function costOf(sourceId: VoskSourceId, powers: readonly number[], level: number): number {
  const { betOf, betsFor } = VOSK_WEAPONS[sourceId];
  // Several levels may share a bet; betsFor says how many bets a shot takes. With a bet of 20 and
  // 3 bets, 60 is converted and then divided by AMOUNT_SCALE.
  const bet = powers[betOf(level)];
  // An index outside the list gives undefined, which is refused here just as a bet below 1 is.
  requireValue(isInteger(bet, 1), 'KEEL_VOSK_BETS_MISSING');
  return sourceCredits(String(bet * betsFor(level))) / AMOUNT_SCALE;
}

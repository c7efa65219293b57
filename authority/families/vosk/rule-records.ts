import type { Fields } from '../../../v2/src/primitives';
import { carriersOf } from '../../../v2/src/vosk/carriers';
import { hasGrowth } from '../../../v2/src/vosk/fish-settings';
import type { VoskSourceId } from '../../../v2/src/vosk/products';
import { luckyThreshold } from './features/lucky';

/** The rule record that the catalogue publishes with a game: it turns the client's features on. */
export function voskRuleRecords(sourceId: VoskSourceId): Fields {
  if (!hasGrowth(sourceId)) return {};
  return {
    voskRules: {
      luckyTreasureEnabled: true,
      luckyThresholdPaidHits: luckyThreshold(sourceId),
      moneyFishEnabledSymbols: [...carriersOf(sourceId, 'Money')],
    },
  };
}

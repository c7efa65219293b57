import type { Fields } from '../../../v2/src/primitives';
import { hasGrowth } from '../../../v2/src/vosk/fish-settings';
import type { VoskSourceId } from '../../../v2/src/vosk/products';
import { CARRIERS } from './bonuses';
import { luckyThreshold } from './features/lucky';

/** The rule record that the catalogue publishes with a game: it turns the client's features on. */
export function voskRuleRecords(sourceId: VoskSourceId): Fields {
  if (!hasGrowth(sourceId)) return {};
  const money = Object.entries(CARRIERS[sourceId]).filter(([, bonuses]) =>
    bonuses.some(({ kind }) => kind === 'Money'),
  );
  return {
    voskRules: {
      luckyTreasureEnabled: true,
      luckyThresholdPaidHits: luckyThreshold(sourceId),
      moneyFishEnabledSymbols: money.map(([symbolId]) => Number(symbolId)),
    },
  };
}

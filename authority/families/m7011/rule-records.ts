import { MIRROR7011_OWNED_RULES, MIRROR7011_RULES_SCHEMA } from '../../../v2/src/mirror7011/source-state';
import type { Fields } from '../../../v2/src/primitives';

/** What all rows and events of the family's features carry. */
export const STAMP = { ruleVersion: MIRROR7011_OWNED_RULES, provenance: 'derived' } as const;

/** The rule record that the catalogue publishes with the game: it turns the client's features on. */
export const m7011RuleRecords = (): Fields => ({
  m7011Rules: { schema: MIRROR7011_RULES_SCHEMA, enabled: true, ruleVersion: MIRROR7011_OWNED_RULES },
});

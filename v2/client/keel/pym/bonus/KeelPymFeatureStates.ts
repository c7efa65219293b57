/*
 * Keeps the latest accepted presentation of each bonus feature and decides whether news about it
 * counts as progress. Single news and full lists pass the same validation and the same store step,
 * which compares the new feature with the known one under one revision rule. A full list also
 * removes what it doesn't name, and its entries are checked one by one under their owner's
 * session.
 */
import { requireValue } from '../../../../src/primitives';
import { forgetOldestEnded } from '../../../../src/projection/recent';
import { supersedes, type RevisionRule } from '../../../../src/projection/revisions';
import type { AuthorityRoomState } from '../../../../src/records/authority';
import type { PymSourceFeature, PymSourcePresentation } from '../../../../src/records/pym-bonus';
import type { NewsFaults } from '../../gateway/NewsFaults';
import { validateKeelPymPresentation } from './feature-check';

const CAPACITY = 1024;

const FIXED = ['ownerSessionId', 'contractVersion', 'symbolId', 'kind', 'settlementOperationId'] as const;
const FIXED_ONCE_KNOWN = ['fishId', 'generation'] as const;

const RULE: RevisionRule<PymSourceFeature> = {
  identity: {
    code: 'KEEL_PYM_FEATURE_IDENTITY',
    // The second group may start out undefined and be filled in later, but a value once known must
    // stay.
    holds: (known, next) =>
      FIXED.every((field) => known[field] === next[field]) &&
      FIXED_ONCE_KNOWN.every((field) => known[field] === undefined || known[field] === next[field]),
  },
  content: {
    code: 'KEEL_PYM_FEATURE_REVISION_REUSED',
    holds: (known, next) => JSON.stringify(known) === JSON.stringify(next),
  },
  order: {
    code: 'KEEL_PYM_FEATURE_REGRESSION',
    // A finished feature accepts no further step. Time, stage and revealed total may stand still
    // or grow: after 50 revealed units, 40 is a regression. Once a time is known, a later revision
    // must carry one too.
    holds: (known, next) =>
      !known.done &&
      (known.at === undefined || (next.at !== undefined && next.at >= known.at)) &&
      next.stage >= known.stage &&
      Number(next.totalRevealedUnits) >= Number(known.totalRevealedUnits) &&
      next.lockedTotalUnits === known.lockedTotalUnits,
  },
};

/** The feature presentations that the authority drives, by feature. */
export class KeelPymFeatureStates {
  private readonly presentations = new Map<string, PymSourcePresentation>();

  constructor(private readonly faults: NewsFaults) {}

  /** The presentation when it is new or has advanced; nothing for a repeat or a late one. */
  accept(value: unknown, sourceId: number, room: AuthorityRoomState): PymSourcePresentation | undefined {
    return this.store(validateKeelPymPresentation(value, sourceId, room));
  }

  /** Takes the authority's full list: what it leaves out is forgotten. */
  synchronize(values: unknown, sourceId: number, room: AuthorityRoomState): void {
    requireValue(Array.isArray(values), 'KEEL_PYM_FEATURE_SNAPSHOT');
    // The owner is read before validation, hence the cautious access. A value for which spare
    // gives nothing is left out of the list.
    const listed = values.flatMap((value: { feature?: { ownerSessionId?: unknown } } | null) => {
      const owner = { sessionId: value?.feature?.ownerSessionId };
      return this.faults.spare(owner, () => validateKeelPymPresentation(value, sourceId, room)) ?? [];
    });
    const ids = new Set(listed.map(({ feature }) => feature.featureId));
    // Two entries for one feature refuse the whole list before anything is stored.
    requireValue(ids.size === listed.length, 'KEEL_PYM_FEATURE_SNAPSHOT');
    for (const presentation of listed) {
      this.faults.spare({ sessionId: presentation.feature.ownerSessionId }, () => this.store(presentation));
    }
    // The ids come from validated entries, so a known feature whose new entry was left out is
    // forgotten too. One that was listed but didn't advance keeps its stored presentation.
    for (const id of this.presentations.keys()) if (!ids.has(id)) this.presentations.delete(id);
  }

  get(featureId: string): PymSourcePresentation | undefined {
    return this.presentations.get(featureId);
  }

  list(): PymSourcePresentation[] {
    return [...this.presentations.values()];
  }

  private store(presentation: PymSourcePresentation): PymSourcePresentation | undefined {
    const { feature } = presentation;
    if (!supersedes(this.presentations.get(feature.featureId)?.feature, feature, RULE)) return undefined;
    // Updating a known feature keeps its place in the map, so the order stays that of first
    // acceptance.
    this.presentations.set(feature.featureId, presentation);
    // The check follows the insertion, so the 1025th feature sets it off.
    if (this.presentations.size > CAPACITY) forgetOldestEnded(this.presentations, (stored) => stored.feature.done);
    return presentation;
  }
}

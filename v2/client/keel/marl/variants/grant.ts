/*
 * Picks the second-stage rows out of a room state's features and checks them before they serve as
 * grants. marlVariantGrants limits and filters the list, sends the rows through
 * validateMarlVariantGrant, then refuses duplicates and sorts what is left. The validator reads
 * the row's own fields first and calls checkLayout last, because the layout is measured against
 * the basis and total read before it. A failed check throws, so one bad row rejects the whole
 * list.
 */
import { MARL_CONTRACT } from '../../../../src/mirror-marl/contracts';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { CIRCLE_FISH, PEARL_FISH } from '../../../../src/mirror-marl/specials';
import { MARL_TRAITS } from '../../../../src/mirror-marl/traits';
import { readLabel, readUnits } from '../../../../src/mirror-marl/values';
import { fail, isInteger, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import type { AuthorityRoomState, ServerMs, UnitText } from '../../../../src/records/authority';
import { byWinning } from '../grant-order';
import { requireDistinct } from '../features/checks';
import { checkLayout, type CircleLayout, type PearlLayout } from './layout';

/** A second-stage feature: a circle of multipliers, or boxes of chips in pearls. */
export interface MarlVariantGrant {
  readonly type: 'marl-variant';
  readonly contract: string;
  readonly ruleVersion: string;
  readonly grantId: string;
  readonly sessionId: string;
  readonly symbolId: typeof PEARL_FISH | typeof CIRCLE_FISH;
  /** "special" is the circle with two rings, or three pearls. */
  readonly mode: 'normal' | 'special';
  readonly shotSeq: number;
  readonly basisUnits: UnitText;
  readonly totalAwardUnits: UnitText;
  readonly pendingUnits: UnitText;
  readonly createdAt: ServerMs;
  readonly expiresAt: ServerMs;
  readonly layout: CircleLayout | PearlLayout;
}

const MAX_ROWS = 512;

const readId = (value: unknown) => readLabel(value, 'MARL_VARIANT_ID');
const readMoment = (value: unknown): ServerMs => (isInteger(value) ? value : fail('MARL_VARIANT_INTEGER'));

export function validateMarlVariantGrant(sourceId: MarlSourceId, row: unknown): MarlVariantGrant {
  // A row that is no record becomes an empty one, so it fails with MARL_VARIANT_SOURCE instead of
  // on a property read.
  const fields: Fields = isRecord(row) ? row : {};
  const isVariant =
    MARL_TRAITS[sourceId].secondStage && fields.type === 'marl-variant' && fields.contract === MARL_CONTRACT;
  requireValue(isVariant, 'MARL_VARIANT_SOURCE');
  for (const id of [fields.ruleVersion, fields.grantId, fields.sessionId]) readId(id);
  const { symbolId, mode, layout } = fields;
  requireValue(symbolId === PEARL_FISH || symbolId === CIRCLE_FISH, 'MARL_VARIANT_SYMBOL');
  requireValue(mode === 'normal' || mode === 'special', 'MARL_VARIANT_MODE');
  // readMoment only asks for an integer; zero and negative shot numbers are refused by the
  // comparison.
  requireValue(readMoment(fields.shotSeq) > 0, 'MARL_VARIANT_SHOT');
  const [basis, total, pending] = [fields.basisUnits, fields.totalAwardUnits, fields.pendingUnits].map((units) =>
    Number(readUnits(units)),
  ) as [number, number, number];
  // With a total of 600, pending may be 600 or 0, but not 601.
  requireValue(basis > 0 && total > 0 && pending <= total, 'MARL_VARIANT_BUDGET');
  requireValue(readMoment(fields.expiresAt) > readMoment(fields.createdAt), 'MARL_VARIANT_WINDOW');
  // The symbol picks the layout's rules, not the layout itself: boxes of pearls under CIRCLE_FISH
  // fail.
  checkLayout(symbolId === CIRCLE_FISH ? 'circle' : 'pearl', mode, layout, { basis, total });
  return row as MarlVariantGrant;
}

export function marlVariantGrants(
  sourceId: MarlSourceId,
  { features = [] }: Pick<AuthorityRoomState, 'features'>,
): MarlVariantGrant[] {
  // The limit counts features of every type, before the filter.
  requireValue(Array.isArray(features) && features.length <= MAX_ROWS, 'MARL_VARIANT_LIMIT');
  const rows = features.filter(({ type }) => type === 'marl-variant');
  const grants = rows.map((row) => validateMarlVariantGrant(sourceId, row));
  requireDistinct(grants, 'MARL_VARIANT_DUPLICATE');
  // filter and map made new arrays, so sorting leaves the room state's own list in its order.
  return grants.sort(byWinning);
}

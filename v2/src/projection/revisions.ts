import { requireValue } from '../primitives';

/** What must hold between two versions of one record, and the code of a breach. */
interface Check<Row> {
  readonly code: string;
  holds(known: Row, next: Row): boolean;
}

/** How records that the authority numbers with revisions may change. */
export interface RevisionRule<Row> {
  /** Fields that never change. */
  readonly identity?: Check<Row>;
  /** Two records of one revision are the same record. */
  readonly content: Check<Row>;
  /** A later revision takes back no stage, time or choice. */
  readonly order?: Check<Row>;
}

/** True when `next` takes the place of `known`; false for a repeat or a late one. A contradiction is refused. */
export function supersedes<Row extends { readonly revision: number }>(
  known: Row | undefined,
  next: Row,
  rule: RevisionRule<Row>,
): boolean {
  if (!known) return true;
  const demand = (check: Check<Row> | undefined) => {
    if (check) requireValue(check.holds(known, next), check.code);
  };
  demand(rule.identity);
  if (next.revision < known.revision) return false;
  const repeated = next.revision === known.revision;
  demand(repeated ? rule.content : rule.order);
  return !repeated;
}

import { codeOf } from '../../../src/primitives';
import type { ProjectionGateway } from './projection-port';

/** Faults of news about a fish that this player was never told of: it came and went while his line stood still. */
const UNTOLD: ReadonlySet<string | undefined> = new Set([
  'KEEL_VOSK_CAPTURE_UNKNOWN',
  'KEEL_PYM_CAPTURE_UNKNOWN_FISH',
  'KEEL_7011_CAPTURE_UNKNOWN',
]);

/** Whose a piece of news is; nobody's when it concerns the whole room. */
interface Owned {
  readonly sessionId?: unknown;
}

/**
 * Decides what becomes of a state's news that can't be told. What breaks the player's own money or shots ends his
 * connection, and so does whatever is raised outside of here: it breaks the state's order or form. All other news is
 * reported and left out, and the state itself shows the room as it is.
 */
export class NewsFaults {
  private readonly reported = new Set<string>();

  constructor(private readonly gateway: Pick<ProjectionGateway, 'scope'>) {}

  /** Tells one piece of news. Nothing comes of it when it couldn't be told. */
  spare<Told>(news: Owned | null, tell: () => Told): Told | undefined {
    try {
      return tell();
    } catch (error) {
      const owner = news?.sessionId;
      const isOwn = owner !== undefined && owner === this.gateway.scope?.sessionId;
      if (isOwn && !UNTOLD.has(codeOf(error))) throw error;
      this.report(error);
      return undefined;
    }
  }

  /** Tells of each row, and gives what came of those that could be told. */
  spareEach<Row extends Owned | null, Told>(rows: readonly Row[], tell: (row: Row) => Told | undefined): Told[] {
    return rows.map((row) => this.spare(row, () => tell(row))).filter((told) => told !== undefined);
  }

  /** A row may be at fault in every state of a long stay. */
  private report(error: unknown): void {
    const text = String(error);
    if (this.reported.has(text)) return;
    this.reported.add(text);
    console.error('[news]', error);
  }
}

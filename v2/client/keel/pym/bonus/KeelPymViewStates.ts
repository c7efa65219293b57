import { isInteger, requireValue } from '../../../../src/primitives';
import { forgetOldestEnded } from '../../../../src/projection/recent';
import { supersedes, type RevisionRule } from '../../../../src/projection/revisions';
import type { AuthorityRoomState, ServerMs } from '../../../../src/records/authority';
import type { PymViewState } from '../../../../src/records/pym-bonus';
import type { NewsFaults } from '../../gateway/NewsFaults';
import { MOVING_KEYS, validateKeelPymViewState, viewNumber, type ViewBinding } from './view-check';

type Room = Pick<AuthorityRoomState, 'roomId' | 'epoch' | 'at' | 'players'>;

const CAPACITY = 1024;

/** Views are canonical copies: equal ones have equal JSON text. */
const text = (view: PymViewState): string => JSON.stringify(view);
const fixedText = (view: PymViewState): string =>
  JSON.stringify(Object.entries(view).filter(([field]) => !MOVING_KEYS.has(field)));

const RULE: RevisionRule<PymViewState> = {
  identity: {
    code: 'KEEL_PYM_VIEW_IDENTITY',
    holds: (known, next) => fixedText(known) === fixedText(next),
  },
  content: { code: 'KEEL_PYM_VIEW_REVISION_REUSED', holds: (known, next) => text(known) === text(next) },
  order: {
    code: 'KEEL_PYM_VIEW_REGRESSION',
    holds: (known, next) =>
      !known.done &&
      next.stage >= known.stage &&
      next.at >= known.at &&
      (known.choices ?? []).every((choice, index) => choice === next.choices?.[index]) &&
      (known.choice === undefined || next.choice !== undefined),
  },
};

/** All that the store holds for one room admission. */
class ViewBook {
  constructor(
    readonly scope: string,
    readonly views = new Map<string, PymViewState>(),
    /** The highest view number of each session: a view that was removed never returns. */
    private readonly highest = new Map<string, bigint>(),
    public latestAt: ServerMs = 0,
  ) {}

  copy(): ViewBook {
    return new ViewBook(this.scope, new Map(this.views), new Map(this.highest), this.latestAt);
  }

  accept(view: PymViewState): PymViewState | undefined {
    const known = this.views.get(view.id);
    if (known ? !supersedes(known, view, RULE) : !this.admits(view)) return undefined;
    this.views.set(view.id, view);
    this.latestAt = Math.max(this.latestAt, view.at);
    return view;
  }

  private admits({ id, sessionId }: PymViewState): boolean {
    const number = viewNumber(id)!;
    if (number <= (this.highest.get(sessionId) ?? 0n)) return false;
    const room = this.views.size < CAPACITY || forgetOldestEnded(this.views, ({ done }) => done);
    requireValue(room, 'KEEL_PYM_VIEW_CAPACITY');
    this.highest.set(sessionId, number);
    return true;
  }
}

/** The interactive bonus views that the authority drives, in the order of their numbers. */
export class KeelPymViewStates {
  private book = new ViewBook('');

  constructor(private readonly faults: NewsFaults) {}

  /** Empties the store when the room is another one. */
  configure(sourceId: number, room: Room): void {
    this.book = this.bookOf(sourceId, room);
  }

  /** The view when it is new or has advanced; nothing for a repeat or a late one. */
  accept(value: unknown, sourceId: number, room: Room, binding?: ViewBinding): PymViewState | undefined {
    const view = validateKeelPymViewState(value, sourceId, room, binding);
    this.configure(sourceId, room);
    return this.book.accept(view);
  }

  /**
   * Takes the authority's full list: what it leaves out is forgotten. A refused list changes nothing. Answers the views
   * that are new here, or have advanced.
   */
  synchronize(values: unknown, sourceId: number, room: Room): PymViewState[] {
    requireValue(Array.isArray(values) && values.length <= CAPACITY, 'KEEL_PYM_VIEW_SNAPSHOT');
    const listed = this.faults.spareEach(values, (value) => validateKeelPymViewState(value, sourceId, room));
    const ids = new Set(listed.map(({ id }) => id));
    requireValue(ids.size === listed.length, 'KEEL_PYM_VIEW_SNAPSHOT');
    const book = this.bookOf(sourceId, room).copy();
    requireValue(Number.isFinite(room.at) && room.at >= 0, 'KEEL_PYM_VIEW_SCOPE');
    if (room.at < book.latestAt) return [];
    const news = this.faults.spareEach(listed.slice().sort(byNumber), (view) => book.accept(view));
    for (const id of book.views.keys()) if (!ids.has(id)) book.views.delete(id);
    this.book = book;
    return news;
  }

  get(id: string): PymViewState | undefined {
    return this.book.views.get(id);
  }

  list(): PymViewState[] {
    return [...this.book.views.values()].sort(byNumber);
  }

  private bookOf(sourceId: number, { roomId, epoch }: Room): ViewBook {
    const named = typeof roomId === 'string' && roomId.length >= 1 && roomId.length <= 256;
    requireValue(named && isInteger(epoch), 'KEEL_PYM_VIEW_SCOPE');
    const scope = JSON.stringify([sourceId, roomId, epoch]);
    return scope === this.book.scope ? this.book : new ViewBook(scope);
  }
}

const byNumber = (a: PymViewState, b: PymViewState): number => (viewNumber(a.id)! < viewNumber(b.id)! ? -1 : 1);

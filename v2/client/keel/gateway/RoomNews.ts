import { eventKey, SeenEvents } from '../../../src/projection/seen-events';
import type {
  AuthorityFeatureGrant,
  AuthorityRoomEvent,
  AuthorityRoomState,
  RoomScope,
} from '../../../src/records/authority';

/** An authority may number events that only others are shown. After such a silence a missing number is a lost event. */
const SILENCE_MS = 3000;

/** Events that will be repeated for a while. Nothing is made of the order of their numbers: each seat may count its own. */
type Events = ReadonlySet<ReturnType<typeof eventKey>>;
const NONE: Events = new Set();
const eventsOf = ({ events }: AuthorityRoomState): Events => new Set(events.map(eventKey));

/**
 * Leaves out what nobody could understand or see; the state itself shows the room as it is by then.
 *
 * The authority remembers its events for some seconds: when the line or the page has stood still for longer, the next
 * ones speak of shots and fish that were never told of here. And while the player can't see his room, be it that the client
 * is hidden or that the game's page still loads, no frame ends what a state begins: an hour of others' play would lie there
 * when he sees it. Then he is told of what is his alone.
 */
export class RoomNews {
  private scope: RoomScope | undefined;
  private at = 0;
  /** All that has come, told or left out. */
  private known = new SeenEvents();
  /** What has come after the last silence, when more was lost in it. */
  private lost = NONE;
  /** Nothing new has come since the last silence: only that would tell whether anything was lost in it. */
  private isUnsure = false;
  private wasHidden = false;
  /** What has come with the last state that nobody saw. */
  private unseen = NONE;
  /** The last state that had nothing to tell. Whatever happens next happens to the fish in it. */
  private untold: AuthorityRoomState | undefined;

  constructor(private readonly isHidden: () => boolean) {}

  /** Takes a state on its way to the projection, and gives those that it is to be told of. */
  take(state: AuthorityRoomState, scope: RoomScope | undefined): readonly AuthorityRoomState[] {
    // Each stay has a scope of its own, though it may have the names of the one before.
    const isFirst = scope !== this.scope;
    if (isFirst) {
      Object.assign(this, {
        scope,
        known: new SeenEvents(),
        lost: NONE,
        isUnsure: false,
        unseen: NONE,
        untold: undefined,
      });
    }
    const isSilenceOver = !isFirst && state.at - this.at > SILENCE_MS;
    if (isSilenceOver && this.isMissingSome(state)) {
      this.lost = eventsOf(state);
      state.hasGap = true;
    }
    this.isUnsure ||= isSilenceOver;
    if (this.isUnsure) state.isUnheard = true;
    this.at = state.at;
    for (const event of state.events) if (this.known.take(eventKey(event))) this.isUnsure = false;
    const isTold = this.leaveOutUnseen(state, scope?.sessionId);
    if (this.lost.size > 0) state.events = state.events.filter((event) => !this.lost.has(eventKey(event)));
    const { untold } = this;
    this.untold = isTold ? undefined : state;
    if (!isTold) return [];
    return untold ? [untold, state] : [state];
  }

  /** Whether an event is new, and the one before it isn't known. Those without numbers have to reach back to a known one. */
  private isMissingSome({ events }: AuthorityRoomState): boolean {
    const { known } = this;
    const isKnown = (event: AuthorityRoomEvent) => known.has(eventKey(event));
    const reachesBack = events.some(isKnown);
    const here = new Set(events.map(({ eventSeq }) => eventSeq));
    return events.some((event) => {
      const before = event.eventSeq - 1;
      const isNext = Number.isNaN(before) ? reachesBack : here.has(before) || known.has(before);
      return !isKnown(event) && !isNext;
    });
  }

  /** False when nothing of the state is the player's. */
  private leaveOutUnseen(state: AuthorityRoomState, own: string | undefined): boolean {
    const isOwn = ({ sessionId }: { sessionId?: string }) => sessionId === own;
    const isHidden = this.isHidden();
    // The first state that is seen again shows the shots whose ends will be told.
    const isUnseen = isHidden || this.wasHidden;
    if (this.wasHidden && !isHidden) state.hasGap = true;
    this.wasHidden = isHidden;
    if (isUnseen) this.unseen = eventsOf(state);
    else if (this.unseen.size === 0) return true;
    state.events = state.events.flatMap((event) => {
      const { eventSeq, kind, at, fish } = event;
      if (kind === 'spawn' || isOwn(event) || !(isUnseen || this.unseen.has(eventKey(event)))) return [event];
      // His shots hit only fish that were told of, whatever has brought them.
      return fish ? [{ eventSeq, kind: 'spawn', at, fish }] : [];
    });
    if (!isHidden) return true;
    state.projectiles = state.projectiles.filter(isOwn);
    // Some families list their bonus games apart.
    const games = [...state.features, ...((state.sourceSpecials as AuthorityFeatureGrant[] | undefined) ?? [])];
    return state.projectiles.length > 0 || state.events.some(isOwn) || games.some(isOwn);
  }
}

import type { AuthorityFeatureGrant, AuthorityRoomState, RoomScope } from '../../../src/records/authority';
import { sameRoom } from '../scope';

/** An authority may number events that only others are shown. After such a silence a missing number is a lost event. */
const SILENCE_MS = 3000;

/** Events that will be repeated for a while. Their numbers needn't rise, for each seat may count its own; some have none. */
type Numbers = ReadonlySet<number>;
const NONE: Numbers = new Set();
const numbersOf = ({ events }: AuthorityRoomState): Numbers =>
  new Set(events.map(({ eventSeq }) => eventSeq).filter((eventSeq) => eventSeq !== undefined));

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
  /** The last event that was told, or left out. */
  private last = 0;
  /** What has come after the last silence. */
  private lost = NONE;
  private wasHidden = false;
  /** What has come with the last state that nobody saw. */
  private unseen = NONE;
  /** The last state that had nothing to tell. Whatever happens next happens to the fish in it. */
  private untold: AuthorityRoomState | undefined;

  constructor(private readonly isHidden: () => boolean) {}

  /** Takes a state on its way to the projection, and gives those that it is to be told of. */
  take(state: AuthorityRoomState, scope: RoomScope | undefined): readonly AuthorityRoomState[] {
    const isFirst = !sameRoom(scope, this.scope);
    if (isFirst) Object.assign(this, { scope, lost: NONE, unseen: NONE, last: 0, untold: undefined });
    const next = state.events.find(({ eventSeq }) => eventSeq > this.last)?.eventSeq;
    const newest = state.events.at(-1)?.eventSeq ?? 0;
    const isSilenceOver = !isFirst && state.at - this.at > SILENCE_MS;
    if (isSilenceOver && next !== undefined && next > this.last + 1) {
      this.lost = numbersOf(state);
      state.hasGap = true;
    }
    this.at = state.at;
    this.last = Math.max(this.last, newest);
    const isTold = this.leaveOutUnseen(state, scope?.sessionId);
    if (this.lost.size > 0) state.events = state.events.filter(({ eventSeq }) => !this.lost.has(eventSeq));
    const { untold } = this;
    this.untold = isTold ? undefined : state;
    if (!isTold) return [];
    return untold ? [untold, state] : [state];
  }

  /** False when nothing of the state is the player's. */
  private leaveOutUnseen(state: AuthorityRoomState, own: string | undefined): boolean {
    const isOwn = ({ sessionId }: { sessionId?: string }) => sessionId === own;
    const isHidden = this.isHidden();
    // The first state that is seen again shows the shots whose ends will be told.
    const isUnseen = isHidden || this.wasHidden;
    if (this.wasHidden && !isHidden) state.hasGap = true;
    this.wasHidden = isHidden;
    if (isUnseen) this.unseen = numbersOf(state);
    else if (this.unseen.size === 0) return true;
    state.events = state.events.flatMap((event) => {
      const { eventSeq, kind, at, fish } = event;
      if (kind === 'spawn' || isOwn(event) || !(isUnseen || this.unseen.has(eventSeq))) return [event];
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

/*
 * Shows other players' wheels at their seats. News waits by feature id, and draw moves it, in the
 * authority's order, to the map of shown wheels, which holds one per player. Ended wheels are
 * settled and removed first, so a seat freed in a draw can be filled in that same draw. The
 * message that a wheel turns may come before its visual exists; it is remembered on the wheel and
 * passed on after loading.
 */
import type { Point } from '../../../../../engine/index';
import type { ServerMs } from '../../../../src/records/authority';
import { prepareMarl5009ClassicWheelTip } from './classic-wheel';
import { prepareMarl5009Wheel } from './Marl5009Wheel';
import { Playing } from './Playing';
import type { Stage2Desk } from './Stage2Desk';
import type { FeatureNews } from './Stage2Scope';
import type { MarlStage2Visual } from './visual';

interface PeerWheel extends FeatureNews {
  /**
   * Keeps a start that comes while the wheel still waits or loads.
   */
  hasStarted: boolean;
  playing?: Playing;
}

/** Other players' wheels, small at their seats: one for each player at a time. */
export class PeerWheels {
  private readonly waiting = new Map<string, PeerWheel>();
  /** By player. */
  private readonly shown = new Map<string, PeerWheel>();

  constructor(private readonly desk: Stage2Desk) {}

  add(news: FeatureNews): void {
    const { id } = news.notice;
    // News told again must not replace the entry, or a start already noted on it would be lost.
    if (!this.waiting.has(id)) this.waiting.set(id, { ...news, hasStarted: false });
  }

  /** A player has set his wheel in motion. */
  start(uid: string): void {
    const isTurning = ({ notice }: PeerWheel) => notice.uid === uid && notice.kind === 'variant';
    const shown = this.shown.get(uid);
    // The shown wheel goes first. If there is none, or it is of the old kind, the start belongs to
    // the player's earliest waiting variant.
    const wheel = shown && isTurning(shown) ? shown : this.desk.scope.inOrder(this.waiting.values()).find(isTurning);
    if (!wheel) return;
    wheel.hasStarted = true;
    wheel.playing?.visual.startPeer?.();
  }

  drop(id: string): void {
    this.waiting.delete(id);
    // The map is keyed by player, so an id has to be searched for.
    for (const wheel of this.shown.values()) if (wheel.notice.id === id) this.remove(wheel);
  }

  private remove(wheel: PeerWheel): void {
    wheel.playing?.visual.destroy();
    this.shown.delete(wheel.notice.uid);
  }

  retain(uids: ReadonlySet<string>): void {
    // Copied into an array first, because drop deletes from both maps.
    for (const { notice } of [...this.waiting.values(), ...this.shown.values()]) {
      if (!uids.has(notice.uid)) this.drop(notice.id);
    }
  }

  clear(): void {
    this.retain(new Set());
  }

  draw(at: ServerMs): void {
    const { desk, shown, waiting } = this;
    for (const wheel of shown.values()) {
      // A wheel still loading has no playing yet and is passed over.
      if (!wheel.playing?.draw(at)) continue;
      desk.settleWheel(wheel, at);
      this.remove(wheel);
    }
    if (waiting.size === 0) return;
    for (const wheel of desk.scope.inOrder(waiting.values())) {
      const { id, uid } = wheel.notice;
      // A wheel whose player already has one on show, or whose place isn't known, stays in waiting
      // and is tried again with the next draw.
      const place = shown.has(uid) ? undefined : this.placeOf(wheel);
      if (!place) continue;
      waiting.delete(id);
      desk.scope.seen.set(id, true);
      // Entered before loading, which reserves the seat and lets drop or retain call the load off.
      shown.set(uid, wheel);
      void this.open(wheel, place);
    }
  }

  private placeOf({ notice: { uid, kind } }: PeerWheel): Point | undefined {
    const { scene } = this.desk;
    return kind === 'old' ? scene.peerTipAt(uid) : scene.peerWheelAt(uid);
  }

  private async open(wheel: PeerWheel, place: Point): Promise<void> {
    const isShown = () => this.shown.get(wheel.notice.uid) === wheel;
    try {
      const visual = await this.prepare(wheel, place, isShown);
      if (!visual) return;
      // Removed during the load, when there was no visual to destroy yet.
      if (!isShown()) return visual.destroy();
      wheel.playing = new Playing(visual);
      // Makes up for a start that found no visual to pass it to.
      if (wheel.hasStarted) visual.startPeer?.();
    } catch (error) {
      if (!isShown()) return;
      this.remove(wheel);
      this.desk.scene.status(error);
    }
  }

  private async prepare(wheel: PeerWheel, place: Point, isShown: () => boolean): Promise<MarlStage2Visual | undefined> {
    const { art, root } = this.desk.scene;
    if (wheel.notice.kind === 'old') return prepareMarl5009ClassicWheelTip(art, root, place);
    const make = await prepareMarl5009Wheel(art, wheel.body);
    // The place is asked for again because it may have changed during the load; the earlier one
    // serves if there is none now.
    return isShown() ? make(root, { peerOrigin: this.placeOf(wheel) ?? place }) : undefined;
  }
}

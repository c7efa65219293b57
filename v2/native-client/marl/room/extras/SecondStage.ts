/*
 * Ties the queue of second-stage wheels and pearls to a table. The queue reaches the table through
 * callbacks for requests, payouts, sounds and screen places, while messages, players, catches and
 * frames are handed on to it. Its notices have to be prepared before it can be built, hence the
 * asynchronous `build` in front of a private constructor.
 */
import type { Point, Rect } from '../../../../../engine/index';
import { PEARL_FISH } from '../../../../src/mirror-marl/specials';
import type { AuthorityRoomState, ServerMs } from '../../../../src/records/authority';
import { prepareMarl5009Stage2Notices, type Marl5009Stage2Notices } from '../../features/rewards/Marl5009Stage2Notices';
import { MarlStage2Native } from '../../features/stage2/MarlStage2Native';
import type { Haul, MarlPart, News } from '../MarlPart';
import type { MarlTable } from '../MarlTable';
import { isUpperSeat } from '../seats/docks';
import type { Payouts } from './Payouts';

/** Before the cannon of another player, and over his purse. The word there reaches so far to each side. */
const PEER = { wheel: 200, tip: 108, tipReach: 150 };

/** The wheels and pearls of game 5009, which the player plays to their end before they are paid. */
export class SecondStage implements MarlPart {
  private readonly queue: MarlStage2Native;
  /**
   * Bounds for `peerTipAt` until the first `layout` brings the real ones.
   */
  private safe: Rect = { x: 0, y: 0, width: 1280, height: 720 };
  /** A wheel or pearl of the player's own has the screen. */
  isPresenting = false;

  private constructor(
    private readonly room: MarlTable,
    payouts: Payouts,
    private readonly notices: Marl5009Stage2Notices,
  ) {
    const { layers, host, port, seats, sounds, gun, art } = room;
    this.queue = new MarlStage2Native({
      art,
      root: layers.effects,
      wheelLayer: layers.wheels,
      // Looked up at each call, because the scope may be absent; the epoch is then undefined.
      currentEpoch: () => host.options.gateway.scope?.epoch,
      // Receipts change no shot. One that is refused comes again and again, and the player fires on.
      action: (command, body) => port.inTurn(21, command, body),
      status: (error) => host.tell(error),
      // Firing stops as the presentation begins. Its end only clears the flag and doesn't start
      // the gun again.
      pause: (isPresenting) => {
        if (isPresenting) gun.stop(true);
        this.isPresenting = isPresenting;
      },
      notify: (kind, at) => notices.show(kind, at),
      walletAt: (uid) => seats.walletAt(uid),
      peerWheelAt: (uid) => this.peerWheelAt(uid),
      peerTipAt: (uid) => this.peerTipAt(uid),
      pearlTarget: (uid, slot) => payouts.settlement.flightTarget(uid, slot),
      settle: (entry) => payouts.settlement.show(entry),
      sound: (name) => sounds.effect(name),
    });
  }

  static async build(room: MarlTable, payouts: Payouts): Promise<SecondStage> {
    const notices = await prepareMarl5009Stage2Notices(room.art, room.layers.hud);
    return new SecondStage(room, payouts, notices);
  }

  /**
   * The side follows the seat as displayed, not as numbered by the authority. At a scale of 0.5
   * the wheel stands 100 from the cannon: y grows for an upper seat and shrinks for another.
   */
  private peerWheelAt(uid: string): Point | undefined {
    const { room } = this;
    const player = room.playerOf(uid);
    const cannon = player && room.seats.cannon(player.seat);
    if (!cannon) return undefined;
    const isUpper = isUpperSeat(room.world.displaySeat(player.seat));
    return { x: cannon.x, y: cannon.y + (isUpper ? 1 : -1) * PEER.wheel * room.world.scale };
  }

  private peerTipAt(uid: string): Point | undefined {
    const bank = this.room.seats.stationOf(uid)?.bank;
    if (!bank?.visible) return undefined;
    const { x, y } = bank.toNode({ x: 0, y: -PEER.tip }, this.room.layers.effects);
    const { x: left, width } = this.safe;
    // Keeps the whole word inside the safe area. From 0 to 1280 its middle stays within 150 and
    // 1130, so a purse at 60 gives 150. In an area narrower than 300 the right limit wins, being
    // applied last.
    return { x: Math.min(left + width - PEER.tipReach, Math.max(left + PEER.tipReach, x)), y };
  }

  /** Every message, whatever it says. */
  hear({ message, at }: News): void {
    this.queue.receive(message, this.room.uid, at);
  }

  meet({ players }: AuthorityRoomState): void {
    this.queue.updatePlayers(new Set(players.map(({ displayId }) => displayId)));
  }

  caught({ fish, body, message, at }: Haul): void {
    // Pearls are noted from hauls of this command alone, once for each pearl fish in them.
    if (message.cmd !== 14) return;
    for (const { symbolId, pose } of fish) {
      if (symbolId === PEARL_FISH) this.queue.notePearlCapture(String(body.uid), pose, at);
    }
  }

  layout(safe: Rect, full: Rect): void {
    this.safe = safe;
    this.notices.layout(full);
  }

  draw(at: ServerMs): void {
    this.notices.draw(at);
    this.queue.draw(at);
  }

  dispose(): void {
    this.queue.dispose();
    this.notices.dispose();
  }
}

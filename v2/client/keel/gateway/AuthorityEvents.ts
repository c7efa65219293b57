import { codeOf, fail, requireValue, type Fields } from '../../../src/primitives';
import type { AuthorityRoomState, RoomScope } from '../../../src/records/authority';
import { saysNothing } from '../connection/refusals';
import type { KeelGameGateway } from '../KeelGameGateway';
import { pagePlatform } from '../platform';
import { sameState } from '../scope';
import { departure } from './departure';
import type { GatewayParts } from './parts';
import { isRoomCovered } from './room-covers';
import { RoomNews } from './RoomNews';

/** Turns what the authority says on its own into packets for the presentation. */
export class AuthorityEvents {
  private readonly news = new RoomNews(() => pagePlatform.isHidden() || isRoomCovered());

  /** The last room that the player was said to be leaving. */
  private announced: RoomScope | undefined;

  constructor(
    private readonly parts: GatewayParts,
    private readonly gateway: Pick<KeelGameGateway, 'keepBalance' | 'leave'>,
  ) {}

  receive(event: string, body: unknown): void {
    if (event === 'room') this.receiveState(body as Fields);
    else if (event === 'maintenance') this.parts.deliver({ event, body });
    else if (event === 'kicked') this.receiveKick(body as Fields);
    else if (event === 'room.lost') this.receiveLoss(body as RoomScope);
  }

  private receiveState(body: Fields): void {
    const { connection, selection, states, deliver } = this.parts;
    const { family } = selection;
    const { scope } = connection;
    if (!family || !sameState(body, scope)) return;
    const state = states.install(body);
    const told = this.news.take(state, scope);
    // It may be older than what is known, and still brings the time.
    const pushed = body as Fields & AuthorityRoomState;
    const { roomId, epoch, at, paused } = pushed;
    deliver({ event: 'source.clock', body: { roomId, epoch, at, paused: paused === true }, scope });
    for (const each of told) for (const packet of family.receive(each, pushed)) deliver(packet);
  }

  private receiveKick(kick: Fields): void {
    const { connection } = this.parts;
    const { scope, identity } = connection;
    const { userId, phase, settlement } = kick;
    if (!scope || userId !== (identity ?? fail('AUTH_REQUIRED')).userId) return;
    requireValue(phase === 'settling' || phase === 'settled', 'FINANCE_ADMIN_PHASE_INVALID');
    this.announce(scope);
    if (phase !== 'settled') return;
    this.followOut(connection.settleAdministrative(kick));
    this.gateway.keepBalance(scope, settlement as Fields);
  }

  /** A refusal has told that the player is out of his room. He leaves it all the same: that brings his settlement. */
  private receiveLoss(lost: RoomScope): void {
    const { connection, operations } = this.parts;
    if (operations.isLeaving || lost !== connection.scope) return;
    this.announce(lost);
    const left = this.gateway.leave().catch((refusal: unknown) => {
      // Whatever it is called, it says once more that he is out. Where the authority couldn't say, his seat must not stay open.
      if (!connection.ready || saysNothing(refusal)) throw refusal;
      connection.forgetRoom();
      this.gateway.keepBalance(lost);
    });
    this.followOut(left.then(() => lost));
  }

  /** A departure that nobody has announced would look like one that the player has asked for. */
  private announce(scope: RoomScope): void {
    if (scope === this.announced) return;
    this.announced = scope;
    this.parts.deliver(departure('room.departing', scope));
  }

  private followOut(settled: Promise<RoomScope>): void {
    const { connection, states, deliver } = this.parts;
    settled
      .then((left) => {
        states.newest = undefined;
        deliver(departure('room.left', left));
      })
      .catch((error: unknown) => connection.close(codeOf(error, 'PRESENTATION_PROTOCOL_INVALID')));
  }
}

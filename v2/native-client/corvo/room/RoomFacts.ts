import { lightning, liveLightningGrant } from '../../../src/mirror-corvo/lightning';
import type {
  CorvoGaussGrant,
  CorvoLightningGrant,
  CorvoLightningState,
  CorvoRoomState,
} from '../../../src/mirror-corvo/room-state';
import type { AuthorityPlayer } from '../../../src/records/authority';
import type { NativeRoomOptions } from '../../room/native-room';

/** What the authority's latest state says of the players' weapons. */
export class RoomFacts {
  constructor(private readonly gateway: Pick<NativeRoomOptions['gateway'], 'room'>) {}

  get state(): CorvoRoomState | undefined {
    return this.gateway.room as CorvoRoomState | undefined;
  }

  player(seat: number): AuthorityPlayer | undefined {
    return this.state?.players.find((player) => player.seat === seat);
  }

  /** Free shots that the player has. */
  gauss(seat: number): CorvoGaussGrant | undefined {
    const owner = this.player(seat)?.sessionId;
    if (owner === undefined) return undefined;
    const grant = this.state?.features.find(
      ({ type, sessionId, active }) => type === 'free-magazine' && sessionId === owner && active !== false,
    );
    // Not every authority tells their count by this name.
    const isCounted = grant?.freeCount !== undefined;
    return (grant && !isCounted ? { ...grant, freeCount: grant.remaining ?? 0 } : grant) as CorvoGaussGrant | undefined;
  }

  meter(seat: number): CorvoLightningState | undefined {
    const { state } = this;
    const owner = this.player(seat)?.sessionId;
    return state && owner !== undefined ? lightning(owner, state) : undefined;
  }

  /** A lightning cannon that is won and not over. */
  lightning(seat: number): CorvoLightningGrant | undefined {
    return liveLightningGrant(this.meter(seat)?.grant, this.state?.at ?? 0);
  }
}

import type { KeelGameGateway } from '../../client/keel/KeelGameGateway';
import { sameRoom } from '../../client/keel/RoomLifecycle';
import type { RoomScope } from '../../src/records/authority';

/** The room is played; the player has asked to go; he is on his way out, or has left; all of it is gone. */
export type RoomPhase = 'playing' | 'leaving' | 'departed' | 'disposed';

/** The room's way to the authority: whether it may ask for something now, and one request at a time. */
export class RoomLink {
  phase: RoomPhase = 'playing';
  /** The authority has paused the room. */
  paused = false;
  /** A request of the room is under way. */
  isBusy = false;
  private pending: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly gateway: Pick<KeelGameGateway, 'request' | 'scope'>,
    readonly scope: RoomScope,
    /** The authority has done what it was asked for. */
    private readonly answered: () => void = () => {},
  ) {}

  /** Fish swim and shots fly. */
  get isActive(): boolean {
    return this.phase === 'playing' || this.phase === 'leaving';
  }

  /** The gateway still holds this very admission. */
  get isBound(): boolean {
    return sameRoom(this.scope, this.gateway.scope);
  }

  /** Steps that were put off go on only then. */
  get isCurrent(): boolean {
    return this.phase === 'playing' && this.isBound;
  }

  get canRequest(): boolean {
    return this.isCurrent && !this.paused && !this.isBusy;
  }

  /** Sends a request of this room. No other one goes out before it is answered. */
  async request(method: string, body: object): Promise<unknown> {
    this.isBusy = true;
    const { roomId, sessionId, epoch } = this.scope;
    const answer = this.gateway.request(method, { roomId, sessionId, epoch, ...body });
    this.pending = answer;
    try {
      const reply = await answer;
      this.answered();
      return reply;
    } finally {
      this.isBusy = false;
    }
  }

  /** Ends when nothing is under way any more, however it went. */
  async settled(): Promise<void> {
    await this.pending.catch(() => {});
  }

  async leave(): Promise<void> {
    await this.gateway.request('room.leave', this.scope);
  }
}

import type { KeelGameGateway } from '../../client/keel/KeelGameGateway';
import { sameRoom, scopeOf } from '../../client/keel/scope';
import type { RoomScope } from '../../src/records/authority';
import {
  inRoom,
  type RoomCommand,
  type RoomCommandName,
  type RoomReply,
  type RoomRequest,
} from '../../src/records/commands/room';

/**
 * Made and not entered yet; the player's seat is asked for; he plays; he has asked to go; he is led out, or has left; all of it
 * is gone.
 */
export type RoomPhase = 'waiting' | 'entering' | 'playing' | 'leaving' | 'departed' | 'disposed';

/** The room's way to the authority: whether it may ask for something now, and what is under way. */
export class RoomLink {
  phase: RoomPhase = 'waiting';
  /** The authority has paused the room. */
  paused = false;
  /** The player's seat, once he has it. */
  scope: RoomScope | undefined;
  private readonly underWay = new Set<Promise<unknown>>();

  constructor(
    private readonly gateway: Pick<KeelGameGateway, 'request' | 'scope'>,
    /** The authority has done what it was asked for. */
    private readonly answered: () => void = () => {},
  ) {}

  /** Fish swim and shots fly. */
  get isActive(): boolean {
    return this.phase === 'playing' || this.phase === 'leaving';
  }

  /** The gateway still holds this very seat. */
  get isBound(): boolean {
    return sameRoom(this.scope, this.gateway.scope);
  }

  /** Steps that were put off go on only then. */
  get isCurrent(): boolean {
    return this.phase === 'playing' && this.isBound;
  }

  /** The player may go, or try again where he couldn't be let out before. Rooms keep their exit within reach then. */
  get canLeave(): boolean {
    return this.phase === 'playing' || this.phase === 'departed';
  }

  /** A request of the room is under way. */
  get isBusy(): boolean {
    return this.underWay.size > 0;
  }

  get canRequest(): boolean {
    return this.isCurrent && !this.paused && !this.isBusy;
  }

  /** Asks for something in the name of the player's seat. */
  request<Name extends RoomCommandName>(method: Name, command: RoomCommand<Name>): Promise<RoomReply<Name>> {
    return this.ask(this.gateway.request(method, inRoom(scopeOf(this.scope), command) as RoomRequest<Name>));
  }

  /** Counts a request that a family sends in its own way as one that is under way, until it is answered. */
  async ask<Reply>(answer: Promise<Reply>): Promise<Reply> {
    this.underWay.add(answer);
    try {
      const reply = await answer;
      this.answered();
      return reply;
    } finally {
      this.underWay.delete(answer);
    }
  }

  /** Ends when all that is under way now has ended, however it went. */
  async settled(): Promise<void> {
    await Promise.allSettled(this.underWay);
  }
}

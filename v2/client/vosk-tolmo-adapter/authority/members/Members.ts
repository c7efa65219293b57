import type { VoskMember } from '../../../../src/vosk/records';

/** The players at the table, as the authority last told of them. */
export class Members {
  private readonly bySeat = new Map<number, VoskMember>();

  constructor(private readonly ownSeat: number) {}

  get own(): VoskMember | undefined {
    return this.bySeat.get(this.ownSeat);
  }

  get(seat: number): VoskMember | undefined {
    return this.bySeat.get(seat);
  }

  seats(): number[] {
    return [...this.bySeat.keys()];
  }

  set(member: VoskMember): void {
    this.bySeat.set(member.seat, member);
  }

  leave(seat: number): void {
    this.bySeat.delete(seat);
  }

  /** Those who weren't on their seats before. */
  newcomers(updates: readonly VoskMember[]): VoskMember[] {
    return updates.filter(({ seat, playerId }) => this.bySeat.get(seat)?.playerId !== playerId);
  }

  /** The others who aren't on their seats any more, given all who are there. */
  departed(present: readonly VoskMember[]): number[] {
    return this.seats().filter((seat) => {
      const { playerId } = this.bySeat.get(seat)!;
      return seat !== this.ownSeat && !present.some((member) => member.seat === seat && member.playerId === playerId);
    });
  }
}

import type { Seat } from './room';

/** What a feature keeps for each seat. It begins when it is first asked for. */
export class PerSeat<Kept> extends Map<Seat, Kept> {
  constructor(private readonly begin: (seat: Seat) => Kept) {
    super();
  }

  of(seat: Seat): Kept {
    const kept = this.get(seat) ?? this.begin(seat);
    this.set(seat, kept);
    return kept;
  }
}

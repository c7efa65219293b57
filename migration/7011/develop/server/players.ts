/** Those who play beside the one at the page. */
export const NAMES = ['Mira', 'Tomo', 'Lene', 'Arun', 'Kaya', 'Nilo'];
export const SEATS = [0, 1, 2];

/** Lowest and highest bet of each type of room, in thousandths of a credit. */
export const BETS = [
  [100, 10_000],
  [1000, 100_000],
  [10_000, 1_000_000],
] as const;

export interface Player {
  readonly id: number;
  readonly seat: number;
  readonly name: string;
  readonly isOwn: boolean;
  credits: number;
  bet: number;
  shots: number;
}

export interface Shot {
  readonly type: number;
  readonly bet: number;
  readonly stake: number;
}

export interface Room {
  readonly type: number;
  readonly own: Player;
  /** By their seats. */
  readonly players: Map<number, Player>;
  readonly timers: ReturnType<typeof setInterval>[];
  /** The player's bullets that haven't hit anything yet, by their ids. */
  readonly flying: Map<number, Shot>;
  /** Targets that are gone, by their serial numbers. */
  readonly dead: Set<number>;
}

export function guest(seat: number, room: number): Player {
  const [bet] = BETS[room]!;
  // Each seat has names of its own, so that no two at a table share one.
  const names = NAMES.filter((_, i) => i % SEATS.length === seat);
  return {
    id: 100 + Math.floor(Math.random() * 1_000_000),
    seat,
    name: names[Math.floor(Math.random() * names.length)]!,
    isOwn: false,
    credits: Math.round(500 + 5000 * Math.random()) * bet,
    bet,
    shots: 0,
  };
}

/** Seat, type and number of a player's next shot. */
export function nextBullet(player: Player, type = 0): number {
  player.shots = (player.shots + 1) % 1000;
  return player.seat * 100_000 + type * 1000 + player.shots;
}

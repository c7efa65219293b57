/** Those who play beside the one at the page. */
export const NAMES = ['Mira', 'Tomo', 'Lene', 'Arun', 'Kaya', '小海'];
export const SEATS = [0, 1, 2];

/** Lowest and highest bet of each type of room, in thousandths of a credit. */
export const BETS = [
  [100, 10_000],
  [1000, 100_000],
  [10_000, 1_000_000],
] as const;

/** How the others may shoot, by the client's own modes: freely or at a target, and with cannons that cost more. */
const MANNERS = [
  { type: 0, attackMode: 1, isAimed: false },
  { type: 0, attackMode: 2, isAimed: true },
  { type: 11, attackMode: 5, isAimed: true },
  { type: 12, attackMode: 7, isAimed: true },
] as const;
/** With bullets that they have won. */
export const WON = { type: 5, attackMode: 3, isAimed: false } as const;

export interface Player {
  readonly id: number;
  readonly seat: number;
  readonly name: string;
  readonly isOwn: boolean;
  credits: number;
  bet: number;
  shots: number;
  /** What he has of free bullets, by their type. */
  readonly magazines: Map<number, { left: number; readonly bet: number }>;
  manner: (typeof MANNERS)[number];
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

export const mannerOf = ({ magazines, manner }: Player) => (magazines.get(WON.type)?.left ? WON : manner);
export const anyManner = (): Player['manner'] => MANNERS[Math.floor(Math.random() * MANNERS.length)]!;

/** Nobody has fired or won anything yet. */
export const newcomer = (who: Pick<Player, 'id' | 'seat' | 'name' | 'isOwn' | 'credits' | 'bet'>): Player => ({
  ...who,
  shots: 0,
  magazines: new Map(),
  manner: MANNERS[0],
});

export function guest(seat: number, room: number): Player {
  const [bet] = BETS[room]!;
  // Each seat has names of its own, so that no two at a table share one.
  const names = NAMES.filter((_, i) => i % SEATS.length === seat);
  return newcomer({
    id: 100 + Math.floor(Math.random() * 1_000_000),
    seat,
    name: names[Math.floor(Math.random() * names.length)]!,
    isOwn: false,
    credits: Math.round(500 + 5000 * Math.random()) * bet,
    bet,
  });
}

/** Seat, type and number of a player's next shot. Free bullets are counted down to 0. */
export function nextBullet(player: Player, type = 0): number {
  player.shots = (player.shots + 1) % 1000;
  const magazine = player.magazines.get(type);
  return player.seat * 100_000 + type * 1000 + (magazine ? magazine.left - 1 : player.shots);
}

import type { CardPlace } from './layout';

const TURN_MS = 500;

/** Three cards in a ring. The chosen one comes to the front. */
export class Deck {
  chosen = 0;
  private places: readonly CardPlace[];
  private turn: { readonly from: readonly CardPlace[]; elapsed: number } | undefined;

  constructor(private readonly spots: readonly CardPlace[]) {
    this.places = this.placesFor(0);
  }

  /** Where each card is now. */
  get cards(): readonly CardPlace[] {
    return this.places;
  }

  get isTurning(): boolean {
    return this.turn !== undefined;
  }

  /** False while the ring turns, and for the card that is in front already. */
  choose(card: number): boolean {
    if (this.turn || card === this.chosen) return false;
    this.turn = { from: this.places, elapsed: 0 };
    this.chosen = card;
    return true;
  }

  tick(ms: number): void {
    const { turn } = this;
    if (!turn) return;
    turn.elapsed += ms;
    const progress = Math.min(1, turn.elapsed / TURN_MS);
    const share = Math.sin((progress * Math.PI) / 2);
    const to = this.placesFor(this.chosen);
    const mixed = (from: CardPlace, target: CardPlace, key: keyof CardPlace) =>
      from[key] + (target[key] - from[key]) * share;
    this.places = turn.from.map((from, i) => ({
      x: mixed(from, to[i]!, 'x'),
      y: mixed(from, to[i]!, 'y'),
      z: mixed(from, to[i]!, 'z'),
      opacity: mixed(from, to[i]!, 'opacity'),
    }));
    if (progress === 1) this.turn = undefined;
  }

  private placesFor(chosen: number): CardPlace[] {
    const count = this.spots.length;
    return this.spots.map((_, i) => this.spots[(i - chosen + count) % count]!);
  }
}

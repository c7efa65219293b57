import type { CorvoBattle } from './CorvoBattle';

type Parts = Pick<CorvoBattle, 'pond' | 'hud' | 'gauss' | 'lightning' | 'bossMedals'>;

/** All that may keep the own player from something. */
const HOLDS = {
  /** The menu or the help lies over the pond. */
  menu: ({ hud }) => hud.isMenuOpen,
  /** The authority hasn't answered yet. */
  answer: ({ pond }) => pond.room.link.isBusy,
  /** A weapon that was won keeps the bet that has won it. */
  weapon: ({ pond: { facts, ownSeat } }) => (facts.gauss(ownSeat) ?? facts.lightning(ownSeat)) !== undefined,
  /** The gauss cannon is on its way, or its sum is told. */
  gauss: ({ gauss }) => gauss.isChanging,
  /** The lightning cannon is on its way, or its beam is on. */
  lightning: ({ lightning }) => lightning.isBusy,
  /** The own boss grows before it pays. */
  evolution: ({ bossMedals }) => bossMedals.isOwnEvolving,
  /** The own beam burns. */
  beam: ({ lightning }) => lightning.isFiring,
} satisfies Readonly<Record<string, (parts: Parts) => boolean>>;

/** What each of the player's wishes has to wait for. */
const WISHES = {
  /** A finger that comes down on the pond. One that is held already may outlast a show. */
  aim: ['menu', 'gauss'],
  /** The cannon follows the aim. */
  turn: ['beam'],
  fire: ['menu', 'answer', 'gauss', 'lightning', 'evolution'],
  /** Another bet or extra bet, or the lightning cannon for a full meter. A press on them waits for the answer. */
  bet: ['weapon', 'gauss', 'lightning'],
} satisfies Readonly<Record<string, readonly (keyof typeof HOLDS)[]>>;

export type Wish = keyof typeof WISHES;

/**
 * Says what the own player may do now. The menu isn't among it: it opens as long as he can leave, whatever holds the rest.
 * Where several parts lie under his finger, the uppermost of `Layers` takes the press.
 */
export class Blocking {
  constructor(private readonly parts: Parts) {}

  /** Something in the room keeps him from it. The controls show that. */
  holds(wish: Wish): boolean {
    return WISHES[wish].some((hold) => HOLDS[hold](this.parts));
  }

  /** His seat is his as well, and nothing rests. */
  allows(wish: Wish): boolean {
    return this.parts.pond.isPlayable && !this.holds(wish);
  }
}

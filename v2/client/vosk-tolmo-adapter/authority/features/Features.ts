import type { Fields } from '../../../../src/primitives';
import { RecentMap } from '../../../../src/projection/recent';
import type { VoskSceneFeature } from '../../../../src/vosk/records';
import { FeatureLifecycle, isDisplayOnly, isOpen } from './FeatureLifecycle';

const MOST_OWN = 512;

/** Of these the authority serves the oldest one first, whichever the player means; and bombs are thrown one after the other. */
const IN_TURN: readonly unknown[] = ['Laser', 'FreeSpin', 'FreeBullets', 'Bomb'];

/** What a feature's own news say beside its state, which may name a weapon that only the game lends. */
interface ToldOfFeature {
  readonly weaponLevel: number;
  readonly presentation: Fields;
}

type Test = (state: VoskSceneFeature) => boolean;

/** The features of all seats, and those that the player himself can act in. */
export class Features {
  readonly lifecycle = new FeatureLifecycle();
  /** Own features that the player wants to end, and that aren't ready for it yet. */
  readonly toEnd = new Set<number>();
  /** By event id. */
  readonly told = new RecentMap<number, ToldOfFeature>(MOST_OWN);
  /** The player's own, by event id. */
  private readonly own = new RecentMap<number, VoskSceneFeature>(MOST_OWN);

  constructor(private readonly ownSeat: number) {}

  /** The player's open feature that a step is for: of those that fit the one that shows, else the first that came. */
  active(kind?: string, fits: Test = () => true): VoskSceneFeature | undefined {
    const isMeant: Test = (state) => isOpen(state) && (kind === undefined || state.kind === kind) && fits(state);
    const shown = this.lifecycle.owner(this.ownSeat);
    if (shown && isMeant(shown) && !IN_TURN.includes(kind)) return shown;
    for (const state of this.own.values()) {
      if (isMeant(state) && (kind !== undefined || !isDisplayOnly(state))) return state;
    }
    return undefined;
  }

  /** True when this is news of an own feature. */
  takeOwn(state: VoskSceneFeature): boolean {
    const known = this.own.get(state.eventId);
    if (known && known.stage >= state.stage) return false;
    this.own.set(state.eventId, state);
    return true;
  }

  /** The player has another session now. */
  clearOwn(): void {
    this.own.clear();
    this.told.clear();
    this.toEnd.clear();
  }
}

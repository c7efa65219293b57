import { requireValue } from '../../../../src/primitives';
import type { VoskSceneFeature } from '../../../../src/vosk/records';
import { featureOwnerKey } from './owner-key';

const MOST_FEATURES = 512;

/** These are shown with their capture, and take no seat over. */
const DISPLAY_ONLY: readonly string[] = ['Money', 'GrowUp', 'BigThree', 'BigFour', 'WendWheel', 'Boss'];

export const isDisplayOnly = ({ kind }: VoskSceneFeature) => DISPLAY_ONLY.includes(kind);
export const isOpen = ({ phase }: VoskSceneFeature) => phase !== 'ended';
/** Its player fires it himself, and hasn't yet. */
export const isToAim = ({ phase }: VoskSceneFeature) => phase === 'aim-ready';
/** Its bombs haven't been thrown yet. */
export const isToThrow = ({ phase }: VoskSceneFeature) => phase === 'bomb-ready';
/** Its player hasn't touched it yet. */
export const isToChoose = ({ phase }: VoskSceneFeature) => phase === 'select' || phase === 'wheel-ready';
export const hasShots = (state: VoskSceneFeature) => isToAim(state) || state.phase === 'shooting';

/** Whether a feature takes over its player's seat in the hosted game. */
export const isFeatureMode = (state: VoskSceneFeature) => state.bonusCode !== undefined && !isDisplayOnly(state);

interface Feature {
  /** As the authority last told of it. */
  state: VoskSceneFeature;
  /** The last stage that the hosted game was told of. */
  shownStage: number;
  /** The hosted game has it on the screen, be it below another one. */
  isShown: boolean;
  isFinished: boolean;
  /** Counts up from feature to feature. Their event ids don't: each sort of feature has numbers of its own. */
  readonly order: number;
}

/**
 * Which session each seat belongs to, how far each of its features is, and which of them the hosted game shows there. A
 * feature never goes back, and none of another session counts.
 */
export class FeatureLifecycle {
  private readonly sessions = new Map<number, string>();
  private readonly features = new Map<string, Feature>();
  /** By seat, as they were when they took it. */
  private readonly owners = new Map<number, VoskSceneFeature>();
  private count = 0;

  /** True when the seat has gone over from another session, and its features are forgotten. */
  bind(seat: number, sessionId: string): boolean {
    const known = this.sessions.get(seat);
    this.sessions.set(seat, sessionId);
    if (known === undefined || known === sessionId) return false;
    this.owners.delete(seat);
    for (const [key, { state }] of this.features) if (state.seat === seat) this.features.delete(key);
    return true;
  }

  /** The session that news of a seat is about, when they don't say. */
  session(seat: number, sessionId: unknown): unknown {
    return sessionId ?? this.sessions.get(seat) ?? `legacy-seat-${seat}`;
  }

  owner(seat: number): VoskSceneFeature | undefined {
    const owner = this.owners.get(seat);
    return owner && this.feature(owner)?.state;
  }

  owns(state: VoskSceneFeature): boolean {
    const owner = this.owners.get(state.seat);
    return owner !== undefined && featureOwnerKey(owner) === featureOwnerKey(state);
  }

  /** The state to go by; nothing when this one is out of date or of another session. */
  observe(state: VoskSceneFeature): VoskSceneFeature | undefined {
    const { seat, sessionId } = state;
    if ((this.sessions.get(seat) ?? sessionId) !== sessionId) return undefined;
    this.sessions.set(seat, sessionId);
    const known = this.feature(state);
    if (!known) {
      this.count += 1;
      const nothing = { shownStage: 0, isShown: false, isFinished: false };
      this.features.set(featureOwnerKey(state), { state, ...nothing, order: this.count });
      this.trim();
      return state;
    }
    requireValue(known.state.kind === state.kind, 'VOSK_FEATURE_IDENTITY_CHANGED');
    if (known.state.stage > state.stage || (!isOpen(known.state) && isOpen(state))) return undefined;
    if (known.state.stage < state.stage) known.state = state;
    return known.state;
  }

  /** True once for each stage. */
  takeStage(state: VoskSceneFeature): boolean {
    const feature = this.feature(state);
    if (!feature || feature.shownStage >= state.stage) return false;
    feature.shownStage = state.stage;
    return true;
  }

  /** True when the feature owns its seat from now on. A newer one keeps it until that has ended. */
  present(state: VoskSceneFeature): boolean {
    const known = this.feature(state);
    if (!known || !isFeatureMode(state) || known.state.stage > state.stage || !isOpen(known.state)) return false;
    known.isShown = true;
    const owned = this.owners.get(state.seat);
    const owner = owned && this.feature(owned);
    // Two of a kind look the same: the one that has news shows them.
    const isOther = owner !== undefined && owner.state.kind !== state.kind;
    if (isOther && isOpen(owner.state) && owner.order > known.order) return false;
    this.owners.set(state.seat, known.state);
    return true;
  }

  /** Whether the hosted game may play the feature's end: once, and not while another of its kind shows. */
  canFinish(state: VoskSceneFeature): boolean {
    const feature = this.feature(state);
    if (isOpen(state) || !feature || feature.isFinished || feature.state.stage > state.stage) return false;
    return feature.isShown && !this.isContinued(feature);
  }

  /** Its seat is its own for the end, unless another feature goes on there. */
  finish(state: VoskSceneFeature): boolean {
    if (!this.canFinish(state)) return false;
    const feature = this.feature(state)!;
    feature.isFinished = true;
    const owner = this.owner(state.seat);
    if (!owner || !isOpen(owner)) this.owners.set(state.seat, feature.state);
    return true;
  }

  /** Free bullets that are over and still hold a seat. */
  endedFree(): VoskSceneFeature[] {
    return [...this.owners.keys()]
      .map((seat) => this.owner(seat))
      .filter((state): state is VoskSceneFeature => state?.kind === 'FreeBullets' && !isOpen(state));
  }

  private feature(state: VoskSceneFeature): Feature | undefined {
    return this.features.get(featureOwnerKey(state));
  }

  private isContinued({ state: { seat, kind }, order }: Feature): boolean {
    for (const { state, order: other } of this.features.values()) {
      const isSame = state.seat === seat && state.kind === kind && isOpen(state);
      if (isSame && (other > order || this.owns(state))) return true;
    }
    return false;
  }

  private trim(): void {
    if (this.features.size <= MOST_FEATURES) return;
    for (const [key, { state }] of this.features) {
      if (!this.owns(state)) return void this.features.delete(key);
    }
  }
}

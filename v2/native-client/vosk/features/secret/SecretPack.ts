/*
 * Runs the player's own pack and hands those of others to PeerSecrets. Each show builds a new
 * PackView, while the clock kept per event id carries the opening time, the choice and the heard
 * cues over to it; the clock is dropped when the player's game ends. A press or the time limit
 * leads to a 'choose' step. A state with a selection gets a view with amounts and, once it is
 * paid, a scheduled 'finish'.
 */
import { coverScreen } from '../../../../../client/src/ui/cover';
import type { SceneNode } from '../../../../../engine/index';
import type { VoskSceneFeature, VoskSceneSession } from '../../../../src/vosk/records';
import type { VoskPond } from '../../room/VoskPond';
import { worthOf } from '../awards/coin-plan';
import type { BonusKind, BonusNews, GameView } from '../bonus/bonus-kind';
import type { GameSteps } from '../bonus/GameSteps';
import type { OwnGame } from '../bonus/OwnGames';
import { PackView } from './PackView';
import { PeerSecrets } from './PeerSecrets';
import { PURSES, purseValues, unitsOf } from './purse-values';
import { AFTER_CHOICE, CHOOSES_WITHIN_MS, type SecretClock } from './secret-clock';

/** Of the first purses one is picked for a player who doesn't. */
const PICKED_BY_ITSELF = 4;
/**
 * A purse starts to move 100 to just under 1600 ms after the opening: a random 0.5 gives 850.
 */
const SPREAD_MS = { least: 100, most: 1500 };

/** The player picks one of five purses, and sees what the others would have held. In games 14003 and 38001. */
export class SecretPack implements BonusKind {
  /** They outlive the panel, which is drawn anew with every step. */
  private readonly clocks = new Map<number, SecretClock>();
  private readonly peers: PeerSecrets;

  constructor(
    private readonly room: VoskPond,
    private readonly steps: GameSteps,
    private readonly random: () => number = Math.random,
  ) {
    this.peers = new PeerSecrets(room);
  }

  follow(news: BonusNews): void {
    const { eventId, phase } = news.event.state;
    if (!news.isOwn) this.peers.follow(news);
    else if (phase === 'ended') this.clocks.delete(eventId);
  }

  sessions(rows: readonly VoskSceneSession[]): void {
    this.peers.sessions(rows);
  }

  tick(now: number): void {
    this.peers.tick(now);
  }

  /**
   * Without numbers nothing is known of the other purses, and purseValues gives a text for the
   * chosen one only.
   */
  show(panel: SceneNode, { state, numbers = { multiple: 0, weapon: 0, count: 0 } }: OwnGame): GameView | undefined {
    const { art, time } = this.room;
    const { secretPack } = art;
    const single = art.featureArt?.get('Secret');
    const { phase, completion } = state;
    const isShown = phase === 'select' || phase === 'ready';
    if (!isShown || !secretPack || !(secretPack.authored || single)) return undefined;

    const now = time.now();
    const [chosen] = state.selected;
    const clock = this.clockOf(state, now, secretPack.holdMs);
    const total = unitsOf(worthOf(state));
    const choose = (purse: number) => {
      // Presses before the pack is open are dropped.
      if (time.now() >= clock.openedAt + secretPack.holdMs) this.steps.take(state, 'choose', purse);
    };
    coverScreen(panel);
    const play = (cue: string) => this.room.play(art.featureAudio?.get(cue));
    const view = new PackView(panel, { pack: secretPack, single, clock, total, chosen, choose, play });
    if (chosen !== undefined) {
      view.write(purseValues(total, numbers, chosen));
      const isPaid = phase === 'ready' && completion !== 'awaiting-authority';
      // Ten seconds after the choice, which leaves room for the ending and the count of the total.
      if (isPaid) this.steps.schedule(state, 'finish', clock.chosenAt! + AFTER_CHOICE.closes);
    } else {
      // Gives 0 to 3: a random 0.99 times 4 is 3.96, cut to 3. The fifth purse is not picked this
      // way.
      const any = Math.floor(this.random() * PICKED_BY_ITSELF);
      this.steps.schedule(state, 'choose', clock.openedAt + CHOOSES_WITHIN_MS, any);
    }
    return { tick: (at) => view.draw(at) };
  }

  /** A game that is taken up half-way has its pack open already. */
  private clockOf({ eventId, selected }: VoskSceneFeature, now: number, holdMs: number): SecretClock {
    const isChosen = selected.length > 0;
    const { least, most } = SPREAD_MS;
    const clock = this.clocks.get(eventId) ?? {
      openedAt: isChosen ? now - holdMs : now,
      chosenAt: undefined,
      played: new Set<string>(),
      startsAfter: Array.from({ length: PURSES }, () => least + this.random() * most),
    };
    // The first sight of the choice sets the time; a later redraw must not start the ending over.
    if (isChosen) clock.chosenAt ??= now;
    this.clocks.set(eventId, clock);
    return clock;
  }
}

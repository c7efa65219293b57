/*
 * Takes in news of bonus games from two sides: session snapshots and single events. From both, the
 * player's own states go to `room.games`, and the panel is drawn anew when that reports a change
 * he has to see. An event, whoever's game it tells of, also goes to the hooks of its kind, and an
 * ended game is settled after that. `tick` moves the panel first and then sends the step that is
 * due.
 */
import { SeenEvents } from '../../../../src/projection/seen-events';
import { isPoint } from '../../../../src/vosk/numbers';
import type { VoskFeatureEvent, VoskSceneSession } from '../../../../src/vosk/records';
import type { VoskPart } from '../../room/joins';
import type { VoskPond } from '../../room/VoskPond';
import type { Awards } from '../awards/Awards';
import type { Panels } from '../Panels';
import type { BonusKind, BonusKinds, BonusNews } from './bonus-kind';
import { GamePanel } from './GamePanel';
import type { GameSteps } from './GameSteps';

const MOST_EVENTS = 512;

/** The bonus games of a room: the player's own, which he plays step by step, and what is seen of the others'. */
export class BonusGames implements VoskPart {
  private readonly told = new SeenEvents(MOST_EVENTS);
  private readonly panel: GamePanel;

  constructor(
    private readonly room: VoskPond,
    private readonly awards: Awards,
    panels: Panels,
    private readonly steps: GameSteps,
    private readonly kinds: BonusKinds,
  ) {
    this.panel = new GamePanel(room, panels, steps, kinds);
  }

  sessions(rows: readonly VoskSceneSession[]): void {
    const own = rows.find(({ seat }) => this.room.seats.isOwn(seat));
    // The state comes alone here. `accept` keeps the numbers and origin that an earlier event has
    // told, and refuses a state whose stage lies behind the known one.
    for (const state of own?.featureStates ?? []) if (this.room.games.accept(state)) this.panel.draw();
  }

  follow(event: VoskFeatureEvent, resume: boolean): void {
    const { state, sessionId, seat, hits, presentation: numbers, weaponLevel: weapon } = event;
    // Stage and phase belong to the key: 'bombing' and 'ended' of one game both pass, while a
    // repeat stops here before it can show its prize again.
    if (!this.told.take([sessionId, state.eventId, state.stage, state.phase].join(':'))) return;
    const position = hits[0]?.fish.vosk.position;
    const origin = isPoint(position) ? position : undefined;
    const isOwn = this.room.seats.isOwn(seat);
    if (isOwn && this.room.games.accept(state, { numbers, origin, weapon })) this.panel.draw();
    const news = { event, isOwn, resume, origin };
    const kind = this.kinds[state.kind];
    kind?.follow?.(news);
    if (state.phase === 'ended') this.settle(news, kind);
  }

  /** Shows what a game has won, unless its shots or its capture have shown it. */
  private settle(news: BonusNews, kind: BonusKind | undefined): void {
    const { room, awards } = this;
    const { state, reward, seat } = news.event;
    const { origin } = news;
    // Asked before the timing is looked at, so that a kind can show its end even where no total
    // follows.
    const delay = kind?.end?.(news) ?? 0;
    if (state.rewardTiming !== 'end' || delay === 'paid') return;
    const show = () => {
      if (!awards.showPrize(reward, seat) && origin) awards.show(origin, reward, seat);
    };
    if (delay > 0) room.showPrizeIn(delay, seat, reward, show);
    else if (room.link.isCurrent) show();
  }

  tick(now: number): void {
    this.panel.tick(now);
    this.steps.tick(now);
  }
}

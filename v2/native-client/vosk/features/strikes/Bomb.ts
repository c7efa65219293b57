/*
 * Shows a hopping bomb and its payments, and moves the player's own game from step to step. Events
 * come in through follow: the first 'bombing' of a game starts the flight, and each winning
 * 'bombing' or 'ready' that isn't resumed pays at once. The next step of an own game is scheduled
 * by plan, apart from the flight, so hops on screen and settling run side by side.
 */
import { SeenEvents } from '../../../../src/projection/seen-events';
import { isInteger } from '../../../../src/primitives';
import { isPoint } from '../../../../src/vosk/numbers';
import type { VoskFeatureEvent } from '../../../../src/vosk/records';
import type { VoskPond } from '../../room/VoskPond';
import type { Awards } from '../awards/Awards';
import { isWin } from '../awards/coin-plan';
import type { BonusKind, BonusNews } from '../bonus/bonus-kind';
import type { GameSteps } from '../bonus/GameSteps';
import type { OwnGame } from '../bonus/OwnGames';
import { showBlast, soundHops, throwBomb } from './hops';

const HOPS = 3;
const HOP_MS = 1000;
const MOST_FLIGHTS = 128;

/** A bomb that hops through the pond and explodes three times. Each explosion pays at once. */
export class Bomb implements BonusKind {
  private readonly thrown = new SeenEvents(MOST_FLIGHTS);

  constructor(
    private readonly room: VoskPond,
    private readonly awards: Awards,
    private readonly steps: GameSteps,
  ) {}

  follow({ event, resume }: BonusNews): void {
    const { state, reward, hits } = event;
    const { phase, eventId, stage, roundsLeft } = state;
    // The phase is tested first, since take marks the id as seen and an earlier phase must not use
    // it up.
    if (phase === 'bombing' && this.thrown.take(String(eventId))) {
      console.log('[voskBomb] flight start', eventId, 'stage', stage, 'roundsLeft', roundsLeft);
      this.fly(event);
    }
    // A resumed game doesn't show its payment again, though its remaining hops are still thrown
    // above.
    if ((phase !== 'bombing' && phase !== 'ready') || resume || !isWin(reward)) return;
    console.log('[voskBomb] settle', eventId, 'stage', stage, phase, reward, 'hits', hits.length);
    this.pay(event);
  }

  private fly({ presentation, state: { roundsLeft } }: VoskFeatureEvent): void {
    const { room } = this;
    const hops = soundHops(presentation.p);
    // At least 1 round is required, as slice(-0) would give all the hops; with 2 left the last two
    // are thrown.
    if (hops?.length !== HOPS || !isInteger(roundsLeft, 1, HOPS) || !room.art.effects.has('bomb')) return;
    throwBomb(room, hops.slice(-roundsLeft), { hopMs: HOP_MS, landed: (at) => showBlast(room, at) });
  }

  /** One that was paid with its capture waits for nobody: the player's own client sets it off. */
  plan({ state }: OwnGame): void {
    const { steps, room } = this;
    const { phase, completion } = state;
    if (completion !== undefined) return;
    const now = room.time.now();
    if (phase === 'bomb-ready' && room.game.bonus?.bombsGoOff) steps.schedule(state, 'spin', now);
    else if (phase === 'bombing') steps.schedule(state, 'resolve', now + HOP_MS);
    else if (phase === 'ready') steps.schedule(state, 'finish', now);
  }

  private pay({ seat, reward, hits }: VoskFeatureEvent): void {
    const { awards } = this;
    // An award needs a caught fish with a known position; when there is none, the whole reward is
    // shown at the seat.
    const caught = hits.filter(({ captured, fish }) => captured && isPoint(fish.vosk.position));
    for (const hit of caught) awards.show(hit.fish.vosk.position!, hit.reward, seat, { rate: hit.rate });
    if (caught.length === 0) awards.showAtSeat(reward, seat);
  }

  end(): 'paid' {
    return 'paid';
  }
}

/*
 * Turns the capture of a wheel fish into a wheel that its player spins stage by stage. The plan
 * with all boards and stops is drawn when the wheel opens, and later steps only advance its view.
 * `show` publishes each advance as an event, and `state` lists the current views for the room. A
 * view is replaced and never edited, with its revision raised by one each time.
 */
import { fail, requireValue } from '../../../v2/src/primitives';
import { bonusOf } from '../../../v2/src/pym/bonus/bonus-fish';
import type { ServerMs } from '../../../v2/src/records/authority';
import type { PymWheelView } from '../../../v2/src/records/pym';
import type { FeatureStep } from '../../../v2/src/records/commands/authority';
import { ofSeat, tell } from '../../rooms/events';
import type { Feature, Hit, Prize, Room, Seat } from '../../rooms/room';
import type { FeatureRequests } from '../../rooms/requests';
import { wheelPlan } from './wheel-plan';

/** A stage spins for so long; the next can't come earlier. */
const SPIN_MS = 2600;
const FINISH_MS = 600;
/** Ended wheels stay listed so that nobody's showing breaks off. */
const LISTED_MS = 10_000;

/**
 * `view.at` moves with every change, so the opening time is kept apart for the finish check.
 */
interface Wheel {
  view: PymWheelView;
  readonly openedAt: ServerMs;
}

/** The fortune wheel of 7001. Its whole reward is paid at the capture; the player's steps only show it. */
export class FortuneWheel implements Feature {
  private wheels: Wheel[] = [];
  private lastWheel = 0;

  constructor(private readonly room: Room) {}

  readonly requests = {
    'pym-feature': (seat, command, now) => ({ state: this.play(seat, command, now) }),
  } satisfies FeatureRequests;

  /**
   * A fish of multiple 100 hit with power 50 gives 5000 units. Other fish give undefined.
   */
  prize(hit: Hit): Prize | undefined {
    const { fish, shot } = hit;
    if (bonusOf(7001, fish.species.symbolId) !== 'wheel') return undefined;
    const units = fish.multiple * shot.weapon.power;
    return {
      parts: [{ fish, units }],
      multiple: fish.multiple,
      // No plan is drawn and no wheel is listed until `win` is called.
      win: () => ({ pymViewState: this.open(hit, units) }),
    };
  }

  /**
   * Only ended wheels expire, counted from their last change. One that is still open stays however
   * old it is.
   */
  step(now: ServerMs): void {
    this.wheels = this.wheels.filter(({ view }) => !view.done || now < view.at + LISTED_MS);
  }

  state() {
    return { pymViewStates: this.wheels.map(({ view }) => view) };
  }

  leave(seat: Seat, at: ServerMs): void {
    const left = (wheel: Wheel) => wheel.view.sessionId === seat.sessionId;
    // An ended wheel never changes again, and clients refuse one whose owner is gone unless it says so.
    this.wheels = this.wheels.filter((wheel) => !left(wheel) || !wheel.view.done);
    // These wheels are still open. They end here without an event, so the change is seen through
    // `state`.
    for (const wheel of this.wheels.filter(left)) {
      const ended = { done: true, presentationFinished: true, automaticSelectionReason: 'departure' } as const;
      wheel.view = { ...wheel.view, ...ended, revision: wheel.view.revision + 1, at };
    }
  }

  /**
   * Stage -1 means that nothing has spun yet; the first step asks for stage 0.
   */
  private open({ fish, shot, at }: Hit, units: number): PymWheelView {
    const view: PymWheelView = {
      id: `pym_feature_${++this.lastWheel}`,
      ...ofSeat(shot.seat),
      fishId: fish.id,
      stage: -1,
      revision: 1,
      done: false,
      at,
      plan: wheelPlan(this.room.random, fish.multiple, units),
    };
    this.wheels.push({ view, openedAt: at });
    return view;
  }

  /**
   * Both the wheel's id and the session must match, so nobody can step another player's wheel.
   */
  private play(seat: Seat, { featureId, stage, action }: FeatureStep<'pym-feature'>, now: ServerMs): PymWheelView {
    const wheel =
      this.wheels.find(({ view }) => view.id === featureId && view.sessionId === seat.sessionId) ??
      fail('PYM_VIEW_NOT_ACTIVE');
    const { view, openedAt } = wheel;
    if (action === 'finish') {
      // A repeated finish gets the same view again, with no new revision or event.
      if (view.done) return view;
      requireValue(now >= openedAt + FINISH_MS, 'PYM_VIEW_FINISH_TOO_EARLY');
      return this.show(seat, wheel, { ...view, done: true, presentationFinished: true }, now);
    }
    // A step whose answer got lost.
    if (stage === view.stage) return view;
    // Stages can't be skipped. With three boards the steps are 0, 1 and 2, and stage 2 sets
    // `done`.
    requireValue(!view.done && stage === view.stage + 1, 'PYM_VIEW_STAGE_CONFLICT');
    // Stage 0 may come at once. If it came at 10000, stage 1 is refused before 12600.
    requireValue(stage === 0 || now >= view.at + SPIN_MS, 'PYM_VIEW_TOO_EARLY');
    return this.show(seat, wheel, { ...view, stage, done: stage === view.plan.boards.length - 1 }, now);
  }

  private show(seat: Seat, wheel: Wheel, view: PymWheelView, at: ServerMs): PymWheelView {
    wheel.view = { ...view, revision: view.revision + 1, at };
    tell(this.room, { kind: 'pym-view', ...ofSeat(seat), at, pymViewState: wheel.view });
    return wheel.view;
  }
}

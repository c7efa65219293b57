/*
 * Keeps a list of plain objects for each occupied seat, so that tweens aimed at them can be
 * stopped together. The mediator opens a list when a seat's data is ready and drops it when the
 * seat is deleted. In between, callers take an object, hang tweens on it and may give it back
 * early.
 */
import { Tween } from '../../../../../hosted/engine';
import { BattleProxy, whileInBattle } from '../battle/BattleProxy';
import { SeatEvent } from '../battle/seats/events';
import { RootMediator, type EventMap } from '../framework/mvc';

/** Tweens are hung on it, and end with it. */
export class TimeObj {}

/** The timers of each seat, which end when its player leaves or the battle does. */
export class TimerProxy extends BattleProxy {
  static override readonly NAME = 'TimerProxy';

  private readonly seats = new Map<number, TimeObj[]>();

  initSeat(seat: number): void {
    // A repeated notice for the same seat keeps its list; a new one would forget objects whose
    // tweens still run, and removeSeat could not stop them.
    if (!this.seats.has(seat)) this.seats.set(seat, []);
  }

  removeSeat(seat: number): void {
    for (const timer of this.seats.get(seat) ?? []) Tween.stopAllByTarget(timer);
    this.seats.delete(seat);
  }

  /** Nothing for a seat where nobody sits. */
  getSeatTimer(seat: number): TimeObj | undefined {
    const timers = this.seats.get(seat);
    if (!timers) return undefined;
    const timer = new TimeObj();
    timers.push(timer);
    return timer;
  }

  deleteSeatTimer(seat: number, timer: TimeObj): void {
    const timers = this.seats.get(seat);
    if (!timers) return;
    Tween.stopAllByTarget(timer);
    this.seats.set(
      seat,
      timers.filter((each) => each !== timer),
    );
  }

  protected override end(): void {
    // removeSeat deletes the entry being visited, which a Map's iterator allows without skipping
    // the next.
    for (const seat of this.seats.keys()) this.removeSeat(seat);
  }
}

interface Seat {
  readonly seatId: number;
}

export class TimerMediator extends RootMediator {
  static override readonly NAME = 'TimerMediator';

  override registerNotification(): EventMap {
    const timers = () => TimerProxy.getInstance();
    const sit = ({ seatId }: Seat) => timers().initSeat(seatId);
    return {
      ...whileInBattle(timers),
      [SeatEvent.INIT_SELF_SEAT_DATA_DONE]: sit,
      [SeatEvent.INIT_OTHER_SEAT_DATA_DONE]: sit,
      [SeatEvent.ADD_OTHER_SEAT_DATA_DONE]: sit,
      [SeatEvent.DELETE_OTHER_SEAT_DATA_DONE]: ({ seatId }: Seat) => timers().removeSeat(seatId),
    };
  }
}

import type { Point } from '../../../../src/records/geometry';
import { flightPath } from '../../../battle-base/flight';
import type { ShotRecord } from '../../../battle-base/records';

/** A special shot on its way to where nothing stops it. */
export interface SpecialFlight {
  readonly seat: number;
  readonly type: number;
  readonly own: boolean;
  readonly lands: number;
  readonly landing: Point;
}

/** When the last of the shots has flown its whole way, on the clock of `at`. */
export const landingTime = (shots: readonly ShotRecord[], at: number): number =>
  at + Math.max(0, ...shots.map(({ flight, speed, startDelayMs }) => flightPath(flight, speed, startDelayMs).duration));

/** Special shots in flight, by projectile. */
export class SpecialFlights {
  private readonly flights = new Map<string, SpecialFlight>();

  launch(shots: readonly ShotRecord[], at: number, shot: Pick<SpecialFlight, 'seat' | 'type' | 'own'>): void {
    for (const record of shots) {
      const landing = record.flight.at(-1);
      if (landing && record.speed > 0) {
        this.flights.set(record.id, { ...shot, landing, lands: landingTime([record], at) });
      }
    }
  }

  end(ids: readonly string[]): void {
    for (const id of ids) this.flights.delete(id);
  }

  /** Those that have come to their end by now; they are forgotten. */
  land(now: number): SpecialFlight[] {
    const landed = [...this.flights].filter(([, { lands }]) => now >= lands);
    this.end(landed.map(([id]) => id));
    return landed.map(([, flight]) => flight);
  }

  has(seat: number): boolean {
    return [...this.flights.values()].some((flight) => flight.seat === seat);
  }

  clear(): void {
    this.flights.clear();
  }
}

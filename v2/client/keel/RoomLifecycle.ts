import type { RoomScope } from '../../src/records/authority';
import { sameRoom, scopeOf } from './scope';

export { sameRoom } from './scope';

export type RoomPhase = 'inactive' | 'entering' | 'active' | 'departing' | 'left';

const DEPARTURES: ReadonlyMap<string, 'departing' | 'left'> = new Map([
  ['room.departing', 'departing'],
  ['room.left', 'left'],
] as const);
const REASONS: readonly unknown[] = ['idle', 'manual', 'room_closed'];

/**
 * Tells late steps of a room flow from current ones: a step captures the generation before it waits and goes on only
 * if it still holds.
 */
export class RoomLifecycle {
  generation = 0;
  scope: RoomScope | undefined;
  phase: RoomPhase = 'inactive';

  capture(): number {
    return this.generation;
  }

  current(generation: number): boolean {
    return generation === this.generation;
  }

  reset(): void {
    this.generation += 1;
    this.scope = undefined;
    this.phase = 'inactive';
  }

  begin(): number {
    this.reset();
    this.phase = 'entering';
    return this.generation;
  }

  bind(scope: RoomScope, generation: number): boolean {
    if (!this.current(generation) || this.phase !== 'entering') return false;
    this.scope = scopeOf(scope);
    this.phase = 'active';
    return true;
  }

  /** The phase that a departure event of this room leads to, each at most once. */
  receive(event: string, body: unknown): 'departing' | 'left' | undefined {
    const departure = DEPARTURES.get(event);
    const { reason, ...scope } = (body ?? {}) as Partial<RoomScope> & { reason?: unknown };
    if (!departure || !REASONS.includes(reason) || !sameRoom(this.scope, scope)) return undefined;
    if (this.phase !== 'active' && (this.phase !== 'departing' || departure === 'departing')) return undefined;
    this.generation += 1;
    this.phase = departure;
    return departure;
  }
}

import { requireValue } from '../../../src/primitives';
import type { OperationLane } from './operation-lane';

export interface RememberedOperation {
  readonly id: string;
  readonly lane: OperationLane | undefined;
}

export interface MemoryLimits {
  /** Settled operations with a lane that can still be replayed. */
  readonly capacity: number;
  readonly maxOpaque: number;
  readonly maxLanes: number;
}

/** The operations of one admission by id. What it has forgotten it still refuses: nothing may run twice. */
export class OperationMemory<Operation extends RememberedOperation> {
  private readonly operations = new Map<string, Operation>();
  private readonly settled: (Operation & { lane: OperationLane })[] = [];
  /** By lane: the highest value among its forgotten operations. */
  private readonly floors = new Map<string, bigint>();
  private opaque = 0;

  constructor(private readonly limits: MemoryLimits) {}

  find(id: string): Operation | undefined {
    return this.operations.get(id);
  }

  add(operation: Operation): void {
    const { id, lane } = operation;
    if (lane) {
      const floor = this.floors.get(lane.name);
      requireValue(floor === undefined || lane.value > floor, 'FEATURE_SEQUENCE_TOO_OLD');
      requireValue(floor !== undefined || this.floors.size < this.limits.maxLanes, 'FEATURE_OPERATION_NAMESPACE_LIMIT');
      this.floors.set(lane.name, floor ?? 0n);
    } else {
      requireValue(this.opaque < this.limits.maxOpaque, 'FEATURE_OPERATION_LIMIT');
      this.opaque += 1;
    }
    this.operations.set(id, operation);
  }

  /** Drops an operation that the authority hasn't taken. */
  forget({ id, lane }: Operation): void {
    this.operations.delete(id);
    if (!lane) this.opaque -= 1;
  }

  /** Marks an operation as answered. Those without a lane are kept for the whole admission. */
  settle(operation: Operation): void {
    if (!hasLane(operation)) return;
    this.settled.push(operation);
    if (this.settled.length <= this.limits.capacity) return;
    const { id, lane } = this.settled.shift()!;
    const floor = this.floors.get(lane.name) ?? 0n;
    this.floors.set(lane.name, lane.value > floor ? lane.value : floor);
    this.operations.delete(id);
  }
}

function hasLane<Operation extends RememberedOperation>(
  operation: Operation,
): operation is Operation & { lane: OperationLane } {
  return operation.lane !== undefined;
}

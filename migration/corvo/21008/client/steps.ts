/** Steps that failed, and what the last one said. */
export interface Faults {
  unsupported: number;
  fault: string;
}

export const noFaults = (): Faults => ({ unsupported: 0, fault: '' });

export function noteFault(faults: Faults, error: unknown): void {
  faults.unsupported++;
  faults.fault = String(error);
}

/** Takes steps that don't need each other. What a game lacks costs only the step that asks for it. */
export function takeSteps(faults: Faults, ...steps: readonly (() => unknown)[]): void {
  for (const step of steps) {
    try {
      step();
    } catch (error) {
      noteFault(faults, error);
    }
  }
}

import { frames } from '../../../engine/index';

const REPORT_MS = 2000;
const MAX_DELTAS = 1024;
/** Two loops may run in one engine frame; the time between them is no frame. */
const LEAST_DELTA_MS = 2;
/** Turns the whole log off. */
const ON: boolean = true;

interface Accumulator {
  cost: number;
  calls: number;
  max: number;
}

const accumulators = new Map<string, Accumulator>();
const notes = new Map<string, string>();
const deltas = new Float64Array(MAX_DELTAS);
let deltaCount = 0;
let lastStamp = 0;
let reportAt = 0;

/** Begins a timed section; `perfEnd` takes what this returns. */
export const perfBegin = (): number => (ON ? performance.now() : 0);

export function perfEnd(label: string, start: number): void {
  if (!ON) return;
  const cost = performance.now() - start;
  const sum = accumulator(label);
  sum.cost += cost;
  sum.calls++;
  sum.max = Math.max(sum.max, cost);
}

export function perfCount(label: string, amount = 1): void {
  if (ON) accumulator(label).calls += amount;
}

/** Stays in every line from now on. */
export function perfNote(label: string, value: unknown): void {
  if (ON) notes.set(label, String(value));
}

/** Once per engine frame, from every frame loop. Writes a line when one is due. */
export function perfFrame(): void {
  if (!ON) return;
  const now = performance.now();
  const delta = now - lastStamp;
  if (lastStamp && delta > LEAST_DELTA_MS && deltaCount < MAX_DELTAS) deltas[deltaCount++] = delta;
  lastStamp = now;
  if (reportAt && now < reportAt) return;
  if (reportAt) flush();
  reportAt = now + REPORT_MS;
}

/** Writes the line and begins the next one. */
export function flush(): void {
  const parts = [
    ...frameParts(),
    ...Array.from(accumulators, ([label, { cost, calls, max }]) =>
      cost > 0
        ? `${label} avg=${(cost / Math.max(1, calls)).toFixed(2)}ms max=${max.toFixed(2)}ms n=${calls}`
        : `${label} n=${calls}`,
    ),
    ...Array.from(notes, ([label, text]) => `${label}=${text}`),
  ];
  accumulators.clear();
  if (parts.length) console.log(`[perf] ${parts.join(' | ')}`);
}

function frameParts(): string[] {
  const sorted = deltas.slice(0, deltaCount).sort();
  deltaCount = 0;
  if (!sorted.length) return [];
  const at = (share: number) => sorted[Math.min(sorted.length - 1, Math.floor(sorted.length * share))]!.toFixed(1);
  return [`frame n=${sorted.length} p50=${at(0.5)} p95=${at(0.95)} max=${at(1)} vexa=${frames.delta.toFixed(1)}`];
}

function accumulator(label: string): Accumulator {
  let found = accumulators.get(label);
  if (!found) accumulators.set(label, (found = { cost: 0, calls: 0, max: 0 }));
  return found;
}

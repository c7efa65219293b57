interface Reading<Value> {
  readonly result: Promise<Value>;
  readonly life: AbortController;
  waiting: number;
}

/**
 * One reading for all who wait for the same thing. Who calls off is gone at once and takes it from nobody; with the last of
 * them the reading ends. What has come is forgotten: who wants to keep it does so himself.
 */
export class SharedReadings<Value> {
  private readonly readings = new Map<string, Reading<Value>>();

  /** `read` begins it for the first who asks. Its signal ends the reading; each of the others calls off for who asks. */
  async join(
    key: string,
    read: (life: AbortSignal) => Promise<Value>,
    ...signals: readonly (AbortSignal | undefined)[]
  ): Promise<Value> {
    for (const signal of signals) signal?.throwIfAborted();
    const reading = this.readings.get(key) ?? this.begin(key, read);
    reading.waiting += 1;
    try {
      return await whileWanted(reading.result, ...signals);
    } finally {
      reading.waiting -= 1;
      if (reading.waiting === 0) {
        this.readings.delete(key);
        reading.life.abort();
      }
    }
  }

  private begin(key: string, read: (life: AbortSignal) => Promise<Value>): Reading<Value> {
    const life = new AbortController();
    const reading = { result: read(life.signal), life, waiting: 0 };
    // Who has called off meanwhile doesn't hear how it ends.
    reading.result.catch(() => {});
    this.readings.set(key, reading);
    return reading;
  }
}

/** Waits for the work, but no longer than each of the signals lets. */
export async function whileWanted<Result>(
  work: Promise<Result>,
  ...signals: readonly (AbortSignal | undefined)[]
): Promise<Result> {
  for (const signal of signals) signal?.throwIfAborted();
  let end = (_: Event) => {};
  const ended = new Promise<never>((_, reject) => {
    end = ({ target }) => reject((target as AbortSignal).reason as Error);
  });
  for (const signal of signals) signal?.addEventListener('abort', end);
  try {
    return await Promise.race([work, ended]);
  } finally {
    for (const signal of signals) signal?.removeEventListener('abort', end);
  }
}

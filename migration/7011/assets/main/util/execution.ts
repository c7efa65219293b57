/**
 * Runs functions whose errors must not reach the caller, and calls back after a delay measured on
 * the real clock. A failure is logged, handed to an optional callback and turned into null, so a
 * null result may also be a proper one. The delay is checked once per animation frame until it has
 * passed or is cancelled.
 */
const warnOf = (label: string, error: unknown) => console.warn(`[SafeExecutor] ${label} 發生錯誤:`, error);

function report(label: string, error: unknown, failed?: (error: unknown) => void): null {
  warnOf(label, error);
  try {
    failed?.(error);
  } catch (further) {
    console.warn('[SafeExecutor] 錯誤回調函式執行失敗:', further);
  }
  return null;
}

/** Runs what may fail without harm. */
export const SafeExecutor = {
  execute<Result>(run: () => Result, label = '未知操作', failed?: (error: unknown) => void): Result | null {
    try {
      return run();
    } catch (error) {
      return report(label, error, failed);
    }
  },

  async executeAsync<Result>(
    run: () => Promise<Result>,
    label = '未知非同步操作',
    failed?: (error: unknown) => void,
  ): Promise<Result | null> {
    try {
      // Without await a rejected promise would leave this try before the catch could see it.
      return await run();
    } catch (error) {
      return report(label, error, failed);
    }
  },

  cleanupResources<Item>(items: readonly Item[] | undefined, clean: (item: Item) => void, label = '資源清理'): void {
    if (!Array.isArray(items)) return console.warn(`[SafeExecutor] ${label}: 資源不是陣列`);
    for (const [i, item] of (items as readonly Item[]).entries())
      SafeExecutor.execute(() => clean(item), `${label} (索引: ${i})`);
  },
};

/** Calls back once, after some seconds of true time: the game may stand still meanwhile. */
export class DelayExecutor {
  isCancelled = false;
  isExecuted = false;
  startTime = 0;
  delayTime = 0;

  constructor(
    seconds: number,
    readonly callback: () => void,
  ) {
    this.reset(seconds);
  }

  cancel(): void {
    this.isCancelled = true;
  }

  /** Begins anew. */
  reset(seconds: number): void {
    this.isCancelled = this.isExecuted = false;
    this.startTime = performance.now();
    this.delayTime = seconds * 1000;
    this.check();
  }

  /**
   * An arrow field keeps its this when requestAnimationFrame calls it, and exists before the
   * constructor's body calls reset. With a delay of 0 the callback runs at once, inside the
   * constructor.
   */
  private readonly check = (): void => {
    if (this.isCancelled || this.isExecuted) return;
    if (performance.now() - this.startTime < this.delayTime) return void requestAnimationFrame(this.check);
    try {
      this.callback();
    } catch (error) {
      console.error('Error executing callback:', error);
    }
    this.isExecuted = true;
  };
}

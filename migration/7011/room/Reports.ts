/** What went wrong and doesn't matter enough to end the room: missing art above all. */
export class Reports {
  private static readonly MOST = 128;
  private readonly told = new Set<string>();

  constructor(readonly errors: string[] = []) {}

  add(code: string): void {
    this.errors.push(code);
    if (this.errors.length > Reports.MOST) this.errors.shift();
  }

  /** What would come again with every frame. */
  once(code: string): void {
    if (this.told.has(code)) return;
    this.told.add(code);
    this.add(code);
  }

  /** Does what may fail without harm. */
  attempt<Result>(code: string, run: () => Result): Result | undefined {
    try {
      return run();
    } catch (error) {
      if (!this.told.has(code)) console.error(code, error);
      this.once(code);
      return undefined;
    }
  }

  /** Loads what the room can do without. */
  async optional<Type>(code: string, load: () => Promise<Type>): Promise<Type | undefined> {
    try {
      return await load();
    } catch (error) {
      if (!this.told.has(code)) console.warn(code, error);
      this.once(code);
      return undefined;
    }
  }
}

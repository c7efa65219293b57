import { virtual, type Declare, type ModuleLoader } from '../modules';

/** A page's module system. Tests register the game's scripts one by one. */
export class FakeLoader implements ModuleLoader {
  /** What other modules see. */
  readonly exports = new Map<string, Record<string, unknown>>();

  constructor(readonly engine: object = {}) {}

  register(name: string, _dependencies: readonly string[], declare: Declare): void {
    const known: Record<string, unknown> = {};
    this.exports.set(name, known);
    const body = declare((key, value) => Object.assign(known, typeof key === 'string' ? { [key]: value } : key), {});
    body.execute?.();
  }

  async import(): Promise<Record<string, unknown>> {
    return this.engine as Record<string, unknown>;
  }

  /** Has a script register that exports this under its name, and by default. */
  script<Type>(name: string, value: Type): Type {
    this.register(virtual(name), [], (exports) => ({
      execute() {
        exports(name, value);
        exports({ default: value });
      },
    }));
    return value;
  }
}

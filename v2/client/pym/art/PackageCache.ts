import { packageAccess } from './package-access';

interface Load<Value> {
  readonly ended: Promise<Value>;
  value?: Value;
}

/** What is made from a package's files: once for each installed version, for the life of the program. */
export class PackageCache<Value> {
  private readonly loads = new Map<string, Load<Value>>();

  constructor(private readonly read: (pack: number) => Promise<Value>) {}

  /** Calls that come at the same time share one load. One that fails leaves nothing, so the next call tries again. */
  load(pack: number): Promise<Value> {
    const key = packageAccess().cacheKey(pack);
    const known = this.loads.get(key);
    if (known) return known.ended;
    const load: Load<Value> = {
      ended: this.read(pack).then(
        (value) => (load.value = value),
        (error: unknown) => {
          this.loads.delete(key);
          throw error;
        },
      ),
    };
    this.loads.set(key, load);
    return load.ended;
  }

  /** Nothing before its load has ended. */
  get(pack: number): Value | undefined {
    return this.loads.get(packageAccess().cacheKey(pack))?.value;
  }
}

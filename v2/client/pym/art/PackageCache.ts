import { assets, type AssetRequest, type LoadFault } from '../../../../engine/index';
import { stay } from '../../../../files/stay';
import { packageAccess } from './package-access';

export type LoadFiles = (files: readonly AssetRequest[]) => Promise<LoadFault[]>;

interface Load<Value> {
  /** Their pictures leave the memory when the player chooses another game. */
  readonly files: AssetRequest[];
  /** What hasn't come by its end doesn't come any more. */
  readonly stay: AbortSignal;
  readonly ended: Promise<Value>;
  value?: Value;
}

/** What is made from a package's files: once for each installed version, for the life of the program. */
export class PackageCache<Value> {
  private readonly loads = new Map<string, Load<Value>>();

  /** `read` loads its files with what it is given. */
  constructor(private readonly read: (pack: number, load: LoadFiles) => Promise<Value>) {}

  /** Calls that come at the same time share one load. One that fails leaves nothing, so the next call tries again. */
  load(pack: number): Promise<Value> {
    const key = packageAccess().cacheKey(pack);
    const known = this.loads.get(key);
    if (known && (known.value !== undefined || !known.stay.aborted)) return this.complete(known);
    const files: AssetRequest[] = [];
    const loadFiles: LoadFiles = (wanted) => {
      files.push(...wanted);
      return assets.load(wanted);
    };
    const load: Load<Value> = {
      files,
      stay: stay(),
      ended: this.read(pack, loadFiles).then(
        (value) => (load.value = value),
        (error: unknown) => {
          if (this.loads.get(key) === load) this.loads.delete(key);
          throw error;
        },
      ),
    };
    this.loads.set(key, load);
    return load.ended;
  }

  private async complete({ ended, files }: Load<Value>): Promise<Value> {
    const value = await ended;
    const faults = await assets.load(files);
    // What was made without a file needs none now, but a drained picture shows nothing until it is back.
    const gone = faults.find(({ url }) => assets.awaits(url));
    if (gone) throw gone.cause;
    return value;
  }

  /** Nothing before its load has ended. */
  get(pack: number): Value | undefined {
    return this.loads.get(packageAccess().cacheKey(pack))?.value;
  }
}

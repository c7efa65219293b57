/*
 * Stands in for the native shell in tests. What a test puts in the tables is what the tested code
 * reads, and what that code writes lands in the same tables. Building one also sets shared state,
 * namely the global BUILD and the shell in use, so the latest instance takes over from the one
 * before.
 */
import { encodeUtf8 } from '../files/bytes';
import { BUILD } from '../build';
import { forgetEmbeddedGames } from '../files/embedded-games';
import { forgetShellAssets } from '../files/NativeShellAssets';
import { useNativeShell, type NativeShell, type ShellClass } from '../shell/native-shell';

/** A shell whose files and classes are tables of the test. */
export class FakeShell implements NativeShell {
  readonly texts: Record<string, string> = {};
  /** Packed assets, and the device's files by their absolute paths. */
  readonly files: Record<string, string> = {};
  readonly classes: Record<string, ShellClass['call']> = {};
  /** Every call: class, method and arguments. */
  readonly called: string[][] = [];

  constructor(build: Partial<typeof BUILD> = {}) {
    Object.assign(BUILD, { embeddedSubgames: false, isWindows: false, server: 'https://harbour.test' }, build);
    forgetShellAssets();
    forgetEmbeddedGames();
    useNativeShell(this);
  }

  createClass(name: string): ShellClass {
    return {
      call: (method, ...details) => {
        // Noted before it is answered, so a call to a class without an entry is on record too,
        // though it returns undefined. 'demo.TidewynHttp' is noted as 'Http'.
        this.called.push([name.replace('demo.Tidewyn', ''), method, ...details]);
        return this.classes[name]?.(method, ...details);
      },
    };
  }

  readText(asset: string): string | undefined {
    return this.texts[asset];
  }

  readAsset(asset: string): unknown {
    return this.readFile(asset);
  }

  readFile(path: string): unknown {
    // Only undefined means a missing file: an empty text is still a file.
    const text = this.files[path];
    return text === undefined ? undefined : encodeUtf8(text).buffer;
  }

  writeFile(path: string, bytes: Uint8Array): boolean {
    this.files[path] = new TextDecoder().decode(bytes);
    return true;
  }
}

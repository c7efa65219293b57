import { Logger } from './Logger';

const PROBE = '__storage_test__';

/** What belongs to one player of one game. His name may have his operator's branch behind an "@". */
export const storageKey = (
  { uid, machineType }: { readonly uid: string; readonly machineType: string },
  what: string,
): string => `fish_${uid.split('@')[0]}_${machineType}_${what}`;

/** One value in the browser's memory of this page. Whoever uses it asks first whether the game may remember anything. */
export class LocalStorage {
  hasLog = false;
  protected enable = false;
  protected key = '';

  setStorageEnable(flag: boolean): void {
    this.enable = flag;
  }

  isStorageEnable(): boolean {
    return this.enable;
  }

  setStorageKey(key: string): void {
    this.key = key;
  }

  /** A browser may be full, or told to remember nothing. */
  isLocalStorageAvailable(): boolean {
    try {
      localStorage.setItem(PROBE, PROBE);
      localStorage.removeItem(PROBE);
      return true;
    } catch (error) {
      Logger.d('無法使用LocalStorage 可能"超過了配額"或"使用者禁用了站點的存儲"所導致', error as Error);
      return false;
    }
  }

  /** Nothing where there is none that can be read. */
  getStorageData(): unknown {
    if (!this.isLocalStorageAvailable()) return undefined;
    try {
      return JSON.parse(localStorage.getItem(this.key) || 'null') ?? undefined;
    } catch {
      return undefined;
    }
  }

  saveLocalStorageData(value: unknown): void {
    if (!value || !this.isLocalStorageAvailable()) return;
    try {
      localStorage.setItem(this.key, JSON.stringify(value));
    } catch (error) {
      Logger.w(`${this.key} can't be remembered: ${String(error)}`, this);
    }
  }

  removeStorageData(): void {
    if (this.isLocalStorageAvailable()) localStorage.removeItem(this.key);
  }
}

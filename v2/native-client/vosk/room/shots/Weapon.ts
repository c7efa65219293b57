import { isFiniteNumber } from '../../../../src/vosk/numbers';
import type { VoskSourceId } from '../../../../src/vosk/products';
import type { VoskWeaponSetting } from '../../../../src/vosk/records';
import { isRangeLevel } from '../../../../src/vosk/weapons';

/** The authority's rows may tell for so long of shots that left before the player changed his weapon. */
const OLD_NEWS_MS = 1000;

/** The weapon that the player holds. */
export class Weapon {
  level: number;
  private changedAt = -Infinity;

  constructor(
    private readonly sourceId: VoskSourceId,
    private readonly settings: readonly VoskWeaponSetting[],
    level: number | undefined,
  ) {
    this.level = level ?? settings[0]!.level;
  }

  get setting(): VoskWeaponSetting | undefined {
    return this.settings.find(({ level }) => level === this.level);
  }

  /** Of its bullets; 0 where nobody knows. */
  get speed(): number {
    const speed = this.setting?.speed;
    return isFiniteNumber(speed) ? speed : 0;
  }

  /** The upper weapons of game 38002 strike a place. No shot of theirs can be locked. */
  get isRange(): boolean {
    return isRangeLevel(this.sourceId, this.level);
  }

  /** The authority has given the player another one. */
  change(level: number, now: number): void {
    this.level = level;
    this.changedAt = now;
  }

  /** Takes over what the authority says. */
  follow(level: number, now: number): void {
    if (now >= this.changedAt + OLD_NEWS_MS) this.level = level;
  }
}

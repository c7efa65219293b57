import type { SoundChannel } from '../../../../../engine/index';
import { RecentMap } from '../../../../src/projection/recent';
import type { PackTables } from '../../../../src/pym/capture/dispatch';
import type { SourcePackId } from '../../../../src/records/source-pack';

/** Where a room's sounds come from. */
export interface ScenePort {
  tables(): PackTables;
  /** A row of the pack's `Sound` table by number or name; `loops` 0 is endless. Nothing for a sound that isn't there. */
  play(key: number | string, loops?: number): SoundChannel | undefined;
}

export const newCounts = () => ({
  shots: 0,
  backgrounds: 0,
  changes: 0,
  freeze: 0,
  voices: 0,
  lastVoice: 0,
  bossBackgrounds: 0,
  worldTransitions: 0,
  seasonWins: 0,
  drillStarts: 0,
  drillStops: 0,
  wallSounds: 0,
});

const MOST_VOICES = 24;

/** What all sounds of one stay in a room share. */
export class RoomSound {
  private readonly heard = new RecentMap<string, true>(4096);
  private voices: SoundChannel[] = [];

  constructor(
    readonly pack: SourcePackId,
    /** The player's session. */
    readonly own: string,
    readonly port: ScenePort,
    readonly counts: ReturnType<typeof newCounts>,
  ) {}

  /** True the first time: packets may come again, and nothing sounds twice. */
  once(key: string): boolean {
    if (this.heard.has(key)) return false;
    this.heard.set(key, true);
    return true;
  }

  /** A sound by its number, where 0 stands for none. */
  play(id: number, loops = 1): SoundChannel | undefined {
    return id ? this.port.play(id, loops) : undefined;
  }

  /** A sound that ends with the room. Many at once cut off the oldest. */
  speak(id: number): void {
    const channel = this.play(id);
    if (!channel) return;
    this.voices = this.voices.filter(({ stopped }) => !stopped);
    this.voices.push(channel);
    while (this.voices.length > MOST_VOICES) this.voices.shift()!.stop();
  }

  dispose(): void {
    for (const voice of this.voices) voice.stop();
  }
}

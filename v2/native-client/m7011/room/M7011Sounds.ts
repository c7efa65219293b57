import { VoiceRounds } from '../../../src/mirror7011/VoiceRounds';
import { RoomSounds } from '../../room/sound/RoomSounds';
import type { M7011Art } from '../art';

export const OMBREL_SONG = 24002;
/** The same files are heard in the browser's room, which turns them down: its package has them louder than others do. */
const ON = { music: 0.3, effects: 0.4 };
const OFF = { music: 0, effects: 0 };
/** A background's number makes it its song's. */
const SONGS = 1000;

/** Whatever is heard in the room, by the game's own numbers. What the package lacks is silent. */
export class M7011Sounds extends RoomSounds {
  private readonly songs = { background: 0, ombrel: false, panel: undefined as number | undefined };
  private readonly voices = new VoiceRounds(Math.random);

  constructor(
    private readonly art: Pick<M7011Art, 'sounds' | 'voiceGroups'>,
    isAwake: () => boolean,
  ) {
    super({ ...ON }, isAwake);
  }

  readonly effect = (id: number): void => {
    this.play(this.art.sounds.get(id));
  };

  /** The player's switch. */
  enable(isOn: boolean): void {
    Object.assign(this.volumes, isOn ? ON : OFF);
    this.refresh();
  }

  /** A panel's song goes before the boss's, and that before the background's. */
  setSong(change: Partial<M7011Sounds['songs']>): void {
    const { background, ombrel, panel } = Object.assign(this.songs, change);
    this.music(this.art.sounds.get(panel ?? (ombrel ? OMBREL_SONG : SONGS + background)));
  }

  /** One of a group's voices. Only some are heard of other players. */
  voice(group: number | undefined, isOwn: boolean): void {
    const row = group ? this.art.voiceGroups.get(group) : undefined;
    if (!group || !row || !(isOwn || row.other)) return;
    const id = this.voices.next(group, row.ids);
    if (id !== undefined) this.effect(id);
  }
}

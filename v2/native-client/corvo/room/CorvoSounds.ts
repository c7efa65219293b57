import { frames, sound, type SoundChannel } from '../../../../engine/index';
import { RoomSounds } from '../../room/sound/RoomSounds';
import type { CorvoRoomArt } from '../art/CorvoRoomArt';
import type { CorvoSettings } from './settings';

const FADE_MS = 2000;

/** Sounds by the numbers that the game has for them. */
export class CorvoSounds {
  private readonly effects = new RoomSounds({ music: 1, effects: 1 }, () => this.settings.sound);
  private readonly loops = new Map<number, SoundChannel>();
  /** What the room wants to hear, also while the player has switched sounds off. */
  private song: string | undefined;
  private track: { readonly url: string; readonly channel: SoundChannel | undefined } | undefined;

  constructor(
    private readonly art: Pick<CorvoRoomArt, 'sounds'>,
    private readonly settings: CorvoSettings,
  ) {}

  play(number: number): void {
    this.effects.play(this.art.sounds.get(number));
  }

  /** These go on until they are left out. */
  loop(numbers: readonly number[]): void {
    const wanted = this.settings.sound ? numbers : [];
    for (const [number, channel] of this.loops) {
      if (wanted.includes(number)) continue;
      channel.stop();
      this.loops.delete(number);
    }
    for (const number of wanted) {
      const url = this.art.sounds.get(number);
      const channel = url === undefined || this.loops.has(number) ? undefined : sound.play(url, { loops: 0 });
      if (channel) this.loops.set(number, channel);
    }
  }

  /** What plays already goes on. `fadesIn`: it begins softly. */
  music(url: string | undefined, fadesIn = false): void {
    this.song = url;
    const wanted = this.settings.sound ? url : undefined;
    const isNew = wanted !== this.track?.url;
    if (isNew) {
      frames.clear(this);
      const channel = sound.music(wanted, fadesIn ? 0 : 1);
      this.track = wanted === undefined ? undefined : { url: wanted, channel };
    }
    if (fadesIn) this.fadeMusic(1);
  }

  /** The player has switched sounds on or off. While the room rests, nobody else would tell the music. */
  follow(): void {
    this.music(this.song);
  }

  plays(url: string | undefined): boolean {
    return url === this.track?.url;
  }

  fadeMusic(to: number): void {
    if (to === 0) this.song = undefined;
    const channel = this.track?.channel;
    frames.clear(this);
    if (!channel) return;
    const from = channel.volume;
    let passed = 0;
    frames.each(this, (_, delta) => {
      passed += delta;
      const share = Math.min(1, passed / FADE_MS);
      channel.volume = from + (to - from) * share;
      if (share === 1) frames.clear(this);
    });
  }

  stop(): void {
    this.loop([]);
    frames.clear(this);
    this.effects.stop();
    this.track = undefined;
  }
}

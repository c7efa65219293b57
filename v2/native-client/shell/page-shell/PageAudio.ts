/*
 * Starts sounds in the page's player and hands out text ids, by which later calls find the channel
 * again. The player gets its bytes from the device's files when it asks for a path. A sound that
 * ends by itself stays in `playing` and is reported as 'ended' until 'stop' names its id.
 */
import { installPymAudioGesture } from '../../../client/pym/scene/audio/PymAudioGesture';
import { WebAudioPort, type SoundChannel } from '../../../../engine/index';
import type { ShellClass } from '../native-shell';
import type { PageFiles } from './PageFiles';

/** Plays the device's sounds through the page's audio. */
export class PageAudio implements ShellClass {
  /**
   * The copy's buffer holds exactly this file's bytes, and the array that the files keep stays out
   * of the player's hands.
   */
  private readonly player = new WebAudioPort(async (path) => (await this.files.read(path)).slice().buffer);
  private readonly playing = new Map<string, SoundChannel>();
  private lastId = 0;

  constructor(private readonly files: PageFiles) {
    installPymAudioGesture(document, () => this.player);
  }

  call(method: string, id = '', ...details: string[]): unknown {
    if (method === 'play' || method === 'playAsset') return this.play(id, details);
    if (method === 'states') return JSON.stringify(this.states());
    const channel = this.playing.get(id);
    if (method === 'stop') this.playing.delete(id);
    if (method === 'stop' || method === 'pause' || method === 'resume') channel?.[method]();
    if (method === 'volume' && channel) channel.volume = Number(details[0]);
    // The page's player can neither be asked for a place in the sound nor change its speed.
    return method === 'position' || method === 'duration' ? 0 : undefined;
  }

  /**
   * Details go by place: ['1', '', '0.5', '', '1'] gives loops 0 and volume 0.5, and pauses at
   * once. Without a channel the id is empty, and nothing is kept under it.
   */
  private play(path: string, [loop, , volume, , paused]: string[]): string {
    const options = { loops: loop === '1' ? 0 : 1, volume: Number(volume), ended: () => {} };
    const channel = this.player.play(path, options);
    if (!channel) return '';
    if (paused === '1') channel.pause();
    const id = `sound_${++this.lastId}`;
    this.playing.set(id, channel);
    return id;
  }

  private states(): Record<string, string> {
    return Object.fromEntries(
      Array.from(this.playing, ([id, { stopped }]) => [id, stopped ? 'ended' : 'playing'] as const),
    );
  }
}

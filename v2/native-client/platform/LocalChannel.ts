import type { PlayOptions, SoundChannel } from '../../../engine/index';
import type { ShellClass } from '../shell/native-shell';

/** A file of the device, or a file packed in the app. */
export interface SoundFile {
  readonly path: string;
  readonly packed: boolean;
}

/** Knows every sound that the shell plays for the app. */
export interface PlayingSounds {
  readonly audio: ShellClass;
  /** The player can't see the app: nothing of it may be heard. */
  readonly isSilent: boolean;
  enter(channel: LocalChannel): void;
  leave(channel: LocalChannel): void;
}

/** A sound that the shell plays. Whatever goes wrong with it ends in a stopped channel. */
export class LocalChannel implements SoundChannel {
  /** The shell's name for this playback; empty while nothing plays. */
  id = '';
  paused = false;
  stopped = false;
  private level: number;
  private isMuted = false;
  private speed = 1;
  private loopsLeft: number;

  constructor(
    private readonly file: SoundFile,
    private readonly options: PlayOptions,
    private readonly sounds: PlayingSounds,
  ) {
    this.level = options.volume;
    this.loopsLeft = options.loops;
    this.start();
  }

  get isEndless(): boolean {
    return this.options.loops === 0;
  }

  get volume(): number {
    return this.level;
  }
  set volume(volume: number) {
    if (!Number.isFinite(volume)) return;
    this.level = Math.max(0, volume);
    this.tell('volume', this.amplitude);
  }

  get muted(): boolean {
    return this.isMuted;
  }
  set muted(muted: boolean) {
    this.isMuted = muted;
    this.tell('volume', this.amplitude);
  }

  /** 1 is the sound's own speed. */
  get rate(): number {
    return this.speed;
  }
  set rate(rate: number) {
    this.speed = rate;
    this.tell('speed', String(rate));
  }

  /** In the shell's own measure; 0 where it doesn't know. */
  get position(): number {
    return Number(this.tell('position')) || 0;
  }
  get duration(): number {
    return Number(this.tell('duration')) || 0;
  }

  pause(): void {
    if (this.paused || this.stopped) return;
    this.paused = true;
    this.tell('pause');
  }

  resume(): void {
    if (!this.paused || this.stopped) return;
    this.paused = false;
    if (!this.sounds.isSilent) this.tell('resume');
  }

  /** The app has been hidden, or shows again. */
  followApp(): void {
    if (!this.paused) this.tell(this.sounds.isSilent ? 'pause' : 'resume');
  }

  stop(): void {
    this.stopped = true;
    this.release();
  }

  /** What the shell says of this playback. It says nothing of one that is gone. */
  hear(state: unknown): void {
    if (state === 'ended' && this.loopsLeft !== 1) {
      this.loopsLeft -= 1;
      this.start();
    } else if (state === 'ended' || state === 'failed' || state === undefined) {
      this.stop();
      this.options.ended();
    }
  }

  private get amplitude(): string {
    return String(this.isMuted ? 0 : this.level);
  }

  private start(): void {
    this.release();
    const { path, packed } = this.file;
    const waits = this.paused || this.sounds.isSilent;
    const settings = [this.isEndless ? '1' : '0', '0', this.amplitude, String(this.speed), waits ? '1' : '0'];
    const id = this.sounds.audio.call(packed ? 'playAsset' : 'play', path, ...settings);
    if (typeof id !== 'string' || !id) return void (this.stopped = true);
    this.id = id;
    this.sounds.enter(this);
  }

  private release(): void {
    if (!this.id) return;
    this.tell('stop');
    this.sounds.leave(this);
    this.id = '';
  }

  private tell(method: string, ...details: string[]): unknown {
    return this.id ? this.sounds.audio.call(method, this.id, ...details) : undefined;
  }
}

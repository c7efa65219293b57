import type { PlayOptions, SoundChannel, SoundPort } from './sound';

/** A sound that can't begin within this time belongs to something long past. */
const LATEST_MS = 1000;
const RETRY_MS = 10_000;

/** Plays through the page's audio and loads each file when it is first played. */
export class WebAudioPort implements SoundPort {
  private ownContext: AudioContext | undefined;
  private readonly buffers = new Map<string, AudioBuffer | Promise<AudioBuffer | undefined>>();
  private readonly levels = new Map<number, AudioNode>();

  constructor(private readonly bytes: (url: string) => Promise<ArrayBuffer>) {}

  get context(): AudioContext | undefined {
    if (!this.ownContext && typeof AudioContext !== 'undefined') this.ownContext = new AudioContext();
    return this.ownContext;
  }

  play(url: string, options: PlayOptions): SoundChannel | undefined {
    const { context } = this;
    if (!context) return undefined;
    const channel = new BufferChannel(context, options, (volume) => this.output(context, volume));
    const buffer = this.buffers.get(url) ?? this.load(url, context);
    if (buffer instanceof AudioBuffer && context.state === 'running') channel.begin(buffer);
    else void this.beginLater(channel, buffer, context, options.loops === 0);
    return channel;
  }

  /** Sounds of one volume share their gain: making one takes longer than all else that a sound needs. */
  private output(context: AudioContext, volume: number): AudioNode {
    const percent = Math.round(volume * 100);
    if (percent === 100) return context.destination;
    let level = this.levels.get(percent);
    if (!level) {
      level = new GainNode(context, { gain: percent / 100 });
      level.connect(context.destination);
      this.levels.set(percent, level);
    }
    return level;
  }

  private async beginLater(
    channel: BufferChannel,
    buffer: AudioBuffer | Promise<AudioBuffer | undefined>,
    context: AudioContext,
    endless: boolean,
  ): Promise<void> {
    const tooLate = endless ? undefined : setTimeout(() => channel.end(), LATEST_MS);
    const loaded = await buffer;
    // The time of a locked context stands still: what is begun in it would sound all at once after the first gesture.
    if (!endless && context.state !== 'running') await context.resume().catch(() => {});
    clearTimeout(tooLate);
    if (loaded) channel.begin(loaded);
    else channel.end();
  }

  private load(url: string, context: AudioContext): Promise<AudioBuffer | undefined> {
    const loading = this.bytes(url)
      .then((bytes) => context.decodeAudioData(bytes.slice(0)))
      .then(
        (buffer) => {
          this.buffers.set(url, buffer);
          return buffer;
        },
        () => {
          // A missing sound is asked for again, but not at every shot.
          setTimeout(() => this.buffers.delete(url), RETRY_MS);
          return undefined;
        },
      );
    this.buffers.set(url, loading);
    return loading;
  }
}

/** One sound on its way. Page sources play once and can't pause, so each resumption gets a new one. */
class BufferChannel implements SoundChannel {
  paused = false;
  stopped = false;
  private level = 1;
  private buffer: AudioBuffer | undefined;
  private source: AudioBufferSourceNode | undefined;
  /** Seconds played before the present source, and the context's time when that one began. */
  private played = 0;
  private startedAt = 0;

  constructor(
    private readonly context: AudioContext,
    private readonly options: PlayOptions,
    private readonly output: (volume: number) => AudioNode,
  ) {
    this.volume = options.volume;
  }

  get volume(): number {
    return this.level;
  }
  set volume(volume: number) {
    if (!Number.isFinite(volume) || volume === this.level) return;
    this.level = Math.max(0, volume);
    this.source?.disconnect();
    this.source?.connect(this.output(this.level));
  }

  begin(buffer: AudioBuffer): void {
    this.buffer = buffer;
    if (!this.stopped && !this.paused) this.run();
  }

  pause(): void {
    if (this.paused || this.stopped) return;
    this.paused = true;
    if (this.source) this.played += this.context.currentTime - this.startedAt;
    this.silence();
  }

  resume(): void {
    if (!this.paused || this.stopped) return;
    this.paused = false;
    if (this.buffer) this.run();
  }

  stop(): void {
    this.stopped = true;
    this.silence();
  }

  /** The natural end. */
  end(): void {
    if (this.stopped) return;
    this.stop();
    this.options.ended();
  }

  private run(): void {
    const { buffer, context } = this;
    const { loops } = this.options;
    if (!buffer) return;
    const source = context.createBufferSource();
    source.buffer = buffer;
    source.loop = loops !== 1;
    source.connect(this.output(this.level));
    source.onended = () => this.end();
    source.start(0, this.played % buffer.duration);
    if (loops > 1) source.stop(context.currentTime + loops * buffer.duration - this.played);
    this.startedAt = context.currentTime;
    this.source = source;
  }

  private silence(): void {
    if (!this.source) return;
    this.source.onended = null;
    this.source.stop();
    this.source.disconnect();
    this.source = undefined;
  }
}

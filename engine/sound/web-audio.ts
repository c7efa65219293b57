import type { PlayOptions, SoundChannel, SoundPort } from './sound';

/** A sound that can't begin within this time belongs to something long past. */
const LATEST_MS = 1000;
const RETRY_MS = 10_000;
/** Decoded, a sound takes many times its file: what was heard longest ago leaves the memory for what is new. */
const MOST_BYTES = 32e6;
/** Endless sounds of some ten seconds are music. Kept, a few songs would drive out all others: each is read anew when it begins. */
const MUSIC_BYTES = 4e6;
const SAMPLE_BYTES = 4;
/** What breaks off or changes in mid-wave ticks. */
const FADE_SECONDS = 0.015;
/** In decibels and seconds. */
const LIMIT = { threshold: -2, knee: 0, ratio: 20, attack: 0.001, release: 0.2 };

/** Plays through the page's audio and loads each file when it is first played. A hidden page is silent. */
export class WebAudioPort implements SoundPort {
  private ownContext: AudioContext | undefined;
  private wayOut: AudioNode | undefined;
  /** In the order in which they were last heard. */
  private readonly buffers = new Map<string, AudioBuffer | Promise<AudioBuffer | undefined>>();
  private readonly levels = new Map<number, AudioNode>();
  /** Of each sound that can't begin yet, the latest: all that wait would begin at the same moment. */
  private readonly waiting = new Map<string, BufferChannel>();

  constructor(private readonly bytes: (url: string) => Promise<ArrayBuffer>) {}

  get context(): AudioContext | undefined {
    if (!this.ownContext && typeof AudioContext !== 'undefined') {
      const context = new AudioContext();
      this.ownContext = context;
      // Refused until the first gesture.
      const followPage = () => void context[document.hidden ? 'suspend' : 'resume']().catch(() => {});
      document.addEventListener('visibilitychange', followPage);
      if (document.hidden) followPage();
    }
    return this.ownContext;
  }

  play(url: string, options: PlayOptions): SoundChannel | undefined {
    const { context } = this;
    const endless = options.loops === 0;
    // All that a hidden page has held back would sound at once when it is seen again.
    if (!context || (document.hidden && !endless)) return undefined;
    const channel = new BufferChannel(context, options, (volume) => this.output(context, volume));
    const buffer = this.buffers.get(url) ?? this.load(url, context, endless);
    this.buffers.delete(url);
    this.buffers.set(url, buffer);
    if (buffer instanceof AudioBuffer && context.state === 'running') channel.begin(buffer);
    else {
      if (!endless) {
        this.waiting.get(url)?.end();
        this.waiting.set(url, channel);
      }
      void this.beginLater(channel, buffer, context, endless).finally(() => this.waiting.delete(url));
    }
    return channel;
  }

  /** Sounds of one volume share their gain: making one takes longer than all else that a sound needs. */
  private output(context: AudioContext, volume: number): AudioNode {
    this.wayOut ??= limiter(context);
    const percent = Math.round(volume * 100);
    if (percent === 100) return this.wayOut;
    let level = this.levels.get(percent);
    if (!level) {
      level = new GainNode(context, { gain: percent / 100 });
      level.connect(this.wayOut);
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
    if (!endless && !document.hidden && context.state !== 'running') await context.resume().catch(() => {});
    clearTimeout(tooLate);
    if (loaded && (endless || !document.hidden)) channel.begin(loaded);
    else channel.end();
  }

  private load(url: string, context: AudioContext, endless: boolean): Promise<AudioBuffer | undefined> {
    const loading = this.bytes(url)
      .then((bytes) => context.decodeAudioData(bytes.slice(0)))
      .then(
        (buffer) => {
          if (endless && sizeOf(buffer) > MUSIC_BYTES) this.buffers.delete(url);
          else this.buffers.set(url, buffer);
          this.makeRoom();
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

  private makeRoom(): void {
    let bytes = 0;
    for (const [url, buffer] of [...this.buffers].reverse()) {
      if (!(buffer instanceof AudioBuffer)) continue;
      const size = sizeOf(buffer);
      if (bytes + size > MOST_BYTES) this.buffers.delete(url);
      else bytes += size;
    }
  }
}

const sizeOf = ({ length, numberOfChannels }: AudioBuffer) => length * numberOfChannels * SAMPLE_BYTES;

/** Many sounds at once add up to more than a speaker can play. Then all are turned down together, and none is cut off. */
function limiter(context: AudioContext): AudioNode {
  const node = new DynamicsCompressorNode(context, LIMIT);
  // The node makes up for what it might take away, by this share of it: quiet sounds would come out louder.
  const mostTaken = 10 ** ((LIMIT.threshold * (1 - 1 / LIMIT.ratio)) / 20);
  node.connect(new GainNode(context, { gain: mostTaken ** 0.6 })).connect(context.destination);
  return node;
}

/** One sound on its way. Page sources play once and can't pause, so each resumption gets a new one. */
class BufferChannel implements SoundChannel {
  paused = false;
  stopped = false;
  private level = 1;
  private buffer: AudioBuffer | undefined;
  private source: AudioBufferSourceNode | undefined;
  /** What the source is connected to. */
  private way: AudioNode | undefined;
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
    const before = this.level;
    this.level = Math.max(0, volume);
    if (this.source) this.fade(this.source, before, this.level);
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
    this.way = this.output(this.level);
    source.connect(this.way);
    source.onended = () => {
      this.source = undefined;
      this.end();
    };
    source.start(0, this.played % buffer.duration);
    if (loops > 1) source.stop(context.currentTime + loops * buffer.duration - this.played);
    this.startedAt = context.currentTime;
    this.source = source;
  }

  private silence(): void {
    const { source, context, level } = this;
    if (!source) return;
    this.source = undefined;
    source.onended = null;
    if (context.state !== 'running' || level === 0) {
      source.disconnect();
      return source.stop();
    }
    this.fade(source, level, 0);
    source.stop(context.currentTime + FADE_SECONDS);
  }

  /** From one volume to another. The new way is there before the old one goes. */
  private fade(source: AudioNode, from: number, to: number): void {
    const { currentTime } = this.context;
    const level = new GainNode(this.context);
    level.gain.setValueAtTime(from, currentTime);
    level.gain.linearRampToValueAtTime(to, currentTime + FADE_SECONDS);
    level.connect(this.output(1));
    source.connect(level);
    source.disconnect(this.way!);
    this.way = level;
  }
}

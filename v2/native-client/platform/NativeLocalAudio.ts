import { sound, type PlayOptions, type Sound, type SoundChannel, type SoundPort } from '../../../engine/index';
import { hostDocumentEvents, isHidden } from '../../../client/src/platform/RuntimeHost';
import { BUILD } from '../build';
import { parseRecord } from '../files/bytes';
import { shellAssetPath, shellRelativePath } from '../files/NativeShellAssets';
import { embeddedSubgameAsset, localSubgamePath } from '../files/SceneAssets';
import { EMBEDDED_SHELL_SOUNDS } from '../files/shell-lists';
import { shellClass, type ClassBridge, type ShellClass } from '../shell/native-shell';
import { LocalChannel, type PlayingSounds, type SoundFile } from './LocalChannel';

/** The shell tells of an end only when it is asked. Where every sound is endless there is little to ask for. */
const POLL_MS = { ending: 120, endless: 600 } as const;

/** Where the device has a sound. */
export function soundFile(url: string): SoundFile | undefined {
  const isLocal = url.startsWith('file:');
  if (!BUILD.embeddedSubgames) return isLocal ? { path: localSubgamePath(url), packed: false } : undefined;
  const shared = isLocal ? undefined : shellRelativePath(url);
  const isShared = shared !== undefined && EMBEDDED_SHELL_SOUNDS.includes(shared);
  const path = isLocal ? embeddedSubgameAsset(url) : isShared ? `tidewyn-games/files/${shared}` : shellAssetPath(url);
  return path ? { path, packed: true } : undefined;
}

/** Lets the shell play what lies on the device; all else stays with the engine's own player. */
export class LocalAudioPort implements SoundPort, PlayingSounds {
  private readonly playing = new Map<string, LocalChannel>();
  private timer: ReturnType<typeof setInterval> | undefined;
  private period = 0;
  isSilent = false;

  constructor(
    readonly audio: ShellClass,
    private readonly own: SoundPort,
  ) {}

  /** A page's audio that runs for nothing would cost the phone's battery. */
  get context(): AudioContext | undefined {
    return BUILD.embeddedSubgames ? undefined : this.own.context;
  }

  /** No room is heard from behind another app. Its music goes on where it was. */
  silence(isSilent: boolean): void {
    if (isSilent === this.isSilent) return;
    this.isSilent = isSilent;
    for (const channel of this.playing.values()) channel.followApp();
  }

  play(url: string, options: PlayOptions): SoundChannel | undefined {
    // Else all that has happened meanwhile would sound at once.
    if (this.isSilent && options.loops !== 0) return undefined;
    if (!BUILD.embeddedSubgames && !url.startsWith('file:')) return this.own.play(url, options);
    const file = soundFile(url);
    const channel = file && new LocalChannel(file, options, this);
    return channel?.stopped ? undefined : channel;
  }

  enter(channel: LocalChannel): void {
    this.playing.set(channel.id, channel);
    this.pace();
  }

  leave(channel: LocalChannel): void {
    this.playing.delete(channel.id);
    this.pace();
  }

  private pace(): void {
    const channels = [...this.playing.values()];
    const isEndless = channels.every((channel) => channel.isEndless);
    const period = channels.length === 0 ? 0 : isEndless ? POLL_MS.endless : POLL_MS.ending;
    if (period === this.period) return;
    clearInterval(this.timer);
    this.period = period;
    this.timer = period ? setInterval(() => this.poll(), period) : undefined;
  }

  private poll(): void {
    const states = parseRecord(this.audio.call('states'));
    for (const [id, channel] of Array.from(this.playing)) {
      // Where no answer comes, the music goes on, and nobody waits for the end of another sound.
      if (channel.id === id && (states || !channel.isEndless)) channel.hear(states?.[id]);
    }
  }
}

export function installLocalAudio(platform: ClassBridge, player: Sound = sound): void {
  const port = new LocalAudioPort(shellClass(platform, 'demo.TidewynLocalAudio'), player.port);
  player.port = port;
  hostDocumentEvents.addEventListener('visibilitychange', () => port.silence(isHidden()));
}

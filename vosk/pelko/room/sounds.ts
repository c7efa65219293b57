import { AudioSource, type Node } from '../../../hosted/engine';
import { PELKO_SOUNDS } from '../../../v2/src/vosk/pelko-art/sounds';
import { soundOf } from '../art';

const STORAGE_KEY = 'vosk-pelko-sound';

type Sound = keyof typeof PELKO_SOUNDS;

const KEYS = new Map(Object.entries(PELKO_SOUNDS).map(([key, path]) => [path as string, key as Sound]));

/** Plays sounds by their paths, and one piece of music. The page around the game changes and asks it, too. */
export class SoundsManager {
  private static instance: SoundsManager | undefined;
  private music!: AudioSource;
  private effects!: AudioSource;

  static getInstance(): SoundsManager {
    return (SoundsManager.instance ??= new SoundsManager());
  }

  get _isMute(): boolean {
    return AudioSource.muted;
  }

  begin(node: Node): void {
    this.music = node.addComponent(AudioSource);
    this.music.loop = true;
    this.effects = node.addComponent(AudioSource);
    AudioSource.muted = wasMuted();
  }

  play(path: string): void {
    const key = KEYS.get(path);
    const clip = key && soundOf(`sound.${key}`);
    if (clip) this.effects.playOneShot(clip);
  }

  playMusic(sound: Sound): void {
    const clip = soundOf(`sound.${sound}`) ?? null;
    if (clip === this.music.clip && this.music.playing) return;
    this.music.stop();
    this.music.clip = clip;
    this.music.play();
  }

  /** Kept for the next visit. */
  mute(isMute: boolean): void {
    AudioSource.muted = isMute;
    try {
      localStorage.setItem(STORAGE_KEY, isMute ? 'off' : 'on');
    } catch {
      // Without storage it holds until the game is left.
    }
  }
}

function wasMuted(): boolean {
  try {
    return localStorage.getItem(STORAGE_KEY) === 'off';
  } catch {
    return false;
  }
}

export const play = (sound: Sound): void => SoundsManager.getInstance().play(PELKO_SOUNDS[sound]);

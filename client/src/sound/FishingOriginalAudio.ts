import { sound, type SoundChannel } from '../../../engine';
import { hostDocumentEvents, isHidden } from '../platform/RuntimeHost';
import { FISHING_PRESENTATION_POLISH_ART as ART } from '../shared/effects/fishingPresentationPolishArt';
import { FISHING_AUDIO_POLICY as POLICY } from './FishingAudioPolicy';

export const FISHING_GOLD_JUMP = 'fishing/audio/GoldJump.mp3';

/** Shots and all other cues never take each other's room. */
const ROOM = { fire: 24, effect: 64 } as const;
type CueChannel = keyof typeof ROOM;

const HISTORY = 32;

export interface CueRecord {
  readonly sequence: number;
  readonly key: string;
  readonly url: string;
  readonly at: number;
  started: boolean;
  ended: boolean;
  error: boolean;
}

const sounds: Readonly<Record<string, string>> = { ...ART.sounds, GoldJump: FISHING_GOLD_JUMP };

const policyOf = (key: string) => POLICY.sounds[key] ?? { value: key, group: 0, cd: 0 };

const soundUrl = (key: string): string | undefined => sounds[policyOf(key).value.split('/').pop()!] ?? sounds[key];

/**
 * Music and cues of the first-generation look. Nothing sounds before the player's first gesture, while muted, or while the
 * client can't be seen.
 */
export class FishingOriginalAudio {
  private musicVolume = 0.35;
  private effectVolume = 0.65;
  private unlocked = false;
  private muted = false;
  /** The music could not be started: no further try until the next gesture. */
  private blocked = false;
  /** The music that the screen wants, and the one that plays. */
  private desired = '';
  private musicKey = '';
  private music: SoundChannel | undefined;
  private readonly playing = { fire: new Map<CueRecord, SoundChannel>(), effect: new Map<CueRecord, SoundChannel>() };
  /** When each group last sounded. */
  private readonly last = new Map<number, number>();
  private cueSequence = 0;
  private cueHistory: CueRecord[] = [];

  /** To be called from the player's gestures. */
  unlock(): void {
    this.unlocked = true;
    this.blocked = false;
    sound.focused();
    hostDocumentEvents.addEventListener('visibilitychange', this.followVisibility);
    this.resumeMusic();
  }

  click(): boolean {
    this.unlock();
    return this.cue('ui_click');
  }

  /** False where nothing sounds. */
  cue(key: string, now = performance.now(), channel: CueChannel = 'effect'): boolean {
    const url = soundUrl(key);
    const { group, cd } = policyOf(key);
    if (!url || !this.available || !Number.isFinite(now)) return false;
    if (now - (this.last.get(group) ?? -Infinity) < cd) return false;
    const playing = this.playing[channel];
    if (playing.size >= ROOM[channel]) return false;
    if (cd) this.last.set(group, now);

    const record: CueRecord = {
      sequence: ++this.cueSequence,
      key,
      url,
      at: now,
      started: false,
      ended: false,
      error: false,
    };
    this.cueHistory = [...this.cueHistory, record].slice(-HISTORY);
    const begun = sound.play(url, {
      volume: this.effectVolume,
      ended: () => {
        record.ended = true;
        playing.delete(record);
      },
    });
    record.started = begun !== undefined;
    record.error = !begun;
    if (begun && !record.ended) playing.set(record, begun);
    return record.started;
  }

  /** A key without a sound leaves the present music on. */
  setMusic(key: string): void {
    this.desired = key;
    this.resumeMusic();
  }

  scene(scene: string, boss = false, tide = false): void {
    this.setMusic(boss ? 'bgm_boss' : tide ? 'bgm_tide' : (ART.scenes[scene]?.bgm ?? 'bgm_city'));
  }

  captureCoins(coinCue: string, now = performance.now()): void {
    if (coinCue !== 'ui_littlegold' && coinCue !== 'ui_moregold') return;
    this.cue('GoldJump', now);
    this.cue(coinCue, now);
  }

  /** Only the player's own fish are heard. */
  captureVoice(species: string, own = true, now = performance.now()): void {
    const voice = own && POLICY.fish[species]?.deathCue;
    if (voice) this.cue(voice, now);
  }

  fire(weaponId: number, action?: string): void {
    const key = action === 'laser' ? 'skill_4' : action === 'nuke' ? 'skill_8' : ART.weapons[weaponId]?.sound;
    if (key) this.cue(key, performance.now(), 'fire');
  }

  get isMuted(): boolean {
    return this.muted;
  }
  setMuted(value: boolean): void {
    this.muted = value;
    if (value) return this.stop();
    this.blocked = false;
    this.resumeMusic();
  }

  /** 0 to 1. */
  get musicLevel(): number {
    return this.muted ? 0 : this.musicVolume;
  }
  setMusicLevel(value: number): void {
    if (!Number.isFinite(value)) return;
    this.musicVolume = Math.min(Math.max(value, 0), 1);
    if (this.music) this.music.volume = this.musicVolume;
    if (this.muted) this.setMuted(false);
    else this.resumeMusic();
  }

  get effectLevel(): number {
    return this.muted ? 0 : this.effectVolume;
  }
  setEffectLevel(value: number): void {
    if (!Number.isFinite(value)) return;
    this.effectVolume = Math.min(Math.max(value, 0), 1);
    this.muted = false;
    for (const channel of this.cues()) channel.volume = this.effectVolume;
  }

  /** Silence until another music is set. */
  suspend(): void {
    this.desired = '';
    this.stop();
  }

  /** Ends every sound. The music comes back with the next gesture or when the client is seen again. */
  stop(): void {
    this.music?.stop();
    this.music = undefined;
    this.musicKey = '';
    for (const channel of this.cues()) channel.stop();
    this.playing.fire.clear();
    this.playing.effect.clear();
  }

  dispose(): void {
    this.suspend();
    this.last.clear();
    this.unlocked = false;
    hostDocumentEvents.removeEventListener('visibilitychange', this.followVisibility);
  }

  /** The latest cues, for a look behind the scenes. */
  get diagnostics(): CueRecord[] {
    return this.cueHistory.map((record) => ({ ...record }));
  }

  private get available(): boolean {
    return this.unlocked && !this.muted && !isHidden();
  }

  private cues(): SoundChannel[] {
    return [...this.playing.fire.values(), ...this.playing.effect.values()];
  }

  private readonly followVisibility = (): void => {
    if (isHidden()) this.stop();
    else this.resumeMusic();
  };

  private resumeMusic(): void {
    const { desired, music } = this;
    const url = soundUrl(desired);
    if (!url || !this.available || this.blocked) return;
    if (desired === this.musicKey && music && !music.stopped) return;
    music?.stop();
    this.music = sound.music(url, this.musicVolume);
    this.musicKey = this.music ? desired : '';
    this.blocked = !this.music;
  }
}

/** The one player of the program. */
export const fishingAudio = new FishingOriginalAudio();

/*
 * Loads sounds by id and plays them through one looping source for the background, one for effects
 * and a new source for each song. Before the player's first touch, a background id or a song is
 * kept and begins in `unlock`, while effects are dropped. Loads are awaited, so the state is
 * looked at again once a clip has come. The sources' volumes come from `applyVolume`, which has to
 * run after a change to the switches, the volume or the set of songs.
 */
import { clamped } from '../../../v2/src/presentation/easing';
import { VoiceRounds } from '../../../v2/src/mirror7011/VoiceRounds';
import { fail } from '../../../v2/src/primitives';
import { loadAsset } from '../page/engine/assets';
import { addNode } from '../page/engine/build';
import { cc } from '../page/engine/cc';
import type { AudioSource, Node } from '../page/engine/members';
import type { RoomTable } from './art/table';
import { Reports } from './Reports';

interface Music {
  readonly source: AudioSource;
  /** Nothing else is heard meanwhile. */
  readonly exclusive: boolean;
  clip?: object;
  /**
   * Set by `start`. An exclusive song silences the background only from then on, not while it is
   * still loading.
   */
  started: boolean;
}

const BACKGROUNDS: readonly number[] = [1001, 1002, 1003];
const FIRST = [1001, 1201, 1202, 1401, 1601, 2102, 24001, 24002, 24003, 24004, 24005];
const BOSS_VOICES = 1;
const MOST_PLAYS = 128;
/**
 * Shares of the player's volume, except `usual`, which scales a single effect that has no finite
 * volume of its own.
 */
const VOLUME = { background: 0.22, ducked: 0.08, effects: 0.22, music: 0.3, usual: 0.65 };

/** All that the room lets be heard: one song, effects, voices, and the songs of bonus games. Silent until the first touch. */
export class Mirror7011Audio {
  /**
   * Not just a record: `unlocked`, `enabled`, `volume` and `bgmId` steer what is played. A `bgmId`
   * of 0 means that no background has been asked for.
   */
  readonly diagnostics = {
    unlocked: false,
    enabled: true,
    volume: 1,
    bgmId: 0,
    plays: [] as number[],
    errors: [] as string[],
  };
  private readonly reports = new Reports(this.diagnostics.errors);
  /**
   * Promises rather than clips, so that requests for one id share one load. A failed one stays
   * here too and isn't tried again.
   */
  private readonly clips = new Map<number, Promise<object | undefined>>();
  private readonly voices = new VoiceRounds(Math.random);
  /**
   * Songs that haven't been ended, including those still loading or waiting for the first touch.
   */
  private readonly songs = new Set<Music>();
  private readonly node: Node;
  private readonly background: AudioSource;
  private readonly effects: AudioSource;
  private closed = false;

  constructor(
    private readonly scene: Node,
    private readonly art: Pick<
      RoomTable,
      'sounds' | 'soundMetadata' | 'voiceGroups' | 'ombrelScene' | 'shellDeathSound'
    >,
  ) {
    this.node = addNode(scene, 'OriginalSound');
    this.background = this.node.addComponent(cc.AudioSource);
    this.effects = addNode(this.node, 'OriginalEffects').addComponent(cc.AudioSource);
    this.applyVolume();
  }

  /** What every room needs soon. A sound that can't be read is simply not heard. */
  async preload(): Promise<void> {
    const { voiceGroups = {}, ombrelScene, shellDeathSound } = this.art;
    const voices = Object.values(voiceGroups).flatMap(({ ids }) => ids);
    const ids = [...FIRST, ...voices, ...(ombrelScene?.voiceIds ?? []), ...(shellDeathSound ? [shellDeathSound] : [])];
    // The set asks only once for an id that is listed twice. `clip` turns a failed load into
    // undefined, so one broken sound doesn't cut the waiting short.
    await Promise.all([...new Set(ids)].map((id) => this.clip(id, `MIRROR7011_AUDIO_LOAD:${id}`)));
  }

  private async clip(id: number, code: string): Promise<object | undefined> {
    const asset = this.art.sounds?.[id];
    if (!asset) return undefined;
    let clip = this.clips.get(id);
    if (!clip) this.clips.set(id, (clip = loadAsset(asset, cc.AudioClip)));
    try {
      return await clip;
    } catch {
      if (!this.closed) this.reports.once(code);
      return undefined;
    }
  }

  /** The player has touched the game: from now on it may sound. */
  unlock(): void {
    if (this.closed) return;
    const { diagnostics } = this;
    // Read before the flag is set: only the first touch has to start a background that was asked
    // for too early.
    const isFirst = !diagnostics.unlocked;
    diagnostics.unlocked = true;
    this.applyVolume();
    if (isFirst && diagnostics.bgmId) void this.setBackground(diagnostics.bgmId);
    for (const song of this.songs) this.start(song);
  }

  /**
   * Switching off only takes the volumes to 0, so loops run on unheard. Switching on counts as a
   * touch.
   */
  setEnabled(enabled: boolean): void {
    if (this.closed) return;
    this.diagnostics.enabled = enabled;
    this.applyVolume();
    if (enabled) this.unlock();
  }

  setVolume(volume: number): void {
    // Put this way round so that NaN fails as well, since comparisons with it are false.
    if (!(volume >= 0 && volume <= 1)) fail('MIRROR7011_AUDIO_VOLUME');
    this.diagnostics.volume = volume;
    this.applyVolume();
  }

  private applyVolume(): void {
    const { enabled, volume } = this.diagnostics;
    const gain = enabled ? volume : 0;
    const songs = [...this.songs];
    const isSilenced = songs.some(({ exclusive, started }) => exclusive && started);
    // With a volume of 0.5 the background gets 0.11 alone, 0.04 beside a song and 0 under an
    // exclusive one that has started.
    this.background.volume = isSilenced ? 0 : gain * (songs.length > 0 ? VOLUME.ducked : VOLUME.background);
    this.effects.volume = gain * VOLUME.effects;
    for (const { source } of songs) source.volume = gain * VOLUME.music;
  }

  /** The last one asked for is heard, whatever comes first. */
  async setBackground(id: number): Promise<void> {
    if (!BACKGROUNDS.includes(id)) fail('MIRROR7011_BACKGROUND_MUSIC');
    // Noted before the wait and compared after it: if 1001 is asked for and then 1002, a late 1001
    // finds 1002 here and gives up.
    this.diagnostics.bgmId = id;
    const clip = await this.clip(id, `MIRROR7011_AUDIO_LOAD:${id}`);
    const isWanted = !this.closed && this.diagnostics.bgmId === id && this.diagnostics.unlocked;
    if (!clip || !isWanted || (this.background.clip === clip && this.background.playing)) return;
    this.loop(this.background, clip);
  }

  private loop(source: AudioSource, clip: object): void {
    source.stop();
    source.clip = clip;
    source.loop = true;
    this.applyVolume();
    source.play();
  }

  readonly play = (id: number): void => {
    const { unlocked, enabled, volume } = this.diagnostics;
    if (!this.closed && unlocked && enabled && volume > 0) void this.playOnce(id);
  };

  private async playOnce(id: number): Promise<void> {
    const clip = await this.clip(id, 'MIRROR7011_AUDIO_LOAD');
    const { enabled, volume, plays } = this.diagnostics;
    // The sound may have been switched off, or the room closed, while the clip was loading.
    if (!clip || this.closed || !enabled) return;
    // NaN stands for a missing volume, so that a volume of 0 is kept and not replaced by the usual
    // one.
    const own = this.art.soundMetadata?.[id]?.volume ?? NaN;
    this.effects.playOneShot(clip, (Number.isFinite(own) ? clamped(own) : VOLUME.usual) * volume);
    plays.push(id);
    if (plays.length > MOST_PLAYS) plays.shift();
  }

  /** One of a group's voices. Only some speak for other players. */
  playVoice(group: number, self: boolean): void {
    const row = this.art.voiceGroups?.[group];
    // Another player's voice needs a row that allows it, so the boss's fallback list below serves
    // only one's own.
    if (!self && !row?.other) return;
    const id = this.voices.next(
      group,
      row?.ids ?? (group === BOSS_VOICES ? (this.art.ombrelScene?.voiceIds ?? []) : []),
    );
    if (id !== undefined) this.play(id);
  }

  readonly playOmbrelVoice = (): void => this.playVoice(BOSS_VOICES, true);

  /** Plays a song over the room's own, which is hardly heard meanwhile. Gives what ends it. */
  readonly music = (id: number, exclusive = false): (() => void) => {
    const node = addNode(this.scene, 'PrivateSpecialMusic');
    const song: Music = { source: node.addComponent(cc.AudioSource), exclusive, started: false };
    this.songs.add(song);
    this.applyVolume();
    void this.clip(id, 'MIRROR7011_SPECIAL_MUSIC_LOAD').then((clip) => {
      if (clip) song.clip = clip;
      // The song may have been ended, and its node destroyed, before the clip came.
      if (this.songs.has(song)) this.start(song);
    });
    return () => {
      // A second call, or one after `dispose`, finds the song gone and does nothing.
      if (!this.songs.delete(song)) return;
      node.destroy();
      if (!this.closed) this.applyVolume();
    };
  };

  private start(song: Music): void {
    if (song.started || !song.clip || !this.diagnostics.unlocked) return;
    // Comes before `loop`, whose `applyVolume` reads it: an exclusive song silences the background
    // before its own first sound.
    song.started = true;
    this.loop(song.source, song.clip);
  }

  dispose(): void {
    this.closed = true;
    // Songs hang on the scene, not on `node`, so destroying that one wouldn't end them.
    for (const { source } of this.songs) source.node.destroy();
    this.songs.clear();
    this.background.stop();
    this.node.destroy();
  }
}

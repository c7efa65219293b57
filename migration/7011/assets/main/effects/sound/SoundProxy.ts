/*
 * Plays table rows by their id and reuses the objects that play them. The mediator turns
 * notifications into calls on the proxy, where play sends background music to MusicLayers and
 * other rows to the set of effects. Both take a PlayingSound from idle or make a new one. When it
 * ends by itself, it is reported as PLAY_COMPLETE, which comes back through the mediator to
 * onPlayComplete, is taken out of use and offered for reuse.
 */
import { AudioClip, AudioSource, type Bundle } from '../../../../../../hosted/engine';
import { AssetsUtil } from '../../assets/AssetsProxy';
import { AssetsEvent } from '../../assets/events';
import { BaseProxy, notify, RootMediator, type EventMap } from '../../framework/mvc';
import { WebEvent } from '../../host/events';
import { TypeSoundEnum, type SoundTableData } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { Logger } from '../../util/Logger';
import { SoundEvent } from './events';
import { MusicLayers } from './MusicLayers';
import { PlayingSound } from './PlayingSound';

const BUNDLE = 'bundles/sound';

/** Plays the game's songs and sounds, which all others know by their numbers. */
export class SoundProxy extends BaseProxy {
  static override readonly NAME = 'SoundProxy';

  enable = true;
  /** 1 while there is sound, else 0. */
  systemVolume = 1;
  private bundle: Bundle | null = null;
  /**
   * Keyed by the last part of the clip's path, which has to equal soundName in the sound table.
   */
  private readonly clips = new Map<string, AudioClip>();
  private readonly music = new MusicLayers<PlayingSound>();
  private readonly effects = new Set<PlayingSound>();
  private readonly idle: PlayingSound[] = [];

  /** The layer of the song that is heard. */
  get systemOrder(): number {
    return this.music.order;
  }

  /** Songs that were asked for meanwhile begin now. */
  async setSoundBundle(): Promise<void> {
    try {
      this.bundle = await AssetsUtil.loadBundle(BUNDLE);
      // Clips load side by side, and each is usable as soon as it arrives. One that fails sends
      // the whole step to the catch, so INIT_COMPLETE is not sent.
      await Promise.all((this.bundle?.pathsOf(AudioClip) ?? []).map((path) => this.loadClip(path)));
    } catch (error) {
      return Logger.w(`The game is silent: ${String(error)}`, this);
    }
    notify(SoundEvent.INIT_COMPLETE);
  }

  private async loadClip(path: string): Promise<void> {
    const clip = await this.bundle!.read(path, AudioClip);
    // For 'music/theme' this gives 'theme'; a path without a slash is kept whole, since
    // lastIndexOf gives -1 and the slice starts at 0.
    const name = path.slice(path.lastIndexOf('/') + 1);
    this.clips.set(name, clip);
    // playMusic puts a song into its layer even when its clip is not there yet, so the clip's
    // arrival has to start it. hasStarted keeps a song that plays from starting over.
    for (const song of this.music.songs)
      if (song.soundTableData.soundName === name && !song.hasStarted) song.start(clip);
  }

  getSoundPath(id: number): string {
    return this.clips.get(tables().getSoundTableData(id)?.soundName ?? '')?.url ?? '';
  }

  play(id: number): void {
    const row = tables().getSoundTableData(id);
    if (!row) return;
    if (this.hasLog) Logger.d(`play ${id} ${row.enumNote ?? row.enumName}`, this);
    const clip = this.clips.get(row.soundName);
    // Music goes on without a clip and waits for it, whereas an effect whose clip has not loaded
    // is dropped, as it would come too late for its moment.
    if (row.type === TypeSoundEnum.BGM) this.playMusic(row, clip);
    else if (clip) this.playEffect(row, clip);
  }

  private playMusic(row: SoundTableData, clip: AudioClip | undefined): void {
    // A song that already holds a layer, heard or waiting, is not begun again by a second request.
    if (this.music.songs.some(({ soundTableData }) => soundTableData.id === row.id)) return;
    const song = this.takeObject(row);
    const before = this.music.begin(song);
    // begin has already stopped the replaced song and put the new one in its layer, so the old
    // object is free.
    if (before) this.recycleObject(before);
    if (clip) song.start(clip);
  }

  private playEffect(row: SoundTableData, clip: AudioClip): void {
    if (row.isOnlyOne && Array.from(this.effects).some(({ soundTableData }) => soundTableData.id === row.id)) return;
    // With a song of order 3 heard, an effect of order 2 is dropped and one of order 3 plays. The
    // setting in the table turns this on.
    if (tables().getSoundConfigTableData().muteLowOrderSE && row.order < this.systemOrder) return;
    const effect = this.takeObject(row);
    this.effects.add(effect);
    effect.start(clip);
  }

  stopById(id: number): void {
    const row = tables().getSoundTableData(id);
    if (!row) return;
    if (this.hasLog) Logger.d(`stop ${id}`, this);
    if (row.type === TypeSoundEnum.SE) return this.stopEffects((sound) => sound.soundTableData.id === id);
    // Nothing comes back if the layer is empty or holds a song with another id, and then there is
    // nothing to recycle.
    const song = this.music.stop(row);
    if (song) this.recycleObject(song);
  }

  stopAll(): void {
    this.stopAllSE();
    for (const song of this.music.stopAll()) this.recycleObject(song);
  }

  stopAllSE(): void {
    this.stopEffects(() => true);
  }

  private stopEffects(isMeant: (sound: PlayingSound) => boolean): void {
    // The filter works on a copy, because onPlayComplete deletes from the set during the loop.
    for (const sound of Array.from(this.effects).filter(isMeant)) {
      sound.stop();
      this.onPlayComplete(sound);
    }
  }

  /** It has come to its end. */
  onPlayComplete(sound: PlayingSound): void {
    // Only effects are in the set, so a failed delete means a song, and its end lets the highest
    // one left be heard.
    if (!this.effects.delete(sound)) this.music.end(sound);
    this.recycleObject(sound);
  }

  // ── On and off ─────────────────────────────────────────────────────────────────────────────────────────────────────

  onSwitch(): void {
    // The switch flips the present state: a system volume of 1 leads to off, 0 to on.
    const isOn = this.systemVolume !== 1;
    // Those that were begun in silence would break off in their middle.
    if (isOn) this.stopAllSE();
    this.enableSound(isOn);
  }

  enableSound(isOn: boolean): void {
    this.enable = isOn;
    this.systemVolume = isOn ? 1 : 0;
    // Objects in use are updated here; those taken later get the value from takeObject.
    for (const sound of [...this.effects, ...this.music.songs]) sound.updateSystemVolume(this.systemVolume);
    AudioSource.muted = !isOn;
    notify(SoundEvent.MODIFY_SWITCH_COMPLETE, isOn);
  }

  // ── Objects that play ──────────────────────────────────────────────────────────────────────────────────────────────

  private takeObject(row: SoundTableData): PlayingSound {
    const sound = this.idle.pop() ?? new PlayingSound((ended) => notify(SoundEvent.PLAY_COMPLETE, ended));
    sound.use(row, this.systemVolume);
    // Whoever has asked for it adds it to those in use.
    this.updateMapDone(1);
    return sound;
  }

  private recycleObject(sound: PlayingSound): void {
    const { enableRecycleLimit, moduleLimit } = tables().getSoundConfigTableData();
    // The same object may be handed in twice, for instance when it is stopped and its end is
    // reported too. A second entry in idle would let two sounds share one source. With the limit
    // enabled, idle takes no more once it holds moduleLimit objects.
    if (!this.idle.includes(sound) && !(enableRecycleLimit && this.idle.length >= moduleLimit)) this.idle.push(sound);
    this.updateMapDone();
  }

  /**
   * An object just taken is in neither idle nor a collection in use, so takeObject passes 1 for
   * it. With 3 idle, 2 effects and 1 song, taking one reports [2, 4].
   */
  private updateMapDone(more = 0): void {
    notify(SoundEvent.ON_UPDATE_MAP_DONE, [this.idle.length, this.effects.size + this.music.songs.length + more]);
  }
}

export class SoundMediator extends RootMediator {
  static override readonly NAME = 'SoundMediator';

  override registerNotification(): EventMap {
    // The proxy is looked up at each event, not when the events are registered.
    const sounds = () => SoundProxy.getInstance();
    const enable = (isOn: boolean) => sounds().enableSound(isOn);
    return {
      [AssetsEvent.ON_LOAD_BATCH_0_DONE]: () => void sounds().setSoundBundle(),
      [SoundEvent.SWITCH]: () => sounds().onSwitch(),
      [SoundEvent.PLAY]: (id: number) => sounds().play(id),
      [SoundEvent.STOP_BY_ID]: (id: number) => sounds().stopById(id),
      [SoundEvent.STOP_ALL]: () => sounds().stopAll(),
      [SoundEvent.STOP_ALL_SE]: () => sounds().stopAllSE(),
      [SoundEvent.PLAY_COMPLETE]: (sound: PlayingSound) => sounds().onPlayComplete(sound),
      [SoundEvent.SET_SOUND_ENABLE]: enable,
      [WebEvent.ON_SET_SOUND_ENABLE]: enable,
    };
  }
}

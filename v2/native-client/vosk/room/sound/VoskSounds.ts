/*
 * Chooses which music a room plays and keeps the player's volumes for each game. Waves, boss and
 * start only change what is remembered; one choice then picks the track from that. While the
 * sounds are off, changes are still noted but play nothing until the start.
 */
import { ActionButton } from '../../../../../client/src/ui/Theme';
import type { SceneNode } from '../../../../../engine/index';
import { showAudioPanel, type AudioPanelPlan } from '../../../room/sound/audio-panel';
import { RoomSounds } from '../../../room/sound/RoomSounds';
import { storedVolumes, storeVolumes } from '../../../room/sound/volumes';
import type { RoomSounds as SoundArt } from '../../art/room/sounds';
import { STAGE } from '../../art/stage';

const PANEL: AudioPanelPlan = {
  stage: STAGE,
  shade: '#00192ba0',
  box: { x: 656, y: 320, width: 608, height: 394 },
  title: { words: '声音设置', x: 36, y: 28, size: 37, width: 500, height: 52 },
  rows: { music: 112, effects: 190 },
  name: { x: 42, y: 8, size: 26, width: 170, height: 44 },
  value: { x: 241, y: 0, size: 29, width: 126, height: 52 },
  less: { sign: '−', x: 177, width: 62, height: 52 },
  more: { sign: '+', x: 369, width: 62, height: 52 },
  mute: { x: 450, width: 112, height: 52 },
};

/** The sounds of a room. Its music follows waves and boss. */
export class VoskSounds extends RoomSounds {
  private readonly key: string;
  private isOn = false;
  private isBoss = false;
  private main: string | undefined;
  private wave: string | undefined;
  private panel: SceneNode | undefined;

  constructor(
    private readonly art: SoundArt & { readonly sourceId: number },
    isAwake: () => boolean,
    private readonly random: () => number = Math.random,
  ) {
    // A local first, because the instance can't be used before super, which already needs the
    // stored volumes.
    const key = `tidewyn-v2:vosk-audio:${art.sourceId}`;
    super(storedVolumes(key), isAwake);
    this.key = key;
  }

  start(): void {
    // Wave and boss may have been set earlier, so a start in the middle of a wave plays that
    // wave's track.
    this.isOn = true;
    this.main = this.oneOf(this.art.bgmVariants);
    this.choose();
  }

  override stop(): void {
    this.isOn = false;
    super.stop();
  }

  startWave(): void {
    this.wave = this.oneOf(this.art.waveMusic);
    this.choose();
  }

  endWave(): void {
    this.wave = undefined;
    // Drawn afresh after each wave, so the main track may differ from the one before it.
    this.main = this.oneOf(this.art.bgmVariants);
    this.choose();
  }

  showBoss(isBoss: boolean): void {
    this.isBoss = isBoss;
    this.choose();
  }

  get isPanelOpen(): boolean {
    return this.panel !== undefined;
  }

  openPanel(parent: SceneNode): void {
    const changed = () => {
      this.refresh();
      storeVolumes(this.key, this.volumes);
    };
    const { layer, box } = showAudioPanel(parent, PANEL, this.volumes, changed);
    this.panel = layer;
    new ActionButton(box, '返回鱼场', 204, 290, 200, () => {
      layer.destroy();
      this.panel = undefined;
    });
  }

  private choose(): void {
    const { bossMusic, bgm } = this.art;
    // Boss goes before wave, wave before main, and bgm comes last. A game without boss music keeps
    // its wave or main track while the boss is there.
    if (this.isOn) this.music((this.isBoss && bossMusic) || this.wave || this.main || bgm);
  }

  private oneOf(tracks: readonly string[] = []): string | undefined {
    // With three tracks, a random 0.5 gives index 1. An empty or missing list gives undefined, so
    // the choice falls to the next kind.
    return tracks[Math.floor(this.random() * tracks.length)];
  }
}

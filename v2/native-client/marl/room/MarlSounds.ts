/*
 * Plays a room's music and effects and runs the panel where the player sets the volumes or leaves.
 * Volumes are read from storage under a key for each game when the sounds are made, and written
 * back when the panel changes them. The panel gets its way out as a callback, so this code knows
 * nothing of how a seat is given up.
 */
import { ActionButton, text } from '../../../../client/src/ui/Theme';
import type { SceneNode } from '../../../../engine/index';
import { showAudioPanel, type AudioPanelPlan } from '../../room/sound/audio-panel';
import { RoomSounds } from '../../room/sound/RoomSounds';
import { storedVolumes, storeVolumes } from '../../room/sound/volumes';
import type { MarlVexaArt } from '../art/MarlVexaArt';
import type { MarlGame } from '../games/MarlGame';
import { SETTINGS } from '../texts';

/**
 * The box sits in the middle of the stage: 370 + 540 + 370 is 1280 across, and 183 + 354 + 183 is
 * 720 down. Within a row, less, value and more adjoin: 172 + 55 = 227, and 227 + 88 = 315.
 */
const PANEL: AudioPanelPlan = {
  stage: { width: 1280, height: 720 },
  shade: '#00192bbd',
  box: { x: 370, y: 183, width: 540, height: 354 },
  title: { words: SETTINGS.title, x: 30, y: 24, size: 32, width: 450, height: 44 },
  rows: { music: 96, effects: 172 },
  name: { x: 30, y: 9, size: 24, width: 142, height: 36 },
  value: { x: 227, y: 0, size: 24, width: 88, height: 48 },
  less: { sign: '－', x: 172, width: 55, height: 48 },
  more: { sign: '＋', x: 315, width: 55, height: 48 },
  mute: { x: 391, width: 119, height: 48 },
};

/** The sounds of a room, by the names that its game gives them. */
export class MarlSounds extends RoomSounds {
  private readonly key: string;
  private panel: SceneNode | undefined;

  constructor(
    private readonly art: Pick<MarlVexaArt, 'sourceId' | 'sound'>,
    private readonly game: Pick<MarlGame, 'hasTierSongs' | 'closers'>,
    private readonly tier: number,
    isAwake: () => boolean,
  ) {
    // Kept in a local first, because `this` can't be touched before `super` has returned.
    const key = `tidewyn-v2:marl-audio:${art.sourceId}`;
    super(storedVolumes(key), isAwake);
    this.key = key;
  }

  start(): void {
    // In tier 3 this is `BGSound3` if the game has songs for its tiers, otherwise `BGSound1`.
    this.music(this.art.sound(`BGSound${this.game.hasTierSongs ? this.tier : 1}`));
  }

  effect(name: string): void {
    this.play(this.art.sound(name));
  }

  /** `leave` fails if the player can't be let out; the panel stays open until he is. */
  openPanel(parent: SceneNode, leave: () => Promise<void>): void {
    // A second press while the panel is open changes nothing.
    if (this.panel) return;
    const { layer, box } = showAudioPanel(parent, PANEL, this.volumes, () => {
      this.refresh();
      storeVolumes(this.key, this.volumes);
    });
    this.panel = layer;
    // However the layer goes, by the back button or along with its parent, the field is cleared
    // and the panel can be opened again.
    layer.on('destroyed', () => (this.panel = undefined));
    const feedback = text(box, '', 30, 324, 18, '#fff2cc', 480).restyle({ align: 'center' });
    const [backTo, outTo] = this.game.closers;
    const back = new ActionButton(box, backTo, 40, 268, 210, () => layer.destroy(), false);
    const out = new ActionButton(box, outTo, 290, 268, 210, () => void settle());
    const settle = async () => {
      feedback.text = '';
      // Both buttons are off until the answer is there, so leaving can't be asked for twice from
      // here, nor the panel closed by its back button.
      for (const button of [back, out]) button.setEnabled(false);
      out.setCaption(SETTINGS.settling);
      try {
        await leave();
      } catch {
        // The layer may have been destroyed during the wait, and its text with it.
        if (!layer.destroyed) feedback.text = SETTINGS.unsettled;
      }
      // He is still here: he was refused, or had asked already and may have to stay.
      if (layer.destroyed) return;
      for (const button of [back, out]) button.setEnabled(true);
      out.setCaption(outTo);
    };
  }
}

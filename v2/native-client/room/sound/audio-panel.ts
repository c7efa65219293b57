/*
 * Builds a settings box over a room from a plan of places, with one row for the music and one for
 * the effects. A press works out a new volume, writes it into the caller's own `volumes` object,
 * redraws the row and then calls `changed`, where the caller can apply or store it. The panel
 * keeps no copy of its own, so the object passed in must be the one that the caller reads.
 */
import { coverScreen } from '../../../../client/src/ui/cover';
import { ActionButton, panel, text } from '../../../../client/src/ui/Theme';
import { SceneNode, type Color, type Rect } from '../../../../engine/index';
import { steppedVolume, type Volumes } from './volumes';

interface TextPlace {
  readonly x: number;
  readonly y: number;
  readonly size: number;
  readonly width: number;
  readonly height: number;
}

/**
 * Has no y, because a button stands at the top of its row.
 */
interface ButtonPlace {
  readonly x: number;
  readonly width: number;
  readonly height: number;
}

/** Where a family's sound settings stand. Places are counted from the box, those of a row from its top. */
export interface AudioPanelPlan {
  /** The room's stage, which takes no presses meanwhile. */
  readonly stage: { readonly width: number; readonly height: number };
  readonly shade: Color;
  readonly box: Rect;
  readonly title: TextPlace & { readonly words: string };
  /** The tops of the rows. */
  readonly rows: Readonly<Record<keyof Volumes, number>>;
  readonly name: TextPlace;
  readonly value: TextPlace;
  readonly less: ButtonPlace & { readonly sign: string };
  readonly more: ButtonPlace & { readonly sign: string };
  /**
   * Has no sign in the plan, because its caption changes with the volume.
   */
  readonly mute: ButtonPlace;
}

const ROWS = [
  ['music', '背景音乐'],
  ['effects', '游戏音效'],
] as const;
const STEP = 0.1;

export interface AudioPanel {
  /** Destroying it closes the panel. */
  readonly layer: SceneNode;
  /** The family adds its own buttons here: back to the room, out of it. */
  readonly box: SceneNode;
}

/** Shows the sound settings over a room. */
export function showAudioPanel(
  parent: SceneNode,
  plan: AudioPanelPlan,
  volumes: Volumes,
  changed: () => void,
): AudioPanel {
  const layer = parent.add(new SceneNode('sounds')).size(plan.stage.width, plan.stage.height);
  coverScreen(layer, plan.shade);

  const { x, y, width, height } = plan.box;
  const box = panel(layer, x, y, width, height, '#12374e');
  write(box, plan.title.words, plan.title, 0, '#ffe5a0');
  for (const [key, title] of ROWS) addRow(box, plan, key, title, volumes, changed);
  return { layer, box };
}

function addRow(
  box: SceneNode,
  plan: AudioPanelPlan,
  key: keyof Volumes,
  title: string,
  volumes: Volumes,
  changed: () => void,
): void {
  const top = plan.rows[key];
  write(box, title, plan.name, top, '#ffffff');
  const value = write(box, '', plan.value, top, '#fff2cc').restyle({ align: 'center', valign: 'middle' });
  const set = (volume: number) => {
    // Rounding removes what floating point leaves over, and the limits hold at both ends: 0.7 +
    // 0.1 gives 0.7999999999999999 and is kept as 0.8, while 1 + 0.1 stays 1.
    volumes[key] = steppedVolume(volume);
    show();
    changed();
  };
  const button = (caption: string, { x, width, height }: ButtonPlace, press: () => void) =>
    new ActionButton(box, caption, x, top, width, press, false, height);
  button(plan.less.sign, plan.less, () => set(volumes[key] - STEP));
  button(plan.more.sign, plan.more, () => set(volumes[key] + STEP));
  // The volume from before the muting isn't remembered: 0.3 goes to 0 and comes back as 1.
  const mute = button('静音', plan.mute, () => set(volumes[key] > 0 ? 0 : 1));
  // Needs `mute`, so it stands after the buttons. `set` may still name it above, since it runs
  // only on a press.
  const show = () => {
    value.text = `${Math.round(volumes[key] * 100)}%`;
    mute.setCaption(volumes[key] > 0 ? '静音' : '开启');
  };
  show();
}

/**
 * `top` moves the place down: 0 for the title, the top of its row for anything else.
 */
function write(box: SceneNode, words: string, { x, y, size, width, height }: TextPlace, top: number, color: Color) {
  const label = text(box, words, x, top + y, size, color, width);
  label.height = height;
  return label;
}

/*
 * Puts an animated figure on an attack button in place of its plain drawing and label, and hands
 * back a skin that switches the figure between on, off and locked. The mode's word either hangs in
 * slots of the figure, where the animations show it, or is drawn over the figure at each switch.
 * The figures of a pack share one clock, which runs while the pack's count of skinned buttons is
 * above zero, so a skin has to be disposed for its share to end.
 */
import type { ActionButton } from '../../../../client/src/ui/Theme';
import { frames, SceneNode, type Texture } from '../../../../engine/index';
import { fail, requireValue } from '../../../src/primitives';
import { armatureActor, dragonImageFrame, dragonSlotDisplay, type PymArmatureActor } from '../art';
import { controlArt, type ControlArt } from './control-art';
import {
  controlNames,
  MODE_PREFIX,
  modeWordImage,
  modeWordStates,
  type ModePrefix,
  type ModeState,
} from './control-names';
import { pymLockedAttackButtonFilters } from './locked-filter';

export interface PymModeSkin {
  setSelected(selected: boolean): void;
  /** Greyed: the weapon in use doesn't allow the mode. */
  setLocked(locked: boolean): void;
  /**
   * Has to be called when the button goes, or the pack's clock keeps counting it.
   */
  dispose(): void;
}

/** Where the mode's name is written over its figure, in the figure's units. */
const WORD_Y = 21.21;
/**
 * In seconds. After a stall of 400 ms the figures move on by 0.1 s instead of leaping.
 */
const LONGEST_STEP = 0.1;

/** Dresses the button of an attack mode with the pack's animated figure. */
export function skinPymNativeModeButton(
  { node: button, label }: ActionButton,
  pack: number,
  mode: keyof typeof MODE_PREFIX,
): PymModeSkin {
  const art = controlArt(pack);
  const prefix = MODE_PREFIX[mode];
  const { modeSkeleton, modeBox, hangsWords } = controlNames(pack);
  const figure = `${prefix}BTN`;
  // Checked before the button is touched, so a pack without the figure leaves the plain look in
  // place.
  requireValue(art.factory.getArmatureData(figure, modeSkeleton), 'PYM_MODE_ARMATURE_MISSING');
  const actor = armatureActor(art.factory, modeSkeleton, figure, 'Off');
  button.draw.clear();
  label.visible = false;
  const showWord = hangsWords ? hangWords(actor, art, prefix) : writeWord(actor, prefix);

  const { width, height } = button;
  // What reaches beyond the button would cover its neighbours.
  const frame = button.add(new SceneNode());
  // The button takes the pointer by its own hit area, so the figure's shape doesn't change where
  // it can be pressed.
  frame.input = 'off';
  if (hangsWords) frame.clip = { x: 0, y: 0, width, height };
  frame.add(actor.node);
  const box = modeBox ?? actor.armature.armatureData.aabb;
  // The smaller ratio keeps the whole box inside. A box at x 0 of 100 by 100 in a button of 80 by
  // 60 gets scale 0.6, and its middle at 30 is moved by 10 to the button's middle at 40.
  const scale = Math.min(width / box.width, height / box.height);
  actor.node
    .scale(scale)
    .at(width / 2 - (box.x + box.width / 2) * scale, height / 2 - (box.y + box.height / 2) * scale);
  button.hitArea = { x: 0, y: 0, width, height };
  keepTime(art, 1);

  // Neither true nor false yet, so that the first setSelected(false) below passes the check for a
  // change and plays "Off".
  let selected: boolean | undefined;
  let locked = false;
  let disposed = false;
  const skin: PymModeSkin = {
    setSelected(on) {
      if (actor.node.destroyed || on === selected) return;
      selected = on;
      actor.play(on ? 'On' : 'Off');
      showWord(on ? 'On' : 'Off');
    },
    setLocked(on) {
      if (actor.node.destroyed || on === locked) return;
      locked = on;
      actor.node.filters = on ? pymLockedAttackButtonFilters() : undefined;
    },
    dispose() {
      // A second call would lower the shared count again and could stop the clock for buttons that
      // are still there.
      if (disposed) return;
      disposed = true;
      actor.dispose();
      frame.destroy();
      keepTime(art, -1);
    },
  };
  skin.setSelected(false);
  return skin;
}

/** One clock moves all mode buttons of a pack while there are any. */
function keepTime(art: ControlArt, change: 1 | -1): void {
  art.modeButtons += change;
  // The old callback goes before one is set again. With one for each button, three buttons would
  // advance the same factory three times a frame.
  frames.clear(art);
  if (art.modeButtons === 0) return;
  const { dragonBones } = art.factory;
  frames.each(art, (_, delta) => dragonBones.advanceTime(Math.min(LONGEST_STEP, delta / 1000)));
}

/** Both words hang in the figure, whose animations show one and hide the other. */
function hangWords(actor: PymArmatureActor, { pictures }: ControlArt, prefix: ModePrefix): (state: ModeState) => void {
  for (const [suffix, state] of modeWordStates) {
    const image = modeWordImage(prefix, state);
    const slot = actor.armature.getSlot(`${prefix}_${suffix}_FNT`);
    const picture = pictures.get(image);
    if (!slot || !picture) {
      // No skin exists yet that could dispose of the actor, so it is done here before the failure.
      actor.dispose();
      return fail(`PYM_NATIVE_MODE_WORD_MISSING ${image}`);
    }
    // A picture without trimming is its own source. One 60 wide, cut at 20 from a source of 100,
    // is drawn at 20 - 50 = -30 and so keeps the source's middle on the slot.
    const { w, h, offX = 0, offY = 0, sourceW = w, sourceH = h } = picture.frame;
    dragonSlotDisplay(slot, word(picture.texture, offX - sourceW / 2, offY - sourceH / 2));
    // With no controller named, any animation state may switch the slot's display, which showing
    // and hiding the words relies on.
    slot.displayController = null;
  }
  return () => {};
}

function word(texture: Texture, x: number, y: number): SceneNode {
  const node = new SceneNode();
  node.draw.image(texture, x, y);
  return node;
}

function writeWord(actor: PymArmatureActor, prefix: ModePrefix): (state: ModeState) => void {
  // A child of the figure's node, so the word scales and greys with it.
  const node = actor.node.add(new SceneNode()).at(0, WORD_Y);
  return (state) => {
    // Cleared even if the next word has no picture, so that the other state's word doesn't stay.
    node.draw.clear();
    const image = dragonImageFrame(`Battle_${prefix}_${state}_cn`);
    if (image) node.draw.image(image.texture, image.offsetX - image.width / 2, image.offsetY - image.height / 2);
  };
}

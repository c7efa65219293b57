/*
 * Builds the small menu that lies over the pond: a dark shade, a bar, and buttons for closing,
 * help, sound and leaving. Closing merely makes the node inactive, so the same menu can be shown
 * again by making it active. The sound button is a skeleton rather than pictures, and its clip has
 * to be set by hand after each change.
 */
import { Button, Component, Node, Sprite, type sp } from '../../../../../hosted/engine';
import { addNode, addPicture, setBox } from '../../../../../hosted/kit/nodes';
import { proxyOf } from '../../../../shared/mvc';
import { CORVO_HUD_FRAMES } from '../../../../../v2/src/mirror-corvo/art';
import { frameOf } from '../art/art';
import { addSpine, playSpine } from '../art/spine';
import { AudioProxy, playSound } from '../data/AudioProxy';
import { page } from '../page';
import { ScreenTool } from '../scene/ScreenTool';
import { addPictureButton } from './controls';
import { openHelp } from './help';

const BAR = { x: 195, y: 270, width: 372, height: 87 };

/** Help, sound and the way out, over the darkened pond. */
export class SystemGroup extends Component {
  private sound!: sp.Skeleton;

  override onLoad(): void {
    const { node } = this;
    const shade = ScreenTool.addBlackBackground(node);
    shade.name = 'BlackBtn';
    shade.on(Node.EventType.TOUCH_END, () => (node.active = false));
    const { backdrop, info, home } = CORVO_HUD_FRAMES.system;
    const bar = addPicture(node, 'Bar', frameOf(backdrop), BAR, [BAR.width, BAR.height]);
    // Sliced, so that the picture's borders keep their shape when it is stretched to the bar's
    // size.
    bar.getComponent(Sprite)!.type = Sprite.Type.SLICED;
    const { menu } = CORVO_HUD_FRAMES;
    addPictureButton(node, 'CloseBtn', [menu], { x: 47.531, y: BAR.y }, () => (node.active = false));
    addPictureButton(node, 'InfoBtn', info, { x: 130, y: BAR.y }, () => {
      playSound(6);
      node.active = false;
      // The book is hung two levels up, outside this menu and the group that holds it, so it stays
      // visible though the menu has just been made inactive.
      openHelp(node.parent!.parent!);
    });
    this.addSound();
    addPictureButton(node, 'HomeBtn', home, { x: 300, y: BAR.y }, () => page.closeGame());
  }

  private addSound(): void {
    const button = addNode(this.node, 'SoundBtn', { x: 215, y: BAR.y });
    setBox(button, [61.2, 61.2]);
    this.sound = addSpine(button, 'menuSound');
    button.addComponent(Button);
    button.on(Node.EventType.TOUCH_START, () => playSpine(this.sound, 'press'));
    // A finger that slides off gives no click, so the press clip has to be taken back here.
    button.on(Node.EventType.TOUCH_CANCEL, () => this.showSound());
    button.on(Button.EventType.CLICK, () => {
      const audio = proxyOf(AudioProxy);
      audio.isOn = !audio.isOn;
      playSound(6);
      this.showSound();
    });
    this.showSound();
  }

  private showSound(): void {
    // The clip is read from the proxy and not kept here, so the button can't disagree with the
    // real setting.
    playSpine(this.sound, proxyOf(AudioProxy).isOn ? 'running' : 'close', true);
  }
}

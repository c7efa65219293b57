import { SceneNode } from '../../../../../engine/index';
import { STAGE } from '../../art/stage';

/** The nodes that everything in a room is drawn on, from the back to the front. */
export class Layers {
  /** In the app's design space. Holds the whole room, and ends with it. */
  readonly frame: SceneNode;
  /** What a screen shows beside the room's stage. */
  readonly surroundings: SceneNode;
  /** The room's own stage of 1920x1080, fitted into the frame. */
  readonly scene: SceneNode;
  readonly background: SceneNode;
  readonly ambience: SceneNode;
  /** Takes the player's shots. */
  readonly touch: SceneNode;
  /** Turned with the player's view of the pond. The five below lie in it. */
  readonly pond: SceneNode;
  readonly fishShadows: SceneNode;
  readonly fish: SceneNode;
  /** Fish that are models, in one picture. */
  readonly models: SceneNode;
  readonly shots: SceneNode;
  readonly lockMark: SceneNode;
  /** Effects; never turned. */
  readonly fx: SceneNode;
  /** Cannons. */
  readonly seats: SceneNode;
  /** The game's own controls. */
  readonly hud: SceneNode;
  /** Lies as the scene does, and may cover the whole screen. The two below lie in it. */
  readonly over: SceneNode;
  /** Panels of bonus games and of the backpack. */
  readonly panels: SceneNode;
  /** Panels over all else: automatic fire, sounds. */
  readonly dialogs: SceneNode;

  constructor(root: SceneNode, isWide: boolean) {
    this.frame = root.add(new SceneNode('frame'));
    this.surroundings = seen(this.frame, 'beside');
    this.scene = this.frame.add(new SceneNode('vosk-scene')).size(STAGE.width, STAGE.height);
    if (!isWide) {
      this.scene.input = 'box';
      this.scene.clip = { x: 0, y: 0, ...STAGE };
    }
    this.background = seen(this.scene, 'background');
    this.ambience = seen(this.scene, 'ambience').at(STAGE.width / 2, STAGE.height / 2);
    this.touch = through(this.scene, 'touch').size(STAGE.width, STAGE.height);
    this.touch.input = 'box';
    this.pond = seen(this.scene, 'pond');
    this.fishShadows = seen(this.pond, 'fish-shadows');
    this.fish = seen(this.pond, 'fish');
    this.models = seen(this.pond, 'models');
    this.shots = seen(this.pond, 'shots');
    this.lockMark = seen(this.pond, 'lock-mark');
    this.lockMark.visible = false;
    this.fx = seen(this.scene, 'effects');
    this.seats = seen(this.scene, 'seats');
    this.hud = through(this.scene, 'hud');
    this.over = through(this.frame, 'over');
    this.panels = through(this.over, 'panels');
    this.dialogs = through(this.over, 'dialogs');
  }
}

const through = (parent: SceneNode, name: string): SceneNode => parent.add(new SceneNode(name));

/** Presses go past it. */
function seen(parent: SceneNode, name: string): SceneNode {
  const node = through(parent, name);
  node.input = 'off';
  return node;
}

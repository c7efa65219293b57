/*
 * Plays the laser's opening title and then leaves the aiming words on screen. open starts a clock
 * and a tick on each frame; tick moves the title and the light strips by their age, and at the end
 * hides the title and stops itself. The words stay until close. Visibility is itself the state:
 * active and isOpening read it from the nodes.
 */
import { frames, type SceneNode } from '../../../../../engine/index';
import { onViewport } from '../../../../../client/src/ui/ViewportLayout';
import { LASER_NODES } from '../../../../src/mirror-marl/art/laser';
import { fail } from '../../../../src/primitives';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import { ramp } from '../motion';
import type { Mounts } from '../Mounts';

const THIRD = 1000 / 3;
/** When the strips of light are in, and leave again; when the title shrinks; when all is over. */
const INTRO = { stripsIn: 7000 / 15, stripsOut: 19_000 / 15, titleOut: 4000 / 3, ends: 5000 / 3 } as const;

interface Intro {
  readonly root: SceneNode;
  readonly title: SceneNode;
  readonly left: SceneNode;
  readonly right: SceneNode;
}

export async function prepareMarlLaser5004Aim(art: MarlVexaArt): Promise<Mounts<MarlLaser5004Aim>> {
  const root = await art.battleNode(LASER_NODES.intro);
  try {
    const lights = root.child('lightNode');
    const title = root.child('laserIntroNode');
    const left = lights?.child('laserName_light');
    const right = lights?.child('laserName_light_1');
    // Failing inside the try matters: the catch below destroys the root that is already made.
    if (!title || !left || !right) return fail('MARL5004_NATIVE_LASER_MASK');
    const word = await art.battleNode(LASER_NODES.word);
    return { mount: (hud) => new MarlLaser5004Aim(hud, { root, title, left, right }, word) };
  } catch (error) {
    root.destroy();
    throw error;
  }
}

/** Before a laser is fired: a title across the screen, and then words that stay until the player has chosen where to. */
export class MarlLaser5004Aim {
  private readonly stopLayout: () => void;
  private startedAt = 0;

  constructor(
    hud: SceneNode,
    private readonly intro: Intro,
    private readonly word: SceneNode,
  ) {
    const { root } = intro;
    root.input = 'box';
    // While the title shows, presses on it are stopped here. Its hit area is laid over the whole
    // viewport below, measured from the root's centre.
    root.on('down', (event) => event.stop());
    word.input = 'off';
    // Hides both nodes before they join the HUD, so nothing shows until open.
    this.close();
    hud.add(word);
    hud.add(root);
    this.stopLayout = onViewport(root, ({ full }) => {
      const [x, y] = [full.x + full.width / 2, full.y + full.height / 2];
      root.at(x, y).hitArea = { x: -full.width / 2, y: -full.height / 2, width: full.width, height: full.height };
      // Its scene counts from the lower left corner.
      word.at(x - 640, y + 360);
    });
  }

  /** From the intro until it is closed. */
  get active(): boolean {
    return this.word.visible;
  }

  /** The title still crosses the screen. */
  get isOpening(): boolean {
    return this.intro.root.visible;
  }

  open(): void {
    // An open that comes after dispose must not touch destroyed nodes or start frames again.
    if (this.intro.root.destroyed) return;
    // Ends the ticks of an earlier open, so that opening again restarts the title from age 0.
    this.close();
    this.startedAt = performance.now();
    this.word.visible = this.intro.root.visible = true;
    const tick = () => this.tick(performance.now() - this.startedAt);
    // Sets the first pose at once; otherwise the nodes would show where the last run left them
    // until the next frame.
    tick();
    frames.each(this, tick);
  }

  private tick(age: number): void {
    const { stripsIn, stripsOut, titleOut, ends } = INTRO;
    const { root, title, left, right } = this.intro;
    // The strips come in until about 467 ms, rest at 0, and leave from about 1267. In between, the
    // time handed to ramp is negative, and the rest needs ramp to stay at its start value there.
    // The title does the same and shrinks from about 1333 to 1667, which is `ends`.
    const strip = age < stripsIn ? ramp(-1078, 0, age, stripsIn) : ramp(0, 1318, age - stripsOut, THIRD);
    left.x = strip;
    right.x = -strip;
    title.scale(age < stripsIn ? ramp(0, 1, age, stripsIn) : ramp(1, 0, age - titleOut, THIRD));
    if (age < ends) return;
    root.visible = false;
    frames.clear(this);
  }

  close(): void {
    frames.clear(this);
    this.word.visible = this.intro.root.visible = false;
  }

  dispose(): void {
    // The ticks must stop before the nodes they move are destroyed.
    this.close();
    this.stopLayout();
    this.intro.root.destroy();
    this.word.destroy();
  }
}

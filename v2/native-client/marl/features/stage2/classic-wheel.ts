/*
 * Builds the older wheel in two forms: the full one for its player and a tip for everyone else.
 * The full one first turns the multiple it won into a sector, then loads its art and finds its
 * nodes, and joins the scene only when all that has worked. Its course is a generator of phases,
 * countdown, spin and result, which a Timeline runs as draw feeds it seconds. The tip is a single
 * timed phase without movement. In both, draw hands back what the timeline's advance returns.
 */
import type { Point, SceneNode } from '../../../../../engine/index';
import { classicResultClip, CLASSIC_WHEEL } from '../../../../src/mirror-marl/art/wheels';
import { SOUND_NAMES } from '../../../../src/mirror-marl/art/sounds';
import { fieldsOf } from '../../../../src/packages/model/records';
import { requireValue, type Fields } from '../../../../src/primitives';
import { around } from '../../../kit/controls/pictures';
import { shield, takePresses } from '../../../kit/controls/presses';
import type { VexaSpine38 } from '../../../kit/skeleton';
import type { PaintNumber } from '../../art/label-atlas';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import { CENTRE } from '../motion';
import { fitted, nodeAt } from '../nodes';
import { spinAngle, SPIN_SECONDS } from './spin';
import { Timeline, type Phase } from './timeline';
import { WHEEL_COVERS, type MarlStage2Visual } from './visual';

const CODE = 'MARL_NATIVE_CLASSIC_WHEEL_NODE';
const COUNTDOWN = 5;
const TIP_SECONDS = 12;
const [STARTS, PAYS] = SOUND_NAMES.classicWheel;

/** The older wheel, which stands in the game's own scene. It is shown to its player alone. */
export async function prepareMarl5009ClassicWheel(
  art: MarlVexaArt,
  body: Fields,
  parent: SceneNode,
  sound: (name: string) => void,
): Promise<MarlStage2Visual> {
  // The message of a win carries the multiplier; a restored wheel has it in its restore record.
  const multiple = Number(fieldsOf(body._marlWheel).circleMultiplier ?? fieldsOf(body._marlStage2Restore).multiple);
  // The sector is the multiple's index in the wheel's list. An unlisted one gives -1 and fails the
  // check before any art is loaded.
  const sector = (CLASSIC_WHEEL.multiples as readonly number[]).indexOf(multiple);
  requireValue(sector >= 0, 'MARL_NATIVE_CLASSIC_WHEEL_LAYOUT');
  const [root, actor, digits, title] = await art.whole(() =>
    Promise.all([
      art.battleNode(CLASSIC_WHEEL.node, true),
      art.spine(CLASSIC_WHEEL.result),
      art.prepareLabelAtlas(CLASSIC_WHEEL.clockDigits),
      art.prepareAtlasSprite(CLASSIC_WHEEL.atlas, CLASSIC_WHEEL.title),
    ]),
  );
  try {
    const clip = classicResultClip(multiple);
    // The last phase lasts as long as this clip, so a clip without length is refused.
    requireValue(actor.duration(clip) > 0, 'MARL_NATIVE_CLASSIC_WHEEL_RESULT');
    const holder = nodeAt(root, ['content', 'title_di', 'title'], CODE);
    holder.add(fitted(title(), holder));
    return new ClassicWheel(parent, { root, actor, digits, clip }, sector, sound);
  } catch (error) {
    // The actor joins the root only in the constructor, so a failure before that leaves both to be
    // destroyed separately.
    actor.destroy();
    root.destroy();
    throw error;
  }
}

interface ClassicArt {
  readonly root: SceneNode;
  readonly actor: VexaSpine38;
  readonly digits: PaintNumber;
  readonly clip: string;
}

class ClassicWheel implements MarlStage2Visual {
  private readonly content: SceneNode;
  private readonly result: SceneNode;
  private readonly disc: SceneNode;
  private readonly light: SceneNode;
  private readonly go: SceneNode;
  private readonly clock: SceneNode;
  private readonly timeline: Timeline;
  private isWanted = false;
  /**
   * The text now on the clock, so that digits are painted only when they change.
   */
  private shownSecond = '';

  constructor(
    parent: SceneNode,
    private readonly art: ClassicArt,
    private readonly sector: number,
    private readonly sound: (name: string) => void,
  ) {
    const { root, actor } = art;
    this.content = nodeAt(root, ['content'], CODE);
    this.result = nodeAt(root, ['result'], CODE);
    this.disc = nodeAt(this.content, ['rotate'], CODE);
    this.light = nodeAt(this.disc, ['lightArea'], CODE);
    this.go = nodeAt(this.content, ['pointer', 'go'], CODE);
    this.clock = nodeAt(this.content, ['pointer', 'time'], CODE);
    // Drops what the node draws itself, since the countdown's digits are painted on it.
    this.clock.draw.clear();
    this.result.add(actor.node);
    root.at(CENTRE.x, CENTRE.y);
    this.content.visible = true;
    this.light.visible = this.result.visible = false;
    shield(root, WHEEL_COVERS);
    takePresses(this.go, around([this.go.width, this.go.height]), 'GO', { click: () => (this.isWanted = true) });
    // Added last, so that a node missing above leaves nothing behind in the parent.
    parent.add(root);
    // Calling play runs none of its body yet: each stretch up to a yield runs when the timeline
    // asks for the next phase.
    this.timeline = new Timeline(this.play());
  }

  private *play(): Generator<Phase, void> {
    // Taken out of this as constants, because in the draw methods below, this is the phase object
    // and not the wheel.
    const { content, result, disc, light, clock, go, sector } = this;
    const { actor, clip } = this.art;
    // Rounded up, the clock reads 5 at the start and 1 at 4.2 seconds. A press on the go node cuts
    // the countdown short.
    yield { seconds: COUNTDOWN, isCut: () => this.isWanted, draw: (at) => this.writeClock(Math.ceil(COUNTDOWN - at)) };
    clock.visible = false;
    // A press after the countdown would have nothing left to cut.
    go.input = 'off';
    this.sound(STARTS);
    yield {
      seconds: SPIN_SECONDS + 1,
      draw(at) {
        disc.rotation = spinAngle(at, sector, CLASSIC_WHEEL.multiples.length);
        light.visible = at >= SPIN_SECONDS;
        // It stays under the pointer.
        light.rotation = -disc.rotation;
      },
    };
    content.visible = false;
    result.visible = true;
    this.sound(PAYS);
    actor.play(clip, false);
    // The phase gives time since its start while the actor wants steps: draws at 0.10 and 0.15
    // tick it by 0.10 and then 0.05.
    let drawnAt = 0;
    yield {
      seconds: actor.duration(clip),
      draw(at) {
        actor.tick(at - drawnAt);
        drawnAt = at;
      },
    };
  }

  private writeClock(second: number): void {
    // Held at zero in case a draw lands past the countdown's end.
    const text = String(Math.max(0, second));
    if (text === this.shownSecond) return;
    this.shownSecond = text;
    // A width of 0 is passed on as undefined, so it isn't taken for a limit.
    this.art.digits(this.clock, text, 30, this.clock.width || undefined);
  }

  draw(seconds: number): boolean {
    return this.timeline.advance(seconds);
  }

  destroy(): void {
    // The actor's node hangs under the root by now, so only the root is destroyed here.
    this.art.root.destroy();
  }
}

/** What others see of it: a word beside the seat. */
export async function prepareMarl5009ClassicWheelTip(
  art: MarlVexaArt,
  parent: SceneNode,
  { x, y }: Point,
): Promise<MarlStage2Visual> {
  // Preparing yields a function that makes the sprite, hence the second call.
  const word = (await art.prepareAtlasSprite(CLASSIC_WHEEL.atlas, CLASSIC_WHEEL.tip))();
  // Fits the word to about 286 by 48 and puts it at the given place.
  parent.add(fitted(word, { width: 0.67 * 427, height: 0.67 * 72 })).at(x, y);
  // The phase has no draw of its own: the timeline merely counts the seconds for which the word
  // stays.
  const timeline = new Timeline([{ seconds: TIP_SECONDS }].values());
  return { draw: (seconds) => timeline.advance(seconds), destroy: () => word.destroy() };
}

/*
 * Plays a wheel from its opening to the prize, stopping at sectors that were settled beforehand.
 * The course is a generator of phases: a timeline takes them one by one, draws each by its own
 * time and may cut it short. Skeletons run beside the phases on their own remaining time, moved on
 * by the timeline's second callback, which also counts down to the start. Pressing GO or a peer's
 * start only sets a flag, and the generator decides when to act on it. The player's own wheel and
 * a peer's share this course and differ in size, controls and ending.
 */
import { SceneNode, type Point } from '../../../../../engine/index';
import { SOUND_NAMES } from '../../../../src/mirror-marl/art/sounds';
import { between } from '../../../../src/presentation/easing';
import type { Fields } from '../../../../src/primitives';
import { shield, takePresses } from '../../../kit/controls/presses';
import type { VexaSpine38 } from '../../../kit/skeleton';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import { plainAmount } from '../amounts';
import { CENTRE, ramp, share } from '../motion';
import { spinAngle, SPIN_SECONDS } from './spin';
import { Timeline, type Phase } from './timeline';
import { WHEEL_COVERS, type MarlStage2Visual } from './visual';
import { readWheelArt, type WheelArt } from './wheel-art';
import { readWheel, type WheelLayout } from './wheel-layout';
import { RADIUS, wheelNodes, type WheelNodes } from './wheel-nodes';

export interface WheelActions {
  /** The player's wheel begins to turn. */
  start?(): void;
  /** Where his prize flies to. */
  walletAt?(): Point | undefined;
  sound?(name: string): void;
  /** The wheel is another player's, and stands there. */
  readonly peerOrigin?: Point;
}

export type MakeWheel = (parent: SceneNode, actions: WheelActions) => MarlStage2Visual;

export async function prepareMarl5009Wheel(art: MarlVexaArt, body: Fields): Promise<MakeWheel> {
  // Read before the art, because the presence of an inner ring decides which art is loaded.
  const layout = readWheel(body);
  const ready = await art.whole(() => readWheelArt(art, !!layout.inner));
  return (parent, actions) => new Marl5009Wheel(parent, ready, layout, actions);
}

/** The wheel is laid out half as large again as the stage. */
const SCALE = 2 / 3;
/**
 * Comes on top of SCALE: 2/3 × 0.3 makes a peer's wheel 0.2 of the laid-out size.
 */
const PEER_SCALE = 0.3;
/**
 * Seconds until the wheel turns by itself.
 */
const COUNTDOWN = 5;
const FADED = 125 / 255;
const BIG_MULTIPLE = 80;
const [SHOWS, INNER_STOPS, OUTER_STOPS, HITS, FINAL] = SOUND_NAMES.wheel;

/** Skeletons that play beside the phases, each until its animation ends. */
class Actors {
  /**
   * Seconds still to play, Infinity for a loop. Playing an actor again replaces its entry, so a
   * new animation does not inherit the old one's remainder.
   */
  private readonly left = new Map<VexaSpine38, number>();

  /** Gives back how long it takes. */
  play(actor: VexaSpine38, animation: string, loops = false): number {
    const seconds = actor.duration(animation);
    actor.node.visible = true;
    actor.play(animation, loops, true);
    this.left.set(actor, loops ? Infinity : seconds);
    // For a loop this is the length of a single round.
    return seconds;
  }

  advance(seconds: number): void {
    for (const [actor, left] of this.left) {
      // Cuts the last step to what is left: with 0.3 s to go and 0.5 s passed, it ticks 0.3. The
      // actor then holds its last pose and is ticked no more.
      const step = Math.min(seconds, left);
      if (step > 0) actor.tick(step);
      this.left.set(actor, left - step);
    }
  }
}

/**
 * A wheel with one ring or two that stops at what the authority has said. The player's own fills the screen and waits for
 * him to press GO; those of others stand small at their seats.
 */
class Marl5009Wheel implements MarlStage2Visual {
  private readonly root = new SceneNode('wheel');
  private readonly backdrop = this.root.add(new SceneNode('backdrop'));
  private readonly nodes: WheelNodes;
  private readonly clock = new SceneNode('clock');
  private readonly actors = new Actors();
  private readonly timeline: Timeline;
  private readonly isOwn: boolean;

  private countdown = COUNTDOWN;
  /** GO has been pressed, or another player has started his. */
  private isWanted = false;
  /**
   * Stops the countdown. Set by the course itself, not by the press.
   */
  private hasBegun = false;

  constructor(
    parent: SceneNode,
    private readonly art: WheelArt,
    private readonly layout: WheelLayout,
    private readonly actions: WheelActions,
  ) {
    const { root } = this;
    this.isOwn = !actions.peerOrigin;
    const { x, y } = actions.peerOrigin ?? CENTRE;
    root.at(x, y).scale(this.isOwn ? SCALE : SCALE * PEER_SCALE);
    root.input = 'off';
    const { content, ring, outer, centre, inner, title } = (this.nodes = wheelNodes(art, layout));
    // They start at nothing, and open gives them the size of the frame's bones.
    for (const node of [ring, outer, centre, inner, title]) node.scale(0);
    root.add(content);
    // Only the player's own wheel darkens the screen, has a GO button and shields what lies below
    // it.
    if (this.isOwn) {
      const { x: left, y: top, width, height } = WHEEL_COVERS;
      this.backdrop.draw.image(art.backdrop, left, top, width, height, { tint: '#050505' });
      this.backdrop.alpha = 50 / 255;
      this.fillGo();
      shield(root, WHEEL_COVERS);
    }
    parent.add(root);
    // Comes last, since the course and the callback read the nodes and isOwn set above.
    this.timeline = new Timeline(this.play(), (seconds) => this.pass(seconds));
  }

  private fillGo(): void {
    const { art, clock } = this;
    const { go } = this.nodes;
    const [up, down] = [go.add(art.sprite('go')), go.add(art.sprite('goPressed'))];
    go.add(art.sprite('goText'));
    go.add(clock).at(0, 60);
    const hold = (isHeld: boolean) => {
      up.visible = !isHeld;
      down.visible = isHeld;
    };
    // Shows the unpressed picture from the start. Without this both would be visible until the
    // first press.
    hold(false);
    takePresses(go, { x: -84, y: -84, width: 168, height: 168 }, 'GO', { click: () => (this.isWanted = true), hold });
  }

  private sound(name: string): void {
    this.actions.sound?.(name);
  }

  /** What goes on beside the phases. */
  private pass(seconds: number): void {
    this.actors.advance(seconds);
    // The countdown also runs while the wheel opens, so an opening of 1.2 s leaves about 3.8 s to
    // press.
    if (this.hasBegun) return;
    this.countdown -= seconds;
    // Rounded up, so 4.2 s left reads 5, and 0 appears only when the time is up.
    if (this.isOwn) this.art.digits('clock')(this.clock, `${Math.max(0, Math.ceil(this.countdown))}/`);
  }

  private *play(): Generator<Phase, void> {
    const { layout, actors } = this;
    const { frame, pointer, go } = this.nodes;
    this.sound(SHOWS);
    // A function and not a value, so that a running phase sees a press that comes later.
    const isWanted = () => this.isWanted;
    const opening = actors.play(frame, 'animation_1');
    // Others see a wheel open before it turns.
    yield { seconds: opening, draw: (at) => this.open(at), isCut: this.isOwn ? isWanted : undefined };
    // Needed when a press cuts the opening before the pictures have reached full size.
    this.showWheel();
    // Skipped if the start was already wanted during the opening. Otherwise the wheel waits for
    // it, at most until the countdown ends, and this holds for a peer's wheel too.
    if (!this.isWanted) {
      actors.play(frame, 'animation_2', true);
      yield { seconds: Math.max(0, this.countdown), isCut: isWanted };
    }
    this.hasBegun = true;
    go.visible = false;
    actors.play(pointer, 'animation');
    // Reached once, whether through GO, a peer's start or the end of the countdown.
    this.actions.start?.();
    if (layout.inner) yield* this.spinInner(layout.inner);
    yield* this.spinOuter();
    yield* this.gather();
    yield* this.close();
    yield* this.pay();
  }

  /** The pictures grow with the frame that carries them. */
  private open(at: number): void {
    const { frame, ring, title, outer, centre, inner } = this.nodes;
    // Does nothing in the first moments, nor once the ring has reached full size.
    if (at < 0.02 || ring.scaleX === 1) return;
    // A bone that is not found counts as full size, which lets the wheel appear at once instead of
    // staying at zero.
    const scaleOf = (bone: string) => frame.boneTransform(bone)?.scaleX ?? 1;
    const scale = scaleOf('pan01');
    // With a single ring the middle has no bone of its own to follow and grows with the rest.
    const innerScale = this.layout.inner ? scaleOf('pan00') : scale;
    for (const node of [ring, title, outer]) node.scale(scale);
    for (const node of [centre, inner]) node.scale(innerScale);
    // At full size GO appears while the opening still plays, and pressing it then cuts the rest
    // short.
    if (scale === 1) this.showWheel();
  }

  private showWheel(): void {
    const { ring, centre, outer, inner, title, go, pointer } = this.nodes;
    for (const node of [ring, centre, outer, inner, title]) node.scale(1);
    pointer.node.visible = true;
    // A peer's wheel has no button to show, as only the owner's is filled.
    go.visible = this.isOwn;
  }

  private *spinInner({ values, landing }: WheelLayout['outer']): Generator<Phase, void> {
    const { actors } = this;
    const { frame, inner, innerHit, centre } = this.nodes;
    actors.play(frame, 'animation_3');
    yield {
      seconds: SPIN_SECONDS,
      // The centre turns with the inner ring. The angle comes from the time, the sector to stop at
      // and how many sectors there are.
      draw: (at) => (inner.rotation = centre.rotation = spinAngle(at, landing, values.length)),
    };
    this.sound(INNER_STOPS);
    if (innerHit) actors.play(innerHit, 'animation');
    yield { seconds: 0.5 };
  }

  private *spinOuter(): Generator<Phase, void> {
    const { actors, layout } = this;
    const { frame, outer, outerHit, flash } = this.nodes;
    const { values, landing } = layout.outer;
    actors.play(frame, 'animation_4');
    yield { seconds: SPIN_SECONDS, draw: (at) => (outer.rotation = spinAngle(at, landing, values.length)) };
    this.sound(OUTER_STOPS);
    // It stays at the top.
    outerHit.node.rotation = -outer.rotation;
    actors.play(outerHit, 'animation');
    actors.play(flash, 'animation_2');
    // With two rings the frame returns to the loop it had while waiting.
    if (layout.inner) actors.play(frame, 'animation_2', true);
    yield { seconds: 1 };
  }

  /** The numbers that were hit come together in the middle. */
  private *gather(): Generator<Phase, void> {
    const { actors, nodes } = this;
    const { light } = nodes;
    const { outer, inner, multiple } = this.layout;
    // With two rings the outer number comes in first and is shown alone, then the inner one
    // follows and the full multiple replaces it. With one ring its number goes straight to the
    // full multiple, so the hit sounds once instead of twice.
    if (inner) {
      yield* this.move(nodes.outer, outer, 'outer', -RADIUS.outer, 0.24, 0.9);
      this.writeMultiple(outer.values[outer.landing]!);
      yield { seconds: actors.play(light, 'animation1') };
      yield* this.move(nodes.inner, inner, 'inner', -RADIUS.inner, 0.34, 1);
    } else yield* this.move(nodes.outer, outer, 'outer', -220, 0.34, 1);
    actors.play(light, 'animation2');
    this.writeMultiple(multiple);
    yield { seconds: 1.5 };
  }

  private *move(
    ring: SceneNode,
    { values, landing }: WheelLayout['outer'],
    font: 'outer' | 'inner',
    from: number,
    grows: number,
    last: number,
  ): Generator<Phase, void> {
    // Sectors are found by name and index, so the landing must be an index into the ring's values.
    const sector = ring.child(`sector${landing}`)!;
    const number = this.nodes.content.addBelow(new SceneNode('number'), this.nodes.title);
    this.art.digits(font)(number, String(values[landing]));
    yield {
      seconds: grows + 0.1,
      draw(at) {
        // The sector fades to about 0.49 as a copy of its number swells to three times its size.
        // In the last 0.1 s the copy shrinks to its final scale and reaches the middle. With grows
        // at 0.34 the whole takes 0.44 s.
        sector.alpha = ramp(1, FADED, at, grows);
        number.at(0, ramp(from, 0, at, grows + 0.1));
        number.scale(at < grows ? ramp(1, 3, at, grows) : ramp(3, last, at - grows, 0.1));
      },
    };
    // The copy has done its work: the caller goes on to write the multiple in the middle.
    number.destroy();
  }

  private writeMultiple(value: number): void {
    this.nodes.multipleGround.visible = true;
    this.art.digits('multiple')(this.nodes.multiple, `/${value}`);
    this.sound(HITS);
  }

  private *close(): Generator<Phase, void> {
    const { content, frame, ring, centre, outer, inner, pointer, title, multipleGround, multiple } = this.nodes;
    const shrinking = [ring, centre, outer, inner, pointer.node, title, multipleGround, multiple];
    yield {
      seconds: this.actors.play(frame, 'animation_5'),
      // The pictures are gone after 0.16 s, though the phase lasts as long as the frame's closing
      // animation.
      draw: (at) => shrinking.forEach((node) => node.scale(1 - share(at, 0.16))),
    };
    // The prize hangs on the root and not on the content, so it can still be shown after this.
    content.visible = false;
  }

  private *pay(): Generator<Phase, void> {
    const { art, actors, layout, root } = this;
    const prize = root.add(new SceneNode('prize'));
    // The big one needs both an inner ring and a multiple of 80 or more. A single ring that pays
    // 100 times gets the ordinary one.
    const win = layout.inner && layout.multiple >= BIG_MULTIPLE ? 'bigwin_' : 'win_';
    const result = art.skeleton('result');
    const amount = new SceneNode('amount').at(0, 10);
    art.digits('result')(amount, plainAmount(layout.amount), 1000);
    prize.add(result.node);
    prize.add(amount);
    this.sound(FINAL);
    yield {
      seconds: actors.play(result, `${win}1`),
      draw() {
        // The amount is a node of its own, so it copies the scale of the skeleton's bone to move
        // as if it were part of it.
        const bone = result.boneTransform('number');
        if (bone) amount.scale(bone.scaleX, bone.scaleY);
      },
    };
    // For a peer the course ends here, and the prize stays at his seat until the wheel is
    // destroyed.
    if (!this.isOwn) return;
    actors.play(result, `${win}2`, true);
    this.backdrop.visible = false;
    // The dark cover and the root's input go before the flight, so neither stands in the way while
    // the prize is still moving.
    root.input = 'off';
    yield {
      seconds: 0.5,
      draw: (at) => {
        const way = share(at, 0.5);
        // The target is asked for at each draw, so the prize follows a wallet that moves. Without
        // one it shrinks where it is.
        const { x, y } = between(CENTRE, this.actions.walletAt?.() ?? CENTRE, way);
        root.at(x, y).scale(SCALE * (1 - way));
      },
    };
  }

  draw(seconds: number): boolean {
    return this.timeline.advance(seconds);
  }

  startPeer(): void {
    // The player's own wheel ignores this and starts by GO or the countdown.
    if (!this.isOwn) this.isWanted = true;
  }

  destroy(): void {
    this.root.destroy();
  }
}

/*
 * Reads a pearl message, loads its art and returns a maker for the show: a lone bubble, or a heart
 * that opens once for each of three bubbles. Bad messages fail before art is asked for. Once made,
 * the show runs on one clock, `age`, which each `draw` moves on; births, heart poses, departure
 * and flight are all worked out from it, so a slow frame doesn't shift them. When the leaving time
 * comes, the actions are told once and the bubbles fly to the wallet one after another.
 */
import { SceneNode, type Point } from '../../../../../engine/index';
import { PEARL_ART } from '../../../../src/mirror-marl/art/pearls';
import { SOUND_NAMES } from '../../../../src/mirror-marl/art/sounds';
import { BACKDROP_5009 } from '../../../../src/mirror-marl/art/wheels';
import { coins, isUnitText } from '../../../../src/numeric/money';
import { fieldsOf, list } from '../../../../src/packages/model/records';
import { backIn, between, bounceOut } from '../../../../src/presentation/easing';
import { fail, requireValue, type Fields } from '../../../../src/primitives';
import type { UnitText } from '../../../../src/records/authority';
import type { VexaSpine38 } from '../../../kit/skeleton';
import type { PaintNumber } from '../../art/label-atlas';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import { CENTRE, ramp, share } from '../motion';
import type { MarlStage2Visual } from './visual';

export interface PearlBox {
  readonly units: UnitText;
  readonly isGold: boolean;
}

export interface PearlActions {
  readonly own: boolean;
  /** Where the fish died that brought it. */
  readonly origin?: Point;
  walletAt(): Point | undefined;
  sound?(name: string): void;
  /** The bubbles leave for the purse. */
  onFly?(): void;
}

export type MakePearl = (parent: SceneNode, actions: PearlActions) => MarlStage2Visual;

/** Bubbles that were won for few fish are gold. */
const GOLD_UP_TO = 60;

/** What a message 21/54 says: one bubble, or three in a heart. */
export function readBoxes(body: Fields, special: boolean): PearlBox[] {
  const boxes = list(body.box).map(fieldsOf);
  requireValue(body.type === Number(special) && boxes.length === (special ? 3 : 1), 'MARL_NATIVE_PEARL_LAYOUT');
  return boxes.map(({ type, chips, multi, drop_multi: drop }) => {
    // BigInt throws on text that is no integer, so the text check has to stand before it. The
    // round trip turns away spellings such as "007", which would come back as "7".
    const isSound = type === 1 && isUnitText(chips) && String(BigInt(chips)) === chips && Array.isArray(multi);
    if (!isSound || list(multi).length > 0) return fail('MARL_NATIVE_PEARL_BOX');
    // A `drop_multi` of 60 still gives gold and 61 gives blue, as does a box that has none.
    return { units: chips, isGold: drop !== undefined && Number(drop) <= GOLD_UP_TO };
  });
}

interface PearlArt {
  /**
   * Gold and blue are makers, called for each bubble, as three bubbles can't share an actor; the
   * heart is one actor made beforehand.
   */
  readonly gold: () => VexaSpine38;
  readonly blue: () => VexaSpine38;
  readonly digits: PaintNumber;
  /** Of a heart alone. */
  readonly heart?: { readonly actor: VexaSpine38; drawShade(node: SceneNode): void };
}

export async function prepareMarl5009Pearl(art: MarlVexaArt, body: Fields, special: boolean): Promise<MakePearl> {
  const boxes = readBoxes(body, special);
  const [gold, blue, digits, actor, shade] = await Promise.all([
    art.prepareSpine(PEARL_ART.gold),
    art.prepareSpine(PEARL_ART.blue),
    art.prepareLabelAtlas(PEARL_ART.digits),
    special ? art.spine(PEARL_ART.heart) : undefined,
    special ? art.sourceTexture(BACKDROP_5009) : undefined,
  ]);
  const drawShade = (node: SceneNode) =>
    void node.draw.image(shade, -640, -360, 2560, 1440, { tint: '#000000', alpha: 0.6 });
  const ready = { gold, blue, digits, heart: actor && { actor, drawShade } };
  return (parent, actions) => new Pearl(parent, ready, boxes, actions);
}

/** Pearls are laid out half as large again as the stage. */
const SCALE = 2 / 3;
/** Seconds. */
const OPENS_AT = 2;
const POPS = 0.5;
const FLIES = 0.5;
const BETWEEN_BUBBLES = 0.1;
const [SPAWNS, OPENS, SETTLES] = SOUND_NAMES.pearl;

/** Of a bubble at its own size. */
const RADIUS = 150;
/** From the middle to the buttons at the sides, and to the screen's edges. */
const FREE = { x: 450, y: 360 } as const;

/** The more it holds, the larger it is. */
const sizeOf = (units: UnitText): number => 0.6 + 0.2 * Math.min(5, Math.max(0, units.length - 5));

interface Bubble {
  readonly node: SceneNode;
  readonly actor: VexaSpine38;
  readonly label: SceneNode;
  readonly bornAt: number;
  readonly from: Point;
  readonly to: Point;
  readonly size: number;
}

class Pearl implements MarlStage2Visual {
  private readonly root = new SceneNode('pearl');
  private readonly shade = this.root.add(new SceneNode('shade'));
  private readonly heartAt: Point;
  private readonly bubbles: Bubble[] = [];
  private readonly heartOpens: number;
  private readonly heartDies: number;
  private readonly leavesAt: number;
  private wallet: Point;
  private age = 0;
  private heartPose = '';
  private hasLeft = false;

  constructor(
    parent: SceneNode,
    private readonly art: PearlArt,
    private readonly boxes: readonly PearlBox[],
    private readonly actions: PearlActions,
  ) {
    const { heart } = art;
    const lasts = (clip: string) => heart?.actor.duration(clip) ?? 0;
    this.heartOpens = lasts('open');
    // A second of rest follows each opening. If 'open' lasts 1 s, three bubbles put the heart's
    // end at 2 + 3 * 2 = 8 s, and they leave 3 s after its 'dead' clip has run. A lone bubble
    // leaves at 2 s.
    this.heartDies = OPENS_AT + boxes.length * (this.heartOpens + 1);
    this.leavesAt = heart ? this.heartDies + lasts('dead') + 3 : 2;
    const direction = Math.random() * 2 * Math.PI;
    const radius = 200 * SCALE;
    this.heartAt = { x: CENTRE.x + Math.cos(direction) * radius, y: CENTRE.y + Math.sin(direction) * radius };
    this.wallet = actions.walletAt() ?? actions.origin ?? CENTRE;
    this.root.input = 'off';
    if (heart) {
      if (actions.own) heart.drawShade(this.shade);
      this.root.add(heart.actor.node).at(this.heartAt.x, this.heartAt.y).scale(SCALE).visible = false;
    }
    parent.add(this.root);
  }

  draw(seconds: number): boolean {
    this.age += seconds;
    const { age, art, boxes, bubbles, leavesAt, heartOpens } = this;
    if (art.heart && age >= 0.5 && age < leavesAt) this.drawHeart(art.heart.actor, seconds);
    // A bubble appears 1 s after its opening starts: with an 'open' clip of 1 s, at 3, 5 and 7 s.
    // The length of the list stands for the next bubble, so the time is read before `spawn` adds
    // to it. One slow frame may pass several births, hence the loop below.
    const bornAt = () => (art.heart ? OPENS_AT + 1 + bubbles.length * (heartOpens + 1) : 0);
    while (bubbles.length < boxes.length && age >= bornAt()) this.spawn(boxes[bubbles.length]!, bornAt());
    if (age >= leavesAt && !this.hasLeft) this.leave();
    for (const [i, bubble] of bubbles.entries()) this.drawBubble(bubble, i, seconds);
    // Bubble i sets off 0.1 * (i + 1) s after the leaving time, so the last of three arrives 0.3 +
    // 0.5 = 0.8 s after it. A lone bubble is over at 2.6 s.
    return age >= leavesAt + BETWEEN_BUBBLES * boxes.length + FLIES;
  }

  /** It beats, opens for each bubble, and fades. */
  private drawHeart(actor: VexaSpine38, seconds: number): void {
    const { age, heartOpens, heartDies } = this;
    const since = age - OPENS_AT;
    // If 'open' lasts 1 s, a turn takes 2 s: at age 4.5 `since` is 2.5, the turn is 1 and 0.5 s of
    // it have passed, so the heart is opening. Before the first opening the turn is negative, so
    // `since < 0` must be tested ahead of `isOpening`.
    const turn = Math.floor(since / (heartOpens + 1));
    const isOpening = since - turn * (heartOpens + 1) < heartOpens;
    const clip = age >= heartDies ? 'dead' : since < 0 ? 'begin' : isOpening ? 'open' : 'idle';
    const pose = `${clip}${clip === 'open' ? turn : ''}`;
    if (pose !== this.heartPose) {
      this.heartPose = pose;
      actor.node.visible = true;
      actor.play(clip, clip === 'idle', true);
      if (clip === 'open') this.actions.sound?.(OPENS);
    }
    actor.tick(seconds);
    if (clip === 'dead' && age >= heartDies + actor.duration('dead')) actor.node.visible = false;
  }

  private spawn({ units, isGold }: PearlBox, bornAt: number): void {
    const { art, actions, root } = this;
    // Digits count here, not the value: up to five give 0.6, six give 0.8, and ten or more stop at
    // 1.6.
    const size = sizeOf(units);
    const actor = isGold ? art.gold() : art.blue();
    const node = root.add(new SceneNode('bubble'));
    // The size goes on the actor and the label, which leaves the node's own scale free for the pop
    // and the flight.
    node.add(actor.node).scale(size);
    const label = node.add(new SceneNode('amount')).scale(size);
    art.digits(label, coins(units), 87, 300);
    actor.play('idle', true);
    const from = art.heart ? this.heartAt : (actions.origin ?? CENTRE);
    this.bubbles.push({ node, actor, label, bornAt, from, to: this.freePlace(size), size });
    actions.sound?.(SPAWNS);
  }

  /** Somewhere around the middle, where nothing covers it, and apart from the other bubbles if there is room. */
  private freePlace(size: number): Point {
    const side = (least: number, most: number, edge: number) => {
      // Measured before the stage scale. At size 0.6 the reach across is min(768, 675 - 90) = 585,
      // or 390 once scaled. The largest size, 1.6, still leaves 435 across and 300 down, so
      // `furthest` stays above `least`.
      const furthest = Math.min(most, edge / SCALE - size * RADIUS);
      return (least + Math.random() * (furthest - least)) * (Math.random() < 0.5 ? -1 : 1) * SCALE;
    };
    let place = CENTRE;
    for (let tries = 0; tries < 21; tries++) {
      place = { x: CENTRE.x + side(250, 768, FREE.x), y: CENTRE.y + side(250, 378, FREE.y) };
      const { x, y } = place;
      // What counts is where the others are going, not where they are now. Two bubbles of size 0.6
      // need 1.2 * 150 * 2/3 = 120 between them. If all 21 tries fail, the last place is taken as
      // it is.
      const isFree = this.bubbles.every(
        ({ to, size: other }) => Math.hypot(to.x - x, to.y - y) >= (other + size) * RADIUS * SCALE,
      );
      if (isFree) break;
    }
    return place;
  }

  private leave(): void {
    this.hasLeft = true;
    this.shade.visible = false;
    // The wallet may have moved since the start; if it has no place now, the earlier one serves.
    this.wallet = this.actions.walletAt() ?? this.wallet;
    this.actions.sound?.(this.art.heart ? SETTLES : SOUND_NAMES.coins);
    this.actions.onFly?.();
  }

  private drawBubble({ node, actor, label, bornAt, from, to, size }: Bubble, index: number, seconds: number): void {
    actor.tick(seconds);
    const spot = actor.attachmentPoint(PEARL_ART.amountPoint);
    // The label is a sibling of the scaled actor and doesn't inherit its scale, so the point is
    // multiplied by the size.
    if (spot) label.at(spot.x * size, spot.y * size);
    const flies = this.age - this.leavesAt - BETWEEN_BUBBLES * (index + 1);
    if (flies < 0) {
      const alive = this.age - bornAt;
      const { x, y } = between(from, to, bounce(share(alive, POPS)));
      node.at(x, y).scale(popScale(alive / POPS) * SCALE);
      return;
    }
    const way = share(flies, FLIES);
    const middle = between(to, this.wallet, 0.5);
    const bend = { x: middle.x, y: middle.y - 50 * SCALE };
    // Mixing two mixes by the same share gives a quadratic curve, with `bend` as the point that
    // pulls it off the straight line.
    const { x, y } = between(between(to, bend, way), between(bend, this.wallet, way), way);
    node.at(x, y).scale(ramp(1, 0.2, way) * SCALE);
    node.visible = way < 1;
  }

  destroy(): void {
    this.root.destroy();
  }
}

/**
 * `backIn` dips below zero at first, and a negative scale would mirror the bubble, so it is held
 * at 0. Past 1 the ratio serves to shrink the bubble from 1.1 back to 1.
 */
function popScale(way: number): number {
  return way <= 1 ? Math.max(0, 1.1 * backIn(way)) : ramp(1.1, 1, way - 1);
}

const bounce = (way: number): number =>
  way < 0.5 ? (1 - bounceOut(1 - 2 * way)) / 2 : (1 + bounceOut(2 * way - 1)) / 2;

/*
 * Turns the authority's freezes into one current interval, from which the ice, its sound and the
 * background's time are derived. observe has to see the states in order of time, and starts,
 * extends or cuts short the interval. draw and backgroundAt then read it for any moment between
 * states. A style without ice still has its timing and sound.
 */
import type { Point, SceneNode } from '../../../../../engine/index';
import { FROZEN_ART } from '../../../../src/mirror-marl/art/fish';
import { fail } from '../../../../src/primitives';
import type { AuthorityRoomState, ServerMs } from '../../../../src/records/authority';
import type { VexaSpine38 } from '../../../kit/skeleton';
import type { MarlVexaArt } from '../../art/MarlVexaArt';

/** What lies over the frozen sea. */
interface IceArt {
  readonly node: SceneNode;
  readonly caption: SceneNode;
  readonly backdrop: SceneNode;
  readonly spine?: VexaSpine38 | undefined;
}

/** How a game tells that its fish are frozen. */
export interface FreezeStyle {
  /** By a sound, too. */
  readonly isHeard: boolean;
  /** How large the word comes, and how large it stays. */
  readonly word: { readonly from: number; readonly to: number };
}

interface Interval {
  readonly start: ServerMs;
  end: ServerMs;
  /** When its picture began: a player who comes later joins it half-way. */
  readonly visualStart: ServerMs;
}

const JOINED_AFTER = 2500;
const LONGEST = 7000;
const FADE = 500;
const CAPTION = { lasts: 2500, zooms: 400 };
const BACKDROP = { from: 4000, fades: 1000 };
const ANIMATION = 'idle';

/** Follows the times in which the fish are frozen: shows the ice, and stops the sea's own motion too. */
export class MarlFreeze {
  private previousAt: ServerMs | undefined;
  /** Of all times but the last. */
  private elapsedFrozen = 0;
  private interval: Interval | undefined;
  /**
   * How many milliseconds of the animation have been played, since the spine can only be ticked by
   * differences.
   */
  private spineAge = 0;
  private lastSound = '';

  constructor(
    private readonly style: FreezeStyle,
    private readonly ice?: IceArt,
  ) {}

  /** Takes a new state of the room. True when the sound of a freeze is due. */
  observe(state: AuthorityRoomState): boolean {
    const { at, events } = state;
    const { previousAt = -Infinity } = this;
    // A state older than the last is ignored, so a late message can't reopen or shorten a freeze.
    if (!Number.isFinite(at) || at < previousAt) return false;
    const isFirst = this.previousAt === undefined;
    this.previousAt = at;
    const until = Number(state.frozenUntil ?? 0);
    if (!(until > at) || !Number.isFinite(until)) {
      const { interval } = this;
      // The thaw may come earlier than announced. The end only ever moves back here, so later
      // states without a freeze don't stretch it.
      if (interval && at >= interval.start) interval.end = Math.min(interval.end, at);
      return false;
    }
    // Only freezes that have begun and still last at this moment count.
    const freezes = events.filter((event) => event.kind === 'freeze' && event.at <= at && Number(event.until) > at);
    this.follow(
      state,
      until,
      freezes.map((event) => event.at),
    );

    const last = freezes.at(-1);
    if (!last || !this.style.isHeard) return false;
    // The same event can come with several states; this key lets it sound once. Without a sequence
    // number, its start and end stand in.
    const sound = String(last.eventSeq ?? `${last.at}:${String(last.until)}`);
    if (sound === this.lastSound) return false;
    this.lastSound = sound;
    // The key is already stored, so a freeze found in the very first state stays silent for good,
    // as does one that began before the previous state.
    return !isFirst && last.at >= previousAt;
  }

  private follow({ at, fish }: AuthorityRoomState, until: ServerMs, freezes: readonly ServerMs[]): void {
    const { interval } = this;
    // A freeze that began before the old one ended prolongs it. With 1000 to 4000 running, a state
    // at 4200 that tells of a freeze from 3900 to 6900 moves the end to 6900, and the picture
    // doesn't start over.
    const goesOn = interval && (at < interval.end || freezes.some((start) => start < interval.end));
    if (goesOn) {
      interval.end = until;
      return;
    }
    // Must be added before the interval is replaced, or the background would jump ahead by the
    // length of the old freeze.
    if (interval) this.elapsedFrozen += interval.end - interval.start;
    // The spans of the fish tell when a freeze began even if its event didn't come with this
    // state.
    const spans = fish.flatMap(({ freezeSpans = [] }) => freezeSpans).filter(([from, to]) => from <= at && to > at);
    const starts = [...freezes, ...spans.map(([from]) => from)];
    const start = Math.min(at, ...starts);
    // With no known start, the picture is taken to be 2500 ms old, which is just past the
    // caption's time, so the word isn't shown.
    this.interval = { start, end: until, visualStart: starts.length > 0 ? start : at - JOINED_AFTER };
    this.spineAge = 0;
    this.ice?.spine?.play(ANIMATION, false, true);
  }

  /** The time of the sea's own motion, which stands still with the fish. */
  backgroundAt(at: ServerMs): ServerMs {
    const { interval, elapsedFrozen } = this;
    // For a freeze from 1000 to 4000, time 2500 gives 1000 and time 5000 gives 2000: the sea goes
    // on from where it stopped.
    const frozen = interval ? Math.max(0, Math.min(at, interval.end) - interval.start) : 0;
    return at - elapsedFrozen - frozen;
  }

  /** Nothing in game 5004, which shows no ice. */
  get node(): SceneNode | undefined {
    return this.ice?.node;
  }

  layout({ x, y }: Point, scale: number): void {
    this.node?.at(x, y).scale(scale);
  }

  draw(at: ServerMs): void {
    const { ice, interval } = this;
    if (!ice) return;
    const { node, caption, backdrop, spine } = ice;
    const age = interval ? Math.max(0, at - interval.visualStart) : 0;
    // The ice outlives the freeze by 500 ms to fade out, but goes after 7000 ms of its own age
    // however long the freeze lasts.
    node.visible = !!interval && at >= interval.start && at < interval.end + FADE && age < LONGEST;
    if (!interval || !node.visible) return;
    node.alpha = 1 - Math.max(0, (at - interval.end) / FADE);

    caption.visible = age < CAPTION.lasts;
    const { word } = this.style;
    // The word changes size evenly over the first 400 ms and then keeps it.
    caption.scale(word.from + (word.to - word.from) * Math.min(1, age / CAPTION.zooms));
    if (!spine) return;
    // Full until the age of 4000 ms, gone at 5000.
    backdrop.alpha = 1 - Math.min(1, Math.max(0, (age - BACKDROP.from) / BACKDROP.fades));
    // Held at the end of the animation, whose duration is in seconds. After skipped frames the
    // next tick makes up the whole difference.
    const sample = Math.min(age, spine.duration(ANIMATION) * 1000);
    if (sample > this.spineAge) spine.tick((sample - this.spineAge) / 1000);
    this.spineAge = sample;
  }
}

export async function prepareMarlFreeze(art: MarlVexaArt, style: FreezeStyle): Promise<MarlFreeze> {
  const look = FROZEN_ART[art.sourceId];
  if (!look) return new MarlFreeze(style);
  const [node, makeWord, makeSpine] = await Promise.all([
    art.battleNode('iceNode'),
    art.prepareAtlasSprite(look.atlas, look.word),
    look.skeleton === undefined ? undefined : art.prepareSpine(look.skeleton),
  ]);
  const [caption, backdrop] = [node.child('IceDing'), node.child('iceBG')];
  if (!caption || !backdrop) return fail('MARL_NATIVE_ICE_NODE');
  // The caption's own drawing gives way to the word, which is stretched to the caption's size and,
  // as its child, follows the zoom in draw.
  caption.draw.clear();
  const word = makeWord();
  word.scaleX = caption.width / word.width;
  word.scaleY = caption.height / word.height;
  caption.add(word);
  const spine = makeSpine?.();
  // The holder is required only in a game that has a skeleton to put there.
  if (spine) (node.child('sk') ?? fail('MARL_NATIVE_ICE_SPINE')).add(spine.node);
  // Stays hidden until draw finds a freeze, and takes no input, so touches aren't caught by the
  // ice.
  node.visible = false;
  node.input = 'off';
  return new MarlFreeze(style, { node, caption, backdrop, spine });
}

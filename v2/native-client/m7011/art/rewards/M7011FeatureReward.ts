/*
 * Stages the payout of one special on screen, from the first coins to the flight home. `burst` may
 * run many times, and each throws coins and puts up a score that waits. `collect` comes last: it
 * fills in the one route object that coins and scores share, which sets them moving. With a
 * multiplier above 1 there is also a bag, which takes them in, shows the total and then flies to
 * the cannon. Its steps follow each other through delayed jobs, while a callback in each frame
 * moves it and plays its current clips.
 */
import { SceneNode } from '../../../../../engine/index';
import {
  MIRROR7011_CRITICAL_SIZE,
  mirror7011CoinStyle,
  mirror7011CriticalVoice,
  type Mirror7011ScoreArea,
} from '../../../../src/mirror7011/reward-effects';
import type { Mirror7011Special } from '../../../../src/mirror7011/records';
import type { M7011Camera, M7011Timeline, Point3 } from '../../../../src/packages/model';
import { VexaSpine38 } from '../../../kit/skeleton';
import type { Fonts } from '../boards/label-board';
import { placeInSight, type BoardPlaces } from '../boards/in-sight';
import { M7011UiView, writeLabel } from '../boards/M7011UiView';
import { lengthOf } from '../boards/ui-art';
import type { M7011CoinStyle, M7011ScoreLabel, M7011ScoreStyle } from '../../../../src/mirror7011/art/descriptor';
import { drawM7011Number, scoreSize } from '../package/letters';
import type { BagClip, M7011FeatureBagArt } from './feature-bag';
import { mountStreak } from './streak';

/** Where the coins and scores of a reward go when all has been won. Until then `at` is infinite. */
export interface M7011RewardRoute {
  /**
   * On the clock of `performance.now()`. `collect` changes both fields in place, so whoever holds
   * the route must read them afresh and not keep a copy.
   */
  at: number;
  end: Point3;
}

export interface M7011RewardHooks {
  readonly art: {
    readonly camera: Pick<M7011Camera, 'project' | 'plane' | 'width' | 'height'>;
    readonly captureLabels: ReadonlyMap<number, M7011ScoreLabel>;
    readonly fonts: Fonts;
    readonly featureBag: M7011FeatureBagArt;
  };
  readonly special: Pick<Mirror7011Special, 'kind' | 'criticalMultiplier' | 'totalReward'>;
  /** Whether it is the player's own. */
  readonly self: boolean;
  /** For the scores, in the camera's pixels, and for the bag. */
  readonly parent: SceneNode;
  readonly bagParent: SceneNode;
  readonly boards: BoardPlaces;
  /** The owner's cannon, in the world. */
  readonly fort: Point3;
  /** Throws the coins of one stage, which then go along the route. */
  coin(point: Point3, style: M7011CoinStyle, seconds: number, bornAt: number, route: M7011RewardRoute): void;
  format(units: string): string;
  sound(id: number): void;
  /** Runs later, and not at all when the room has closed. */
  job(delayMs: number, action: () => void): void;
  /** Calls in every frame with the node's age, and destroys the node at the end. */
  animate(node: SceneNode, durationMs: number, update: (ageMs: number) => void): void;
}

interface Bag {
  readonly node: SceneNode;
  readonly position: Point3;
  readonly view: M7011UiView;
  readonly spine: VexaSpine38;
  readonly labels: ReadonlyMap<string, (text: string) => void>;
  /**
   * `play` sets this and the next two fields together, and the frame callback works out the clips'
   * age from them.
   */
  started: number;
  clips: readonly M7011Timeline[];
  isLooping: boolean;
}

/**
 * An upper limit for the nodes of scores and bag. They normally destroy themselves sooner, but a
 * score that is never collected goes at this point.
 */
const LONGEST_MS = 60_000;
/**
 * Used where a style has no fling time or one of 0.
 */
const FLING_SECONDS = 0.8;
const SETTLING_MS = 400;
const TRAVEL_MS = 500;
const POP = { scale: 1.5, grow: 230, settle: 160 };
const LABELS = { own: 1201, other: 1202 };
const SOUNDS = { coins: 1601, bag: 2001 };
const VOICES = [2003, 2004, 2005, 2006];
/**
 * These have a node of their own in the bag's view; any other multiplier is written out as text.
 */
const DRAWN_MULTIPLIERS = [3, 7, 10, 15];
/**
 * Longer than `TRAVEL_MS`, so the bag arrives after 500 ms and stays on the spot for another 100
 * before it goes.
 */
const HOME_MS = 600;
const SCORE = 'Hit_Mul_All/Hit_Score/Score';
const MULTIPLIER = 'Hit_Mul_All/Hit_Mul';

/** Shows what a firecracker or a hammer pays: coins and scores at each stage, and a lucky bag that multiplies them. */
export class M7011FeatureReward {
  /**
   * Part of the names of clips and skeleton animations, such as `Hit_Fire_In` and `Crab_Loop`, so
   * its spelling must match the art.
   */
  readonly theme: 'Fire' | 'Crab';
  readonly critical: boolean;
  private readonly areas: Mirror7011ScoreArea[] = [];
  private readonly route: M7011RewardRoute;
  /** When the last coin lies still. */
  private landing = 0;
  private bag: Bag | undefined;
  /** When the bag is gone, and where it flies to. */
  private home:
    | { readonly from: number; readonly x: number; readonly y: number; readonly toX: number; readonly toY: number }
    | undefined;

  constructor(private readonly hooks: M7011RewardHooks) {
    this.theme = hooks.special.kind === 'hammer' ? 'Crab' : 'Fire';
    this.critical = hooks.special.criticalMultiplier > 1;
    this.route = { at: Infinity, end: hooks.fort };
  }

  /** One stage. The score stands over the anchor where that isn't where the coins are thrown from. */
  burst(
    styles: readonly M7011CoinStyle[],
    scoreStyle: M7011ScoreStyle,
    odds: number,
    point: Point3,
    amount: string,
    anchor = point,
  ): void {
    const { hooks, route } = this;
    const style = mirror7011CoinStyle(styles, odds);
    const seconds = style.flingTime || FLING_SECONDS;
    const now = performance.now();
    // The latest landing of all stages counts. A burst at 1000 with a fling of 0.8 seconds lies
    // still at 1000 + 800 + 400 = 2200, and a shorter one later can't bring that forward.
    this.landing = Math.max(this.landing, now + seconds * 1000 + SETTLING_MS);
    // The route itself is handed over, not a copy, so that what `collect` sets later can reach
    // coins thrown now.
    hooks.coin(point, style, seconds, now, route);
    if (hooks.self) hooks.sound(SOUNDS.coins);
    this.showScore(scoreStyle, anchor, hooks.format(amount));
  }

  /** Only what is multiplied has a bag, and only one. */
  showBag(point: Point3): void {
    // This makes repeated calls harmless, which `collect` relies on when it calls again.
    if (!this.critical || this.bag) return;
    const { hooks, theme } = this;
    const { art, bagParent, boards, self } = hooks;
    const { node } = boards.put(this.project(point), MIRROR7011_CRITICAL_SIZE.own, ({ x, y }) => ({
      node: bagParent.add(new SceneNode('lucky bag')).at(x, y),
    }));
    node.input = 'off';
    const spine = new VexaSpine38(art.featureBag.spine);
    node.add(spine.node);
    const font = art.fonts.get(self ? 'Battle_WinMedal_FNT' : 'Battle_CreditWin_Other_FNT');
    const labels = new Map<string, (text: string) => void>();
    const view = new M7011UiView(node, art.featureBag.ui, {
      label: (label, spec) => {
        // Labels are written through these functions, found by path. Without the font none is
        // stored, and `boost` then skips the score.
        if (spec.labelSize && font) labels.set(spec.path, (text) => writeLabel(label, spec, font, text));
      },
    });
    // Coins fly to where it is seen.
    const position = art.camera.plane(node.x, node.y, point.y) ?? point;
    const bag: Bag = { node, position, view, spine, labels, started: 0, clips: [], isLooping: false };
    // Must come before the first `play`, which does nothing as long as there is no bag.
    this.bag = bag;
    const light = view.node('Hit_Mul_All/MotionStreak');
    const updateStreak = light && mountStreak(node, light, art.featureBag.streak);
    this.play([`Hit_${theme}_In`]);
    spine.play(`${theme}_In`, false);
    if (self) hooks.sound(SOUNDS.bag);
    hooks.job(spine.duration(`${theme}_In`) * 1000, () => {
      // Once the collecting has begun, the loop must not start any more, or it could replace the
      // clips of the boost.
      if (node.destroyed || performance.now() >= this.route.at) return;
      spine.play(`${theme}_Loop`, true);
      this.play([`Hit_${theme}_Loop`], true);
    });
    let before = performance.now();
    hooks.animate(node, LONGEST_MS, () => {
      const now = performance.now();
      // The flight may destroy the node, so it comes first and the rest is skipped when it has.
      this.fly(bag, now);
      if (node.destroyed) return;
      const age = now - bag.started;
      // A looping clip starts over: with a length of 800, an age of 2000 shows 400. The least
      // length of 1 keeps an empty clip from giving NaN.
      for (const clip of bag.clips) view.tick(clip, bag.isLooping ? age % Math.max(1, lengthOf(clip)) : age);
      updateStreak?.(now);
      if (spine.node.visible) spine.tick((now - before) / 1000);
      before = now;
    });
  }

  /** All is won: coins and scores go to the bag, or to the owner's cannon. */
  collect(point: Point3): void {
    this.showBag(point);
    const { bag, route, hooks } = this;
    const now = performance.now();
    route.end = bag?.position ?? hooks.fort;
    // With `now` at 1000 and the last landing at 2200, all sets off at 2200 when there is a
    // multiplier, and at 2700 otherwise.
    route.at = Math.max(now, this.landing) + (this.critical ? 0 : TRAVEL_MS);
    // The scores need `TRAVEL_MS` to arrive, so the bag bursts open only after that: in the same
    // example 1200 + 500 = 1700 ms from now.
    if (bag) hooks.job(Math.max(0, route.at - now) + TRAVEL_MS, () => this.boost(bag));
  }

  private project(point: Point3): { x: number; y: number } {
    const { camera } = this.hooks.art;
    // A point that the camera can't project is put in the middle of the picture.
    return camera.project(point) ?? { x: camera.width / 2, y: camera.height / 2 };
  }

  private showScore({ heightSingle, scaleSingle }: M7011ScoreStyle, anchor: Point3, text: string): void {
    const { hooks, route } = this;
    const label = hooks.art.captureLabels.get(hooks.self ? LABELS.own : LABELS.other);
    const font = label && hooks.art.fonts.get(label.fntName);
    // The coins tell the prize too.
    if (!label || !font) return;
    const { fontSize, lineHeight, spacing } = label;
    const place = this.project(anchor);
    // Measured at the larger of the two scales, so that the space found also holds the score at
    // the height of its pop.
    const size = scoreSize(font, label, text, Math.max(POP.scale, scaleSingle));
    // Hammers strike close by each other: their scores make room.
    const taken = this.theme === 'Crab' ? this.areas : [];
    const { at, area } = placeInSight({ x: place.x, y: place.y - heightSingle }, size, taken);
    this.areas.push(area);
    const { x, y } = at;
    const node = new SceneNode('score').at(x, y).scale(0);
    node.input = 'off';
    drawM7011Number(node.draw, font, text, 0, -lineHeight / 2, fontSize, Infinity, spacing);
    hooks.parent.add(node);
    hooks.animate(node, LONGEST_MS, (age) => {
      // Until `collect` has set a time this is minus infinity, which keeps the score in its pop
      // and then at its settled scale.
      const travelled = performance.now() - route.at;
      if (travelled < 0) {
        // With a final scale of 1, an age of 310 is halfway through settling: 1.5 + (1 - 1.5) *
        // 0.5 = 1.25. From 390 on the scale stays.
        const settled = Math.min(1, (age - POP.grow) / POP.settle);
        node.scale(age < POP.grow ? (POP.scale * age) / POP.grow : POP.scale + (scaleSingle - POP.scale) * settled);
        return;
      }
      // Squaring makes the start slow: after 250 of 500 ms the score has gone a quarter of the
      // way.
      const share = Math.min(1, travelled / TRAVEL_MS) ** 2;
      // Projected anew in each frame, so the target follows the route's end and the camera.
      const to = this.project(route.end);
      node.at(x + (to.x - x) * share, y + (to.y - y) * share);
      if (share >= 1) node.destroy();
    });
  }

  /** Gives the milliseconds that the longest clip takes. */
  private play(names: readonly string[], isLooping = false): number {
    const { bag, hooks } = this;
    if (!bag) return 0;
    // A name without a clip in the art is skipped, and the new list replaces whatever was playing.
    bag.clips = names.flatMap((name) => hooks.art.featureBag.clips.get(name as BagClip) ?? []);
    bag.started = performance.now();
    bag.isLooping = isLooping;
    // Only the player's own bag has sounds. Each is a job of its own, so replacing the clips
    // doesn't call off sounds already planned.
    if (hooks.self)
      for (const { events } of bag.clips)
        for (const { at, name, args } of events) if (name === 'playSound') hooks.job(at, () => this.callOut(args[0]));
    // The 0 covers an empty list, for which `Math.max` would give minus infinity.
    return Math.max(0, ...bag.clips.map(lengthOf));
  }

  /** Voices call out one multiplier each: only the right one is heard. */
  private callOut(sound: unknown): void {
    const voice = mirror7011CriticalVoice(this.hooks.special.criticalMultiplier);
    // `multiple` stands for the voice of this reward's multiplier. Other values are taken as ids;
    // one that isn't a number becomes NaN and stays silent, and an id from `VOICES` is heard only
    // if it is the right one.
    const id = sound === 'multiple' ? voice : Number(sound);
    if (id && (!VOICES.includes(id) || id === voice)) this.hooks.sound(id);
  }

  private boost({ node, view, spine, labels }: Bag): void {
    if (node.destroyed) return;
    const { hooks, theme } = this;
    const { criticalMultiplier: multiplier, totalReward } = hooks.special;
    for (const each of DRAWN_MULTIPLIERS) {
      const shown = view.node(`${MULTIPLIER}/${each}X`);
      if (!shown) continue;
      shown.visible = each === multiplier;
      // Of the two language variants only `cn` is shown; children with other names are left as
      // they are.
      for (const language of shown.children)
        if (/^(?:cn|en)$/.test(language.name)) language.visible = language.name === 'cn';
    }
    // A multiplier of 5 has no drawing: the loop has hidden those it found, and the text takes
    // their place.
    if (!DRAWN_MULTIPLIERS.includes(multiplier)) this.writeMultiplier(view.node(MULTIPLIER), multiplier);
    labels.get(SCORE)?.(hooks.format(totalReward));
    // There are two families of animations: a multiplier of 7 or 10 plays the `10X` one, and 15
    // the `15X` one.
    const family = `${theme}_${multiplier > 10 ? 15 : 10}X`;
    spine.play(`${family}_Boost`, false);
    hooks.job(spine.duration(`${family}_Boost`) * 1000, () => {
      // Only the skeleton is hidden when its boost ends. The view with the total stays, and the
      // frame callback stops ticking the skeleton.
      if (!node.destroyed) spine.node.visible = false;
    });
    // Waits for the longest of the clips and 100 ms more, so that the total can be read before the
    // bag leaves.
    hooks.job(this.play([`Hit_${family}`]) + 100, () => this.toFort());
  }

  private writeMultiplier(node: SceneNode | undefined, multiplier: number): void {
    const font = this.hooks.art.fonts.get(this.hooks.self ? 'Battle_WinMedal_FNT' : 'Battle_CreditWin_Other_FNT');
    if (!node || !font) return;
    // Clears what was drawn before, and adds the `X` only if the font has a glyph for it.
    drawM7011Number(node.draw.clear(), font, `${multiplier}${font.glyphs.has('X') ? 'X' : ''}`, 0, -35, 64, 220);
  }

  private toFort(): void {
    const { bag, hooks } = this;
    if (!bag || bag.node.destroyed) return;
    this.play(['Hit_Map_In', 'Hit_Map_Score']);
    const { x: toX, y: toY } = this.project(hooks.fort);
    // Setting this starts the flight, since `fly` does nothing without it. The starting place is
    // kept because `fly` moves the node itself.
    this.home = { from: performance.now(), x: bag.node.x, y: bag.node.y, toX, toY };
  }

  private fly({ node }: Bag, now: number): void {
    const { home } = this;
    if (!home) return;
    const age = now - home.from;
    if (age >= HOME_MS) return node.destroy();
    // Capped at 1, so the bag rests on the cannon between 500 and 600 ms; at 250 ms it is halfway.
    const share = Math.min(1, age / TRAVEL_MS);
    node.at(home.x + (home.toX - home.x) * share, home.y + (home.toY - home.y) * share);
  }
}

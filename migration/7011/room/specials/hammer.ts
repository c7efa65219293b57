/*
 * Plays the hammer: a crab dies, a hammer rises, strikes its targets one after another and moves
 * to its owner's seat, where the show ends with the rewards being collected. playHammer() sets up
 * the steps start, fire and move, and Strikes shows each single blow. Clip events can bring a step
 * on early, and timers make sure that it comes even without them, so each step is wrapped to run
 * once. All timers belong to the play and stop mattering once it is closed.
 */
import {
  MIRROR7011_HAMMER_DELAYS,
  mirror7011HammerTargets,
  type Mirror7011HammerTarget,
} from '../../../../v2/src/mirror7011/specials/hammer';
import type { Mirror7011Point } from '../../../../v2/src/mirror7011/records';
import { MIRROR7011_SEATS } from '../../../../v2/src/mirror7011/world/sea';
import { fail } from '../../../../v2/src/primitives';
import { cc } from '../../page/engine/cc';
import type { ClipCalls, Node, Prefab } from '../../page/engine/members';
import { besides, turnTo } from '../../page/engine/places';
import { componentsIn, nodeNamed } from '../../page/engine/tree';
import { marksOf, mirror7011PlayAnimation, placeArt } from '../art/pieces';
import { stopMirror7011Particles } from '../rewards/Act';
import { fadeMirror7011Art } from '../rewards/fade';
import { Mirror7011FirecrackerReward } from '../rewards/FeatureReward';
import { loadFeatureArt } from './feature-art';
import type { SpecialPlay } from './SpecialPlay';

/**
 * There are sounds for the rise, for ordinary blows and for the last blow but one.
 */
const SOUNDS = { rises: 2302, strikes: 2303, lastButOne: 2304 };
const LINGERS = 1000;
const PALE = 127;

/** Where a score over a struck fish hangs. */
export function mirror7011HammerLockPoint(fish: Node): Mirror7011Point {
  // The mark on the art comes first, then a child of that name; with neither, the strike fails and
  // the play is abandoned.
  const node = marksOf(fish)?.lockNode ?? nodeNamed(fish, 'LockNode') ?? fail('MIRROR7011_HAMMER_LOCK_POINT');
  const { x, y, z } = node.worldPosition;
  return [x, y, z].every(Number.isFinite) ? { x, y, z } : fail('MIRROR7011_HAMMER_LOCK_POINT');
}

/** The crab ends and raises a hammer, which strikes fish that are there for show. */
export async function playHammer(play: SpecialPlay): Promise<void> {
  const { parts } = play.host;
  const { table } = parts.art;
  const targets = mirror7011HammerTargets(play.value);
  const isCritical = play.value.criticalMultiplier > 1;
  // The first target's symbol decides the coins and the score for all strikes.
  const styles = table.hammerCoinStyles?.[targets[0]!.symbolId];
  const score = table.hammerScoreStyles?.[targets[0]!.symbolId];
  if (!styles?.length || !score) return fail('MIRROR7011_HAMMER_SOURCE_STYLE');
  const hammer = play.node!;
  // The view has already turned it on when placing it. It stays hidden until the crab has given it
  // up.
  hammer.active = false;
  const [crabPrefab, blow, art] = await Promise.all([
    parts.art.special('SourceSymbol104', 'MIRROR7011_HAMMER_CRAB_ART'),
    parts.art.special(isCritical ? 'CrabHansUpCrt' : 'CrabHansUp', 'MIRROR7011_HAMMER_EFFECT_ART'),
    loadFeatureArt(play, 'Crab', styles, score),
  ]);
  if (!play.isOpen) return;
  const reward = new Mirror7011FirecrackerReward(play, art);
  const strike = new Strikes(play, reward, blow, targets);
  // Gives the clip's length in milliseconds, as later() wants it.
  const clip = (name: string) => mirror7011PlayAnimation(hammer, isCritical ? `${name}Critical` : name) * 1000;

  // Called by the clip's startMove event or 100 ms after the first blow clip starts, whichever is
  // first.
  const move = once(() => {
    const { x, y, z } = MIRROR7011_SEATS[play.value.ownerSeat]!;
    cc.tween(hammer)
      .to(1, { position: besides(hammer, { x, y: y + 80, z }) })
      .start();
  });
  const fire = once(() => {
    clip('Hammer_Fire');
    play.later(100, move);
    // Turns the pauses between blows into times from now: pauses of 300, 200 and 200 would give
    // 300, 500 and 700.
    const times = targets.map((_, i) => MIRROR7011_HAMMER_DELAYS.slice(0, i + 1).reduce((sum, ms) => sum + ms, 0));
    for (const [i, ms] of times.entries()) play.later(ms, () => strike.at(i));
    const last = times.at(-1)!;
    play.later(last, () => void mirror7011PlayAnimation(hammer, 'Hammer_Out'));
    // The sum is collected a second after the last blow, just when that blow's fish and effect are
    // switched off.
    play.later(last + LINGERS, () => reward.collect(strike.bagTarget.position));
  });
  const start = once(() => {
    hammer.active = true;
    const rises = clip('Hammer_Get');
    play.sound(SOUNDS.rises);
    // At least 200 ms, also for a clip without length; one of 1500 ms gives 1600.
    play.later(Math.max(100, rises) + 100, fire);
  });
  play.act.cleanup(() => cc.Tween.stopAllByTarget(hammer));
  hear(hammer, { startMove: () => play.guarded(move), soundEvent: (id) => play.sound(Number(id)) });
  // Without the crab's art the hammer rises at once.
  if (!crabPrefab) return start();
  const crab = play.act.own(placeArt(crabPrefab, parts.stage.effects));
  crab.setWorldPosition(play.position);
  hear(crab, { createHammer: () => play.guarded(start), soundEvent: (id) => play.sound(Number(id)) });
  const dies = mirror7011PlayAnimation(crab, isCritical ? 'deadCritical' : 'dead') * 1000;
  // Stands in for a createHammer event that doesn't come: after the dying clip, but not before 500
  // ms.
  play.later(Math.max(500, dies), start);
}

/** The clips' events look for functions on the animation itself. */
function hear(node: Node, handlers: ClipCalls): void {
  for (const animation of componentsIn(node, cc.Animation)) Object.assign(animation, handlers);
}

/**
 * Lets an event and a timer share one step: the later of the two finds it done.
 */
function once(run: () => void): () => void {
  let done = false;
  return () => {
    if (!done) run();
    done = true;
  };
}

class Strikes {
  constructor(
    private readonly play: SpecialPlay,
    private readonly reward: Mirror7011FirecrackerReward,
    private readonly blow: Prefab | undefined,
    private readonly targets: readonly Mirror7011HammerTarget[],
  ) {}

  /**
   * The struck fish that carries the bag of a critical win; the collecting starts from its place
   * as well.
   */
  get bagTarget(): Mirror7011HammerTarget {
    return this.targets[this.play.value.sourceResult.bagTargetIndex as number]!;
  }

  at(index: number): void {
    const { play, targets, reward } = this;
    const target = targets[index]!;
    const { position, odds } = target;
    const fish = this.showFish(target);
    const blow = this.blow && play.act.own(placeArt(this.blow, play.host.parts.stage.effects));
    blow?.setWorldPosition(position);
    // Other players' blows are made paler, the player's own keep their colours.
    if (blow && !play.self) pale(blow);
    // The score hangs at the fish's lock point. Without art for the fish there is no such point to
    // pass on.
    reward.burst(index, odds, position, target.reward, fish && mirror7011HammerLockPoint(fish));
    if (target === this.bagTarget) reward.showBag(position);
    // Of four blows, the first two sound alike, the third has its own sound and the last gets none
    // here.
    if (index < targets.length - 1) play.sound(index === targets.length - 2 ? SOUNDS.lastButOne : SOUNDS.strikes);
    // Each blow clears its own fish and effect a second later, while the next ones may already be
    // falling.
    play.later(LINGERS, () => {
      for (const node of [fish, blow]) {
        stopMirror7011Particles(node);
        if (node) node.active = false;
      }
    });
  }

  private showFish({ id, symbolId, position, rotationY }: Mirror7011HammerTarget): Node | undefined {
    const { art, stage } = this.play.host.parts;
    const prefab = art.symbols.get(symbolId);
    if (!prefab) return undefined;
    const fish = this.play.act.own(placeArt(prefab, stage.effects));
    fish.name = `HammerDisplay:${id}`;
    fish.setWorldPosition(position);
    turnTo(fish, rotationY);
    const clip = art.table.symbols?.[symbolId]?.dieLabelName;
    // The table may hold the word "null" instead of a clip's name. Without a clip that really
    // runs, the fish fades instead.
    const plays = clip && clip.toLowerCase() !== 'null' && mirror7011PlayAnimation(fish, clip) > 0;
    if (!plays) fadeMirror7011Art(fish);
    return fish;
  }
}

/** Other players' blows are fainter. */
function pale(blow: Node): void {
  for (const system of componentsIn(blow, cc.ParticleSystem)) {
    // A new colour is assigned with the same red, green and blue; only the alpha changes, to about
    // half.
    const color = system.startColor;
    if (color) system.startColor = new cc.Color(color.r, color.g, color.b, PALE);
  }
}

/*
 * Takes over the body of a caught fish, starts the death that its art has, and fades the node out
 * over that time. `begin` settles the times once and hands them to a `DyingFish`, which `tick`
 * then drives until its end. Fish whose art has no exact death get a plain fade, or vanish at once
 * if they are tokens. Art that fails midway falls back to a short fade, so a failure does not
 * leave a fish lying there.
 */
import { clamped } from '../../../../src/presentation/easing';
import { speciesSymbol } from '../../../../src/pym/capture/species';
import { packSymbol, type FishDeath } from '../../art';
import type { Show } from '../../staging/Shows';
import { takeBody, type Body, type Caught } from './body';
import type { CatchStage } from './CatchStage';
import { LastPoses } from './last-poses';

const MOST = 128;
/** A fish without a death of its own fades in this time. */
const PLAIN_FADE_MS = 250;
const ISSUES_KEPT = 16;
/** Season fish and their like: without a death they are gone at once. */
const TOKENS = 900;
/** Weapon fish of 7003, whose death is their swimming. */
const SWIMMING_DEATH = /^dragon7003_20[01]$/;

interface LabelIssue {
  readonly species: string;
  readonly type: number;
  readonly label: string;
  readonly sourceAbsent: boolean;
}

/** Caught fish, dying where they were caught. */
export class FishDeaths {
  readonly poses = new LastPoses();
  /** The last deaths whose art lacks their label, for diagnostics. */
  labelIssues: LabelIssue[] = [];
  readonly dying;

  constructor(private readonly stage: CatchStage) {
    this.dying = stage.shows<DyingFish>(MOST);
  }

  begin(caught: Caught): void {
    const { stage, poses, dying } = this;
    const { capture, type, now } = caught;
    const body = takeBody(stage, caught, poses);
    // Comes after `takeBody`, which is still handed the poses. It also runs when there turns out
    // to be no body.
    poses.forget(capture.fishId);
    if (!body) return;
    const { node, actor } = body;
    stage.layers.parent.add(node).visible = true;
    node.input = 'off';

    const death = stage.resource(() => actor?.die());
    this.count(death, capture.species, type);
    // Without any death, a fish of symbol 7 is plain and fades in 250 ms, while one of symbol 950
    // gets a duration of 0.
    const plain = death?.exact !== true && speciesSymbol(capture.species) < TOKENS;
    const duration = death?.durationMs || (plain ? PLAIN_FADE_MS : 0);
    // The fade can't start after the end: a delay of 600 in a death of 400 ms becomes 400. A plain
    // fish fades from the start.
    const delay = plain ? 0 : Math.min(duration, death?.fadeDelayMs ?? 0);
    const struggles = delay === 0 && death?.label === packSymbol(capture.species)?.sourceSymbol.moveLabelName;
    const fade = { fadeStart: now + delay, end: now + duration, animated: !plain, struggles };
    const fish = new DyingFish(stage, body, now, fade);
    // Leaves before `makeRoom`, so a fish that is gone at once neither pushes out another nor
    // counts as a death.
    if (duration === 0) return fish.dispose();
    stage.counts.overflow += dying.makeRoom();
    dying.add(fish);
    stage.counts.deaths += 1;
  }

  /** The fish is gone at once. */
  skip({ capture, fish }: Caught): void {
    this.stage.resource(() => fish?.visual?.dispose());
    fish?.node.destroy();
    this.poses.forget(capture.fishId);
  }

  tick(now: number): void {
    this.dying.tick(now);
    this.poses.tick(now);
  }

  clear(): void {
    this.dying.clear();
    this.labelIssues = [];
    this.poses.clear();
  }

  private count(death: FishDeath | undefined, species: string, type: number): void {
    const { counts } = this.stage;
    if (death?.exact) {
      counts.exactLabels += 1;
      return;
    }
    const label = death?.label ?? '';
    const sourceAbsent = SWIMMING_DEATH.test(species) && label === 'Swim';
    counts.missingLabels += 1;
    // Such a fish is in both counts, as `missingLabels` has already gone up.
    if (sourceAbsent) counts.sourceAbsentLabels += 1;
    this.labelIssues = [...this.labelIssues, { species, type, label, sourceAbsent }].slice(-ISSUES_KEPT);
  }
}

interface Fade {
  fadeStart: number;
  end: number;
  /** Its art plays the death. */
  animated: boolean;
  /** That is no more than its swimming. */
  readonly struggles: boolean;
}

/** How a fish without a death of its own writhes, at a share of its time. */
const throes = (share: number) => ({
  turn: Math.sin(share * 40) * 14 * (1 - share) ** 2,
  size: 1 + 0.18 * Math.sin(Math.min(1, share * 5) * Math.PI) - 0.25 * share ** 2,
});

class DyingFish implements Show {
  private readonly rest;

  constructor(
    private readonly stage: CatchStage,
    private readonly body: Body,
    private readonly start: number,
    private readonly fade: Fade,
  ) {
    const { alpha, rotation, scaleX, scaleY } = body.node;
    // `tick` sets alpha, size and turn from these values. Working from the node's current ones
    // would add up from frame to frame.
    this.rest = { alpha, rotation, scaleX, scaleY };
  }

  tick(now: number): boolean {
    const { fade, body, rest, start } = this;
    const { node } = body;
    // Runs before the alpha is set, because a failure in it moves `fadeStart` and `end`, which the
    // next lines read.
    if (fade.animated && now < fade.end) this.animate(now);
    // With a fade from 1000 to 1250, alpha is full until 1000 and half at 1125. The 1 avoids a
    // division by zero where the fade starts at the end.
    node.alpha = rest.alpha * clamped((fade.end - now) / Math.max(1, fade.end - fade.fadeStart));
    if (fade.struggles) {
      const { turn, size } = throes((now - start) / (fade.end - start));
      node.scale(rest.scaleX * size, rest.scaleY * size).rotation = rest.rotation + turn;
    }
    return now < fade.end;
  }

  dispose(): void {
    const { actor, node } = this.body;
    this.stage.resource(() => actor?.dispose());
    node.destroy();
  }

  private animate(now: number): void {
    const { stage, fade, body } = this;
    const isDrawn = stage.resource(() => {
      body.actor?.tickDeath(now - this.start);
      // Tells success from failure, for which `resource` answers undefined. A body without an
      // actor counts as drawn.
      return true;
    });
    if (isDrawn) return;
    fade.animated = false;
    fade.fadeStart = now;
    // Only ever shortens: a fish with 100 ms left keeps its end.
    fade.end = Math.min(fade.end, now + PLAIN_FADE_MS);
    stage.counts.fadeFallbacks += 1;
  }
}

/*
 * Plays the firecracker: a barrel whose clips drive everything that happens. Events in the clips
 * call for hops, coins, sounds and the critical bag, while the end of each clip leads to the next.
 * Each coin event pays one stage through the reward, and the last clip collects them. The art must
 * be loaded and the handlers bound before the first clip starts.
 */
import { mirror7011Point } from '../../../../v2/src/mirror7011/room';
import type { Mirror7011Point } from '../../../../v2/src/mirror7011/records';
import { fail, isInteger, requireValue } from '../../../../v2/src/primitives';
import { cc } from '../../page/engine/cc';
import type { Animation, ClipCalls, ClipEnded } from '../../page/engine/members';
import { besides } from '../../page/engine/places';
import { componentsIn } from '../../page/engine/tree';
import { mirror7011PlayAnimation } from '../art/pieces';
import { Mirror7011FirecrackerReward } from '../rewards/FeatureReward';
import { loadFeatureArt } from './feature-art';
import type { SpecialPlay } from './SpecialPlay';

/**
 * The names of the barrel's clips, which are also the states of its sequence.
 */
type Phase = 'Jump' | 'Jump4' | 'Out';

export interface FirecrackerCallbacks {
  /** The first hop is 1. */
  jump(step: number): void;
  coin(): void;
  sound(id: number): void;
  critical?(): void;
}

/** Seconds, where the package doesn't say it. */
const USUAL_JUMP = 1;

const HANDLERS = ['JumpEvent', 'CoinEvent', 'soundEvent', 'criticalEvent'] as const;

/** Follows the barrel's clips from hop to hop; a critical one has one more. Gives what ends it. */
export function bindMirror7011Firecracker(
  animations: readonly Animation[],
  isCritical: boolean,
  play: (clip: Phase) => void,
  end: () => void,
  callbacks: FirecrackerCallbacks,
): () => void {
  // An ordinary barrel goes Jump, Out, end; a critical one goes Jump, Jump4, Out, end. Undefined
  // means that it is over.
  let phase: Phase | undefined = 'Jump';
  let isLit = false;
  const handlers: ClipCalls = {
    JumpEvent: (step) => isInteger(step) && callbacks.jump(step),
    CoinEvent: () => callbacks.coin(),
    soundEvent: (id) => callbacks.sound(Number(id)),
    criticalEvent: () => {
      // The bag is lit once at most, and only during the additional hop, even if several
      // animations send the event.
      if (!isCritical || phase !== 'Jump4' || isLit) return;
      isLit = true;
      callbacks.critical?.();
    },
  };
  const finished: ClipEnded = (_, { name }) => {
    // Several animations may finish the same clip. The first moves the phase on, and the others no
    // longer match it.
    if (name !== phase) return;
    phase = phase === 'Out' ? undefined : phase === 'Jump' && isCritical ? 'Jump4' : 'Out';
    if (phase) play(phase);
    else end();
  };
  for (const animation of animations) {
    // The clips' events look for functions by name on the animation itself, so the handlers become
    // its own properties, and the unbinding deletes them again.
    Object.assign(animation, handlers);
    animation.on(cc.Animation.EventType.FINISHED, finished);
  }
  return () => {
    for (const animation of animations) {
      animation.off(cc.Animation.EventType.FINISHED, finished);
      for (const name of HANDLERS) Reflect.deleteProperty(animation, name);
    }
  };
}

/** The barrel hops across the sea, and pays a stage at each landing. */
export async function playFirecracker(play: SpecialPlay): Promise<void> {
  const { table } = play.host.parts.art;
  const art = await loadFeatureArt(play, 'Fire', table.firecrackerCoinStyles ?? [], table.firecrackerScoreStyle);
  // The special may have ended or failed while its art was loading.
  if (!play.isOpen) return;
  const reward = new Mirror7011FirecrackerReward(play, art);
  const barrel = play.node!;
  const { jumpPositions, fishOdds } = play.value.sourceResult;
  const { movePosi2, movePosi3, movePosi4, movePosi5, jumpSec = USUAL_JUMP } = table.symbol103Config ?? {};
  const usual = [movePosi5, movePosi2, movePosi3, movePosi4].flatMap((place): Mirror7011Point[] =>
    place ? [{ x: place[0], y: place[1], z: place[2] }] : [],
  );
  // The authority's landing places win over the configured ones. Entries that aren't points are
  // left out.
  const places =
    Array.isArray(jumpPositions) && jumpPositions.length > 0 ? jumpPositions.filter(mirror7011Point) : usual;
  // Counts the stages paid so far, and so is also the index of the next stage, its odds and its
  // place.
  let bursts = 0;
  const start = (clip: Phase) => {
    // A clip without length would never report its end, and the sequence would stand still;
    // failing lets the special fade away.
    if (mirror7011PlayAnimation(barrel, clip) <= 0) fail(`MIRROR7011_FIRECRACKER_CLIP:${clip}`);
  };
  const callbacks: FirecrackerCallbacks = {
    jump(step) {
      // Steps count from 1, so step 1 goes to places[0]. Without a place the barrel stays where it
      // is.
      const place = places[step - 1];
      if (place)
        cc.tween(barrel)
          .to(jumpSec, { position: besides(barrel, place) })
          .start();
    },
    coin: () =>
      play.guarded(() => {
        const stage = play.value.stages[bursts];
        // A coin event beyond the last stage pays nothing.
        if (!stage || play.shown.has(stage.index)) return;
        play.shown.add(stage.index);
        const odds = Array.isArray(fishOdds) ? Number(fishOdds[bursts]) || 0 : 0;
        reward.burst(bursts, odds, places[bursts] ?? barrel.worldPosition, stage.reward);
        bursts++;
      }),
    sound: play.sound,
    critical: () => play.guarded(() => reward.showBag(barrel.worldPosition)),
  };
  const end = () =>
    play.guarded(() => {
      // Every stage must have had its burst before the sum is collected; otherwise the play is
      // abandoned.
      requireValue(bursts === play.value.stages.length, 'MIRROR7011_FIRECRACKER_SOURCE_STAGES');
      reward.collect(barrel.worldPosition);
    });
  const next = (clip: Phase) => play.guarded(() => start(clip));
  const isCritical = play.value.criticalMultiplier > 1;
  play.act.cleanup(() => cc.Tween.stopAllByTarget(barrel));
  play.act.cleanup(bindMirror7011Firecracker(componentsIn(barrel, cc.Animation), isCritical, next, end, callbacks));
  // Started last, when the handlers hear its events. An error here rejects the promise, which the
  // view answers by abandoning the play.
  start('Jump');
}

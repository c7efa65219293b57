/*
 * Lets the game show a capture even when some of its fish are gone. A caller first registers the
 * event with its capture; when hitFish later gets that same event object, the capture is looked up
 * by it. For the length of that call the effects get a mediator that inherits from the game's own
 * and answers for missing fish with frozen carriers. Events registered without a capture, or not
 * at all, go straight to the game's method.
 */
import { requireValue } from '../../../../src/primitives';
import { RecentMap } from '../../../../src/projection/recent';
import type { Point } from '../../../../src/records/geometry';
import { withMember } from '../../../vosk-page/replace';
import type { EffectView, LogicDefinitions, Mediator } from '../../hosted/effects';
import type { FishId } from '../../hosted/fish';
import type { Capture } from '../../renderer/PelkoDriver';
import type { Hook } from './special-lifecycle';

export interface CaptureCarriers extends Hook {
  /** Whether the game may be told of the hit: no capture is shown twice. */
  register(event: object, capture: Capture | undefined): boolean;
}

/**
 * A key that newer ones have pushed out is accepted again.
 */
const MOST_CAPTURES = 4096;
const CONTRACT = 'PELKO_CAPTURE_NATIVE_CONTRACT';

/** What stands in for a fish that the game has lost, while it shows how the fish is caught. */
interface Carrier {
  readonly id: FishId;
  readonly fishType: number;
  readonly fishMeshState: 0;
  readonly isDead: true;
  readonly fishFlockUnit: { readonly position: Point; readonly isAway: true };
}

/** Shows every capture of the authority, also of fish that the game doesn't have any more. */
export function installPelkoCaptureCarriers(effects: EffectView, definitions: LogicDefinitions): CaptureCarriers {
  const hit = effects.hitFish;
  // Held weakly, so an entry lasts no longer than its event.
  const captures = new WeakMap<object, Capture>();
  const shown = new WeakSet<object>();
  const recent = new RecentMap<string, true>(MOST_CAPTURES);
  let isOver = false;
  if (typeof hit === 'function') {
    effects.hitFish = (event) => {
      // An event without a capture isn't put into shown, so it may play repeatedly.
      if (isOver || shown.has(event)) return undefined;
      const show = () => hit.call(effects, event);
      const capture = captures.get(event);
      if (!capture) return show();
      // Marked before showing, so a call that throws or comes back here doesn't play it twice.
      shown.add(event);
      if (capture.fish.length === 0) return show();
      // Made anew for each hit, from the mediator of that moment, so no loan reaches into the next
      // capture.
      const mediator = lendingMediator(effects._gameMediator, definitions, capture);
      return withMember(effects, '_gameMediator', mediator, show);
    };
  }
  return {
    register(event, capture) {
      if (isOver) return false;
      if (!capture) return true;
      if (recent.has(capture.key)) return false;
      // Checked before the key is recorded: a capture that fails here isn't counted as seen.
      requireValue(capture.fish.length === 0 || typeof hit === 'function', CONTRACT);
      recent.set(capture.key, true);
      captures.set(event, capture);
      return true;
    },
    dispose() {
      // The wrapper stays on effects and from now on swallows every hit.
      isOver = true;
      recent.clear();
    },
  };
}

/** The game's own mediator, but for fish that only the capture still knows. */
function lendingMediator(mediator: Mediator | undefined, definitions: LogicDefinitions, { fish }: Capture): Mediator {
  const fishView = definitions.GameViewMediatorUser?.FishView;
  const keys = definitions.GameViewMediatorUserDataKey;
  // All four keys are needed. With one missing, its call would go unrecognised and reach the game
  // with a fish it doesn't have.
  const areNamed =
    keys?.Fish_getFishById !== undefined &&
    keys.Fish_hitFishAniComplete !== undefined &&
    keys.Fish_removeSinglePathUnitByFishId !== undefined &&
    keys.Fish_removeFishById !== undefined;
  requireValue(typeof mediator?.getViewUserData === 'function' && fishView !== undefined && areNamed, CONTRACT);
  const carriers = new Map(fish.map((row) => [String(row.id), carrierOf(row)]));
  // Holds both the carrier and its id as text, because later calls may name the fish by either.
  const lent = new Set<unknown>();
  const ask: Mediator['getViewUserData'] = (user, key, ...parameters) => {
    const [subject] = parameters;
    const isLent = () => lent.has(subject) || lent.has(String(subject));
    if (user === fishView && key === keys.Fish_getFishById) {
      // The game's own fish comes first; a carrier is lent only where the game finds none.
      const own = mediator.getViewUserData(user, key, ...parameters);
      const carrier = own ? undefined : carriers.get(String(subject));
      if (!carrier) return own;
      lent.add(carrier).add(String(subject));
      return carrier;
    }
    // A lent fish has nothing in the game to finish or remove, so these calls end here.
    const isOfLent =
      key === keys.Fish_hitFishAniComplete ||
      key === keys.Fish_removeSinglePathUnitByFishId ||
      key === keys.Fish_removeFishById;
    if (user === fishView && isOfLent && isLent()) return undefined;
    return mediator.getViewUserData(user, key, ...parameters);
  };
  // Other members are inherited, and the game's mediator itself stays unchanged.
  return Object.create(mediator, { getViewUserData: { value: ask } }) as Mediator;
}

/**
 * The position is copied before freezing, so the capture's own point is neither shared nor frozen.
 */
const carrierOf = ({ id, fishType, position: { x, y } }: Capture['fish'][number]): Carrier =>
  Object.freeze({
    id,
    fishType,
    fishMeshState: 0,
    isDead: true,
    fishFlockUnit: Object.freeze({ position: Object.freeze({ x, y }), isAway: true }),
  });

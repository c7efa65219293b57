import { requireValue } from '../../../../src/primitives';
import { replaceMember } from '../../../vosk-page/replace';
import type { RedEnvelopeUI } from '../../hosted/red-envelope';
import type { WdEnvelopeDisplay } from './plan';

/** Runs a piece of work in which the hosted game may open envelopes. */
export type EnvelopeRunner = <Result>(work: () => Result) => Result;

interface EnvelopeContext {
  /** Counts the reservations. Envelopes of an earlier one are stale. */
  reservations: number;
  /** The plan of the envelopes that are being shown. */
  current?: WdEnvelopeDisplay;
}

const contexts = new WeakMap<RedEnvelopeUI, EnvelopeContext>();

function contextOf(ui: RedEnvelopeUI): EnvelopeContext {
  const known = contexts.get(ui) ?? { reservations: 0 };
  contexts.set(ui, known);
  return known;
}

/**
 * The game plays an effect for every envelope fish, and shows the envelopes when that is over. The plans are for these
 * effects, in their order. The game asks for the amounts through `currentWdEnvelopeDisplay`.
 */
export function reserveWdEnvelopeDisplays(
  ui: RedEnvelopeUI | undefined,
  plans: readonly WdEnvelopeDisplay[],
): EnvelopeRunner {
  if (plans.length === 0) return (work) => work();
  requireValue(typeof ui?.showEffect === 'function', 'VOSK_WD_ENVELOPE_EFFECT');
  const context = contextOf(ui);
  const reservation = ++context.reservations;
  const isShown = () => context.reservations === reservation && ui.isValid !== false && ui.node?.isValid !== false;

  function showing(plan: WdEnvelopeDisplay, done: () => void): () => void {
    let isOver = false;
    return () => {
      if (isOver || !isShown()) return;
      isOver = true;
      const outer = context.current;
      context.current = plan;
      try {
        done();
      } finally {
        if (context.current === plan) context.current = outer;
      }
    };
  }

  return (work) => {
    const { showEffect } = ui;
    let effects = 0;
    const restore = replaceMember(ui, 'showEffect', (effect, done, ...rest) => {
      const plan = plans[effects++];
      requireValue(plan && typeof done === 'function', 'VOSK_WD_ENVELOPE_EFFECT');
      return showEffect.call(ui, effect, showing(plan, done), ...rest);
    });
    try {
      return work();
    } finally {
      restore();
    }
  };
}

export const withWdEnvelopeDisplays = <Result>(
  ui: RedEnvelopeUI | undefined,
  plans: readonly WdEnvelopeDisplay[],
  work: () => Result,
): Result => reserveWdEnvelopeDisplays(ui, plans)(work);

export const currentWdEnvelopeDisplay = (ui: RedEnvelopeUI): WdEnvelopeDisplay | undefined => contexts.get(ui)?.current;

/** Envelopes that are still to come are no longer shown. */
export function invalidateWdEnvelopeDisplays(ui: RedEnvelopeUI | undefined): void {
  if (!ui) return;
  const context = contextOf(ui);
  context.reservations++;
  context.current = undefined;
}

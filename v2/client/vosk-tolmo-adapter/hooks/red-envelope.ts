/*
 * Connects the envelope game to the authority: each pick is queued by its position, and picks made
 * earlier are shown again. showEnvelopeGame chooses the amounts, checks them, prepares the labels,
 * calls the game and then resumes. In exact rooms the amounts may come from a planned display, and
 * each envelope's label is changed once, with its undo function kept for that interface until
 * onDestroy runs it.
 */
import { requireValue } from '../../../src/primitives';
import { finite } from '../../../src/vosk/bridge';
import type { ModuleHook } from '../../vosk-page/module-hook';
import type { Envelope, RedEnvelopeUI } from '../hosted/red-envelope';
import { installWdEnvelopeAmountLabel } from '../syncs/red-envelope/amount-label';
import { currentWdEnvelopeDisplay } from '../syncs/red-envelope/displays';
import type { HookedRoom } from './HookedRoom';

/** Game 38002: the player opens three of five envelopes. */
export function redEnvelopeHook(room: HookedRoom): ModuleHook {
  /** What takes the labels' changes away again. */
  const labels = new WeakMap<RedEnvelopeUI, Map<Envelope, () => void>>();

  function prepareLabels(ui: RedEnvelopeUI): void {
    const known = labels.get(ui) ?? new Map<Envelope, () => void>();
    labels.set(ui, known);
    for (const envelope of ui.redEnvelopeOne) {
      // The same interface can show several games; an envelope that is already known is not
      // changed a second time.
      if (!known.has(envelope)) known.set(envelope, installWdEnvelopeAmountLabel(envelope, room.registry));
    }
  }

  return {
    module: 'WDRedEnvelopeUI',
    has: '_onRedEnvelopeClick',
    members: {
      onDestroy: (own) =>
        function (this: RedEnvelopeUI) {
          // The label changes are undone while the interface still exists, before the game's own
          // clean-up.
          for (const dispose of labels.get(this)?.values() ?? []) dispose();
          labels.delete(this);
          return own.call(this);
        },
    },
    present: {
      _onRedEnvelopeClick: (own) =>
        function (this: RedEnvelopeUI, event: { readonly target: unknown }) {
          // With three amounts, picks count while openID is 0, 1 or 2. Later clicks go to the game
          // without being checked or told.
          if (this.openID < this.scoreArray.length) {
            const isClicked = (envelope: Envelope) => envelope === event.target || envelope.node === event.target;
            const index = this.redEnvelopeOne.findIndex(isClicked);
            // Throws before the game's method runs, so no envelope opens that the authority was
            // not told about.
            requireValue(index >= 0, 'VOSK_RED_ENVELOPE_CHOICE');
            room.controller?.queueAction('choose', 'RedEnvelope', index);
          }
          return own.call(this, event);
        },
      showEnvelopeGame: (own) =>
        function (this: RedEnvelopeUI, open: readonly number[], unopened: readonly number[]) {
          const { controller } = room;
          const game = controller?.currentFeature('RedEnvelope');
          // The envelope flies in first. While the page was hidden, the authority may have ended the game by then.
          if (controller && !game) return undefined;
          const plan = room.isExact ? currentWdEnvelopeDisplay(this) : undefined;
          // The plan's lists are copied, so whatever the game does to its arrays leaves the plan
          // unchanged.
          const amounts = plan ? { open: [...plan.open], unopened: [...plan.unopened] } : { open, unopened };
          // Comes before the labels and the game are touched, so wrong amounts leave the interface
          // as it was.
          requireAmounts(this, amounts);
          if (room.isExact) prepareLabels(this);
          const result = own.call(this, amounts.open, amounts.unopened);
          // Has to follow the game's method, since resume reads the amounts from scoreArray.
          // Without a controller nothing counts as selected.
          resume(this, game?.selected ?? []);
          return result;
        },
    },
  };
}

interface Amounts {
  readonly open: readonly number[];
  readonly unopened: readonly number[];
}

function requireAmounts({ redEnvelopeOne }: RedEnvelopeUI, { open, unopened }: Amounts): void {
  const areFive =
    Array.isArray(open) &&
    Array.isArray(unopened) &&
    open.length === 3 &&
    unopened.length === 2 &&
    redEnvelopeOne.length === 5;
  requireValue(areFive, 'VOSK_RED_ENVELOPE_SCORE_CONTRACT');
  for (const amount of [...open, ...unopened]) finite(amount);
}

/** Shows the envelopes that the player opened before he came back. */
function resume(ui: RedEnvelopeUI, selected: readonly number[]): void {
  if (selected.length === 0) return;
  // The n-th pick shows the n-th amount. With picks 4 and 2 and amounts 5, 3 and 1, envelope 4
  // shows 5 and envelope 2 shows 3. Envelopes are shown directly rather than through the click
  // handler, so these picks are not queued again.
  selected.forEach((choice, index) => ui.redEnvelopeOne[choice]?.show?.(ui.scoreArray[index]));
  ui.openID = selected.length;
  // Two picks of three leave openID at 2: the clock goes on and the player can still choose.
  if (ui.openID < ui.scoreArray.length) return;
  ui.clock.active = false;
  ui.cancelAutoTimer();
  ui.topMask.active = true;
  // With every pick made, no click will follow to end the game, so the remaining envelopes are
  // revealed from here after a second.
  ui.scheduleOnce(() => ui.showUnOpenRedEnvelope(), 1);
}

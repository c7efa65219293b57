/*
 * Turns a capture event into a bonus game. openSpecial gathers the context from the fish in
 * memory, the shooter and the first hit, then takes one of two routes. A special told by the
 * authority is projected and goes through registerSpecial; without one, localKind picks a kind and
 * the client's own game is added to `memory.specials`. The fish must still be in memory when this
 * runs, as its symbol and generation are read there.
 */
import type { Mirror7011SpecialKind } from '../../../../src/mirror7011/specials/kinds';
import { makeMirror7011Special, SPECIAL_CHOICE_MS } from '../../../../src/mirror7011/specials/make-special';
import {
  projectMirror7011SourceSpecial,
  type SourceSpecialContext,
} from '../../../../src/mirror7011/specials/source-special';
import type { Mirror7011Hit, Mirror7011Special } from '../../../../src/mirror7011/records';
import { BOSS, CRATE } from '../../../../src/mirror7011/specials/symbols';
import { isInteger, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import { sourceCredits } from '../../../../src/numeric/money';
import type { ServerMs } from '../../../../src/records/authority';
import { shotKey } from '../../../../src/projection/shot-key';
import { nextSerial, type M7011Memory } from '../memory';
import { playerOf, type M7011RoomEvent, type M7011RoomState } from '../room-state';
import { registerSpecial } from './native-specials';

/** Opens the bonus game of a capture: the authority's own, or one that the client makes of what was paid. */
export function openSpecial(
  memory: M7011Memory,
  state: M7011RoomState,
  event: M7011RoomEvent,
  at: ServerMs,
  [first]: readonly Mirror7011Hit[],
): Mirror7011Special | undefined {
  const { sourceSpecial: source, fishId = '', sessionId } = event;
  const root = memory.fish.get(fishId);
  const owner = playerOf(state, sessionId);
  // An event with a source special goes on even if it isn't marked as captured. A missing hit,
  // fish or shooter ends quietly, with no game opened.
  if (!first || !root || !owner || (!event.captured && source == null)) return undefined;
  const kind = source == null ? localKind(event, root.symbol) : (source as Fields).kind;
  if (!kind) return undefined;

  const total = BigInt(sourceCredits(event.reward));
  const id = `reveal_${nextSerial(memory)}`;
  const context: SourceSpecialContext = {
    roomId: state.roomId,
    epoch: state.epoch,
    seat: owner.seat,
    fishId,
    generation: root.generation,
    symbolId: root.symbol,
    at,
    power: powerOf(memory, event, root.symbol),
    position: first.position,
    appliedReward: event.reward!,
  };
  if (source != null) {
    const special = projectMirror7011SourceSpecial(source, context);
    registerSpecial(memory, owner.sessionId, special);
    return special;
  }
  const opening = { ...context, id, total, kind: kind as Mirror7011SpecialKind, critical: 1 };
  const special = makeMirror7011Special(opening, { choiceTimeoutMs: SPECIAL_CHOICE_MS });
  // The grant is certain to be there: on this route the kind comes from localKind, which answers
  // 'free-grant' only when the event has one.
  if (kind === 'free-grant') special.sourceResult.grantedCount = event.grant!.remaining;
  memory.specials.add(owner.sessionId, special);
  return special;
}

/** Without the authority's word only the boss and the free shots have a bonus game. */
function localKind({ grant }: M7011RoomEvent, symbol: number): Mirror7011SpecialKind | undefined {
  if (symbol === BOSS) return 'gold-draw';
  // A crate without a grant opens nothing.
  return symbol === CRATE && grant ? 'free-grant' : undefined;
}

function powerOf({ shotPowers, loadouts, selected }: M7011Memory, event: M7011RoomEvent, symbol: number): number {
  const { sessionId, shotSeq, sourceSpecial } = event;
  const recorded = shotPowers.get(shotKey(sessionId, shotSeq));
  // The boss's cash is shown in stakes of this very shot, so a guess won't do.
  if (symbol === BOSS && isRecord(sourceSpecial) && isPlainCritical(sourceSpecial)) {
    // Here the event's own power comes first, and neither the loadout nor the selected powers may
    // stand in for it.
    const power = event.power ?? recorded;
    requireValue(isInteger(power, 1), 'KEEL_7011_OMBREL_AWARD_BASIS');
    return power;
  }
  // From the closest to the loosest: the stake noted for this shot, the one noted for the session,
  // the first selected power. A shot noted at 10 still counts as 10 when the session's loadout
  // says 50.
  return recorded ?? loadouts.get(sessionId!) ?? selected.powers[0]!;
}

/**
 * Strictly the number 1: a missing multiplier or the text '1' isn't plain, and powerOf then uses
 * its fallbacks.
 */
const isPlainCritical = ({ kind, criticalMultiplier }: Fields) => kind === 'critical' && criticalMultiplier === 1;

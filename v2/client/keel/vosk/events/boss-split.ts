/*
 * Replaces the root hit of an impact with one that carries the boss's capture amount and its
 * welfare share as separate fields. The split comes from the authority where the event or the
 * paying part has one, and otherwise it is built from the part's amounts. Without either, the
 * impact stays as it was. A split is projected only after the hit, the event and the shot agree on
 * fish, symbol and seat.
 */
import { coins, sourceCredits } from '../../../../src/numeric/money';
import { requireValue, type Fields } from '../../../../src/primitives';
import { projectKeelVoskBossDisplay } from '../../../../src/vosk/boss/boss-display';
import type { Envelopes } from '../envelopes';
import { costUnits } from '../memory';
import type { VoskRoomState } from '../room-state';
import { amendRoot, type Impact, type ImpactPart } from './impact';

/** A boss of 38002 shows its catch and its welfare share apart. */
export function splitBossReward({ memory, room }: Envelopes, impact: Impact): void {
  const { event, shot } = impact;
  const [root] = impact.parts;
  const hit = impact.hits[0]!;
  const { sourceSymbolId } = hit.fish.vosk;
  const split = splitOf(impact, root!, sourceSymbolId, room);
  if (split === undefined) return;
  requireValue(hit.fishId === event.fishId, 'KEEL_VOSK_BOSS_DISPLAY_ROOT');
  // A symbol id that the event leaves out counts as a match; only one that is told and differs
  // fails the check.
  const isSame = [event.symbolId, event.vosk?.sourceSymbolId].every((id) => id === undefined || id === sourceSymbolId);
  requireValue(event.seat === shot.seat && isSame, 'KEEL_VOSK_BOSS_DISPLAY_IDENTITY');
  const display = projectKeelVoskBossDisplay({
    sourceId: memory.sourceId,
    sourceSymbolId,
    captured: event.captured === true,
    free: shot.free,
    rootUnits: root!.reward ?? event.reward ?? '0',
    costUnits: String(costUnits(memory, shot.weaponLevel)),
    ownerSessionId: room.players.find(({ seat }) => seat === shot.seat)?.sessionId,
    eventSessionId: event.sessionId,
    fishId: hit.fishId,
    split,
  });
  const { source, welfareReward, contract } = display;
  amendRoot(impact, {
    reward: coins(display.captureUnits),
    rate: display.rate,
    ...(contract && { displaySplit: contract }),
    ...(source && { source: { ...hit.source, ...source } }),
    ...(welfareReward !== undefined && { welfareReward }),
  });
}

/** The authority's own split, or the one that older records tell by their amounts. */
function splitOf({ event }: Impact, part: ImpactPart, sourceSymbolId: number, room: VoskRoomState): unknown {
  const given = event.vosk?.displaySplit ?? part.vosk?.displaySplit ?? part.displaySplit;
  // A given split wins even when the part has welfare units. A null one counts as absent, so the
  // caller has just undefined to test for.
  if (given != null || part.welfareUnits === undefined) return given ?? undefined;
  const total = sourceCredits(part.totalUnits ?? part.reward);
  const welfare = sourceCredits(part.welfareUnits);
  requireValue(welfare <= total, 'KEEL_VOSK_BOSS_DISPLAY_TOTAL');
  // With a total of 500 and a welfare share of 120, baseUnits becomes "380", unless the part tells
  // captureUnits itself.
  const split: Fields = {
    schema: 1,
    ruleVersion: event.vosk?.ruleVersion ?? room.rulesVersion ?? 'legacy-native-wd-welfare-units-v1',
    sourceSymbolId,
    baseUnits: part.captureUnits ?? String(total - welfare),
    welfareUnits: String(welfare),
    totalUnits: String(total),
  };
  return part.bps === undefined ? split : { ...split, bps: part.bps };
}

/*
 * Records a reveal for a capture whose bonus is paid already and has no budget of its own, and
 * marks the impact's first hit with it. It changes the impact in place, so it has to run before
 * the shot's teller reads hits and reward back. Lightning takes more: the reveal also gets what
 * the ball's flight needs, and the impact shrinks to its first hit.
 */
import { sourceCredits } from '../../../../src/numeric/money';
import { isRecord, requireValue, type Fields } from '../../../../src/primitives';
import { isBudgeted } from '../budgets/kinds';
import type { Envelopes } from '../envelopes';
import type { VoskLightningInput } from '../reveals/lightning';
import type { VoskRevealAuthorityPlan } from '../reveals/plan';
import { costUnits, type VoskMemory } from '../memory';
import { isStageGrant, type VoskEvent } from '../room-state';
import { amendRoot, type Impact } from './impact';

/** A feature whose whole amount came with the capture is played for show. */
export function revealFeature({ memory, rows }: Envelopes, impact: Impact): void {
  const { event, shot, parts, hits } = impact;
  const { sourceFeature: kind, grant, captured, seat = 0, at, reward: total = '0' } = event;
  const isReveal = captured && kind !== undefined && !isBudgeted(kind) && memory.sourceId !== 38003;
  // The first part's amount goes before the event's total: with two parts of 50000 the reveal is
  // worth 50000, and lightning gets the total besides.
  const reward = parts[0]!.reward ?? total;
  if (!isReveal || (grant && isStageGrant(grant)) || sourceCredits(reward) === 0) return;
  const isLightning = kind === 'Lightning';
  const hit = hits[0]!;
  const plan = planOf(event, hit.fish.vosk.sourceSymbolId);
  const { source, feature } = memory.reveals.create({
    kind,
    session: shot.sessionId,
    seat,
    weapon: shot.weaponLevel,
    reward: String(sourceCredits(reward)),
    costUnits: String(costUnits(memory, shot.weaponLevel)),
    at,
    isWatched: event.sessionId !== memory.gateway.scope?.sessionId,
    hits: isLightning ? hits : [hit],
    ...(isLightning && { lightning: lightningOf(memory, impact, seat, total) }),
    ...(plan && { authorityPlan: plan }),
  });
  rows.playersChanged();
  // Where both name a source field, the reveal's value replaces the hit's.
  const root = amendRoot(impact, { feature, source: { ...hit.source, ...source } });
  if (!isLightning) return;
  // The others fall to the ball that the player throws.
  impact.hits = [root];
  // Of two hits worth 5 each, the impact now pays 5 and not 10.
  impact.reward = hit.reward;
}

function planOf({ vosk }: VoskEvent, rootSymbol: number): VoskRevealAuthorityPlan | undefined {
  if (!isRecord(vosk?.featurePlan)) return undefined;
  const { schema, ruleVersion, sourceSymbolId, featurePlan } = vosk;
  // Throws before the reveal is created, so a plan for another symbol leaves none behind.
  requireValue(sourceSymbolId === rootSymbol, 'KEEL_VOSK_FEATURE_SOURCE_IDENTITY');
  return { schema, ruleVersion, sourceSymbolId, ...(featurePlan as Fields) } as VoskRevealAuthorityPlan;
}

function lightningOf({ settings }: VoskMemory, { shot }: Impact, seat: number, totalUnits: string): VoskLightningInput {
  const weapon = settings.weapons.find(({ level }) => level === shot.weaponLevel);
  return {
    cannonPosition: settings.cannonPositions[seat]!,
    rotation: shot.rotation,
    speed: weapon?.speed as number,
    totalUnits,
  };
}

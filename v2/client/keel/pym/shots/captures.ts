/*
 * Makes the capture record of one fish from a hit: where it died, what it paid and how the win is
 * shown. The captured part comes with its fish and multiple already resolved, and the payout is
 * put together from the noted wager, a possible free weapon and the showing. A showing that the
 * event brings, as presentation, view or award, goes first and counts for the root fish alone.
 * Without one the client makes its own reveal or split result, which also writes to memory, so a
 * capture should be built once per event.
 */
import { isTorvaneScreenFish } from '../../../../src/combat/TorvaneScreenGeometry';
import { creditUnits, sourceCredits } from '../../../../src/numeric/money';
import { requireValue } from '../../../../src/primitives';
import { bonusOf } from '../../../../src/pym/bonus/bonus-fish';
import { projectKeelPymAward } from '../../../../src/pym/capture/award';
import { isLantern, makeSourceSpecialPresentation } from '../../../../src/pym/capture/special-split';
import type { Point } from '../../../../src/records/geometry';
import type { PymViewState } from '../../../../src/records/pym-bonus';
import type { PymCapture, PymDeathMotion, PymPayout } from '../../../../src/records/pym-capture';
import { shotKey } from '../../../../src/projection/shot-key';
import { fishRecord } from '../fish';
import type { CapturedPart, PymHit } from './hit';
import { magazineGrant } from './magazine-grant';
import { openReveal } from '../bonus/reveals';

/**
 * The id rests on epoch, event number and fish alone, so asking again for the same capture gives
 * the same id. The chain code relies on that when it marks the fish that went with a root. The
 * shot's number stands in where the event has none, as with epoch 2, shot 5 and fish_9:
 * keel_source_2_5_fish_9.
 */
export const specialEventId = ({ state, event }: PymHit, fishId: string): string =>
  `keel_source_${state.epoch}_${event.eventSeq ?? event.shotSeq}_${fishId}`;

export function captureOf(hit: PymHit, captured: CapturedPart): PymCapture {
  const { event, shot } = hit;
  const { part, fish } = captured;
  const reward = sourceCredits(part.reward);
  // The nearest source wins: the part's own position, then the event's, then the fish's row, and
  // last the place in the launch event. At least one of them must be there, or the destructuring
  // throws.
  const { x, y } = (part.position ?? event.position ?? fish.row.position ?? shot.position)!;
  const deathMotion = deathMotionOf(hit, captured, { x, y });
  return {
    fishId: part.fishId,
    species: fish.species,
    generation: fish.generation,
    x,
    y,
    reward,
    payout: payoutOf(hit, captured, reward),
    cause: event.mechanic === 'chain' ? 'lightning' : event.mechanic === 'scope' ? 'bomb' : 'shot',
    projectileId: (event.projectileId ?? shot.projectileId)!,
    ...(deathMotion && { deathMotion }),
    ...(event.survives && { survives: true }),
  };
}

/**
 * The amount appears twice in a payout's making: `reward` is a number for the showing, while
 * `rewardUnits` keeps the authority's own string.
 */
function payoutOf(hit: PymHit, captured: CapturedPart, reward: number): PymPayout {
  const { memory, event, shot } = hit;
  const { part, fish, multiple } = captured;
  // The wager is noted when the reply to the shot arrives. If none is held under this session and
  // shot number, the cost is left out of the payout and not replaced by a zero.
  const costUnits = memory.wagers.get(shotKey(event.sessionId, event.shotSeq))?.costUnits;
  const grant = magazineGrant(hit, captured);
  return {
    multiple,
    mechanism: fish.row.kind,
    wager: {
      baseBetUnits: creditUnits(shot.power),
      ...(costUnits !== undefined && { costUnits }),
      rewardUnits: part.reward,
      selectedMultiple: multiple,
      amountScale: 10000,
      authority: 'keel',
    },
    ...showingOf(hit, captured, reward),
    ...(grant && { magazineGrant: grant }),
  };
}

type Showing = Omit<PymPayout, 'multiple' | 'mechanism' | 'wager' | 'magazineGrant'>;

/** What a capture is shown with: the authority's own presentation, view or award, or else what the client makes of it. */
function showingOf(hit: PymHit, captured: CapturedPart, reward: number): Showing {
  const { event, presentation } = hit;
  const { root } = captured;
  // A fish that merely went along never takes the event's showing, since presentation, view and
  // award all belong to the root.
  const native = root && presentation ? nativeShowing(hit, captured) : undefined;
  const interactive = root && event.pymViewState != null;
  const award = root && event.pymAward != null ? awardShowing(hit, captured, reward, interactive) : undefined;
  const view = interactive ? viewShowing(hit, captured, reward) : undefined;
  // An award alone can't show a game that the player steps through himself.
  const needsView = bonusOf(hit.memory.sourceId, captured.fish.symbol) !== undefined;
  requireValue(!award || interactive || !needsView, 'KEEL_PYM_VIEW_REQUIRED');
  // Later spreads win, so an award's fields replace those of a view, and a view's replace the
  // native ones. An ended view gives an empty object, which still counts as a showing and keeps
  // the client from making its own.
  if (native || award || view) return { ...native, ...view, ...award };
  return ownShowing(hit, captured, reward);
}

function nativeShowing({ presentation }: PymHit, { fish }: CapturedPart): Showing {
  const { symbolId, fishId, generation } = presentation!.feature;
  // The symbol must match in every case, while fish id and generation are compared just when the
  // presentation names them. A mismatch stops the capture with an error before anything of it is
  // shown.
  requireValue(
    symbolId === fish.symbol &&
      (fishId === undefined || fishId === fish.row.id) &&
      (generation === undefined || generation === fish.generation),
    'KEEL_PYM_FEATURE_BINDING',
  );
  return { pymPresentation: presentation };
}

function awardShowing(hit: PymHit, { fish, multiple }: CapturedPart, reward: number, interactive: boolean): Showing {
  const { memory, event, player, shot } = hit;
  return projectKeelPymAward({
    award: event.pymAward,
    sourceId: memory.sourceId,
    fish: fish.row,
    reward,
    multiple,
    power: shot.power!,
    weaponType: shot.nativeWeaponType ?? 0,
    ownerId: player.userId,
    shotSeq: event.shotSeq!,
    eventId: specialEventId(hit, fish.row.id),
    interactive,
  });
}

function viewShowing(hit: PymHit, { fish, multiple }: CapturedPart, reward: number): Showing {
  const { memory, state, event, player } = hit;
  const { pymAward: award, pymViewState: view } = event;
  requireValue(fish.row.symbolId === fish.symbol, 'KEEL_PYM_VIEW_BINDING');
  // With an award the view is checked against the base multiple, before any critical. An award of
  // base 10 and critical 3 belongs to a capture of 30, yet its view is held to 10. Without an
  // award the capture's own multiple is used.
  const { baseMultiple } = (award ?? { baseMultiple: multiple }) as { baseMultiple: number };
  memory.views.accept(view, memory.sourceId, state, {
    sessionId: player.sessionId,
    symbolId: fish.symbol,
    fishId: fish.row.id,
    reward,
    multiple: baseMultiple,
  });
  // The view is read back from memory by its id, so the payout carries what memory holds after
  // accepting it and not the event's raw value.
  return showView(memory.views.get((view as PymViewState).id));
}

/** A view that has already ended is no longer held; its capture is then shown plainly. */
function showView(view: PymViewState | undefined): Showing {
  if (!view) return {};
  return view.packId === undefined ? { wheel: view } : { sourceBonus: view };
}

function ownShowing(hit: PymHit, { fish, multiple }: CapturedPart, reward: number): Showing {
  const { memory, event, player, shot } = hit;
  const { at, eventSeq, shotSeq } = event;
  const { power, nativeWeaponType: weaponType = 0 } = shot;
  const { sourceId } = memory;
  // Opening a reveal and making a split are independent of each other, so a fish may get both,
  // either or neither. What is missing is left out of the payout as a key.
  const sourceBonus = openReveal(memory, { fish, owner: player, reward, multiple, at, eventSeq, power, weaponType });
  const lantern = isLantern(sourceId, fish.symbol);
  const split = makeSourceSpecialPresentation(
    {
      sourceId,
      symbolId: fish.symbol,
      sessionId: player.userId,
      seq: shotSeq!,
      fishId: fish.row.id,
      totalReward: reward,
      ...(lantern && { lantern: { upgrade: false, weights: [1, 1], stakeUnit: power! } }),
    },
    specialEventId(hit, fish.row.id),
  );
  return { ...(sourceBonus && { sourceBonus }), ...(split && { sourceSpecialResult: split }) };
}

/** A full-screen dragon dies where its flight is. */
function deathMotionOf({ memory, event }: PymHit, { fish }: CapturedPart, position: Point): PymDeathMotion | undefined {
  if (!isTorvaneScreenFish(fish.species)) return undefined;
  // The record is taken for the time of the event, and the position is the one already chosen for
  // the capture, so motion and capture agree on the place.
  const record = fishRecord(memory.sourceId, fish, event.at);
  const { species, pathKey, bornAt, expiresAt, visualScale, dragonFrost, next } = record;
  return { species, pathKey, bornAt, expiresAt, visualScale, ...(dragonFrost && { dragonFrost }), position, next };
}

/*
 * Rebuilds a bonus game from the state that the event carries, unless that state is closed or
 * display-only. The seat, weapon level, rate and remaining shots are gathered into one record,
 * which is checked against the contract and then shown either as an item or as a bonus game. What
 * goes through tellSource gets the same handling as a live message; the last case calls the game's
 * hit handler directly.
 */
import { bombPresentation, displayBalance, freeBulletDisplayId, integer } from '../../../../src/vosk/bridge';
import type { VoskFeaturePresentation } from '../../../../src/vosk/records';
import { isDisplayOnly, isOpen } from '../../authority/features/FeatureLifecycle';
import { restoreNativeFreeTimer } from '../../hosted/free-timer';
import { validateQvBnBonusContract } from '../impacts/capture-contracts';
import type { HostedRoom } from '../room/HostedRoom';
import type { ResumeEvent } from '../TolmoRenderer';
import type { BonusContext } from './BonusContext';
import { takeSeat } from './take-seat';
import { tellSource } from './tell-source';

interface OpenBonus extends ResumeEvent {
  readonly weaponLevel: number;
  /** The game's own record of it. */
  readonly details: Partial<VoskFeaturePresentation>;
}

/** Puts a bonus game that was open when the player came back on the screen, as far as it had come. */
export function resumeFeature(context: BonusContext, event: ResumeEvent): void {
  const { room } = context;
  const { state } = event;
  if (!isOpen(state) || isDisplayOnly(state)) return;
  const bonus = openBonus(room, event);
  const { details } = bonus;
  validateQvBnBonusContract(room.game, { b: state.bonusCode, r: details.r, d: details });
  if (room.game === 38002 || state.kind === 'FreeBullets') resumeItem(context, bonus);
  else resumeGame(context, bonus);
}

function openBonus(room: HostedRoom, event: ResumeEvent): OpenBonus {
  const { state, presentation } = event;
  const seat = integer(event.seat, 0, 3);
  const member = room.init.members.find((row) => row.seat === seat);
  const weaponLevel = event.weaponLevel ?? member?.weaponLevel ?? NaN;
  // Both amounts become whole numbers before the division: 0.3 over 0.1 is 3000 / 1000 = 3, while
  // 0.3 / 0.1 gives 2.9999999999999996.
  const r = rateOf(displayBalance(state.rewardBudget), room.costOf(weaponLevel, 'VOSK_RESUME_WEAPON'));
  // The later fields win over those of the cloned presentation, and the clone keeps the event's
  // own object unchanged.
  const details = { ...structuredClone(presentation), weapon: weaponLevel, count: state.remainingShots, r };
  return { ...event, weaponLevel, details };
}

/** A secret's winning choice has to match to the last digit, which a quotient of fractions wouldn't. */
const rateOf = (reward: number, cost: number) => Math.round(reward * 10_000) / Math.round(cost * 10_000);

function resumeItem(context: BonusContext, bonus: OpenBonus): void {
  const { init, main, now } = context.room;
  const { seat, state, details, freeRemainingMs } = bonus;
  const isFree = state.kind === 'FreeBullets';
  const id = isFree ? freeBulletDisplayId(init, { ...bonus }) : state.eventId;
  tellSource(context, 75, { s: seat, b: state.bonusCode, id, d: details });
  // Has to come after message 75: for a free-bullet code, useItem cancels the seat's active
  // countdown, which would also end one restored earlier.
  if (isFree && freeRemainingMs !== undefined) restoreNativeFreeTimer(main, seat, freeRemainingMs, now());
}

function resumeGame(context: BonusContext, bonus: OpenBonus): void {
  const { room } = context;
  const { seat, state, details, weaponLevel, rotation = 90, __voskLaser } = bonus;
  const { phase, kind, eventId, roundsLeft, bonusCode: code } = state;
  takeSeat(room, seat, code);
  if (phase === 'aimed') {
    const shot = { id: `special-${seat}-${eventId}`, w: weaponLevel, r: rotation, l: 0 };
    tellSource(context, 71, { s: seat, b: code, ...shot, __voskLaser });
  } else if (kind === 'Bomb' && phase === 'bombing') {
    const { p, e } = bombPresentation(details);
    // A negative start keeps the last entries: with three rounds in p and 2 left, slice(-2) gives
    // the second and third. Zero must not get here, as slice(-0) returns the whole list.
    const left = -integer(roundsLeft, 1, 3);
    tellSource(context, 71, { s: seat, b: code, p: p.slice(left), e: e.slice(left) });
  } else {
    const own = room.isOwn(seat);
    const position = room.init.settings.cannonPositions?.[seat] ?? { x: 0, y: 0 };
    const shooter = { seat, isCustom: own, position, bonusGameType: code };
    room.main.onHitBonusGame(weaponLevel, { b: code, r: details.r, d: details }, shooter, own);
  }
}

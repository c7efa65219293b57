/*
 * Carries out a player's request to empty a treasure bowl and checks the answer before keeping it.
 * collectBowl compares the returned special with the claim that the room's source states left in
 * memory, and only then registers the game and stores the reply. A check that fails leaves both
 * stores as they were. First answers and replayed ones are held to different sums.
 */
import type { Mirror7011Special } from '../../../../src/mirror7011/records';
import { mirror7011JackpotAward, sameMirror7011JackpotAward } from '../../../../src/mirror7011/specials/jackpot';
import type {
  Mirror7011SpecialCommand,
  Mirror7011SpecialReply,
} from '../../../../src/mirror7011/specials/Mirror7011SpecialSessions';
import { BOWL_GAMES, type BowlGame } from '../../../../src/mirror7011/specials/symbols';
import { validateMirror7011Special } from '../../../../src/mirror7011/specials/validate-special';
import { MIRROR7011_OWNED_RULES, type Mirror7011SourceState } from '../../../../src/mirror7011/source-state';
import { isInteger, requireValue } from '../../../../src/primitives';
import type { RoomScope } from '../../../../src/records/authority';
import type { AuthorityReply } from '../../../../src/records/room-packet';
import type { ProjectionGateway } from '../../gateway/projection-port';
import type { M7011Memory } from '../memory';
import { playerOf } from '../room-state';
import type { NativeClaim } from '../room/source-states';
import { registerSpecial } from '../specials/native-specials';
import { askAuthority, earlierReply, keepReply, requireNoMoney } from './replies';

/** Empties a treasure bowl. The authority pays exactly what the bowl held, and a jackpot if one was won. */
export async function collectBowl(
  memory: M7011Memory,
  gateway: ProjectionGateway,
  scope: RoomScope,
  command: Mirror7011SpecialCommand,
  { state: claim }: NativeClaim,
): Promise<Mirror7011SpecialReply> {
  const { specialId, expectedRevision, choice } = command;
  const owner = scope.sessionId;
  const seat = gateway.room && playerOf(gateway.room, owner)?.seat;
  // `choice` is an index into BOWL_GAMES. One outside the list gives undefined, which `isOwn`
  // refuses before anything is sent.
  const bowl = BOWL_GAMES[choice];
  const isOwn = claim.ownerSeat === seat && bowl && isInteger(expectedRevision);
  requireValue(isOwn && (claim.claimRoute === 'dual' || claim.claimRoute === bowl.route), 'KEEL_7011_BOWL_OWNER');
  // An earlier reply doesn't spare the request. It serves to compare the payment and to mark the
  // result as replayed; an operation id reused for another command fails here, before the
  // authority is asked.
  const earlier = earlierReply(memory, owner, command);

  const kind = 'm7011-bowl-collect';
  const rejected = 'KEEL_7011_BOWL_REJECTED';
  const reply = await askAuthority(gateway, scope, kind, MIRROR7011_OWNED_RULES, command, rejected);
  requireValue(reply.sessionId === owner && reply.claimId === specialId, 'KEEL_7011_BOWL_OWNER');
  // Reward and pool fields aren't in this list because a collection may pay; paysTotal and
  // checkPool look after them.
  requireNoMoney(reply, ['refundCost', 'consumedCost']);
  const state = validateMirror7011Special(reply.state, scope.roomId, scope.epoch);
  checkPool(reply, state);
  // A bowl of 300 with a jackpot of 50 must come back with a total of 350. A replayed reply isn't
  // held to the claim's sum, but it must still match the payment of an earlier reply where one is
  // kept.
  const opens =
    state.ownerSeat === seat &&
    isBowlGame(state, bowl, claim) &&
    (reply.replayed === true || BigInt(state.totalReward) === lockedUnits(claim, bowl) + jackpotUnits(state)) &&
    (!earlier || samePayment(earlier.state, state));
  requireValue(opens, 'KEEL_7011_BOWL_STATE');
  requireValue(paysTotal(reply, state), 'KEEL_7011_BOWL_REWARD');
  registerSpecial(memory, owner, state);
  const replayed = reply.replayed === true || earlier !== undefined;
  return keepReply(memory, owner, command, { state, replayed });
}

const jackpotUnits = (state: Mirror7011Special) => BigInt(mirror7011JackpotAward(state)?.units ?? 0);

/**
 * For a dual claim of 120 and 80, sourceStatesOf fills in an absent `ownedBowlUnits` with 200, so
 * either bowl is due 200. Where that field is missing, the budget of the chosen bowl's route
 * counts.
 */
const lockedUnits = (claim: Mirror7011SourceState, { route }: BowlGame) =>
  BigInt(claim.ownedBowlUnits ?? claim[`${route}BudgetUnits`]);

const isBowlGame = (state: Mirror7011Special, bowl: BowlGame, { claimRoute }: Mirror7011SourceState) =>
  state.symbolId === bowl.symbolId &&
  state.kind === (claimRoute === 'dual' ? bowl.dualKind : bowl.kind) &&
  state.sourceResult.ruleVersion === MIRROR7011_OWNED_RULES &&
  state.sourceResult.provenance === 'derived';

const samePayment = (a: Mirror7011Special, b: Mirror7011Special) =>
  a.totalReward === b.totalReward && sameMirror7011JackpotAward(a, b);

/** A repeated answer takes nothing from the jackpots a second time. */
function checkPool({ replayed, poolAwarded = '0' }: AuthorityReply, state: Mirror7011Special): void {
  // With a jackpot of 50 the first answer must say '50' and a repeated one '0'. Amounts are
  // compared as text, and a missing one counts as '0'.
  const due = replayed === true ? '0' : String(jackpotUnits(state));
  requireValue(poolAwarded === due, 'KEEL_7011_SOURCE_SPECIAL_FINANCIAL');
}

function paysTotal({ replayed, reward, rewardUnits }: AuthorityReply, state: Mirror7011Special): boolean {
  const told = [reward, rewardUnits].filter((amount) => amount !== undefined);
  if (replayed === true) return told.every((amount) => amount === '0');
  const hasJackpot = mirror7011JackpotAward(state) !== undefined;
  // A first answer may leave out both amounts, unless a jackpot was won: then at least one must be
  // told. Whatever is told has to equal the special's total.
  return told.every((amount) => amount === state.totalReward) && (told.length > 0 || !hasJackpot);
}

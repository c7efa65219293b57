/*
 * Moves a bonus game of the authority on by one command, and accepts the answer only if it
 * continues the same game. stepNative fixes the present state before it asks, checks the reply
 * against it, then registers the new state and keeps the reply under its operation id. keepsAward
 * draws the line between what a step may change and what must stay.
 */
import type { Mirror7011Special, Mirror7011Stage } from '../../../../src/mirror7011/records';
import { sameMirror7011JackpotAward } from '../../../../src/mirror7011/specials/jackpot';
import { isLongDraw } from '../../../../src/mirror7011/specials/kinds';
import type {
  Mirror7011SpecialCommand,
  Mirror7011SpecialReply,
} from '../../../../src/mirror7011/specials/Mirror7011SpecialSessions';
import { validateMirror7011Special } from '../../../../src/mirror7011/specials/validate-special';
import { MIRROR7011_OWNED_RULES } from '../../../../src/mirror7011/source-state';
import { fail, requireValue } from '../../../../src/primitives';
import type { RoomScope } from '../../../../src/records/authority';
import type { ProjectionGateway } from '../../gateway/projection-port';
import type { M7011Memory } from '../memory';
import { playerOf } from '../room-state';
import type { M7011RuleVersion } from '../rules';
import { registerSpecial, type NativeSpecial } from '../specials/native-specials';
import { askAuthority, earlierReply, keepReply, requireNoMoney } from './replies';

/**
 * These are compared with ===, so a field that holds an object, or one that changes from step to
 * step, would make valid steps fail.
 */
const IDENTITY = [
  'id',
  'sourceFishId',
  'sourceGeneration',
  'symbolId',
  'featureId',
  'kind',
  'at',
  'totalReward',
  'rewardTiming',
  'criticalMultiplier',
] as const satisfies readonly (keyof Mirror7011Special)[];

/** A step of a game that the authority holds. It never pays, and changes nothing of what the game has paid. */
export async function stepNative(
  memory: M7011Memory,
  gateway: ProjectionGateway,
  scope: RoomScope,
  command: Mirror7011SpecialCommand,
  native: NativeSpecial,
  ruleVersion: M7011RuleVersion,
): Promise<Mirror7011SpecialReply> {
  const { specialId, expectedRevision } = command;
  const owner = scope.sessionId;
  requireValue(native.owner === owner, 'KEEL_7011_SOURCE_SPECIAL_OWNER');
  // Read before the request, so the answer is compared with the game as it stood when the player
  // asked. A game whose session has nothing left to show fails here and nothing is sent.
  const current = currentOf(native, gateway) ?? fail('KEEL_7011_SOURCE_SPECIAL_STATE');
  const earlier = earlierReply(memory, owner, command);

  const rejected = 'KEEL_7011_SOURCE_SPECIAL_REJECTED';
  const reply = await askAuthority(gateway, scope, 'm7011-special-step', ruleVersion, command, rejected);
  requireValue(reply.sessionId === owner, 'KEEL_7011_SOURCE_SPECIAL_OWNER');
  // The whole set of money fields is barred here, unlike in collectBowl: each must be absent or
  // '0'.
  requireNoMoney(reply, ['reward', 'rewardUnits', 'refundCost', 'consumedCost', 'poolAwarded']);
  const state = validateMirror7011Special(reply.state, scope.roomId, scope.epoch);
  // The revision has to pass the one that the player expected, though not by exactly one: with 3
  // expected, 4 or 6 will do and 3 won't.
  const continues =
    state.id === specialId &&
    state.ownerSeat === (gateway.room && playerOf(gateway.room, owner)?.seat) &&
    state.sourceResult.ruleVersion === ruleVersion &&
    state.sourceResult.provenance === 'derived' &&
    state.revision > expectedRevision;
  requireValue(continues, 'KEEL_7011_SOURCE_SPECIAL_STATE');
  requireValue(keepsAward(current, state, ruleVersion), 'KEEL_7011_SOURCE_SPECIAL_CHANGED_AWARD');
  // If a state has brought the same or a newer revision during the wait, registerSpecial keeps
  // that one, so a late answer can't set the game back. The player still gets the reply below.
  registerSpecial(memory, owner, state);
  const replayed = reply.replayed === true || earlier !== undefined;
  return keepReply(memory, owner, command, { state, replayed });
}

/**
 * Outside the owned rules the game goes on in its session, so that is asked instead of `value`,
 * which may lag behind. The time is the room's, so a room must be present.
 */
const currentOf = ({ value, isOwned, sessions }: NativeSpecial, { room }: ProjectionGateway) =>
  isOwned ? value : sessions.snapshot(Math.floor(room!.at))[0];

function keepsAward(current: Mirror7011Special, next: Mirror7011Special, ruleVersion: M7011RuleVersion): boolean {
  // Under the owned rules the next card of a long draw depends on those that are open already.
  const defaultsMove = isLongDraw(next.kind) && ruleVersion === MIRROR7011_OWNED_RULES;
  const isSame = (stage: Mirror7011Stage, index: number) => {
    const { reward, options, defaultChoice } = next.stages[index]!;
    // Only the default choice may move, and only in a long draw under the owned rules; a stage's
    // reward and options stay fixed in every case.
    const keepsDefault = defaultsMove || stage.defaultChoice === defaultChoice;
    return stage.reward === reward && stage.options === options && keepsDefault;
  };
  // The lengths are compared before the stages, so isSame finds a partner at each index, and a
  // game that has gained or lost a stage is refused.
  return (
    IDENTITY.every((field) => current[field] === next[field]) &&
    sameMirror7011JackpotAward(current, next) &&
    current.stages.length === next.stages.length &&
    current.stages.every(isSame)
  );
}

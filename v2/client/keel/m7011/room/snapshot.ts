/*
 * Builds the picture of a room at one moment: its members with their stakes, and the battle with
 * its fish, shots, bonus games and magazines. Fish, source states and magazines arrive already
 * read in a RoomView; the rest is drawn from the state and the memory. Building it also changes
 * the memory, because specialsOf expires the games that run in client sessions and drops those
 * with nothing left to show.
 */
import type { Mirror7011Magazine } from '../../../../src/mirror7011/magazine';
import type { Mirror7011Battle, Mirror7011BattleSnapshot, Mirror7011Member } from '../../../../src/mirror7011/records';
import type { Mirror7011SourceState } from '../../../../src/mirror7011/source-state';
import { NORMAL_SHOT, SHOT_INTERVALS } from '../../../../src/mirror7011/weapons';
import type { M7011Memory } from '../memory';
import type { M7011RoomState } from '../room-state';
import { disabledSpecials, enabledBulletTypes } from '../rules';
import { specialsOf } from '../specials/native-specials';
import { fishRecord, type KnownFish } from './fish';
import { projectileRecord } from './projectiles';

/** What is read of a state once, for its events and its snapshot alike. */
export interface RoomView {
  readonly fish: readonly KnownFish[];
  readonly sourceStates: Mirror7011SourceState[];
  readonly magazines: Mirror7011Magazine[];
}

/** All that a presentation needs of the room. */
export function snapshotOf(memory: M7011Memory, state: M7011RoomState, view: RoomView): Mirror7011BattleSnapshot {
  const { productId, roomTypeId, currency } = memory.selected;
  const { roomId, epoch } = state;
  return {
    at: Math.floor(state.at),
    room: { roomId, epoch, productId, roomTypeId, currency, members: membersOf(memory, state) },
    mirror7011: battleOf(memory, state, view),
  };
}

/**
 * The stake is the one noted for the session, or else the first of the selected powers. Fields
 * named here replace those of the same name in the player row, and the row itself stays unchanged
 * because the copy goes into a new object.
 */
const membersOf = ({ selected, loadouts }: M7011Memory, { players }: M7011RoomState): Mirror7011Member[] =>
  players.map((player) =>
    Object.assign({}, player, {
      balance: player.balanceUnits,
      cannonId: '1',
      power: loadouts.get(player.sessionId) ?? selected.powers[0]!,
      shots: player.lastSeq ?? 0,
      bonusGold: '0',
      bonusFish: '0',
    }),
  );

function battleOf(memory: M7011Memory, state: M7011RoomState, view: RoomView): Mirror7011Battle {
  const { game, ruleVersion } = memory;
  // Rounded down just as in snapshotOf, so both carry the same time; the bonus games are expired
  // against it as well.
  const at = Math.floor(state.at);
  const { roomId, epoch, background } = state;
  // A background other than 2 or 3, or none at all, becomes 1. SHOT_INTERVALS is spread last, so
  // an entry of its own for the normal shot would win over the game's interval.
  return {
    schema: 'mirror7011-battle-v1',
    sourceId: 7011,
    roomId,
    epoch,
    at,
    background: background === 2 || background === 3 ? background : 1,
    fireIntervalMs: game.shotIntervalMs,
    bulletIntervals: { [NORMAL_SHOT]: game.shotIntervalMs, ...SHOT_INTERVALS },
    enabledBulletTypes: enabledBulletTypes(game, ruleVersion),
    fish: view.fish.map((known) => fishRecord(known, known.row)),
    projectiles: state.projectiles.map(projectileRecord),
    disabledSpecials: disabledSpecials(game, ruleVersion),
    contract: 'mirror7011-normal-migration-v1',
    targetRtpBps: game.targetRtpBps,
    specials: specialsOf(memory, at),
    magazines: view.magazines,
    sourceStates: view.sourceStates,
  };
}

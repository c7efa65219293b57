/*
 * Makes the member, session and fish rows of one room state and keeps them, so that several
 * envelopes can share the work. Rows are built on first use from the memory and the room. After a
 * change to a cannon or a feature, playersChanged has to be called before the next read, or the
 * old member and session rows are handed out again. The fish rows stay for the life of the object.
 */
import { coins } from '../../../../src/numeric/money';
import type { AuthorityPlayer } from '../../../../src/records/authority';
import { keelVoskProps } from '../../../../src/vosk/props';
import type { VoskMember, VoskSceneFish, VoskSceneSession } from '../../../../src/vosk/records';
import { levelOf, publicSession, type VoskMemory } from '../memory';
import type { VoskEvent, VoskRoomState } from '../room-state';
import { listedFish } from './listed-fish';

/** The rows that the envelopes of one state share. They are made anew only when something has changed meanwhile. */
export class StateRows {
  /**
   * Undefined means not built yet, or dropped by playersChanged.
   */
  private memberRows: VoskMember[] | undefined;
  private sessionRows: VoskSceneSession[] | undefined;
  private fishRows: VoskSceneFish[] | undefined;

  constructor(
    private readonly memory: VoskMemory,
    private readonly room: VoskRoomState,
  ) {}

  /** A player's cannon or feature is another by now. */
  playersChanged(): void {
    this.memberRows = undefined;
    this.sessionRows = undefined;
  }

  get sessions(): VoskSceneSession[] {
    // Later reads return this same array, so callers mustn't change it.
    return (this.sessionRows ??= sessions(this.memory, this.room));
  }

  get fish(): VoskSceneFish[] {
    return (this.fishRows ??= listedFish(this.memory, this.room, this.room.fish));
  }

  /** An event's own player has the balance that the event left him with. */
  membersAfter(frontier?: VoskEvent): VoskMember[] {
    const { memory, room } = this;
    const rows = (this.memberRows ??= room.players.map((player) => member(memory, player)));
    const units = frontier?.balanceUnits;
    // Without an event, or with one that names no balance, the shared rows serve as they are.
    if (units === undefined) return rows;
    const index = room.players.findIndex(({ sessionId }) => sessionId === frontier!.sessionId);
    // The same holds when the player isn't in the room or the balance is already that of the
    // state.
    if (index < 0 || room.players[index]!.balanceUnits === units) return rows;
    // Copies the one row that differs. Writing into it would carry this event's balance into the
    // envelopes of other events.
    return rows.map((row, at) => (at === index ? { ...row, balance: coins(units) } : row));
  }
}

function member(memory: VoskMemory, player: AuthorityPlayer): VoskMember {
  const { sessionId, seat, userId, nickname, displayName, balanceUnits } = player;
  return {
    seat,
    playerId: userId,
    visualId: visualId(memory, player),
    displayName: nickname || displayName || '玩家',
    balance: coins(balanceUnits),
    weaponLevel: levelOf(memory, sessionId),
  };
}

/**
 * Takes the player's own display id, then the one of the gateway's identity if this is the same
 * user, and at last the seat number plus one, so seat 0 gets 1.
 */
function visualId({ gateway }: VoskMemory, { displayId, userId, seat }: AuthorityPlayer): number {
  if (displayId) return Number(displayId);
  const { identity } = gateway;
  return identity.userId === userId && identity.displayId ? Number(identity.displayId) : seat + 1;
}

function sessions(memory: VoskMemory, room: VoskRoomState): VoskSceneSession[] {
  const { gateway, lastOwnShot, reveals, budgets, stages } = memory;
  const { at } = room;
  return room.players.map((player) => {
    const { sessionId, seat, lastSeq, vosk } = player;
    // Two ids are in use here: the raw one finds the weapon level and tells the own player, while
    // the public one goes out and is the key for reveals, budgets and stages.
    const id = publicSession(memory, room, sessionId);
    return {
      sessionId: id,
      seat,
      weaponLevel: levelOf(memory, sessionId),
      lastShotSeq: sessionId === gateway.scope?.sessionId ? lastOwnShot : (lastSeq ?? 0),
      propSequence: typeof vosk?.propSequence === 'number' ? vosk.propSequence : 0,
      featureStates: [...reveals.sessions(id), ...budgets.states(id), ...stages.states(id)],
      resumeEvents: [...reveals.resume(id, at), ...budgets.resume(id, at), ...stages.resume(id, at)],
      props: keelVoskProps(player),
      ...(vosk?.lucky !== undefined && { lucky: vosk.lucky }),
    };
  });
}

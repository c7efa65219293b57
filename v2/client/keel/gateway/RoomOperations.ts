import { isExtraBetMode } from '../../../src/mirror-corvo/extra-bets';
import { codeOf, DomainError, fail, requireValue } from '../../../src/primitives';
import type { AuthorityRequest } from '../../../src/records/commands/authority';
import type { HallRoom } from '../../../src/records/hall';
import { isRefusedForGood } from '../../../src/records/operation';
import type { AuthorityReply, FeatureCommand, FireReply, GatewayFireCommand } from '../../../src/records/room-packet';
import { isOutOfRoom, saysNothing } from '../connection/refusals';
import { FeatureUntaken } from '../features/feature-refusal';
import { FeatureOperationSequence } from '../features/FeatureOperationSequence';
import { validateBinding } from '../KeelCatalog';
import type { KeelConnection } from '../KeelConnection';
import { scopeOf } from '../scope';
import { insist } from './insist';
import { shotRequest } from './shot-request';

/** The requests that bind a player's money: entering and leaving a room, shots and features. */
export class RoomOperations {
  private joining: Promise<AuthorityReply> | undefined;
  private leaving: Promise<AuthorityReply> | undefined;
  private lastShot = 0;
  private readonly features = new FeatureOperationSequence();

  constructor(private readonly connection: KeelConnection) {}

  requireSettled(): void {
    requireValue(!this.connection.scope && !this.joining, 'KEEL_SESSION_UNSETTLED');
  }

  /** Shots are numbered from 1 in each selection. */
  restartShots(): void {
    this.lastShot = 0;
  }

  async join(room: HallRoom): Promise<AuthorityReply> {
    const { scope } = this.connection;
    if (scope) return { ...scope };
    this.joining ??= this.enter(room).finally(() => {
      this.joining = undefined;
    });
    return this.joining;
  }

  private async enter(room: HallRoom): Promise<AuthorityReply> {
    const { gameId, tierId, contentVersion, revision } = validateBinding(room);
    const body = { gameId, tierId, expectedContentVersion: contentVersion, expectedRevision: revision };
    // His session may have the name of the one before.
    this.features.reset(undefined);
    return this.settleOrClose(insist(this.connection, () => this.connection.request('enter', body)));
  }

  get isLeaving(): boolean {
    return this.leaving !== undefined;
  }

  async leave(): Promise<AuthorityReply> {
    const { connection } = this;
    // A room that couldn't be shown has been left already.
    const { scope } = connection;
    if (!scope) return {};
    const ask = async () => (connection.scope === scope ? connection.request('leave', scope) : fail('NOT_IN_ROOM'));
    this.leaving ??= insist(connection, ask).finally(() => {
      this.leaving = undefined;
    });
    try {
      return await this.settleOrClose(this.leaving);
    } catch (error) {
      const isAbsent = connection.ready && connection.isAbsent && !saysNothing(error);
      if (!isAbsent && !isOutOfRoom(error)) throw error;
      // The authority has settled him already, and that is what he wanted.
      if (connection.scope === scope) connection.forgetRoom();
      return {};
    }
  }

  /** A room that can't be shown is left again: its seat would hold the player's money unseen. */
  async orLeave<Result>(show: () => Promise<Result>): Promise<Result> {
    const { connection } = this;
    try {
      return await show();
    } catch (error) {
      if (connection.scope) await this.leave().catch(() => connection.close('ENTRY_SETTLEMENT_REQUIRED'));
      throw error;
    }
  }

  async fire(
    command: GatewayFireCommand,
    sourceId: number | undefined,
    onSequence?: (seq: number) => void,
  ): Promise<FireReply> {
    const scope = this.connection.scope ?? fail('NOT_IN_ROOM');
    const { corvoExtraBetMode } = command;
    if (corvoExtraBetMode !== undefined) {
      requireValue(sourceId === 21008, 'KEEL_SOURCE_MISMATCH');
      requireValue(isExtraBetMode(corvoExtraBetMode), 'MIRROR_CORVO_EXTRA_BET_MODE');
    }
    const seq = ++this.lastShot;
    onSequence?.(seq);
    const shot = shotRequest(scope, seq, command);
    try {
      return (await this.settleOrClose(this.connection.request('fire', shot))) as FireReply;
    } catch (error) {
      throw codeOf(error) === 'INSUFFICIENT_BALANCE' ? new DomainError('INSUFFICIENT_COINS') : error;
    }
  }

  async feature(command: FeatureCommand): Promise<AuthorityReply> {
    const { connection, features } = this;
    if (!connection.scope) {
      features.reset(undefined);
      fail('NOT_IN_ROOM');
    }
    const send = this.stepSender();
    return this.settleOrClose(features.execute(scopeOf(connection.scope), command, send, () => connection.scope));
  }

  /**
   * An authority that is busy refuses a step of a bonus game, by whatever name, without using up its number. The same one goes
   * out again before any other, as long as the player is in the room that he has asked in.
   */
  private stepSender() {
    const { connection } = this;
    const { scope } = connection;
    const askedAt = connection.now();
    const mayPass = (refusal: unknown) =>
      connection.ready && !isRefusedForGood(refusal) && !isOutOfRoom(refusal) && codeOf(refusal) !== 'REQUEST_TIMEOUT';
    return async (body: AuthorityRequest<'feature'>): Promise<AuthorityReply> => {
      const ask = async () => {
        // Whoever can't leave now plays on.
        if (this.leaving) await this.leaving.catch(() => {});
        return connection.scope === scope ? connection.request('feature', body) : fail('STALE_ROUTE');
      };
      try {
        return await insist(connection, ask, mayPass, askedAt);
      } catch (refusal) {
        throw mayPass(refusal) ? new FeatureUntaken(codeOf(refusal, 'REQUEST_FAILED')) : refusal;
      }
    };
  }

  /**
   * A money request without an answer may have been carried out. Closing the connection makes the authority settle
   * the room, so that the next login finds the true balance and no seat is held unseen. A player who is leaving has his
   * settlement on the way: what he asked for before may stay unanswered.
   */
  private async settleOrClose<Reply>(request: Promise<Reply>): Promise<Reply> {
    try {
      return await request;
    } catch (error) {
      if (codeOf(error) === 'REQUEST_TIMEOUT' && !this.isLeaving) this.connection.close('REQUEST_TIMEOUT');
      throw error;
    }
  }
}

/*
 * Joins a fake room, a fake gateway and the real adapter, so that tests can alter the room and
 * read what the game would be told. Rows and fish put in by hold and swim are seen once told or a
 * gateway.room assignment makes the next state current. Requests go through ask, and what the
 * gateway answers is up to the test.
 */
import { MARL_CONTRACT } from '../../../../src/mirror-marl/contracts';
import type { MirrorMarlMessage, MirrorMarlReply, MirrorMarlWorldStamp } from '../../../../src/mirror-marl/records';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { marlWorldDescriptor } from '../../../../src/mirror-marl/world/contract';
import type { Fields } from '../../../../src/primitives';
import type { AuthorityFeatureGrant } from '../../../../src/records/authority';
import { FakeGateway } from '../../testing/FakeGateway';
import { FakeRoom } from '../../testing/FakeRoom';
import { KeelMarlAdapter } from '../KeelMarlAdapter';

/**
 * Rules and rows share this stamp, so they agree unless a test overrides one of them.
 */
export const STAMP = { contract: MARL_CONTRACT, ruleVersion: 'rules-1' };

/** The numbers of the messages, as the games' own protocol counts them. */
export const numbers = (messages: readonly MirrorMarlMessage[]) =>
  messages.map(({ service, cmd }) => `${service}/${cmd}`);

/** A room of the fourth family with its projection; the own player sits in seat 0. */
export class MarlTable extends FakeRoom {
  readonly gateway: FakeGateway;
  readonly adapter: KeelMarlAdapter;
  private serial = 0;

  /**
   * The adapter is built last, over a gateway that already has its rules and a room; rules that it
   * refuses make this constructor throw.
   */
  constructor(sourceId: MarlSourceId, rules: Fields = {}) {
    super();
    const presentation = { world: marlWorldDescriptor(sourceId), symbols: [{ id: 1, speed: 1.5 }] };
    this.gateway = new FakeGateway(sourceId, presentation, this.scope);
    // The given rules are assigned after the stamp, so a test may replace marlRules too.
    Object.assign(this.gateway.game, { marlRules: STAMP }, rules);
    this.gateway.room = this.next();
    this.adapter = new KeelMarlAdapter(this.gateway);
  }

  /** Lets the next state come, and gives what the game is told. */
  told(after?: number): MirrorMarlMessage[] {
    // The gateway gets the new state before the adapter does, so requests made afterwards meet the
    // same room.
    this.gateway.room = this.next(after);
    return this.adapter.receive(this.gateway.room);
  }

  ask(service: number, cmd: number, body: Fields = {}, fields: Fields = {}): Promise<MirrorMarlReply> {
    const { selected, game } = this.gateway;
    const { version, pathCatalogHash } = game.presentation.world as unknown as MirrorMarlWorldStamp;
    // Gives each request an operation id of its own, so a repeated command is never taken for the
    // same request sent twice.
    this.serial += 1;
    return this.adapter.request({
      templateId: selected.releaseId,
      operationId: `marl_${'0'.repeat(32)}_${this.serial}`,
      service,
      cmd,
      body,
      clientWorld: { version, pathCatalogHash },
      scope: this.gateway.scope,
      ...fields,
    });
  }

  swim(id: string, symbolId = 1, fields: Fields = {}): void {
    // A fish lives for a minute from now unless fields say otherwise.
    this.fish.push({ id, symbolId, kind: 'fish', pathId: 1, bornAt: this.at, expiresAt: this.at + 60_000, ...fields });
  }

  hold(type: string, fields: Fields): AuthorityFeatureGrant {
    // Fields override the defaults, session and shot included. The very row that was pushed is
    // returned, so a test can change it later.
    const row = { type, ...STAMP, sessionId: 'session_0', shotSeq: 1, createdAt: this.at, ...fields };
    this.features.push(row as AuthorityFeatureGrant);
    return row as AuthorityFeatureGrant;
  }

  /** Fires the own cannon, and gives the reply's messages. */
  async fire(bulletid: string, fields: Fields = {}): Promise<MirrorMarlMessage[]> {
    // Fields come last and can add a target, such as fishid for a touch on a fish.
    const { messages } = await this.ask(21, 8, { multi: 2500, angel: 0, bulletid, ...fields });
    return messages;
  }
}

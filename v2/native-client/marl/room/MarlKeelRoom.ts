import { nameOfMessage } from '../../../src/mirror-marl/messages';
import type { MirrorMarlMessage, MirrorMarlReply, MirrorMarlRequest } from '../../../src/mirror-marl/records';
import type { MirrorMarlWorldCatalog } from '../../../src/mirror-marl/world/contract';
import { isInteger, requireValue, type Fields } from '../../../src/primitives';
import { KEEL_TIERS } from '../../../src/primitives/tiers';
import { fieldsOf, list } from '../../../src/packages/model/records';
import { operationIds } from '../../room/operation-ids';
import type { Room } from '../../room/Room';

/** A kind of fish that can be chosen for automatic fire, and what it pays. */
export interface MarlAutoCatalogRow {
  readonly fishId: number;
  readonly rate: number;
}

/** The player's way to the authority, in the numbered messages of the games' own protocol. */
export class MarlKeelRoom {
  /** The fish that the game told of at the login. */
  autoCatalog: readonly MarlAutoCatalogRow[] = [];
  /** A command may change what a shot costs: whoever fires has to let go before it is sent. */
  stopFire = (): void => {};
  private readonly nextId = operationIds('marl');
  private lastAction: Promise<void> = Promise.resolve();

  constructor(
    private readonly room: Room,
    private readonly world: MirrorMarlWorldCatalog,
  ) {
    const { keel, releaseId, powers, shotIntervalMs } = room.options.room;
    const { seats } = world.cannon;
    const isSound = keel?.sourceId === world.sourceId && releaseId && powers.length > 0 && shotIntervalMs > 0;
    requireValue(isSound && seats.length === 4, 'MARL_NATIVE_ROOM_BINDING');
  }

  /** The place of the room's tier, from 1. */
  get tier(): number {
    return KEEL_TIERS.indexOf(this.room.options.room.keel!.tierId) + 1;
  }

  /** Logs in and takes the seat. */
  async join(): Promise<void> {
    const { room, tier } = this;
    requireValue(tier > 0, 'MARL_NATIVE_ROOM_BINDING');
    const login = await this.request(1, 0);
    this.acceptWorld(login);
    this.autoCatalog = catalogOf(login.messages);
    requireValue(room.link.phase === 'entering', 'CONNECTION_CLOSED');
    const join = await this.request(21, 0, { type: tier });
    room.bind(join.scope, 'MARL_NATIVE_ADMISSION_UNCONFIRMED');
    this.acceptWorld(join);
    // Players first, then fish. Both bring what the player has under way.
    for (const cmd of [2, 4]) this.deliver(await this.request(21, cmd));
  }

  /** Sends one command. Leaving waits for its answer, and no shot is fired meanwhile. */
  request(service: number, cmd: number, body: Fields = {}): Promise<MirrorMarlReply> {
    const { room, world } = this;
    const { scope } = room.link;
    const request: MirrorMarlRequest = {
      service,
      cmd,
      body,
      templateId: room.options.room.releaseId,
      operationId: this.nextId(),
      clientWorld: { version: world.version, pathCatalogHash: world.pathCatalogHash },
      ...(scope && { scope: { ...scope } }),
    };
    return room.link.ask(room.options.gateway.request('room.mirrorMarl.request', request) as Promise<MirrorMarlReply>);
  }

  /** Stops fire for a command, and sends it in its turn. */
  sourceAction(service: number, cmd: number, body: Fields | (() => Fields | undefined)): Promise<void> {
    this.stopFire();
    return this.inTurn(service, cmd, body);
  }

  /**
   * Sends a command once all that is under way has been answered and shown, and shows what it brings. A function says only
   * then what to ask for; nothing if there is no more need.
   */
  inTurn(service: number, cmd: number, body: Fields | (() => Fields | undefined)): Promise<void> {
    const { link } = this.room;
    const done = this.lastAction.then(async () => {
      while (link.isBusy) await link.settled();
      requireValue(link.isCurrent, 'MARL_NATIVE_ROOM_CLOSED');
      const wanted = typeof body === 'function' ? body() : body;
      if (wanted) this.deliver(await this.request(service, cmd, wanted));
    });
    this.lastAction = done.catch(() => {});
    return done;
  }

  /** Lets the messages of an answer take the road of all others. */
  deliver(reply: MirrorMarlReply): void {
    if (reply.messages.length > 0) this.room.receiveReply('mirrorMarl', reply);
  }

  async leave(): Promise<void> {
    const { tierId } = this.room.options.room.keel!;
    console.log(`[marl-room] leave -> request 21/12 ${tierId}`);
    const { leaveRequested } = await this.request(21, 12);
    requireValue(leaveRequested === true, 'MARL_NATIVE_EXIT_UNCONFIRMED');
    console.log(`[marl-room] leave confirmed ${tierId}`);
  }

  /** Client and authority must see the same sea, or shots would miss what they hit. */
  private acceptWorld({ world: theirs }: MirrorMarlReply): void {
    const { world: ours } = this;
    const names = ['sourceId', 'version', 'pathCatalogHash', 'sourceSha256'] as const;
    const seats = theirs?.cannon.seats ?? [];
    const isSame =
      names.every((name) => theirs?.[name] === ours[name]) &&
      seats.length === ours.cannon.seats.length &&
      ours.cannon.seats.every(({ x, y }, seat) => seats[seat]!.x === x && seats[seat]!.y === y);
    requireValue(isSame, 'MIRROR_MARL_WORLD_AUTHORITY_MISMATCH');
  }
}

function catalogOf(messages: readonly MirrorMarlMessage[]): MarlAutoCatalogRow[] {
  const login = messages.find((message) => nameOfMessage(message) === 'login');
  return list(login?.body.fish_info).flatMap((row) => {
    const { fish_type: fishId, fish_rate: hundredths } = fieldsOf(row);
    const rate = Number(hundredths) / 100;
    return isInteger(fishId, 1) && Number.isFinite(rate) && rate >= 0 ? [{ fishId, rate }] : [];
  });
}

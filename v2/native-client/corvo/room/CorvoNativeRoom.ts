/*
 * Loads the art once and returns a function that builds a room with this family's part inside.
 * Admission has a strict order: log in, join, bind the scope, create the battle for the given
 * seat, then play the messages of the join reply through it. Later packets take the same path into
 * the battle's command table, while frames and stops are passed straight on and do nothing before
 * there is a battle. Requests share one helper that numbers them and checks the reply.
 */
import { CORVO_SOURCE_ID, corvoGeometryVersion } from '../../../src/mirror-corvo/geometry';
import { checkMirrorCorvoMessages, checkMirrorCorvoReply } from '../../../src/mirror-corvo/bridge';
import type { MirrorCorvoMessage, MirrorCorvoReply } from '../../../src/mirror-corvo/records';
import { fail, isInteger, isRecord, requireValue } from '../../../src/primitives';
import { KEEL_TIERS } from '../../../src/primitives/tiers';
import type { RoomPacket } from '../../../src/records/room-packet';
import type { PrepareNativeRoom } from '../../room/native-room';
import { operationIds } from '../../room/operation-ids';
import { Room, type FamilyRoom } from '../../room/Room';
import { loadCorvoRoomArt, type CorvoRoomArt } from '../art/CorvoRoomArt';
import { CODE_TEXTS } from '../texts';
import { CorvoBattle } from './CorvoBattle';

const JOINED = 'EV_SG_JOIN_FISHING';

/** Loads what a room of game 21008 shows. */
export const prepareNativeCorvo: PrepareNativeRoom = async ({ keel, releaseId }) => {
  // Checked before the art is loaded, so a wrong binding costs no download.
  requireValue(keel?.sourceId === CORVO_SOURCE_ID && releaseId, 'CORVO_NATIVE_ROOM_BINDING');
  const art = await loadCorvoRoomArt();
  return (options) => new Room(options, (room) => new CorvoNativeRoom(room, art));
};

/** What the third family adds to a room of the app. It speaks in the commands of the game's own server. */
export class CorvoNativeRoom implements FamilyRoom {
  readonly frameLabel = 'corvo.draw';
  readonly occupiedCode = 'CORVO_NATIVE_ROOM_BINDING';
  readonly texts = CODE_TEXTS;
  /** What happens in the room. Nothing before the player has his seat. */
  battle: CorvoBattle | undefined;
  private readonly nextId = operationIds('corvo');

  constructor(
    private readonly room: Room,
    private readonly art: CorvoRoomArt,
  ) {}

  async admit(): Promise<void> {
    const { room } = this;
    // The position in `KEEL_TIERS` is what the join request sends, so reordering that list would
    // change which room is joined. An unknown tier gives -1 and is refused.
    const roomIndex = KEEL_TIERS.indexOf(room.options.room.keel!.tierId);
    requireValue(roomIndex >= 0, 'MIRROR_CORVO_ROOM_INDEX');
    await this.ask('login', { geometryVersion: corvoGeometryVersion }, 'login');
    // The connection may have closed while the login was awaited.
    requireValue(room.options.gateway.connection.ready, 'CONNECTION_CLOSED');
    const { scope, messages } = await this.ask('EV_GS_JOIN_FISHING', { roomIndex });
    room.bind(scope, 'CORVO_NATIVE_ADMISSION_UNCONFIRMED');
    // `Number(null)` would be 0, a valid seat. The fallback turns a missing or null location into
    // `NaN`, which fails the range check below.
    const seat = Number(messages.find(({ command }) => command === JOINED)?.body?.location ?? Number.NaN);
    this.battle = new CorvoBattle(room, this.art, isInteger(seat, 0, 3) ? seat : fail('CORVO_NATIVE_SEAT'), this.ask);
    // Needs the battle from the line above: without one, `handle` finds an empty table and drops
    // the messages.
    this.handle(messages);
    // A reply that left the player without a seat, or the room without a server time, fails the
    // admission.
    requireValue(this.battle.seats.own && room.time.serverAt > 0, 'CORVO_NATIVE_JOIN_PRESENTATION');
  }

  follow({ event, body }: RoomPacket): void {
    if (event === 'mirrorCorvo' && isRecord(body)) this.handle(checkMirrorCorvoMessages(body.messages));
  }

  /**
   * Messages without a body and unknown commands are skipped. `Object.hasOwn` keeps names such as
   * `toString`, which every object inherits, from being called as commands.
   */
  private handle(messages: readonly MirrorCorvoMessage[]): void {
    const commands = (this.battle?.commands ?? {}) as Readonly<Record<string, (body: unknown) => void>>;
    for (const { command = '', body } of messages)
      if (body && Object.hasOwn(commands, command)) commands[command]!(body);
  }

  /**
   * An arrow function, because the battle receives it as a bare callback. The scope is read at
   * each call and left out while the link has none.
   */
  private readonly ask = async (
    command: string,
    body: object,
    kind: 'login' | 'extension' = 'extension',
  ): Promise<MirrorCorvoReply> => {
    const { link, options } = this.room;
    const { scope } = link;
    const templateId = options.room.releaseId;
    const request = {
      templateId,
      operationId: this.nextId(),
      kind,
      command,
      body: { ...body },
      ...(scope && { scope }),
    };
    return checkMirrorCorvoReply(await link.ask(options.gateway.request('room.mirrorCorvo.request', request)));
  };

  frame(now: number, isAwake: boolean): void {
    this.battle?.frame(now, isAwake);
  }

  stop(): void {
    this.battle?.stop();
  }

  async leave(): Promise<void> {
    const { leaveRequested } = await this.ask('EV_GS_LOGOUT', {});
    requireValue(leaveRequested, 'CORVO_NATIVE_EXIT_UNCONFIRMED');
  }

  dispose(): void {
    this.battle?.dispose();
  }
}

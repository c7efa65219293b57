/*
 * Connects a room of the app with its battle. `admit` enters through the gateway, checks the
 * reply, builds the battle and shows the snapshot along with the events the player missed. From
 * then on `follow` passes on packets that belong to this admission and carry a higher revision
 * than the last one taken. Until `admit` has set the battle, the other calls do nothing.
 */
import { voskResumeSequences } from '../../../client/hosts/vosk-intents';
import { isInteger, isRecord } from '../../../src/primitives';
import type { RoomPacket } from '../../../src/records/room-packet';
import type { VoskAuthorityEnvelope, VoskBridgeInit } from '../../../src/vosk/records';
import type { FamilyRoom, Room } from '../../room/Room';
import type { VoskRoomArt } from '../art/room/VoskRoomArt';
import { checkInit } from './check-init';
import { ROOM_TEXTS } from './texts';
import { VoskBattle } from './VoskBattle';

/** What the first family adds to a room of the app: how its player gets in, and which packets it follows. */
export class VoskNativeRoom implements FamilyRoom {
  readonly frameLabel = 'vosk.frame';
  readonly occupiedCode = 'VOSK_NATIVE_ROOM_STATE';
  readonly texts = ROOM_TEXTS;
  readonly keepsEarly = 96;
  /** What happens in the room. Nothing before the player has his seat. */
  battle: VoskBattle | undefined;
  /**
   * Of the newest snapshot or packet taken so far.
   */
  private revision = 0;

  constructor(
    private readonly room: Room,
    private readonly art: VoskRoomArt,
  ) {}

  async admit(): Promise<void> {
    const { room, art } = this;
    const { gateway, room: template } = room.options;
    const { productId, roomTypeId } = template;
    const reply = await gateway.request('room.enter', { productId, roomTypeId });
    const { scope } = gateway;
    room.bind(scope);
    const { vosk: init } = reply as { vosk?: VoskBridgeInit };
    checkInit(init, scope, art);
    const battle = new VoskBattle(room, art, init, voskResumeSequences(init, scope!.sessionId).shotSeq);
    // Nothing is awaited from here on, so no packet can come in between the battle and its first
    // scene and revision.
    this.battle = battle;

    const { snapshot } = init;
    this.revision = snapshot.revision;
    battle.installScene(snapshot, true);
    // What the player has missed of open bonus games.
    for (const { resumeEvents } of snapshot.sessions) {
      // These come after the scene, so that the seats and fish they refer to are already
      // installed.
      for (const event of resumeEvents) battle.sourceEvent({ ...event, roomId: init.roomId }, true);
    }
  }

  start(): void {
    this.battle?.sounds.start();
  }

  follow({ event, body }: RoomPacket): void {
    const { battle } = this;
    if (event !== 'vosk.authority' || !battle || !this.isNews(battle, body)) return;
    if (body.type === 'vosk.authority.state') battle.installScene(body);
    if (body.type !== 'vosk.authority.source') return;
    // The members go first: the event is then shown over seats and a weapon that are already up to
    // date.
    battle.installPlayers(body.members, body.sessions);
    battle.sourceEvent(body.event);
  }

  /** Takes what is of this very game and admission, and newer than all before. */
  private isNews({ init }: VoskBattle, body: unknown): body is VoskAuthorityEnvelope {
    // Gaps are allowed, but no repeats: after revision 7, both 8 and 12 pass, while 7 is dropped.
    const isOwn =
      isRecord(body) &&
      body.gameType === init.gameType &&
      body.roomId === init.roomId &&
      body.epoch === init.epoch &&
      isInteger(body.revision, this.revision + 1);
    // Asking also takes the revision, so the same packet passes only once. Ask once for each
    // packet, and only when it is going to be followed.
    if (isOwn) this.revision = body.revision as number;
    return isOwn;
  }

  frame(now: number, isAwake: boolean): void {
    this.battle?.frame(now, isAwake);
  }

  paused(): void {
    const { battle } = this;
    battle?.shoal.skip(battle.time.now());
  }

  stop(): void {
    this.battle?.stopAll();
  }

  dispose(): void {
    this.battle?.dispose();
  }
}

import { SceneNode } from '../../../../engine/index';
import { RoomLifecycle } from '../../../client/keel/RoomLifecycle';
import { scopeOf } from '../../../client/keel/scope';
import { voskResumeSequences } from '../../../client/hosts/vosk-intents';
import { fail, isInteger, isRecord, requireValue } from '../../../src/primitives';
import type { RoomPacket } from '../../../src/records/room-packet';
import type { VoskAuthorityEnvelope, VoskBridgeInit } from '../../../src/vosk/records';
import type { NativeRoom, NativeRoomOptions } from '../../room/native-room';
import type { VoskRoomArt } from '../art/room/VoskRoomArt';
import { voskFeatures } from '../features';
import { checkInit } from './check-init';
import { RoomLink } from '../../room/RoomLink';
import { RoomTime } from '../../room/RoomTime';
import { MAINTENANCE, ROOM_TEXTS, SETTLING } from './texts';
import { VoskBattle } from './VoskBattle';

const MOST_WAITING = 96;

/** A room of the first family, from the player's entry until he has left. What happens in it is shown by its battle. */
export class VoskNativeRoom implements NativeRoom {
  private readonly lifecycle = new RoomLifecycle();
  private readonly time = new RoomTime();
  /** What came before the player had his seat. */
  private waiting: RoomPacket[] = [];
  private battle: VoskBattle | undefined;
  /** Holds all that the room shows, also of a battle that failed to begin. */
  private readonly layer = new SceneNode('vosk-room');
  private revision = 0;
  private isDisposed = false;
  private shownError = '';

  constructor(
    private readonly art: VoskRoomArt,
    private readonly options: NativeRoomOptions,
  ) {}

  async enter(): Promise<void> {
    const { gateway, room, root } = this.options;
    requireValue(!this.isDisposed && !this.battle && !gateway.scope, 'VOSK_NATIVE_ROOM_STATE');
    const generation = this.lifecycle.begin();
    const { productId, roomTypeId } = room;
    const reply = await gateway.request('room.enter', { productId, roomTypeId });
    requireValue(this.lifecycle.current(generation), 'STALE_ROUTE');
    const { vosk: init } = reply as { vosk?: VoskBridgeInit };
    const { scope } = gateway;
    checkInit(init, scope, this.art);
    const bound = scopeOf(scope);
    this.lifecycle.bind(bound, generation);
    root.add(this.layer);
    const battle = (this.battle = new VoskBattle({
      root: this.layer,
      roomName: room.name,
      art: this.art,
      init,
      link: new RoomLink(gateway, bound, () => this.clearError()),
      time: this.time,
      firstShot: voskResumeSequences(init, bound.sessionId).shotSeq,
      createFeatures: voskFeatures,
      showError: (error) => this.showError(error),
      leave: () => battle.run(this.leave()),
      openRules: () => this.options.openRules(() => {}),
    }));
    battle.start();
    this.catchUp(battle, init);
  }

  /** The room as it is, then what the player has missed of open bonus games, then what came while he entered. */
  private catchUp(battle: VoskBattle, init: VoskBridgeInit): void {
    const { snapshot } = init;
    this.revision = snapshot.revision;
    battle.installScene(snapshot, true);
    for (const { resumeEvents } of snapshot.sessions) {
      for (const event of resumeEvents) battle.sourceEvent({ ...event, roomId: init.roomId }, true);
    }
    for (const packet of this.waiting.splice(0)) this.receive(packet);
  }

  receive(packet: RoomPacket): void {
    const { event, body, scope } = packet;
    const { battle } = this;
    if (this.isDisposed) return;
    if (event === 'maintenance') {
      battle?.stopAll();
      const { message } = (body ?? {}) as { message?: unknown };
      this.options.status(message ? String(message) : MAINTENANCE);
      return;
    }
    if (!battle) {
      if (this.waiting.length < MOST_WAITING) this.waiting.push(packet);
      return;
    }
    const { link } = battle;
    if (scope?.roomId !== link.scope.roomId || scope.epoch !== link.scope.epoch) return;
    const departure = this.lifecycle.receive(event, body);
    if (departure) return this.depart(battle, departure, body);
    if (event === 'source.clock') {
      const { at, paused } = body as { at: number; paused?: unknown };
      this.time.observe(at);
      battle.pause(!!paused);
    } else if (event === 'vosk.authority') this.follow(battle, body);
  }

  private depart(battle: VoskBattle, departure: 'departing' | 'left', body: unknown): void {
    battle.stopAll();
    battle.link.phase = 'departed';
    if (departure === 'departing') this.options.status(SETTLING);
    else this.options.closed(String((body as { reason?: unknown }).reason ?? ''));
  }

  private follow(battle: VoskBattle, body: unknown): void {
    const { scope } = battle.link;
    if (!isRecord(body) || body.gameType !== this.art.sourceId) return;
    if (body.roomId !== scope.roomId || body.epoch !== scope.epoch) return;
    if (!isInteger(body.revision, this.revision + 1)) return;
    this.revision = body.revision;
    const news = body as unknown as VoskAuthorityEnvelope;
    try {
      if (news.type === 'vosk.authority.state') battle.installScene(news);
      if (news.type !== 'vosk.authority.source') return;
      battle.installPlayers(news.members, news.sessions);
      battle.sourceEvent(news.event);
    } catch (error) {
      // What was shown of it stays, and the room goes on.
      battle.stopAll();
      this.showError(error);
    }
  }

  /** The player wants to go. He stays if the authority can't be asked, and may try again. */
  async leave(): Promise<void> {
    const { battle } = this;
    if (battle?.link.phase !== 'playing') return;
    const { link } = battle;
    link.phase = 'leaving';
    battle.stopAll();
    this.options.status(SETTLING);
    await link.settled();
    // He may have been led out meanwhile.
    const isStillLeaving = () => link.phase === 'leaving';
    if (!isStillLeaving()) return;
    try {
      if (!link.isBound) fail('REQUEST_TIMEOUT');
      await link.leave();
    } catch (error) {
      if (isStillLeaving()) link.phase = 'playing';
      throw error;
    }
    link.phase = 'departed';
    this.options.closed('');
  }

  dispose(): void {
    if (this.isDisposed) return;
    this.isDisposed = true;
    this.lifecycle.reset();
    if (this.battle) {
      this.battle.link.phase = 'disposed';
      this.battle.dispose();
    }
    this.layer.destroy();
  }

  /** A fault that comes again and again is told once. */
  private showError(error: unknown): void {
    const code = error instanceof Error ? error.message : String(error);
    if (this.isDisposed || code === this.shownError) return;
    this.shownError = code;
    this.options.status(ROOM_TEXTS[code] ?? code);
  }

  /** What the player did wrong is over. */
  private clearError(): void {
    if (!this.shownError || this.isDisposed) return;
    this.shownError = '';
    this.options.status('');
  }
}

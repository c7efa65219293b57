import { vi } from 'vitest';
import { frames, type SceneNode } from '../../../../../engine/index';
import { bubble } from '../../../../../engine/node/events';
import { KeelCorvoAdapter } from '../../../../client/keel/corvo';
import { FakeGateway } from '../../../../client/keel/testing/FakeGateway';
import { FakeRoom } from '../../../../client/keel/testing/FakeRoom';
import type { MirrorCorvoRequest } from '../../../../src/mirror-corvo/records';
import { corvoGunBase } from '../../../../src/mirror-corvo/geometry';
import { Room } from '../../../room/Room';
import type { CorvoRoomArt } from '../../art/CorvoRoomArt';
import type { CorvoBattle } from '../CorvoBattle';
import { CorvoNativeRoom } from '../CorvoNativeRoom';
import { blankRoomArt } from './blank-room-art';
import { roomOptions } from './room-options';

/** A room of the app behind its true projection; the authority is the test. Time passes only with `pass`. */
export class PlayedRoom {
  readonly table = new FakeRoom();
  readonly keel = new FakeGateway(21008, {}, this.table.scope);
  /** What the room has asked for. */
  readonly asked: MirrorCorvoRequest[] = [];
  /** What the app has heard. */
  readonly told: string[] = [];
  room!: Room;
  private family!: CorvoNativeRoom;
  private readonly projection = new KeelCorvoAdapter(this.keel);
  private readonly options = roomOptions(this.table, this.keel, this.projection, {
    asked: (request) => void this.asked.push(request),
    told: (words) => void this.told.push(words),
  });

  async enter(shown?: CorvoRoomArt): Promise<this> {
    const art = shown ?? (await blankRoomArt());
    this.next(0);
    this.room = new Room(this.options, (room) => {
      return (this.family = new CorvoNativeRoom(room, art));
    });
    await this.room.enter();
    return this;
  }

  get battle(): CorvoBattle {
    return this.family.battle!;
  }

  private next(ms: number) {
    return (this.options.gateway.room = this.keel.room = this.table.next(ms));
  }

  /** Time passes at the table; the room hears of it, draws, and gets its answers. */
  async pass(ms = 50): Promise<void> {
    await vi.advanceTimersByTimeAsync(ms);
    const state = this.next(ms);
    const { scope } = this.table;
    this.room.receive({ event: 'source.clock', body: { at: state.at, paused: false }, scope });
    this.room.receive({ event: 'mirrorCorvo', body: { messages: this.projection.receive(state) }, scope });
    frames.run(performance.now());
    await vi.advanceTimersByTimeAsync(0);
  }

  /** Points are those of the authority's plane. */
  touch(type: 'down' | 'move' | 'up', x: number, y: number): void {
    const { layers, view } = this.battle.pond;
    const at = layers.world.toStage(view.point({ x, y }));
    bubble(layers.touch, type, { ...at, pointerId: 1 });
  }

  /** Presses a button, found by its caption. */
  press(caption: string): void {
    const find = (node: SceneNode): SceneNode | undefined =>
      node.name === caption ? node : node.children.map(find).find(Boolean);
    const button = find(this.room.layer)!;
    bubble(
      button.children.find(({ input }) => input === 'box')!,
      'click',
      { x: 0, y: 0, pointerId: 1 },
    );
  }

  /** What was fired, oldest first. */
  get shots() {
    return this.asked.filter(({ command }) => command === 'EV_GS_FIRE').map(({ body }) => body);
  }

  readonly base = corvoGunBase(0);
}

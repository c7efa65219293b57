/*
 * Wires a fake room, a fake gateway and a real projection together for tests. A test adds fish,
 * launches or captures, which change the room or queue events in it; receive then moves the room
 * on, puts the new state on the gateway and returns the packets that the projection makes of it.
 * Reading by bodies or one also goes through receive, so each such call uses up a state.
 */
import { pymWorldStamp } from '../../../src/combat/world-stamps';
import type { AuthorityFish, AuthorityRoomEvent } from '../../../src/records/authority';
import type { CatalogPresentation } from '../../../src/records/hall';
import type { PymRoomPacket } from '../../../src/records/pym';
import type { SourcePackId } from '../../../src/records/source-pack';
import { FakeGateway } from './FakeGateway';
import { FakeRoom } from './FakeRoom';
import { KeelPymAdapter } from '../pym/KeelPymAdapter';

/**
 * Picks the body type that belongs to one event name out of the packet union.
 */
type Body<Event extends PymRoomPacket['event']> = Extract<PymRoomPacket, { event: Event }>['body'];

/** A projection at a table of its own, for tests. */
export class FakePymTable {
  readonly room = new FakeRoom();
  readonly gateway: FakeGateway;
  readonly adapter: KeelPymAdapter;

  constructor(
    readonly sourceId: SourcePackId,
    presentation: Partial<CatalogPresentation> = {},
  ) {
    // The stamp carries this table's own source. A test can still replace the whole world, because
    // its presentation is spread later.
    const world = { ...pymWorldStamp(), sourceId };
    this.gateway = new FakeGateway(sourceId, { world, ...presentation }, this.room.scope);
    this.adapter = new KeelPymAdapter(this.gateway);
  }

  addFish(symbolId: number, fields: Partial<AuthorityFish> = {}): AuthorityFish {
    const pose = { pathId: 101, position: { x: 600, y: 300 }, rotation: 0 };
    const fish = this.room.addFish(symbolId, { ...pose, ...fields });
    // The fish is in the room at once, but the projection hears of it at the next receive.
    this.room.happen('spawn', { fish: [fish] });
    return fish;
  }

  /**
   * Queues the event alone: no projectile is added to the room's list.
   */
  launch(shotSeq: number, fields: Partial<AuthorityRoomEvent> = {}): AuthorityRoomEvent {
    return this.room.happen('launch', {
      shotSeq,
      power: 100,
      mode: 'normal',
      costUnits: '100',
      nativeWeaponType: 0,
      position: { x: 640, y: 700 },
      direction: { x: 0, y: -1 },
      speed: 1000,
      projectileId: `shot_${shotSeq}`,
      free: false,
      ...fields,
    });
  }

  /** A hit that captures the fish, and others with it. */
  capture(shotSeq: number, fish: AuthorityFish, fields: Partial<AuthorityRoomEvent> = {}): AuthorityRoomEvent {
    // The fish and the others in `parts` leave first, so the next state holds the impact without
    // the fish it caught.
    this.room.removeFish(fish, fields.parts);
    return this.room.happen('impact', {
      shotSeq,
      projectileId: `shot_${shotSeq}`,
      captured: true,
      fishId: fish.id,
      symbolId: fish.symbolId,
      reward: '1000',
      position: { x: 600, y: 300 },
      ...fields,
    });
  }

  /** The packets of the next state. */
  receive(after?: number): PymRoomPacket[] {
    // Set before the adapter runs, so the gateway and the argument show it the same state. Without
    // `after` the room moves on by 50 ms.
    this.gateway.room = this.room.next(after);
    return this.adapter.receive(this.gateway.room);
  }

  /** The bodies of one kind of packet in the next state. */
  bodies<Event extends PymRoomPacket['event']>(event: Event, after?: number): Body<Event>[] {
    return this.receive(after).flatMap((packet) => (packet.event === event ? [packet.body as Body<Event>] : []));
  }

  /** The body of the one packet of a kind in the next state. */
  one<Event extends PymRoomPacket['event']>(event: Event, after?: number): Body<Event> {
    const bodies = this.bodies(event, after);
    // None is as wrong as two, and the message says how many came.
    if (bodies.length !== 1) throw new Error(`${bodies.length} packets "${event}"`);
    return bodies[0]!;
  }
}

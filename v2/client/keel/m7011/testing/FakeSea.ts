/*
 * Joins a fake room, a fake gateway and the real adapter, so that a test can drive the projection
 * without a server. The methods that add fish, launch and capture only change the room and record
 * events there; nothing reaches the adapter until receive takes the room's next state, hands it to
 * the gateway and projects it. The rules are fixed at construction.
 */
import type { Mirror7011BattleEvent, Mirror7011BattleSnapshot } from '../../../../src/mirror7011/records';
import { mirror7011WorldStamp } from '../../../../src/mirror7011/world/stamp';
import type { AuthorityFish, AuthorityRoomEvent } from '../../../../src/records/authority';
import type { CatalogPresentation } from '../../../../src/records/hall';
import { FakeGateway } from '../../testing/FakeGateway';
import { FakeRoom } from '../../testing/FakeRoom';
import { Keel7011Adapter } from '../Keel7011Adapter';
import type { M7011RuleVersion } from '../rules';

/** A projection in a room of its own, for tests. */
export class FakeSea {
  /**
   * Field initialisers run before the constructor's body, which already needs this room's scope.
   */
  readonly room = new FakeRoom();
  readonly gateway: FakeGateway;
  readonly adapter: Keel7011Adapter;

  constructor(ruleVersion?: M7011RuleVersion, presentation: Partial<CatalogPresentation> = {}) {
    const world = { ...mirror7011WorldStamp() };
    this.gateway = new FakeGateway(7011, { world, ...presentation }, this.room.scope);
    // The rules go into the catalogue game before the adapter is built on it.
    if (ruleVersion) {
      this.gateway.game.m7011Rules = { schema: 'm7011-runtime-rules-v1', enabled: true, ruleVersion };
    }
    this.adapter = new Keel7011Adapter(this.gateway);
  }

  addFish(symbolId: number, fields: Partial<AuthorityFish> = {}): AuthorityFish {
    const pose = { pathId: 3, position: { x: 300, y: -100 }, heightY: 40, rotationY: 90 };
    // The given fields come last and so replace the default pose.
    const fish = this.room.addFish(symbolId, { ...pose, ...fields });
    this.room.happen('spawn', { fish: [fish] });
    return fish;
  }

  launch(shotSeq: number, power: number): void {
    const flight = { position: { x: 70, y: 400 }, direction: { x: 1, y: 0 }, speed: 1000 };
    // The projectile's id follows from shotSeq, as in capture: shot 7 is shot_7 in both, which
    // ties the impact to its launch.
    this.room.happen('launch', { shotSeq, power, projectileId: `shot_${shotSeq}`, ...flight });
  }

  /** A hit that captures the fish. */
  capture(fish: AuthorityFish, shotSeq: number, reward: string, fields: Partial<AuthorityRoomEvent> = {}) {
    // The fish leaves the room first, so the next state no longer lists it and only the impact
    // event still names it.
    this.room.removeFish(fish);
    const { id, symbolId } = fish;
    const shot = { shotSeq, projectileId: `shot_${shotSeq}`, nativeWeaponType: 0 };
    this.room.happen('impact', {
      ...shot,
      captured: true,
      capturedFishIds: [id],
      fishId: id,
      symbolId,
      reward,
      ...fields,
    });
  }

  /** The next state's events, and its snapshot. */
  receive(after?: number): { events: Mirror7011BattleEvent[]; snapshot: Mirror7011BattleSnapshot } {
    // The gateway must hold the new state too, since commands read gateway.room and not what
    // receive was given.
    this.gateway.room = this.room.next(after);
    const packets = this.adapter.receive(this.gateway.room);
    // The snapshot is the last packet: of three packets, the first two are events.
    const events = packets.slice(0, -1).map(({ body }) => body as Mirror7011BattleEvent);
    return { events, snapshot: packets.at(-1)!.body as Mirror7011BattleSnapshot };
  }
}

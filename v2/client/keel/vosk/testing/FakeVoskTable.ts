/*
 * Sets up a fake room and gateway around a real KeelVoskAdapter, so that tests can play the
 * authority. A test first changes the room with addFish, launch, capture or grant, then reads the
 * outcome through receive or one of the readers built on it. Each of those readers moves the room
 * on to its next state, so two reads in a row see two different states.
 */
import type { Fields } from '../../../../src/primitives';
import type { AuthorityFish, AuthorityFeatureGrant } from '../../../../src/records/authority';
import { VOSK_CANNONS } from '../../../../src/vosk/cannons';
import type { VoskSourceId } from '../../../../src/vosk/products';
import type {
  VoskAuthorityPacket,
  VoskFeatureEvent,
  VoskImpactEvent,
  VoskScene,
  VoskSourceEvent,
} from '../../../../src/vosk/records';
import { VOSK_SPECIES } from '../../../../src/vosk/species';
import { weaponLevels } from '../../../../src/vosk/weapons';
import { voskWorldStamp } from '../../../../src/vosk/world-stamp';
import { FakeGateway } from '../../testing/FakeGateway';
import { FakeRoom } from '../../testing/FakeRoom';
import { KeelVoskAdapter } from '../KeelVoskAdapter';
import type { VoskEvent } from '../room-state';

const BETS = [10_000, 20_000, 30_000, 40_000, 50_000];
const PLACE = { x: 900, y: 600 };

/** A projection at a table of its own, for tests. Seat 0 is the player's own. */
export class FakeVoskTable {
  readonly room = new FakeRoom();
  readonly gateway: FakeGateway;
  readonly adapter: KeelVoskAdapter;

  constructor(
    readonly sourceId: VoskSourceId,
    presentation: Fields = {},
  ) {
    const settings = {
      weapons: weaponLevels(sourceId).map((level) => ({ level, speed: 1000, catchNum: 1 })),
      allowedPathIds: [101000, 301000, 301001, 301002],
      cannonPositions: VOSK_CANNONS[sourceId],
      sourceSpeeds: Array.from({ length: 24 }, () => 1),
    };
    const world = { ...voskWorldStamp() };
    // The caller's fields come last and replace a whole key: passing settings drops all the
    // defaults above, not just the ones named.
    this.gateway = new FakeGateway(sourceId, { world, specialVisuals: {}, settings, ...presentation }, this.room.scope);
    // Swaps the contents in place, so the gateway keeps the same array.
    this.gateway.selected.powers.splice(0, Infinity, ...BETS);
    const fish = VOSK_SPECIES[sourceId].map(({ symbolId, multiples }) => ({ symbolId, multiple: multiples[0]! }));
    this.gateway.game.fish.push(...fish);
    // Made last, when the gateway already holds its bets and fish.
    this.adapter = new KeelVoskAdapter(this.gateway);
  }

  addFish(symbolId: number, fields: Partial<AuthorityFish> = {}): AuthorityFish {
    return this.room.addFish(symbolId, { pathId: 101000, position: PLACE, rotation: 0, ...fields });
  }

  /** A shot of the first bet's cannon. */
  launch(shotSeq: number, fields: Partial<VoskEvent> = {}): void {
    const launch = {
      shotSeq,
      nativeWeaponType: this.sourceId === 38002 ? 3 : 2,
      position: { x: 576, y: 160 },
      direction: { x: 0, y: 1 },
      speed: 1000,
      aim: PLACE,
      free: false,
    };
    this.room.happen('launch', { ...launch, balanceUnits: '990000', ...fields });
  }

  /** A capture worth ten coins, and the launch before it. */
  capture(shotSeq: number, fish: AuthorityFish, fields: Partial<VoskEvent> = {}): void {
    // The launch takes its defaults; the given fields go to the impact alone, apart from parts,
    // which the removal of the fish gets too.
    this.launch(shotSeq);
    this.room.removeFish(fish, fields.parts);
    const { id: fishId, symbolId } = fish;
    this.room.happen('impact', { shotSeq, captured: true, fishId, symbolId, reward: '100000', ...fields });
  }

  /**
   * Replaces whatever features the room had, so there is one grant at a time. The defaults name no
   * sourceFeature, which readTerms requires. Total and remaining budget are set separately:
   * lowering only budgetTotal to 50000 leaves 100000 remaining, and readTerms refuses that.
   */
  grant(fields: Partial<AuthorityFeatureGrant>): AuthorityFeatureGrant {
    const row = {
      grantId: 'grant_1',
      sessionId: 'session_0',
      seat: 0,
      lockedWeapon: 2,
      power: 10_000,
      remaining: 10,
      budgetTotal: '100000',
      budgetRemaining: '100000',
      expiresAt: this.room.at + 120_000,
      ruleVersion: 'rule-1',
      ...fields,
    };
    this.room.features = [row];
    return row;
  }

  receive(after?: number): VoskAuthorityPacket[] {
    // The gateway must show the new state before the adapter handles it.
    this.gateway.room = this.room.next(after);
    return this.adapter.receive(this.gateway.room);
  }

  /** The events of the next state. */
  events(after?: number): VoskSourceEvent[] {
    return eventsOf(this.receive(after));
  }

  features(after?: number): VoskFeatureEvent[] {
    // Feature events are told apart by having a state field, as their kind may be item or feature.
    return this.events(after).filter((event): event is VoskFeatureEvent & { roomId: string } => 'state' in event);
  }

  impact(after?: number): VoskImpactEvent {
    // Gives the first impact, and undefined despite the type if the state brought none.
    return this.events(after).find((event): event is VoskImpactEvent => event.kind === 'impact')!;
  }

  /** The room as the next state leaves it. */
  scene(after?: number): VoskScene {
    // Relies on the scene being the last packet; the cast doesn't check it.
    return this.receive(after).at(-1)!.body as VoskScene;
  }
}

export const eventsOf = (packets: readonly VoskAuthorityPacket[]): VoskSourceEvent[] =>
  packets.flatMap(({ body }) => (body.type === 'vosk.authority.source' ? [body.event] : []));

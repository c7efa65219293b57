import { between, oneOf, type Random } from '../../authority/random';
import { KeelVoskAdapter } from '../../v2/client/keel/vosk';
import type { Fields } from '../../v2/src/primitives';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import type { VoskAuthorityPacket, VoskBridgeInit, VoskFeatureEvent, VoskScene } from '../../v2/src/vosk/records';
import type { MatchGateway, MatchPlayer } from './match';

/** What a player does in each phase of a feature of his own. */
const STEPS: Readonly<Record<string, string>> = {
  select: 'choose',
  'wheel-ready': 'spin',
  'wheel-spinning': 'reveal',
  'aim-ready': 'aim',
  aimed: 'resolve',
  'bomb-ready': 'spin',
  bombing: 'resolve',
  growing: 'grow',
  shooting: 'shoot',
  resolving: 'resolve',
  ready: 'finish',
};

/** Plays the first family's games as their presentations do, and adds up what he is shown. */
export class VoskPlayer implements MatchPlayer {
  readonly adapter: KeelVoskAdapter;
  readonly init: VoskBridgeInit;
  scene: VoskScene;
  private shots = 0;
  private operations = 0;
  private readonly open = new Map<number, VoskFeatureEvent>();

  constructor(
    readonly gateway: MatchGateway,
    private readonly random: Random,
    private readonly told: Set<string>,
  ) {
    this.adapter = new KeelVoskAdapter(gateway);
    this.init = this.adapter.init();
    this.scene = this.init.snapshot;
  }

  receive(state: AuthorityRoomState): void {
    this.take(this.adapter.receive(state));
  }

  async act(): Promise<unknown> {
    const { random } = this;
    const chance = random();
    if (chance < 0.25) return this.fire();
    if (chance < 0.35) return this.step();
    if (chance < 0.352) return this.adapter.equip({ cannonId: String(oneOf(random, this.init.settings.weapons).level) });
    if (chance < 0.36) return this.useThings();
    return undefined;
  }

  private take(packets: readonly VoskAuthorityPacket[]): void {
    for (const { body } of packets) {
      if (body.type === 'vosk.authority.state') {
        this.scene = body;
        continue;
      }
      const event = body.event as VoskFeatureEvent;
      this.told.add(event.kind);
      if (event.kind !== 'feature' && event.kind !== 'item') continue;
      this.told.add(`${event.state.kind}:${(event.contract as Fields).accounting}`);
      if (event.sessionId !== this.session) continue;
      if (event.state.phase === 'ended') this.open.delete(event.state.eventId);
      else this.open.set(event.state.eventId, event);
    }
  }

  private get session(): string {
    return this.scene.sessions.find(({ seat }) => seat === this.init.ownSeat)!.sessionId;
  }

  private fire(): Promise<unknown> {
    const { random } = this;
    const target = random() < 0.3 ? oneOf(random, this.scene.fish) : undefined;
    return this.adapter.fire({
      seq: ++this.shots,
      cannonId: String(oneOf(random, this.init.settings.weapons).level),
      aimX: between(random, 0, 1920),
      aimY: between(random, 0, 1080),
      ...(target && { targetFishId: target.id, targetGeneration: target.generation }),
    });
  }

  /** The next step of one of his features. */
  private async step(): Promise<unknown> {
    const { random } = this;
    const event = this.open.size > 0 ? oneOf(random, [...this.open.values()]) : undefined;
    if (!event) return undefined;
    const { eventId, stage, phase } = event.state;
    const op = STEPS[phase]!;
    const aims = op === 'aim' || op === 'shoot';
    try {
      return await this.adapter.action({
        eventId,
        stage,
        op,
        ...(op === 'choose' && { choice: between(random, 0, 4) }),
        ...(aims && { aimX: between(random, 0, 1920), aimY: between(random, 300, 800) }),
      });
    } finally {
      this.take(this.adapter.presentation());
    }
  }

  private async useThings(): Promise<unknown> {
    const { adapter, random } = this;
    const { gameType } = this.init;
    const operationId = `item_use_${++this.operations}`;
    if (gameType === 38003) return adapter.prop({ propType: between(random, 1, 3), sequence: this.operations });
    if (gameType === 14003) return undefined;
    const { items } = (await adapter.inventory({ op: 'list' })) as { items: { id: string }[] };
    return items.length > 0
      ? adapter.inventory({ op: 'use', itemId: oneOf(random, items).id, operationId })
      : undefined;
  }
}

import { oneOf, type Random } from '../../authority/random';
import type { Fields } from '../../v2/src/primitives';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import type { FeatureCommand, GatewayFireCommand } from '../../v2/src/records/room-packet';
import type { MatchGateway, MatchPlayer } from '../matches/match';
import { MARK, rubbish } from './rubbish';

const words = (text: string) => text.trim().split(/\s+/);
const SHOT_FIELDS = words('betUnits aimX aimY weapon targetFishId targetGeneration pymMode corvoExtraBetMode');
/** What the families' features read of their commands. */
const FEATURE_FIELDS = words(`
  featureId stage action choice specialId expectedRevision prop itemId power angle bulletId grantId fishId points
  enchantMultiple splitType aimX aimY targetFishId corvoExtraBetMode
`);
/** Under which names states tell what a command calls otherwise. */
const TOLD_AS: Readonly<Record<string, string>> = {
  featureId: 'id',
  specialId: 'id',
  itemId: 'id',
  expectedRevision: 'revision',
};

/** Sends requests that are half right: names out of the room's states, and rubbish in between. */
export class Vandal implements MatchPlayer {
  private readonly kinds: readonly string[];
  private known = new Map<string, unknown[]>();

  constructor(
    readonly gateway: MatchGateway,
    private readonly random: Random,
  ) {
    this.kinds = gateway.table.features.flatMap(({ requests }) => Object.keys(requests ?? {}));
  }

  receive(state: AuthorityRoomState): void {
    if (state.tick % 8 > 0) return;
    if (JSON.stringify(state).includes(MARK)) throw new Error('Rubbish has reached the others.');
    this.known = new Map();
    this.learn({ ...state, players: [], fish: [], projectiles: [] }, '');
  }

  async act(): Promise<unknown> {
    const { random, gateway, kinds } = this;
    if (random() < 0.3 || kinds.length === 0) {
      const shot: Fields = { betUnits: String(gateway.selected.powers[0]), aimX: 500, aimY: 300 };
      if (random() < 0.5) shot[oneOf(random, SHOT_FIELDS)] = rubbish(random);
      return gateway.fire(shot as unknown as GatewayFireCommand);
    }
    const command: Fields = {};
    for (const field of FEATURE_FIELDS) command[field] = this.guess(field);
    return gateway.feature({ ...command, kind: oneOf(random, kinds), operationId: 'operation' } as FeatureCommand);
  }

  private guess(field: string): unknown {
    const { random, known } = this;
    const told = known.get(TOLD_AS[field] ?? field);
    return told && random() < 0.8 ? oneOf(random, told) : rubbish(random);
  }

  private learn(value: unknown, key: string): void {
    if (typeof value === 'number' && !Number.isFinite(value)) throw new Error(`${key} is ${value}.`);
    if (value !== null && typeof value === 'object') {
      for (const [name, inner] of Object.entries(value)) this.learn(inner, name);
    } else {
      this.known.set(key, [...(this.known.get(key) ?? []).slice(-20), value]);
    }
  }
}

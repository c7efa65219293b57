/*
 * A match player that learns names and values from the room's states and puts them into its own
 * commands, mixed with rubbish. Receiving a state refreshes what it knows, and acting draws from
 * that. The same pass over the states is a check: it throws when the mark of the rubbish or a
 * number that isn't finite turns up.
 */
import { between, oneOf } from '../../authority/random';
import type { Fields } from '../../v2/src/primitives';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import type { FeatureCommand, GatewayFireCommand } from '../../v2/src/records/room-packet';
import { Bystander } from '../matches/bystander';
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

/**
 * Sends requests that are half right: names out of the room's states, any weapon with any bet, and rubbish in between. All
 * that the others do like this must still make sense to him.
 */
export class Vandal extends Bystander {
  /**
   * This initializer runs after the parent's constructor and needs the gateway that it has set.
   */
  private readonly kinds = this.gateway.table.features.flatMap(({ requests }) => Object.keys(requests ?? {}));
  private known = new Map<string, unknown[]>();

  override receive(state: AuthorityRoomState): void {
    super.receive(state);
    if (state.tick % 8 > 0) return;
    if (JSON.stringify(state).includes(MARK)) throw new Error('Rubbish has reached the others.');
    // Starting afresh forgets values that the room no longer tells.
    this.known = new Map();
    // Players, fish and projectiles are emptied, so neither their names nor their numbers get into
    // the pass below. The search for the mark above did include them.
    this.learn({ ...state, players: [], fish: [], projectiles: [] }, '');
  }

  override async act(): Promise<unknown> {
    const { random, gateway, kinds } = this;
    // About three acts in ten are shots, or all of them in a game whose features take no requests.
    if (random() < 0.3 || kinds.length === 0) {
      const betUnits = String(oneOf(random, gateway.selected.powers));
      const shot: Fields = { betUnits, aimX: between(random, 0, 1280), aimY: between(random, 0, 720) };
      if (random() < 0.8) shot.weapon = this.weapon();
      // May replace a good bet or weapon, or add a field that the shot didn't have.
      if (random() < 0.5) shot[oneOf(random, SHOT_FIELDS)] = rubbish(random);
      return gateway.fire(shot as unknown as GatewayFireCommand);
    }
    const command: Fields = {};
    for (const field of FEATURE_FIELDS) command[field] = this.guess(field);
    // Kind and operationId come last, so that no guess can replace them and the command reaches a
    // feature that exists.
    return gateway.feature({ ...command, kind: oneOf(random, kinds), operationId: 'operation' } as FeatureCommand);
  }

  private weapon(): unknown {
    // Halves are meant to occur: a draw of 5 gives 2.5, sent as a number or as text.
    const weapon = between(this.random, 0, 26) / 2;
    return this.random() < 0.5 ? weapon : String(weapon);
  }

  private guess(field: string): unknown {
    const { random, known } = this;
    // A featureId, for example, is looked up among the values that states told under "id".
    const told = known.get(TOLD_AS[field] ?? field);
    return told && random() < 0.8 ? oneOf(random, told) : rubbish(random);
  }

  /**
   * Walks the state to its leaves and files each under its nearest name: { feature: { id: 7 } }
   * puts 7 under "id". Items of a list go under their index.
   */
  private learn(value: unknown, key: string): void {
    if (typeof value === 'number' && !Number.isFinite(value)) throw new Error(`${key} is ${value}.`);
    if (value !== null && typeof value === 'object') {
      for (const [name, inner] of Object.entries(value)) this.learn(inner, name);
    } else {
      // Keeps the last 21 values of a name. Repeats stay in, so a frequent value is drawn more
      // often.
      this.known.set(key, [...(this.known.get(key) ?? []).slice(-20), value]);
    }
  }
}

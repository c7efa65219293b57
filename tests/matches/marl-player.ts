/*
 * Simulates a player of the fourth family's games. His first turn logs in, enters and has the room
 * restored; states that come sooner wait until then. Afterwards the messages of states and of his
 * shots pass through `take`, which notes their kinds, hands them to the ledger and queues tasks
 * for later turns. States also open the ledger's accounts and let it observe the raw events.
 */
import { marlRuleRecords } from '../../authority/families/marl/rule-records';
import { between, oneOf, type Random } from '../../authority/random';
import { KeelMarlAdapter } from '../../v2/client/keel/marl';
import { checkMirrorMarlMessages, checkMirrorMarlReply } from '../../v2/src/mirror-marl/bridge';
import type { MirrorMarlMessage, MirrorMarlReply, MirrorMarlWorldStamp } from '../../v2/src/mirror-marl/records';
import type { MarlSourceId } from '../../v2/src/mirror-marl/sources';
import type { Fields } from '../../v2/src/primitives';
import type { AuthorityFish, AuthorityRoomState } from '../../v2/src/records/authority';
import { MarlLedger } from './marl-ledger';
import type { MatchGateway, MatchPlayer } from './match';

/** Shots in flight when a player came in are no news to him: he counts what comes after them. */
const SETTLED_MS = 6000;

/** Something of the player's own that waits for him: a weapon, a laser, a circle. */
type Task = () => Promise<unknown>;

/** Plays the fourth family's games as their presentations do, and adds up what he is shown. */
export class MarlPlayer implements MatchPlayer {
  readonly ledger = new MarlLedger();
  private readonly adapter: KeelMarlAdapter;
  private readonly uid: string;
  private readonly joinedAt: number;
  /**
   * Unset until the login is answered, which is also how `receive` and `act` tell whether he has
   * entered.
   */
  private world: MirrorMarlWorldStamp | undefined;
  private missed: AuthorityRoomState | undefined;
  private lastEvent: number;
  /** He keeps account of the room's money. */
  counts = false;
  private requests = 0;
  private bullets = 0;
  private tasks: Task[] = [];

  constructor(
    readonly gateway: MatchGateway,
    private readonly random: Random,
    /** The messages that were seen, by service and command, and the kinds of fish that were caught. */
    private readonly told: Set<string>,
  ) {
    const sourceId = gateway.game.sourceId as MarlSourceId;
    // `gateway.game` is this gateway's own clone, so the merge touches no other player; it and the
    // tie below precede the adapter, which is built on the altered gateway.
    Object.assign(gateway.game, marlRuleRecords(sourceId));
    tieToPlay(gateway);
    this.adapter = new KeelMarlAdapter(gateway);
    this.uid = gateway.identity.displayId;
    this.joinedAt = gateway.room!.at;
    this.lastEvent = gateway.table.lastEvent;
  }

  receive(state: AuthorityRoomState): void {
    if (!this.world) {
      // Only the latest of the early states is kept, and `enter` plays it once the room is
      // restored.
      this.missed = state;
      return;
    }
    this.take(checkMirrorMarlMessages(this.adapter.receive(state)));
    this.lastEvent = state.events.at(-1)?.eventSeq ?? this.lastEvent;
    this.ledger.observe(state);
    const { accounts } = this.ledger;
    // For one who joined at 1,000,000 ms, accounts open with the first state at 1,006,000 or
    // later.
    if (state.at < this.joinedAt + SETTLED_MS) return;
    this.counts = true;
    for (const { displayId, balanceUnits } of state.players) {
      // The balance already contains what this state's messages paid, so an account is opened only
      // after they were taken; opened earlier, it would count them twice. Later states leave an
      // open account as it is.
      if (!accounts.has(displayId)) accounts.set(displayId, Number(balanceUnits));
    }
  }

  /** Shows him what has happened since the last state: until then he still has what was just paid. */
  catchUp(): void {
    this.receive(this.gateway.state(this.lastEvent));
  }

  async act(): Promise<unknown> {
    if (!this.world) return this.enter();
    const { random } = this;
    const chance = random();
    if (chance < 0.25) return this.fire();
    // Tasks are done oldest first, one per turn; with an empty queue the turn passes.
    if (chance < 0.35) return this.tasks.shift()?.();
    if (chance < 0.36) return this.ask(21, 10, { multi: oneOf(random, this.gateway.selected.powers) });
    if (chance < 0.38) return this.changeMode();
    return undefined;
  }

  /** What a game that starts anew is told of the room. */
  async restored(adapter = this.adapter): Promise<MirrorMarlMessage[]> {
    // The messages are returned without passing through `take`: `enter` does that itself, while a
    // mere comparison of views leaves the ledger alone.
    const room = await this.ask(21, 2, {}, adapter);
    const fish = await this.ask(21, 4, {}, adapter);
    return [...room.messages, ...fish.messages];
  }

  /** The same, for a player who comes in at this moment. */
  async newcomer(): Promise<MirrorMarlMessage[]> {
    const adapter = new KeelMarlAdapter(this.gateway);
    // The second adapter needs no login here, because `ask` sends the world stamp that this player
    // already has.
    await this.ask(21, 0, { type: 1 }, adapter);
    return this.restored(adapter);
  }

  async ask(service: number, cmd: number, body: Fields, adapter = this.adapter): Promise<MirrorMarlReply> {
    const { selected, scope } = this.gateway;
    const operationId = `marl_${'0'.repeat(32)}_${++this.requests}`;
    const { releaseId: templateId } = selected;
    const reply = await adapter.request({
      templateId,
      operationId,
      service,
      cmd,
      body,
      clientWorld: this.world,
      scope,
    });
    return checkMirrorMarlReply(reply);
  }

  private async enter(): Promise<void> {
    const login = await this.ask(1, 0, {});
    const { version, pathCatalogHash } = login.world!;
    // Set before the next request, since `ask` sends it along as `clientWorld`.
    this.world = { version, pathCatalogHash };
    await this.ask(21, 0, { type: 1 });
    this.take(await this.restored());
    if (this.missed) this.receive(this.missed);
  }

  private async fire(): Promise<void> {
    const { random, gateway } = this;
    const swimming = gateway.room!.fish.filter(({ bornAt }) => bornAt <= gateway.room!.at);
    return this.fireAt(random() < 0.4 ? numberOf(oneOf(random, swimming)) : '0');
  }

  private async fireAt(fishid: string): Promise<void> {
    const { random, gateway } = this;
    const multi = oneOf(random, gateway.selected.powers);
    const shot = { multi, angel: between(random, -80, 80), bulletid: String(++this.bullets), fishid };
    this.take((await this.ask(21, 8, shot)).messages);
  }

  private async changeMode(): Promise<void> {
    if (this.gateway.game.sourceId !== 5009) return;
    const { random } = this;
    // The list is built in full first, so the multiple and the type are both drawn even when
    // neither is used.
    const [cmd, body] = oneOf<[number, Fields]>(random, [
      [49, { multiple: oneOf(random, [1, 3, 5]) }],
      [61, { type: oneOf(random, [0, 31, 32]) }],
      [64, {}],
    ]);
    this.take((await this.ask(21, cmd, body)).messages);
  }

  private take(messages: readonly MirrorMarlMessage[]): void {
    for (const message of messages) {
      const { service, cmd, body } = message;
      this.told.add(`${service}/${cmd}`);
      for (const { type } of (body.fish_killed ?? []) as Fields[]) this.told.add(`x${type}`);
      this.ledger.take(message);
      const isOwn = [body.uid, body.role_id].includes(this.uid);
      const task = this.taskOf(message, isOwn);
      if (task) this.tasks.push(task);
    }
  }

  /**
   * The first match wins, so a message gives rise to one task at most. Angles and places are drawn
   * when the task runs, not when it is queued.
   */
  private taskOf({ service, cmd, body }: MirrorMarlMessage, isOwn: boolean): Task | undefined {
    const { random } = this;
    if (service === 37 && cmd === 0 && isOwn && body.state === 1) {
      return () => this.ask(37, 1, { angel: between(random, -60, 60) });
    }
    if (service === 38 && cmd === 6 && isOwn && body.grant_phase === 1) return () => this.useWeapon(body);
    const circle = (body._marlStage2Circle ?? body._marlStage2Restore) as Fields | undefined;
    if (circle?.uid === this.uid) return () => this.playCircle(circle);
    const pearl = body._marlStage2Pearl as Fields | undefined;
    if (pearl?.uid === this.uid && pearl.orderId !== undefined) return () => this.confirm(57, pearl);
    const festival = body._marlTanabataOwned as { fishIds?: string[] } | undefined;
    // Of several owned fish only the first is shot at.
    const [own] = festival?.fishIds ?? [];
    if (own === undefined) return undefined;
    return () => this.fireAt(own);
  }

  private async useWeapon({ weapon_type, grant_bulletid }: Fields): Promise<void> {
    const { random, gateway } = this;
    const place = () => ({ x: between(random, 0, 1280), y: between(random, 0, 720), angel: 10 });
    // Types are told apart by their remainder after division by 35: 17 and 52 both leave 17 and
    // get three bomb places, while 18 and 53 leave 18 and name a fish.
    const bombs = Number(weapon_type) % 35 === 17 ? [place(), place(), place()] : [];
    const fish = gateway.room!.fish.filter(
      ({ kind = 'fish', bornAt }) => kind === 'fish' && bornAt <= gateway.room!.at,
    );
    const weapon = {
      lifeTime: '3',
      bulletid: grant_bulletid,
      angel: between(random, -80, 80),
      bomb: bombs,
      fish_id: Number(weapon_type) % 35 === 18 ? numberOf(oneOf(random, fish)) : '0',
      related_fish: [],
    };
    this.take((await this.ask(38, 3, { weapon_type, weapon })).messages);
  }

  private async playCircle(circle: Fields): Promise<void> {
    if (circle.kind === 'variant') await this.confirm(52, circle);
    // A variant is confirmed with 52 first; 45 then queues behind whatever else waits, and isn't
    // queued at all if 52 throws.
    this.tasks.push(() => this.confirm(45, circle));
  }

  private confirm(command: number, { epoch, scopeId, id }: Fields): Promise<unknown> {
    return this.ask(21, command, { _marlStage2Receipt: { version: 1, epoch, scopeId, id, command } });
  }
}

/**
 * The room's 'fish_123' goes into an order as '123'.
 */
const numberOf = ({ id }: AuthorityFish) => id.slice('fish_'.length);

/** In play the room's state comes with a shot's answer, and tiers can be chosen before a room is entered. */
function tieToPlay(gateway: MatchGateway): void {
  // Bound before the methods are replaced; the new `fire` would otherwise call itself.
  const fire = gateway.fire.bind(gateway);
  const install = async () => (gateway.room = gateway.state(gateway.table.lastEvent));
  Object.assign(gateway, {
    selectTier: () => undefined,
    snapshot: install,
    fire: async (...shot: Parameters<typeof fire>) => {
      const reply = await fire(...shot);
      // The new state is in place before the reply is returned, so the caller finds the room as it
      // is after the shot.
      await install();
      return reply;
    },
  });
}

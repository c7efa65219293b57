import { CORVO_SOURCE_ID, corvoGeometryVersion } from '../../../../../v2/src/mirror-corvo/geometry';
import type { MirrorCorvoMessage } from '../../../../../v2/src/mirror-corvo/records';
import { replaceMember } from '../../../../../v2/client/vosk-page/replace';
import { Undos } from '../../../../../v2/client/vosk-page/Undos';
import { fail, isInteger, isRecord, requireValue, type Fields } from '../../../../../v2/src/primitives';
import type { ServerMs } from '../../../../../v2/src/records/authority';
import type { HostedGame } from '../page';
import { takeSteps } from '../steps';
import { changeGame } from './changes';
import { Pond } from './Pond';
import { PredictedShots } from './PredictedShots';
import { emptyReport } from './report';
import { SceneShow } from './SceneShow';
import { SyncFilters } from './sync-filters';
import { WonWeapons } from './WonWeapons';

const TIERS = ['0', '1', '2'];
const MOST_BETS = 256;
/** The authority's amounts for a coin, and the game's own. */
const BOUND_SCALE = 10_000;
const PLAIN_SCALE = 100;

interface RoomBets {
  readonly values: readonly number[];
  readonly enabled: boolean;
}

const areBets = (bets: unknown): bets is number[] =>
  Array.isArray(bets) &&
  isInteger(bets.length, 1, MOST_BETS) &&
  bets.every((bet, i) => isInteger(bet, 1) && bet > ((bets[i - 1] as number | undefined) ?? 0));

/** Keeps the hosted game in step with the authority's room. */
export class MirrorCorvoWorld {
  readonly debug = emptyReport();
  readonly pond: Pond;
  readonly scene: SceneShow;
  readonly shots: PredictedShots;
  private readonly filters: SyncFilters;
  private readonly weapons: WonWeapons;
  private readonly undos = new Undos();
  private scale = PLAIN_SCALE;
  private allowedBets: readonly number[] = [];
  private roomBets: readonly RoomBets[] = [];
  private hasCurrency = false;
  private isPatched = false;
  private isDisposed = false;
  /** What the authority's clock is ahead of ours. */
  private offset = 0;

  constructor(
    readonly game: HostedGame,
    /** Told of what goes wrong without keeping anything else from being shown. */
    private readonly failed: (error: unknown) => void = () => {},
  ) {
    this.pond = new Pond(game, this.debug);
    this.scene = new SceneShow(game, this.pond, this.debug);
    this.shots = new PredictedShots(game, this.debug);
    this.filters = new SyncFilters(this.pond, this.debug);
    // Without a binding the game counts in tenths of what weapons are told in.
    this.weapons = new WonWeapons(game, this.filters.ended, () => (this.isBound ? 1 : 10));
  }

  /** The authority's time. */
  get now(): ServerMs {
    return performance.now() + this.offset;
  }

  /** Whether the room's amounts are the authority's own. */
  get isBound(): boolean {
    return this.scale === BOUND_SCALE;
  }

  configure(contract: unknown): void {
    this.pond.configure(contract);
  }

  configureCurrency(scale: number, bets: readonly number[] = []): void {
    const isScale = scale === PLAIN_SCALE || (scale === BOUND_SCALE && areBets(bets));
    requireValue(!this.hasCurrency && isScale, 'MIRROR_CORVO_AMOUNT_SCALE');
    this.scale = scale;
    this.allowedBets = [...bets];
  }

  /** The bets of a tier, as the lobby asks for them. */
  betsOf(room: number, min: number, max: number): number[] {
    const bets = this.roomBets[room];
    if (!bets?.enabled || this.allowedBets.length === 0) return fail('ROOM_CLOSED');
    requireValue(min === bets.values[0] && max === bets.values.at(-1), 'MIRROR_CORVO_BET_BINDING');
    return [...bets.values];
  }

  // ── What the room tells ────────────────────────────────────────────────────────────────────────────────────────

  /** Takes a batch of messages and gives those that the game itself is to have. What can't be taken costs only itself. */
  receive(messages: readonly MirrorCorvoMessage[]): MirrorCorvoMessage[] {
    return messages.flatMap((message) => {
      try {
        return this.take(message) ?? [];
      } catch (error) {
        this.failed(error);
        return [];
      }
    });
  }

  private take(message: MirrorCorvoMessage): MirrorCorvoMessage | undefined {
    const body = message.body ?? {};
    switch (message.command) {
      case 'EV_SG_LOBBY_INFO':
        if (this.isBound) this.readBets(body.roomInfo);
        return message;
      case 'EV_SG_OTHERS_LOGOUT':
        this.shots.leave(body.location);
        this.weapons.leave(body.location);
        return message;
      case 'EV_SG_SYNC': {
        if (!Array.isArray(body.entity)) return message;
        const entity = this.filters.pass(body.entity);
        return entity.length > 0 ? { ...message, body: { ...body, entity } } : undefined;
      }
      case 'V2_WORLD':
        this.readWorld(body);
        return this.poll();
      case 'V2_LIGHTNING_STATE':
        this.weapons.takeLightning(body.weapons);
        return this.poll();
      case 'V2_GAUSS_STATE':
        this.weapons.takeGauss(body.weapons);
        return this.poll();
      case 'V2_LIGHTNING_METER':
        return void this.weapons.restoreMeter(body);
      case 'V2_REMOVE':
        for (const id of Array.isArray(body.ids) ? body.ids : []) this.pond.remove(String(id));
        return;
      // The line may tell the end of a gauss cannon by itself. Our own client doesn't: the last sync row has the balance.
      case 'V2_GAUSS_FINISHED':
        if (isInteger(body.userPoint)) this.game.proxy('PlayersProxy')?.user?.updatePoint(body.userPoint, this.now);
        return;
      case 'V2_FIRE_REJECTED':
        return void this.shots.reject(body);
      case 'V2_FIRE_ACCEPTED':
        return void this.shots.accept(body);
      case 'V2_BULLET_END':
        return void this.shots.end(body);
      default:
        return message;
    }
  }

  private readBets(rooms: unknown): void {
    const isComplete = isRecord(rooms) && Object.keys(rooms).sort().join() === TIERS.join();
    requireValue(isComplete, 'MIRROR_CORVO_CATALOG_TIERS');
    this.roomBets = TIERS.map((tier) => {
      const { betValues: values, minBet, maxBet, enabled } = rooms[tier] as Fields;
      const isBound =
        areBets(values) && minBet === values[0] && maxBet === values.at(-1) && typeof enabled === 'boolean';
      return isBound ? { values, enabled } : fail('MIRROR_CORVO_BET_BINDING');
    });
  }

  private readWorld({ geometryVersion, sourceId, at, fish, presentation }: Fields): void {
    const isOurs = geometryVersion === corvoGeometryVersion && sourceId === CORVO_SOURCE_ID && this.pond.catalog;
    requireValue(isOurs && Number.isFinite(at) && Array.isArray(fish), 'MIRROR_CORVO_WORLD');
    this.offset = Number(at) - performance.now();
    this.scene.install(presentation);
    this.pond.take(fish);
  }

  // ── Step by step ───────────────────────────────────────────────────────────────────────────────────────────────

  /** Brings the game up to date, as far as it can be. */
  poll(): undefined {
    if (!this.isDisposed) takeSteps(this.debug, () => this.step());
  }

  private step(): void {
    const { game, pond, scene, now, debug } = this;
    takeSteps(debug, () => this.setCurrency());
    if (!game.mod('ScriptProxy')) return;
    if (!this.isPatched) {
      this.isPatched = true;
      changeGame(this, this.undos);
    }
    takeSteps(debug, () => scene.update(now));
    if (!pond.isOpen) return;
    debug.ready = true;
    takeSteps(
      debug,
      () => pond.applyPaths(),
      () => pond.placeCannons(),
      () => pond.tellScreen(),
      () => this.weapons.sync(now, this.failed),
      () => scene.showExtraBets(),
      // Fish that come and go unseen never have to be made.
      () => game.page.document.hidden || pond.sync(now),
      () => scene.updateActs(),
    );
  }

  private setCurrency(): void {
    const config = this.hasCurrency ? undefined : this.game.single('ConfigProxy');
    if (!config) return;
    this.hasCurrency = true;
    this.undos.add(replaceMember(config, 'moneyRatio', this.scale));
    this.undos.add(replaceMember(config, 'decimalPoint', this.isBound ? 4 : 2));
  }

  dispose(): void {
    if (this.isDisposed) return;
    this.isDisposed = true;
    this.undos.run();
    for (const part of [this.pond, this.shots, this.filters, this.weapons]) part.clear();
    this.scene.dispose();
  }
}

import path from 'node:path';
import { createCanvas } from '@napi-rs/canvas';
import { vi } from 'vitest';
import { AccountBook } from '../../authority/accounts/account-book';
import { Sessions } from '../../authority/accounts/sessions';
import { Arcade, type Placement } from '../../authority/arcade';
import { allGames, catalogOf } from '../../authority/games';
import { seededRandom } from '../../authority/random';
import type { Room as Played, Seat } from '../../authority/rooms/room';
import { seated } from '../../authority/rooms/seating';
import { registration } from '../../authority/testing/player';
import { assets, frames, SceneNode } from '../../engine/index';
import { fetchProjection } from '../../v2/client/keel/gateway/projections';
import { hallWallet } from '../../v2/client/keel/KeelCatalog';
import { pagePlatform, type HttpPort, type SocketPort } from '../../v2/client/keel/platform';
import { calls, state } from '../../v2/client/main';
import { usePackageAccess } from '../../v2/client/pym/art';
import { plainPackages } from '../../v2/client/pym/art/plain-packages';
import { preparePymTierLobbyAssets } from '../../v2/client/pym/lobby/lobby-art';
import { preparerOf } from '../../v2/native-client/room/native-room';
import { loadPymBattle } from '../../v2/native-client/room/pym-battle';
import type { Room } from '../../v2/native-client/room/Room';
import { CurrentV2 } from '../../v2/native-client/session/CurrentV2';
import { friendly } from '../../v2/native-client/texts';
import { prepareArtwork } from '../../v2/native-client/tiers/tier-scenes';
import { codeOf, fail } from '../../v2/src/primitives';
import { familyOf } from '../../v2/src/primitives/sources';
import type { HallRoom } from '../../v2/src/records/hall';
import type { RoomPacket } from '../../v2/src/records/room-packet';
import { installPackage } from '../disguised/install';
import type { PackageFiles } from '../disguised/package-files';
import { drawnGame } from '../installed-game';
import { OtherAuthority, type HabitName } from '../matches/habits';
import { Neighbours } from './neighbours';
import { speakAs } from './other-authority';
import type { PageRoom } from './PageRoom';
import { screen } from './screen';
import { slowSocket } from './slow-line';
import { VIEWS, type View } from './views';
import { trueTime } from './true-time';

export const FRAME_MS = 1000 / 30;
const WELCOME = 10 ** 11;
/** How often the hall does. */
const LOOK_MS = 3000;
/** A bad moment of the authority may last nearly as long. */
const LONGEST_LOSS_MS = 15_000;

/** In units. */
interface Money {
  readonly shown: number;
  readonly booked: number;
}

export interface TableOptions {
  readonly sourceId: number;
  readonly seed: number;
  /** Where he sits at a full table. Without it he is alone. */
  readonly seatNumber?: number;
  /** From the player to the authority, and as long back. */
  readonly oneWayMs: number;
  /** The feature that the authority brings up from the beginning. */
  readonly show?: string;
  /** His device draws so rarely. */
  readonly frameMs?: number;
  /** The game's own page, in place of the app's room. */
  readonly page?: PageRoom;
  /** The game's package, where it isn't the one that has been drawn. */
  readonly files?: PackageFiles;
  /** What his authority does otherwise than ours. */
  readonly habits?: readonly HabitName[];
}

/** A game's room as the app opens it, before the true authority at the other end of a slow line. Time passes only with `frame`. */
export class Table {
  readonly random;
  /** All that the player has read since he came in. */
  readonly told: string[] = [];
  view!: View;
  /** His room and seat at the authority. */
  played!: Played;
  seat!: Seat;
  readonly neighbours;
  readonly session;
  private readonly authority;
  private readonly book;
  private readonly arcade;
  private socket!: SocketPort;
  private chosen!: HallRoom;
  /** Nothing in the second family, whose battle is the web client's. */
  private room: Room | undefined;
  /** He leaves: it isn't worth a word that his room ends. */
  private isOver = false;
  /** The client has led him out of the room. */
  private isOut = false;

  private constructor(
    readonly options: TableOptions,
    book: AccountBook,
  ) {
    const random = seededRandom(options.seed);
    const games = allGames();
    const sessions = new Sessions(trueTime);
    const arcade = new Arcade({ games, book, clock: trueTime, random, show: options.show });
    const { userId } = book.register(registration('anna'), { salt: '', key: '' } as never);
    const replies: Record<string, (token: string) => object> = {
      catalog: () => structuredClone(catalogOf(games)),
      login: () => ({ token: sessions.open(userId), userId }),
      me: (token) => {
        sessions.userOf(token);
        const { displayId, nickname, balance, version } = book.current(userId);
        return { userId, displayId, nickname, balanceUnits: String(balance), version };
      },
    };
    const http: HttpPort = async (url, { headers }) => {
      try {
        const reply = replies[path.basename(url)]!(headers?.Authorization?.replace('Bearer ', '') ?? '');
        return { ok: true, status: 200, json: async () => reply };
      } catch (error) {
        const refusal = this.authority.say({ ok: false, error: codeOf(error) });
        return { ok: false, status: 401, json: async () => refusal };
      }
    };
    this.random = random;
    this.book = book;
    this.arcade = arcade;
    const { published } = games.find((game) => game.published.sourceId === options.sourceId)!;
    this.authority = new OtherAuthority(published, options.habits ?? []);
    this.neighbours = new Neighbours(arcade, book, published, random);
    this.session = new CurrentV2({} as never, http, () => {
      this.socket = slowSocket(options.oneWayMs, random, { arcade, book, sessions, clock: trueTime });
      return this.socket;
    });
  }

  static async open(options: TableOptions): Promise<Table> {
    const table = new Table(options, await AccountBook.open({ clock: trueTime, welcomeUnits: WELCOME }));
    await table.enter();
    return table;
  }

  private async enter(): Promise<void> {
    const { options, session, book, authority } = this;
    const { sourceId, seatNumber, page } = options;
    speakAs(authority);
    authority.change({ book });
    // A page brings its own files.
    if (!page) this.install();
    vi.stubGlobal('document', { createElement: () => createCanvas(1, 1) });
    // Nothing may depend on when the machine turns to a message port.
    Object.assign(pagePlatform, { soon: (work: () => void) => pagePlatform.after(0, work) });
    if (seatNumber !== undefined) this.neighbours.sitDown(seatNumber);
    const { rooms } = await session.login('anna', '');
    this.chosen = await this.choose(rooms.filter(({ keel }) => keel?.sourceId === sourceId));
    await fetchProjection(sourceId);
    await this.sitDown();
    const { played } = this;
    if (seatNumber !== undefined) this.neighbours.sitDown(played.rules.seats - seated(played).length);
    authority.change({ room: played });
  }

  /** Opens the room that he has chosen, for the first time or again. */
  async sitDown(): Promise<void> {
    const entered = vi.spyOn(this.arcade, 'enter');
    await this.show(this.chosen);
    const { room: played, seat } = entered.mock.results[0]!.value as Placement;
    entered.mockRestore();
    Object.assign(this, { played, seat, isOver: false, isOut: false });
    this.told.length = 0;
    const { sourceId, page } = this.options;
    this.view = page ?? VIEWS[familyOf(sourceId)!](this.room?.['family']);
  }

  private show(chosen: HallRoom): Promise<void> {
    const { sourceId, page } = this.options;
    if (page) return this.enterPage(chosen, page);
    return familyOf(sourceId) === 'pym' ? this.enterBattle(chosen) : this.enterRoom(chosen);
  }

  private async enterPage(chosen: HallRoom, page: PageRoom): Promise<void> {
    const follow = (packet: RoomPacket) => (packet.event === 'room.left' ? this.closed('') : page.follow(packet));
    const gateway = await this.until(this.session.open(follow, this.closed));
    await this.until(page.enter(gateway, chosen));
  }

  private install(): void {
    const { sourceId, files = drawnGame(sourceId) } = this.options;
    installPackage(files);
    if (familyOf(sourceId) !== 'pym') return;
    const home = `games/${sourceId}/`;
    assets.source = {
      bytes: async (file) => new Uint8Array(files.get(file.replace(home, '')) ?? fail('FILE_REFUSED')).buffer,
    };
    usePackageAccess(plainPackages('games/'));
  }

  /** Takes the first room in the game's lobby. */
  private async choose(rooms: readonly HallRoom[]): Promise<HallRoom> {
    const { sourceId, page } = this.options;
    if (page) return rooms[0]!;
    const scene = await prepareArtwork({ sourceId, rooms, player: this.session.api.wallet! });
    if (!scene) await preparePymTierLobbyAssets(sourceId);
    return scene?.(new SceneNode(), () => {}).slots[0]?.room ?? rooms[0]!;
  }

  private async enterRoom(chosen: HallRoom): Promise<void> {
    const prepare = await preparerOf(chosen.keel!.sourceId)!();
    const create = await prepare(chosen);
    const gateway = await this.until(this.session.open((packet) => this.room?.receive(packet), this.closed));
    const { status, closed } = this;
    this.room = create({ root: screen.root, gateway, room: chosen, status, closed, openRules() {} }) as Room;
    await this.until(this.room.enter());
  }

  private async enterBattle(chosen: HallRoom): Promise<void> {
    const { session, status, closed } = this;
    const battle = await loadPymBattle();
    await calls.loadPymPack(chosen.keel!.sourceId);
    const gateway = await this.until(session.open(battle.receiveNativeBattlePacket, closed));
    const host = { root: screen.root, gateway, status, returnToHall: async (words: string) => closed(words) };
    const { api } = session;
    await this.until(battle.enterNativePym(host, hallWallet(api.wallet!, api.rooms), chosen));
  }

  private readonly status = (words: string): void => {
    if (words) this.told.push(friendly(words));
  };

  private readonly closed = (reason: string): void => {
    this.isOut = true;
    if (!this.isOver) this.told.push(`out of the room: ${reason}`);
  };

  get hand() {
    return this.room?.hand ?? state.hand;
  }

  /** What the hall shows of his money once he has left, and the books beside it. */
  leave(): Promise<Money> {
    return this.goHome(() => this.until(this.room ? this.room.leave() : calls.leaveRoom()));
  }

  /** The same once the authority has ended his seat, and the client has led him out. */
  loseSeat(): Promise<Money> {
    return this.goHome(async () => {
      this.arcade.remove(this.seat.player.userId);
      const latest = trueTime() + LONGEST_LOSS_MS;
      while (!this.isOut && trueTime() < latest) await this.frame();
      if (!this.isOut) fail('STILL_IN_ROOM');
      await this.until(this.session.refreshWallet());
    });
  }

  /** What he reads on the way out isn't worth a word. */
  private async goHome(goOut: () => Promise<void>): Promise<Money> {
    const told = [...this.told];
    this.isOver = true;
    await goOut();
    await this.until(this.session.close());
    this.room?.dispose();
    this.told.splice(0, Infinity, ...told);
    const { balance } = this.book.current(this.seat.player.userId);
    return { shown: Number(this.session.api.wallet!.balanceUnits), booked: balance };
  }

  /** His line breaks. Gives how long the hall then asks for what he has left in the room. */
  async loseLine(): Promise<number> {
    this.isOver = true;
    this.socket.close();
    this.socket.onclose?.();
    this.room?.dispose();
    const since = Date.now();
    while ((await this.until(this.session.settleLost())) === 'awaited') await vi.advanceTimersByTimeAsync(LOOK_MS);
    return Date.now() - since;
  }

  async frame(): Promise<void> {
    await vi.advanceTimersByTimeAsync(this.options.frameMs ?? FRAME_MS);
    frames.run(performance.now());
  }

  private async until<Result>(work: Promise<Result>): Promise<Result> {
    let isDone = false;
    const end = () => void (isDone = true);
    work.then(end, end);
    while (!isDone) await this.frame();
    return work;
  }
}

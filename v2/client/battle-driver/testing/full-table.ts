import { choose } from '../../../src/hand/hand';
import { SemanticStatus } from '../../../../client/src/platform/BrowserSemantics';
import { ViewportLayout } from '../../../../client/src/ui/ViewportLayout';
import { assets, SceneNode, startStage, type Stage } from '../../../../engine/index';
import { cannonPosition } from '../../../src/combat/domain';
import { weaponFlight } from '../../../src/pym/weapon-flight';
import type { Point } from '../../../src/records/geometry';
import type { HallRoom } from '../../../src/records/hall';
import type { PymCapture } from '../../../src/records/pym';
import type { ViewFish } from '../../../src/records/view-fish';
import type { LaunchBody, Snapshot } from '../../battle-base/records';
import { bindCalls, bindPart as bindSession, calls, roomLifecycle, state } from '../../main';
import { usePackageAccess } from '../../pym/art';
import { plainPackages } from '../../pym/art/plain-packages';
import { setPymMode } from '../controls/attack-mode';
import { driver, type Scene } from '../driver';
import { addFish } from '../fish/battle-fish';
import { impact } from '../hits/impact';
import { bindPart } from '../index';
import { launch } from '../shots/launch';

const PACK = 7001;
const SEATS = 4;
export const FRAME_MS = 1000 / 60;
/** Each seat fires this often, in frames. */
const SHOT_EVERY = 10;
const BET = 100;
/** The server tells where the fish are every so many frames, and where each will be so much later. */
const POSES_EVERY = 3;
const AHEAD_MS = 30;
/** Kinds of ordinary fish. */
const ORDINARY = 17;
/** Among the ordinary fish swim some that bring weapons, and one or two of the big ones. */
const BIG_EVERY = 16;
const BIG = [200, 104, 201, 102, 202];

export interface FullTableOptions {
  /** Where the sample art and the game packages lie. */
  readonly site: string;
  readonly fish: number;
  /** How long a shot flies. */
  readonly flightMs: number;
  /** Every so many shots one catches its fish; without it none hits. */
  readonly catchEvery?: number;
}

/** A 7001 room with all seats taken, in a page of its own. It and the server beside it live in a time of their own. */
export class FullTable {
  private now = performance.now();
  private frames = 0;
  private frame = 0;
  private born = 0;
  private hits = 0;
  /** Shots on their way, the oldest first. */
  private readonly flying: { seat: number; seq: number; at: number }[] = [];

  private constructor(
    readonly stage: Stage,
    private readonly options: FullTableOptions,
  ) {}

  static async open(options: FullTableOptions): Promise<FullTable> {
    const { site } = options;
    const { source } = assets;
    assets.source = { bytes: (url) => source.bytes(url.startsWith('fishing/') ? site + url : url) };
    const stage = await startStage({ autoStart: false });
    // The page's buttons show only once it says that it is ready.
    const status = Object.assign(new SemanticStatus(), { id: 'tidewyn-accessible-status' });
    status.dataset.uiReady = 'ready';
    const table = new FullTable(stage, options);
    performance.now = () => table.now;
    state.design = stage.root.add(new SceneNode('design').size(1280, 720));
    new ViewportLayout(state.design);
    bindSession();
    bindPart();
    // The player's own shots are told like those of the others.
    bindCalls({ rpc: async () => ({}) as never });
    usePackageAccess(plainPackages(`${site}games/`));
    await calls.loadPymPack(PACK);
    await calls.ensureBattle(false);
    table.enter(driver.scene!);
    return table;
  }

  /** As a player enters the room; he then locks a fish. */
  private enter({ view }: Scene): void {
    const powers = [BET, 500, 1000];
    view.setPymSource(PACK, BET);
    view.open('', powers, BET, 'fishing/bg01.jpg', 'beginner');
    view.field.visible = true;
    const currentType = { productId: 'game' } as HallRoom;
    Object.assign(state, { screen: 'battle', me: 'user0', power: BET, currentType, ws: { readyState: 1 } });
    calls.install(this.snapshot());
    calls.mountPymPresentation(PACK, roomLifecycle.capture(), state.route!, currentType.productId);
    setPymMode('lock');
    const { id, generation, species } = [...driver.fish.values()][1]!.data;
    choose(state.hand, { id, generation, kind: species });
  }

  /** The time of the next frame, with news from the server. */
  news(): number {
    this.frame += 1;
    const seat = this.frame % SHOT_EVERY;
    if (seat < SEATS) this.launch(seat);
    if (this.options.catchEvery) while (this.flying[0] && this.flying[0].at <= this.now) this.hit(this.flying.shift()!);
    return this.quiet();
  }

  /** The time of the next frame, without news from the server but where the fish are. */
  quiet(): number {
    this.now += FRAME_MS;
    if (++this.frames % POSES_EVERY === 0) this.pose();
    return this.now;
  }

  private pose(): void {
    for (const fish of driver.fish.values()) {
      const { bornAt, position } = fish.data;
      Object.assign(position!, this.swim(fish.data.id, this.now - bornAt));
      fish.data.next = this.swim(fish.data.id, this.now - bornAt + AHEAD_MS);
      fish.poseAt = this.now;
    }
  }

  /** No two shots leave the same. */
  private get balance(): string {
    return String(1_000_000 - this.frame);
  }

  /** Each fish has a ring of its own. */
  private swim(id: string, age: number): Point {
    const i = Number(id.slice(4));
    const turn = i + age / (2000 + (i % 5) * 300);
    return { x: 160 + ((i * 211) % 960) + 100 * Math.cos(turn), y: 130 + ((i * 97) % 460) + 70 * Math.sin(turn) };
  }

  private snapshot(): Snapshot {
    const members = Array.from({ length: SEATS }, (_, seat) => ({
      sessionId: `session${seat}`,
      userId: `user${seat}`,
      nickname: `${seat}`,
      seat,
      balance: this.balance,
      magazine: null,
    }));
    return {
      at: this.now,
      room: { roomId: 'room', epoch: 1, members },
      world: { gamePack: `dragon${PACK}-v1`, background: 1 },
      fish: Array.from({ length: this.options.fish }, () => this.spawn()),
      rules: { speed: 35 },
      features: { enabled: true },
    };
  }

  /** Ordinary fish of every kind, all over the field. */
  private spawn(): ViewFish {
    const i = this.born++;
    const symbol = i % BIG_EVERY ? i % ORDINARY : BIG[(i / BIG_EVERY) % BIG.length]!;
    const id = `fish${i}`;
    const bornAt = this.now - (i % 80) * 100;
    const age = this.now - bornAt;
    const places = { position: this.swim(id, age), next: this.swim(id, age + AHEAD_MS) };
    return { id, generation: 1, species: `dragon${PACK}_${symbol}`, pathKey: '', bornAt, ...places };
  }

  private launch(seat: number): void {
    const { frame: seq, now: at } = this;
    const { flightMs } = this.options;
    const aim = { x: 200 + ((seq * 37) % 880), y: 360 };
    const speed = 900;
    const pymMode = seat ? 'normal' : 'lock';
    const flight = weaponFlight(cannonPosition(seat), aim, { speed: (speed * flightMs) / 6000, bounces: 16 });
    const shot: LaunchBody = {
      sessionId: `session${seat}`,
      seq,
      seat,
      power: BET,
      balance: this.balance,
      at,
      pymMode,
      shotIntervalMs: SHOT_EVERY * FRAME_MS,
      combat: {
        weaponId: 1,
        projectiles: [{ id: `shot${seq}`, startDelayMs: 0, flight, speed }],
        mechanic: { pymMode, dragon7001: { type: 0 } },
      },
    };
    launch(shot);
    this.flying.push({ seat, seq, at: at + flightMs });
  }

  private hit({ seat, seq }: { seat: number; seq: number }): void {
    const fish = [...driver.fish.values()][seq % driver.fish.size]!;
    const { x, y } = fish.node;
    const isCaught = ++this.hits % this.options.catchEvery! === 0;
    const capture = { fishId: fish.data.id, species: fish.data.species, generation: 1, x, y, reward: 20 * BET };
    impact({
      roomId: 'room',
      sessionId: `session${seat}`,
      shotSeq: seq,
      roomSeq: seq,
      balance: this.balance,
      at: this.now,
      combat: {
        weaponId: 1,
        seat,
        projectiles: [],
        impacts: [{ x, y, fishId: fish.data.id }],
        captures: isCaught ? [{ ...capture, payout: { multiple: 20 } } as PymCapture] : [],
        bonus: { gold: '0', fish: '0' },
        mechanic: { endedProjectileIds: [`shot${seq}`], dragon7001: { type: 0 } },
      },
    });
    if (isCaught) addFish(this.spawn(), this.now);
  }
}

import { ViewportLayout } from '../../../../client/src/ui/ViewportLayout';
import { assets, SceneNode, startStage, type Stage } from '../../../../engine/index';
import { cannonPosition } from '../../../src/combat/domain';
import { sourcePack } from '../../../src/numeric/source-packs';
import { weaponFlight } from '../../../src/pym/weapon-flight';
import type { PymCapture } from '../../../src/records/pym';
import type { ViewFish } from '../../../src/records/view-fish';
import { bindPart as bindSession, calls, state } from '../../main';
import { usePackageAccess } from '../../pym/art';
import { plainPackages } from '../../pym/art/plain-packages';
import { driver } from '../driver';
import { bindPart } from '../index';
import type { LaunchBody, Snapshot } from '../records';

const PACK = 7001;
const SEATS = 4;
export const FRAME_MS = 1000 / 60;
/** Each seat fires this often, in frames. */
const SHOT_EVERY = 10;
const BET = 100;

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
  private now = Date.now();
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
    const table = new FullTable(stage, options);
    Date.now = () => table.now;
    state.design = stage.root.add(new SceneNode('design').size(1280, 720));
    new ViewportLayout(state.design);
    bindSession();
    bindPart();
    usePackageAccess(plainPackages(`${site}games/`));
    await calls.loadPymPack(PACK);
    await calls.ensureBattle(false);

    const { view } = driver.scene!;
    const powers = [BET, 500, 1000];
    view.setPymSource(PACK, BET);
    view.open('', powers, BET, 'fishing/bg01.jpg', 'beginner');
    view.field.visible = true;
    Object.assign(state, { screen: 'battle', me: 'user0', power: BET });
    calls.install(table.snapshot());
    return table;
  }

  /** The time of the next frame, with news from the server. */
  news(): number {
    this.frame += 1;
    const seat = this.frame % SHOT_EVERY;
    if (seat < SEATS) this.launch(seat);
    if (this.options.catchEvery) while (this.flying[0] && this.flying[0].at <= this.now) this.hit(this.flying.shift()!);
    return this.quiet();
  }

  /** The time of the next frame, without news from the server. */
  quiet(): number {
    this.now += FRAME_MS;
    for (const fish of driver.fish.values()) fish.poseAt = this.now;
    return this.now;
  }

  private snapshot(): Snapshot {
    const members = Array.from({ length: SEATS }, (_, seat) => ({
      sessionId: `session${seat}`,
      userId: `user${seat}`,
      nickname: `${seat}`,
      seat,
      balance: '1000000',
      magazine: null,
    }));
    return {
      at: this.now,
      room: { roomId: 'room', epoch: 1, members },
      world: { gamePack: `dragon${PACK}-v1`, background: 1 },
      fish: Array.from({ length: this.options.fish }, () => this.spawn()),
      rules: { speed: 35 },
    };
  }

  /** Ordinary fish of every kind, all over the field. */
  private spawn(): ViewFish {
    const i = this.born++;
    const kinds = sourcePack(PACK).symbols.filter(({ sourceSymbol }) => sourceSymbol.id < 17);
    const position = { x: 60 + ((i * 211) % 1160), y: 60 + ((i * 97) % 600) };
    const next = { x: position.x + 2, y: position.y + 1 };
    const { key } = kinds[i % kinds.length]!;
    return { id: `fish${i}`, generation: 1, species: key, pathKey: '', bornAt: this.now - i * 100, position, next };
  }

  private launch(seat: number): void {
    const { frame: seq, now: at } = this;
    const { flightMs } = this.options;
    const aim = { x: 200 + ((seq * 37) % 880), y: 360 };
    const speed = 900;
    const flight = weaponFlight(cannonPosition(seat), aim, { speed: (speed * flightMs) / 6000, bounces: 16 });
    const launch: LaunchBody = {
      sessionId: `session${seat}`,
      seq,
      seat,
      power: BET,
      balance: '1000000',
      at,
      pymMode: 'normal',
      shotIntervalMs: SHOT_EVERY * FRAME_MS,
      combat: {
        weaponId: 1,
        projectiles: [{ id: `shot${seq}`, startDelayMs: 0, flight, speed }],
        mechanic: { pymMode: 'normal', dragon7001: { type: 0 } },
      },
    };
    calls.launch(launch);
    this.flying.push({ seat, seq, at: at + flightMs });
  }

  private hit({ seat, seq }: { seat: number; seq: number }): void {
    const fish = [...driver.fish.values()][seq % driver.fish.size]!;
    const { x, y } = fish.node;
    const isCaught = ++this.hits % this.options.catchEvery! === 0;
    const capture = { fishId: fish.data.id, species: fish.data.species, generation: 1, x, y, reward: 20 * BET };
    calls.impact({
      roomId: 'room',
      sessionId: `session${seat}`,
      shotSeq: seq,
      roomSeq: seq,
      balance: '1000000',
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
    if (isCaught) calls.addFish(this.spawn(), this.now);
  }
}

import type { Rect } from '../../../../../engine/index';
import { coins } from '../../../../src/numeric/money';
import type { ServerMs } from '../../../../src/records/authority';
import type { AutoFishResult } from '../../features/auto-fish/choice';
import { prepareMarlAutoFishPanel, type MarlAutoFishPanel } from '../../features/auto-fish/MarlAutoFishPanel';
import type { LatePictures } from '../../../kit/package/PackageFiles';
import { AUTO_FISHING } from '../../texts';
import type { FireMode, Haul, MarlPart } from '../MarlPart';
import type { MarlTable } from '../MarlTable';

/** So long the player reads that the panel is on its way, and waits for it. */
const PATIENCE_MS = 5000;

/** Automatic fire at the kinds of fish that the player has chosen, and what it has brought him. */
export class AutoFishing implements MarlPart {
  /** Kinds of fish, in the order in which they are wanted. */
  private last: readonly number[] = [];
  private readonly caughtSoFar = new Map<number, { count: number; units: bigint }>();
  private isStarting = false;
  private isComing = false;
  /** Until then it may open by itself. */
  private wantedUntil: ServerMs = 0;

  private constructor(
    private readonly room: MarlTable,
    private readonly panel: MarlAutoFishPanel,
    private readonly pictures: LatePictures,
  ) {}

  /** Nothing where the game has no panel: its button fires automatically at once. */
  static async join(room: MarlTable): Promise<AutoFishing | undefined> {
    const { autoFish } = room.game;
    if (!autoFish) return undefined;
    const [panel, pictures] = await room.art.ahead(async () => {
      const art = await prepareMarlAutoFishPanel(room.art, autoFish);
      return art.create(room.layers.menus);
    });
    return new AutoFishing(room, panel, pictures);
  }

  get isOpen(): boolean {
    return this.panel.isOpen;
  }

  /** Both buttons of automatic fire open the panel. */
  takeButton(of: FireMode): boolean {
    if (of !== 'auto') return false;
    if (!this.mayOpen) return true;
    if (this.pictures.areHere()) this.open();
    else void this.openLate();
    return true;
  }

  private get mayOpen(): boolean {
    const { link, claims } = this.room;
    return !this.isStarting && !claims.closesPanel && link.isCurrent;
  }

  /** A panel that nobody sees would take all presses: the player plays on until its pictures have come. */
  private async openLate(): Promise<void> {
    const { pictures, room } = this;
    room.host.mention(AUTO_FISHING.coming, PATIENCE_MS);
    this.wantedUntil = room.at + PATIENCE_MS;
    if (this.isComing) return;
    this.isComing = true;
    await pictures.bring();
    this.isComing = false;
    if (!this.mayOpen) return;
    if (!pictures.areHere()) room.host.mention(AUTO_FISHING.lost);
    else if (room.at <= this.wantedUntil) this.open();
  }

  /** He has gone on to something else. */
  mode(): void {
    this.wantedUntil = 0;
  }

  private open(): void {
    const { room, panel, last } = this;
    const { gun, port, host } = room;
    const isRunning = gun.automatic;
    gun.rest();
    panel.open({
      mode: isRunning ? 'results' : 'select',
      catalog: port.autoCatalog,
      last,
      initial: isRunning ? last : [],
      results: this.results(),
      onStart: (fishIds) => this.start(fishIds),
      onStop: () => {
        gun.setMode('normal');
        this.caughtSoFar.clear();
      },
      onError: (error) => host.tell(error),
    });
  }

  private async start(fishIds: readonly number[]): Promise<void> {
    const { gun, port } = this.room;
    if (this.isStarting) return;
    this.isStarting = true;
    try {
      await port.sourceAction(21, 36, { type: [...fishIds] });
      this.last = [...fishIds];
      this.caughtSoFar.clear();
      gun.setAutomaticTargets(fishIds);
    } finally {
      this.isStarting = false;
    }
  }

  private results(): AutoFishResult[] {
    return this.last.map((fishId) => {
      const { count = 0, units = 0n } = this.caughtSoFar.get(fishId) ?? {};
      return { fishId, count, total: coins(String(units)) };
    });
  }

  caught({ fish, isOwn, captured }: Haul): void {
    if (!isOwn || !captured || !this.room.gun.automatic) return;
    for (const { symbolId, units } of fish) {
      if (!this.last.includes(symbolId)) continue;
      const before = this.caughtSoFar.get(symbolId) ?? { count: 0, units: 0n };
      this.caughtSoFar.set(symbolId, { count: before.count + 1, units: before.units + BigInt(units) });
    }
    this.panel.updateResults(this.results());
  }

  layout(safe: Rect): void {
    this.panel.layout(safe);
  }

  /** What the last shots have brought may be played at once: it must not lie behind the panel. */
  draw(): void {
    if (this.isOpen && this.room.claims.closesPanel) this.panel.close();
  }

  dispose(): void {
    this.panel.destroy();
  }
}

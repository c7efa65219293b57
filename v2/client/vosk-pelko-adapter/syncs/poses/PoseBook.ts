import { PELKO_CHECKS } from '../../../../src/vosk/bridge/checks';
import type { VoskFishBlock, VoskSceneFish } from '../../../../src/vosk/records';
import type { FishId } from '../../hosted/fish';

interface ClockPose {
  readonly frame: number;
  readonly elapsedMs: number;
  readonly frozen: boolean;
}

interface Entry<Pose> {
  readonly generation: number;
  readonly pose: Pose;
  readonly arrivedAt: number;
}

/** A fish goes on by its clock no longer than this without news of it. */
const MOST_AHEAD_MS = 100;

/** The last poses that the authority sent of the fish that move by a clock. */
export class PoseBook<Pose extends ClockPose> {
  private readonly entries = new Map<string, Entry<Pose>>();

  constructor(
    private readonly read: (fish: VoskFishBlock) => Pose,
    private readonly sample: (elapsedMs: number) => Pose,
    private readonly now: () => number,
  ) {}

  receive(rows: readonly VoskSceneFish[]): void {
    const news = rows.map(({ id, generation, vosk }) => {
      PELKO_CHECKS.id(id);
      PELKO_CHECKS.integer(generation);
      return { id, generation, pose: this.read(vosk) };
    });
    const arrivedAt = this.now();
    for (const { id, generation, pose } of news) {
      const known = this.entries.get(String(id));
      const isOld =
        known && (known.generation > generation || (known.generation === generation && known.pose.frame > pose.frame));
      if (!isOld) this.entries.set(String(id), { generation, pose, arrivedAt });
    }
  }

  /** The pose that the fish has by now. */
  at(id: FishId): Pose | undefined {
    const entry = this.entries.get(String(id));
    if (!entry) return undefined;
    const { pose, arrivedAt } = entry;
    const ahead = pose.frozen ? 0 : Math.min(MOST_AHEAD_MS, Math.max(0, this.now() - arrivedAt));
    return ahead === 0 ? pose : this.sample(pose.elapsedMs + ahead);
  }

  has(id: FishId): boolean {
    return this.entries.has(String(id));
  }

  drop(id: FishId): void {
    this.entries.delete(String(id));
  }

  clear(): void {
    this.entries.clear();
  }
}

import { isCompositeFish } from '../../../../src/vosk/fish-traits';
import type { BossSync } from '../../syncs/boss-sync';
import type { HostedRoom } from '../room/HostedRoom';
import type { OnDemand } from '../room/OnDemand';
import type { LocalFish } from '../TolmoRenderer';
import { makeUntouchable } from './death-ownership';
import type { FishBook } from './FishBook';
import { hasBonus, isBoss, isGrowingKind, isGrowthFish, isMoneyKind } from './fish-kinds';
import { removeFish, scriptOf } from './hosted-lists';
import { syncTolmoGrowthStage } from './growth-stage';
import { clearSelection } from './selection';

/** Follows the authority's list of the fish that live. */
export class FishList {
  constructor(
    private readonly room: HostedRoom,
    private readonly book: FishBook,
    private readonly boss: OnDemand<BossSync>,
    /** Whether the game still has something to show with a fish that the authority no longer lists. */
    private readonly isBusy: (localId: number) => boolean,
  ) {}

  change(added: readonly LocalFish[], removed: readonly number[], retreating?: ReadonlySet<number>): void {
    for (const localId of removed) this.remove(localId, retreating?.has(localId));
    this.book.trim();
    for (const { localId, fish } of added) this.book.record(localId, fish);
    const isBossRow = ({ fish }: LocalFish) => isBoss(this.room, fish.vosk.fishType);
    const ordinary = added.filter((row) => !isBossRow(row));
    if (ordinary.length > 0) this.room.main._onGetFish({ fs: ordinary.flatMap((row) => this.entriesOf(row)) });
    for (const row of added.filter(isBossRow)) this.startBoss(row);
  }

  /** The fish of a new state, once all that came and went has been shown. */
  refresh(fish: readonly LocalFish[]): void {
    const { game, fishManager } = this.room;
    for (const { localId, fish: record } of fish) {
      this.book.record(localId, record);
      if (!isGrowthFish(game, record.vosk)) continue;
      syncTolmoGrowthStage(fishManager.getFishScriptByID(localId), record.vosk);
    }
  }

  private remove(localId: number, isRetreating = false): void {
    const { room } = this;
    const { fishManager } = room;
    if (room.game === 38001 && room.isExact) clearSelection(room, localId);
    if (this.isBusy(localId) || (isRetreating && fishManager.getFishScriptByID(localId))) {
      makeUntouchable(scriptOf(fishManager, localId));
    } else {
      removeFish(fishManager, localId);
    }
    this.book.remove(localId);
  }

  /** The game reads its fish from one flat list. What a sixth entry means depends on the kind of the fish. */
  private entriesOf({ localId, fish: { vosk } }: LocalFish): unknown[] {
    const { room } = this;
    const entries: unknown[] = [localId, vosk.fishType, vosk.elapsedMs, vosk.pathId, vosk.reverse];
    if (isCompositeFish(room.game, vosk.fishType)) entries.push(vosk.setFishId);
    else if (isMoneyKind(room, vosk)) entries.push(hasBonus(vosk));
    else if (isGrowingKind(room, vosk)) entries.push(vosk.level ?? 1);
    return entries;
  }

  private startBoss({ localId, fish }: LocalFish): void {
    const { pathId, pathIDs } = fish.vosk;
    if (this.boss.ifMade) this.boss.ifMade.start(localId, fish);
    else this.room.main._onGetBossComing?.({ id: localId, pathID: pathId, pathIDs });
  }
}

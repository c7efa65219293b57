/*
 * The art of prize boards and of some targets comes when the player sits in a battle already, in two bundles. Until then what
 * needs it waits, or isn't shown.
 */
import { LoadResourceCommand } from '../../assets/AssetsProxy';
import { AssetsEvent, BundleUrlEnum, ExtendBundleIndexEnum, type BundleNews } from '../../assets/events';
import { BOARD_CODES } from '../../boards/records';
import { ErrorMessageEvent } from '../../errors/events';
import { BaseProxy, catalogue, notify, RootMediator, type EventMap } from '../../framework/mvc';
import { getSpecialFeatureResultByName, getTargetId, type SCSyncProtocolData } from '../../protocol/sync';
import { PatcherEvent } from '../../screens/events';
import { tables } from '../../tables/TableProxy';

export const PhaseBonusEvent = catalogue('PhaseBonusEvent', { ON_BONUS1_COMPLETE: 'onBonus1Complete' });

/** By the order that the tables give targets. */
const ORDERS: Readonly<Record<number, string>> = { 1: BundleUrlEnum.BONUS_1, 2: BundleUrlEnum.BONUS_2 };

const opensBoard = (sync: SCSyncProtocolData) =>
  BOARD_CODES.some((code) => getSpecialFeatureResultByName(sync, code)?.flag === true);

/** Which of the late bundles are there. */
export class PhaseBonusProxy extends BaseProxy {
  static override readonly NAME = 'PhaseBonusProxy';

  readonly completeMap: Record<string, boolean> = { [BundleUrlEnum.BONUS_1]: false, [BundleUrlEnum.BONUS_2]: false };

  get isAllBundleLoadComplete(): boolean {
    return Object.values(this.completeMap).every(Boolean);
  }

  onLoadBatch2Done(): void {
    notify(LoadResourceCommand.NAME, ExtendBundleIndexEnum.bonus_1);
  }

  onLoadBundleDone({ type }: BundleNews): void {
    this.completeMap[type] = true;
    if (type !== BundleUrlEnum.BONUS_1) return;
    notify(PhaseBonusEvent.ON_BONUS1_COMPLETE);
    this.loadSecond();
  }

  /** The second one comes after the first, whether that has come or not. */
  loadSecond(): void {
    notify(LoadResourceCommand.NAME, ExtendBundleIndexEnum.bonus_2);
  }

  isComplete(path: string): boolean {
    return this.isAllBundleLoadComplete || this.completeMap[path] === true;
  }

  getOrderUrl(order: number): string {
    return ORDERS[order] ?? '';
  }

  /** Whether all is there that a target's show needs. */
  isSymbolCanPlay(id: number): boolean {
    const row = tables().bonusAssetSymbolIDTableDataArray.find(({ symbolID }) => symbolID === id);
    return !row || this.isComplete(this.getOrderUrl(row.order));
  }

  /** The player's own hits always count. Those of others are only for show. */
  checkScSync(sync: SCSyncProtocolData): boolean {
    if (sync.isSelf) return true;
    return (this.isComplete(BundleUrlEnum.BONUS_1) || !opensBoard(sync)) && this.isSymbolCanPlay(getTargetId(sync));
  }

  openLoadingPage(): void {
    notify(PatcherEvent.ENABLE, true);
  }

  closeLoadingPage(): void {
    notify(PatcherEvent.ENABLE, false);
  }
}

/** Boards, and all that is told across the screen, need the first of them. */
export const isBonusBundleReady = (): boolean => PhaseBonusProxy.getInstance().isComplete(BundleUrlEnum.BONUS_1);

export class PhaseBonusMediator extends RootMediator {
  static override readonly NAME = 'PhaseBonusMediator';

  override registerNotification(): EventMap {
    const bundles = () => PhaseBonusProxy.getInstance();
    return {
      [AssetsEvent.ON_LOAD_BATCH_2_DONE]: () => {
        this.offEvent(AssetsEvent.ON_LOAD_BATCH_2_DONE);
        bundles().onLoadBatch2Done();
      },
      [AssetsEvent.ON_LOAD_BATCH_BONUS_DONE]: (news: BundleNews) => bundles().onLoadBundleDone(news),
      [ErrorMessageEvent.SHOW_ERROR]: ([, , bundle]: readonly [number, number, string?]) => {
        if (bundle === BundleUrlEnum.BONUS_1) bundles().loadSecond();
      },
    };
  }
}

/** What others ask before they show a target or a hit. */
export class BonusAssetProxy extends BaseProxy {
  static override readonly NAME = 'BonusAssetProxy';

  isCanPlay(target: number): boolean {
    return PhaseBonusProxy.getInstance().isSymbolCanPlay(target);
  }

  checkScSync(sync: SCSyncProtocolData): boolean {
    return PhaseBonusProxy.getInstance().checkScSync(sync);
  }
}

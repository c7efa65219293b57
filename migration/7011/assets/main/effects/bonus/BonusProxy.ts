import { Button, UITransform, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { BundleUrlEnum } from '../../assets/events';
import { SeatProxy } from '../../battle/seats/SeatProxy';
import { SymbolProxy } from '../../battle/targets/SymbolProxy';
import { ErrorMessageEvent } from '../../errors/events';
import { notify, type EventMap } from '../../framework/mvc';
import type { BonusTableData } from '../../tables/records/presentations';
import { tables } from '../../tables/TableProxy';
import { CanvasUtil } from '../../util/CanvasUtil';
import { Logger } from '../../util/Logger';
import { BonusEvent } from '../events';
import { releaseWin } from '../held-wins';
import { kindOf } from '../kinds';
import { layerOf, PresentationComponent, PresentationMediator, PresentationProxy } from '../presentation';
import { isBonusBundleReady, PhaseBonusEvent, PhaseBonusProxy } from '../shows/bonus-bundles';
import type { BonusData } from './boards';

/** Says which board the player gets next. */
export interface OwnBoards {
  checkAndPlay(bonus: BonusProxy): void;
}

/** Those that wait at his seat, one after the other. */
export const BonusHandle: OwnBoards = {
  checkAndPlay(bonus) {
    const seat = SeatProxy.getInstance().getSelfSeatData();
    if (!seat || bonus.isPlaying) return;
    // In this order he never seems to be idle in between.
    seat.setInBonus(seat.getBonusQueueLength() > 0);
    if (seat.isBonus) bonus.open(seat.popBonusQueue<BonusData>()!);
  },
};

/** Opens the player's own boards, one at a time. */
export class BonusProxy extends PresentationProxy<BonusData> {
  static override readonly NAME = 'BonusProxy';
  protected readonly kind = kindOf('Bonus', BonusEvent, 'UI_2D', {
    // Boards are large, and each is made once.
    config: () => ({ moduleLimit: 0, enableRecycleLimit: false }),
    syncs: 'SCSyncBonusCommand',
    checksTarget: () => tables().getBonusConfigTableData().checkSyncSymbolExist,
  });
  private handle = BonusHandle;
  private current: BonusData | undefined;
  /** Boards lie in a bundle that comes after the battle has begun. */
  private readonly waiting: (() => void)[] = [];
  private isBundleMissing = false;

  /** The treasure bowls take his seat with a handle of their own. */
  setHandler(handle: OwnBoards): void {
    this.handle = handle;
  }

  get isPlaying(): boolean {
    return this.current !== undefined;
  }

  checkAndPlay(): void {
    if (this.activity) this.handle.checkAndPlay(this);
  }

  open(board: BonusData): void {
    this.current = board;
    this.whenLoaded(() => notify(BonusEvent.PLAY, board));
  }

  /** Meanwhile the player sees what he waits for. */
  whenLoaded(run: () => void): void {
    if (this.isBundleMissing || isBonusBundleReady()) return run();
    this.waiting.push(run);
    PhaseBonusProxy.getInstance().openLoadingPage();
  }

  /** A board whose bundle can't be had is paid without being shown: nobody waits for it for ever. */
  onBundle(isMissing: boolean): void {
    this.isBundleMissing = isMissing;
    if (this.waiting.length === 0) return;
    PhaseBonusProxy.getInstance().closeLoadingPage();
    for (const run of this.waiting.splice(0)) run();
  }

  override play(board: BonusData): Node | undefined {
    this.current = board;
    const node = this.isBundleMissing ? undefined : super.play(board);
    if (node) {
      checkBtn(node);
      SymbolProxy.getInstance().setHidden(tables().getBonusTableData(board.tableEntityID)!.isHideFish);
    } else {
      Logger.e(`bonus ${board.tableEntityID} can't be shown`, this);
      this.over();
    }
    return node;
  }

  override playDone(node: Node): void {
    super.playDone(node);
    this.over();
  }

  private over(): void {
    const board = this.current;
    this.current = undefined;
    SymbolProxy.getInstance().setHidden(false);
    if (!board) return;
    releaseWin(board.syncData);
    board.done?.();
    this.checkAndPlay();
  }

  protected override end(): void {
    this.current = undefined;
    SymbolProxy.getInstance().setHidden(false);
    this.waiting.length = 0;
    this.handle = BonusHandle;
    super.end();
  }
}

/** Nothing below a board can be touched. */
function checkBtn(node: Node): void {
  if (node.getComponent(Button)) return;
  const { width, height } = CanvasUtil.getCanvasUITransform();
  (node.getComponent(UITransform) ?? node.addComponent(UITransform)).setContentSize(width, height);
  node.addComponent(Button);
}

export class BonusMediator extends PresentationMediator<BonusProxy> {
  static override readonly NAME = 'BonusMediator';

  protected get proxy(): BonusProxy {
    return BonusProxy.getInstance();
  }

  override registerNotification(): EventMap {
    return {
      ...super.registerNotification(),
      [PhaseBonusEvent.ON_BONUS1_COMPLETE]: () => this.proxy.onBundle(false),
      [ErrorMessageEvent.SHOW_ERROR]: ([, , bundle]: readonly [number, number, string?]) => {
        if (bundle === BundleUrlEnum.BONUS_1) this.proxy.onBundle(true);
      },
    };
  }
}

/** Of all boards, which begin in `playFX` and call `onComplete` when they are over. */
export abstract class BaseFXBonusComponent<Extra = unknown> extends PresentationComponent<BonusData<Extra>> {
  protected readonly events = BonusEvent;

  protected get tableData(): BonusTableData {
    return tables().getBonusTableData(this.data.tableEntityID)!;
  }

  /** Out of sight, while its clips go on. */
  hideNode(): void {
    this.node.setWorldPosition(-1000, -1000, 0);
  }
}

script('BonusLayer', { BonusLayerComponent: layerOf(BonusProxy) });

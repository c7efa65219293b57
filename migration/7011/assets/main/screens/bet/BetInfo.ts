/*
 * Writes a new bet on a board above the own cannon and lets it pop up. The proxy places the board
 * at begin and leaves the motion to a BetCtrlPopHandle; both go at end. Bet changes come in as
 * seat data through the mediator, while BetControlProxy says whether the bet is the highest.
 */
import { script } from '../../../../../../hosted/engine/script';
import { whileInBattle } from '../../battle/BattleProxy';
import { FortProxy } from '../../battle/forts/FortProxy';
import { layerOf, LayeredProxy } from '../../battle/LayeredProxy';
import { SeatEvent } from '../../battle/seats/events';
import type { SeatData } from '../../battle/seats/SeatData';
import { SeatProxy } from '../../battle/seats/SeatProxy';
import { RootMediator, type EventMap } from '../../framework/mvc';
import { CanvasUtil } from '../../util/CanvasUtil';
import { getBetString } from '../../util/numbers';
import { place, say } from '../../util/controls';
import { BetCtrlPopHandle } from './BetPop';
import type { Node } from '../../../../../../hosted/engine';

const ART = 'BetPop';

/** Shows each new bet for a moment, above the player's cannon. */
export class BetInfoProxy extends LayeredProxy {
  static override readonly NAME = 'BetInfoProxy';

  private board: Node | undefined;
  private pop: BetCtrlPopHandle | undefined;
  /**
   * Remembered apart from the board, as setMax may be called before there is one; begin then
   * applies it.
   */
  private isMax = false;

  protected override begin(): void {
    const own = FortProxy.getInstance().getPlace(SeatProxy.getInstance().selfSeatID ?? -1);
    this.board = own && place(ART, this.layer!);
    const group = this.board?.getChildByName('Group');
    if (!this.board || !group) return;
    this.board.setPosition(CanvasUtil.getVecPosition(own!).x, this.board.position.y);
    group.active = false;
    // The pop grows the group from the scale it finds, so the first one needs zero here.
    group.setScale(0, 0, 1);
    this.pop = new BetCtrlPopHandle(group);
    this.setMax(this.isMax);
  }

  protected override end(): void {
    // The pop goes first, so that its tweens are stopped before the board is destroyed.
    this.pop?.destroy();
    this.board?.destroy();
    this.pop = this.board = undefined;
  }

  /** No higher one is to be had here. */
  setMax(isMax: boolean): void {
    this.isMax = isMax;
    const mark = this.board?.findByName('Max');
    if (mark) mark.active = isMax;
  }

  onBetChanged({ bet }: SeatData): void {
    if (!this.pop) return;
    // Written even while the group is up, so quick changes show the last bet.
    say(this.board, 'Bet', getBetString(bet));
    this.pop.play();
  }
}

export class BetInfoMediator extends RootMediator {
  static override readonly NAME = 'BetInfoMediator';

  override registerNotification(): EventMap {
    const info = () => BetInfoProxy.getInstance();
    const changed = (seat: SeatData) => info().onBetChanged(seat);
    return {
      ...whileInBattle(info),
      [SeatEvent.ON_BET_CHANGED]: changed,
      [SeatEvent.ON_BET_DIRECT_CHANGED]: changed,
    };
  }
}

script('BetInfo', { BetInfoLayerComponent: layerOf(() => BetInfoProxy.getInstance()) });

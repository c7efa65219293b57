/*
 * Shows how far the lightning cannon is charged and asks the server for it when a full meter is
 * pressed. The mediator gets the rates by notification, lets LightningCannonProxy work out the
 * rate for the own player's bet, and hands it to the view. The view keeps that rate, because a
 * later press is judged by it. The press changes no weapon here; it sends a request.
 */
import { Component, type Label } from '../../../../../hosted/engine';
import { addText } from '../../../../../hosted/kit/nodes';
import { showTip } from '../../../../../hosted/kit/tip';
import { Mediator, proxyOf, type GameNotification } from '../../../../shared/mvc';
import { extraBetCode } from '../../../../../v2/src/mirror-corvo/extra-bets';
import { LIGHTNING_BULLET, LIGHTNING_FISH } from '../../../../../v2/src/mirror-corvo/messages';
import { AudioCategory, AudioProxy, playSound } from '../data/AudioProxy';
import { FortType, GameEvent, LightningCannonEvent } from '../data/types';
import { SpineButton } from '../hud/controls';
import { PlayersProxy } from '../seats/PlayersProxy';
import { request } from '../server/GameServerProxy';
import { LightningCannonProxy } from './LightningCannonProxy';
import { TEXTS } from '../../texts';

/** Hums as long as the meter is full. */
const FULL = 20;
const PLACE = { x: 47.653, y: 350 };

/** The meter: a full one gives the lightning cannon. */
export class LightningCannonView extends Component {
  private button!: SpineButton;
  private text!: Label;
  private rate = 0;

  override onLoad(): void {
    this.button = new SpineButton(this.node, 'LightningCannonBtn', 'meter', PLACE, [64, 66], () => this.press());
    this.text = addText(this.button.node, 'rate', '0%', { x: 0, y: -26 }, { size: 14, color: '#fff4c2', outline: 2 });
  }

  setMeter(rate: number): void {
    const { user } = proxyOf(PlayersProxy);
    this.rate = rate;
    // Rounded down, so 0.999 reads 99% and 100% doesn't show before the meter is full.
    this.text.string = `${Math.floor(rate * 100)}%`;
    // A won weapon in place makes the meter busy, which hides the text and keeps it from counting
    // as full, whatever the rate. Without an own player it isn't busy.
    const isBusy = user !== undefined && user.fortComponent.type > FortType.LEVEL_3;
    this.text.node.active = !isBusy;
    const isFull = !isBusy && rate >= 1;
    this.button.show(isBusy ? 'disable' : isFull ? 'press' : 'close');
    // Decided anew on each call, so the hum also stops when the bet changes to one whose meter
    // isn't full, or when a weapon is put in place.
    const audio = proxyOf(AudioProxy);
    if (isFull) audio.loop(FULL);
    else audio.stop(AudioCategory.SE, FULL);
  }

  private press(): void {
    const { user } = proxyOf(PlayersProxy);
    // A weapon on its way blocks the press too, though the cannon's type hasn't changed yet;
    // otherwise a second one could be asked for in between.
    if (!user || user.fortComponent.type > FortType.LEVEL_3 || user.nodeFlyingTowardsHere) return;
    if (this.rate < 1) return this._showTip();
    playSound(22);
    const { extraBetMode: mode, betGroupComponent: bet } = user;
    // The bet goes into `lightningBet` with the extra bet's multiple, so 10 in mode 2 is sent as
    // 20, and `totalBet` is 0.
    request('EV_GS_HIT', {
      bulletType: LIGHTNING_BULLET,
      fishID: LIGHTNING_FISH,
      totalBet: 0,
      lightningBet: bet.totalBetPoint * mode,
      extraBetBulletType: extraBetCode(mode),
    });
  }

  _showTip(): void {
    playSound(21);
    showTip(this.node, TEXTS.notCharged, { x: 480, y: 200 });
  }
}

export class LightningCannonMediator extends Mediator {
  static override readonly NAME = 'LightningCannonMediator';

  constructor(private readonly view: LightningCannonView) {
    super();
  }

  get _playersProxy(): PlayersProxy {
    return proxyOf(PlayersProxy);
  }

  get _lightningCannonProxy(): LightningCannonProxy {
    return proxyOf(LightningCannonProxy);
  }

  get _view(): LightningCannonView {
    return this.view;
  }

  override listNotificationInterests(): string[] {
    // CONTROLS is among them because the rate depends on the bet, and the bet's buttons send it.
    return [LightningCannonEvent.SET_METER, LightningCannonEvent.UPDATE_RATE, GameEvent.CONTROLS];
  }

  override handleNotification(notification: GameNotification): void {
    // New rates have to be stored before the meter is worked out below. The other notifications
    // skip this and redraw from what is stored.
    if (notification.getName() === LightningCannonEvent.UPDATE_RATE) {
      const { bonusCumulativeRate, bonusRateBase } = notification.getBody() as Record<string, number>;
      this._lightningCannonProxy.updateRate(bonusCumulativeRate!, bonusRateBase!);
    }
    const bet = this._playersProxy.user?.betGroupComponent.totalBetPoint;
    // Without an own player, or with a bet of 0, the meter stays as it was.
    if (bet) this.view.setMeter(this._lightningCannonProxy.convertRateByBetPoint(bet));
  }
}

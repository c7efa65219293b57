import type { Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { whileIn } from '../../battle/BattleProxy';
import { notify, RootMediator, type EventMap } from '../../framework/mvc';
import { WebEvent } from '../../host/events';
import { ClientTypeProtocolEnum } from '../../protocol/commands';
import { ProtocolEvent } from '../../protocol/events';
import type { SCTransferAmountProtocolData, SCUserInfoProtocolData } from '../../protocol/messages';
import { CSTransferAmountProtocolData } from '../../protocol/requests';
import { SceneEnum } from '../../scene/events';
import { SceneProxy } from '../../scene/SceneProxy';
import { I18nTableEnum } from '../../tables/records';
import { I18nUtil } from '../../util/i18n';
import { onTap, place, playPress, say } from '../../util/controls';
import { layerFor, ScreenProxy } from '../ScreenProxy';

const ART = 'Wallet';

/** What the player has outside the game. He may bring some of it in, where the page around the game lets him. */
export class WalletProxy extends ScreenProxy<WalletLayerComponent> {
  static override readonly NAME = 'WalletProxy';

  private readonly handle = new WalletHandle(this);
  private availableBalance = '';
  /** A transfer is under way. */
  private isWaiting = false;

  protected begin(): void {
    this.checkAndShowWallet();
  }

  setAvailableBalance(balance: string): void {
    this.availableBalance = balance;
  }

  setAmountTransferCompleted(isCompleted: boolean): void {
    this.isWaiting = !isCompleted;
    if (isCompleted) notify(WebEvent.SET_AMOUNT_TRANSFER_COMPLETE_DONE_DATA, isCompleted);
  }

  /** Players without such a wallet don't see it. */
  checkAndShowWallet(): void {
    if (this.activity) this.layer?.show(this.availableBalance, this.isWaiting);
  }

  onSetScUserInfoDone(info: SCUserInfoProtocolData): void {
    this.handle.onSetScUserInfoDone(info);
  }

  onGetTransferAmountDone(amount: string): void {
    this.isWaiting = true;
    this.handle.onGetTransferAmountDone(amount);
    this.checkAndShowWallet();
  }

  /** A refusal ends the wait at once; what is allowed is told of with the user's information. */
  onSetScTransferAmountDone({ allowed }: SCTransferAmountProtocolData): void {
    this.isWaiting &&= allowed;
    this.checkAndShowWallet();
  }

  /** Developers see the lobby as such a player does. */
  setIsWalletPlayer(): void {
    SceneProxy.getInstance().isLobbyForced = true;
  }
}

export class WalletHandle {
  constructor(
    private readonly proxy: Pick<
      WalletProxy,
      'setAvailableBalance' | 'setAmountTransferCompleted' | 'checkAndShowWallet'
    >,
  ) {}

  /** Whoever is told of a transfer keeps the balance that he has seen. */
  onSetScUserInfoDone({ amountTransferCompleted, availableBalance }: SCUserInfoProtocolData): void {
    if (amountTransferCompleted !== undefined) this.proxy.setAmountTransferCompleted(amountTransferCompleted);
    else if (availableBalance) this.proxy.setAvailableBalance(availableBalance);
    this.proxy.checkAndShowWallet();
  }

  onGetTransferAmountDone(amount: string): void {
    notify(ProtocolEvent.NEW_PROTOCOL, [
      ClientTypeProtocolEnum.CSTransferAmount,
      new CSTransferAmountProtocolData({ amount }),
    ]);
  }
}

export class WalletMediator extends RootMediator {
  static override readonly NAME = 'WalletMediator';

  override registerNotification(): EventMap {
    const wallet = () => WalletProxy.getInstance();
    return {
      ...whileIn(SceneEnum.Battle, wallet),
      [ProtocolEvent.ON_SET_SC_USER_INFO_DONE]: (info: SCUserInfoProtocolData) => wallet().onSetScUserInfoDone(info),
      [ProtocolEvent.ON_SET_SC_TRANSFER_AMOUNT_DONE]: (answer: SCTransferAmountProtocolData) =>
        wallet().onSetScTransferAmountDone(answer),
      [WebEvent.ON_GET_TRANSFER_AMOUNT_DATA_DONE]: (amount: unknown) =>
        wallet().onGetTransferAmountDone(String(amount)),
    };
  }
}

/** A plate with the balance. A tap asks the page around the game how much is to be brought in. */
export class WalletLayerComponent extends layerFor(() => WalletProxy.getInstance()) {
  private plate: Node | undefined;

  override onLoad(): void {
    this.plate = place(ART, this.node);
    if (this.plate) this.plate.active = false;
    onTap(this.plate, () => {
      playPress();
      notify(WebEvent.SET_TRANSFER_AMOUNT_DATA);
    });
    super.onLoad();
  }

  show(balance: string, isWaiting: boolean): void {
    if (!this.plate) return;
    this.plate.active = balance !== '';
    say(this.plate, 'Title', I18nUtil.getTextByID(isWaiting ? I18nTableEnum.Wallet_Waiting : I18nTableEnum.Wallet));
    say(this.plate, 'Balance', balance);
  }
}

script('Wallet', { WalletLayerComponent });

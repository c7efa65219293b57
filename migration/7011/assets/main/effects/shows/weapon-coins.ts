import { Button, Component, UITransform } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { FeatureProxy } from '../../battle/feature/FeatureProxy';
import { FortProxy } from '../../battle/forts/FortProxy';
import { commandOf, notify } from '../../framework/mvc';
import { Coin3DTableEnum } from '../../tables/records';
import { CanvasUtil } from '../../util/CanvasUtil';
import { Coin3DEvent, type Coin3DData, type CoinBurst } from '../events';

const CLIPS: Readonly<Record<number, number>> = { 1: Coin3DTableEnum.BazookaClipLV1, 2: Coin3DTableEnum.BazookaClipLV2 };

/** All from one point to the winner's cannon. */
function playWeaponCoins({ playerId, isSelf, point, extra }: CoinBurst, tableEntityID: number): void {
  const fort = FortProxy.getInstance().getViewObjByPlayerID(playerId);
  if (!fort) return;
  const endPoint = fort.getRecycleNode().worldPosition.clone();
  const { config } = extra;
  const { count } = config;
  const group = { left: count };
  for (let index = 1; index <= count; index++) {
    const playSound = isSelf && index === 1;
    notify(Coin3DEvent.PLAY, {
      ...{ tableEntityID, playerId, isSelf, beginPoint: point, endPoint, index, count, config, group, playSound },
      extra,
    } satisfies Coin3DData);
  }
}

interface ClipBurst extends CoinBurst {
  readonly extra: CoinBurst['extra'] & { readonly level?: number };
}

export const WEAPON_COIN_COMMANDS = [
  commandOf('BazookaGunFXCoin3DCommand', (burst: CoinBurst) => playWeaponCoins(burst, burst.tableEntityID)),
  commandOf('BazookaClipFXCoin3DCommand', (burst: ClipBurst) =>
    playWeaponCoins(burst, CLIPS[burst.extra.level ?? 0] ?? Coin3DTableEnum.BazookaClipLV3),
  ),
];

/** Takes all touches while the machine gun has the player's seat. */
class BazookaLockLayerComponent extends Component {
  private lockButton: Button | undefined;

  override onLoad(): void {
    const { width, height } = CanvasUtil.getCanvasUITransform();
    (this.node.getComponent(UITransform) ?? this.node.addComponent(UITransform)).setContentSize(width, height);
    this.lockButton = this.node.addComponent(Button);
    this.lockButton.enabled = false;
    FeatureProxy.getInstance().setLockLayer(this);
  }

  setLockButtonEnabled(isOn: boolean): void {
    if (this.lockButton) this.lockButton.enabled = isOn;
  }

  override onDestroy(): void {
    this.lockButton = undefined;
    FeatureProxy.getInstance().onLockLayerDestroy(this);
  }
}

script('BazookaLockLayer', { BazookaLockLayerComponent });

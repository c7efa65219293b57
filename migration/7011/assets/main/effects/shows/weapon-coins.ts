import { Button, Component, UITransform } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { FeatureProxy } from '../../battle/feature/FeatureProxy';
import { commandOf } from '../../framework/mvc';
import { Coin3DTableEnum } from '../../tables/records';
import { CanvasUtil } from '../../util/CanvasUtil';
import { playBurst } from '../coins';
import type { CoinBurst } from '../events';

const CLIPS: Readonly<Record<number, number>> = {
  1: Coin3DTableEnum.BazookaClipLV1,
  2: Coin3DTableEnum.BazookaClipLV2,
};

interface ClipBurst extends CoinBurst {
  readonly extra: CoinBurst['extra'] & { readonly level?: number };
}

/** All from one point to the winner's cannon. */
export const WEAPON_COIN_COMMANDS = [
  commandOf('BazookaGunFXCoin3DCommand', (burst: CoinBurst) => playBurst(burst)),
  commandOf('BazookaClipFXCoin3DCommand', (burst: ClipBurst) =>
    playBurst({ ...burst, tableEntityID: CLIPS[burst.extra.level ?? 0] ?? Coin3DTableEnum.BazookaClipLV3 }),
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

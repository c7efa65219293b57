/*
 * Shows how far the game has loaded, with a background, a logo and perhaps a tip. The mediator
 * turns the progress of two batches into one share from 0 to 1 and keeps the last value, so a
 * layer that registers late starts at the right place. The layer only draws what it is told. A
 * second component puts the same logo into the battle if the settings ask for it.
 */
import { Component, type Node, type Sprite } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { AssetsEvent } from '../../assets/events';
import { MvcUtil, notify, RootMediator, type EventMap } from '../../framework/mvc';
import { BaseConfig, FishGameDefine } from '../../framework/settings';
import { SceneEvent } from '../../scene/events';
import type { LoadingBGConfigTableData } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { I18nUtil } from '../../util/i18n';
import { NumberUtil } from '../../util/numbers';
import { SpriteUtil } from '../../util/table-art';
import { say } from '../../util/controls';

interface Progress {
  readonly progress: number;
}

/** How much of the game is there. Most of it comes with the first batch. */
export class LoadingMediator extends RootMediator {
  static override readonly NAME = 'LoadingMediator';

  layer: LoadingLayerComponent | undefined;
  private share = 0;

  override registerNotification(): EventMap {
    // Splits the bar between the batches. If it were 0.8, half of the first batch would give 0.5 *
    // 0.8 = 0.4, and half of the second 0.8 + 0.5 * 0.2 = 0.9. The second begins where the first
    // ends, so the bar doesn't jump.
    const first = FishGameDefine.BATCH_1_MAX_PROGRESS;
    return {
      [AssetsEvent.ON_LOAD_BATCH_1_PROGRESS]: ({ progress }: Progress) => this.show(progress * first),
      [AssetsEvent.ON_LOAD_BATCH_2_PROGRESS]: ({ progress }: Progress) => this.show(first + progress * (1 - first)),
    };
  }

  /**
   * Brings a new layer up to date at once, without waiting for the next progress. undefined just
   * lets go of the old one.
   */
  setLayer(layer: LoadingLayerComponent | undefined): void {
    this.layer = layer;
    layer?.showProgress(this.share);
  }

  private show(share: number): void {
    this.share = share;
    this.layer?.showProgress(share);
  }
}

/**
 * May give undefined, so its callers use ?. and the layer works without the mediator.
 */
const loading = () => MvcUtil.retrieveMediator(LoadingMediator.NAME) as LoadingMediator | undefined;

/** The first that the player sees. */
export class LoadingLayerComponent extends Component {
  background: Node | null = null;
  logo: Node | null = null;
  tip: Node | null = null;
  /** Is filled from the left. */
  bar: Sprite | null = null;
  tableEntity!: LoadingBGConfigTableData;

  override onLoad(): void {
    this.tableEntity = tables().getLoadingBGConfigTableData();
    const { backgroundImageId, logoImageId, isShowRandomMsg } = this.tableEntity;
    if (this.background) SpriteUtil.attachSpriteNodeByID(backgroundImageId, this.background);
    if (this.logo) SpriteUtil.attachSpriteNodeByID(logoImageId, this.logo);
    notify(SceneEvent.ON_PLAY_LOGO_ANIMATION_DONE);
    if (isShowRandomMsg) this.showTip();
    // Comes last because setLayer draws the share straight away.
    loading()?.setLayer(this);
  }

  override onDestroy(): void {
    // A layer that has already been replaced must not sign off its successor.
    if (loading()?.layer === this) loading()?.setLayer(undefined);
  }

  /** A picture, or a sentence. */
  private showTip(): void {
    const tips = tables().loadingTipTableDataArray;
    // An index that finds no row, as with an empty table, leaves the tip's node as it is.
    const tip = tips[NumberUtil.getRandomValueByRange(0, tips.length)];
    if (!tip || !this.tip) return;
    // The picture goes first: the sentence is used only if imageID isn't above 0.
    if (tip.imageID > 0) SpriteUtil.attachSpriteNodeByID(tip.imageID, this.tip);
    else say(this.tip, 'Text', I18nUtil.getTextByID(tip.I18nID));
  }

  showProgress(share: number): void {
    // A share of 0.4 fills 40 percent of the bar.
    if (this.bar) this.bar.fillRange = share;
  }
}

/** The game's name in the battle, where an operator wants it. */
export class LogoLayerComponent extends Component {
  override onLoad(): void {
    this.node.active = BaseConfig.isShowLogoInBattle;
    // The picture is attached only where the logo is shown.
    if (this.node.active)
      SpriteUtil.attachSpriteNodeByID(tables().getLoadingBGConfigTableData().logoImageId, this.node);
  }
}

script('Loading', { LoadingLayerComponent, LogoLayerComponent });

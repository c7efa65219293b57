/*
 * Shows the operator's campaign as a picture over the battle, with a button that opens it and one
 * that puts it away. The proxy keeps the last record and the wish to see it, and the board is
 * visible only while the record is valid and the wish stands. The exit button doesn't hide the
 * board itself: it sends CampaignEvent.ENABLE with false, which comes back through the mediator to
 * the proxy. The layer draws a record once and fetches its picture afterwards.
 */
import { assets } from '../../../../../../engine/index';
import { ImageAsset, Rect, Size, Sprite, SpriteFrame, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { whileIn } from '../../battle/BattleProxy';
import { notify, RootMediator, type EventMap } from '../../framework/mvc';
import { WebEvent } from '../../host/events';
import type { CampaignWebData } from '../../host/records';
import { SceneEnum } from '../../scene/events';
import { I18nTableEnum } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { I18nUtil } from '../../util/i18n';
import { onTap, place, playPress, playSound, say, shield } from '../../util/controls';
import { campaignOf } from '../drawer';
import { CampaignEvent, DrawerEvent } from '../events';
import { layerFor, ScreenProxy } from '../ScreenProxy';

const ART = 'Campaign';

/** It says that it is to be shown, and has something to show. */
export const isValidCampaign = (record: CampaignWebData | undefined): record is CampaignWebData =>
  record?.campaignAd === 'true' && (!!record.campaignAdImg || !!record.campaignAdUrl?.[0]);

/** The operator's advertisement, over the battle. */
export class CampaignProxy extends ScreenProxy<CampaignLayerComponent> {
  static override readonly NAME = 'CampaignProxy';

  private _campaignWebData: CampaignWebData | undefined;
  /**
   * The wish to see the advert, apart from whether there is a valid one. The end of a battle
   * leaves it as it is, so an advert put away stays away in the next battle until ENABLE with true
   * or a new record comes.
   */
  private _show = true;

  protected begin(): void {
    this.validateAndActive();
  }

  protected override end(): void {
    this.layer?.cleanAllUiObjs();
  }

  onCampaignEnable(isShown: boolean): void {
    this._show = isShown;
    this.validateAndActive();
  }

  /** A new one is shown even if the player has put away the last. */
  setCampaignWebData(record: CampaignWebData | undefined): void {
    this._campaignWebData = record;
    // An undefined record leaves the wish alone. It hides the advert anyway, since it isn't valid.
    if (record) this._show = true;
    this.checkLoginAndLayer();
  }

  /**
   * Sets the layer from record and wish together, so it can be called after any change of either.
   * Without activity or layer it does nothing, and begin makes up for it later. An invalid record
   * is never handed to the layer.
   */
  private validateAndActive(): void {
    const { layer, _campaignWebData: record } = this;
    if (!this.activity || !layer) return;
    const isValid = isValidCampaign(record);
    layer.setVisibility(isValid && this._show);
    if (isValid) layer.setCampaignWebData(record);
  }
}

export class CampaignMediator extends RootMediator {
  static override readonly NAME = 'CampaignMediator';

  override registerNotification(): EventMap {
    const campaign = () => CampaignProxy.getInstance();
    return {
      ...whileIn(SceneEnum.Battle, campaign),
      [CampaignEvent.ENABLE]: (isShown: boolean) => campaign().onCampaignEnable(isShown),
      [DrawerEvent.ON_GET_CAMPAIGN_DATA_DONE]: (data: unknown) => campaign().setCampaignWebData(campaignOf(data)),
    };
  }
}

/** The advert's picture with two buttons: one leads to the campaign, the other puts it away. */
export class CampaignLayerComponent extends layerFor(() => CampaignProxy.getInstance()) {
  private board: Node | undefined;
  private record: CampaignWebData | undefined;

  /**
   * The board is hidden before super.onLoad, so that an advert shown in the course of that call
   * isn't hidden again.
   */
  override onLoad(): void {
    this.board = place(ART, this.node);
    if (this.board) shield(this.board);
    say(this.board, 'OpenButton', I18nUtil.getTextByID(I18nTableEnum.Campaign_Open));
    onTap(this.board?.findByName('OpenButton'), () => {
      playPress();
      notify(WebEvent.OPEN_FRAME, [1, this.record?.campaignAdUrl]);
    });
    onTap(this.board?.findByName('ExitButton'), () => {
      playSound(tables().getCampaignConfigTableData().offSoundID);
      notify(CampaignEvent.ENABLE, false);
    });
    this.setVisibility(false);
    super.onLoad();
  }

  setVisibility(isShown: boolean): void {
    if (this.board) this.board.active = isShown;
  }

  setCampaignWebData(record: CampaignWebData): void {
    // Compares the object, not its content: the same record is drawn once, though each ENABLE
    // brings it here again. cleanAllUiObjs forgets it, so the next battle draws it afresh.
    if (record === this.record) return;
    this.record = record;
    say(this.board, 'Title', record.taskName ?? '');
    const open = this.board?.findByName('OpenButton');
    // An advert may be valid through its picture alone, and then has no button to open it.
    if (open) open.active = !!record.campaignAdUrl?.[0];
    if (record.campaignAdImg) void this.showPicture(record.campaignAdImg);
  }

  /** Without its picture the advert has its words. */
  private async showPicture(url: string): Promise<void> {
    await assets.load([{ url, kind: 'image' }]);
    const texture = assets.texture(url);
    const sprite = this.board?.findByName('Picture')?.getComponent(Sprite);
    // Much can change during the wait. If picture A is slow and a record with picture B arrives, A
    // no longer matches campaignAdImg and is dropped. The same goes for a cleaned layer or a
    // destroyed sprite.
    if (!texture || !sprite?.isValid || this.record?.campaignAdImg !== url) return;
    const { width, height } = texture;
    const frame = new SpriteFrame();
    frame.image = Object.assign(new ImageAsset(), { texture });
    // The frame covers the whole texture: one of 800 by 600 gives the rectangle 0, 0, 800, 600.
    frame.rect = new Rect(0, 0, width, height);
    frame.originalSize = new Size(width, height);
    sprite.spriteFrame = frame;
  }

  cleanAllUiObjs(): void {
    this.record = undefined;
    this.setVisibility(false);
  }
}

script('Campaign', { CampaignLayerComponent });

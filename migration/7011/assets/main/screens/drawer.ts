/* What the page around the game offers beside the battle: its achievements, and a campaign. */
import { Component, type Label, type Node, type sp } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { Facade } from '../../../../shared/mvc';
import { whileIn } from '../battle/BattleProxy';
import { BaseCommand, JsUtil, notify, RootMediator, type EventMap, type GameNotification } from '../framework/mvc';
import { DataProxy } from '../host/DataProxy';
import { WebEvent } from '../host/events';
import type { AchievementWebData, CampaignWebData, DrawerWebData } from '../host/records';
import { SceneEnum } from '../scene/events';
import { BattleDrawerButtonTableEnum, type BattleDrawerButtonTableData } from '../tables/records';
import { tables, TableUtil } from '../tables/TableProxy';
import { SpineUtil, SpriteUtil } from '../util/table-art';
import { areaOn, playPress } from '../util/controls';
import { DrawerEvent } from './events';
import { layerFor, ScreenProxy } from './ScreenProxy';

/** Tells of both entries, the campaign first. The last of a name counts. */
export function parseDrawerData(entries: readonly DrawerWebData[]): void {
  // findLast searches from the end, so with campaign A followed by campaign B only B is told. A
  // name that isn't in the list gives undefined, which is treated like an entry without data: its
  // button is hidden.
  const dataOf = (name: string) => entries.findLast((entry) => entry.name === name)?.data;
  const [campaign, achievement] = [dataOf('campaign'), dataOf('achievement')];
  if (campaign) notify(DrawerEvent.ON_GET_CAMPAIGN_DATA_DONE, campaign);
  else notify(DrawerEvent.HIDE_CAMPAIGN);
  // The flag follows this list and no earlier one: a list without achievement data sets it back to
  // false. It is written before the achievement notification goes out, so a receiver of that finds
  // it up to date.
  DataProxy.getInstance().tipGuide = !!achievement;
  if (achievement) notify(DrawerEvent.ON_GET_ACHIEVEMENT_DATA_DONE, achievement);
  else notify(DrawerEvent.HIDE_ACHIEVEMENT);
}

/** Pages hand over the campaign itself, or a list of results that begins with it. */
export const campaignOf = (data: unknown): CampaignWebData | undefined => {
  // The inner list wins over the outer one, and the record itself is taken only if there is
  // neither. So { data: { results: [c] } }, { results: [c] } and c all give c. An empty list gives
  // undefined, which counts as no campaign. The ?? {} lets null or undefined be taken apart
  // without throwing.
  const { results, data: inner } = (data ?? {}) as { results?: unknown[]; data?: { results?: unknown[] } };
  const list = inner?.results ?? results;
  return (list ? list[0] : data) as CampaignWebData | undefined;
};

export class DrawerMediator extends RootMediator {
  static override readonly NAME = 'DrawerMediator';

  override registerNotification(): EventMap {
    return { [WebEvent.ON_GET_DRAWER_DATA_DONE]: parseDrawerData };
  }
}

/** Reads one list, whoever sends it. */
export class ParseDataDrawerCommand extends BaseCommand {
  static override readonly NAME = 'ParseDataDrawerCommand';

  override execute(notification: GameNotification): void {
    // Taken off before it parses, so one registration handles one list. Whoever wants the next
    // list read this way must register the command again.
    Facade.getInstance().removeCommand(ParseDataDrawerCommand.NAME);
    parseDrawerData(notification.getBody() as readonly DrawerWebData[]);
  }
}

/** Keeps what the page has said until a battle can show it. */
export class BattleDrawerProxy extends ScreenProxy<BattleDrawerLayerComponent> {
  static override readonly NAME = 'BattleDrawerProxy';

  /**
   * For both fields undefined means "hide the button", whether the page has said nothing yet or
   * has withdrawn the offer.
   */
  private achievement: AchievementWebData | undefined;
  private campaign: CampaignWebData | undefined;

  /**
   * Replays the whole kept state and not just the last change. Both buttons are set either way, so
   * a layer that still shows an offer withdrawn in the meantime is put right.
   */
  protected begin(layer: BattleDrawerLayerComponent): void {
    if (this.campaign) layer.onGetCampaignDone(this.campaign);
    else layer.hideCampaign();
    if (this.achievement) layer.onGetAchievementDone(this.achievement);
    else layer.hideAchievement();
  }

  /**
   * Object.assign copies just the keys that are present, even if their value is undefined: {
   * campaign: undefined } clears the campaign and leaves the achievement alone. The keys must be
   * spelt like the private fields. If a field is renamed here alone, the value lands in a property
   * that begin never reads.
   */
  private keep(change: { campaign?: CampaignWebData | undefined; achievement?: AchievementWebData | undefined }): void {
    Object.assign(this, change);
    this.checkLoginAndLayer();
  }

  onGetCampaignDone(data: unknown): void {
    // Unpacked before it is kept, so begin and the layer deal with a bare record, however the page
    // wrapped it.
    this.keep({ campaign: campaignOf(data) });
  }

  hideCampaign(): void {
    this.keep({ campaign: undefined });
  }

  onGetAchievementDone(achievement: AchievementWebData): void {
    this.keep({ achievement });
  }

  hideAchievement(): void {
    this.keep({ achievement: undefined });
  }
}

export class BattleDrawerMediator extends RootMediator {
  static override readonly NAME = 'BattleDrawerMediator';

  override registerNotification(): EventMap {
    // The proxy is asked for at each notification, not once at registration.
    const drawer = () => BattleDrawerProxy.getInstance();
    return {
      ...whileIn(SceneEnum.Battle, drawer),
      [DrawerEvent.ON_GET_CAMPAIGN_DATA_DONE]: (data: unknown) => drawer().onGetCampaignDone(data),
      [DrawerEvent.HIDE_CAMPAIGN]: () => drawer().hideCampaign(),
      [DrawerEvent.ON_GET_ACHIEVEMENT_DATA_DONE]: (data: AchievementWebData) => drawer().onGetAchievementDone(data),
      [DrawerEvent.HIDE_ACHIEVEMENT]: () => drawer().hideAchievement(),
    };
  }
}

// ── The buttons ──────────────────────────────────────────────────────────────────────────────────────────────────────

abstract class DrawerButton<Data> extends Component {
  protected abstract readonly id: number;
  protected table!: BattleDrawerButtonTableData;
  protected skeleton: sp.Skeleton | undefined;
  protected data: Data | undefined;

  /**
   * Builds the button hidden, and setData alone shows it. The row for this id must exist, since
   * its fields are read at once. Without a skeleton the button has no tap area and no message
   * picture.
   */
  override onLoad(): void {
    this.table = tables().getBattleDrawerButtonTableData(this.id)!;
    const { resID, areaSlotName, areaWidth, areaHeight, msgBoneName, msgSpriteID } = this.table;
    this.node.active = false;
    this.skeleton = SpineUtil.attachSpineByID(resID, this.node);
    if (!this.skeleton) return;
    areaOn(this.skeleton, 'Area', [areaSlotName, areaWidth, areaHeight], () => {
      playPress();
      this.onClickEvent();
    });
    // The message picture is optional: it needs both a sprite id above 0 and a bone to hang on.
    if (msgSpriteID > 0 && !TableUtil.isNull(msgBoneName))
      SpriteUtil.attachSpriteNodeByID(msgSpriteID, SpineUtil.attachBoneNode(this.skeleton, msgBoneName));
  }

  /**
   * Is asked by setData with each record that isn't empty, before the node is switched. A subclass
   * may also use the call to put the record's values on show.
   */
  protected abstract isOffered(data: Data): boolean;
  protected abstract onClickEvent(): void;

  /**
   * The one way a record reaches a button. No record, or one that isOffered turns down, hides the
   * node, so a later record can also take back an earlier offer. The skeleton is checked again
   * because onLoad may have ended without one.
   */
  setData(data: Data | undefined): void {
    this.data = data;
    const isShown = !!data && this.isOffered(data);
    this.node.active = isShown;
    if (isShown && this.skeleton) SpineUtil.playAnimation(this.skeleton, this.table.animationName, true);
  }
}

/** Shows the player's turnover, and leads to his achievements. */
export class AchievementButtonBattleDrawerComponent extends DrawerButton<AchievementWebData> {
  protected readonly id = BattleDrawerButtonTableEnum.Achievement;
  private turnoverLabel: Label | undefined;

  /**
   * The base class goes first, because it fills table and skeleton, which the label needs.
   */
  override onLoad(): void {
    super.onLoad();
    if (!this.skeleton) return;
    const { fntBoneName, fntBitmapLabelID } = this.table;
    this.turnoverLabel = SpineUtil.attachBitmapLabelNode(this.skeleton, fntBoneName, fntBitmapLabelID);
    this.turnoverLabel.useSystemFont = true;
    this.turnoverLabel.node.name = 'TurnoverLabel';
    // Half size in both directions: a text 100 units wide takes up 50.
    this.turnoverLabel.node.setScale(0.5, 0.5, 1);
  }

  /**
   * Any record is enough to show the button. The call also writes the turnover, so each new record
   * that comes through setData refreshes the text.
   */
  protected isOffered({ turnover }: AchievementWebData): boolean {
    if (this.turnoverLabel) this.turnoverLabel.string = turnover;
    return true;
  }

  onClickEvent(): void {
    notify(WebEvent.GO_WEB_ACHIEVEMENT);
  }
}

/** Leads to the campaign's own page. */
export class PromoteButtonBattleDrawerComponent extends DrawerButton<CampaignWebData> {
  protected readonly id = BattleDrawerButtonTableEnum.Promote;

  protected isOffered({ campaignBtn, campaignBtnUrl }: CampaignWebData): boolean {
    // The flag is text: only the string 'true' counts, not a boolean. A missing or empty
    // campaignBtnUrl hides the button too, as a tap would have nowhere to lead.
    return campaignBtn === 'true' && !!campaignBtnUrl?.[0];
  }

  onClickEvent(): void {
    // The record is there whenever the button can be tapped, because setData shows the node only
    // after isOffered has accepted one.
    notify(WebEvent.OPEN_FRAME, [1, this.data!.campaignBtnUrl]);
  }
}

/**
 * Puts onto each of its two nodes the component class that the table names, then passes the
 * records on by button id. The proxy calls it with what it has kept.
 */
export class BattleDrawerLayerComponent extends layerFor(() => BattleDrawerProxy.getInstance()) {
  achievement!: Node;
  promote!: Node;
  /**
   * By the id of the table row. The buttons take different records, so their common type is
   * DrawerButton<never>, and setData has to cast.
   */
  readonly compMap = new Map<number, DrawerButton<never>>();

  /**
   * The buttons are added before super.onLoad, so that anything set off by it finds compMap
   * filled. Otherwise a record would meet an empty map and be dropped without a word.
   */
  override onLoad(): void {
    this.add(this.achievement, BattleDrawerButtonTableEnum.Achievement);
    this.add(this.promote, BattleDrawerButtonTableEnum.Promote);
    super.onLoad();
  }

  /**
   * A missing row or an unknown class name adds nothing. The id then has no entry, and setData
   * passes over it silently.
   */
  private add(node: Node, id: number): void {
    const name = tables().getBattleDrawerButtonTableData(id)?.componentName;
    const Type = name === undefined ? undefined : JsUtil.getClassByName<DrawerButton<never>>(name);
    if (Type) this.compMap.set(id, node.addComponent(Type));
  }

  isCompExist(id: number): boolean {
    return this.compMap.has(id);
  }

  /**
   * The cast switches off the type check: the caller must pair each id with its own kind of
   * record.
   */
  private setData(id: number, data: unknown): void {
    this.compMap.get(id)?.setData(data as never);
  }

  onGetAchievementDone(data: AchievementWebData): void {
    this.setData(BattleDrawerButtonTableEnum.Achievement, data);
  }

  hideAchievement(): void {
    // Switches the node itself, so it works even if no component was added. The button keeps its
    // last record, and the next setData decides anew.
    this.achievement.active = false;
  }

  onGetCampaignDone(data: CampaignWebData): void {
    this.setData(BattleDrawerButtonTableEnum.Promote, data);
  }

  hideCampaign(): void {
    this.promote.active = false;
  }

  cleanAllUiObjs(): void {}
}

script('BattleDrawer', {
  BattleDrawerLayerComponent,
  AchievementButtonBattleDrawerComponent,
  PromoteButtonBattleDrawerComponent,
});

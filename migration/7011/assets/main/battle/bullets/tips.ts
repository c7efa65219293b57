/*
 * Shows a short text above a seat when a shot has brought nothing. A miss, or a failed sync of the
 * player's own plain shot, becomes a PLAY notification with the seat and the amount given back.
 * The component then builds the art, fills in the text, places it by the seat's cannon and ends
 * when its animation does. What it shows and where come from the tip's table row and from
 * FortProxy.
 */
import { Animation, type RichText } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import {
  PresentationComponent,
  PresentationLayer,
  PresentationMediator,
  PresentationProxy,
  type PlayRecord,
} from '../../effects/presentation';
import { followExtras } from '../../effects/sea/extras';
import { notify, type EventMap } from '../../framework/mvc';
import { ProtocolEvent } from '../../protocol/events';
import { getBulletType, type SCSyncProtocolData } from '../../protocol/sync';
import { BulletTipTableEnum, BulletTypeTableEnum } from '../../tables/records/bullets';
import { tables } from '../../tables/TableProxy';
import { CanvasUtil } from '../../util/CanvasUtil';
import { I18nUtil } from '../../util/i18n';
import { getWinString } from '../../util/numbers';
import { RichTextUtil } from '../../util/table-art';
import { TolmoUtil } from '../../util/TolmoUtil';
import { FortProxy } from '../forts/FortProxy';
import { SeatProxy } from '../seats/SeatProxy';
import { BulletTipEvent } from './events';

/** Tells at a seat that a shot has brought nothing. */
export interface BulletTipData extends PlayRecord {
  readonly seatId: number;
  /** What is given back; may be empty. */
  readonly pay: string;
}

/** With an amount of 0 the tip names none. */
export const tellMiss = (tableEntityID: number, seatId: number, amount: number): void =>
  notify(BulletTipEvent.PLAY, {
    tableEntityID,
    seatId,
    pay: amount > 0 ? getWinString(amount) : '',
  } satisfies BulletTipData);

export class BulletTipProxy extends PresentationProxy<BulletTipData> {
  static override readonly NAME = 'BulletTipProxy';
  protected readonly kind = {
    events: BulletTipEvent,
    // A function, so the row is read when a tip needs it and not when the proxy is built.
    row: (id: number) => tables().getBulletTipTableData(id),
    config: () => ({ moduleLimit: 10, enableRecycleLimit: true }),
    layer: 'UI_2D',
  } as const;

  /** The server gives back the stake of a hit that it can't settle. */
  onScSyncFail(sync: SCSyncProtocolData): void {
    // Seat 0 is a real seat, so only undefined means that the player has none.
    const seatId = SeatProxy.getInstance().selfSeatID;
    // Other players' shots and other bullet types bring no tip here.
    if (!sync.isSelf || seatId === undefined || getBulletType(sync) !== BulletTypeTableEnum.NormalBullet) return;
    tellMiss(BulletTipTableEnum.GENERAL, seatId, sync.spinRequest.credit);
  }
}

export class BulletTipMediator extends PresentationMediator<BulletTipProxy> {
  static override readonly NAME = 'BulletTipMediator';

  protected get proxy(): BulletTipProxy {
    return BulletTipProxy.getInstance();
  }

  override registerNotification(): EventMap {
    return {
      ...super.registerNotification(),
      // Added to the inherited events, which must stay in the map for tips to play at all.
      [ProtocolEvent.ON_SET_SC_SYNC_FAIL]: (sync: SCSyncProtocolData) => this.proxy.onScSyncFail(sync),
    };
  }
}

export class BulletTipLayerComponent extends PresentationLayer {
  protected get proxy(): BulletTipProxy {
    return BulletTipProxy.getInstance();
  }
}

/**
 * Names both the prefab and the animation clip in it, so the two must be renamed together.
 */
const ART = 'BulletTip';
/** Above the cannon's house. */
const HEIGHT = 150;

/**
 * initFX leaves text and animation unset when the row or the art is missing, and playFX takes that
 * as a sign to end at once.
 */
class NormalBulletTipComponent extends PresentationComponent<BulletTipData> {
  protected readonly events = BulletTipEvent;
  private text: RichText | undefined;
  private animation: Animation | null = null;

  protected override initFX(): void {
    const row = tables().getBulletTipTableData(this.data.tableEntityID);
    const art = TolmoUtil.createPrefabNode(ART, this.node.layer);
    if (!row || !art) return;
    this.node.addChild(art);
    art.active = true;
    this.animation = art.getComponentInChildren(Animation);
    // A tip that plays ends only through this event; without it the tip would never complete.
    this.animation?.on(Animation.EventType.FINISHED, () => this.onComplete());
    // The text goes on the art's first child, so the prefab must have one.
    this.text = RichTextUtil.attachRichTextByID(row.richTextID, art.children[0]!);
    followExtras(art);
  }

  protected playFX(): void {
    const { tableEntityID, seatId, pay } = this.data;
    const row = tables().getBulletTipTableData(tableEntityID);
    const place = FortProxy.getInstance().getPlace(seatId);
    // With anything missing no animation would run, and so no FINISHED would come: the tip has to
    // complete here.
    if (!this.text || !this.animation || !row || !place) return this.onComplete();
    // An empty pay just removes the marker, which suits texts that name no amount.
    this.text.string = I18nUtil.getTextByID(row.i18nLabelID).replaceAll('{0}', pay);
    const { x, y } = CanvasUtil.getVecPosition(place);
    // The place is turned into canvas coordinates first, so HEIGHT is in canvas units: a y of 100
    // becomes 250.
    this.node.setPosition(x, y + HEIGHT);
    this.animation.play(ART);
  }
}

script('BulletTip', { BulletTipLayerComponent, NormalBulletTipComponent });

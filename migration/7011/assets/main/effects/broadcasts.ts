/*
 * Great wins of other players run across the screen, one after the other, while nothing more important is to be seen.
 */
import { Sprite, SpriteFrame, tween, type Label, type Node, type RichText } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { AssetsProxy } from '../assets/AssetsProxy';
import { FeatureProxy } from '../battle/feature/FeatureProxy';
import { SeatEvent } from '../battle/seats/events';
import { SeatProxy } from '../battle/seats/SeatProxy';
import { commandOf, notify, type CommandClass, type EventMap } from '../framework/mvc';
import { ProtocolEvent } from '../protocol/events';
import type { SCJackpotHitProtocolData } from '../protocol/messages';
import type { SCBroadcastDataProtocolData } from '../protocol/ProtocolProxy';
import { BaseResourceTypeEnum, BroadcastTableEnum } from '../tables/records';
import { tables } from '../tables/TableProxy';
import { AnimationNode } from '../util/AnimationNode';
import { I18nUtil } from '../util/i18n';
import { CENTS, getWinString, NumberUtil } from '../util/numbers';
import { BitmapLabelUtil, RichTextUtil } from '../util/table-art';
import { replays } from './bonus/replays';
import { BonusEvent, BroadcastEvent, type BroadcastData } from './events';
import { isBonusBundleReady } from './shows/bonus-bundles';
import { PresentationComponent, PresentationMediator, PresentationProxy } from './presentation';
import { oddsString } from './scores';
import { entriesOf, isInRange } from './selections';
import { SoundEvent } from './sound/events';

/**
 * One entry of a target's row: it names the command that judges the win, and holds the limits for
 * it.
 */
interface BroadcastConfig {
  readonly strategy: string;
  readonly id: number;
  /**
   * The range in which the win's multiplier must lie.
   */
  readonly odds: string;
  /** The least bet whose win is told. */
  readonly betFilter: number;
  /**
   * Seconds that the board waits above its place before it slides in.
   */
  readonly elapsedTime: number;
}

/**
 * Keeps the wins that wait and lets one board run at a time. Nothing here polls: `checkAndPlay`
 * has to be called whenever something that blocked a board may have ended, or the queue stands
 * still.
 */
export class BroadcastProxy extends PresentationProxy<BroadcastData> {
  static override readonly NAME = 'BroadcastProxy';
  protected readonly kind = {
    events: BroadcastEvent,
    row: (id: number) => tables().getBroadcastTableData(id),
    config: () => ({ moduleLimit: 0, enableRecycleLimit: false }),
    layer: 'UI_2D',
  } as const;
  private readonly waiting: BroadcastData[] = [];
  private isOnBonusGame = false;

  /**
   * Also forgets a running game of chance, which would otherwise block the queue until the next
   * size event.
   */
  protected override end(): void {
    this.waiting.length = 0;
    this.isOnBonusGame = false;
    super.end();
  }

  /**
   * Only queues and tells the new size; the caller starts the board with `checkAndPlay`.
   */
  pushQueue(data: BroadcastData): void {
    this.waiting.push(data);
    this.updateMapDone();
  }

  /** The one that has waited longest. */
  popQueue(): BroadcastData | undefined {
    return this.waiting.shift();
  }

  queueSize(): number {
    return this.waiting.length;
  }

  isBroadcastPlaying(): boolean {
    // The second count is that of the boards in use.
    return this.pool.counts[1] > 0;
  }

  /** Nothing more important is on the screen, the player's own games of chance least of all. */
  canPlay(): boolean {
    const seat = SeatProxy.getInstance().getSelfSeatData();
    if (!this.activity || !seat || seat.isBonus || this.isOnBonusGame || replays.isPlaying()) return false;
    return this.waiting.length > 0 && !this.isBroadcastPlaying() && FeatureProxy.getInstance().canBroadcastPlay();
  }

  checkAndPlay(): void {
    // `canPlay` has made sure that the queue isn't empty, so the event carries a win. Taking it
    // out any earlier would lose it whenever the screen is busy.
    if (this.canPlay()) notify(BroadcastEvent.PLAY, this.popQueue());
  }

  /**
   * The base class goes first, because `canPlay` refuses as long as the finished board counts as
   * used.
   */
  override playDone(node: Node): void {
    super.playDone(node);
    this.checkAndPlay();
  }

  /** [idle, used] of the games of chance. */
  onBonusSizeChanged(sizes: readonly number[]): void {
    // [2, 1] means that a game is on, [3, 0] that none is; a list of another length counts as
    // none.
    this.isOnBonusGame = sizes.length === 2 && sizes[1]! > 0;
    this.checkAndPlay();
  }

  override updateMapDone(): void {
    // The queue's length is added after the pool's own counts, so listeners get it as the last
    // number.
    notify(this.events.ON_UPDATE_MAP_DONE, [...this.pool.counts, this.waiting.length]);
  }
}

/** What comes before the late pictures is never told. */
export class BroadcastMediator extends PresentationMediator<BroadcastProxy> {
  static override readonly NAME = 'BroadcastMediator';

  protected get proxy(): BroadcastProxy {
    return BroadcastProxy.getInstance();
  }

  override registerNotification(): EventMap {
    return {
      ...super.registerNotification(),
      [ProtocolEvent.ON_SET_SC_BROADCAST_DONE]: (record: SCBroadcastDataProtocolData) => {
        if (!isBonusBundleReady()) return;
        const row = tables().getBroadcastSetTableData(record.targetId);
        // A target may have several entries, and each goes to the command named after its
        // strategy: "General" leads to `GeneralStrategyBroadcastCommand`.
        for (const entry of entriesOf<BroadcastConfig>(row?.json))
          notify(`${entry.strategy}StrategyBroadcastCommand`, [record, entry]);
      },
      [ProtocolEvent.ON_SET_SC_JACKPOT_HIT_BROADCAST_DONE]: (hit: SCJackpotHitProtocolData) => {
        if (isBonusBundleReady()) notify(GrandStrategyBroadcastCommand.NAME, hit);
      },
      // `FeatureBroadcastHandler` sends this once performances are over.
      [BroadcastEvent.CHECK_AND_PLAY]: () => this.proxy.checkAndPlay(),
      [BonusEvent.ON_UPDATE_MAP_DONE]: (sizes: readonly number[]) => this.proxy.onBonusSizeChanged(sizes),
      // A board has left the screen before his seat is free again.
      [SeatEvent.ON_SET_SELF_IN_BONUS_GAME_DONE]: () => this.proxy.checkAndPlay(),
    };
  }
}

/** In a full queue another one makes room, if the new one may push it out. */
function enqueue(data: BroadcastData, mayPush: boolean): void {
  const proxy = BroadcastProxy.getInstance();
  if (!proxy.activity) return;
  // With a limit of 3 and three waiting, a win that may push drops the oldest and goes to the end,
  // so three still wait; one that may not is dropped itself.
  if (proxy.queueSize() >= tables().getBroadcastConfigTableData().queueUpperLimit) {
    if (!mayPush) return;
    proxy.popQueue();
  }
  // Queued even when the screen is free, so that every win takes the same way through `canPlay`
  // and older ones go first.
  proxy.pushQueue(data);
  proxy.checkAndPlay();
}

/**
 * It has no multiplier, so the board shows neither odds nor a bet check, and it may always push
 * another one out. The amount is turned into cents here, as the board expects.
 */
const GrandStrategyBroadcastCommand = commandOf(
  'GrandStrategyBroadcastCommand',
  ({ uid, hitAmount }: SCJackpotHitProtocolData) =>
    enqueue(
      {
        tableEntityID: BroadcastTableEnum.GrandWin,
        playerName: uid,
        winCent: NumberUtil.multiply(hitAmount, CENTS),
      },
      true,
    ),
);

export const BROADCAST_COMMANDS: readonly CommandClass[] = [
  commandOf(
    'GeneralStrategyBroadcastCommand',
    ([record, entry]: readonly [SCBroadcastDataProtocolData, BroadcastConfig]) => {
      const { multiplier, win, uid, targetId } = record;
      // The win divided by its multiplier is the bet: 5000 at 50 times comes from a bet of 100,
      // and is dropped if `betFilter` is 200.
      if (!isInRange(entry.odds, multiplier) || NumberUtil.division(win, multiplier) < entry.betFilter) return;
      const data = { tableEntityID: entry.id, playerName: uid, symbolID: targetId, multiplier, winCent: win };
      // Only a high multiplier earns the right to push out a waiting win; a lower one still gets
      // in while there is room.
      const mayPush = multiplier >= tables().getBroadcastConfigTableData().multipleLowerLimit;
      enqueue({ ...data, elapsedTime: entry.elapsedTime }, mayPush);
    },
  ),
  GrandStrategyBroadcastCommand,
];

/** Performances come before broadcasts. */
export class FeatureBroadcastHandler {
  private isPerformancePlaying = false;

  onPerformanceSizeChanged(sizes: readonly number[]): void {
    // Only a pair that ends in 0 means that none plays. A list of any other length blocks
    // broadcasts, the cautious reading.
    this.isPerformancePlaying = !(sizes.length === 2 && sizes[1] === 0);
    if (this.canPlay()) notify(BroadcastEvent.CHECK_AND_PLAY);
  }

  canPlay(): boolean {
    return !this.isPerformancePlaying;
  }

  onLogoutDone(): void {
    // No check is asked for here, unlike after a change of size.
    this.isPerformancePlaying = false;
  }
}

/**
 * `by` is how far above its place the board starts and ends.
 */
const SLIDE = { seconds: 0.4, by: 120 };
const ICON_HEIGHT = 50;

/** Slides in from above, and out again. */
class FXBroadcastComponent extends PresentationComponent<BroadcastData> {
  protected readonly events = BroadcastEvent;
  private board: AnimationNode | undefined;
  /** Shows which target has paid. */
  private icon: Sprite | undefined;
  private text: RichText | undefined;
  private odds: Label | undefined;

  /**
   * Looked up by the current data each time, so it follows the win that the board is showing.
   */
  private get row() {
    return tables().getBroadcastTableData(this.data.tableEntityID)!;
  }

  /**
   * The slots belong to the skeleton, so its data has to be set before they are asked for. A row
   * without a slot for the icon or the odds leaves that field undefined, and the later steps pass
   * over it.
   */
  protected override initFX(): void {
    const { resID, richTextID, symbolSlotName, oddsSlotName, oddsLabelID } = this.row;
    this.board = new AnimationNode();
    this.board.setData(BaseResourceTypeEnum.SPINE, resID, this.node);
    this.icon = this.board.slot(symbolSlotName)?.addComponent(Sprite);
    this.text = RichTextUtil.attachRichTextByID(richTextID, this.node);
    const slot = this.board.slot(oddsSlotName);
    this.odds = slot && BitmapLabelUtil.getBitmapLabelByID(oddsLabelID, slot);
  }

  private showIcon(): void {
    const { icon, row, data } = this;
    if (!icon) return;
    const name = row.symbolIconNameFormat.replace('{0}', String(data.symbolID));
    const frame = AssetsProxy.getInstance().getResource(SpriteFrame, name) ?? null;
    // Null takes away the picture of an earlier win when this one has none.
    icon.spriteFrame = frame;
    // Brings pictures of any size to one height: a frame 100 high gets a scale of 0.5. Without a
    // frame the scale is 1.
    const scale = ICON_HEIGHT / (frame?.originalSize.height ?? ICON_HEIGHT);
    icon.node.setScale(scale, scale, 1);
  }

  protected playFX(): void {
    const { x, y, animationIn, lifeTime, soundID, textI18nID } = this.row;
    const { playerName, winCent, multiplier, elapsedTime = 0 } = this.data;
    // Names may have signs that mark up texts.
    const words = { '{0}': playerName.replaceAll(/[<>]/gu, ''), '{1}': getWinString(winCent) };
    const text = I18nUtil.getTextByID(textI18nID);
    // The word is given as a function because `replaceAll` reads signs such as `$&` in a plain
    // string as patterns, and a player's name may contain them.
    const told = Object.entries(words).reduce((all, [mark, word]) => all.replaceAll(mark, () => word), text);
    this.text!.string = RichTextUtil.makeBoldText(told);
    // An empty text, so that a win without a multiplier doesn't show older odds.
    if (this.odds) this.odds.string = multiplier === undefined ? '' : oddsString(multiplier);
    this.showIcon();
    this.board!.play(animationIn, true);
    if (soundID > 0) notify(SoundEvent.PLAY, soundID);
    // Puts the board above its place before the delay starts; from there it slides down by 120.
    this.node.setPosition(x, y + SLIDE.by);
    // After `elapsedTime` the board takes 0.4 seconds in, stays for `lifeTime`, and takes 0.4 out.
    // Only then does `onComplete` report the end, so the next win can't overlap this one.
    tween(this.node)
      .delay(elapsedTime)
      .to(SLIDE.seconds, { position: { x, y } }, { easing: 'quadOut' })
      .delay(lifeTime)
      .to(SLIDE.seconds, { position: { x, y: y + SLIDE.by } }, { easing: 'quadIn' })
      .call(() => this.onComplete())
      .start();
  }
}

script('Broadcasts', { FXBroadcastComponent });

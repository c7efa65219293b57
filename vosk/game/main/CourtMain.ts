/*
 * Extends the main component with strikes at a place, red envelopes, a boss and the exchange of
 * coins. Outgoing shots split by weapon level: range levels send a place with `Spin2`, the others
 * go on to the parent class. Both kinds of result, `_onSpin` and `_onSpin2`, meet in
 * `onHitedFish`, which shows the catches. `init` has to finish before the handlers run, because
 * they use the panels and titles that it builds.
 */
import type { Message } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import { ALARM_BESIDE } from '../../../v2/src/vosk/boss/alarm';
import { isRangeLevel } from '../../../v2/src/vosk/weapons';
import type { Point } from '../../../v2/src/records/geometry';
import { CoinManager } from '../awards/CoinManager';
import { BONUS } from '../bonus/codes';
import { RedEnvelopeUI } from '../bonus/RedEnvelopeUI';
import { AutoShootManager } from '../hand/AutoShootManager';
import { stopFiring } from '../hand/let-go';
import { ShootManager } from '../hand/ShootManager';
import { TouchManager } from '../hand/TouchManager';
import { ExchangeUI } from '../hud/ExchangeUI';
import { addNode, nodeNamed } from '../../../hosted/kit/nodes';
import { AudioController } from '../room/AudioController';
import { CoversWindow } from '../room/CoversWindow';
import { model } from '../room/GameModel';
import { HEIGHT, Layers, WIDTH } from '../room/Layers';
import { UIManager } from '../seats/UIManager';
import type { CourtBackground } from '../sea/Background';
import { CourtFishManager } from '../sea/CourtFishManager';
import { WaveTitle } from '../sea/WaveTitle';
import { showRangeStrike } from '../shots/range-strike';
import { BackpackMain } from './BackpackMain';
import type { BonusHit, BonusSeat } from './begin-bonus';
import { firesFree } from './fire';
import { bossOption, type BossNews } from './fish';
import { showCatches } from './catches';
import { landBullet, type Impact } from './shots';
import { TEXTS } from '../texts';

/** Game 38002: cannons that strike where they aim, red envelopes, a boss, and rooms that have a bank. */
export abstract class CourtMain extends BackpackMain {
  redEnvelopeUI!: RedEnvelopeUI;
  exchangeUI!: ExchangeUI;
  isSendExchange = false;
  isBossComing = false;
  /**
   * Only narrows the type of the inherited field. Without `declare` this could become a field of
   * its own and reset what the parent has set.
   */
  declare background: CourtBackground;

  override async init(): Promise<void> {
    await super.init();
    const { node } = this;
    const own = addNode(node, 'court');
    own.addComponent(CoinManager);
    this.redEnvelopeUI = own.addComponent(RedEnvelopeUI);
    this.redEnvelopeUI.build(nodeNamed(node, 'SelectRedEnvelopeGroup'));
    // The page hears that the envelopes are over only once the player has seen them.
    this.redEnvelopeUI.onSeen = () => this.sendMessage?.('End');
    this.exchangeUI = own.addComponent(ExchangeUI);
    this.exchangeUI.onLeave = () => this.onLeaveRoomClick();
    this.exchangeUI.onExchange = (points) => {
      this.sendExchange(model.spec.info.ratio, points);
      // `sendExchange` returns nothing, so this flag, read straight after the call, tells the
      // panel whether a request is on its way. While it is false the panel stays free to use.
      return this.isSendExchange;
    };
    const spec = { motion: 'BossComing', words: TEXTS.boss };
    const { background, titles } = Layers.getInstance();
    const title = new WaveTitle(titles, nodeNamed(node, 'bossComing'), spec);
    // The fish manager gets the title here, before any boss can be announced through it.
    CourtFishManager.getInstance().useBossTitle(title);
    nodeNamed(title.node, 'base')?.addComponent(CoversWindow).paint(ALARM_BESIDE);
    // Bubbles that wait in the scene: these rise behind the fish, others burst whenever the boss is announced.
    const bubbles = nodeNamed(node, 'BG_FX');
    if (bubbles) background.addChild(bubbles);
    // Either node may be absent from the scene, so each is checked before it is switched on.
    for (const each of [bubbles, nodeNamed(title.node, 'Particle_Group')]) if (each) each.active = true;
  }

  /** The page around the game asks for the points. */
  sendExchange(_ratio: string, _points: string): void {}

  /** Where the room has a bank, the player can go on with more points: the page around the game opens the exchange. */
  override stopFire(): void {
    // Without a bank the parent's way of stopping holds. With one, firing stops first and then the
    // page is asked; the panel is not opened from here.
    if (!this.exchangeUI.isOffered) return super.stopFire();
    stopFiring();
    this.sendMessage?.('Asset');
  }

  // ── Shots ──────────────────────────────────────────────────────────────────────────────────────────────────────

  override sendShoot(rotation: number, lockFishId = 0): void {
    // Before the seat's data are there the level counts as 0.
    const level = model.getPlayerData(model.customSeatID)?.weaponLevel ?? 0;
    if (!isRangeLevel(this.sourceId, level)) return super.sendShoot(rotation, lockFishId);
    // An id of 0 means that no fish is locked. The fish itself comes from the manager, as a strike
    // needs its place and not its id.
    const fish = lockFishId ? AutoShootManager.getInstance().getLockFish() : undefined;
    // Falls back to the place the player last aimed at, also when the locked fish is gone.
    this.sendSpShoot(rotation, fish?.getPosition() ?? TouchManager.getInstance().aim);
  }

  /** The upper cannons strike a place instead of firing a bullet. A locked fish may be on its way out of the pond. */
  sendSpShoot(rotation: number, aim: Point): void {
    // Keeps the place within the screen: a fish at x = -40 is struck at x = 0. The rotation is
    // left as it was worked out for the true aim.
    const x = Math.min(WIDTH, Math.max(0, aim.x));
    const y = Math.min(HEIGHT, Math.max(0, aim.y));
    // The player's own cannon turns at once, without waiting for an answer.
    this.playerInfoUI.seat(model.customSeatID).cannon.setRotation(rotation);
    ShootManager.getInstance().request(this, 'Spin2', { r: rotation, x, y }, firesFree(this));
  }

  override _onSpin(record: Message): void {
    const { id, hs: hits } = record as unknown as Impact;
    // The level comes from the bullet that has landed and takes the place of any `wt` in the
    // record, so that `onHitedFish` can count with it.
    this.onHitedFish({ ...record, wt: landBullet(id, hits) });
  }

  _onSpin2(record: Message): void {
    const { s: seat, wt: weaponLevel, r: rotation, x, y } = record as Readonly<Record<string, number>>;
    this.playerInfoUI.fire({ seat: seat!, id: 0, weaponLevel: weaponLevel!, rotation: rotation!, isFree: true });
    // Looked up again: the page around the game waits for this step.
    const showPrize = this.playerInfoUI.seat(seat!).keepPrize(record.w as number);
    // The catches and then the prize wait for the strike to call back. The prize was taken from
    // the record before, so that it does not show ahead of the strike.
    showRangeStrike(seat!, weaponLevel!, { x: x!, y: y! }, () => {
      this.onHitedFish(record);
      showPrize();
    });
  }

  onHitedFish(record: Message): void {
    const seat = record.s as number;
    // The level of the shot goes first, since the player may have changed cannons in the meantime.
    // The seat's present level is only the second choice, and 0 the last.
    showCatches(this, (record.wt as number | undefined) ?? model.getPlayerData(seat)?.weaponLevel ?? 0, record);
  }

  // ── Red envelopes ──────────────────────────────────────────────────────────────────────────────────────────────

  override onHitBonusGame(weapon: number, hit: Message, seat: Message, own: boolean): void {
    super.onHitBonusGame(weapon, hit, seat, own);
    // A hit without details gives two empty lists.
    const { b: code, d: { open = [], noOpen = [] } = {} } = hit as unknown as BonusHit;
    // For other players' envelopes, what the parent class does is enough; the choosing is only for
    // the player's own.
    if (!own || code !== BONUS.RED_ENVELOPE) return;
    const cost = model.costOf(weapon);
    // The rates are multiples of the cost of the shot: at a cost of 10, rates of 2 and 5 become 20
    // and 50.
    const amounts = (rates: readonly number[]) => rates.map((rate) => rate * cost);
    const { position, seat: at } = seat as unknown as BonusSeat;
    const ui = this.redEnvelopeUI;
    // The envelopes are laid out only when the effect, which starts from the place of the hit,
    // calls back.
    ui.showEffect({ from: position, seat: at }, () => ui.showEnvelopeGame(amounts(open), amounts(noOpen)));
  }

  override _onGetEndGame(record: Message): void {
    // Only the player's own game has a panel to close. The parent class still ends the bonus for
    // every seat.
    if (record.b === BONUS.RED_ENVELOPE && model.isOwn(record.s as number)) this.redEnvelopeUI.close();
    super._onGetEndGame(record);
  }

  // ── Boss and players ───────────────────────────────────────────────────────────────────────────────────────────

  _onGetBossComing(record: Message): void {
    this.isBossComing = true;
    this.background.showBoss(true);
    AudioController.instance.playMusic('waveMusic');
    CourtFishManager.getInstance().startBossComing(bossOption(record as unknown as BossNews));
  }

  /**
   * A new list of fish ends the boss's announcement: the flag and the background go back before
   * the fish are taken in.
   */
  override _onGetFish(record: Message): void {
    this.isBossComing = false;
    this.background.showBoss(false);
    super._onGetFish(record);
  }

  _onLeaveRoom({ s }: Message): void {
    UIManager.getInstance().hidePlayerBySeat(s as number);
    this.achievementMsg.reCycleLightCycleNode(s as number);
  }
}

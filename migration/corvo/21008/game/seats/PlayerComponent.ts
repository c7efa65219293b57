/*
 * Puts together a player's seat and keeps his coins, bet and weapon in step. The coins that
 * callers add, take off or hold back are turned into the visible balance in `update`, once a
 * frame. The bet picks the cannon's level while no won weapon is in place. A spent gauss cannon is
 * noticed in `update`, announced by a notification, and taken away by `runOut`. `location`,
 * `isUser` and `info` must be set before `onLoad`.
 */
import { Component, UIOpacity, type Label, type Node, type sp } from '../../../../../hosted/engine';
import { addComponentWith, addNode, addPicture, addText } from '../../../../../hosted/kit/nodes';
import { notify, proxyOf } from '../../../../shared/mvc';
import { CORVO_HUD_FONTS, CORVO_HUD_FRAMES } from '../../../../../v2/src/mirror-corvo/art';
import { corvoFortLevel } from '../../../../../v2/src/mirror-corvo/cannon';
import type { ExtraBetMode } from '../../../../../v2/src/mirror-corvo/extra-bets';
import { CORVO_GUN_BASES } from '../../../../../v2/src/mirror-corvo/geometry';
import type { SeatRow } from '../../../../../v2/src/mirror-corvo/messages';
import { CORVO_SEAT_PLATES, type CorvoSeatPlates } from '../../../../../v2/src/mirror-corvo/seat-plates';
import type { Point } from '../../../../../v2/src/records/geometry';
import { frameOf } from '../art/art';
import { addSpine, playSpine, queueSpine } from '../art/spine';
import { MedalGComponent } from '../awards/MedalGComponent';
import { money } from '../data/ConfigProxy';
import { GameDataProxy } from '../data/GameDataProxy';
import { FortType, GameEvent } from '../data/types';
import { addNumber } from '../hud/numbers';
import { BetGroupComponent } from './BetGroupComponent';
import { FortComponent } from './FortComponent';

/**
 * Opacity out of 255 for the coin display of other players.
 */
const OTHERS = 170;

/** A player at his seat: his cannon, what he has and what he bets. */
export class PlayerComponent extends Component {
  location = 0;
  isUser = false;
  info!: SeatRow;
  extraBetMode: ExtraBetMode = 1;
  /** Shots of the gauss cannon that are left. */
  freeCount = 0;
  /** A won weapon on its way to him. */
  nodeFlyingTowardsHere: Node | null = null;
  /** Adds up what a won weapon brings. */
  accMedalComponent: MedalGComponent | null = null;
  fortComponent!: FortComponent;
  betGroupComponent!: BetGroupComponent;
  /** What is seen of his coins. The own shots are taken off before the server answers. */
  screenPoint = 0;
  /** What of them he doesn't see yet. */
  private held = 0;
  private pointTime = 0;
  /**
   * The balance seen is at least 0, so -1 makes the first `update` write the label.
   */
  private shownPoint = -1;
  private balance!: Label;
  private credit!: sp.Skeleton;
  private freePlate!: Node;
  private freeText!: Label;

  override onLoad(): void {
    const { location, isUser, node, info } = this;
    const place = CORVO_SEAT_PLATES[location]!;
    const fort = addNode(node, 'Fort', CORVO_GUN_BASES[location]);
    this.credit = addSpine(node, 'credit', place.credit);
    playSpine(this.credit, 'normal');
    this.balance = addNumber(this.credit.node, CORVO_HUD_FONTS.numbers, { x: 11.868, y: -2.381 }, 135);
    if (!isUser) this.credit.node.addComponent(UIOpacity).opacity = OTHERS;
    addText(node, 'name', info.nickName, this.namePlace(place), { size: 12, outline: 1.5, box: [130, 16] });

    const bet = addNode(node, 'BetGroup', place.bet);
    this.betGroupComponent = addComponentWith(bet, BetGroupComponent, { isUser });
    this.fortComponent = addComponentWith(fort, FortComponent, { location });

    const { left, right } = CORVO_HUD_FRAMES.gauss;
    this.freePlate = addPicture(node, 'FreeCount', frameOf(place.free.x < 480 ? left : right), place.free);
    this.freeText = addNumber(this.freePlate, CORVO_HUD_FONTS.gaussCount, { x: place.digits, y: 8.143 }, 150);
    this.freeText.node.setScale(0.6, 0.6);
    this.freePlate.active = false;

    // Time 0 is accepted because `pointTime` starts at 0, and any later word from the server
    // replaces it.
    this.updatePoint(info.userPoint, 0);
    const { betRange } = proxyOf(GameDataProxy);
    // An index outside the range falls back to the first bet. This has to come after both
    // components are made, because `setBet` uses them.
    this.setBet(betRange[info.betIndex] ?? betRange[0]!);
  }

  private namePlace({ bet }: CorvoSeatPlates): Point {
    // The name stands 26 from the bet towards the middle of the screen: a bet at y 40 has it at
    // 66, one at 500 has it at 474.
    return { x: bet.x, y: bet.y + (bet.y < 270 ? 26 : -26) };
  }

  /** The cannon goes by the bet. */
  setBet(bet: number): void {
    this.betGroupComponent.setOtherTotalBet(bet);
    // A won weapon stays when the bet changes; `restoreFort` picks up the new bet when the weapon
    // goes.
    if (this.fortComponent.isLevel) this.restoreFort();
  }

  restoreFort(): void {
    const { betRange } = proxyOf(GameDataProxy);
    this.fortComponent.setType(corvoFortLevel(betRange, this.betGroupComponent.totalBetPoint));
    // The bet's buttons follow the cannon's type, so they have to be told after it is set.
    this.betGroupComponent.setType(this.fortComponent.type);
  }

  setExtraBetMode(mode: ExtraBetMode): void {
    this.extraBetMode = mode;
    this.betGroupComponent.setMode(mode);
    this.fortComponent.setMode(mode);
  }

  get hasFreeCount(): boolean {
    return this.freeCount > 0;
  }

  // ── Coins ──────────────────────────────────────────────────────────────────────────────────────────────────────

  /** What the server's books say. An older word doesn't count. */
  updatePoint(points: number, time: number): void {
    // An equal time still counts: after a word of time 50, one of 49 is dropped and another of 50
    // is taken.
    if (time < this.pointTime) return;
    this.pointTime = time;
    this.screenPoint = points;
  }

  addScreenPoint(amount: number, _reason: string): void {
    this.screenPoint += amount;
  }

  subScreenPoint(amount: number, _reason: string): void {
    // This lasts until the next accepted `updatePoint`, which overwrites the sum rather than
    // adding to it.
    this.screenPoint -= amount;
  }

  /** The server has paid a prize whose show is still to come: the balance doesn't tell it before `tell` is called. */
  hold(points: number): () => void {
    // With 1000 coins and 300 held, 700 are seen until the returned function is called. Several
    // holds add up. Call that function once for each hold, as a second call would subtract the
    // points again.
    this.held += points;
    return () => (this.held -= points);
  }

  /** Coins have come. */
  collect(): void {
    playSpine(this.credit, 'play');
    queueSpine(this.credit, 'normal');
  }

  get creditPlace(): Point {
    return CORVO_SEAT_PLATES[this.location]!.credit;
  }

  get fortPlace(): Point {
    const { x, y } = this.fortComponent.node.getWorldPosition();
    return { x, y };
  }

  // ── Weapons ────────────────────────────────────────────────────────────────────────────────────────────────────

  openAccMedal(symbolType: number, points: number): void {
    // There is one medal at a time, so an older one is removed before its reference is replaced.
    this.accMedalComponent?.node.destroy();
    const medal = addNode(this.node, 'MedalG');
    this.accMedalComponent = addComponentWith(medal, MedalGComponent, { player: this, data: { symbolType, points } });
  }

  addPointToAccMedal(points: number): void {
    this.accMedalComponent?.add(points);
  }

  override update(): void {
    // Own shots and held prizes can bring the difference below zero, which isn't shown.
    const seen = Math.max(0, this.screenPoint - this.held);
    // The label is written when the number changes, not on every frame.
    if (seen !== this.shownPoint) {
      this.shownPoint = seen;
      this.balance.string = money(seen);
    }
    const isGauss = this.fortComponent.type === FortType.GAUSS;
    this.freePlate.active = isGauss;
    if (!isGauss) return;
    this.freeText.string = String(this.freeCount);
    // For other players the end of the weapon isn't decided here.
    if (this.isUser) this._checkFreeCount();
  }

  /** The gauss cannon goes with its last shot. */
  _checkFreeCount(): void {
    const { accMedalComponent, fortComponent, freeCount } = this;
    // The cannon stays while it has shots, while a won weapon is on its way, and while its medal
    // has a `_callBack`, which `runOut` also takes as a sign to leave the medal alone.
    if (freeCount > 0 || this.nodeFlyingTowardsHere || accMedalComponent?._callBack) return;
    // The last shots may still be in flight and bring points. Nothing notes that the notification
    // was sent, so it goes out again on each frame in which all this holds; whoever handles it
    // must bear that.
    if (fortComponent.bulletMap.size === 0) notify('RunOutWeaponCommand', this);
  }

  /** The weapon's medal counts up once more and goes, and the own cannon is back. */
  runOut(): void {
    // Handed to the medal when there is one, so the cannon changes back when the medal calls it,
    // not at once.
    const restore = () => {
      this.accMedalComponent = null;
      this.freeCount = 0;
      // This sets a level type again, which hides the count and ends the check in `update`.
      this.restoreFort();
      if (!this.isUser) return;
      // The own player's mode is taken from the game data, and the notice after it lets the
      // controls, the lightning meter among them, draw themselves anew.
      this.setExtraBetMode(proxyOf(GameDataProxy).extraBetMode);
      notify(GameEvent.CONTROLS);
    };
    const { accMedalComponent: medal } = this;
    // No medal means there is nothing to wait for.
    if (!medal) restore();
    else if (!medal._callBack) medal.close(restore);
  }
}

/*
 * Builds the controls around the sea and keeps them in step with the room's model and the player's
 * hand. The constructor makes what is needed at once, and loadLate adds the weapon buttons and the
 * ammunition board when their art comes. Nodes for each seat start out of sight until place puts
 * them under the cannons. Taps change the hand and then call refresh, which reads everything anew
 * from hand and model, so little state is kept here.
 */
import { MIRROR7011_ASSETS, type M7011AttackButtonRow } from '../../../../v2/src/mirror7011/art';
import {
  mirror7011MagazineStock,
  mirror7011MagazineWaiting,
  mirror7011OwnMagazine,
} from '../../../../v2/src/mirror7011/magazine-rules';
import { MIRROR7011_ROOM_TEXTS } from '../../../../v2/src/mirror7011/texts';
import { FREE_SHOT, NORMAL_SHOT, RANGE_SHOT } from '../../../../v2/src/mirror7011/weapons';
import { loadAsset } from '../../page/engine/assets';
import { addNode, addPicture, opacityOf, setBox } from '../../page/engine/build';
import { cc } from '../../page/engine/cc';
import { remove } from '../../page/engine/classes';
import type { Figure, Label, Node, Picture, Prefab } from '../../page/engine/members';
import { componentsIn, nodeNamed } from '../../page/engine/tree';
import { placeArt } from '../art/pieces';
import type { RoomParts } from '../parts';
import type { Hand } from './Hand';
import { onTap } from './tap';

interface AttackButton {
  readonly row: M7011AttackButtonRow;
  readonly node: Node;
  readonly figure: Figure;
  readonly price: Label;
  /** What the figure plays. */
  look: string;
}

const WALLET_Y = -292;
const BET_Y = -245;
const CONTROL = { y: -228, scale: 0.62 };
/** Opacity of what can't be pressed: free shots have a bet of their own. */
const LOCKED = 110;
const BUTTONS_X = 700;
/** Out of sight: where a cannon stands is known once the sea has been drawn. */
const UNPLACED = { x: 0, y: -1000 };
const RAISED = 1201;
const LOWERED = 1202;

/** What stands around the sea: balances, bets, and the weapons to choose from. */
export class Hud {
  /**
   * Filled in the order of the forts' keys and read by seat, as the bets are. The keys therefore
   * have to run from 0 without gaps.
   */
  private readonly wallets: { readonly node: Node; readonly label: Label }[] = [];
  private readonly bets: Label[] = [];
  /** Who had each seat when it was last looked at. */
  private readonly seated: (string | undefined)[] = [];
  private readonly control: Node;
  private readonly token: Label;
  /**
   * The labels can be replaced: a plain text counts the shots until loadLate puts the board in its
   * place.
   */
  private readonly ammunition: { readonly node: Node; labels: Label[] };
  private readonly buttons: AttackButton[] = [];

  constructor(
    private readonly parts: RoomParts,
    private readonly hand: Hand,
    private readonly isFree: () => boolean,
    board: Picture,
  ) {
    const { screen, stage, art } = parts;
    for (const seat of stage.forts.keys()) {
      const node = addPicture(screen.controls, `Wallet${seat}`, board, UNPLACED, [300, 44]);
      this.wallets.push({ node, label: screen.addText(node, 'Credit', undefined, 1.1) });
      this.bets.push(screen.addText(screen.controls, `Bet${seat}`, UNPLACED));
    }
    this.control = this.addBetControl(art.betControl);
    this.token = this.addToken();
    const count = screen.addText(screen.controls, 'OriginalAmmoCount', { x: 0, y: -100 });
    count.node.active = false;
    this.ammunition = { node: count.node, labels: [count] };
  }

  private addBetControl(prefab: Prefab): Node {
    const control = placeArt(prefab, this.parts.screen.controls);
    control.setPosition(UNPLACED.x, UNPLACED.y);
    control.setScale(CONTROL.scale, CONTROL.scale);
    const steps = [
      ['Add', 1, RAISED],
      ['Reduce', -1, LOWERED],
    ] as const;
    for (const [name, step, sound] of steps) {
      const node = nodeNamed(control, name);
      if (!node) {
        // A step that the prefab lacks is reported and skipped, and the other one still works.
        this.parts.reports.once(`MIRROR7011_BET_CONTROL:${name}`);
        continue;
      }
      // It shows whether it is pressed. The game's own calls the game.
      for (const own of node.getComponents(cc.Button)) {
        own.interactable = true;
        remove(own);
      }
      // This new button is also what refreshWeapons finds under the control when it locks the
      // bets.
      node.addComponent(cc.Button).transition = cc.Button.Transition.SCALE;
      this.tap(
        node,
        () => !this.hand.magazine,
        () => {
          this.hand.changeBet(step);
          this.parts.audio.play(sound);
        },
      );
    }
    return control;
  }

  private addToken(): Label {
    const label = this.parts.screen.addNotice('Derived_Range_Token', [360, 60]);
    // Tokens alone are not enough: a magazine that is still waiting can't be switched to range
    // shots.
    const isReady = () => !!this.hand.magazine?.rangeTokens && !mirror7011MagazineWaiting(this.hand.magazine);
    this.tap(label.node, isReady, () => this.hand.choose(RANGE_SHOT));
    return label;
  }

  /** A finger that comes down on a control takes the player's from the trigger. */
  private tap(node: Node, isReady: () => boolean, act: () => void): void {
    const allows = () => this.isFree() && isReady();
    onTap(node, {
      allows,
      pressed: () => {
        // A control that is locked leaves the trigger alone, so touching it doesn't interrupt the
        // fire.
        if (allows()) this.hand.stop();
      },
      run: () => {
        act();
        // Comes after the act, so that labels and animations show the new choice.
        this.refresh();
      },
    });
  }

  /** Comes once the player can fire: the cannon that he has needs none of it. */
  async loadLate(): Promise<void> {
    const { art, screen, reports } = this.parts;
    // One after the other, so the buttons stand in the list and among the controls in the table's
    // order.
    for (const row of art.table.attackButtons ?? []) await this.addAttackButton(row);
    const board = await art.special('BulletCountBoard', 'MIRROR7011_AMMO_BOARD_ART');
    if (board && screen.root.isValid) {
      // The plain count goes away only when the board has come. Without a board it remains and
      // goes on counting.
      this.ammunition.labels[0]!.node.destroy();
      const node = placeArt(board, screen.controls);
      node.setPosition(0, -100);
      Object.assign(this.ammunition, { node, labels: componentsIn(node, cc.Label) });
    }
    // New buttons have no price yet and the board no count. Refreshing fills them in without
    // waiting for the next change.
    if (screen.root.isValid) reports.attempt('MIRROR7011_HUD', () => this.refresh());
  }

  private async addAttackButton(row: M7011AttackButtonRow): Promise<void> {
    const { screen, reports } = this.parts;
    const type = row.bulletTypeID;
    const data = await reports.optional(`MIRROR7011_EXTRA_BUTTON:${type}`, () =>
      loadAsset(row.spine, cc.sp!.SkeletonData),
    );
    // The room may have been left while the art loaded, and then there is nothing to add the
    // button to.
    if (!data || !screen.root.isValid) return;
    const node = addNode(screen.controls, row.enumName, { x: BUTTONS_X, y: row.positionY });
    setBox(node, [row.areaWidth, row.areaHeight]);
    const figure = node.addComponent(cc.sp!.Skeleton);
    figure.skeletonData = data;
    const isShown = reports.attempt(`MIRROR7011_EXTRA_BUTTON_ANIMATION:${type}`, () => {
      figure.setAnimation(0, row.idleAnimationName, true);
      return true;
    });
    // A button whose idle animation can't be started is taken away before it gets a tap handler or
    // a place in the list.
    if (!isShown) return node.destroy();
    const price = screen.addText(node, 'OriginalExtraBet', { x: 0, y: -62 }, 0.8);
    // During a magazine the button stays visible with its disabled look, but can't be chosen.
    const isOffered = () => this.parts.model.enabledBulletTypes.includes(type) && !this.hand.magazine;
    this.tap(node, isOffered, () => this.hand.choose(type));
    this.buttons.push({ row, node, figure, price, look: row.idleAnimationName });
  }

  /** Each under its cannon. */
  place(): void {
    const { screen, stage, selfSeat } = this.parts;
    for (const [seat, fort] of stage.forts.entries()) {
      // Only the x comes from the cannon as it is seen on the screen. The heights are fixed, so
      // the rows stay level. This has to run again if the view of the cannons changes.
      const { x } = screen.pointOf(fort.worldPosition);
      this.wallets[seat]!.node.setPosition(x, WALLET_Y);
      this.bets[seat]!.node.setPosition(x, BET_Y);
      if (seat === selfSeat) this.control.setPosition(x, CONTROL.y);
    }
  }

  refresh(): void {
    this.refreshWeapons();
    const { model, selfSeat, guns, format } = this.parts;
    const { magazine, bet } = this.hand;
    for (const [seat, { node, label }] of this.wallets.entries()) {
      const player = model.players.find((each) => each.seat === seat);
      const isOwn = seat === selfSeat;
      // The player's own seat counts as taken even when the list of players doesn't have him.
      const isTaken = isOwn || player !== undefined;
      const amount = this.bets[seat]!;
      for (const each of [node, amount.node, guns.fortAt(seat)]) each.active = isTaken;
      // Compares who sits there now with who sat there last. If 'a' gives way to 'b', or the seat
      // falls empty, the cannon goes back to the normal one and points straight; the same id keeps
      // both.
      if (!isOwn && player?.userId !== this.seated[seat]) {
        // Whoever comes has fired nothing yet.
        guns.show(seat, NORMAL_SHOT);
        guns.turn(seat, 0);
      }
      // Stored for empty seats too, so that a player who leaves and returns counts as a newcomer.
      this.seated[seat] = player?.userId;
      if (!isTaken) continue;
      label.string = format(isOwn ? model.walletCredit : player!.walletCredit);
      // The own seat shows the magazine's power while there is one, otherwise the chosen bet. For
      // others it is what the model has, or 0.
      amount.string = format(isOwn ? (magazine?.power ?? bet) : (player!.power ?? 0));
    }
  }

  private refreshWeapons(): void {
    const { hand, parts } = this;
    const { model, selfSeat, guns, format } = parts;
    // Has to come first: it may put the chosen weapon away, and the cannon, token and buttons
    // below show that choice.
    hand.checkWeapon();
    const { magazine } = hand;
    for (const button of componentsIn(this.control, cc.Button)) {
      button.interactable = !magazine;
      opacityOf(button.node).opacity = magazine ? LOCKED : 255;
    }
    guns.show(selfSeat, hand.weapon);
    this.token.node.active = !!magazine?.rangeTokens;
    this.token.string = MIRROR7011_ROOM_TEXTS.rangeShot(hand.isChosen(RANGE_SHOT));
    for (const seat of parts.stage.forts.keys()) {
      const isFree = [FREE_SHOT, RANGE_SHOT].includes(guns.typeAt(seat));
      // Another player's free cannon is put away here once his magazine is gone. The own cannon
      // was already set above from the hand.
      if (seat !== selfSeat && isFree && !mirror7011OwnMagazine(model.magazines, seat)) guns.show(seat, NORMAL_SHOT);
    }
    this.ammunition.node.active = !!magazine;
    for (const label of this.ammunition.labels) label.string = String(mirror7011MagazineStock(magazine));
    for (const button of this.buttons) {
      const { row, node, figure, price } = button;
      node.active = model.enabledBulletTypes.includes(row.bulletTypeID);
      const isOn = hand.isChosen(row.bulletTypeID);
      // A magazine goes before the choice: the button looks disabled even if its weapon is the
      // chosen one.
      const look = magazine ? row.disableAnimationName : isOn ? row.runAnimationName : row.idleAnimationName;
      // Starting the same animation again would make it jump at every refresh.
      if (button.look !== look) figure.setAnimation(0, look, true);
      button.look = look;
      const ratio = parts.art.table.weaponAssets[row.bulletTypeID]?.bulletType?.betRatio ?? 1;
      // With a bet of 1000 and a ratio of 5 the price is 5000. A weapon without a ratio costs the
      // plain bet.
      price.string = format(hand.bet * ratio);
    }
  }
}

export const loadBoard = () => loadAsset(MIRROR7011_ASSETS.creditCoin, cc.SpriteFrame);

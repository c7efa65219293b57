/*
 * Builds the board of room cards and runs its entry, its taps and its exit. A card's index in the
 * room table is also its room type, and bets, player counts, the arrow and the reported choice all
 * rely on that. The owner sets the callbacks, fills the cards and calls `showUI`, and card taps
 * count only after the entry clip has ended. Choice and close are merely reported: hiding the
 * board and destroying its node are left to the owner.
 */
import { Animation, Button, Node, Sprite, SpriteFrame, UITransform } from '../../../../../../hosted/engine';
import { AssetsProxy } from '../../assets/AssetsProxy';
import { followExtras } from '../../effects/sea/extras';
import { I18nTableEnum, PrefabTableEnum, type RoomTableData } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { I18nUtil, showWords } from '../../util/i18n';
import { getBetString } from '../../util/numbers';
import { PrefabUtil, SpriteUtil } from '../../util/table-art';
import { StringUtil } from '../../util/text';
import { mirror7011PlayAnimation } from '../../../../room/art/pieces';
import { playPress, say } from '../../util/controls';
import type { Zones } from './zones';

export const ROOM_SELECTOR = 'RoomSelector';
const CLIPS = { allIn: 'Lobby_All_In', allOut: 'Lobby_All_Out', allIdle: 'Lobby_All_Idle' } as const;
const MASK_CLIPS = { animateIn: 'Lobby_Mask_In', animateOut: 'Lobby_Mask_Out' } as const;
const ARROW_NODE_NAME = 'Arrow';
const CLOSE_FRAME = 'Lobby_Close_BTN';

interface Card {
  readonly node: Node;
  readonly area: Button;
  readonly arrow: Node | undefined;
}

/** Shows a card for each type of room, and tells which one the player chooses. `ROOM_SELECTOR` is its prefab. */
export class RoomSelectorComponent {
  onRoomSelectedCallback: ((roomType: number) => void) | null = null;
  onCloseCallback: (() => void) | null = null;
  /** From the end of the cards' entry on. */
  isClickEnabled = false;
  /**
   * -1 fits no card, since types count from 0.
   */
  currentRoomType = -1;
  private _isOpen = false;
  private readonly cards: Card[];
  private readonly allAnimation: Animation | null;
  private mask: Node | undefined;

  constructor(readonly roomNode: Node) {
    const all = roomNode.getChildByName('All')!;
    this.allAnimation = all.getComponent(Animation);
    if (!this.allAnimation) console.warn('Cannot find Animation component in All node');
    // Row and child are paired by position, so the cards must be the first children of "All", in
    // the order of the table. With fewer children than rows, `setupCard` gets undefined and
    // throws.
    this.cards = tables().roomTableDataArray.map((row, index) => this.setupCard(all.children[index]!, index, row));
    this.setupCloseNodeListener(all);
  }

  get isOpen(): boolean {
    return this._isOpen;
  }

  /** Nothing below is touched, and nothing below is bright. */
  cover(): void {
    // The blocker goes in at place 0 first, then the mask takes place 0 from it. So the mask lies
    // lowest, the blocker above it, and the cards above both.
    this.setupTouchBlocker();
    this.setupMaskPrefab();
    const close = this.roomNode.findByName('CloseNode');
    if (close) close.active = true;
  }

  private setupTouchBlocker(): void {
    const blocker = new Node('TouchBlocker');
    blocker.layer = this.roomNode.layer;
    const box = this.roomNode.getComponent(UITransform);
    if (!box) console.error('TouchBlocker: roomNode has no UITransform, cannot get proper size');
    blocker.addComponent(UITransform).setContentSize(box?.width ?? 0, box?.height ?? 0);
    // Has no handler: the button is there only to take the touch.
    blocker.addComponent(Button);
    this.roomNode.insertChild(blocker, 0);
  }

  private setupMaskPrefab(): void {
    this.mask = PrefabUtil.attachPrefabByID(PrefabTableEnum.LobbyMask, this.roomNode);
    if (!this.mask) return;
    this.mask.siblingIndex = 0;
    this.mask.active = true;
    if (!this.mask.getComponentInChildren(Animation))
      console.warn('Cannot find Animation component in LobbyMask prefab');
  }

  private setupCard(node: Node, index: number, row: RoomTableData): Card {
    // A row that isn't visible still becomes a card, merely an inactive one. Leaving it out would
    // shift the index of those after it, and with it their room types.
    node.active = row.isVisible;
    this.setTitle(node, row);
    const picture = node.findByName('Card');
    // The pictures count from 1 while types count from 0, so type 0 shows `card_1`.
    if (picture) showWords(picture, `card_${index + 1}`);
    // Only the words are set here. Whether they are seen is decided in `setZones`.
    say(node, 'Coming', I18nUtil.getTextByID(I18nTableEnum.Room_Closed));
    const place = node.findByName('Area')!;
    const area = place.addComponent(Button);
    // The touch area is its own node, but the press shrinks the whole card, to 96 percent.
    area.target = node;
    area.transition = Button.Transition.SCALE;
    area.pressedScale = 0.96;
    place.on(Button.EventType.CLICK, () => this.choose(index));
    return { node, area, arrow: this.setupArrowPrefab(index, node) };
  }

  /** A picture with words, where the player's language has one. Else the plate that is there is written on. */
  private setTitle(card: Node, { titleSlotName, titleImageID, nameI18nID }: RoomTableData): void {
    const title = card.findByName(titleSlotName)?.getComponent(Sprite);
    if (!title) return;
    // The frame and the place are taken before the picture is set. The plate is needed again if no
    // picture comes, and x and y are put back so that the title stays where the card has it.
    const { spriteFrame: plate, node } = title;
    const { x, y } = node.position;
    SpriteUtil.setSpriteComponent(titleImageID, node);
    node.setPosition(x, y);
    // A frame at this point counts as the picture with words, and nothing more is written. An
    // empty one brings back the plate with the name on it.
    if (title.spriteFrame) return;
    title.spriteFrame = plate;
    say(card, 'Name', I18nUtil.getTextByID(nameI18nID));
  }

  private setupArrowPrefab(index: number, card: Node): Node | undefined {
    const holder = card.getChildByName(ARROW_NODE_NAME);
    if (!holder) console.warn(`Cannot find Arrow node in room ${index}`);
    const arrow = holder && PrefabUtil.attachPrefabByID(PrefabTableEnum.LobbyArrow, holder);
    if (!arrow) return undefined;
    followExtras(arrow, true);
    // Hidden until `setCurrentRoom` picks the card it belongs to.
    arrow.active = false;
    return arrow;
  }

  private setupCloseNodeListener(all: Node): void {
    const close = all.getChildByName('CloseNode');
    if (!close) return console.warn('Cannot find CloseNode in All node');
    const sprite = close.getComponent(Sprite);
    const frame = AssetsProxy.getInstance().getResource(SpriteFrame, CLOSE_FRAME);
    if (sprite && frame) sprite.spriteFrame = frame;
    const button = close.getComponent(Button) ?? close.addComponent(Button);
    // Drops the handlers the button already had, so that a tap is answered by the listener below.
    button.handlers = [];
    // Unlike the cards, this doesn't ask for `isClickEnabled`, so the board can be closed while it
    // is still coming in.
    close.on(Button.EventType.CLICK, () => {
      playPress(false);
      this.onCloseCallback?.();
    });
  }

  // ── What the cards say ─────────────────────────────────────────────────────────────────────────────────────────────

  setZones([minBets, maxBets]: Zones): void {
    for (const [type, { node, area }] of this.cards.entries()) {
      const [least, most] = [minBets[type], maxBets[type]];
      // Both bets must be there. A type that the server left out is undefined in these arrays, so
      // its card can't be pressed, shows no bets and says that it is closed.
      const isOffered = least !== undefined && most !== undefined;
      area.interactable = isOffered;
      say(node, 'FNT', isOffered ? `${getBetString(least)}-${getBetString(most)}` : '');
      const coming = node.findByName('Coming');
      if (coming) coming.active = !isOffered;
    }
  }

  setPlayers(counts: readonly number[]): void {
    const text = I18nUtil.getTextByID(I18nTableEnum.Room_Players);
    // Only undefined leaves the text empty. A count of 0 is written like any other number.
    for (const [type, { node }] of this.cards.entries())
      say(node, 'Players', counts[type] === undefined ? '' : StringUtil.replace(text, counts[type]));
  }

  /** An arrow points at the room in which he plays. */
  setCurrentRoom(roomType: number): void {
    this.currentRoomType = roomType;
    // Switches every arrow, so the one of the former room goes out in the same pass. With -1 none
    // is left.
    for (const [type, { arrow }] of this.cards.entries()) if (arrow) arrow.active = type === roomType;
  }

  private choose(roomType: number): void {
    // The one gate for card taps: it holds them back during the entry clip and again from the
    // start of `hideUI`.
    if (!this.isClickEnabled) return;
    playPress();
    this.onRoomSelectedCallback?.(roomType);
  }

  // ── Coming and going ───────────────────────────────────────────────────────────────────────────────────────────────

  showUI(): void {
    const { allAnimation, mask } = this;
    this.isClickEnabled = false;
    if (mask) mirror7011PlayAnimation(mask, MASK_CLIPS.animateIn);
    if (!allAnimation) return;
    this._isOpen = true;
    allAnimation.once(Animation.EventType.FINISHED, () => {
      // If `hideUI` comes before the entry has ended, this listener may still be waiting and hear
      // the end of the exit clip. Without the check it would start the idle loop and let taps
      // through on a board that is leaving.
      if (!this._isOpen) return;
      mirror7011PlayAnimation(allAnimation.node, CLIPS.allIdle, true);
      this.isClickEnabled = true;
    });
    allAnimation.play(CLIPS.allIn);
  }

  /** Calls back when all is gone from sight. */
  hideUI(done: () => void): void {
    const { allAnimation, mask } = this;
    this._isOpen = this.isClickEnabled = false;
    if (mask) mirror7011PlayAnimation(mask, MASK_CLIPS.animateOut);
    // Without an exit clip `done` runs at once, before `hideUI` returns, so the caller must have
    // its own state in order before the call.
    if (!allAnimation?.getState(CLIPS.allOut)) return done();
    allAnimation.once(Animation.EventType.FINISHED, done);
    allAnimation.play(CLIPS.allOut);
  }
}

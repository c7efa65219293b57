/*
 * Lets the player pick fish and props and reports the choice when the start button is pressed. Two
 * sets hold the whole state; controls change them through `pressing`, and `refresh` then brings
 * every card and group in line with them. Buttons, prop cards and groups are built once, whereas
 * the fish cards are rebuilt on each `open` from the kinds on offer. Reported fish are sorted by
 * priority, props stay in the order they were picked.
 */
import { SceneNode } from '../../../../../engine/index';
import { VOSK_PROP_NAMES, type VoskPropType } from '../../../../src/vosk/props';
import { FrameDigits } from '../../../kit/controls/FrameDigits';
import { layeredButton } from '../../../kit/controls/layered-button';
import { STAGE } from '../room-controls';
import { ModalPanel } from '../../../kit/controls/ModalPanel';
import { around, drawSliced, type Insets, type Size } from '../../../kit/controls/pictures';
import { takePresses } from '../../../kit/controls/presses';
import { TEXTS } from '../pelko/texts';
import { BORDERS, type VoskPelkoAutoArt } from './pelko-auto-art';
import { BY_PRIORITY, FISH_SLOTS, oddsGroup, type OddsGroup, type VoskPelkoAutoFish } from './pelko-fish';
import { ToggleCard } from './ToggleCard';
import { drawArt, type FrameArt } from '../../../kit/picture/frame-art';

export interface VoskPelkoAutoChoice {
  /** The most wanted first. */
  readonly fishTypes: readonly number[];
  /** In the order in which they are to be used. */
  readonly props: readonly VoskPropType[];
}

export interface VoskPelkoAutoActions {
  onConfirm(choice: VoskPelkoAutoChoice): void;
  onClose?(): void;
  sound?(): void;
}

export interface VoskPelkoAutoPanel {
  open(fish: readonly VoskPelkoAutoFish[], choice: VoskPelkoAutoChoice): void;
  close(): void;
  destroy(): void;
}

const COLUMNS = 8;
/**
 * This order is also the one in which the "all" button adds the props.
 */
const PROPS = [
  { type: 1, icon: 'call' },
  { type: 2, icon: 'frozen' },
  { type: 3, icon: 'crazy' },
] as const;

const GROUPS: readonly { readonly id: OddsGroup; readonly caption: string; readonly x: number; readonly y: number }[] =
  [
    { id: 'low', caption: TEXTS.lowOdds, x: -216, y: 206 },
    { id: 'mid', caption: TEXTS.middleOdds, x: -216, y: 302 },
    { id: 'high', caption: TEXTS.highOdds, x: 344, y: 206 },
    { id: 'boss', caption: TEXTS.boss, x: 344, y: 302 },
  ];

/**
 * A fish card as built by the latest `open`; `group` is undefined when the odds fit no group, and
 * then only its own press, or "all", can add it.
 */
interface OfferedCard {
  readonly fishType: number;
  readonly group: OddsGroup | undefined;
  readonly selectable: boolean;
  readonly view: ToggleCard;
}

/** Chooses fish and props for the automatic fire of game 38003. */
class PelkoAutoPanel implements VoskPelkoAutoPanel {
  private readonly panel: ModalPanel;
  private readonly grid: SceneNode;
  private readonly groups: readonly { readonly id: OddsGroup; show(isOn: boolean): void }[];
  private readonly propCards: readonly { readonly type: VoskPropType; readonly view: ToggleCard }[];
  private cards: readonly OfferedCard[] = [];
  /**
   * Insertion order has no meaning here, because `BY_PRIORITY` sorts the kinds on confirming.
   */
  private readonly fish = new Set<number>();
  /**
   * Insertion order is the order of use, so a prop that is taken out and picked again moves to the
   * end.
   */
  private readonly props = new Set<VoskPropType>();

  constructor(
    parent: SceneNode,
    private readonly art: VoskPelkoAutoArt,
    private readonly actions: VoskPelkoAutoActions,
  ) {
    this.panel = new ModalPanel(parent, 'PelkoAutoShotSettings', '#000000b4', STAGE);
    const { root } = this.panel;
    const board = (frame: FrameArt, insets: Insets, size: Size, x = 0, y = 0) =>
      drawSliced(root.add(new SceneNode()).at(x, y), frame, insets, around(size));
    board(art.board, BORDERS.board, [1874, 1032]);
    board(art.propBoard, BORDERS.propBoard, [600, 300], -588, 324);
    const titles = root.add(new SceneNode());
    drawArt(titles, art.title, 0, -458);
    drawArt(titles, art.propTitle, -588, 220);
    this.grid = root.add(new SceneNode());
    // The cards stand 180 apart, at x -768, -588 and -408, which centres them on the prop board.
    this.propCards = PROPS.map(({ type, icon }, i) => {
      const view = new ToggleCard(root, art, {
        caption: VOSK_PROP_NAMES[type],
        at: [-768 + i * 180, 366],
        size: [158, 158],
        icon: art[icon],
        tickAt: [58, -58],
        touch: [140, 140],
        press: this.pressing(() => toggle(this.props, type)),
      });
      return { type, view };
    });
    this.groups = GROUPS.map((row) => this.addGroup(row));
    this.addButtons();
  }

  private addGroup({ id, caption, x, y }: (typeof GROUPS)[number]) {
    const node = this.panel.root.add(new SceneNode(caption)).at(x, y);
    const face = node.add(new SceneNode()).at(239.189, 0);
    // Members are looked up at the time of the press, since `open` replaces the cards. A partly
    // chosen group is filled up first; only a full one is emptied. With two of eight chosen, one
    // press gives eight and the next gives none.
    const click = this.pressing(() => {
      const members = this.inGroup(id);
      const isFull = this.isFull(members);
      for (const { fishType } of members)
        if (isFull) this.fish.delete(fishType);
        else this.fish.add(fishType);
    });
    takePresses(node, { x: 0, y: -35, width: 530, height: 70 }, caption, { click });
    // Undefined equals neither state, so the first `show` draws the face in any case; later calls
    // redraw only on a change.
    let shown: boolean | undefined;
    const show = (isOn: boolean) => {
      if (isOn === shown) return;
      shown = isOn;
      face.draw.clear();
      drawArt(face, this.art[isOn ? (`${id}On` as const) : id]);
    };
    return { id, show };
  }

  private addButtons(): void {
    const { art, fish, props } = this;
    const button = (caption: string, x: number, face: 'exit' | 'start', words: FrameArt, click: () => void) => {
      const layers = (ground: FrameArt) => [
        { art: ground, size: [350, 120] as const, insets: BORDERS.button },
        { art: words, y: -2 },
      ];
      const [up, down] = [layers(art[`${face}Up`]), layers(art[`${face}Down`])];
      layeredButton(this.panel.root, caption, { at: [x, 420], touch: [350, 110], up, down }, click);
    };
    button(
      TEXTS.clear,
      -50,
      'exit',
      art.clear,
      this.pressing(() => fish.clear()),
    );
    // Emptying the props first restores their standard order, so picks of 3, 1 become 1, 2, 3.
    // Fish that aren't selectable are left out, and if that leaves none, no props are added.
    const chooseAll = () => {
      props.clear();
      for (const { fishType, selectable } of this.cards) if (selectable) fish.add(fishType);
      if (fish.size) for (const { type } of PROPS) props.add(type);
    };
    button(TEXTS.all, 330, 'exit', art.all, this.pressing(chooseAll));
    // This closes the inner panel directly instead of through `close`, so a confirmed choice
    // doesn't also call `onClose`. An empty choice is confirmed as well.
    button(TEXTS.start, 710, 'start', art.enter, () => {
      this.actions.sound?.();
      this.panel.close();
      this.actions.onConfirm({ fishTypes: BY_PRIORITY.filter((type) => fish.has(type)), props: [...props] });
    });
  }

  /** What a control does to the choice. */
  private pressing(change: () => void): () => void {
    // `refresh` has to follow the change, as it reads the sets and also drops props once the last
    // fish is gone.
    return () => {
      this.actions.sound?.();
      change();
      this.refresh();
    };
  }

  private inGroup(id: OddsGroup): OfferedCard[] {
    return this.cards.filter(({ group, selectable }) => selectable && group === id);
  }

  /**
   * `every` is true for an empty list, so without the length check a group with no selectable fish
   * would light up.
   */
  private isFull(members: readonly OfferedCard[]): boolean {
    return members.length > 0 && members.every(({ fishType }) => this.fish.has(fishType));
  }

  /**
   * Cards follow the slots, not the order of `offered`: a kind not on offer leaves its place
   * empty, and an offered kind without a slot isn't shown. Earlier picks are discarded in favour
   * of `choice`.
   */
  open(offered: readonly VoskPelkoAutoFish[], choice: VoskPelkoAutoChoice): void {
    const { fish, props } = this;
    this.grid.destroyChildren();
    this.cards = FISH_SLOTS.flatMap(({ fishType }, place) => {
      const row = offered.find((each) => each.fishType === fishType);
      return row ? [this.addFish(row, place)] : [];
    });
    fish.clear();
    // Kinds that are no longer offered or selectable are dropped from the earlier choice, so they
    // can't be confirmed unseen.
    for (const { fishType, selectable } of this.cards)
      if (selectable && choice.fishTypes.includes(fishType)) fish.add(fishType);
    props.clear();
    for (const type of choice.props) props.add(type);
    // Runs before the panel opens, so that it appears with the right cards lit and props without
    // fish already removed.
    this.refresh();
    this.panel.open();
  }

  /**
   * Place 9 is column 1 of row 1, which gives x 225 - 787.5 = -562.5 and y -298 + 182 = -116.
   * `place` also picks the icon, so it must be the index in `FISH_SLOTS`.
   */
  private addFish({ fishType, odds, selectable }: VoskPelkoAutoFish, place: number): OfferedCard {
    const view = new ToggleCard(this.grid, this.art, {
      caption: `x${odds}`,
      at: [(place % COLUMNS) * 225 - 787.5, -298 + Math.floor(place / COLUMNS) * 182],
      size: [220, 180],
      icon: this.art.fish[place]!,
      tickAt: [86, -66],
      touch: [225, 180],
      press: selectable ? this.pressing(() => toggle(this.fish, fishType)) : undefined,
    });
    const digits = new FrameDigits(view.node, this.art.digits, { at: [0.438, 47.68], width: 190, scale: 1, gap: 0 });
    digits.show(`x${odds}`);
    return { fishType, group: oddsGroup(odds), selectable, view };
  }

  /** Props are only used while there are fish to aim at. */
  private refresh(): void {
    const { fish, props } = this;
    if (!fish.size) props.clear();
    for (const { fishType, view } of this.cards) view.choose(fish.has(fishType));
    for (const { id, show } of this.groups) show(this.isFull(this.inGroup(id)));
    for (const { type, view } of this.propCards) {
      view.enable(fish.size > 0);
      view.choose(props.has(type));
    }
  }

  close(): void {
    // `onClose` is called only if the inner panel reports that it did close, so closing twice
    // doesn't notify twice.
    if (this.panel.close()) this.actions.onClose?.();
  }

  destroy(): void {
    this.panel.root.destroy();
  }
}

function toggle<Value>(chosen: Set<Value>, value: Value): void {
  // `delete` tells whether the value was there, so one call both removes it and decides whether to
  // add it.
  if (!chosen.delete(value)) chosen.add(value);
}

export const createVoskPelkoAutoSettings = (
  parent: SceneNode,
  art: VoskPelkoAutoArt,
  actions: VoskPelkoAutoActions,
): VoskPelkoAutoPanel => new PelkoAutoPanel(parent, art, actions);

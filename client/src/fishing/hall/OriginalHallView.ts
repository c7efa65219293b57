/*
 * Puts the hall together from recorded node trees and keeps it moving. The constructor builds the
 * backdrop, then the modes or scenes page, the player bar and the corner buttons; RecordedNodes
 * calls back during this to ask what to show and to start automatic clips. After that the owner
 * drives everything through `tick`, which poses the clips, updates the click targets and restores
 * pinned positions, in that order. Presses come back through one method, which sends scene buttons
 * to the carousel and the others to the owner's `action`. `dispose` ends it all.
 */
import { assets, SceneNode, type Label } from '../../../../engine';
import { everyNode } from '../../shared/build/nodes';
import { FISHING_HALL_CATALOG } from '../../shared/hall/fishingHallCatalog';
import { FISHING_ORIGINAL_HALL } from '../../shared/hall/fishingOriginalHall';
import { TOP_LABELS, TOP_NODES } from '../../shared/hall/top';
import type { OriginalNodeEvent, OriginalNodeSpec } from '../../shared/records/look';
import { fishingAudio } from '../../sound/FishingOriginalAudio';
import { DESIGN } from '../../ui/ViewportGeometry';
import { anchorViewport, anchorViewportGroup, onViewport, paintViewportBackground } from '../../ui/ViewportLayout';
import { applyOriginalLabelFont } from '../fonts/OriginalBitmapFont';
import { HallClips } from './HallClips';
import { BOTTOM_HALL_NAMES, hallCaption, HIDDEN_HALL_HANDLERS, V2_HALL_HANDLERS } from './handlers';
import { RecordedNodes, type BuiltTree } from './RecordedNodes';
import { SceneCarousel } from './SceneCarousel';

export interface OriginalHallOptions {
  page: 'modes' | 'scenes';
  /** The owner lays its own catalogue over the view. */
  catalogueOnly?: boolean;
  /** Only what rooms for many players have a use for. */
  multiplayerOnly?: boolean;
  /** The scene in the middle, 0 to 3. */
  selected: number;
  nickname: string;
  coinBalance?: number;
  diamonds?: number;
  /** Kept for the owner; the hall has no place for it. */
  growth?: unknown;
  action(handler: string, data: string): void;
  /** A scene was moved to the middle, or pressed there: then it is confirmed. */
  select(index: number, confirmed: boolean): void;
}

const { trees, bindings, animations } = FISHING_ORIGINAL_HALL;
const MIDDLE = { x: DESIGN.width / 2, y: DESIGN.height / 2 };
const UNKNOWN = '—';
/** Nodes of the player bar that belong to the charm and the diamonds. */
const SINGLE_PLAYER_NODES = [...Object.values(TOP_NODES.charm), TOP_NODES.diamond.plate, TOP_NODES.diamond.end];
/**
 * The recorded id of a node, looked up in the page's node map.
 */
const MULTIPLAYER_CARD = 82;
/**
 * Distances along the bottom bar: the first button's x, the least room from first to last, and the
 * width kept free after the last button's x.
 */
const SLOTS = { start: 48, room: 336, rest: 498 };

/**
 * The hall's scene: backdrop, one page, player bar. It decides nothing: presses go to its owner, which also ticks it. It
 * shows the art that has been loaded when it is made.
 */
export class OriginalHallView {
  readonly root = new SceneNode('original-hall').size(DESIGN.width, DESIGN.height);
  /**
   * These callbacks read `clips` and `options` only when a tree is instantiated. That happens in
   * the constructor's body, so `clips` may be initialised after `nodes`.
   */
  private readonly nodes = new RecordedNodes({
    shows: (spec) => this.shows(spec),
    caption: ({ handler, data }, name) => hallCaption(handler, data, name),
    press: (event) => this.press(event),
    built: (node, { clips }) => {
      for (const { id, auto } of clips) {
        const wrap = animations[id]?.wrap;
        // These two wrap values make the clip start over at its end; with the others it holds its
        // last pose.
        if (auto) this.clips.start(node, id, performance.now(), wrap === 2 || wrap === 22);
      }
    },
  });
  private readonly clips: HallClips = new HallClips(this.nodes);
  /**
   * Undefined on the modes page, where `choose` therefore does nothing and presses are not held
   * back.
   */
  private readonly carousel: SceneCarousel | undefined;
  private readonly balanceLabel: Label | undefined;
  /** Nodes that clips must not move sideways, with their places. */
  private readonly pinned = new Map<SceneNode, number>();

  constructor(
    parent: SceneNode,
    private readonly options: OriginalHallOptions,
  ) {
    parent.add(this.root);
    const backdrop = this.root.add(new SceneNode('hall-backdrop'));
    backdrop.input = 'off';
    const picture = assets.texture(FISHING_HALL_CATALOG.background);
    if (picture) paintViewportBackground(backdrop, picture);

    const isModes = options.page === 'modes';
    // The root's recorded position is ignored, as the page is placed by the next line; its
    // children then count from the middle of the design area.
    const page = this.nodes.instantiate(isModes ? trees.main : trees.select, this.root, true);
    page.root.at(MIDDLE.x, MIDDLE.y);
    if (isModes) this.openModes(page);
    else this.carousel = this.openScenes(page);
    this.balanceLabel = this.addPlayerBar();
    this.addCornerButtons();
    const card = options.multiplayerOnly && page.nodes.get(MULTIPLAYER_CARD);
    if (card) this.pinned.set(card, 0);

    // Brings the clips to their opening poses and switches off the targets of unseen buttons
    // before the owner's first tick. The pins have to be set by then.
    this.tick(performance.now());
    anchorLayouts(page.root);
  }

  /** `now` is `performance.now()`. */
  tick(now: number): void {
    // The order matters: visibility depends on the opacity that the clips have just written, and
    // the pins must come last to undo sideways motion. Only x is put back, so pinned nodes still
    // move up and down with their clips.
    this.clips.tick(now);
    this.nodes.followVisibility();
    for (const [node, x] of this.pinned) if (!node.destroyed) node.x = x;
  }

  setCoinBalance(value: string): void {
    if (this.balanceLabel) this.balanceLabel.text = value;
  }

  updateGrowth(value: unknown): void {
    // Writes into the very options object that the owner passed in.
    this.options.growth = value;
  }

  /** Moves a scene to the middle, or confirms the one that is there. */
  choose(index: number): void {
    this.carousel?.choose(index);
  }

  dispose(): void {
    // The carousel goes first, as it still holds a listener on the stage and tweens on cards that
    // `destroy` takes away.
    this.carousel?.dispose();
    this.clips.clear();
    this.root.destroy();
  }

  private shows({ events }: OriginalNodeSpec): 'shown' | 'hidden' | 'absent' {
    const { catalogueOnly, multiplayerOnly } = this.options;
    const isAbsent = (handler: string) =>
      HIDDEN_HALL_HANDLERS.has(handler) || (catalogueOnly && handler === 'go2Weapon');
    // One such handler is enough, and this outranks 'hidden': a mail button is left out whether or
    // not the hall is for many players.
    if (events.some(({ handler }) => isAbsent(handler))) return 'absent';
    // Nodes without events are never "other", so plain art and containers stay. A node with
    // `go2Match` alone is hidden in a hall for many players.
    const isOther = events.length > 0 && !events.some(({ handler }) => V2_HALL_HANDLERS.has(handler));
    return multiplayerOnly && isOther ? 'hidden' : 'shown';
  }

  private press({ handler, data }: OriginalNodeEvent): void {
    // On the scenes page this holds back all recorded buttons, the player bar's and the way back
    // included, not just the cards. A refused press makes no sound either.
    if (this.carousel && !this.carousel.takesPresses) return;
    fishingAudio.click();
    if (handler === 'goScene') this.choose(Number(data));
    else this.options.action(handler, data);
  }

  private openScenes(page: BuiltTree): SceneCarousel {
    const { selected, select } = this.options;
    const carousel = new SceneCarousel(page, selected, select);
    // The root takes the pointer over its whole box, so that a swipe may also begin beside the
    // cards.
    this.root.input = 'box';
    this.root.on('down', (press) => carousel.pressed(press));
    return carousel;
  }

  private openModes({ root, nodes }: BuiltTree): void {
    const bound = bindings.main?.[0] ?? {};
    const nodeOf = (key: string) => {
      const reference = bound[key];
      // A key that is not bound gives -1. No node is found under it, and `hide` and `startClips`
      // both accept undefined.
      return reference && '__id__' in reference ? reference.__id__ : -1;
    };
    if (this.options.catalogueOnly) hide(nodes.get(nodeOf('modeLayout')));
    else this.spreadBottomBar(root);
    for (const key of ['infoLayout', 'bottomLayout', 'modeLayout', 'rightopLayout']) {
      // Clips that started by themselves while the tree was built are not started again.
      this.startClips(nodes.get(nodeOf(key)), trees.main, nodeOf(key));
    }
  }

  /** Keeps the buttons of the bottom bar apart on every width of the screen. */
  private spreadBottomBar(page: SceneNode): void {
    const bar = page.child('bottom_layout');
    const names = this.options.multiplayerOnly ? ['btn_weapon'] : BOTTOM_HALL_NAMES;
    // Names that the bar lacks drop out, and the later buttons move up a place.
    const slots = names.flatMap((name) => bar?.child(name) ?? []);
    onViewport(this.root, ({ safe }) => {
      // A safe width of 1280 puts the end at 782 and the four buttons at 48, 292.7, 537.3 and 782.
      // At 800 wide, 302 would be too near, so the end stays at 48 + 336 = 384.
      const end = Math.max(SLOTS.start + SLOTS.room, safe.width - SLOTS.rest);
      slots.forEach((slot, index) => {
        slot.x = SLOTS.start + ((end - SLOTS.start) * index) / 3;
        // The pin is renewed with each new width; otherwise the next tick would move the button
        // back to its old place.
        this.pinned.set(slot, slot.x);
      });
    });
  }

  private addPlayerBar(): Label | undefined {
    const { nickname, coinBalance, diamonds, multiplayerOnly } = this.options;
    const { root, nodes, labels } = this.nodes.instantiate(trees.top, this.root, true);
    root.at(trees.top.x, trees.top.y);
    anchorViewport(root, 'left', 'top');
    const write = (id: number, node: number, text: string) => {
      // Labels have ids of their own, apart from those of their nodes, which is why `write` takes
      // both.
      const label = labels.get(id);
      if (!label) return;
      label.text = text;
      // Fonts are recorded by the labels' nodes.
      applyOriginalLabelFont(label, 'hallTop', node);
    };
    write(TOP_LABELS.charm, TOP_NODES.charm.amount, UNKNOWN);
    write(TOP_LABELS.nickname, TOP_NODES.player.nickname, nickname);
    // Only a missing balance becomes the dash; a balance of 0 is written as "0".
    write(TOP_LABELS.gold, TOP_NODES.gold.amount, String(coinBalance ?? UNKNOWN));
    write(TOP_LABELS.diamond, TOP_NODES.diamond.amount, String(diamonds ?? UNKNOWN));
    if (multiplayerOnly) for (const id of SINGLE_PLAYER_NODES) hide(nodes.get(id));
    const balance = labels.get(TOP_LABELS.gold);
    if (balance) balance.name = 'fishing-coin-balance';
    return balance;
  }

  private addCornerButtons(): void {
    for (const spec of trees.home.children) {
      const isBack = spec.name === 'close3';
      // Of the recorded home tree only the way back and the quick start are used, the latter not
      // under a catalogue.
      if (!isBack && (spec.name !== 'quickBtn' || this.options.catalogueOnly)) continue;
      // The holder has no record and so counts as anchored at its centre. With the design's size
      // it acts as the screen whose edges the button's recorded margins refer to.
      const holder = this.root.add(new SceneNode()).at(MIDDLE.x, MIDDLE.y).size(DESIGN.width, DESIGN.height);
      const { root } = this.nodes.instantiate(spec, holder);
      // Replaces the recorded visibility. On the modes page the button is built all the same, and
      // the tick switches off its click target.
      if (isBack) root.visible = this.options.page === 'scenes';
      else this.startClips(root, spec, spec.id);
      anchorViewportGroup(holder, [root], 'right', isBack ? 'top' : 'bottom');
    }
  }

  /** Plays every clip of a recorded node once, unless it plays already. */
  private startClips(node: SceneNode | undefined, tree: OriginalNodeSpec, id: number): void {
    // The tree is searched for the record because a node map leads only from ids to nodes.
    const spec = everyNode(tree).find((each) => each.id === id);
    if (!node || !spec) return;
    for (const clip of spec.clips)
      if (!this.clips.has(node, clip.id)) this.clips.start(node, clip.id, performance.now());
  }
}

function hide(node: SceneNode | undefined): void {
  if (!node) return;
  node.visible = false;
  // Turns off this node's own input only; click targets further down are switched off by
  // `followVisibility`.
  node.input = 'off';
}

/** The page's layouts follow the edges of the safe area. */
function anchorLayouts(page: SceneNode): void {
  const group = (name: string, side: 'left' | 'right', end?: 'bottom') => {
    const layout = page.child(name);
    if (layout) anchorViewportGroup(page, [layout], side, end);
  };
  group('info_layout', 'left');
  group('friend_haoyou', 'right');
  group('bottom_layout', 'left', 'bottom');
  // These are anchored one by one, not as a group.
  for (const corner of page.child('top_layout')?.children ?? []) anchorViewport(corner, 'right');
}

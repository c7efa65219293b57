/*
 * Draws the help from the nodes that readHelp gives and lets the player leaf through it. The fixed
 * frame is mounted once, while a page is mounted when it is shown or comes into sight. Back, next
 * and the finger lead to slide, whose end calls select; a tab calls select directly. After the
 * first values, select alone sets tab and page, and open then builds a fresh strip. Places on a
 * strip count from this.page, so page may change only together with a new strip.
 */
import { frames, SceneNode, type Label, type Point } from '../../../../../../engine/index';
import { MIRROR7011_HELP_TABS, MIRROR7011_HELP_TITLE } from '../../../../../src/mirror7011/art';
import { fail, requireValue } from '../../../../../src/primitives';
import { takePresses } from '../../../../kit/controls/presses';
import { readOnce } from '../../../../kit/package/read-once';
import { Finger } from '../../../../room/Finger';
import { drawM7011Sprite, M7011Source } from '../../../art';
import { HELP_TEXTS } from '../../../texts';
import { SCENE } from '../../M7011Layers';
import { mountHelpLabel, mountHelpText } from './help-label';
import { findHelpNode, helpNode, readHelp, type HelpArt, type HelpNode } from './read-help';

interface HelpActions {
  close(): void;
  playSound(id: number): void;
}

interface PageGroup {
  readonly view: HelpNode;
  /** From the layout to the view's upper left corner. */
  readonly at: Point;
  readonly pages: readonly HelpNode[];
}

const TURNS = 201;
const SLIDE_MS = 300;
/** The only text that isn't ours to show. */
const HIDDEN_TEXT = 911;
const SWIPE = { least: 18, speed: 100 };
/**
 * Fast at first and slow at the end: half of the time covers 1 - 0.5^5, about 97 percent of the
 * way.
 */
const easeOut = (share: number) => 1 - (1 - share) ** 5;

/** Its pictures are freed with the package that they were read from. */
const known = new WeakMap<M7011Source, Promise<HelpArt>>();

/** Shows the game's own help on a node. It is read when it is first opened; one that can't be read is tried anew. */
export async function openM7011Help(parent: SceneNode, actions: HelpActions): Promise<void> {
  const source = await M7011Source.open();
  const art = await readOnce(known, source, () => readHelp(source));
  // The node may have been destroyed while the two reads were awaited.
  if (!parent.destroyed) new HelpBook(parent, art, actions);
}

class HelpBook {
  private readonly nodes = new Map<HelpNode, SceneNode>();
  private readonly groups: readonly PageGroup[];
  private readonly layout: SceneNode;
  private readonly counter: Label;
  private readonly buttons: { readonly back: SceneNode; readonly next: SceneNode };
  private readonly marks: readonly SceneNode[];
  /**
   * No tab yet, so that the first select isn't taken for a repeat and skipped.
   */
  private tab = -1;
  private page = 0;
  /**
   * The strip that is now shown, the page numbers already on it, and a finger only when there is
   * more than one page.
   */
  private clip:
    | { readonly strip: SceneNode; readonly mounted: Set<number>; readonly finger: Finger | undefined }
    | undefined;
  /** Ends at once the slide that is under way. */
  private land: (() => void) | undefined;

  constructor(
    parent: SceneNode,
    private readonly art: HelpArt,
    private readonly actions: HelpActions,
  ) {
    const { root } = art;
    const center = parent.add(new SceneNode('help')).at(SCENE.width / 2, SCENE.height / 2);
    center.scale(Math.min(SCENE.width / root.width, SCENE.height / root.height));
    const content = helpNode(root, 'Node');
    const views: readonly string[] = MIRROR7011_HELP_TABS.map(({ pages }) => pages);
    // The page views are left out at whatever depth they lie; show mounts their pages later, one
    // by one.
    this.mount(center, content, (name) => !views.includes(name));
    this.layout = this.shown('ViewLayout');
    this.groups = views.map((name) => pagesOf(root, name));
    const number = helpNode(root, 'PageNumberLabel');
    requireValue(number.text, 'M7011_HELP_NODE:PageNumberLabel');
    const place = this.shown('PageNumberLabel');
    // The text that mount has just written here would stay under the counter.
    place.destroyChildren();
    this.counter = mountHelpLabel(place, number, '');
    this.marks = MIRROR7011_HELP_TABS.map(({ tab }) => this.nodes.get(helpNode(helpNode(root, tab), 'Checkmark'))!);
    MIRROR7011_HELP_TABS.forEach(({ tab, caption }, i) => this.bind(tab, caption, () => this.select(i, 0, true)));
    this.bind('PreviousButton', HELP_TEXTS.back, () => this.turn(-1));
    this.bind('NextButton', HELP_TEXTS.next, () => this.turn(1));
    this.bind('ExitButton', HELP_TEXTS.leave, actions.close);
    this.buttons = { back: this.shown('PreviousButton'), next: this.shown('NextButton') };
    // A slide or a finger that outlived the node would go on working on destroyed nodes.
    parent.once('destroyed', () => {
      this.clip?.finger?.dispose();
      frames.clear(this);
    });
    // Last, since select writes to the counter, the buttons and the marks.
    this.select(0, 0);
  }

  private shown(name: string): SceneNode {
    return this.nodes.get(helpNode(this.art.root, name)) ?? fail(`M7011_HELP_NODE:${name}`);
  }

  private bind(name: string, caption: string, click: () => void): void {
    const { width, height, anchorX, anchorY } = helpNode(this.art.root, name);
    takePresses(this.shown(name), { x: -width * anchorX, y: -height * anchorY, width, height }, caption, { click });
  }

  private mount(parent: SceneNode, spec: HelpNode, isWanted: (name: string) => boolean = () => true): SceneNode {
    const { art, nodes } = this;
    const { name, x, y, width, height, anchorX, anchorY, sprite, image } = spec;
    const node = parent.add(new SceneNode(name)).at(x, y).scale(spec.scaleX, spec.scaleY);
    node.visible = spec.active;
    nodes.set(spec, node);
    const picture = sprite && art.sprites.get(sprite);
    if (picture) drawM7011Sprite(node.draw, picture, -width * anchorX, -height * anchorY, width, height);
    const own = image === undefined ? undefined : art.images.get(image);
    if (own) drawM7011Sprite(node.draw, own, -own.width / 2, -own.height / 2);
    const words = this.wordsOf(spec);
    if (words) mountHelpText(node, spec, words);
    for (const child of spec.children) if (isWanted(child.name)) this.mount(node, child, isWanted);
    return node;
  }

  /**
   * The title and the tabs get captions of ours; other texts come from the labels by key, or
   * without a key from the prefab. A key that the labels lack gives undefined, and mount then
   * writes nothing.
   */
  private wordsOf(spec: HelpNode): string | undefined {
    const { text, textKey, name } = spec;
    if (!text || textKey === HIDDEN_TEXT) return undefined;
    if (name === 'TitleSprite') return MIRROR7011_HELP_TITLE;
    const own = MIRROR7011_HELP_TABS.find(({ tab }) => findHelpNode(helpNode(this.art.root, tab), 'Text') === spec);
    if (own) return own.caption;
    if (textKey !== undefined) return this.art.labels.get(textKey);
    return typeof text._string === 'string' ? text._string : undefined;
  }

  private select(tab: number, wanted: number, isHeard = false): void {
    const group = this.groups[tab]!;
    // Keeps the page in range; pagesOf has made sure that there is at least one.
    const page = Math.min(group.pages.length - 1, Math.max(0, wanted));
    if (isHeard) this.actions.playSound(TURNS);
    if (tab === this.tab && page === this.page) return;
    this.tab = tab;
    this.page = page;
    // Drops a slide without running its end, since the strip that it moves is about to be
    // destroyed by open.
    this.land = undefined;
    frames.clear(this);
    this.open(group);
    this.counter.text = `${page + 1} / ${group.pages.length}`;
    this.buttons.back.visible = page > 0;
    this.buttons.next.visible = page + 1 < group.pages.length;
    this.marks.forEach((mark, i) => (mark.visible = i === tab));
  }

  private open({ view, at, pages }: PageGroup): void {
    const { width, height } = view;
    this.clip?.finger?.dispose();
    this.clip?.strip.parent?.destroy();
    const window = this.layout.add(new SceneNode('pages')).at(at.x, at.y).size(width, height);
    window.clip = { x: 0, y: 0, width, height };
    window.input = 'box';
    window.on('down', (event) => event.stop());
    const finger = pages.length > 1 ? this.follow(window, width) : undefined;
    this.clip = { strip: window.add(new SceneNode('strip')), mounted: new Set(), finger };
    this.show(this.page);
  }

  private show(page: number): void {
    const { view, pages } = this.groups[this.tab]!;
    const { strip, mounted } = this.clip!;
    const spec = pages[page];
    if (!spec || mounted.has(page)) return;
    mounted.add(page);
    const holder = strip.add(new SceneNode('page'));
    // With a view 800 wide, anchorX 0.5 and page 2 as the current one, page 2 goes to 400 and page
    // 3 to 1200.
    holder.at(view.width * (view.anchorX + page - this.page), view.height * view.anchorY);
    // The strip decides the place, and the page must be seen, whatever the prefab says of either.
    this.mount(holder, spec).at(0, 0).visible = true;
  }

  /** Quick presses add up. */
  private turn(by: 1 | -1): void {
    // Landing first makes the slide's target the current page: two quick presses on page 0 land on
    // 1 and slide to 2.
    this.land?.();
    this.slide(this.page + by, true);
  }

  private slide(page: number, isHeard = false): void {
    const { view, pages } = this.groups[this.tab]!;
    // A page out of range is ignored. Sliding to the current page is allowed and takes a dragged
    // strip back to 0.
    if (this.land || !pages[page]) return;
    if (isHeard) this.actions.playSound(TURNS);
    this.show(page);
    const done = () => {
      frames.clear(this);
      this.land = undefined;
      if (page !== this.page) this.select(this.tab, page);
    };
    this.land = done;
    frames.tween(this, this.clip!.strip, { x: (this.page - page) * view.width }, SLIDE_MS, { ease: easeOut, done });
  }

  /** Lets a finger turn the pages. */
  private follow(window: SceneNode, width: number): Finger {
    let from: (Point & { readonly at: number }) | undefined;
    let way: Point = { x: 0, y: 0 };
    const neighbour = () => this.page + (way.x < 0 ? 1 : -1);
    const end = (isLifted: boolean) => {
      if (!from) return;
      const across = Math.abs(way.x);
      const speed = (across * 1000) / Math.max(1, performance.now() - from.at);
      // The move must be mostly sideways. 18 units in 150 ms make 120 a second and turn the page;
      // in 200 ms they make 90, and so slow a move needs half the width.
      const isSwipe =
        across >= SWIPE.least && across >= Math.abs(way.y) && (across >= width / 2 || speed >= SWIPE.speed);
      const next = neighbour();
      from = undefined;
      // Otherwise the strip goes back to the current page, also when the touch ended without a
      // lift.
      this.slide(isLifted && isSwipe && this.groups[this.tab]!.pages[next] ? next : this.page);
    };
    return new Finger(window, {
      pointOf: (event) => this.layout.fromStage(event),
      begin: (point) => {
        // No grip while a slide runs, or the drag and the tween would both move the strip.
        if (this.land) return false;
        from = { ...point, at: performance.now() };
        way = { x: 0, y: 0 };
        return true;
      },
      move: (point) => {
        if (!from) return;
        way = { x: point.x - from.x, y: point.y - from.y };
        const next = neighbour();
        const hasNext = this.groups[this.tab]!.pages[next] !== undefined;
        this.show(next);
        // Where no page follows, the strip gives way by half: 200 to the right on the first page
        // moves it 100.
        this.clip!.strip.x = Math.min(width, Math.max(-width, way.x)) / (hasNext ? 1 : 2);
      },
      stop: end,
    });
  }
}

function pagesOf(root: HelpNode, name: string): PageGroup {
  const outer = helpNode(root, name);
  const view = helpNode(outer, 'view');
  const pages = helpNode(view, 'content').children;
  requireValue(pages.length, 'M7011_HELP_PAGES');
  const { width, height, anchorX, anchorY } = view;
  // Both places are added up before the anchor is taken off: outer x 0, view x 10, width 800 and
  // anchorX 0.5 give -390.
  const at = { x: outer.x + view.x - width * anchorX, y: outer.y + view.y - height * anchorY };
  return { view, at, pages };
}

/*
 * Shows the help book: a clipped page area, tabs, arrows, a counter and a close button. The common
 * parts and the first page are loaded before the book is built, and later pages when they are
 * turned to. Arrows, tabs and swipes all go through one turn, which loads the picture, paints it
 * and then refreshes the controls. The place on show and the place asked for are kept apart, so a
 * late picture can't replace a newer request.
 */
import { ColorMatrixFilter, frames, Label, SceneNode, type Texture } from '../../../../engine/index';
import {
  CORVO_HELP_LAYOUT,
  CORVO_HELP_PAGES,
  CORVO_HELP_PARTS,
  corvoHelpPage,
  corvoHelpPart,
  corvoHelpSurroundings,
  corvoHelpTab,
} from '../../../src/mirror-corvo/art';
import { CORVO_PLANE } from '../../../src/mirror-corvo/geometry';
import type { Point } from '../../../src/records/geometry';
import { takePresses } from '../../kit/controls/presses';
import { Finger } from '../../room/Finger';
import { HelpPictures } from './HelpPictures';
import { TEXTS } from '../texts';

export interface CorvoHelp {
  /** The book is shown. It fails where its pictures can't be had. */
  readonly ready: Promise<void>;
  /**
   * Frees the pictures but doesn't remove the book's nodes, which hang on the parent. Called
   * during loading, it makes `ready` reject.
   */
  dispose(): void;
}

const { page: PAGE, tabs: TABS, close: CLOSE, previous: PREVIOUS, next: NEXT } = CORVO_HELP_LAYOUT;
/** The plane's y runs up. */
const down = ({ y }: Point) => CORVO_PLANE.height - y;
const LINE = { x: 131.5, y: 91.634, width: 697, height: 16 };
/**
 * The measures are already scaled: a digit 18 wide becomes 18 * 1.25 = 22.5.
 */
const COUNTER = { x: 480, y: 477, scale: 30 / 24, width: 22.5, height: 30 };
const { help: WORDS } = TEXTS;

const TURN_MS = 300;
const PRESSED = 1.2;
const BRIGHTNESS = [0.3, 0.59, 0.11, 0, 0];
/**
 * Red, green and blue all get the same weighted sum, and the last row leaves alpha as it was. The
 * weights add up to 1, so white stays white.
 */
const GRAY = new ColorMatrixFilter([...BRIGHTNESS, ...BRIGHTNESS, ...BRIGHTNESS, 0, 0, 0, 1, 0]);

/**
 * Starts fast and ends gently: at half the time 1 - 0.5 ** 5, about 97% of the way, is done.
 */
const quintic = (t: number) => 1 - (1 - t) ** 5;

/** A swipe turns the page when it is long, or short and quick. */
const SWIPE = { far: 330, least: 7, withinMs: 100, speed: 100 };

/** The game's own help: tabs with pages that slide. The caller closes it. */
export function openCorvoHelp(parent: SceneNode, close: () => void): CorvoHelp {
  const pictures = new HelpPictures();
  const open = async () => {
    const parts = Object.entries(CORVO_HELP_PARTS).flatMap(([kind, [first, last]]) =>
      Array.from({ length: last - first + 1 }, (_, i) =>
        corvoHelpPart(kind as keyof typeof CORVO_HELP_PARTS, first + i),
      ),
    );
    const names = [...parts, corvoHelpPage(0, 0)];
    const loaded = await Promise.all(names.map((name) => pictures.load(name)));
    // The parent may have gone while the pictures loaded. Then no book is built, yet `ready` still
    // resolves.
    if (!parent.destroyed) new HelpBook(parent, new Map(names.map((name, i) => [name, loaded[i]!])), pictures, close);
  };
  return { ready: open(), dispose: () => pictures.dispose() };
}

interface Place {
  readonly tab: number;
  readonly page: number;
}

class HelpBook {
  /**
   * Carries the current page and follows the finger; `outgoing` shows the previous page only while
   * a turn slides.
   */
  private readonly sheet: SceneNode;
  private readonly outgoing: SceneNode;
  private readonly tabs: readonly SceneNode[];
  private readonly arrows: readonly { readonly node: SceneNode; readonly by: 1 | -1 }[];
  private readonly counter: SceneNode;
  /**
   * Tabs and pages count from 0.
   */
  private shown: Place = { tab: 0, page: 0 };
  /** Where the last turn leads to: quick taps add up. */
  private target: Place = this.shown;
  private texture: Texture | undefined;

  constructor(
    private readonly root: SceneNode,
    private readonly parts: ReadonlyMap<string, Texture>,
    private readonly pictures: HelpPictures,
    close: () => void,
  ) {
    const ground = this.part('img', 1);
    root.draw.image(ground, 0, 0, 960, 540);
    for (const { of, x, y, width, height } of corvoHelpSurroundings(ground))
      root.draw.image(ground, x, y, width, height, { uvs: ground.corners(of) });
    root.draw.image(this.part('img', 2), LINE.x, LINE.y, LINE.width, LINE.height);
    const area = root.add(new SceneNode('page')).at(PAGE.x, down(PAGE)).size(PAGE.width, PAGE.height);
    area.clip = { x: 0, y: 0, width: PAGE.width, height: PAGE.height };
    this.outgoing = area.add(new SceneNode());
    this.sheet = area.add(new SceneNode());
    this.followSwipes(area);
    this.tabs = TABS.map((at, tab) =>
      this.button(WORDS.chapter(tab + 1), this.parts.get(corvoHelpTab(tab, false))!, at, () =>
        this.turn({ tab, page: 0 }),
      ),
    );
    const arrow = (by: 1 | -1, at: Point) => {
      // Counts from the target and not from the page on show: two taps on the next arrow at page
      // 0, before a picture arrives, ask for page 1 and then page 2, and only page 2 is painted.
      const turn = () => this.turn({ ...this.target, page: this.target.page + by });
      const node = this.button(by > 0 ? WORDS.next : WORDS.previous, this.part('btn', 2), at, turn, by);
      return { node, by };
    };
    this.arrows = [arrow(-1, PREVIOUS), arrow(1, NEXT)];
    this.button(WORDS.close, this.part('btn', 1), CLOSE, close);
    this.counter = root.add(new SceneNode('counter')).at(COUNTER.x, COUNTER.y);
    const notice = new Label(WORDS.notice, {
      size: 15,
      color: '#ffffff',
      outline: { color: '#000000', width: 1 },
      width: 900,
      height: 32,
      align: 'center',
      valign: 'middle',
    });
    root.add(notice).at(30, 506).input = 'off';
    // Direction 0 puts the first page in place without a slide. The refresh then sets the tabs,
    // arrows and counter, which have not been matched to a place before.
    this.paint(parts.get(corvoHelpPage(0, 0))!, 0);
    this.refresh();
  }

  private part(kind: keyof typeof CORVO_HELP_PARTS, number: number): Texture {
    return this.parts.get(corvoHelpPart(kind, number))!;
  }

  /** `side`: -1 mirrors the picture. */
  private button(caption: string, art: Texture, at: Point, press: () => void, side: 1 | -1 = 1): SceneNode {
    const node = this.root.add(new SceneNode(caption)).at(at.x, down(at)).scale(side, 1);
    const { width, height } = art;
    const box = { x: -width / 2, y: -height / 2, width, height };
    // The picture sits on a child of its own, so a press enlarges it without scaling the node that
    // takes presses. `refresh` finds this child by its name.
    const face = node.add(new SceneNode('face'));
    face.draw.image(art, box.x, box.y);
    takePresses(node, box, caption, { click: press, hold: (isHeld) => void face.scale(isHeld ? PRESSED : 1) });
    return node;
  }

  private turn(to: Place): void {
    // Past either end the target stays as it was, and a page that a swipe has pulled aside slides
    // back.
    if (to.page < 0 || to.page >= CORVO_HELP_PAGES[to.tab]!) return this.settle();
    // The check after loading compares objects, not values. Each request brings a new object, so
    // even a second request for the same page outdates the first.
    this.target = to;
    this.pictures.load(corvoHelpPage(to.tab, to.page)).then(
      (texture) => {
        // Another page was asked for since.
        if (this.target !== to || this.root.destroyed) return;
        const { tab, page } = this.shown;
        this.shown = to;
        // Going to a higher page gives 1, to a lower one -1, however many pages are skipped; a
        // change of tab gives 0 and doesn't slide.
        this.paint(texture, tab === to.tab ? Math.sign(to.page - page) : 0);
        this.refresh();
      },
      () => {
        if (this.target !== to || this.root.destroyed) return;
        // The next tap must count from the page that is still on show, not from the one that
        // failed.
        this.target = this.shown;
        this.settle();
      },
    );
  }

  private paint(texture: Texture, direction: number): void {
    const { sheet, outgoing, texture: old } = this;
    const { width, height } = PAGE;
    frames.still(sheet);
    frames.still(outgoing);
    // Read before the sheet is moved, so the slide goes on from where the finger left it. On a
    // page 800 wide, dragged to -100 and turned forward, the old page goes from -100 to -800 and
    // the new one from 700 to 0. Both travel 700 with the same easing, so their edges stay
    // together.
    const { x } = sheet;
    outgoing.visible = direction !== 0 && old !== undefined;
    if (outgoing.visible) {
      outgoing.at(x, 0).draw.clear().image(old, 0, 0, width, height);
      frames.tween(this.root, outgoing, { x: -direction * width }, TURN_MS, { ease: quintic });
    }
    this.texture = texture;
    sheet
      .at(direction === 0 ? 0 : direction * width + x, 0)
      .draw.clear()
      .image(texture, 0, 0, width, height);
    this.settle();
  }

  /** The page slides into its place. */
  private settle(): void {
    frames.still(this.sheet);
    if (this.sheet.x !== 0) frames.tween(this.root, this.sheet, { x: 0 }, TURN_MS, { ease: quintic });
  }

  private refresh(): void {
    const { tab, page } = this.shown;
    const count = CORVO_HELP_PAGES[tab]!;
    this.tabs.forEach((node, i) => {
      const isShown = i === tab;
      const art = this.parts.get(corvoHelpTab(i, isShown))!;
      node
        .child('face')!
        .draw.clear()
        .image(art, -art.width / 2, -art.height / 2);
      // Lifts the chosen tab above its neighbours.
      node.z = isShown ? 1 : 0;
    });
    for (const { node, by } of this.arrows) {
      // An arrow with nowhere to lead takes no input and turns gray.
      const leads = by < 0 ? page > 0 : page < count - 1;
      node.input = leads ? 'through' : 'off';
      node.filters = leads ? undefined : [GRAY];
    }
    this.count(`${two(page + 1)}/${two(count)}`);
  }

  /**
   * Draws the text centred from number pictures, with narrower steps for 1, 7 and the slash. For
   * "01/07" the steps 18 + 10 + 10 + 18 + 16 make 72, or 90 after scaling, so x begins at -45.
   */
  private count(text: string): void {
    const { scale, width, height } = COUNTER;
    const letters = [...text].map((letter) => {
      const isThin = letter === '1' || letter === '/';
      const step = isThin ? 10 : letter === '7' ? 16 : 18;
      return {
        art: this.part('nu', letter === '/' ? 10 : Number(letter)),
        step,
        shift: isThin ? 4 : letter === '7' ? 1 : 0,
      };
    });
    let x = (-letters.reduce((sum, { step }) => sum + step, 0) * scale) / 2;
    this.counter.draw.clear();
    for (const { art, step, shift } of letters) {
      this.counter.draw.image(art, x - shift * scale, -height / 2, width, height);
      x += step * scale;
    }
  }

  private followSwipes(area: SceneNode): void {
    area.input = 'box';
    let drag = { start: 0, last: 0, at: 0, speed: 0 };
    const moved = () => drag.last - drag.start;
    const end = (isLifted: boolean) => {
      // The speed is that of the last move, so a finger that then rested for more than 100 ms no
      // longer counts as quick.
      const isQuick = performance.now() - drag.at <= SWIPE.withinMs && Math.abs(drag.speed) > SWIPE.speed;
      const way = Math.abs(moved());
      // A drag of 40 at speed 400, lifted at once, turns the page; the same drag held still for
      // 150 ms slides back. From 330 on, speed doesn't matter.
      const turns = way >= SWIPE.far || (way > SWIPE.least && isQuick);
      // A drag to the right is positive and leads to the page before. A drag that stops without
      // being lifted never turns.
      if (isLifted && turns) this.turn({ ...this.shown, page: this.shown.page - Math.sign(moved()) });
      else this.settle();
    };
    const finger = new Finger(area, {
      pointOf: (event) => area.fromStage(event),
      begin: ({ x }) => {
        // A slide still running would compete with the moves below, which set the sheet's x
        // themselves.
        frames.still(this.sheet);
        this.outgoing.visible = false;
        drag = { start: x, last: x, at: performance.now(), speed: 0 };
        return true;
      },
      move: ({ x }) => {
        const now = performance.now();
        // In units per second. Two events within the same millisecond would otherwise divide by
        // zero or nearly so.
        const speed = (1000 * (x - drag.last)) / Math.max(1, now - drag.at);
        drag = { ...drag, last: x, at: now, speed };
        const { page, tab } = this.shown;
        const isLast = page === CORVO_HELP_PAGES[tab]! - 1;
        // Where no page follows, it gives way only a little.
        this.sheet.x = (moved() > 0 && page === 0) || (moved() < 0 && isLast) ? moved() / 3 : moved();
      },
      stop: end,
    });
    area.once('destroyed', () => finger.dispose());
  }
}

const two = (number: number) => String(number).padStart(2, '0');

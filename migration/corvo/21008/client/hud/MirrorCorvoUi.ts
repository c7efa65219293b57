/*
 * Each poll takes the visible plane, reads what the device covers, derives the bounds for the
 * controls and then lays out buttons, menu, guides, shades and medals in that order. The plane and
 * the bounds are shared state: the helpers for shades and medals read them through callbacks, so
 * both are set before any step runs. Places are computed from the anchors or from remembered
 * homes, not from the last result, so repeated polls don't add up. Disposing stops polling, lets
 * the helpers undo their work and then puts buttons and menus back.
 */
import { CORVO_PLANE } from '../../../../../v2/src/mirror-corvo/geometry';
import {
  CORVO_SOURCE_UI_ANCHORS,
  mirrorCorvoUiBounds,
  type CorvoSides,
} from '../../../../../v2/src/mirror-corvo/plane';
import type { Point } from '../../../../../v2/src/records/geometry';
import { DarkLayers } from './DarkLayers';
import type { EngineNode, WidgetComponent } from '../engine';
import { GuideBones } from './GuideBones';
import type { GuideGroup } from '../modules';
import { boundsOf, moveTo, placeOf, pointOf, putAt } from '../nodes';
import type { HostedGame } from '../page';
import type { VisiblePlane } from '../plane';
import { noFaults, takeSteps } from '../steps';
import { WeaponMedals } from './WeaponMedals';

type ButtonName = keyof typeof CORVO_SOURCE_UI_ANCHORS;
const BUTTONS = Object.entries(CORVO_SOURCE_UI_ANCHORS) as [ButtonName, Point][];
const MENU = 'Canvas/ControlGroup/SystemGroup';
/** The first that is there shows a newcomer around. */
const GUIDES = ['Canvas/HintGuide', 'Canvas/GuideGroup'];
/** Anchors that are so near to an edge follow it. */
const EDGE = { x: CORVO_PLANE.width / 4, y: CORVO_PLANE.height / 4 };
const SIDES = ['left', 'right', 'top', 'bottom'] as const;

/**
 * The same margin pushes outwards on both sides. With size 1000, edge 250 and margin 40, an anchor
 * at 100 goes to 60, one at 900 to 940, and one at 500 stays. Exactly 250 or 750 stays too.
 */
const moved = (at: number, size: number, edge: number, margin: number) =>
  at < edge ? at - margin : at > size - edge ? at + margin : at;

/** How far something has to move to lie within, the lower bound first. */
const inside = (start: number, end: number, least: number, most: number) =>
  start < least ? least - start : end > most ? most - end : 0;

/** Keeps the game's controls at the edges of the window, off what the device covers, and its dialogs over all of it. */
export class MirrorCorvoUi {
  /**
   * More than a report: `bounds` is read back when buttons and medals are placed, and the helpers
   * get this same object.
   */
  readonly debug = {
    ...noFaults(),
    contract: 'corvo-native-safe-ui-v1',
    hudOwners: 0,
    guideOwners: 0,
    guideSkeletons: 0,
    masks: 0,
    safeInsets: { left: 0, right: 0, top: 0, bottom: 0 } as CorvoSides,
    bounds: { left: 0, right: CORVO_PLANE.width, bottom: 0, top: CORVO_PLANE.height } as CorvoSides,
    guideAnimationPreserved: true,
  };
  private plane: VisiblePlane = { ...CORVO_PLANE, x: 0, y: 0 };
  /** Where the game had put its buttons. */
  private readonly buttons = new Map<
    EngineNode,
    { readonly at: Point; readonly widget: WidgetComponent | undefined; readonly held: boolean }
  >();
  /**
   * `at` is the position to give back, `world` the place on the plane from which each layout
   * starts.
   */
  private readonly menus = new Map<EngineNode, { readonly at: Point; readonly world: Point }>();
  /**
   * A set, since the hook and the poll may both bring the same guide.
   */
  private readonly guides = new Set<GuideGroup>();
  private readonly shades: DarkLayers;
  private readonly medals: WeaponMedals;
  private readonly bones: GuideBones;
  private probe: HTMLElement | undefined;
  private isStopped = false;

  /**
   * The helpers get functions for plane and bounds, because each poll replaces these objects and a
   * stored one would go stale.
   */
  constructor(private readonly game: HostedGame) {
    this.shades = new DarkLayers(game, () => this.plane, this.debug);
    this.medals = new WeaponMedals(game, () => this.debug.bounds, this.debug);
    this.bones = new GuideBones(game, this.debug);
  }

  poll(plane: VisiblePlane): void {
    const { engine, page } = this.game;
    if (this.isStopped || !engine) return;
    this.plane = plane;
    const insets = this.readInsets();
    // Insets are in the page's pixels, so the pixel ratio is divided out: a `scaleX` of 3 at ratio
    // 2 gives 1.5. Without a view the ratio is divided by itself, which gives 1.
    const scale = (engine.view?.scaleX ?? page.devicePixelRatio) / (page.devicePixelRatio || 1);
    this.debug.safeInsets = insets;
    this.debug.bounds = mirrorCorvoUiBounds(plane, scale, insets);
    // Buttons come before the menu, which reads where its button now stands.
    takeSteps(
      this.debug,
      () => this.layoutButtons(),
      () => this.layoutMenu(),
      () => this.layoutGuides(),
      () => this.shades.layout(),
      () => this.medals.layout(),
    );
    this.debug.masks = this.shades.size;
  }

  /** What the device covers at each side, in the page's pixels. */
  private readInsets(): CorvoSides {
    const { document } = this.game.page;
    // Scripts can't read `env()` directly, so a hidden element takes the insets as padding and its
    // computed style gives them in pixels. It is made once and read anew at each poll, so a turned
    // device is noticed.
    if (!this.probe) {
      this.probe = document.createElement('div');
      this.probe.ariaHidden = 'true';
      const insets = SIDES.map((side) => `padding-${side}:env(safe-area-inset-${side},0px)`);
      this.probe.style.cssText = `position:fixed;visibility:hidden;pointer-events:none;width:0;height:0;${insets.join(';')}`;
      document.body.append(this.probe);
    }
    const style = getComputedStyle(this.probe);
    // "47px" becomes 47; an empty or unreadable value becomes 0, and so does a negative one.
    const read = (side: (typeof SIDES)[number]) =>
      Math.max(0, parseFloat(style.getPropertyValue(`padding-${side}`)) || 0);
    return { left: read('left'), right: read('right'), top: read('top'), bottom: read('bottom') };
  }

  // ── Buttons ────────────────────────────────────────────────────────────────────────────────────────────────────

  private buttonOf(name: ButtonName): EngineNode | undefined {
    const { game } = this;
    const own = name === 'LightningCannonBtn' ? game.find(`Canvas/${name}`) : undefined;
    return own ?? game.find(`Canvas/ControlGroup/${name}`);
  }

  /**
   * Each button is a step of its own. A button the game has destroyed is forgotten here, so its
   * replacement is taken over afresh.
   */
  private layoutButtons(): void {
    takeSteps(
      this.debug,
      ...BUTTONS.map(
        ([name, anchor]) =>
          () =>
            this.layoutButton(this.buttonOf(name), anchor),
      ),
    );
    for (const node of this.buttons.keys()) if (!node.isValid) this.buttons.delete(node);
    this.debug.hudOwners = this.buttons.size;
  }

  /**
   * Places the button by its anchor first, then measures it there and corrects what sticks out of
   * the bounds. A box from -20 to 60 with a lower bound of 0 moves by 20. One that sticks out on
   * both sides is aligned to the lower bound. Without a measurable box the first place stands.
   */
  private layoutButton(node: EngineNode | undefined, anchor: Point): void {
    if (!node) return;
    // Must precede the first `putAt`, or our own place would be remembered as the game's.
    this.takeOver(node);
    const { width, height } = CORVO_PLANE;
    const x = moved(anchor.x, width, EDGE.x, this.plane.x);
    const y = moved(anchor.y, height, EDGE.y, this.plane.y);
    putAt(node, { x, y });
    const box = boundsOf(node, this.game.engine!);
    if (!box) return;
    const { left, right, bottom, top } = this.debug.bounds;
    const across = inside(box.x, box.x + box.width, left, right);
    const up = inside(box.y, box.y + box.height, bottom, top);
    if (across || up) putAt(node, { x: x + across, y: y + up });
  }

  /**
   * Runs once per node. The widget is switched off while we place the button, and its former state
   * is kept so that one that was already off isn't switched on at the end.
   */
  private takeOver(node: EngineNode): void {
    if (this.buttons.has(node)) return;
    const { Widget } = this.game.engine!;
    const widget = (Widget && node.getComponent(Widget)) ?? undefined;
    this.buttons.set(node, { at: pointOf(node.position), widget, held: widget?.enabled ?? false });
    if (widget) widget.enabled = false;
  }

  /** The menu goes where its button has gone. */
  private layoutMenu(): void {
    const menu = this.game.find(MENU);
    const button = this.buttonOf('SwitchSystemGroupBtn');
    const [toggle, place] = [button && placeOf(button), menu && placeOf(menu)];
    if (!menu || !toggle || !place) return;
    // Taken only at first sight, before the menu is moved; later polls reuse it.
    const home = this.menus.get(menu) ?? { at: pointOf(menu.position), world: place };
    this.menus.set(menu, home);
    const anchor = CORVO_SOURCE_UI_ANCHORS.SwitchSystemGroupBtn;
    // The menu shifts by as much as its button has left its anchor. With the button's anchor at x
    // 60 and the button now at 30, a menu from x 100 goes to 70.
    putAt(menu, { x: home.world.x + toggle.x - anchor.x, y: home.world.y + toggle.y - anchor.y });
    const shade = this.game.find(`${MENU}/BlackBtn`);
    if (shade) this.shades.widenWhole(shade);
  }

  // ── The guide ──────────────────────────────────────────────────────────────────────────────────────────────────

  private layoutGuides(): void {
    this.shades.hookGuide((guide) => takeSteps(this.debug, () => this.layoutGuide(guide)));
    const type = this.game.mod('GuideGroupComponent');
    // The first path that exists counts, even if its node is inactive; the canvas's shades are
    // widened only while it is active.
    const node = GUIDES.map((path) => this.game.find(path)).find(Boolean);
    const shown = type && node?.getComponent(type);
    if (shown) this.guides.add(shown);
    const canvas = node?.active ? this.game.find('Canvas') : undefined;
    if (canvas) this.shades.widenShades(canvas);
    // Guides seen earlier are laid out again even when the lookup above finds none. Deleting a
    // dead one during the loop is fine for a set.
    for (const guide of this.guides) this.layoutGuide(guide);
    this.debug.guideOwners = this.guides.size;
    this.debug.guideSkeletons = this.bones.count;
  }

  private layoutGuide(guide: GuideGroup): void {
    // A guide whose node is gone leaves the set before anything touches the node.
    if (!guide.node?.isValid) return void this.guides.delete(guide);
    this.guides.add(guide);
    this.shades.widen(guide.node);
    this.shades.widenShades(guide.node);
    this.bones.bind(guide, (name) => this.buttonOf(name));
  }

  dispose(): void {
    if (this.isStopped) return;
    // Set before the steps, so that no later poll moves things again and a second call does
    // nothing.
    this.isStopped = true;
    takeSteps(
      this.debug,
      () => this.medals.dispose(),
      () => this.bones.dispose(),
      () => this.shades.dispose(),
      () => this.giveBack(),
    );
    this.probe?.remove();
  }

  /**
   * Destroyed nodes are skipped. The button is back at its old position before its widget gets its
   * former state.
   */
  private giveBack(): void {
    for (const [node, { at, widget, held }] of this.buttons) {
      if (!node.isValid) continue;
      moveTo(node, at);
      if (widget) widget.enabled = held;
    }
    for (const [node, { at }] of this.menus) if (node.isValid) moveTo(node, at);
  }
}

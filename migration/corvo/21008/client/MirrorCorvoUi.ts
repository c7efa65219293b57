/*
 * Lays out the game's buttons, menu, dark layers, guide and medals for the part of the plane that
 * the window shows. Each poll first works out the bounds from the visible plane and the device's
 * insets, then places everything from recorded or fixed positions, so repeated polls don't add up.
 * Two of the game's functions are wrapped, so that new dark layers and medals are taken in as soon
 * as they appear. What the game had set is recorded before it is changed, and dispose puts it back
 * on the nodes that still exist.
 */
import type { Node, Rect, Widget } from '../../../../hosted/engine';
import { replaceMember } from '../../../../v2/client/vosk-page/replace';
import { Undos } from '../../../../v2/client/vosk-page/Undos';
import { CORVO_PLANE } from '../../../../v2/src/mirror-corvo/geometry';
import { CORVO_SOURCE_UI_ANCHORS, mirrorCorvoUiBounds, type CorvoSides } from '../../../../v2/src/mirror-corvo/plane';
import type { Point } from '../../../../v2/src/records/geometry';
import type { MedalGComponent } from '../game/awards/MedalGComponent';
import { GuideBones } from './GuideBones';
import type { HostedGame } from './page';

export interface VisiblePlane {
  readonly width: number;
  readonly height: number;
  /** What is seen beyond each edge of the game's own plane. */
  readonly x: number;
  readonly y: number;
}

type ButtonName = keyof typeof CORVO_SOURCE_UI_ANCHORS;
const BUTTONS = Object.entries(CORVO_SOURCE_UI_ANCHORS) as [ButtonName, Point][];
/** Anchors that are so near to an edge follow it. */
const EDGE = { x: CORVO_PLANE.width / 4, y: CORVO_PLANE.height / 4 };
/**
 * Dark layers are centred here, whatever part of the plane is seen.
 */
const CENTER = { x: CORVO_PLANE.width / 2, y: CORVO_PLANE.height / 2 };
const SIDES = ['left', 'right', 'top', 'bottom'] as const;
/**
 * Medals with another symbolType stay where the game puts them.
 */
const GAUSS_FISH = 203;
/** The medal's amount grows to this size at its end, and must fit then too. */
const LARGEST_SCORE = 1.8;

/**
 * Moves a coordinate outwards by the margin if it is near an edge. With size 1000, edge 250 and
 * margin 40, 100 becomes 60, 900 becomes 940, and 500 stays.
 */
const moved = (at: number, size: number, edge: number, margin: number) =>
  at < edge ? at - margin : at > size - edge ? at + margin : at;

/** How far something has to move to lie within, the lower bound first. */
const inside = (start: number, end: number, least: number, most: number) =>
  start < least ? least - start : end > most ? most - end : 0;

/**
 * Both are positions within the parent node, as the game last set them.
 */
interface PlacedMedal {
  readonly medal: Point;
  readonly score: Point;
}

/** Keeps the game's controls at the edges of the window, off what the device covers, and its dialogs over all of it. */
export class MirrorCorvoUi {
  readonly debug = {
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
  private readonly undos = new Undos();
  /** Where the game had put its buttons. */
  private readonly buttons = new Map<
    Node,
    { readonly at: Point; readonly widget: Widget | null; readonly held: boolean }
  >();
  /**
   * The position within the parent is for putting the menu back, the one in the world for working
   * out its offset.
   */
  private readonly menus = new Map<Node, { readonly at: Point; readonly world: Point }>();
  /** Dark layers, with the size that the game gave them. */
  private readonly masks = new Map<Node, { readonly at: Point; readonly width: number; readonly height: number }>();
  private readonly medals = new Map<MedalGComponent, PlacedMedal>();
  private readonly bones: GuideBones;
  /**
   * Made at the first reading and kept until dispose, so its style is read again at each poll.
   */
  private probe: HTMLElement | undefined;
  private areHooked = false;
  private isStopped = false;

  constructor(private readonly game: HostedGame) {
    this.bones = new GuideBones(game);
  }

  poll(plane: VisiblePlane): void {
    const { engine } = this.game;
    // The engine may not be there yet in the first polls.
    if (this.isStopped || !engine) return;
    this.plane = plane;
    const { scaleX, pixelRatio } = engine.view;
    const insets = this.readInsets();
    this.debug.safeInsets = insets;
    // Insets are in the page's pixels, so the view's scale is divided by its pixel ratio to match.
    // The layouts below read these bounds and have to come after this.
    this.debug.bounds = mirrorCorvoUiBounds(plane, scaleX / pixelRatio, insets);
    // Tried at each poll until the game's modules are there.
    this.hook();
    this.layoutButtons();
    // After the buttons, since the menu follows one of them, and before the masks, since its shade
    // is one.
    this.layoutMenu();
    this.layoutGuide();
    this.layoutMasks();
    for (const medal of this.medals.keys()) this.layoutMedal(medal);
  }

  /** What the device covers at each side, in the page's pixels. */
  private readInsets(): CorvoSides {
    const { document } = this.game.page;
    if (!this.probe) {
      this.probe = document.createElement('div');
      this.probe.ariaHidden = 'true';
      // Script can't read env() values directly, but as the padding of a hidden element they come
      // out as computed pixels.
      const insets = SIDES.map((side) => `padding-${side}:env(safe-area-inset-${side},0px)`);
      this.probe.style.cssText = `position:fixed;visibility:hidden;pointer-events:none;width:0;height:0;${insets.join(';')}`;
      document.body.append(this.probe);
    }
    const style = getComputedStyle(this.probe);
    const read = (side: (typeof SIDES)[number]) =>
      Math.max(0, parseFloat(style.getPropertyValue(`padding-${side}`)) || 0);
    return { left: read('left'), right: read('right'), top: read('top'), bottom: read('bottom') };
  }

  private boxOf(node: Node): Rect | undefined {
    return node.getComponent(this.game.engine!.UITransform)?.worldBounds();
  }

  // ── Buttons ────────────────────────────────────────────────────────────────────────────────────────────────────

  private buttonOf(name: ButtonName): Node | undefined {
    const { game } = this;
    // This one button is looked for on the canvas itself first, then in the group with the others.
    const own = name === 'LightningCannonBtn' ? game.find(`Canvas/${name}`) : undefined;
    return own ?? game.find(`Canvas/ControlGroup/${name}`);
  }

  private layoutButtons(): void {
    const { width, height } = CORVO_PLANE;
    for (const [name, anchor] of BUTTONS) {
      const node = this.buttonOf(name);
      if (!node) continue;
      // Has to come before the first move, or the game's own position would be lost.
      this.takeOver(node);
      // Begins from the fixed anchor, not from where the button stands, so polling again gives the
      // same place.
      const x = moved(anchor.x, width, EDGE.x, this.plane.x);
      const y = moved(anchor.y, height, EDGE.y, this.plane.y);
      node.setWorldPosition(x, y, node.getWorldPosition().z);
      // Measured after the move, because the box is in world coordinates. A box from -10 to 50
      // with its left bound at 0 is then pushed right by 10.
      const box = this.boxOf(node);
      if (!box) continue;
      const { left, right, bottom, top } = this.debug.bounds;
      const across = inside(box.x, box.x + box.width, left, right);
      const up = inside(box.y, box.y + box.height, bottom, top);
      if (across || up) node.setWorldPosition(x + across, y + up, node.getWorldPosition().z);
    }
    // Nodes that the game has destroyed are forgotten, so that dispose doesn't touch them.
    for (const node of this.buttons.keys()) if (!node.isValid) this.buttons.delete(node);
    this.debug.hudOwners = this.buttons.size;
  }

  private takeOver(node: Node): void {
    if (this.buttons.has(node)) return;
    const widget = node.getComponent(this.game.engine!.Widget);
    this.buttons.set(node, { at: pointOf(node.position), widget, held: widget?.enabled ?? false });
    // An enabled widget would go on aligning the button to its own rule, against the position set
    // here. Its former state is kept in held.
    if (widget) widget.enabled = false;
  }

  /** The menu goes where its button has gone. */
  private layoutMenu(): void {
    const menu = this.game.find('Canvas/ControlGroup/SystemGroup');
    const toggle = this.game.find('Canvas/ControlGroup/SwitchSystemGroupBtn')?.getWorldPosition();
    if (!menu || !toggle) return;
    // Recorded at the first sight of the menu; later polls use that same place.
    const home = this.menus.get(menu) ?? { at: pointOf(menu.position), world: pointOf(menu.getWorldPosition()) };
    this.menus.set(menu, home);
    const anchor = CORVO_SOURCE_UI_ANCHORS.SwitchSystemGroupBtn;
    // The menu moves as far as the button has moved from its anchor: if the button went from 100
    // to 60, a menu at 130 goes to 90.
    menu.setWorldPosition(home.world.x + toggle.x - anchor.x, home.world.y + toggle.y - anchor.y);
    const shade = menu.getChildByName('BlackBtn');
    if (shade) this.addMask(shade);
  }

  // ── Dark layers ────────────────────────────────────────────────────────────────────────────────────────────────

  private addMask(node: Node): void {
    const box = node.getComponent(this.game.engine!.UITransform);
    // A node already known is left alone; recording it again would take the stretched size for the
    // game's own.
    if (!box || this.masks.has(node)) return;
    this.masks.set(node, { at: pointOf(node.position), width: box.width, height: box.height });
    // Laid out right away, so that the layer doesn't wait for the next poll.
    this.layoutMask(node);
  }

  private layoutMask(node: Node): void {
    const { width, height } = this.plane;
    node.getComponent(this.game.engine!.UITransform)!.setContentSize(width, height);
    node.setWorldPosition(CENTER.x, CENTER.y, node.getWorldPosition().z);
  }

  private layoutMasks(): void {
    for (const node of this.masks.keys()) {
      if (node.isValid) this.layoutMask(node);
      else this.masks.delete(node);
    }
    this.debug.masks = this.masks.size;
  }

  /** Dialogs darken the whole window, and medals stay in sight, from the moment that the game shows them. */
  private hook(): void {
    const screen = this.game.mod('ScreenTool');
    const medal = this.game.mod('MedalGComponent')?.prototype;
    // Both modules must be loaded before either is changed, so the two hooks go in together and
    // once.
    if (this.areHooked || !screen || !medal) return;
    this.areHooked = true;
    const { addBlackBackground } = screen;
    const darken: typeof addBlackBackground = (parent, ...looks) => {
      const node = addBlackBackground.call(screen, parent, ...looks);
      // The game's function makes the layer first; it is stretched only if its parent covers the
      // screen.
      if (this.coversScreen(parent)) this.addMask(node);
      return node;
    };
    this.undos.add(replaceMember(screen, 'addBlackBackground', darken));

    const { _setPosition } = medal;
    const place = (component: MedalGComponent) => this.trackMedal(component);
    const placed = function placedInSight(this: MedalGComponent) {
      // The game places the medal first, so that trackMedal records the game's position and not an
      // adjusted one.
      _setPosition.call(this);
      place(this);
    };
    // Replaced on the prototype, so it reaches medals that exist already and those still to come.
    this.undos.add(replaceMember(medal, '_setPosition', placed));
  }

  private coversScreen(parent: Node): boolean {
    const dialogs = [
      this.game.mod('GuideGroupComponent'),
      this.game.mod('MessageView'),
      this.game.mod('WarningComponent'),
    ];
    // A dialog type whose module isn't loaded yet is passed over.
    return parent.name === 'Canvas' || dialogs.some((type) => type && parent.getComponent<object>(type));
  }

  private layoutGuide(): void {
    const type = this.game.mod('GuideGroupComponent');
    const guide = type && this.game.find('Canvas/HintGuide')?.getComponent(type);
    // Bound at each poll, with a function that finds the buttons as they are now.
    if (guide) this.bones.bind(guide, (name) => this.buttonOf(name));
    this.debug.guideOwners = guide ? 1 : 0;
    this.debug.guideSkeletons = this.bones.count;
  }

  // ── Medals ─────────────────────────────────────────────────────────────────────────────────────────────────────

  private trackMedal(component: MedalGComponent): void {
    const { node, winTxt, data } = component;
    // An entry from an earlier placing is dropped first, as the component may now show another
    // symbol or stand elsewhere.
    this.medals.delete(component);
    if (this.isStopped || data.symbolType !== GAUSS_FISH) return;
    this.medals.set(component, { medal: pointOf(node.position), score: pointOf(winTxt.node.position) });
    this.layoutMedal(component);
  }

  /** Medal and amount move together, as little as is needed. */
  private layoutMedal(component: MedalGComponent): void {
    const placed = this.medals.get(component)!;
    const { node, winTxt } = component;
    if (!node.isValid || !winTxt.node.isValid) return void this.medals.delete(component);
    const text = this.boxOf(winTxt.node);
    const picture = this.boxOf(node);
    if (!text || !picture || !node.parent) return;
    // Where the medal would stand without any move of ours, worked out from the recorded position.
    const art = node.parent.toWorld({ ...placed.medal });
    const shown = node.getWorldPosition();
    // The box is measured where the medal is now, then set back to its unmoved place: with the box
    // at 90, the medal shown at 120 and its own place at 100, x is 70.
    const [x, y] = [picture.x - shown.x + art.x, picture.y - shown.y + art.y];
    const score = winTxt.node.parent!.toWorld({ ...placed.score });
    const { left, right, bottom, top } = this.debug.bounds;
    // Room for the amount at its largest: a scale of 0.9 doubles the half size, 1.8 or more leaves
    // it as it is, and a scale of 0 is taken as 1.
    const reserve = (scale: number) => Math.max(1, LARGEST_SCORE / Math.abs(scale || 1));
    const half = {
      x: (text.width / 2) * reserve(winTxt.node.scale.x),
      y: (text.height / 2) * reserve(winTxt.node.scale.y),
    };
    const across = shift([x, x + picture.width], [score.x - half.x, score.x + half.x], [left, right]);
    const up = shift([y, y + picture.height], [score.y - half.y, score.y + half.y], [bottom, top]);
    // Both get the same shift, which keeps the distance that the game put between them.
    node.setWorldPosition(art.x + across, art.y + up);
    winTxt.node.setWorldPosition(score.x + across, score.y + up);
  }

  dispose(): void {
    if (this.isStopped) return;
    this.isStopped = true;
    // The hooks go first, so that the game's own functions are back before its nodes are.
    this.undos.run();
    this.bones.dispose();
    for (const [{ node, winTxt }, { medal, score }] of this.medals) {
      if (!node.isValid || !winTxt.node.isValid) continue;
      node.setPosition(medal.x, medal.y);
      winTxt.node.setPosition(score.x, score.y);
    }
    for (const [node, { at, widget, held }] of this.buttons) {
      if (!node.isValid) continue;
      node.setPosition(at.x, at.y);
      // Gets back the state it had, which may have been off.
      if (widget) widget.enabled = held;
    }
    for (const [node, { at }] of this.menus) if (node.isValid) node.setPosition(at.x, at.y);
    for (const [node, { at, width, height }] of this.masks) {
      if (!node.isValid) continue;
      // The size has to be put back as well as the position, since layoutMask changed both.
      node.getComponent(this.game.engine!.UITransform)!.setContentSize(width, height);
      node.setPosition(at.x, at.y);
    }
    this.probe?.remove();
  }
}

/**
 * Copies the two numbers, so that a record doesn't change along with the object it was read from.
 */
const pointOf = ({ x, y }: Point): Point => ({ x, y });

type Span = readonly [least: number, most: number];

/** The smallest move that brings both into sight; where they can't both be, the amount counts, and its middle last of all. */
function shift([low, high]: Span, [start, end]: Span, [least, most]: Span): number {
  // The number between the two bounds that is nearest to 0, so nothing moves if it needn't.
  const nearest = (lower: number, upper: number) => Math.min(Math.max(0, lower), upper);
  // The moves that bring both within. For a picture from -20 to 80 and an amount from 10 to 60, in
  // sight from 0 to 200, they run from 20 to 120, and 20 is taken.
  const both: Span = [least - Math.min(low, start), most - Math.max(high, end)];
  if (both[0] <= both[1]) return nearest(...both);
  // Reached when no move fits both. A picture from -50 to 250 is too wide for 0 to 200; an amount
  // from 80 to 130 allows -80 to 70, so nothing moves.
  const text: Span = [least - start, most - end];
  // An amount that is too wide itself is centred: from -20 to 230 the bounds are 20 and -30, so it
  // moves by -5 and sticks out by 25 on both sides.
  return text[0] <= text[1] ? nearest(...text) : (text[0] + text[1]) / 2;
}

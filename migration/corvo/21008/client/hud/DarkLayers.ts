/*
 * Stretches dark layers to the size of the visible plane and remembers how each was before. Nodes
 * come in through the widen methods, or through hooks that catch new shades as the game adds them.
 * layout() fits the remembered layers again, using the same lay() step as the first stretch.
 * dispose() takes the hooks away and then puts back the sizes and places of the nodes that are
 * still valid.
 */
import { Undos } from '../../../../../v2/client/vosk-page/Undos';
import { CORVO_PLANE } from '../../../../../v2/src/mirror-corvo/geometry';
import type { Point } from '../../../../../v2/src/records/geometry';
import { around, type Instead, type Methods } from '../around';
import type { EngineNode } from '../engine';
import { DIALOGS, type GuideGroup, type ScreenTool } from '../modules';
import { boxOf, moveTo, pointOf, putAt, resize } from '../nodes';
import type { HostedGame } from '../page';
import type { VisiblePlane } from '../plane';
import type { Faults } from '../steps';

const CENTER = { x: CORVO_PLANE.width / 2, y: CORVO_PLANE.height / 2 };
const SHADE = 'BlackBackgroundImg';
const NEAR = 0.02;

interface Layer {
  /** As the game had it. */
  readonly at: Point;
  readonly width: number;
  readonly height: number;
  isCentred: boolean;
}

/** Lets all that darkens the game's plane cover the whole window, from the moment that the game shows it. */
export class DarkLayers {
  private readonly layers = new Map<EngineNode, Layer>();
  private readonly undos = new Undos();
  private isHooked = false;
  private isGuideHooked = false;

  constructor(
    private readonly game: HostedGame,
    private readonly plane: () => VisiblePlane,
    private readonly faults: Faults,
  ) {}

  get size(): number {
    return this.layers.size;
  }

  /** Stretches a node that stays where it is. */
  widen(node: EngineNode, isCentred = false): void {
    const { engine } = this.game;
    const box = engine && boxOf(node, engine);
    if (!box) return;
    const { width, height } = box;
    // The entry from the first call is kept. Reading the box again would record the stretched size
    // as the game's own, and dispose() would restore the wrong one.
    const layer = this.layers.get(node) ?? { at: pointOf(node.position), width, height, isCentred };
    // Once a layer is centred it stays so, even if a later call leaves the flag out.
    layer.isCentred ||= isCentred;
    this.layers.set(node, layer);
    this.lay(node, layer);
  }

  /** Only what covers the game's own plane. */
  widenWhole(node: EngineNode): void {
    const { engine } = this.game;
    const { width = 0, height = 0 } = (engine && boxOf(node, engine)) ?? {};
    // Both differences count together: 0.01 off in width and in height gives about 0.014 and
    // passes, while 0.02 off in one alone does not. A node without a box counts as 0 by 0 and
    // fails.
    const isWhole = Math.hypot(width - CORVO_PLANE.width, height - CORVO_PLANE.height) < NEAR;
    // A layer that is already stretched may no longer have the plane's size, so being known is
    // enough.
    if (isWhole || this.layers.has(node)) this.widen(node, true);
  }

  /** The shades that lie in a node. */
  widenShades({ children }: EngineNode): void {
    for (const child of children) if (child.name === SHADE) this.widen(child);
  }

  private lay(node: EngineNode, { isCentred }: Layer): void {
    const { width, height } = this.plane();
    // The box can be taken for granted, as widen() only remembers nodes that have one.
    resize(boxOf(node, this.game.engine!)!, width, height);
    if (isCentred) putAt(node, CENTER);
  }

  layout(): void {
    // ScreenTool may not be there at first, so each layout tries again until the hook has been
    // set.
    this.hook();
    for (const [node, layer] of this.layers) {
      // Deleting the current entry during the loop is allowed for a Map and skips none of the
      // others.
      if (node.isValid) this.lay(node, layer);
      else this.layers.delete(node);
    }
  }

  private hook(): void {
    const screen = this.isHooked ? undefined : this.game.mod('ScreenTool');
    if (!screen) return;
    this.isHooked = true;
    this.hookInto(screen, 'addBlackBackground', (_, original, parent) => {
      const node = original();
      if (parent.name === 'Canvas') this.widen(node, true);
      else if (this.isDialog(parent)) {
        this.widen(node, true);
        const { PointerShield } = this.game.engine ?? {};
        // A dialog's own node is stretched only if it carries the shield, and it isn't centred by
        // this call.
        if (PointerShield && parent.getComponent(PointerShield)) this.widen(parent);
      }
      return node;
    });
  }

  private hookInto<Target extends object, Name extends Methods<Target>>(
    target: Target,
    name: Name,
    instead: Instead<Target, Name>,
  ): void {
    const restore = around(target, name, instead, this.faults);
    if (restore) this.undos.add(restore);
  }

  private isDialog(node: EngineNode): boolean {
    return DIALOGS.some((name) => {
      const type = this.game.mod(name);
      return type && node.getComponent<object>(type);
    });
  }

  /** A guide may lay its shades anywhere while it loads. `loaded` is told of it at once. */
  hookGuide(loaded: (guide: GuideGroup) => void): void {
    const guide = this.isGuideHooked ? undefined : this.game.mod('GuideGroupComponent')?.prototype;
    if (!guide) return;
    this.isGuideHooked = true;
    // The wrapper goes on the prototype, so it also serves guides that are created later.
    this.hookInto(guide, 'onLoad', (self, original) => {
      const screen = this.game.mod('ScreenTool');
      const widen: Instead<ScreenTool, 'addBlackBackground'> = (_, add) => {
        const node = add();
        this.widen(node);
        return node;
      };
      // This inner hook lasts only while onLoad runs, so that shades are widened under whatever
      // parent the guide gives them.
      const restore = screen && around(screen, 'addBlackBackground', widen, this.faults);
      try {
        original();
      } finally {
        // Both steps run even if onLoad throws; otherwise the inner hook would stay and widen
        // shades that have nothing to do with the guide.
        restore?.();
        loaded(self);
      }
    });
  }

  dispose(): void {
    // The hooks go first, so that the game's later shades are no longer caught and stretched.
    this.undos.run();
    for (const [node, { at, width, height }] of this.layers) {
      if (!node.isValid) continue;
      resize(boxOf(node, this.game.engine!)!, width, height);
      moveTo(node, at);
    }
    this.layers.clear();
  }
}

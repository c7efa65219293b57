/*
 * Puts together the buttons that change how a shot is charged, the counter of free bullets at a
 * seat, and their flight to a cannon, all from art prepared once. A press only reports its index
 * through `toggle`; a button changes its look when `update` brings the new state. `draw` then
 * turns the mark of the active buttons by the time passed in. Counters start hidden and appear
 * with their first count.
 */
import { anchorViewport } from '../../../../../client/src/ui/ViewportLayout';
import { SceneNode, type Point } from '../../../../../engine/index';
import { FREE_BULLETS, MODE_CONTROLS, WAGER_DIGITS } from '../../../../src/mirror-marl/art/modes';
import { CANNON_PREFAB } from '../../../../src/mirror-marl/art/seats';
import { isInteger } from '../../../../src/primitives';
import type { ServerMs } from '../../../../src/records/authority';
import { around } from '../../../kit/controls/pictures';
import { takePresses } from '../../../kit/controls/presses';
import type { PaintNumber } from '../../art/label-atlas';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { MakeSprite } from '../../art/sprites';
import { BUTTONS } from '../../texts';
import { plainAmount } from '../amounts';
import { fitted, nodeAt } from '../nodes';
import { freeGrant, type FreeGrantView } from './free-grant';

/** Buttons by index: 0 and 1 enchant, 2 charges. */
export interface Marl5009ModeHud {
  mount(hud: SceneNode, toggle: (index: number) => void): Marl5009ModeControls;
  /** The free bullets left at one seat. */
  count(): Promise<{ readonly node: SceneNode; update(count: number): void }>;
  /** Free bullets fly to a player's cannon. */
  grant(layer: SceneNode, amount: number, point: () => Point | undefined, own: boolean): FreeGrantView;
}

export interface ModeControlState {
  /**
   * `visible` hides the whole button. `enabled` and `active` only change its look: a press is
   * reported whatever they are, so the receiver of `toggle` has to decide whether it counts.
   */
  readonly visible: boolean;
  readonly enabled: boolean;
  readonly active: boolean;
  /** Units of one shot. */
  readonly wager?: bigint;
}

const CODE = 'MARL_NATIVE_MODE_HUD';
const CAPTIONS = [BUTTONS.enchant, BUTTONS.superEnchant, BUTTONS.charge];
const TURN_MS = 2000;
const RESTING = 0.55;

/** How a shot of game 5009 is charged: buttons for it, and free bullets. */
export async function prepareMarl5009ModeHud(art: MarlVexaArt): Promise<Marl5009ModeHud> {
  const [roots, words, wagerDigits, countDigits, amountDigits, actor, badge] = await Promise.all([
    Promise.all(MODE_CONTROLS.map(({ node }) => art.battleNode(node, true))),
    Promise.all(MODE_CONTROLS.map(({ word }) => art.prepareSprite(word))),
    art.prepareLabelAtlas(WAGER_DIGITS),
    art.prepareLabelAtlas(FREE_BULLETS.counterDigits),
    art.prepareLabelAtlas(FREE_BULLETS.amountDigits),
    art.prepareSpine(FREE_BULLETS.skeleton),
    art.prepareSprite(FREE_BULLETS.badge),
  ]);
  return {
    // The button nodes were loaded during preparation and are handed over as they are, and
    // `dispose` destroys them. One prepared result therefore serves one mount, whereas `count`
    // loads a new node at each call.
    mount: (hud, toggle) => new Marl5009ModeControls(hud, roots, words, wagerDigits, toggle),
    async count() {
      const node = await art.prefabNode(CANNON_PREFAB, FREE_BULLETS.counter, true);
      const amount = nodeAt(node, ['Amount'], CODE);
      node.visible = false;
      let shown = 0;
      return {
        node,
        update(count) {
          // Anything but an integer from 1 up hides the counter and keeps its digits, so the same
          // count can come back without being painted again. The initial 0 of `shown` equals no
          // count that gets this far.
          node.visible = isInteger(count, 1);
          if (!node.visible || count === shown) return;
          shown = count;
          countDigits(amount, String(count), 30, 92);
        },
      };
    },
    grant: (layer, amount, point, own) => freeGrant({ actor, badge, digits: amountDigits }, layer, amount, point, own),
  };
}

interface Control {
  readonly root: SceneNode;
  readonly title: SceneNode;
  readonly rate: SceneNode;
  readonly mark: SceneNode;
  /**
   * The text last painted, kept while the button is inactive.
   */
  wager?: string;
  /**
   * When the mark began to turn; undefined until the first draw after the button became active.
   */
  turnsSince?: ServerMs;
}

export class Marl5009ModeControls {
  private readonly controls: readonly Control[];
  /** Holds the button that charges. */
  private readonly corner = new SceneNode('charging-corner');
  private readonly stopAnchor: () => void;

  constructor(
    hud: SceneNode,
    roots: readonly SceneNode[],
    words: readonly MakeSprite[],
    private readonly digits: PaintNumber,
    toggle: (index: number) => void,
  ) {
    this.controls = roots.map((root, i) => {
      const title = nodeAt(root, ['Title'], CODE);
      const rate = nodeAt(root, ['Rate'], CODE);
      const mark = nodeAt(root, ['Toggle', 'checkmark'], CODE);
      title.add(fitted(words[i]!(), title));
      takePresses(root, around([root.width, root.height]), CAPTIONS[i]!, { click: () => toggle(i) });
      // The scene counts from its lower left corner.
      (i === 2 ? hud.add(this.corner) : hud).add(root).y += 720;
      root.visible = false;
      return { root, title, rate, mark };
    });
    // Index 2 must exist, as this anchor and the corner are both meant for it.
    this.stopAnchor = anchorViewport(roots[2]!, 'right', 'bottom');
  }

  update(index: number, { visible, enabled, active, wager }: ModeControlState): void {
    const control = this.controls[index]!;
    const { root, title, rate, mark } = control;
    root.visible = visible;
    // An active button has full strength even when it isn't enabled.
    root.alpha = enabled || active ? 1 : RESTING;
    title.visible = !active;
    rate.visible = mark.visible = active;
    // Forgetting the start lets the mark begin at 0 degrees the next time.
    if (!active) control.turnsSince = undefined;
    // Inactive, or without a wager, it falls back on the painted text, so the check below returns
    // and the digits stay.
    const text = active && wager !== undefined ? plainAmount(String(wager)) : control.wager;
    if (text === undefined || text === control.wager) return;
    control.wager = text;
    this.digits(rate, text, 31, 150);
  }

  /** The button that charges stands over a cannon, and goes up with it. */
  raise(by: number): void {
    this.corner.y = -by;
  }

  draw(at: ServerMs): void {
    for (const control of this.controls) {
      if (!control.root.visible || !control.mark.visible) continue;
      control.turnsSince ??= at;
      // 500 ms after the start gives 90 degrees, and so does 2500 ms, one full turn later.
      control.mark.rotation = (((at - control.turnsSince) % TURN_MS) * 360) / TURN_MS;
    }
  }

  dispose(): void {
    // The anchor is released first, while the button it holds still exists.
    this.stopAnchor();
    for (const { root } of this.controls) root.destroy();
    this.corner.destroy();
  }
}

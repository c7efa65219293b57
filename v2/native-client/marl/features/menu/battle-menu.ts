import { frames, SceneNode, type Rect } from '../../../../../engine/index';
import { onViewport } from '../../../../../client/src/ui/ViewportLayout';
import { MENU_BUTTONS, MENU_TOGGLE, SIDE_MENUS } from '../../../../src/mirror-marl/art/seats';
import { requireValue } from '../../../../src/primitives';
import { takePresses } from '../../../kit/controls/presses';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import { MENU } from '../../texts';

export interface BattleMenuActions {
  /** The menu opens: the room stops firing. */
  beforeOpen(): void;
  exit(): void;
  rules(): void;
  settings(): void;
  report(): void;
  /** Above what the open menu ends, so that the player can still read his purse. Its right edge is given. */
  floor(right: number): number;
}

export interface BattleMenu {
  /** How far the toggle of the closed menu reaches into the safe area. */
  readonly reach: number;
  detach(): void;
}

export interface BattleMenuArt {
  mount(hud: SceneNode, actions: BattleMenuActions): BattleMenu;
}

/** The buttons in their order in the scene: what a log, a player and the room call them. */
const ENTRIES = [
  { name: 'exit', caption: MENU.exit, act: 'exit' },
  { name: 'help', caption: MENU.rules, act: 'rules' },
  { name: 'settings', caption: MENU.settings, act: 'settings' },
  { name: 'report', caption: MENU.report, act: 'report' },
] as const satisfies readonly { name: string; caption: string; act: Exclude<keyof BattleMenuActions, 'floor'> }[];

const LEAST_EDGE = 8;
const SLIDE_MS = 200;

/** The panel at the left edge with the ways out of the room, to its rules and to its sound. */
export async function prepareMarlBattleMenu(art: MarlVexaArt, scale: number): Promise<BattleMenuArt> {
  const { path, holder: holderName } = SIDE_MENUS[art.sourceId];
  const menu = await art.battleSubtree(path);
  const holder = holderName ? menu.child(holderName) : menu;
  const toggle = menu.child(MENU_TOGGLE);
  const buttons = MENU_BUTTONS.flatMap((name) => holder?.child(name) ?? []);
  const isWhole = toggle && buttons.length === ENTRIES.length && [toggle, ...buttons].every(({ width }) => width > 0);
  if (!isWhole) menu.destroy();
  requireValue(isWhole, `MARL_NATIVE_SIDE_MENU: ${art.sourceId}`);
  return { mount: (hud, actions) => mountMenu(art, hud, { menu, toggle, buttons, scale }, actions) };
}

interface MenuNodes {
  readonly menu: SceneNode;
  readonly toggle: SceneNode;
  readonly buttons: readonly SceneNode[];
  readonly scale: number;
}

function mountMenu(art: MarlVexaArt, hud: SceneNode, nodes: MenuNodes, actions: BattleMenuActions): BattleMenu {
  const { menu, toggle, buttons, scale } = nodes;
  // The scene counts from its middle.
  const closedX = Math.max(640 + menu.x * scale, 56 - (toggle.x + toggle.width / 2) * scale);
  const y = 360 + menu.y * scale;
  const board = menu.child('bgMenu') ?? { x: 0, width: menu.width };
  const openX = Math.max(LEAST_EDGE, (board.width / 2 - board.x) * scale + LEAST_EDGE);
  const reach = (board.x + board.width / 2) * scale;
  const { scaleX } = toggle;
  // The toggle is seen all the time, the menu only while it is open: the screen may go on beyond the safe area's edge.
  const panel = hud.add(new SceneNode('side-menu')).scale(scale);
  panel.input = 'through';
  panel.add(menu.at(0, 0).scale(1));
  panel.add(toggle);
  let isOpen = false;
  let edge = 0;

  const place = (slides: boolean) => {
    const x = edge + (isOpen ? openX : closedX);
    frames.still(panel);
    const to = { x, y: isOpen ? Math.min(y, actions.floor(x + reach) - (menu.height / 2) * scale) : y };
    const done = () => void (menu.visible = isOpen);
    if (slides) {
      menu.visible = true;
      frames.tween(panel, panel, to, SLIDE_MS, { ease: (way) => 1 - (1 - way) ** 2, done });
    } else {
      panel.at(to.x, to.y);
      done();
    }
    toggle.scaleX = isOpen ? -scaleX : scaleX;
    opener.visible = !isOpen;
    closer.visible = isOpen;
    for (const button of buttons) button.input = isOpen ? 'through' : 'off';
  };

  menu.input = 'through';
  void paintIcons(art, buttons);

  const turn = (opens: boolean) => ({
    click() {
      isOpen = opens;
      const spots = [toggle, ...buttons].map((node, i) => {
        const { x: across, y: down } = node.toStage({ x: 0, y: 0 });
        return `${['toggle', 'exit', 'help', 'set', 'report'][i]}(${Math.round(across)},${Math.round(down)})`;
      });
      console.log(`[marl-menu] ${art.sourceId} ${isOpen ? 'open' : 'close'} ${spots.join(' ')}`);
      if (isOpen) actions.beforeOpen();
      place(true);
    },
  });
  // Two, so that the second press of a double tap doesn't undo the first one before the toggle has moved on.
  const area = artHitArea(toggle);
  const opener = takePresses(toggle, area, MENU.toggle, turn(true));
  const closer = takePresses(toggle, area, MENU.close, turn(false));
  for (const [i, { name, caption, act }] of ENTRIES.entries()) {
    const button = buttons[i]!;
    takePresses(button, artHitArea(button), caption, {
      click() {
        if (!isOpen) return;
        console.log(`[marl-menu] ${art.sourceId} ${name}`);
        isOpen = false;
        place(true);
        actions[act]();
      },
    });
  }
  const unbind = onViewport(panel, ({ safe }) => {
    edge = safe.x;
    place(false);
  });
  return {
    reach: closedX + (toggle.x + toggle.width / 2) * scale,
    detach() {
      unbind();
      panel.destroy();
    },
  };
}

/** Some games' scripts choose the pictures of the buttons. */
async function paintIcons(art: MarlVexaArt, buttons: readonly SceneNode[]): Promise<void> {
  const names = SIDE_MENUS[art.sourceId].icons ?? [];
  await Promise.all(
    names.map(async (name, i) => {
      const icon = buttons[i]!.children[0];
      try {
        if (icon) await art.paintNamedFrame(icon, [name]);
      } catch (error) {
        console.warn('[tidewyn] marl menu icon unavailable', art.sourceId, name, error);
      }
    }),
  );
}

/** Where a click hits a node of the game's art: its box and all that is drawn on it, and a little more for a finger. */
export function artHitArea(node: SceneNode, margin = 8): Rect {
  const drawn = node.bounds();
  const [halfWidth, halfHeight] = [node.width / 2, node.height / 2];
  const left = Math.min(-halfWidth, drawn.x) - margin;
  const top = Math.min(-halfHeight, drawn.y) - margin;
  return {
    x: left,
    y: top,
    width: Math.max(halfWidth, drawn.x + drawn.width) + margin - left,
    height: Math.max(halfHeight, drawn.y + drawn.height) + margin - top,
  };
}

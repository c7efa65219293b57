/*
 * Builds and runs a panel in which a player picks fish, starts or stops the automatic hunt and
 * looks at the catch. The art is read once; after that each create makes a hidden panel, open
 * fills it from a request, and close drops that request. The stored request is the central state:
 * cells and action buttons respond only while there is one and no step is running. A step that had
 * to wait compares its request with the stored one, so a late answer can't touch a newer opening.
 * Changes of choice pass through choose, which rebuilds the cells.
 */
import { frames, SceneNode, type Rect } from '../../../../../engine/index';
import {
  AUTO_FISH_ART,
  AUTO_FISH_BUTTONS,
  mostAlike,
  RESULTS_TITLE,
  SELECT_TITLE,
} from '../../../../src/mirror-marl/art/auto-fish';
import { fail, isInteger } from '../../../../src/primitives';
import { around } from '../../../kit/controls/pictures';
import { shield, takePresses } from '../../../kit/controls/presses';
import { StatusLine } from '../../../room/StatusLine';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import { AUTO_FISHING } from '../../texts';
import { ramp, share } from '../motion';
import type { CellLayout } from './cells';
import { choosable, type AutoFishRequest, type AutoFishResult, type AutoFishStyle, type CatalogRow } from './choice';
import { choiceCell, resultCell } from './fish-cells';
import { readPanelArt, type PanelArt } from './panel-art';
import { placeWord } from './place-word';
import { ScrollPane } from './ScrollPane';

export interface MarlAutoFishArt {
  /** Makes the panel on the controls' layer, hidden. */
  create(hud: SceneNode): Promise<MarlAutoFishPanel>;
}

const STAGE = { x: 0, y: 0, width: 1280, height: 720 };
const HINT_Y = 330;
const HINT_MS = 4000;
const ARROW_STEP = 800;
const GROWS_MS = 250;
const SETTLES_MS = 100 / 3;

export async function prepareMarlAutoFishPanel(art: MarlVexaArt, style: AutoFishStyle): Promise<MarlAutoFishArt> {
  const ready = await readPanelArt(art, style);
  return {
    async create(hud) {
      const root = await ready.root();
      try {
        // The controls' layer may have been destroyed while the root was loading. That case and a
        // failing constructor both end in the catch, which destroys the root so that it isn't left
        // without an owner.
        return hud.destroyed ? fail('MARL_NATIVE_AUTO_FISH_ROOM_CLOSED') : new MarlAutoFishPanel(hud, ready, root);
      } catch (error) {
        root.destroy();
        throw error;
      }
    },
  };
}

/**
 * Stops at once when the prefab lacks a node, naming both parent and child, instead of failing
 * later at some use of it.
 */
const part = (node: SceneNode, name: string): SceneNode =>
  node.child(name) ?? fail(`MARL_NATIVE_AUTO_FISH_NODE: ${node.name}/${name}`);

/** Where a button shows its word. */
function wordNodeOf(button: SceneNode, name: string): SceneNode {
  const own = mostAlike(
    name,
    button.children.map((child) => child.name),
  );
  // Falls back to the first child, and then to the button itself, if no child bears the matched
  // name.
  return button.children.find((child) => child.name === own) ?? button.children[0] ?? button;
}

/** Where players choose which fish the cannon is to hunt by itself, and see what it has caught. */
export class MarlAutoFishPanel {
  private readonly layer = new SceneNode('auto-fish');
  /** Over the fish: the player needs the buttons next. */
  private readonly hint = new StatusLine(this.layer, HINT_Y);
  private readonly board: SceneNode;
  /**
   * The nodes that belong to each mode; show makes one group visible and hides the other.
   */
  private readonly groups: Readonly<Record<AutoFishRequest['mode'], readonly SceneNode[]>>;
  private readonly chosenPane: ScrollPane;
  private readonly resultPane: ScrollPane;
  /** The fish that aren't chosen, where a game keeps them apart. */
  private readonly strip: ScrollPane | undefined;

  /**
   * Undefined while the panel is closed; isOpen relies on this.
   */
  private request: AutoFishRequest | undefined;
  private catalog: readonly CatalogRow[] = [];
  /** In the order in which they were chosen. */
  private chosen: readonly number[] = [];
  private results: readonly AutoFishResult[] = [];
  private mode: AutoFishRequest['mode'] = 'select';
  private isBusy = false;

  constructor(
    hud: SceneNode,
    private readonly art: PanelArt,
    private readonly root: SceneNode,
  ) {
    const { game, style } = art;
    const { candidates } = style;
    const board = (this.board = part(root, 'bg'));
    // The prefab has two forms. Where the style has candidates, the list holds two views, the
    // chosen fish in one and the rest in a strip; otherwise a single view shows the whole catalog
    // with the chosen fish marked.
    const choice = part(board, candidates ? 'fishList' : 'fishView');
    const upper = candidates ? part(choice, 'fishView') : choice;
    const hunted = part(board, 'huntedView');
    const buttons = part(board, 'buttonPanel');
    const [select, reset] = [part(buttons, 'selectButton'), part(buttons, 'resetButton')];
    this.groups = { select: [choice, select], results: [hunted, reset] };

    placeWord(part(candidates ? part(board, 'tishi_di') : board, 'title'), art.word(AUTO_FISH_ART[game].title));
    placeWord(part(upper, 'tips'), art.word(SELECT_TITLE), true);
    placeWord(part(hunted, 'tips'), art.word(RESULTS_TITLE), true);
    this.chosenPane = new ScrollPane(part(upper, 'view'), style.selection, false, AUTO_FISH_ART[game].hangs);
    this.resultPane = new ScrollPane(part(hunted, 'view'), style.results);
    if (candidates) {
      const lower = part(choice, 'fishView2');
      this.strip = new ScrollPane(part(lower, 'view'), candidates, true);
      this.bindArrows(lower, this.strip);
    }
    this.bindButtons({ selectButton: select, resetButton: reset });
    const close = part(board, 'closeBtn');
    takePresses(close, around([close.width, close.height]), AUTO_FISHING.close, { click: () => this.close() });

    this.layer.visible = false;
    this.layer.add(root);
    shield(this.layer, STAGE);
    hud.add(this.layer);
    // The whole stage serves as the area until layout is called with another one.
    this.layout(STAGE);
  }

  private bindButtons(groups: Readonly<Record<'selectButton' | 'resetButton', SceneNode>>): void {
    const { game, style, word } = this.art;
    const all = () => this.catalog.map(({ fishId }) => fishId);
    // Keyed by the node names in AUTO_FISH_BUTTONS, so a button added there needs an entry here.
    // The request! holds because click runs an action only while a request is open.
    const actions: Readonly<Record<string, readonly [caption: string, act: () => void]>> = {
      lastSelectBtn: [AUTO_FISHING.chooseLast, () => this.choose(this.listed(this.request!.last), true)],
      allSelect: [AUTO_FISHING.chooseAll, () => this.choose(all(), true)],
      reSelect: [AUTO_FISHING.chooseNone, () => this.choose([], true)],
      startFish: [AUTO_FISHING.start, () => void this.start()],
      changeConfigBtn: [AUTO_FISHING.chooseAgain, () => this.show('select')],
      cancelAutoBtn: [AUTO_FISHING.stop, () => void this.act(async (request) => request.onStop())],
    };
    for (const { node, group, wordNode, words } of AUTO_FISH_BUTTONS) {
      const button = part(groups[group], node);
      const name = words[game];
      const up = placeWord(style.candidates ? wordNodeOf(button, wordNode) : button, word(name));
      // Without candidates, a second picture with the suffix _press lies over the button and takes
      // turns with the first. With candidates there is none, and hold does nothing.
      const held = style.candidates ? undefined : word(`${name}_press`);
      const down = held && button.add(placeWord(new SceneNode().size(button.width, button.height), held));
      const hold = (isHeld: boolean) => {
        if (!down) return;
        down.visible = isHeld;
        up.visible = !isHeld;
      };
      // Sets the starting state; until then both pictures would be visible.
      hold(false);
      const [caption, act] = actions[node]!;
      const click = () => {
        if (this.request && !this.isBusy) act();
      };
      takePresses(button, around([button.width, button.height]), caption, { click, hold });
    }
  }

  /** They lie at the strip's ends, together in a node beside it. Without them a finger moves it. */
  private bindArrows(lower: SceneNode, strip: ScrollPane): void {
    // The group is found by its shape, as the first sibling of the view with more than one child,
    // so another such node placed before it would be taken for the arrows.
    const group = lower.children.find(({ name, children }) => name !== 'view' && children.length > 1);
    if (!group) return;
    const across = group.children.slice().sort((one, other) => one.x - other.x);
    // The half unit keeps an arrow from showing when the strip is at its end but for a rounding
    // remainder.
    const arrows = [
      { node: across[0]!, step: -ARROW_STEP, isNeeded: () => strip.offset > 0.5 },
      { node: across.at(-1)!, step: ARROW_STEP, isNeeded: () => strip.offset < strip.end - 0.5 },
    ];
    for (const { node, step } of arrows) {
      const click = () => strip.scrollTo(strip.offset + step);
      takePresses(node, around([node.width, node.height]), step < 0 ? AUTO_FISHING.left : AUTO_FISHING.right, {
        click,
      });
    }
    // scrollTo calls this, and fill ends with scrollTo, so the arrows also follow a change in the
    // number of cells.
    strip.onMove = () => {
      for (const { node, isNeeded } of arrows) node.visible = isNeeded();
    };
  }

  open(request: AutoFishRequest): void {
    this.request = request;
    this.isBusy = false;
    this.catalog = choosable(this.art.style, request.catalog);
    // Needs the new catalog, which must therefore be set first, because listed drops fish that
    // aren't in it.
    this.chosen = this.listed(request.initial);
    this.results = request.results;
    this.show(request.mode);
    this.layer.visible = true;
    this.grow();
  }

  private grow(): void {
    const start = performance.now();
    const tick = () => {
      const age = performance.now() - start;
      // Overshoots on purpose: from half size to 1.15 in the first 250 ms, then back to 1. Only
      // the board is scaled here, as the root's scale belongs to layout.
      this.board.scale(age < GROWS_MS ? ramp(0.5, 1.15, age, GROWS_MS) : ramp(1.15, 1, age - GROWS_MS, SETTLES_MS));
      this.board.alpha = share(age, GROWS_MS);
      if (age >= GROWS_MS + SETTLES_MS) frames.clear(this);
    };
    // Ends a growth still running from an earlier opening. The direct call to tick then sets the
    // small size at once, before the first frame callback.
    frames.clear(this);
    tick();
    frames.each(this, tick);
  }

  private listed(fishIds: readonly number[]): number[] {
    const known = this.catalog.map(({ fishId }) => fishId);
    // With a strip the given order counts and repeats are dropped; without one the catalog's order
    // does. For catalog 1, 2, 3 and ids 3, 9, 3, 1 the results are 3, 1 and 1, 3.
    return this.strip
      ? [...new Set(fishIds)].filter((id) => known.includes(id))
      : known.filter((id) => fishIds.includes(id));
  }

  private show(mode: AutoFishRequest['mode']): void {
    this.mode = mode;
    for (const [name, nodes] of Object.entries(this.groups)) for (const node of nodes) node.visible = name === mode;
    if (mode === 'select') this.choose(this.chosen, true);
    else this.drawResults(true);
  }

  /**
   * Each id must be in the catalog, since the lookup below doesn't check; callers pass ids from
   * listed, the catalog or its cells. When begins is true, the lists return to their start.
   */
  private choose(fishIds: readonly number[], begins: boolean): void {
    this.chosen = fishIds;
    this.hint.tell('');
    const { art, catalog, chosenPane, strip } = this;
    const { selection, candidates } = art.style;
    const cells = (pane: ScrollPane, layout: CellLayout, rows: readonly CatalogRow[]) =>
      pane.fill(
        rows.map((row) => {
          const cell = choiceCell(art, layout, row, fishIds.includes(row.fishId));
          cell.input = 'box';
          cell.hitArea = around([cell.width, cell.height]);
          cell.on('click', (event) => {
            event.stop();
            // A finger that has moved the list may still end on a cell, and that must not count as
            // a choice.
            if (this.request && !this.isBusy && !pane.wasDragged) this.toggle(row.fishId);
          });
          return cell;
        }),
        begins,
      );
    if (!strip || !candidates) return cells(chosenPane, selection, catalog);
    const rowOf = new Map(catalog.map((row) => [row.fishId, row]));
    cells(
      chosenPane,
      selection,
      fishIds.map((id) => rowOf.get(id)!),
    );
    cells(
      strip,
      candidates,
      catalog.filter(({ fishId }) => !fishIds.includes(fishId)),
    );
  }

  private toggle(fishId: number): void {
    const { chosen } = this;
    const isChosen = chosen.includes(fishId);
    // A new fish goes to the end, which keeps the order of choosing. The false leaves the lists
    // where the player had scrolled them.
    this.choose(isChosen ? chosen.filter((id) => id !== fishId) : [...chosen, fishId], false);
  }

  /** What has been caught since the start, while the panel is open. */
  updateResults(results: readonly AutoFishResult[]): void {
    this.results = results;
    // Redrawn without going back to the top, so that new catches don't move the list under the
    // player's finger.
    if (this.request && this.mode === 'results') this.drawResults(false);
  }

  private drawResults(begins: boolean): void {
    const { art, catalog, results } = this;
    // Leaves out fish that the current catalog doesn't offer and counts that aren't whole numbers
    // from 1 up.
    const caught = results.filter(
      ({ fishId, count }) => isInteger(count, 1) && catalog.some((row) => row.fishId === fishId),
    );
    this.resultPane.fill(
      caught.map((result) => resultCell(art, art.style.results, result)),
      begins,
    );
  }

  private async start(): Promise<void> {
    const { art, catalog, chosen } = this;
    // Some styles send the fish in catalog order, others in the order of choosing: with catalog 1,
    // 2, 3 and choice 3, 1, that is 1, 3 or 3, 1.
    const fishIds = art.style.huntsInOrder
      ? catalog.map((row) => row.fishId).filter((id) => chosen.includes(id))
      : chosen;
    if (fishIds.length > 0) return this.act((open) => open.onStart(fishIds));
    this.hint.tell(AUTO_FISHING.nothingChosen);
    // Drops the timer of an earlier hint, which would otherwise wipe this one before its four
    // seconds are over.
    frames.clear(this.hint);
    frames.after(this.hint, HINT_MS, () => this.hint.tell(''));
  }

  /** The panel closes once the room has done it. */
  private async act(step: (request: AutoFishRequest) => Promise<void>): Promise<void> {
    // Kept in a local because the panel may be closed, or opened with another request, during the
    // await.
    const { request } = this;
    if (!request) return;
    this.isBusy = true;
    try {
      await step(request);
      if (this.request === request) this.close();
    } catch (error) {
      // After a failure the panel stays open, and once isBusy is cleared below the player can try
      // again. An error that arrives after the panel was closed or reopened is dropped.
      if (this.request === request) request.onError(error);
    }
    if (this.request === request) this.isBusy = false;
  }

  get isOpen(): boolean {
    return this.request !== undefined;
  }

  /**
   * Doesn't cancel a step already running; it only makes act ignore the outcome. Releasing the
   * panes ends a drag that was under way.
   */
  close(): void {
    this.request = undefined;
    this.isBusy = false;
    this.layer.visible = false;
    frames.clear(this);
    for (const pane of [this.chosenPane, this.resultPane, this.strip]) pane?.release();
  }

  layout(safe: Rect): void {
    const { width, height, scale } = this.art.style.board;
    this.root.at(safe.x + safe.width / 2, safe.y + safe.height / 2);
    // Shrinks the board to fit but never enlarges it beyond the style's scale: a board 1000 wide
    // in an area 800 wide gets at most 0.8.
    this.root.scale(Math.min(scale, safe.width / width, safe.height / height));
    this.layer.hitArea = safe;
  }

  destroy(): void {
    // Closing first stops the growth callback, which would otherwise go on scaling a destroyed
    // board.
    this.close();
    this.layer.destroy();
  }
}

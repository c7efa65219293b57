import { frames, SceneNode, type Rect } from '../../../../../engine/index';
import {
  AUTO_FISH_ART,
  AUTO_FISH_BUTTONS,
  RESULTS_TITLE,
  SELECT_TITLE,
  STRIP_ARROWS,
  type AutoFishGame,
} from '../../../../src/mirror-marl/art/auto-fish';
import { fail, isInteger } from '../../../../src/primitives';
import { around } from '../../../kit/controls/pictures';
import { shield, takePresses } from '../../../kit/controls/presses';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { AutoFishRequest, AutoFishResult, MarlAutoFishArt, MarlAutoFishPanel as Panel } from '../../room/joins';
import { ramp, share } from '../motion';
import { candidates, resultGrid, selection } from './cells';
import { choosable, type CatalogRow } from './choice';
import { choiceCell, resultCell } from './fish-cells';
import { readPanelArt, type PanelArt } from './panel-art';
import { placeWord } from './place-word';
import { ScrollPane } from './ScrollPane';

/** The room that a panel needs, and how large it is at most. */
const ROOM = {
  5001: { width: 1240, height: 820, scale: 0.9 },
  5004: { width: 1240, height: 720, scale: 1 },
  5009: { width: 1240, height: 870, scale: 1 },
} as const;
const STAGE = { x: 0, y: 0, width: 1280, height: 720 };
const ARROW_STEP = 800;
const GROWS_MS = 250;
const SETTLES_MS = 100 / 3;
const NOTHING_CHOSEN = '请先选择鱼类进行捕鱼设置！';

export async function prepareMarlAutoFishPanel(art: MarlVexaArt): Promise<MarlAutoFishArt | undefined> {
  if (!(art.sourceId in ROOM)) return undefined;
  const ready = await readPanelArt(art, art.sourceId as AutoFishGame);
  return {
    async create(hud) {
      const root = await ready.root();
      try {
        return hud.destroyed ? fail('MARL_NATIVE_AUTO_FISH_ROOM_CLOSED') : new MarlAutoFishPanel(hud, ready, root);
      } catch (error) {
        root.destroy();
        throw error;
      }
    },
  };
}

const part = (node: SceneNode, name: string): SceneNode =>
  node.child(name) ?? fail(`MARL_NATIVE_AUTO_FISH_NODE: ${node.name}/${name}`);

/** Where players choose which fish the cannon is to hunt by itself, and see what it has caught. */
export class MarlAutoFishPanel implements Panel {
  private readonly layer = new SceneNode('auto-fish');
  private readonly board: SceneNode;
  private readonly groups: Readonly<Record<AutoFishRequest['mode'], readonly SceneNode[]>>;
  private readonly chosenPane: ScrollPane;
  private readonly resultPane: ScrollPane;
  /** Games 5001 and 5009 keep the fish that aren't chosen apart. */
  private readonly strip: ScrollPane | undefined;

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
    const { game } = art;
    const board = (this.board = part(root, 'bg'));
    const choice = game === 5004 ? part(board, 'fishView') : part(board, 'fishList');
    const upper = game === 5004 ? choice : part(choice, 'fishView');
    const hunted = part(board, 'huntedView');
    const buttons = part(board, 'buttonPanel');
    const [select, reset] = [part(buttons, 'selectButton'), part(buttons, 'resetButton')];
    this.groups = { select: [choice, select], results: [hunted, reset] };

    placeWord(part(game === 5004 ? board : part(board, 'tishi_di'), 'title'), art.word(AUTO_FISH_ART[game].title));
    placeWord(part(upper, 'tips'), art.word(SELECT_TITLE), true);
    placeWord(part(hunted, 'tips'), art.word(RESULTS_TITLE), true);
    this.chosenPane = new ScrollPane(part(upper, 'view'), selection[game], false, game === 5001);
    this.resultPane = new ScrollPane(part(hunted, 'view'), resultGrid[game]);
    if (game !== 5004) {
      const lower = part(choice, 'fishView2');
      this.strip = new ScrollPane(part(lower, 'view'), candidates[game], true);
      this.bindArrows(part(lower, STRIP_ARROWS.group), this.strip);
    }
    this.bindButtons({ selectButton: select, resetButton: reset });
    const close = part(board, 'closeBtn');
    takePresses(close, around([close.width, close.height]), '关闭', { click: () => this.close() });

    this.layer.visible = false;
    this.layer.add(root);
    shield(this.layer, STAGE);
    hud.add(this.layer);
    this.layout(STAGE);
  }

  private bindButtons(groups: Readonly<Record<'selectButton' | 'resetButton', SceneNode>>): void {
    const { game, word } = this.art;
    const all = () => this.catalog.map(({ fishId }) => fishId);
    const actions: Readonly<Record<string, readonly [caption: string, act: () => void]>> = {
      lastSelectBtn: ['上次选择', () => this.choose(this.listed(this.request!.last), true)],
      allSelect: ['全部选择', () => this.choose(all(), true)],
      reSelect: ['清空选择', () => this.choose([], true)],
      startFish: ['开始捕鱼', () => void this.start()],
      changeConfigBtn: ['重新选择', () => this.show('select')],
      cancelAutoBtn: ['停止自动', () => void this.act(async (request) => request.onStop())],
    };
    for (const { node, group, wordNode, words } of AUTO_FISH_BUTTONS) {
      const button = part(groups[group], node);
      const name = words[game];
      const up = placeWord(game === 5004 ? button : part(button, wordNode), word(name));
      const down =
        game === 5004
          ? button.add(placeWord(new SceneNode().size(button.width, button.height), word(`${name}_press`)))
          : undefined;
      const hold = (isHeld: boolean) => {
        if (!down) return;
        down.visible = isHeld;
        up.visible = !isHeld;
      };
      hold(false);
      const [caption, act] = actions[node]!;
      const click = () => {
        if (this.request && !this.isBusy) act();
      };
      takePresses(button, around([button.width, button.height]), caption, { click, hold });
    }
  }

  private bindArrows(group: SceneNode, strip: ScrollPane): void {
    const arrows = [
      { node: part(group, STRIP_ARROWS.left), step: -ARROW_STEP, isNeeded: () => strip.offset > 0.5 },
      { node: part(group, STRIP_ARROWS.right), step: ARROW_STEP, isNeeded: () => strip.offset < strip.end - 0.5 },
    ];
    for (const { node, step } of arrows) {
      const click = () => strip.scrollTo(strip.offset + step);
      takePresses(node, around([node.width, node.height]), step < 0 ? '向左' : '向右', { click });
    }
    strip.onMove = () => {
      for (const { node, isNeeded } of arrows) node.visible = isNeeded();
    };
  }

  open(request: AutoFishRequest): void {
    this.request = request;
    this.isBusy = false;
    this.catalog = choosable(this.art.game, request.catalog);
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
      this.board.scale(age < GROWS_MS ? ramp(0.5, 1.15, age, GROWS_MS) : ramp(1.15, 1, age - GROWS_MS, SETTLES_MS));
      this.board.alpha = share(age, GROWS_MS);
      if (age >= GROWS_MS + SETTLES_MS) frames.clear(this);
    };
    frames.clear(this);
    tick();
    frames.each(this, tick);
  }

  private listed(fishIds: readonly number[]): number[] {
    const known = this.catalog.map(({ fishId }) => fishId);
    // One grid shows all fish of 5004 in their order.
    return this.art.game === 5004
      ? known.filter((id) => fishIds.includes(id))
      : [...new Set(fishIds)].filter((id) => known.includes(id));
  }

  private show(mode: AutoFishRequest['mode']): void {
    this.mode = mode;
    for (const [name, nodes] of Object.entries(this.groups)) for (const node of nodes) node.visible = name === mode;
    if (mode === 'select') this.choose(this.chosen, true);
    else this.drawResults(true);
  }

  private choose(fishIds: readonly number[], begins: boolean): void {
    this.chosen = fishIds;
    const { art, catalog, chosenPane, strip } = this;
    const { game } = art;
    const cells = (pane: ScrollPane, layout: (typeof selection)[AutoFishGame], rows: readonly CatalogRow[]) =>
      pane.fill(
        rows.map((row) => {
          const cell = choiceCell(art, layout, row, fishIds.includes(row.fishId));
          cell.input = 'box';
          cell.hitArea = around([cell.width, cell.height]);
          cell.on('click', (event) => {
            event.stop();
            if (this.request && !this.isBusy && !pane.wasDragged) this.toggle(row.fishId);
          });
          return cell;
        }),
        begins,
      );
    if (!strip || game === 5004) return cells(chosenPane, selection[game], catalog);
    const rowOf = new Map(catalog.map((row) => [row.fishId, row]));
    cells(
      chosenPane,
      selection[game],
      fishIds.map((id) => rowOf.get(id)!),
    );
    cells(
      strip,
      candidates[game],
      catalog.filter(({ fishId }) => !fishIds.includes(fishId)),
    );
  }

  private toggle(fishId: number): void {
    const { chosen } = this;
    const isChosen = chosen.includes(fishId);
    this.choose(isChosen ? chosen.filter((id) => id !== fishId) : [...chosen, fishId], false);
  }

  updateResults(results: readonly AutoFishResult[]): void {
    this.results = results;
    if (this.request && this.mode === 'results') this.drawResults(false);
  }

  private drawResults(begins: boolean): void {
    const { art, catalog, results } = this;
    const caught = results.filter(
      ({ fishId, count }) => isInteger(count, 1) && catalog.some((row) => row.fishId === fishId),
    );
    this.resultPane.fill(
      caught.map((result) => resultCell(art, resultGrid[art.game], result)),
      begins,
    );
  }

  private async start(): Promise<void> {
    const { art, catalog, chosen, request } = this;
    // Game 5009 hunts what pays most first.
    const fishIds = art.game === 5009 ? catalog.map((row) => row.fishId).filter((id) => chosen.includes(id)) : chosen;
    if (fishIds.length === 0) request?.onError(new Error(NOTHING_CHOSEN));
    else await this.act((open) => open.onStart(fishIds));
  }

  /** The panel closes once the room has done it. */
  private async act(step: (request: AutoFishRequest) => Promise<void>): Promise<void> {
    const { request } = this;
    if (!request) return;
    this.isBusy = true;
    try {
      await step(request);
      if (this.request === request) this.close();
    } catch (error) {
      if (this.request === request) request.onError(error);
    }
    if (this.request === request) this.isBusy = false;
  }

  private close(): void {
    const { request } = this;
    this.hide();
    request?.onClose();
  }

  private hide(): void {
    this.request = undefined;
    this.isBusy = false;
    this.layer.visible = false;
    frames.clear(this);
    for (const pane of [this.chosenPane, this.resultPane, this.strip]) pane?.release();
  }

  layout(safe: Rect): void {
    const { width, height, scale } = ROOM[this.art.game];
    this.root.at(safe.x + safe.width / 2, safe.y + safe.height / 2);
    this.root.scale(Math.min(scale, safe.width / width, safe.height / height));
    this.layer.hitArea = safe;
  }

  destroy(): void {
    this.hide();
    this.layer.destroy();
  }
}

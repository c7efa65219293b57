/*
 * Draws the rules dialog over the whole screen, starting with the basic rules while the catalogue
 * is read. Buttons and arrows only change `viewingRoom`, `gameIndex` or `tierIndex` and then call
 * `render`, which derives captions, selectors and pages from them. `load` puts these fields back
 * before it reads, so fresh games are never met with old indexes. Escape and the close button
 * share one way out.
 */
import { coverScreen } from '../../../client/src/ui/cover';
import { ActionButton, panel, text, Theme } from '../../../client/src/ui/Theme';
import { DESIGN } from '../../../client/src/ui/ViewportGeometry';
import { SceneNode, unlessDoubled, type Label } from '../../../engine/index';
import { onEscape } from '../../client/hall/escape';
import { READING_RULES } from '../../client/rule-lines';
import { LAYER } from '../layers';
import { readRuleGames, type RuleGame } from './rule-games';
import { RulePages } from './RulePages';
import * as texts from './texts';

/** The rules that hold everywhere and, on request, those that the server now publishes for each game and tier. */
export class NativeRules {
  private readonly root = new SceneNode('native-public-rules').size(DESIGN.width, DESIGN.height);
  private readonly pages: RulePages;
  private readonly status: Label;
  private readonly mode: ActionButton;
  private readonly reload: ActionButton;
  private readonly selector = new SceneNode('rule-selector').at(196, 121);
  private readonly game: Choice;
  private readonly tier: Choice;
  private games: readonly RuleGame[] = [];
  private gameIndex = 0;
  private tierIndex = 0;
  /** The chosen tier's rules show, not the basic ones. */
  private viewingRoom = false;

  constructor(
    parent: SceneNode,
    private readonly loadCatalog: () => Promise<unknown>,
    onClose: () => void = () => {},
  ) {
    const { root } = this;
    parent.add(root);
    root.z = LAYER.rules;
    coverScreen(root, '#00192bd9');
    const board = panel(root, 100, 48, 1080, 624);
    text(board, texts.RULES, 32, 20, 31, undefined, 860).restyle({ bold: true });
    text(board, texts.NOTICE, 32, 74, 21, Theme.muted, 1016);
    const button = (caption: string, x: number, y: number, width: number, press: () => void) =>
      new ActionButton(board, caption, x, y, width, press, false, 44);
    // The board is gone before the owner hears of it. The check keeps `onClose` from running
    // twice.
    const close = () => {
      if (root.destroyed) return;
      this.dispose();
      onClose();
    };
    button(texts.CLOSE, 924, 18, 124, close);
    // What `onEscape` returns runs when the root is destroyed, so `dispose` needs no step of its
    // own for it.
    root.on('destroyed', onEscape(close));
    const switchMode = unlessDoubled(() => this.switchMode());
    this.mode = button(texts.TIER_RULES, 32, 121, 148, switchMode);
    this.reload = button(texts.READ_ANEW, 900, 121, 148, () => void this.load());
    board.add(this.selector);
    this.game = new Choice(this.selector, 0, 242, (step) => this.selectGame(step));
    this.tier = new Choice(this.selector, 386, 182, (step) => this.selectTier(step));
    this.status = text(board, '', 32, 181, 19, Theme.muted, 1016);
    this.pages = new RulePages(board);
    // Has to come last: `load` renders before its first wait and so needs the buttons, choices,
    // status and pages made above.
    void this.load();
  }

  /**
   * Doesn't call `onClose`; only the player's own closing does.
   */
  dispose(): void {
    this.root.destroy();
  }

  /** Begins anew with the basic rules. A server that can't be reached leaves the player those. */
  async load(): Promise<void> {
    // Stays off until the answer is in, so that the button can't start a second read beside the
    // first.
    this.reload.setEnabled(false);
    this.status.text = READING_RULES;
    this.games = [];
    this.gameIndex = this.tierIndex = 0;
    this.viewingRoom = false;
    this.render();
    // A failed request and a catalogue that can't be parsed end alike: `games` is still empty, so
    // the basic rules stay and the status tells of it.
    const status = await this.readGames().catch(() => texts.NOT_READ);
    // The dialog may have been closed during the wait, and its nodes with it.
    if (this.root.destroyed) return;
    this.status.text = status;
    this.render();
    this.reload.setEnabled(true);
  }

  private async readGames(): Promise<string> {
    const { revision, games } = readRuleGames(await this.loadCatalog());
    // Set only once the whole catalogue has been parsed; `load` draws it afterwards.
    this.games = games;
    return games.length ? texts.rulesVersion(revision) : texts.NONE_PUBLISHED;
  }

  private render(): void {
    // Undefined while there are no games. Then `tier` is too, which turns the mode button off and
    // leaves the basic rules.
    const game = this.games[this.gameIndex];
    const tier = game?.tiers[this.tierIndex];
    const showsRoom = this.viewingRoom && tier !== undefined;
    this.mode.setEnabled(tier !== undefined);
    // The caption names where a press leads, not what shows now.
    this.mode.setCaption(this.viewingRoom ? texts.BASICS : texts.TIER_RULES);
    this.selector.visible = showsRoom;
    this.game.show(game?.name, this.gameIndex, this.games.length);
    this.tier.show(tier?.name, this.tierIndex, game?.tiers.length ?? 0);
    this.pages.render(showsRoom ? tier.lines : texts.BASIC_RULES);
  }

  private switchMode(): void {
    this.viewingRoom = !this.viewingRoom;
    this.render();
  }

  private selectGame(step: number): void {
    // Not clamped here: `Choice.show` turns off the arrow at either end, which keeps the index
    // within the list.
    this.gameIndex += step;
    // The next game may have fewer tiers than the one left.
    this.tierIndex = 0;
    this.render();
  }

  private selectTier(step: number): void {
    this.tierIndex += step;
    this.render();
  }
}

/** A name between two arrows. */
class Choice {
  private readonly previous: ActionButton;
  private readonly name: Label;
  private readonly next: ActionButton;

  constructor(parent: SceneNode, x: number, width: number, select: (step: number) => void) {
    const arrow = (caption: string, at: number, step: number) =>
      new ActionButton(parent, caption, at, 0, 54, () => select(step), false, 44);
    this.previous = arrow('‹', x, -1);
    // Leaves 4 between the name and each arrow. For the tiers, at x 386 with width 182, the arrow
    // ends at 440, the name runs from 444 to 618 and the next arrow starts at 622.
    this.name = text(parent, '', x + 58, 0, 21, undefined, width - 8).restyle({ align: 'center', valign: 'middle' });
    this.name.height = 44;
    this.next = arrow('›', x + 54 + width, 1);
  }

  show(name: string | undefined, index: number, count: number): void {
    this.name.text = name ?? '';
    this.previous.setEnabled(index > 0);
    // With a count of 0 or 1 both arrows are off.
    this.next.setEnabled(index < count - 1);
  }
}

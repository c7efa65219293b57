/* Both of the player's treasure bowls are open, and he takes one prize. */
import { Component, sp, tween, UIOpacity, UITransform, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { addText, type TextLook } from '../../../../../../hosted/kit/nodes';
import { AssetsProxy } from '../../assets/AssetsProxy';
import { onTap, shield } from '../../util/controls';
import { I18nTableEnum, PrefabTableEnum } from '../../tables/records';
import { CanvasUtil } from '../../util/CanvasUtil';
import { I18nUtil } from '../../util/i18n';
import { TolmoUtil } from '../../util/TolmoUtil';
import { Board, type Element, type Phase } from '../board';
import { addPrefab, clipElement, Clips } from '../elements';

/** By the number of the choice. */
const BUTTONS = ['Bonus_GoldenGame_Fa', 'Bonus_GoldenGame_Cai'] as const;
const REEL = 'Bonus_GoldenGame_Reel';
const STAR = /^Particle_Star_[AB]$/u;

/**
 * The backdrop's clips end the first and the last phase and pick() ends the middle one, so the
 * clips of the game picture, the reel and the coins hold nothing up.
 */
const PHASES: readonly Phase<undefined>[] = [
  { tell: ['in'], until: 'gameInDone' },
  { tell: ['readyDraw'], until: 'onPocketClickDone', byHand: true },
  { tell: ['end'], until: 'gameEnd' },
];

const TITLE: TextLook = { size: 30, color: '#ffe9a8', box: [1040, 44] };

/** Seconds that the player sees what he has chosen, and that the rest takes to go. */
const [CHOSEN, LEAVE] = [0.9, 0.3];

export interface Duel {
  /** Nobody is told of a choice any more. */
  close(): void;
}

/**
 * Builds the board in start(), takes one choice in pick() and hands it over in finish(). Both
 * finish() and the holder of the Duel go through close(), which drops the callback, so a choice is
 * reported at most once.
 */
class DuelComponent extends Component implements Duel {
  chosen: ((choice: number) => void) | undefined;
  /**
   * Undefined until a pick is accepted; finish() reports 0 if none was.
   */
  private choice: number | undefined;
  /**
   * Turned on by readyDraw, so that taps during the opening do nothing.
   */
  private isReady = false;
  private board: Board<undefined> | undefined;

  override start(): void {
    const board = new Board<undefined>(this, PHASES, () => this.finish());
    this.board = board;
    const black = addPrefab(board, PrefabTableEnum.DuelBlack);
    const game = TolmoUtil.createPrefabNode('Bonus_GoldenGame', this.node.layer);
    // Without its picture there is nothing to choose from.
    if (!game) return this.finish();
    this.node.addChild(game);
    const rain = addPrefab(board, PrefabTableEnum.DuelCoinRain);
    board.add(
      clipElement(board, black, {
        calls: { in: 'Black_In', end: 'Black_Out' },
        loops: ['Black_Loop'],
        next: { Black_In: 'Black_Loop' },
        signals: { Black_In: 'gameInDone', Black_Out: 'gameEnd' },
      }),
      this.gameElement(game),
      clipElement(board, rain, { calls: { onCardClick: 'Bonus_CoinRain_In', end: null } }),
      { readyDraw: () => void (this.isReady = true), playAlone: () => this.pick(0) },
    );
    const title = game.findByName('Title');
    if (title) addText(title, 'Text', I18nUtil.getTextByID(I18nTableEnum.Bowls_Choose), undefined, TITLE);
    game.spreadLayer(this.node.layer);
    this.addReel(board, game);
    this.addStars(game);
    for (const [choice, name] of BUTTONS.entries()) onTap(game.findByName(name), () => this.pick(choice));
    board.start(undefined);
  }

  /** Both prizes beckon until one is chosen; the other one goes, and in the end all of it. */
  private gameElement(game: Node): Element<undefined> {
    const clips = new Clips(game);
    // A node that wasn't found is passed over, and one without a UIOpacity gets it here, since the
    // fade needs one to work on.
    const leave = (node: Node | null) =>
      node &&
      tween(node.getComponent(UIOpacity) ?? node.addComponent(UIOpacity))
        .to(LEAVE, { opacity: 0 })
        .start();
    return {
      in: () => clips.play('Bonus_GoldenGame_In', () => clips.loop('Bonus_GoldenGame_Loop')),
      onCardClick(choice) {
        // This also drops the callback of an opening clip that still runs, which would otherwise
        // start the loop again after the choice.
        clips.stop();
        // With two buttons, 1 - choice is the other one: choice 0 sends away Bonus_GoldenGame_Cai,
        // choice 1 Bonus_GoldenGame_Fa.
        for (const name of [BUTTONS[1 - choice]!, 'Title']) leave(game.findByName(name));
      },
      end: () => leave(game),
      onComplete: () => clips.stop(),
    };
  }

  private addReel(board: Board<undefined>, game: Node): void {
    const node = game.findByName(REEL);
    const data = AssetsProxy.getInstance().getResource(sp.SkeletonData, REEL);
    if (!node || !data) return;
    // The skeleton must be on the node before clipElement, because Clips looks for it once, in its
    // constructor.
    node.addComponent(sp.Skeleton).skeletonData = data;
    board.add(clipElement(board, node, { calls: { in: 'In', end: 'Out' }, next: { In: 'Loop' }, loops: ['Loop'] }));
  }

  private addStars(game: Node): void {
    for (const place of game.findByName('Particle')?.children ?? []) {
      const name = place.children.find((child) => STAR.test(child.name))?.name;
      const star = name === undefined ? undefined : TolmoUtil.createPrefabNode(name, game.layer);
      if (!star) continue;
      place.addChild(star);
      // The name's last letter picks the clip: Particle_Star_B plays Particla_Star_Loop_B.
      new Clips(star).loop(`Particla_Star_Loop_${name!.at(-1)}`);
    }
  }

  private pick(choice: number): void {
    // The first choice stands; later taps, and playAlone after a tap, change nothing.
    if (!this.isReady || this.choice !== undefined) return;
    this.choice = choice;
    this.board!.tell('onCardClick', choice);
    // The unchosen prize fades in 0.3 of these 0.9 seconds, so the chosen one is seen alone for
    // about 0.6 before the board goes on to its end.
    this.scheduleOnce(() => this.board!.signal('onPocketClickDone'), CHOSEN);
  }

  private finish(): void {
    // Read before close(), which clears chosen. The callback runs last, when the board has already
    // been stopped.
    const { chosen, choice = 0 } = this;
    this.close();
    chosen?.(choice);
  }

  close(): void {
    this.chosen = undefined;
    // There is no board yet if this is called before start().
    this.board?.stop();
    if (this.node.isValid) this.node.destroy();
  }
}

export function openDuel(parent: Node | undefined, chosen: (choice: number) => void): Duel | undefined {
  // Without a parent the callback gets 0 before this function returns, and the caller gets no Duel
  // to close.
  if (!parent) return void chosen(0);
  const node = TolmoUtil.createNode('Duel', parent.layer);
  const { width, height } = CanvasUtil.getCanvasUITransform();
  node.getComponent(UITransform)!.setContentSize(width, height);
  shield(node);
  const duel = node.addComponent(DuelComponent);
  // Set before the node joins its parent, so that start() can't finish without anyone to tell.
  duel.chosen = chosen;
  parent.addChild(node);
  return duel;
}

script('Duel', { DuelComponent });

/*
 * Shows a game's tiers as animated boards over the whole screen and tells its owner which one the
 * player takes, or that he goes back. The constructor puts up the root and the back button at
 * once; draw() then loads the art and adds background, boards and their entries. Choosing a tier
 * sets a lock that the entries and the back button both heed. From the end of draw() until
 * dispose(), the frames drive the animations through tick().
 */
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import { fishingAudio } from '../../../../client/src/sound/FishingOriginalAudio';
import { AccessibleButton, attachAccessibleButton } from '../../../../client/src/ui/AccessibleButton';
import { coverScreen, DIALOG_NAME } from '../../../../client/src/ui/cover';
import { ignoreSecondPress } from '../../../../client/src/ui/secondPress';
import { DESIGN } from '../../../../client/src/ui/ViewportGeometry';
import { anchorViewport, paintViewportBackground } from '../../../../client/src/ui/ViewportLayout';
import { frames, Label, SceneNode, type TextStyle } from '../../../../engine/index';
import { tierName, tiersOf } from '../../../src/primitives/tiers';
import type { TierId } from '../../../src/records/hall';
import type { PymArmatureActor } from '../art';
import { pymDisplayedBet, type PymTierBets } from './bet-range';
import { preparePymTierLobbyAssets, sheetSprite, type LobbyArt } from './lobby-art';
import { boardOf, LOBBY_LOOKS, type LobbyLook } from './lobby-looks';
import { tierBoard } from './tier-board';

export { pymDisplayedBet } from './bet-range';
export { preparePymTierLobbyAssets, pymLobbyFiles } from './lobby-art';

export interface PymTierCard extends PymTierBets {
  readonly tierId: TierId;
}

export interface PymTierLobbyOptions {
  parent: SceneNode;
  sourceId: number;
  nickname?: string;
  balanceText?: string;
  cards: readonly PymTierCard[];
  onBack(): void;
  onError(error: unknown): void;
  /**
   * May return a promise: the lobby stays locked until it settles, and a rejection goes to
   * onError.
   */
  onSelect(tierId: TierId): unknown;
}

/** The packs' plane, of which the design frame shows four thirds. */
const PLANE = { width: 960, height: 540, scale: SOURCE_SCALE } as const;
const BACK_SIZE = 66;
/**
 * In seconds.
 */
const LONGEST_STEP = 0.1;

/** A second-family game's own lobby, where the player picks one of three tiers. Its owner disposes of it. */
export class PymTierLobby {
  /** Settles when the lobby is drawn, or can't be. */
  readonly ready: Promise<void>;
  private readonly root: SceneNode;
  private readonly back: SceneNode;
  private readonly look: LobbyLook;
  private readonly boards: PymArmatureActor[] = [];
  private art: LobbyArt | undefined;
  /** A tier is being entered: the player can neither take another nor go back. */
  private selecting = false;

  constructor(private readonly options: PymTierLobbyOptions) {
    // The id must have an entry in LOBBY_LOOKS, since the back button reads its place from it
    // straight away.
    this.look = LOBBY_LOOKS.get(options.sourceId)!;
    const root = new SceneNode(DIALOG_NAME).size(DESIGN.width, DESIGN.height);
    this.root = options.parent.add(root);
    coverScreen(root, '#062138');
    // Moves and releases go no further than the lobby's root.
    for (const type of ['move', 'up'] as const) root.on(type, (event) => event.stop());
    this.back = this.backButton();
    // A failure is handed to onError and swallowed here, so awaiting ready doesn't throw for it. A
    // lobby closed in the meantime stays silent.
    this.ready = this.draw().catch((error: unknown) => {
      if (!root.destroyed) options.onError(error);
    });
  }

  private backButton(): SceneNode {
    const { side, x, y } = this.look.back;
    const button = this.root.add(new SceneNode('PymLobbyBack').at(x, y).size(BACK_SIZE, BACK_SIZE));
    // Keeps the button above the plane, which joins the root later and would otherwise cover it.
    button.z = 1;
    button.input = 'box';
    anchorViewport(button, side, 'top');
    // The boards' entries reach up to it.
    attachAccessibleButton(button, '返回大厅').setForeground();
    button.on('click', () => {
      if (this.root.destroyed || this.selecting) return;
      fishingAudio.click();
      this.options.onBack();
    });
    return button;
  }

  async draw(): Promise<void> {
    const { root, look, options } = this;
    const art = await preparePymTierLobbyAssets(options.sourceId);
    // The owner may have disposed of the lobby during the load. Going on would add nodes to a
    // destroyed root and register a tick that dispose() can no longer clear.
    if (root.destroyed) return;
    this.art = art;
    const background = root.add(new SceneNode('PymLobbyBackground'));
    background.input = 'off';
    paintViewportBackground(background, art.background);
    // Boards, entries and the player's texts are placed in the packs' 960 by 540 units; this scale
    // brings them to the design frame.
    const plane = root.add(new SceneNode('PymLobbyPlane').size(PLANE.width, PLANE.height).scale(PLANE.scale));
    if (look.showsPlayer) this.drawPlayer(plane, art);
    for (const tierId of tiersOf(options.sourceId)) this.drawTier(plane, art, tierId);
    this.back.add(sheetSprite(art.icons, 'UI_PromoteBoard_Close_BTN_png')).at(BACK_SIZE / 2, BACK_SIZE / 2);
    // The lobby may have been opened by the first press of a double click, and the second must not
    // pick a tier. The back button is outside the plane and isn't held up.
    ignoreSecondPress(plane);
    AccessibleButton.syncAll();
    // Registered under this lobby, as the tweens of the boards are, so that a single clear in
    // dispose() ends both.
    frames.each(this, () => this.tick());
  }

  private drawPlayer(plane: SceneNode, { captions }: LobbyArt): void {
    const { nickname, balanceText } = this.options;
    const write = (text: string | undefined, x: number, y: number, style: TextStyle) => {
      // Name and balance are optional, each on its own; an empty string still gets a label.
      if (text === undefined) return;
      const look = { font: 'Microsoft YaHei', valign: 'middle', overflow: 'shrink', ...style } as const;
      const label = plane.add(new Label(text, { ...look, width: 260, height: 36 })).at(x, y);
      label.input = 'off';
    };
    write(nickname, 50, 34, { size: 20 });
    write(balanceText, 55, 70, { size: 24, align: 'right' });
    const title = 'Lobby_Ranking_cn_png';
    // The heading is drawn where the caption sheet has it and is no error where it doesn't.
    if (captions.frames[title]) plane.add(sheetSprite(captions, title)).at(115, 170);
  }

  private drawTier(plane: SceneNode, art: LobbyArt, tierId: TierId): void {
    const { look, options } = this;
    // Without bets, whether for want of a card or because the tier isn't open, the board is still
    // drawn, but its entry takes no input.
    const bets = pymDisplayedBet(options.cards.find((card) => card.tierId === tierId));
    const { armature, x } = boardOf(options.sourceId, tierId);
    const board = tierBoard(art, look, armature, { tier: tierId, bets });
    // dispose() has to end each of these actors itself.
    this.boards.push(board);
    plane.add(board.node).at(x, look.boardY);

    const { width, height } = look.entry;
    // The entry is centred on the board but cut to the plane. With boardY 300 and a height of 520,
    // it starts at 40 and gets min(520, 540 - 40) = 500, so it ends at the lower edge.
    const top = Math.max(0, look.boardY - height / 2);
    const entry = plane.add(new SceneNode(`PymLobbyEntry:${tierId}`).at(x - width / 2, top));
    entry.size(width, Math.min(height, PLANE.height - top));
    entry.input = bets ? 'box' : 'off';
    attachAccessibleButton(entry, `${tierName(options.sourceId, tierId)} · ${bets ? `炮倍 ${bets}` : '暂未开放'}`);
    // The board grows, not the entry, so the area that reacts to the pointer stays the same and
    // its edge can't slip away from under it.
    const grow = (scale: number) => frames.tween(this, board.node, { scaleX: scale, scaleY: scale }, 120);
    entry.on('over', () => grow(1.04));
    entry.on('out', () => grow(1));
    entry.on('click', () => this.select(tierId));
  }

  private select(tierId: TierId): void {
    if (this.root.destroyed || this.selecting) return;
    // Set before anything asynchronous, so a second click in the same moment already finds the
    // lock.
    this.selecting = true;
    fishingAudio.click();
    // What it does may destroy the very node whose click is being handled.
    void Promise.resolve()
      .then(() => this.options.onSelect(tierId))
      .catch((error: unknown) => {
        // The choice may have closed the lobby before it failed. If the lobby is still open, the
        // lock is lifted after this, and the player can try again.
        if (!this.root.destroyed) this.options.onError(error);
      })
      .finally(() => (this.selecting = false));
  }

  tick(): void {
    // From milliseconds to seconds, within 0 and LONGEST_STEP: 16 ms gives 0.016, while a pause of
    // 3 s moves the boards on by just 0.1.
    this.art?.factory.dragonBones.advanceTime(Math.min(LONGEST_STEP, Math.max(0, frames.delta / 1000)));
  }

  dispose(): void {
    // A second call does nothing.
    if (this.root.destroyed) return;
    // Comes first, so that neither tick nor a running tween touches boards that are being taken
    // down.
    frames.clear(this);
    for (const board of this.boards) board.dispose();
    // The runtime clears up with its clock's next step.
    this.art?.factory.dragonBones.advanceTime(0);
    this.root.destroy();
    AccessibleButton.syncAll();
  }
}

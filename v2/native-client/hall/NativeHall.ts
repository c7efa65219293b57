import { OriginalHallView } from '../../../client/src/fishing/hall/OriginalHallView';
import { fishingAudio } from '../../../client/src/sound/FishingOriginalAudio';
import { ignoreSecondPress } from '../../../client/src/ui/secondPress';
import { text } from '../../../client/src/ui/Theme';
import { DESIGN } from '../../../client/src/ui/ViewportGeometry';
import { frames, SceneNode, type Label } from '../../../engine/index';
import { endStay } from '../../../files/stay';
import { cataloguePage, hasRooms, type HallProduct } from '../../client/hall/hall-catalogue';
import { PageTurner } from '../../client/hall/PageTurner';
import { productGrid } from '../../client/hall/product-grid';
import { switchAccountButton } from '../../client/hall/switch-account';
import { NOT_OPEN } from '../../client/hall/texts';
import type { PlayerWallet } from '../../client/keel/KeelCatalog';
import { balanceChecked, withoutBalance } from '../../client/main/player-texts';
import { coins } from '../../src/numeric/money';
import { requireValue } from '../../src/primitives';
import type { HallRoom } from '../../src/records/hall';
import type { App } from '../app';
import { openNativeProfile, type Dialog } from '../dialogs/NativeProfile';
import type { HallData, Settlement } from '../session/CurrentV2';
import { friendlyError } from '../texts';
import { canShow, selectGame } from './select-game';
import { LOGGING_OUT } from './texts';

const MUSIC = 'bgm_city';
const READ_AGAIN_MS = 3000;
/** What becomes of the words about a balance that is being checked. */
const BALANCE_WORDS: Readonly<Record<Settlement, (words: string) => string>> = {
  settled: balanceChecked,
  awaited: (words) => words,
  unclear: withoutBalance,
};
const PROFILE_HANDLERS: readonly string[] = ['go2PlayerInfo', 'go2StoreGold'];

/** The app's hall: the games, the player's money, and the way into a room and back. */
export class NativeHall {
  readonly root = new SceneNode('native-hall').size(DESIGN.width, DESIGN.height);
  wallet: PlayerWallet;
  rooms: HallRoom[];
  /** A game is being chosen, a room entered or played, or the player logs out: nothing else may start. */
  selecting = false;
  private readonly view: OriginalHallView;
  private readonly message: Label;
  private readonly turner: PageTurner;
  private readonly accountButton;
  /** Holds what is the hall's own, below all that is opened over it. */
  private readonly ground = this.root.add(new SceneNode('ground'));
  private products: SceneNode | undefined;
  private page = 0;
  private selector: Dialog | undefined;
  /** A swipe that began on a card is no choice of it. */
  private swiping = false;
  /** Ends once the balance has been read that the last room has left. */
  private returning: Promise<Settlement> | undefined;
  /** What the player has pressed last. */
  private wanted: (() => unknown) | undefined;

  constructor(
    private readonly app: App,
    { wallet, rooms }: HallData,
    notice: string,
  ) {
    this.wallet = wallet;
    this.rooms = rooms;
    const { root, ground } = this;
    app.root.add(root);
    this.view = new OriginalHallView(ground, {
      page: 'modes',
      multiplayerOnly: true,
      catalogueOnly: true,
      nickname: wallet.nickname,
      selected: 0,
      action: (handler) => {
        if (PROFILE_HANDLERS.includes(handler)) void this.press(() => this.showProfile());
      },
      select: () => {},
    });
    frames.each(root, (now) => {
      if (root.visible) this.view.tick(now);
    });
    this.message = text(ground, '', 230, 627, 23, '#ffffff', 820);
    this.message.height = 50;
    this.message.restyle({ align: 'center', valign: 'middle', bold: true, outline: { color: '#06305c', width: 4 } });
    this.updateWallet(wallet);
    this.accountButton = switchAccountButton(ground, () => void this.press(() => this.switchAccount()));
    this.turner = new PageTurner(
      (pages) => this.turn(pages),
      () => this.isIdle,
    );
    this.showProducts(0);
    this.tell(notice);
    this.show(true);
  }

  /** Nothing lies over the hall, and nothing is under way. */
  get isIdle(): boolean {
    return !this.root.destroyed && this.root.visible && !this.selecting && !this.selector;
  }

  /**
   * Does what the player has pressed, unless something else is under way. Back from a room, he waits for his balance first,
   * and may change his mind meanwhile.
   */
  private async press(work: () => unknown): Promise<void> {
    this.wanted = work;
    if (!this.isIdle) await this.returning;
    if (this.isIdle && this.wanted === work) await work();
  }

  /** Gives the screen to a room, or takes it back. The hall has music of its own. */
  show(visible: boolean): void {
    this.root.visible = visible;
    if (!visible) return fishingAudio.suspend();
    ignoreSecondPress(this.ground);
    this.accountButton.rest();
    endStay();
    fishingAudio.setMusic(MUSIC);
  }

  tell(words: string): void {
    if (!this.root.destroyed) this.message.text = words;
  }

  fail(error: unknown): void {
    this.tell(friendlyError(error));
  }

  /** Takes over a record of the player, unless a newer one shows: answers may overtake each other. */
  updateWallet(current: PlayerWallet): PlayerWallet {
    const { userId, version, balanceUnits } = this.wallet;
    requireValue(current.userId === userId, 'AUTH_REQUIRED');
    const isNewer = current.version > version || (current.version === version && current.balanceUnits === balanceUnits);
    if (isNewer) this.wallet = current;
    this.showBalance();
    return this.wallet;
  }

  private showBalance(): void {
    if (!this.root.destroyed) this.view.setCoinBalance(coins(this.wallet.balanceUnits));
  }

  async refresh(): Promise<void> {
    const { wallet, rooms } = await this.app.session.refreshHall();
    this.updateWallet(wallet);
    this.rooms = rooms;
    if (this.root.destroyed) return;
    // Games may have opened or closed since.
    this.products?.destroy();
    this.products = undefined;
    this.showProducts(this.page);
  }

  /** Puts something over the hall until it is closed. */
  open(selector: Dialog): void {
    this.selector = selector;
  }

  close(): void {
    const { selector } = this;
    this.selector = undefined;
    selector?.dispose();
    this.accountButton.rest();
  }

  /** The player is back from a room. `anew`: the hall begins on its first page. */
  async welcomeBack(words: string, anew = false): Promise<void> {
    this.keepRoomsBalance();
    // Once he sees the hall, nothing but his own press may turn its pages.
    if (anew) this.showProducts(0);
    this.show(true);
    this.tell(words);
    this.returning = this.readBalance(words);
    const settlement = await this.returning;
    this.selecting = false;
    this.readBalanceLater(settlement, words);
  }

  /** Until the books can be read again, the room's last word on the money counts. Whatever they say then is newer. */
  private keepRoomsBalance(): void {
    const { balanceUnits } = this.app.session.api.wallet ?? this.wallet;
    this.wallet = { ...this.wallet, balanceUnits, version: -1 };
    this.showBalance();
  }

  /** Reads the balance that the last room has left, and says how it stands. Without words nobody is told. */
  private async readBalance(words?: string): Promise<Settlement> {
    const { session } = this.app;
    try {
      const settlement = await session.settleLost();
      this.updateWallet(await session.refreshWallet());
      if (words !== undefined) this.tell(BALANCE_WORDS[settlement](words));
      return settlement;
    } catch (error) {
      if (words !== undefined) this.fail(error);
      return 'awaited';
    }
  }

  /** The network is down, or the server doesn't know yet that the line is lost. */
  private readBalanceLater(known: Settlement, words?: string, pauseMs = READ_AGAIN_MS): void {
    if (known === 'settled' || this.root.destroyed) return;
    const { returning } = this;
    // Nobody waits for what may never be said. The balance is followed all the same, ever more rarely.
    const [next, nextMs] = known === 'unclear' ? [undefined, 2 * pauseMs] : [words, pauseMs];
    frames.after(this.root, pauseMs, async () => {
      // Whoever plays again comes back to another balance.
      if (!this.root.visible || this.returning !== returning) return;
      this.readBalanceLater(this.selecting ? 'awaited' : await this.readBalance(next), next, nextMs);
    });
  }

  /** The player has logged out, or has been. */
  leave(): void {
    if (this.root.destroyed) return;
    this.show(false);
    this.dispose();
  }

  dispose(): void {
    endStay();
    this.close();
    this.turner.dispose();
    frames.clear(this.root);
    this.view.dispose();
    this.root.destroy();
  }

  private turn(pages: 1 | -1): void {
    this.swiping = true;
    // The same release of the finger becomes a click right after this.
    queueMicrotask(() => void (this.swiping = false));
    this.showProducts(this.page + pages);
  }

  private showProducts(page: number): void {
    const { index } = cataloguePage(Math.max(page, 0));
    if (this.products && index === this.page) return;
    this.products?.destroy();
    this.page = index;
    const actions = {
      whyClosed: ({ id, sourceId }: HallProduct) =>
        canShow(sourceId) && hasRooms(this.rooms, id) ? undefined : NOT_OPEN,
      choose: ({ id, sourceId }: HallProduct) => {
        if (!this.swiping) void this.press(() => selectGame(this.app, this, id, sourceId));
      },
      turnTo: (next: number) => {
        // He looks for another game.
        this.wanted = undefined;
        this.showProducts(next);
      },
    };
    this.products = productGrid(this.ground, index, actions, this.turner);
  }

  private showProfile(): void {
    const { session } = this.app;
    const profile = openNativeProfile(this.root, this.wallet, {
      read: () => session.readCashback(),
      claim: (request) => session.claimCashback(request),
      refreshWallet: async () => this.updateWallet(await session.refreshWallet()),
      inHall: () => !this.root.destroyed && this.root.visible && !this.selecting,
      onClose: () => this.close(),
    });
    this.open(profile);
  }

  private async switchAccount(): Promise<void> {
    this.selecting = true;
    this.tell(LOGGING_OUT);
    try {
      await this.app.session.logout();
      this.leave();
      await this.app.showLogin();
    } catch (error) {
      this.selecting = false;
      this.fail(error);
    }
  }
}

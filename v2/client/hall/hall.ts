import { OriginalHallView } from '../../../client/src/fishing/hall/OriginalHallView';
import { AccessibleButton } from '../../../client/src/ui/AccessibleButton';
import { ignoreSecondPress } from '../../../client/src/ui/secondPress';
import { DESIGN } from '../../../client/src/ui/ViewportGeometry';
import { frames, SceneNode } from '../../../engine/index';
import { endStay } from '../../../files/stay';
import type { HallWallet } from '../../src/records/hall';
import type { HallOptions as SessionHallOptions } from '../main/calls';
import { showPageFor } from '../main/page';
import { publishedSubgames, type LoadingHandle, type PublishedGames } from '../SubgameAssets';
import type { CashbackClaimFlow } from './cashback/CashbackClaimFlow';
import { dialogFrame } from './dialog-frame';
import { cataloguePage, hasRooms, type HallProduct } from './hall-catalogue';
import { hallBankText } from './HallBank';
import { latestHallSnapshot } from './HallWalletSnapshot';
import { likelyGame, prepareAhead, rememberGame } from './likely-game';
import { Overlay } from './Overlay';
import { PageTurner } from './PageTurner';
import { productGrid } from './product-grid';
import { openProfile } from './profile';
import { loadRooms } from './rooms/load-rooms';
import { switchAccountButton } from './switch-account';
import { IN_APP_ALONE, LOGIN_ANEW, NOT_OPEN, PROFILE } from './texts';

/** `cashback` may be left out: then the profile shows none. */
export type HallOptions = Omit<SessionHallOptions, 'cashback'> & { cashback?: CashbackClaimFlow };

/** What the card of a game says that can't be played here. */
const CLOSED = { here: undefined, 'in-app': IN_APP_ALONE, nowhere: NOT_OPEN } as const;

/** Handlers of the player bar that lead to the profile. */
const PROFILE_HANDLERS = ['go2PlayerInfo', 'go2StoreGold'];

/** The hall from login or a room's end until the next room or logout: products, profile and the way into a room. */
export class Hall {
  /** Destroyed with the hall: steps that have waited look at it. */
  readonly root = new SceneNode('hall').size(DESIGN.width, DESIGN.height);
  readonly data: HallWallet;
  /** A game is being prepared, or a room chosen or entered: nothing else may start. */
  busy = false;
  assetLoad: LoadingHandle | undefined;
  /** Holds what is the hall's own, below all that is opened over it. */
  private readonly ground = this.root.add(new SceneNode('ground'));
  private readonly view: OriginalHallView;
  private readonly turner: PageTurner;
  private readonly switchAccount;
  private catalogue: SceneNode | undefined;
  private published: PublishedGames | undefined;
  private page = 0;
  /** Ends when a game is opened. */
  private readonly looking = new AbortController();
  private overlay: Overlay | undefined;
  /** Shows the balance in the open profile. */
  private showBalance: ((balance: string) => void) | undefined;

  constructor(readonly options: HallOptions) {
    this.data = options.data;
    options.parent.add(this.root);
    this.view = new OriginalHallView(this.ground, {
      page: 'modes',
      multiplayerOnly: true,
      catalogueOnly: true,
      nickname: this.data.nickname,
      selected: 0,
      action: (handler) => {
        if (PROFILE_HANDLERS.includes(handler)) this.profile();
      },
      select: () => {},
    });
    this.renderWallet();
    this.turner = new PageTurner(
      (pages) => this.products(this.page + pages),
      () => !this.overlay && !this.busy,
    );
    this.switchAccount = switchAccountButton(this.ground, options.logout);
    ignoreSecondPress(this.ground);
    this.switchAccount.rest();
    // Last, so that the keyboard goes on with the new page's products after it has turned the page.
    this.products();
    void this.markClosed().then(() => this.prepareLikelyGame());
    frames.each(this, (now) => this.view.tick(now));
  }

  /** Takes over a newly read wallet, unless it is older than the one on screen. */
  update(data: HallWallet): void {
    if (latestHallSnapshot(this.data, data) === this.data) return;
    Object.assign(this.data, data);
    this.renderWallet();
  }

  renderWallet(): void {
    const balance = hallBankText(this.data);
    this.view.setCoinBalance(balance);
    this.showBalance?.(balance);
  }

  /** As long as nobody knows which games are published, all look open. */
  private async markClosed(): Promise<void> {
    this.published = await publishedSubgames().catch(() => undefined);
    if (!this.published || this.root.destroyed) return;
    this.catalogue?.destroy();
    this.catalogue = undefined;
    this.products(this.page);
  }

  private whyClosed({ id, sourceId }: HallProduct): string | undefined {
    if (!this.published) return undefined;
    return CLOSED[this.published.get(sourceId) ?? 'nowhere'] ?? (hasRooms(this.data.rooms, id) ? undefined : NOT_OPEN);
  }

  private prepareLikelyGame(): void {
    const { roomFiles } = this.options;
    const sourceId = this.published && likelyGame(this.published);
    if (sourceId && roomFiles) prepareAhead(sourceId, roomFiles, this.looking.signal).catch(() => {});
  }

  private choose({ id, sourceId }: HallProduct): void {
    this.looking.abort();
    rememberGame(sourceId);
    void loadRooms(this, id);
  }

  /** The player is on his way into a game. */
  get isChoosing(): boolean {
    return this.busy || this.overlay !== undefined;
  }

  /** Shows the nearest page of the products. */
  products(page = 0): void {
    const { index } = cataloguePage(Math.max(page, 0));
    if (this.catalogue && index === this.page) return;
    this.catalogue?.destroy();
    this.page = index;
    const actions = {
      whyClosed: (product: HallProduct) => this.whyClosed(product),
      choose: (product: HallProduct) => this.choose(product),
      turnTo: (next: number) => this.products(next),
    };
    this.catalogue = productGrid(this.ground, index, actions, this.turner);
    AccessibleButton.syncAll();
  }

  profile(): void {
    if (this.busy || this.root.destroyed) return;
    const layer = this.dialog(PROFILE);
    const { showBalance, dispose } = openProfile(layer, this.data, this.options.cashback);
    this.showBalance = showBalance;
    layer.on('destroyed', () => {
      this.showBalance = undefined;
      dispose();
    });
    AccessibleButton.syncAll();
  }

  /** Opens the common dialog; its layer is destroyed when it closes. */
  dialog(title: string): SceneNode {
    const overlay = this.open();
    const layer = dialogFrame(this.root, title, () => {
      if (!this.busy) this.close();
    });
    overlay.onClose(() => layer.destroy());
    AccessibleButton.syncAll();
    return layer;
  }

  /** Opens something over the hall in place of what is open. */
  open(): Overlay {
    this.clear();
    showPageFor('lobby');
    return (this.overlay = new Overlay());
  }

  /** Closes whatever is open over the hall. The player is back in it. */
  close(): void {
    ignoreSecondPress(this.ground);
    this.switchAccount.rest();
    this.clear();
    if (!this.root.destroyed) endStay();
  }

  private clear(): void {
    const { overlay } = this;
    if (!overlay) return;
    this.overlay = undefined;
    overlay.close();
    showPageFor('hall');
    AccessibleButton.syncAll();
  }

  /** Reads wallet and rooms anew. Another tab may have changed the account meanwhile. */
  async refresh(otherPlayer = LOGIN_ANEW): Promise<HallWallet> {
    const wallet = await this.options.refresh();
    if (wallet.userId !== this.data.userId) throw new Error(otherPlayer);
    if (!this.root.destroyed) this.update(wallet);
    return wallet;
  }

  /** Runs a step during which nothing else may start. */
  async whileBusy<Result>(step: () => Promise<Result>): Promise<Result> {
    this.busy = true;
    try {
      return await step();
    } finally {
      this.busy = false;
    }
  }

  dispose(): void {
    this.looking.abort();
    this.assetLoad?.cancel();
    this.assetLoad?.finish();
    this.assetLoad = undefined;
    frames.clear(this);
    this.turner.dispose();
    this.clear();
    this.view.dispose();
    this.root.destroy();
  }
}

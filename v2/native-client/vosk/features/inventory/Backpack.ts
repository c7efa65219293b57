import { coverScreen } from '../../../../../client/src/ui/cover';
import type { SceneNode } from '../../../../../engine/index';
import type { BackpackItem, VoskBackpackArt } from '../../hud';
import { prepareVoskBackpack, showVoskBackpack } from '../../hud';
import { button, label } from '../../room/controls/room-button';
import type { VoskPond } from '../../room/VoskPond';
import { drawBomb } from '../strikes/hops';
import type { BombReceipt } from '../strikes/ItemBomb';
import { itemPictures } from './item-pictures';
import { addBox, type Panels } from '../Panels';

interface ItemReply {
  readonly items?: readonly BackpackItem[];
  /** The game that the item has opened. */
  readonly grant?: { readonly grantId?: unknown; readonly itemKind?: unknown };
}

/** The panel's own, and the names of those that there are for things. */
type BackpackPictures = readonly [VoskBackpackArt, ReadonlySet<string>];

const TAKEN_OUT = '已取出，等待投掷。超时未投掷，奖励自动发放。';
const TIME_IS_UP = '炸弹未投掷，奖励已自动发放';

const isBomb = (item: BackpackItem | undefined) => item?.display_id?.includes('Bomb') ?? false;

/** What the player keeps for later, in games 38001 and 38002. What he uses shows in the pond. */
export class Backpack {
  private art: Promise<BackpackPictures> | undefined;
  private operations = 0;
  private items: readonly BackpackItem[] = [];
  /** Bombs that were taken out and not thrown, by their grants. They lie in the backpack again until their time is up. */
  private readonly unthrown = new Map<string, BackpackItem>();
  private offer: { readonly grantId: string; readonly panel: SceneNode } | undefined;

  constructor(
    private readonly room: VoskPond,
    private readonly panels: Panels,
  ) {}

  async open(): Promise<void> {
    const { room } = this;
    if (!room.link.canRequest || room.isInGame) return;
    room.stopAll();
    const reply = (await room.link.request('room.vosk.inventory', { op: 'list' })) as ItemReply;
    if (!this.mayShow) return;
    const [art, available] = await this.readArt();
    if (!this.mayShow) return;
    const items = this.list(reply);
    const panel = this.panels.open('backpack');
    coverScreen(panel);
    showVoskBackpack(panel, {
      art,
      available,
      items,
      onUse: (id) => this.use(id, panel),
      onClose: () => this.panels.close(),
    });
  }

  private list({ items = [] }: ItemReply): readonly BackpackItem[] {
    return (this.items = [...this.unthrown.values(), ...items]);
  }

  /** A bomb has been thrown, or has been paid because nobody threw it. */
  follow({ grantId, reason }: BombReceipt): void {
    if (!this.unthrown.delete(grantId)) return;
    if (this.offer?.grantId === grantId && !this.offer.panel.destroyed) this.panels.close();
    if (reason === 'expiry') this.room.host.mention(TIME_IS_UP);
  }

  /** A bonus game may have begun meanwhile, or the player gone. */
  private get mayShow(): boolean {
    const { link, isInGame } = this.room;
    return link.isCurrent && !isInGame;
  }

  /** Read once. What failed is tried again the next time. */
  private async readArt(): Promise<BackpackPictures> {
    const { artSource } = this.room.art;
    this.art ??= Promise.all([prepareVoskBackpack(artSource), itemPictures(artSource)]);
    try {
      return await this.art;
    } catch (error) {
      this.art = undefined;
      throw error;
    }
  }

  /** Gives what is left. A game that is played in the pond closes the backpack. */
  private async use(itemId: string, panel: SceneNode): Promise<readonly BackpackItem[] | undefined> {
    const { link } = this.room;
    if (!link.canRequest) return undefined;
    if (this.unthrown.has(itemId)) {
      this.offerBomb(itemId);
      return undefined;
    }
    const item = this.items.find(({ id }) => id === itemId);
    const bomb = isBomb(item) && { bombRange: true };
    const operationId = `native_vosk_item_${++this.operations}`;
    const request = { op: 'use', itemId, operationId, ...bomb };
    const reply = (await link.request('room.vosk.inventory', request)) as ItemReply;
    const { grantId, itemKind } = reply.grant ?? {};
    const leaves = typeof grantId === 'string' && (itemKind === 'Bomb' || itemKind === 'Laser');
    if (leaves && !panel.destroyed) this.panels.close();
    if (leaves && itemKind === 'Bomb') {
      this.unthrown.set(grantId, { ...item, id: grantId, content: TAKEN_OUT, expired_time: 0 });
      if (this.mayShow) this.offerBomb(grantId);
    }
    return leaves ? undefined : this.list(reply);
  }

  /** A bomb waits until the player throws it. */
  private offerBomb(grantId: string): void {
    const panel = this.panels.open('item-bomb');
    this.offer = { grantId, panel };
    const box = addBox(panel);
    label(box, '炸弹', 320, 36, 40);
    drawBomb(this.room, box, 136);
    label(box, '开始使用炸弹', 320, 194, 30);
    button(box, '开始', { x: 210, y: 296, width: 180 }, () => this.room.run(this.startBomb(grantId)));
    button(box, '取消', { x: 430, y: 296, width: 180 }, () => this.panels.close());
  }

  private async startBomb(grantId: string): Promise<void> {
    const { link } = this.room;
    if (!link.canRequest) return;
    const operationId = `native_vosk_bomb_start_${++this.operations}`;
    await link.request('room.vosk.inventory', { op: 'bomb-start', grantId, operationId });
    this.panels.close();
  }
}

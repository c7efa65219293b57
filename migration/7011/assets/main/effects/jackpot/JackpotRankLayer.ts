/*
 * Draws the jackpot ranking board: three top places and a scrolling list whose rows are cloned
 * from one template in the prefab. On load it builds the board hidden and hands itself to
 * JackpotRankProxy, which then feeds it through updateData and shows or hides it. While the board
 * is open, update compares the scroll position with the heights in each frame to switch the Top
 * and Down markers.
 */
import { Component, instantiate, ScrollView, UITransform, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import type { JackpotRank } from '../../protocol/messages';
import { I18nTableEnum } from '../../tables/records';
import { onTap, playPress, say, shield } from '../../util/controls';
import { I18nUtil, translate } from '../../util/i18n';
import { CENTS, getCreditString, NumberUtil } from '../../util/numbers';
import { TolmoUtil } from '../../util/TolmoUtil';
import { JackpotRankProxy, type IJackpotRankLayer, type RankList, type RankRow } from './JackpotRankProxy';

const RANK_COUNT = 3;
const ROW_HEIGHT = 48;

const setActive = (root: Node, name: string, isActive: boolean) => {
  const node = root.findByName(name);
  if (node) node.active = isActive;
};

/** One that has won. The player's own is marked. */
class JackpotRankItem extends Component {
  onItemRender({ hitTime, uid, hitAmount, self }: RankRow): void {
    const { node } = this;
    setActive(node, 'Self', self);
    setActive(node, 'Other', !self);
    say(node, 'Date', hitTime);
    say(node, 'Uid', uid);
    say(node, 'TotalAmount', String(hitAmount));
  }
}

/** A place that nobody has is empty. */
function fillTop(place: Node, winner: JackpotRank | undefined): void {
  setActive(place, 'PlayerWin', winner?.self === true);
  say(place, 'ID', winner?.uid ?? '');
  say(place, 'TotalWin', winner ? getCreditString(NumberUtil.multiply(winner.hitAmount, CENTS)) : '');
}

/** Who has won jackpots: the three largest, and a list of the last ones. */
class JackpotRankLayerComponent extends Component implements IJackpotRankLayer {
  root: Node | null = null;
  private content: Node | undefined;
  private row: Node | undefined;

  override onLoad(): void {
    // A root set before loading is kept; the prefab is made only when there is none.
    this.root ??= TolmoUtil.createPrefabNode('JackpotRankBoard', this.node.layer) ?? null;
    if (this.root && !this.root.parent) this.node.addChild(this.root);
    this.build();
    // Comes after build, because updateData returns without drawing while content and row are
    // unset.
    JackpotRankProxy.getInstance().setLayer(this);
  }

  override onDestroy(): void {
    JackpotRankProxy.getInstance().onLayerDestroy(this);
  }

  private build(): void {
    const { root } = this;
    if (!root) return;
    shield(root);
    translate(root);
    root.active = false;
    say(root, 'Nobody', I18nUtil.getTextByID(I18nTableEnum.Jackpot_NoWinners));
    onTap(root.findByName('Close'), () => {
      playPress(false);
      this.hideJackpotRank();
    });
    const list = root.findByName('List');
    this.content = list?.findByName('Content') ?? undefined;
    this.row = this.content?.findByName('Row') ?? undefined;
    if (!list || !this.content || !this.row) return;
    // The row stays in the content as a hidden template for updateData to clone.
    this.row.active = false;
    list.addComponent(ScrollView).content = this.content;
  }

  get isListOpen(): boolean {
    return this.root?.active ?? false;
  }

  showJackpotRank(): void {
    if (this.root) this.root.active = true;
  }

  hideJackpotRank(): void {
    // The proxy also hides the board when its activity ends, and by then the node may have been
    // destroyed.
    if (this.root?.isValid) this.root.active = false;
  }

  updateData({ dateSortedRanks, winnerTop3 }: RankList): void {
    const { root, content, row } = this;
    if (!root || !content || !row) return;
    for (let place = 1; place <= RANK_COUNT; place++) {
      const node = root.findByName(`Ranking_Top${place}`);
      // Places count from 1 and the array from 0. With fewer than three winners the entry is
      // undefined, which clears what an earlier list wrote there.
      if (node) fillTop(node, winnerTop3[place - 1]);
    }
    setActive(root, 'Nobody', dateSortedRanks.length === 0);
    // Skips the first child, which has to be the template row. The slice is a copy, so destroying
    // nodes can't disturb the loop.
    for (const old of content.children.slice(1)) old.destroy();
    for (const [i, rank] of dateSortedRanks.entries()) {
      const item = instantiate(row);
      // Half a row down, then a whole one for each further entry: -24, -72, -120.
      item.setPosition(0, -(i + 0.5) * ROW_HEIGHT);
      content.addChild(item);
      // The clone copies the template's inactive state, so it must be switched on.
      item.active = true;
      item.getComponent(JackpotRankItem)?.onItemRender(rank);
    }
    content.getComponent(UITransform)!.height = dateSortedRanks.length * ROW_HEIGHT;
  }

  /** There is more above, or below. */
  override update(): void {
    const { root, content } = this;
    if (!this.isListOpen || !root || !content?.parent) return;
    const { height } = content.parent.getComponent(UITransform)!;
    // With a view 480 high, a content at y 240 has nothing above; at y 300 it has 60, which is
    // over the slack of 24, so Top shows. If the content is 960 high, 960 - 60 - 480 = 420 remain
    // below, and Down shows too.
    const above = content.position.y - height / 2;
    setActive(root, 'Top', above > ROW_HEIGHT / 2);
    setActive(root, 'Down', content.getComponent(UITransform)!.height - above - height > ROW_HEIGHT / 2);
  }
}

script('JackpotRankLayer', { JackpotRankLayerComponent, JackpotRankItem });

/*
 * The prizes grow: one multiplier after the other strikes the board. What has a depth plays above the screen meanwhile, and
 * says when the growth is over.
 */
import { Tween, tween, Vec3, type Node } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { mirror7011CoinArc } from '../../../../../v2/src/mirror7011/reward-effects';
import { BaseFXBonus3DComponent, type Bonus3DData } from '../effects/bonus/Bonus3DProxy';
import { Bonus3DEvent } from '../effects/events';
import { notify } from '../framework/mvc';
import { Coin3DTableEnum } from '../tables/records';
import { tables } from '../tables/TableProxy';
import { AnimationNode } from '../util/AnimationNode';
import type { Board, Element } from './board';
import { Clips, nodeBelow, showOnly } from './elements';
import type { BoardRecord } from './records';

interface GrowthShow {
  readonly record: BoardRecord;
  /** Told at the end, whatever ends it. */
  readonly callback: { onDone(): void };
  isShown: boolean;
}

interface HitMap<Data> {
  /** The row of the 3D bonus table. */
  readonly show: number;
  /** The node of the multipliers, and the clip of one strike. */
  readonly multipliers: readonly [node: string, clip: string];
  /** Nodes of the map that a step strikes too, each with a clip of its own name. Without this list the growth stops there. */
  readonly struck: (data: Data, step: number) => readonly string[] | undefined;
}

export const showMultiplier = (node: Node, multiplier: number | undefined) =>
  showOnly(node.getChildByName('Bonus_Hit_FNT')?.children ?? [], (name) => name === `Hit_X${multiplier}`);

/** What the growth shows on the board itself. */
export function hitMap<Data extends BoardRecord>(
  board: Board<Data>,
  map: Node,
  { show, multipliers: [display, strike], struck }: HitMap<Data>,
): Element<Data> {
  const effect = new Clips(nodeBelow(map, 'Bonus_Symbol100_FX'));
  const render = new Clips(nodeBelow(map, 'Bonus_Symbol100'));
  const multiplier = new Clips(nodeBelow(map, display));
  const pockets = new Map(
    map.children
      .filter(({ name }) => name.startsWith('Bonus_Hit_RedPocket_0'))
      .map((node) => [node.name, new Clips(node)]),
  );
  const hide = () => {
    for (const clips of [effect, render, multiplier, ...pockets.values()]) clips.hide();
    map.active = false;
  };

  const hit = (step: number): void => {
    const { multiplierShowList } = board.data;
    const names = step < multiplierShowList.length ? struck(board.data, step) : undefined;
    if (!names) return multiplier.hide();
    const by = multiplierShowList[step];
    board.tell('playHit', step);
    for (const name of names) {
      const pocket = pockets.get(name);
      if (pocket) showMultiplier(pocket.node, by);
      pocket?.play(name, () => pocket.hide());
    }
    showMultiplier(multiplier.node, by);
    multiplier.play(strike, () => hit(step + 1));
  };

  return {
    reset: hide,
    readyMultiplierGrowth() {
      const { multiplierShowList } = board.data;
      const over = () => {
        hide();
        // Whatever has been seen of it, the prizes are as they are.
        for (const step of multiplierShowList.keys()) board.tell('playHit', step);
        board.signal('onMultiplierGrowthDone');
      };
      const request: GrowthShow = { record: board.data, callback: { onDone: over }, isShown: false };
      map.active = true;
      notify(Bonus3DEvent.PLAY, { tableEntityID: show, isSelf: true, extra: request } satisfies Bonus3DData);
      showMultiplier(multiplier.node, undefined);
      multiplier.play('Bonus_Hit_FNT_In', () => hit(0));
      render.play('Bonus_Hit_Symbol100_In');
      const flash = (left: number): void =>
        left > 0
          ? effect.play('Bonus_FX_Hit_Loop', () => flash(left - 1))
          : effect.play('Bonus_FX_Hit_Out', () => !request.isShown && over());
      effect.play('Bonus_FX_Hit_In', () => flash(Math.max(1, multiplierShowList.length)));
    },
    onComplete: hide,
  };
}

const COINS = 14;
/** Each strike's coins fly for so many seconds, over the middle of the sea. */
const FLIGHT = { seconds: 1.2, height: 260, near: 120, far: 420 };
const MIDDLE = new Vec3(490, 0, 140);

/** Lets gold spring up at each multiplier. */
class FXBonus3DComponent extends BaseFXBonus3DComponent<GrowthShow> {
  private coins: readonly AnimationNode[] = [];

  protected override initFX(): void {
    const row = tables().getCoin3DTableData(Coin3DTableEnum.Volcano);
    if (!row) return;
    this.coins = Array.from({ length: COINS }, () => {
      const coin = new AnimationNode();
      coin.setData(row.resType, row.resID, this.node);
      return coin;
    });
  }

  protected override playFX(): void {
    const { extra } = this.data;
    extra.isShown = true;
    for (const coin of this.coins) coin.active = false;
    const strikes = Math.max(1, extra.record.multiplierShowList.length);
    tween(this.node)
      .delay(tables().getBonusConfigTableData().drawMultiDelay)
      .call(() => this.strike(strikes))
      .start();
  }

  private strike(left: number): void {
    const { seconds } = FLIGHT;
    for (const [i, coin] of this.coins.entries()) this.fling(coin, (i + Math.random()) / COINS);
    tween(this.node)
      .delay(seconds)
      .call(() => (left > 1 ? this.strike(left - 1) : this.leave()))
      .start();
  }

  private leave(): void {
    tween(this.node)
      .delay(tables().getBonus3DConfigTableData().drawOutDelay)
      .call(() => this.onComplete())
      .start();
  }

  private fling(coin: Node, turn: number): void {
    const { seconds, height, near, far } = FLIGHT;
    const angle = turn * 2 * Math.PI;
    const distance = near + Math.random() * (far - near);
    const end = new Vec3(MIDDLE.x + Math.cos(angle) * distance, 0, MIDDLE.z + Math.sin(angle) * distance);
    coin.active = true;
    tween(coin)
      .to(seconds, {}, { onUpdate: (_, share) => coin.setWorldPosition(mirror7011CoinArc(MIDDLE, end, height, share)) })
      .call(() => (coin.active = false))
      .start();
  }

  protected override onCompleteFX(): void {
    for (const coin of this.coins) Tween.stopAllByTarget(coin);
    this.data.extra.callback.onDone();
  }
}

script('Bonus3D', { FXBonus3DComponent });

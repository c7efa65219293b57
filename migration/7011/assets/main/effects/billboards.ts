/*
 * Billboards announce what is coming: a boss, or another sea. Targets ask for their own when they are about to appear, the waves
 * for theirs when they begin.
 */
import { script } from '../../../../../hosted/engine/script';
import { FlowControlEvent } from '../battle/waves/events';
import { notify, RootMediator, type EventMap } from '../framework/mvc';
import { BillboardTableEnum } from '../tables/records';
import type { BattleBGTableData } from '../tables/records/scenery';
import type { WaveRow } from '../tables/records/waves';
import { tables } from '../tables/TableProxy';
import { AnimationNode } from '../util/AnimationNode';
import { SpriteUtil } from '../util/table-art';
import { BillboardEvent, SceneBillboardEvent, type BillboardData } from './events';
import { SceneBillboardProxy } from './kinds';
import { isBonusBundleReady } from './shows/bonus-bundles';
import { PresentationComponent } from './presentation';
import { SoundEvent } from './sound/events';

type WaveNews = readonly [row: WaveRow | undefined, background: BattleBGTableData | undefined, turn: number];

/** A wave's first billboard. What changes the sea hangs on a layer of its own. */
function announceWave([row, background, turn]: WaveNews): void {
  const [id = 0] = row?.billboardIDArray ?? [];
  if (id <= 0) return;
  const isOfSea = id === BillboardTableEnum.ChangeScene;
  // The sea isn't announced before all that swims in it can be shown.
  if (isOfSea && !isBonusBundleReady()) return;
  const data: BillboardData = { tableEntityID: id, extra: [background?.nextID ?? 0, turn] };
  notify((isOfSea ? SceneBillboardEvent : BillboardEvent).PLAY, data);
}

export class WaveBillboardMediator extends RootMediator {
  static override readonly NAME = 'WaveBillboardMediator';

  override registerNotification(): EventMap {
    return { [FlowControlEvent.MODIFY_FC_VALUE_COMPLETE]: announceWave };
  }
}

const BEYOND = 10_000;

/** Plays its model's "animation" once. */
class BossFXBillboardComponent extends PresentationComponent<BillboardData> {
  private model: AnimationNode | undefined;

  /** Any billboard may be asked for on either layer. */
  protected get events(): typeof BillboardEvent | typeof SceneBillboardEvent {
    const sea = SceneBillboardProxy.getInstance().getLayer()?.getRootNode();
    return sea && this.node.parent === sea ? SceneBillboardEvent : BillboardEvent;
  }

  protected override initFX(): void {
    const row = tables().getBillboardTableData(this.data.tableEntityID)!;
    this.model = new AnimationNode();
    this.model.setData(row.resType, row.resID, this.node);
    const hang = (slot: string, sprite: number) => {
      const node = this.model!.slot(slot);
      if (!node) return;
      // Out of sight, until the model takes it along in the next frame.
      node.setPosition(BEYOND, 0);
      SpriteUtil.attachSpriteNodeByID(sprite, node);
    };
    hang(row.titleSlotName, row.titleSpriteID);
    hang(row.xerSlotName, row.xerSpriteID);
  }

  protected playFX(): void {
    const { soundID } = tables().getBillboardTableData(this.data.tableEntityID)!;
    // Beneath those that are there already.
    this.node.siblingIndex = 0;
    if (soundID > 0) notify(SoundEvent.PLAY, soundID);
    this.scheduleOnce(() => this.onComplete(), this.model!.play('animation'));
  }

  protected override onCompleteFX(): void {
    this.model?.stop();
  }
}

script('Billboards', { BossFXBillboardComponent });

/* The two treasure bowls in the sea, and what keeps the player's hands off while they are open. */
import { Animation, Component, type Node, type Vec3 } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { notify } from '../../framework/mvc';
import { BaseResourceTypeEnum } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { AnimationNode } from '../../util/AnimationNode';
import { Logger } from '../../util/Logger';
import { JackpotEvent } from '../jackpot/events';
import { lockLayerOf } from '../lock-layer';
import { followExtras } from '../sea/extras';
import { SoundEvent } from '../sound/events';
import type { BowlMoves } from './BowlSequence';
import { JuBaoPenEvent } from './events';
import { JuBaoPenProxy } from './JuBaoPenProxy';
import { SIDES, type Side } from './outcome';

/** A level's number in the clips counts from 1. */
const idle = (level: number) => `IDLE_LV${level + 1}`;
const upgrade = (level: number) => `UP_LV${level + 1}`;
const OPEN = 'WIN_BONUS';
const BACK = 'IN_LV1';
const SOUNDS = { upgrade: 2203, open: 2001, back: 2102 };

/** The clips of a bowl call these. */
class JuBaoPenEventComponent extends Component {
  showBonus(): void {
    if (!JuBaoPenProxy.getInstance().isTestSequencePlaying()) notify(JuBaoPenEvent.SHOW_BONUS);
  }

  JPOut(): void {
    notify(JackpotEvent.ON_JACKPOT_BOARD_HIDE);
  }

  JPIn(): void {
    notify(JackpotEvent.ON_JACKPOT_BOARD_SHOW);
  }
}

/** Marks the place in a bowl to which its coins fly. */
class JuBaoPenCollectPoint extends Component {}

export class JuBaoPenLayerComponent extends Component implements BowlMoves {
  /** Where the bowls stand. */
  juBaoBlue: Node | null = null;
  juBaoGreen: Node | null = null;
  private readonly bowls = new Map<Side, AnimationNode>();

  override onLoad(): void {
    const { resID_0, resID_1 } = tables().getJuBaoPenConfigTableData();
    this.stand('blue', this.juBaoBlue, resID_0);
    this.stand('green', this.juBaoGreen, resID_1);
    JuBaoPenProxy.getInstance().setLayer(this);
  }

  override onDestroy(): void {
    JuBaoPenProxy.getInstance().onLayerDestroy(this);
  }

  private stand(side: Side, place: Node | null, resID: number): void {
    if (!place) return Logger.e(`There is no place for the ${side} bowl`, this);
    const bowl = new AnimationNode();
    bowl.setData(BaseResourceTypeEnum.PREFAB, resID, place);
    bowl.getComponentInChildren(Animation)?.node.addComponent(JuBaoPenEventComponent);
    followExtras(bowl);
    this.bowls.set(side, bowl);
  }

  getCollectPoint(side: Side): Vec3 | undefined {
    return this.bowls.get(side)?.getComponentInChildren(JuBaoPenCollectPoint)?.node.worldPosition.clone();
  }

  /** A clip that a bowl doesn't have is over in the next frame. */
  play(side: Side, clip: string, ended: () => void): void {
    const seconds = this.bowls.get(side)?.play(clip);
    if (seconds === 0) Logger.e(`Animation ${clip} not available`, this);
    this.scheduleOnce(ended, seconds ?? 0);
  }

  idle(side: Side, level: number): void {
    this.bowls.get(side)?.play(idle(level), true);
  }

  upgrade(side: Side, level: number, isHeard: boolean, ended: () => void): void {
    if (isHeard) notify(SoundEvent.PLAY, SOUNDS.upgrade);
    this.play(side, upgrade(level), () => {
      this.idle(side, level);
      ended();
    });
  }

  open(side: Side, ended: () => void): void {
    notify(SoundEvent.PLAY, SOUNDS.open);
    this.play(side, OPEN, ended);
  }

  comeBack(side: Side, ended: () => void): void {
    notify(SoundEvent.PLAY, SOUNDS.back);
    this.play(side, BACK, () => {
      this.idle(side, 0);
      notify(JuBaoPenEvent.IN_LV1_COMPLETED);
      ended();
    });
  }

  /** Whatever the bowls were doing, nobody is called back. */
  halt(): void {
    this.unscheduleAllCallbacks();
  }

  /** Both bowls show a clip, for developers. */
  playBoth(clip: string, ended: () => void): void {
    const seconds = SIDES.map((side) => this.bowls.get(side)?.play(clip) ?? 0);
    this.scheduleOnce(ended, Math.max(...seconds));
  }
}

/** Takes all touches while the bowls have the screen. */
class JuBaoPenLockLayerComponent extends lockLayerOf(() => JuBaoPenProxy.getInstance()) {}

script('JuBaoPenLayer', {
  JuBaoPenLayerComponent,
  JuBaoPenEventComponent,
  JuBaoPenLockLayerComponent,
  JuBaoPenCollectPoint,
});

/*
 * Moves targets by playing an animation clip on their node instead of computing places. Idle finds
 * the clip, starts it at the right moment and passes to Move, which waits for its end. Hurt lets
 * the boss perform and then returns it to Move, and Die stops all players and fades the target
 * out. A life ends with ON_PLAY_DONE, sent by Move when the clip finishes or by Die after the
 * fade.
 */
import { Animation, AnimationClip, Tween, type Node } from '../../../../../../hosted/engine';
import { notify, registerClasses } from '../../framework/mvc';
import { SymbolStateTableEnum as State, SymbolTableEnum } from '../../tables/records';
import { tables, TableUtil } from '../../tables/TableProxy';
import { Logger } from '../../util/Logger';
import { TolmoUtil } from '../../util/TolmoUtil';
import type { Strategy } from '../entities/EntitySystem';
import { SymbolEvent } from './events';
import { partsOf } from './swimming';

/*
 * Targets whose way is a clip: it carries them through the sea, and its events tell their performances.
 */

/** The boss's own part, as far as it is asked here. */
export interface BossPart {
  onHitAnimationFinishedCallback?: () => void;
  isWin: boolean;
  checkAndPlayHitAnimation(): void;
  showHurtFx(): void;
}

/** Hides the extra effects of what belongs to others. */
interface ExtraEffects {
  setIsOther(isOther: boolean): void;
  handleOther(): void;
}

class Path3DInitSymbolStrategy implements Strategy {
  enable(node: Node): void {
    node.active = false;
    notify(SymbolEvent.MODIFY_READY_GO_IN_SYMBOL, node);
    partsOf(node).symbol.setStatus(State.Idle);
  }
}

export class Path3DIdleSymbolStrategy implements Strategy {
  enable(node: Node): void {
    const { symbol, feature } = partsOf(node);
    feature.playParticle();
    feature.showRing();
    const { symbolPathEntityID, elapsedTime, fcElapsedTime } = symbol.getData();
    // A missing path row, a missing name and a name of 'null' all end up in the same branch below.
    const { clipName = 'null' } = tables().getSymbolPathTableData(symbolPathEntityID) ?? {};
    const clip = TableUtil.isNull(clipName) ? undefined : TolmoUtil.createAnimationClip(clipName);
    if (!clip) {
      Logger.e(
        `Clip name does not exist or is 'null'. Unable to create animation for symbolPathEntityID: ${symbolPathEntityID}`,
      );
      // Without a clip no finish would ever be reported, so the target is given up at once, still
      // hidden.
      return notify(SymbolEvent.ON_PLAY_DONE, node);
    }
    const player = node.getComponent(Animation) ?? node.addComponent(Animation);
    const state = player.addClip(clip);
    state.wrapMode = AnimationClip.WrapMode.Normal;
    player.defaultClip = clip;
    player.playOnLoad = false;
    node.active = true;
    player.play(clip.name);
    // Whoever comes later sees it where the others do.
    const late = elapsedTime - fcElapsedTime;
    // Lateness is held to the clip's length: in a clip of 48 seconds, 5 stays 5 and 60 becomes 48.
    if (late > 0) state.setTime(Math.min(late, state.duration));
    symbol.setStatus(State.Move);
  }
}

/** The clip carries it; with the clip's end its life is over. */
class Path3DMoveSymbolStrategy implements Strategy {
  private node: Node | undefined;

  enable(node: Node): void {
    // Move begins again after each hurt. Without this check every return would add a listener, and
    // the end would be announced several times.
    if (this.node) return;
    this.node = node;
    const player = node.getComponent(Animation);
    player?.once(Animation.EventType.FINISHED, () => {
      // A dying target announces its own end in onComplete, so the clip's end mustn't do it too.
      if (!partsOf(node).symbol.isDeath()) notify(SymbolEvent.ON_PLAY_DONE, node);
    });
  }
}

export class Path3DHurtSymbolStrategy implements Strategy {
  private node: Node | undefined;

  enable(node: Node): void {
    this.node = node;
    const { symbol, feature } = partsOf(node);
    if (feature.tempSyncData && !feature.tempSyncData.isSelf) {
      const extras = node.getComponent('ExManager') as ExtraEffects | null;
      extras?.setIsOther(true);
      extras?.handleOther();
    }
    // Other kinds stay in Hurt until something else changes their status.
    if (symbol.getData().tableEntityID !== SymbolTableEnum.Symbol_100) return;
    const boss = node.getComponent('Symbol100SymbolComponent') as BossPart | null;
    // With no part to perform, it goes straight back to Move rather than being stuck in Hurt.
    if (!boss) return this.finish();
    // Set before the animation is asked for, so that even one that finishes at once finds its
    // callback.
    boss.onHitAnimationFinishedCallback = () => this.finish();
    boss.checkAndPlayHitAnimation();
    if (boss.isWin) boss.showHurtFx();
  }

  private finish(): void {
    const { symbol } = partsOf(this.node!);
    // The boss may have begun to die during the animation; putting it back to Move would undo
    // that.
    if (symbol.getStatus() === State.Hurt) symbol.setStatus(State.Move);
    else Logger.w(`status is not Hurt, current status: ${symbol.getStatus()}`);
  }
}

class Path3DDieSymbolStrategy implements Strategy {
  private node!: Node;

  enable(node: Node): void {
    this.node = node;
    const { feature } = partsOf(node);
    this.halt();
    feature.hideShadowPublic();
    feature.stopRender();
    feature.normal();
    // Comes before the fade, so that it can't stop a tween which the fade itself puts on the node.
    Tween.stopAllByTarget(node);
    feature.stopParticle();
    feature.hideRing();
    this.onAnimationEvent();
  }

  private halt(): void {
    for (const player of this.node.getComponentsInChildren(Animation)) player.stop();
  }

  onAnimationEvent(): void {
    const { feature } = partsOf(this.node);
    this.halt();
    // The strategy passes itself as the options, and its onComplete runs when the fade is over.
    // That is why the node is kept in a field.
    feature.fadeOut(this);
    feature.dissolveEnd();
  }

  onComplete(): void {
    partsOf(this.node).symbol.setStatus(State.None);
    notify(SymbolEvent.ON_PLAY_DONE, this.node);
  }
}

registerClasses({
  Path3DInitSymbolStrategy,
  Path3DIdleSymbolStrategy,
  Path3DMoveSymbolStrategy,
  Path3DHurtSymbolStrategy,
  Path3DDieSymbolStrategy,
});

/* What the game's art does by itself. Prefabs name these components and set their fields. */
import {
  Component,
  ParticleSystem,
  type Material,
  type Node,
  type ParticleSystem2D,
} from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { NumberUtil } from '../../util/numbers';
import { ExCtrlProxy } from '../sea/extras';

/** Lets clips begin particles anew. */
class MyPrefabController extends Component {
  myParticle: ParticleSystem2D | null = null;

  playParticle(): void {
    const { myParticle: particle } = this;
    if (!particle?.enabledInHierarchy) return;
    try {
      particle.stopSystem();
      this.scheduleOnce(() => {
        if (particle.isValid && particle.node.activeInHierarchy) particle.resetSystem();
      });
    } catch (error) {
      console.warn('粒子播放失敗，相容性安全攔截:', error);
    }
  }
}

/** Tells a material how late it is. */
class MatcapTime extends Component {
  mat: Material | null = null;
  private _time = 0;

  override update(seconds: number): void {
    if (!this.mat) return;
    this._time += seconds;
    this.mat.setProperty('time', this._time);
  }
}

/** At the mouth of a cannon: what is to be seen of each shot, and of some more. */
export class FireEffectComponent extends Component {
  /** So many shots lie between two with the random part. */
  triggerMin = 2;
  triggerMax = 4;
  /** Milliseconds for which the model part of a shot is there. */
  gunNodeTimeoutMs = 120;
  disabled = false;
  nodeFBX: Node | null = null;
  nodeEX: Node | null = null;
  nodeRandom: Node | null = null;
  particleGroups: Record<'ex' | 'random' | 'other', readonly ParticleSystem[]> = { ex: [], random: [], other: [] };
  private triggerCount = 1;
  private currentCount = 0;
  private _gunNodeTimeoutId: ReturnType<typeof setTimeout> | undefined;

  override onLoad(): void {
    const part = (name: string) => this.node.getChildByName(name);
    [this.nodeFBX, this.nodeEX, this.nodeRandom] = [part('FBX'), part('EX'), part('Random')];
    const systems = (node: Node | null) => node?.getComponentsInChildren(ParticleSystem) ?? [];
    const [ex, random] = [systems(this.nodeEX), systems(this.nodeRandom)];
    const other = systems(this.node).filter((system) => !ex.includes(system) && !random.includes(system));
    this.particleGroups = { ex, random, other };
    if (this.nodeFBX) this.nodeFBX.active = false;
  }

  fire(): void {
    if (this.disabled || !this.node.activeInHierarchy) return;
    const { ex, random, other } = this.particleGroups;
    const shown = [...other, ...(ExCtrlProxy.getInstance().canPerformEx() ? ex : [])];
    if (++this.currentCount >= this.triggerCount) {
      this.currentCount = 0;
      this.triggerCount = NumberUtil.getRandomValueByClosedRange(this.triggerMin, this.triggerMax);
      shown.push(...random);
    }
    for (const system of shown) {
      system.stop();
      system.play();
    }
    this.flash();
  }

  private flash(): void {
    const { nodeFBX } = this;
    if (!nodeFBX) return;
    clearTimeout(this._gunNodeTimeoutId);
    nodeFBX.active = true;
    this._gunNodeTimeoutId = setTimeout(() => nodeFBX.isValid && (nodeFBX.active = false), this.gunNodeTimeoutMs);
  }

  override onDestroy(): void {
    clearTimeout(this._gunNodeTimeoutId);
  }
}

script('ArtComponents', { MyPrefabController, MatcapTime, FireEffectComponent });

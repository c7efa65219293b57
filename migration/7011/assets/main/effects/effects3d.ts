import { ParticleSystem } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { tables } from '../tables/TableProxy';
import { AnimationNode } from '../util/AnimationNode';
import { playFirst } from '../../../room/art/pieces';
import { Effect3DEvent, type Effect3DData } from './events';
import { PresentationComponent } from './presentation';

const LONGEST = 3;

/** Nets of bullets, and what is left of targets: all that its model does, once. */
class FXEffect3DComponent extends PresentationComponent<Effect3DData> {
  protected readonly events = Effect3DEvent;

  protected override initFX(): void {
    const row = tables().getEffect3DTableData(this.data.tableEntityID);
    if (row) new AnimationNode().setData(row.resType, row.resID, this.node);
  }

  protected playFX(): void {
    const { position, angle, scale = 1, elapsedTime = 0 } = this.data;
    this.node.setWorldPosition(position.x, position.y, position.z);
    this.node.setRotationFromEuler(angle?.x ?? 0, angle?.y ?? 0, angle?.z ?? 0);
    this.node.setScale(scale, scale, scale);
    const systems = this.node.getComponentsInChildren(ParticleSystem);
    for (const system of systems) system.play();
    playFirst(this.node);
    this.schedule(() => {
      if (!systems.some(({ isPlaying }) => isPlaying)) this.onComplete();
    }, 0.25);
    this.scheduleOnce(() => this.onComplete(), elapsedTime + LONGEST);
  }

  protected override onCompleteFX(): void {
    for (const system of this.node.getComponentsInChildren(ParticleSystem)) system.stop();
  }
}

script('Effects3D', { FXEffect3DComponent });

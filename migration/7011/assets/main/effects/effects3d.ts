/*
 * Plays particle effects at a place in the world until they have run out. The model of the table's
 * row is built once, and its particle systems are remembered with their first colours. Each show
 * then fades them for its owner, places the node and starts the active systems. A timer ends the
 * show when none of them plays any longer, or at a time limit.
 */
import { Color, ParticleSystem } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { tables } from '../tables/TableProxy';
import { AnimationNode } from '../util/AnimationNode';
import { playFirst } from '../../../room/art/pieces';
import { Effect3DEvent, type Effect3DData } from './events';
import { opacityOf, PresentationComponent } from './presentation';
import { followExtras } from './sea/extras';

const LONGEST = 3;

/** Nets of bullets, and what is left of targets: all that its model does, once. */
class FXEffect3DComponent extends PresentationComponent<Effect3DData> {
  protected readonly events = Effect3DEvent;
  private readonly systems = new Map<ParticleSystem, Color | null>();
  private shown = 255;

  protected override initFX(): void {
    const row = tables().getEffect3DTableData(this.data.tableEntityID);
    if (row) new AnimationNode().setData(row.resType, row.resID, this.node);
    for (const system of this.node.getComponentsInChildren(ParticleSystem)) this.systems.set(system, system.startColor);
  }

  /** The next to use this node may be the player himself. */
  private fadeTo(opacity: number): void {
    if (opacity === this.shown) return;
    this.shown = opacity;
    // Alpha is reckoned from the remembered colour, not the present one, so fades do not add up:
    // 200 at opacity 128 gives about 100, and opacity 255 brings back 200.
    for (const [system, colour] of this.systems)
      if (colour) system.startColor = new Color(colour.r, colour.g, colour.b, (colour.a * opacity) / 255);
  }

  protected playFX(): void {
    const { tableEntityID, position, angle, scale = 1, elapsedTime = 0, self = true } = this.data;
    const row = tables().getEffect3DTableData(tableEntityID);
    if (row) this.fadeTo(opacityOf(row, self));
    this.node.setWorldPosition(position.x, position.y, position.z);
    this.node.setRotationFromEuler(angle?.x ?? 0, angle?.y ?? 0, angle?.z ?? 0);
    this.node.setScale(scale, scale, scale);
    followExtras(this.node, !self);
    const systems = Array.from(this.systems.keys()).filter(({ node }) => node.activeInHierarchy);
    for (const system of systems) system.play();
    playFirst(this.node);
    this.schedule(() => {
      if (!systems.some(({ isPlaying }) => isPlaying)) this.onComplete();
    }, 0.25);
    // The upper limit, for systems that loop and would never stop by themselves: an `elapsedTime`
    // of 2 ends the show after 5 seconds at the latest.
    this.scheduleOnce(() => this.onComplete(), elapsedTime + LONGEST);
  }

  protected override onCompleteFX(): void {
    for (const system of this.systems.keys()) system.stop();
  }
}

script('Effects3D', { FXEffect3DComponent });

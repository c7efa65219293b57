/*
 * Adds up the particles on screen from a set of systems that others register and take out again.
 * The numbers are gathered in `update`, once a frame, so the getters return what the last enabled
 * frame has found and count nothing themselves. `setMonitoring` switches this work on and off; the
 * manager starts switched off.
 */
import { Component, director, Node, type ParticleSystem } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';

/** Counts the particles of all systems that it knows, for developers who want to see them. */
export class ParticleSystemManager extends Component {
  private static manager: ParticleSystemManager | undefined;
  private readonly systems = new Set<ParticleSystem>();
  private active = 0;
  private total = 0;

  /** It lies in the scene, and rests until it is wanted. */
  static getInstance(): ParticleSystemManager {
    // A destroyed manager is no longer valid, so a new one with an empty set takes its place.
    if (ParticleSystemManager.manager?.isValid) return ParticleSystemManager.manager;
    const node = new Node('ParticleSystemManager');
    director.getScene()?.addChild(node);
    const manager = node.addComponent(ParticleSystemManager);
    manager.enabled = false;
    return (ParticleSystemManager.manager = manager);
  }

  registerParticleSystem(system: ParticleSystem): void {
    this.systems.add(system);
  }

  unregisterParticleSystem(system: ParticleSystem): void {
    this.systems.delete(system);
  }

  unregisterAllPS(): void {
    this.systems.clear();
    this.active = this.total = 0;
  }

  getActivePSCount(): number {
    return this.active;
  }

  getTotalParticleCount(): number {
    return this.total;
  }

  setMonitoring(isOn: boolean): void {
    this.enabled = isOn;
  }

  override update(): void {
    const shown = Array.from(this.systems).filter(({ enabledInHierarchy }) => enabledInHierarchy);
    this.active = shown.filter(({ isPlaying }) => isPlaying).length;
    // Systems that have stopped playing still add the particles they have left.
    this.total = shown.reduce((sum, { particleCount }) => sum + particleCount, 0);
  }
}

script('ParticleSystemManager', { ParticleSystemManager });

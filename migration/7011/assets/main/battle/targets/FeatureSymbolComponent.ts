/*
 * Changes how a target looks by switching child nodes on and off, tinting materials and tweening
 * the size of its body. reset gathers the mesh renderers once, and the tint and the rings work on
 * those cached lists until beforeRecycle empties them. Sizes and the flash time come from the
 * table row that SymbolComponent holds, so that part has to be reset before this one. A flash is
 * counted down in update, while resizing and fading run as tweens on the body, where a new one
 * first stops the one before. It also remembers which other target's end has hurt this one.
 */
import {
  Color,
  Component,
  MeshRenderer,
  type Node,
  ParticleSystem,
  tween,
  Tween,
} from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import type { SCSyncProtocolData } from '../../protocol/sync';
import { SymbolStateTableEnum } from '../../tables/records';
import { SymbolComponent, type ReusedPart } from './SymbolComponent';

const RING = 'Fx_Md_SymbolRing_Main';
const SCALE_SECONDS = 0.5;
const FADE_SECONDS = 0.35;
const FLASH = new Color(255, 120, 110, 255);

/** Who waits for a target that fades away. */
export interface FadeListener {
  onComplete(): void;
}

/** What is to be seen of a target besides its swimming: rings, sparks, hits, its size and its end. */
export class FeatureSymbolComponent extends Component implements ReusedPart {
  /** The hit that has killed it. */
  tempSyncData: SCSyncProtocolData | undefined;
  private meshes: readonly MeshRenderer[] = [];
  private rings: readonly MeshRenderer[] = [];
  private otherTarget: Node | undefined;
  private flashing = 0;
  private isInField = true;

  private get target(): SymbolComponent {
    return this.getComponent(SymbolComponent)!;
  }

  /** The part that grows and shrinks. */
  private get body(): Node | null {
    // SymbolProxy gives the body the same enumName when it builds the node; under another name it
    // would not be found, and resizing would be skipped.
    return this.node.getChildByName(this.target.getSymbolTableData().enumName);
  }

  reset(): void {
    this.meshes = this.node.getComponentsInChildren(MeshRenderer);
    // Names are trimmed first, so a ring whose node name carries stray spaces still counts.
    this.rings = this.meshes.filter(({ node }) => node.name.trim() === RING);
    this.tempSyncData = this.otherTarget = undefined;
    this.isInField = true;
    // Needs the meshes gathered above, since it paints just those.
    this.normal();
    this.normalScale();
    // The last one may have been swept away.
    this.body?.setPosition(0, 0, 0);
  }

  beforeRecycle(): void {
    // What the last target has waited for is none of the next one's.
    this.unscheduleAllCallbacks();
    // A tween left running would go on resizing a resting node, and a fade would still call its
    // old listener.
    if (this.body) Tween.stopAllByTarget(this.body);
    this.rings = this.meshes = [];
    this.tempSyncData = this.otherTarget = undefined;
  }

  // ── Sparks, rings, shadow ──────────────────────────────────────────────────────────────────────────────────────────

  playParticle(): void {
    this.switchParticles(true);
  }

  stopParticle(): void {
    this.switchParticles(false);
  }

  private switchParticles(on: boolean): void {
    // Switches whole nodes, so whatever else hangs on or below a node with particles appears and
    // vanishes with them.
    for (const { node } of this.node.getComponentsInChildren(ParticleSystem)) node.active = on;
  }

  showRing(): void {
    for (const { node } of this.rings) node.active = true;
  }

  hideRing(): void {
    for (const { node } of this.rings) node.active = false;
  }

  showShadowPublic(): void {
    this.switchShadow(true);
  }

  hideShadowPublic(): void {
    this.switchShadow(false);
  }

  private switchShadow(on: boolean): void {
    const shadow = this.node.findByName('Shadow');
    if (shadow) shadow.active = on;
  }

  // ── Size ───────────────────────────────────────────────────────────────────────────────────────────────────────────

  /** It may have another size outside the field. */
  follow(isInField: boolean): void {
    // reset sets the inside scale and isInField to true, so a first call from inside does nothing.
    // A tween starts just when the edge is crossed, not in every frame.
    if (isInField === this.isInField) return;
    this.isInField = isInField;
    if (isInField) this.inBoundary();
    else this.outBoundary();
  }

  inBoundary(): void {
    this.scaleTo(this.target.getSymbolTableData().scale);
  }

  outBoundary(): void {
    this.scaleTo(this.target.getSymbolTableData().outScale);
  }

  private scaleTo(scale: number): void {
    const { body } = this;
    if (!body) return;
    // Crossing back within the half second starts from the size reached so far instead of having
    // two tweens pull at one scale.
    Tween.stopAllByTarget(body);
    tween(body)
      .to(SCALE_SECONDS, { scale: { x: scale, y: scale, z: scale } })
      .start();
  }

  normalScale(): void {
    const { scale } = this.target.getSymbolTableData();
    this.body?.setScale(scale, scale, scale);
  }

  // ── Hits and the end ───────────────────────────────────────────────────────────────────────────────────────────────

  /** It flashes where a shot has hit. */
  startRender(): void {
    // A further hit starts the time afresh and does not add to it.
    this.flashing = this.target.getSymbolTableData().hitRenderTime;
    this.paint(FLASH);
  }

  stopRender(): void {
    if (this.flashing > 0) this.normal();
    this.flashing = 0;
  }

  /** As it was made. */
  normal(): void {
    this.paint(Color.WHITE);
  }

  private paint(color: Readonly<Color>): void {
    for (const mesh of this.meshes)
      for (const index of mesh.materials.keys()) mesh.getMaterialInstance(index).setProperty('mainColor', color);
  }

  override update(seconds: number): void {
    if (this.flashing <= 0) return;
    // With a hitRenderTime of 0.2 and frames of 0.15 seconds, 0.05 is left after the first frame
    // and -0.1 after the second, which paints white once; later frames return early.
    this.flashing -= seconds;
    if (this.flashing <= 0) this.normal();
  }

  fadeOut(listener: FadeListener): void {
    const { body } = this;
    // Without a body there is nothing to shrink, so the listener is told at once and does not wait
    // for ever.
    if (!body) return listener.onComplete();
    Tween.stopAllByTarget(body);
    tween(body)
      .to(FADE_SECONDS, { scale: { x: 0, y: 0, z: 0 } }, { easing: 'quadIn' })
      .call(() => listener.onComplete())
      .start();
  }

  dissolveEnd(): void {
    this.stopParticle();
  }

  /** Another target's end takes this one along. */
  setOtherDie(target: Node): void {
    // Stored before the status changes, because setStatus enables the Hurt phase before it
    // returns, and isOtherHurt must already be true by then.
    this.otherTarget = target;
    this.target.setStatus(SymbolStateTableEnum.Hurt);
  }

  isOtherHurt(): boolean {
    return this.otherTarget !== undefined;
  }

  getTarget(): Node | undefined {
    return this.otherTarget;
  }
}

script('FeatureSymbolComponent', { FeatureSymbolComponent });

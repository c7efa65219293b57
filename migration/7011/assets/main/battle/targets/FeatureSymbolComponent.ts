import {
  Color,
  Component,
  MeshRenderer,
  Node,
  ParticleSystem,
  Label,
  BoxCollider,
  tween,
  Tween,
} from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import type { SCSyncProtocolData } from '../../protocol/sync';
import { SymbolStateTableEnum } from '../../tables/records';
import { Logger } from '../../util/Logger';
import { TolmoUtil } from '../../util/TolmoUtil';
import { SymbolComponent, type ReusedPart } from './SymbolComponent';
import type { SymbolData } from './SymbolData';

/** What developers may see of targets. */
export const SymbolConfig = { poolWidth: 960, poolHeight: 540, showSN: false, showCollisionRect: false };

const RING = 'Fx_Md_SymbolRing_Main';
const SCALE_SECONDS = 0.5;
const FADE_SECONDS = 0.35;
const FLASH = new Color(255, 120, 110, 255);
const BOX_COLOR = new Color(255, 255, 0, 128);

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
  private label: Node | undefined;
  private box: Node | undefined;

  private get target(): SymbolComponent {
    return this.getComponent(SymbolComponent)!;
  }

  /** The part that grows and shrinks. */
  private get body(): Node | null {
    return this.node.getChildByName(this.target.getSymbolTableData().enumName);
  }

  reset(data: SymbolData): void {
    this.meshes = this.node.getComponentsInChildren(MeshRenderer);
    this.rings = this.meshes.filter(({ node }) => node.name.trim() === RING);
    this.tempSyncData = this.otherTarget = undefined;
    this.normal();
    this.normalScale();
    if (Logger.debug) this.showForDevelopers(data);
  }

  beforeRecycle(): void {
    // What the last target has waited for is none of the next one's.
    this.unscheduleAllCallbacks();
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

  inBoundary(): void {
    this.scaleTo(this.target.getSymbolTableData().scale);
  }

  outBoundary(): void {
    this.scaleTo(this.target.getSymbolTableData().outScale);
  }

  private scaleTo(scale: number): void {
    const { body } = this;
    if (!body) return;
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
    this.flashing -= seconds;
    if (this.flashing <= 0) this.normal();
  }

  fadeOut(listener: FadeListener): void {
    const { body } = this;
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
    this.otherTarget = target;
    this.target.setStatus(SymbolStateTableEnum.Hurt);
  }

  isOtherHurt(): boolean {
    return this.otherTarget !== undefined;
  }

  getTarget(): Node | undefined {
    return this.otherTarget;
  }

  // ── For developers ─────────────────────────────────────────────────────────────────────────────────────────────────

  private showForDevelopers({ logMessage }: SymbolData): void {
    const box = this.node.getComponentInChildren(BoxCollider);
    if (!box) return;
    if (!this.box) {
      this.box = TolmoUtil.createPrefabNode('BoxArea', this.node.layer);
      if (this.box) {
        this.box.setScale(box.size);
        box.node.addChild(this.box);
        this.box.getComponentInChildren(MeshRenderer)?.getMaterialInstance().setProperty('mainColor', BOX_COLOR);
      }
    }
    if (this.box) this.box.active = SymbolConfig.showCollisionRect;
    if (!this.label) {
      this.label = new Node('MsgLabel');
      this.label.layer = this.node.layer;
      this.label.addComponent(Label);
      this.label.setPosition(0, box.size.y + 20, 0);
      this.node.addChild(this.label);
    }
    this.label.getComponent(Label)!.string = logMessage;
    this.label.active = SymbolConfig.showSN;
  }

  disableMsg(): void {
    if (this.label) this.label.active = false;
  }
}

script('FeatureSymbolComponent', { FeatureSymbolComponent });

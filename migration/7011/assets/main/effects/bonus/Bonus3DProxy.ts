import { BoxCollider, Camera, director, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { tables } from '../../tables/TableProxy';
import { Bonus3DEvent, type PlayRecord } from '../events';
import { layerOf, mediatorOf, PresentationComponent, PresentationProxy } from '../presentation';

/** A part of a board that has a depth of its own. Boards ask for it, and say in `extra` what it is to do. */
export interface Bonus3DData<Extra = unknown> extends PlayRecord {
  readonly isSelf: boolean;
  readonly extra: Extra;
}

const CAMERA = 'Bonus3DCamera';

/** Boards' parts lie above the flat screen, where a camera of their own sees them while there are any. */
export class Bonus3DProxy extends PresentationProxy<Bonus3DData> {
  static override readonly NAME = 'Bonus3DProxy';
  protected readonly kind = {
    events: Bonus3DEvent,
    row: (id: number) => tables().getBonus3DTableData(id),
    config: () => ({ moduleLimit: 0, enableRecycleLimit: false }),
    layer: 'BONUS_3D',
  } as const;
  private camera: Camera | undefined;

  protected override begin(): void {
    const cameras = director.getScene()?.getComponentsInChildren(Camera) ?? [];
    this.camera = cameras.find(({ node }) => node.name === CAMERA) ?? this.camera;
  }

  protected override end(): void {
    super.end();
    this.look(false);
    this.camera = undefined;
  }

  override play(record: Bonus3DData): Node | undefined {
    const node = super.play(record);
    if (node) this.look(true);
    return node;
  }

  override playDone(node: Node): void {
    super.playDone(node);
    this.look(this.pool.counts[1] > 0);
  }

  private look(isOn: boolean): void {
    if (this.camera?.isValid) this.camera.enabled = isOn;
  }
}

export const Bonus3DMediator = mediatorOf(Bonus3DProxy);

/** Of all such parts. Bullets fly through them. */
export abstract class BaseFXBonus3DComponent<Extra = unknown> extends PresentationComponent<Bonus3DData<Extra>> {
  protected readonly events = Bonus3DEvent;

  override onLoad(): void {
    super.onLoad();
    for (const box of this.node.getComponentsInChildren(BoxCollider)) box.enabled = false;
  }
}

script('Bonus3DLayer', { Bonus3DLayerComponent: layerOf(Bonus3DProxy) });

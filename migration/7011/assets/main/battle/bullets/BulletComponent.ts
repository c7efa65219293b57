import { Component, Vec3, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { JsUtil, notify } from '../../framework/mvc';
import { BulletStateTableEnum as State, type BulletState, type BulletTableData } from '../../tables/records/bullets';
import { tables } from '../../tables/TableProxy';
import { SymbolComponent } from '../targets/SymbolComponent';
import type { BulletData } from './BulletData';
import { phaseEvent } from './events';

/** A part of a bullet that its row names. */
interface ReusedPart extends Component {
  reset(data: BulletData): void;
  beforeRecycle(): void;
}

interface Owner {
  enableStateStrategy(bulletId: number, state: BulletState): void;
  disableStateStrategy(bulletId: number, state: BulletState): void;
}

/** What a bullet is, and in which phase of its life. */
export class BulletComponent extends Component {
  static readonly NAME = 'BulletComponent';
  data!: BulletData;
  /** Seconds since it has hit something, of which the server still has to tell. */
  waiting = 0;
  private owner!: Owner;
  private row!: BulletTableData;
  private status: BulletState = State.Null;
  private readonly parts = new Set<ReusedPart>();

  reset(data: BulletData, row: BulletTableData, owner: Owner): void {
    this.data = data;
    this.row = row;
    this.owner = owner;
    this.status = State.Null;
    this.waiting = 0;
    for (const name of tables().getBulletComponentTableData(row.id)?.componentNameArray ?? [])
      this.checkComponent(name);
  }

  private checkComponent(name: string): void {
    const type = JsUtil.getClassByName<ReusedPart>(name);
    if (!type) return;
    const part = this.node.getComponent(type) ?? this.node.addComponent(type);
    this.parts.add(part);
    part.reset(this.data);
  }

  beforeRecycle(): void {
    for (const part of this.parts) part.beforeRecycle();
    this.status = State.Null;
  }

  getData(): BulletData {
    return this.data;
  }

  getBulletTableData(): BulletTableData {
    return this.row;
  }

  getStatus(): BulletState {
    return this.status;
  }

  /** Whoever hears of the next phase may have sent the bullet on to another one when this returns. */
  setStatus(next: BulletState): void {
    const { status, data, owner } = this;
    if (next === status) return;
    owner.disableStateStrategy(data.bulletID, status);
    notify(phaseEvent(status, 'Complete'), data);
    this.status = next;
    notify(phaseEvent(next, 'Start'), data);
    if (this.status === next) owner.enableStateStrategy(data.bulletID, next);
  }
}

/** Where a bullet is, and where it heads. */
export class MoveBulletComponent extends Component implements ReusedPart {
  static readonly NAME = 'MoveBulletComponent';
  readonly currentPosition = new Vec3();
  readonly currentRotation = new Vec3();

  reset(): void {}
  beforeRecycle(): void {}
}

/** How large its net is: large targets have large nets. */
export class HitBulletComponent extends Component implements ReusedPart {
  static readonly NAME = 'HitBulletComponent';
  private scale = 1;

  reset(): void {
    this.scale = 1;
  }

  beforeRecycle(): void {
    this.scale = 1;
  }

  setSymbol(target: Node): void {
    this.scale = target.getComponent(SymbolComponent)?.getSymbolTableData().hitScale ?? this.scale;
  }

  getScale(): number {
    return this.scale;
  }
}

script('BulletComponent', { BulletComponent, MoveBulletComponent, HitBulletComponent });

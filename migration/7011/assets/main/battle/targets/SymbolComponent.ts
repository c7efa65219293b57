import { Component, Vec3 } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { notify } from '../../framework/mvc';
import {
  SymbolStateTableEnum,
  type SymbolState,
  type SymbolTableData,
  type SymbolTeamTableData,
} from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { completeEventOf, startEventOf } from './events';
import type { SymbolData } from './SymbolData';

/** A part of a target that is told when its node is taken for another one. */
export interface ReusedPart {
  reset(data: SymbolData): void;
  beforeRecycle(): void;
}

interface Owner {
  disableState(sn: number, state: SymbolState): void;
  enableState(sn: number, state: SymbolState): void;
}

/** What a target is, and in which phase of its life. */
export class SymbolComponent extends Component {
  data!: SymbolData;
  owner!: Owner;
  moveInScreenComplete = false;
  moveOutScreenComplete = false;
  private status: SymbolState = SymbolStateTableEnum.Null;
  private row: SymbolTableData | null = null;

  reset(data: SymbolData, owner: Owner): void {
    this.data = data;
    this.owner = owner;
    this.row = tables().getSymbolTableData(data.tableEntityID);
    this.status = SymbolStateTableEnum.Null;
    this.moveInScreenComplete = this.moveOutScreenComplete = false;
  }

  getData(): SymbolData {
    return this.data;
  }

  getSymbolTableData(): SymbolTableData {
    return this.row!;
  }

  getSymbolTeamTableData(): SymbolTeamTableData | null {
    return tables().getSymbolTeamTableData(this.data.symbolTeamTableDataID);
  }

  getStatus(): SymbolState {
    return this.status;
  }

  isDeath(): boolean {
    return this.status === SymbolStateTableEnum.Die || this.status === SymbolStateTableEnum.None;
  }

  /** It swims, whatever hits it. */
  get canAttack(): boolean {
    const { Move, Hit, Hurt } = SymbolStateTableEnum;
    return this.node.active && ([Move, Hit, Hurt] as SymbolState[]).includes(this.status);
  }

  /** The next phase has begun when this returns, and may have handed over to another one already. */
  setStatus(next: SymbolState): void {
    const { status, data, owner } = this;
    if (next === status) return;
    owner.disableState(data.sn, status);
    const left = completeEventOf(status);
    if (left) notify(left, data);
    this.status = next;
    const entered = startEventOf(next);
    if (entered) notify(entered, data);
    owner.enableState(data.sn, next);
  }
}

/** How far a target has come on its way. */
export class MoveSymbolComponent extends Component implements ReusedPart {
  data!: SymbolData;
  maxPathIndex = 0;
  /** Frames, sixty a second: where on the way it is, and where that ends. */
  currentTime = 0;
  maxTime = 0;
  currentRotation = 0;
  private index = 0;
  private readonly place = new Vec3();

  /** On a way of points. */
  get pathIndex(): number {
    return Math.floor(this.index);
  }
  set pathIndex(index: number) {
    this.index = index;
  }

  get currentPosition(): Readonly<Vec3> {
    return this.place;
  }
  set currentPosition(place: Readonly<Vec3>) {
    this.place.set(place);
  }

  addPathIndex(points: number): void {
    this.index += points;
  }

  addTime(frames: number): void {
    this.currentTime += frames;
  }

  reset(data: SymbolData): void {
    this.data = data;
  }

  beforeRecycle(): void {}
}

script('SymbolComponent', { SymbolComponent, MoveSymbolComponent });

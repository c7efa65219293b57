import { whileIn } from '../../battle/BattleProxy';
import { BattleEvent } from '../../framework/events';
import { BaseProxy, type EventMap } from '../../framework/mvc';
import { ProtocolEvent } from '../../protocol/events';
import { SceneEnum } from '../../scene/events';
import type { BattleBGTableData } from '../../tables/records';
import { tables } from '../../tables/TableProxy';

export interface SeaLayer {
  /** A row of the battle's backgrounds. */
  setTableID(id: number): void;
  cleanAllUiObjs(): void;
}

const FIRST = 1;

/** The sea that follows. One without a next stays. */
const nextSea = (sea: BattleBGTableData): BattleBGTableData => tables().getBattleBGTableData(sea.nextID) ?? sea;

/** The sea after so many changes. Each leads to another, and the last one back to some that has been there. */
export function seaAfter(changes: number): BattleBGTableData | undefined {
  const seas: BattleBGTableData[] = [];
  let sea = tables().battleBGTableDataArray[0];
  while (sea && !seas.includes(sea)) {
    seas.push(sea);
    sea = nextSea(sea);
  }
  const again = sea ? seas.indexOf(sea) : 0;
  return seas[changes < again ? changes : again + ((changes - again) % (seas.length - again))];
}

/** What changes with the sea. It shows itself once the battle is entered, its layer there and the room's sea known. */
export abstract class SeaProxy extends BaseProxy {
  protected layer: SeaLayer | undefined;
  protected row: BattleBGTableData | undefined;
  private isEnabled = false;
  private isLoggedIn = false;
  private isActive = false;

  get activity(): boolean {
    return this.isActive;
  }

  getCurrentTableId(): number {
    return this.row?.id ?? FIRST;
  }

  enable(): void {
    this.isEnabled = true;
    this.check();
  }

  disable(): void {
    this.isEnabled = this.isActive = false;
    this.layer?.cleanAllUiObjs();
  }

  onLoginDone(): void {
    this.isLoggedIn = true;
    this.check();
  }

  onLogoutDone(): void {
    this.isLoggedIn = this.isActive = false;
    this.row = undefined;
  }

  setLayer(layer: SeaLayer): void {
    this.layer = layer;
    this.check();
  }

  /** The next battle's layer may be there already when the last one's goes. */
  onLayerDestroy(layer: SeaLayer): void {
    if (this.layer === layer) this.layer = undefined;
  }

  syncBackground(row: BattleBGTableData | undefined): void {
    this.row = row;
    this.check();
  }

  changeBackground(): void {
    const { row } = this;
    const next = row && nextSea(row);
    if (!next || next === row) return;
    this.row = next;
    if (this.layer) this.show(next);
  }

  private check(): void {
    if (!this.isEnabled || !this.isLoggedIn || !this.layer || !this.row) return;
    this.isActive = true;
    this.show(this.row);
  }

  protected show({ id }: BattleBGTableData): void {
    this.layer?.setTableID(id);
  }
}

/** All that tells such a part of the room's sea. */
export const withTheSea = (part: () => SeaProxy): EventMap => ({
  ...whileIn(SceneEnum.Battle, part),
  [ProtocolEvent.ON_SET_SC_ROOM_LOGIN_DONE]: () => part().onLoginDone(),
  [ProtocolEvent.ON_SET_CS_ROOM_LOGOUT_DONE]: () => part().onLogoutDone(),
  [BattleEvent.SYNC_BACKGROUND_SETTING]: (row?: BattleBGTableData) => part().syncBackground(row),
  [BattleEvent.CHANGE_BACKGROUND]: () => part().changeBackground(),
});

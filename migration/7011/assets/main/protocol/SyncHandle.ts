import { notify, type CommandName } from '../framework/mvc';
import { getMathType, type SCSyncProtocolData } from './sync';

const tell = (sync: SCSyncProtocolData, baseCmdName: CommandName, body: unknown) => {
  for (const code of getMathType(sync)) notify(`${code.trim().replace('_', '')}${baseCmdName}`, body);
};

/** Tells one part of the game what a hit has brought, by a command for each of its codes. */
export class SyncHandle {
  constructor(private readonly baseCmdName: CommandName) {}

  handleSyncData(sync: SCSyncProtocolData): void {
    tell(sync, this.baseCmdName, sync);
  }
}

/** A hit whose show goes on somewhere: where that is, and the target from which it comes. */
export interface ContData {
  readonly syncData: SCSyncProtocolData;
  readonly extra: {
    readonly position: { readonly x: number; readonly y: number; readonly z: number };
    readonly id: number;
    readonly sn: number;
    readonly odds: number;
  };
}

/** The same for a show that goes on: its commands take all of the record. */
export class ContHandle {
  constructor(private readonly baseCmdName: CommandName) {}

  handleContData(data: ContData): void {
    tell(data.syncData, this.baseCmdName, data);
  }
}

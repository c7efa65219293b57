import { notify } from '../framework/mvc';
import { getMathType, type SCSyncProtocolData } from './sync';

/** Tells one part of the game what a hit has brought, by a command for each of its codes. */
export class SyncHandle {
  constructor(private readonly baseCmdName: string) {}

  handleSyncData(sync: SCSyncProtocolData): void {
    for (const code of getMathType(sync)) notify((code.trim() + this.baseCmdName.trim()).replace('_', ''), sync);
  }
}

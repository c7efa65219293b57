/*
 * Registers the table store with a mediator that waits for the preload batch, puts the loaded JSON
 * into the store and then tells the others that the tables can be read.
 */
import { JsonAsset } from '../../../../../hosted/engine';
import { AssetsProxy } from '../assets/AssetsProxy';
import { AssetsEvent } from '../assets/events';
import { RootMediator } from '../framework/mvc';
import type { Installations, Registrations } from '../framework/modules';
import { tables, TableProxy } from './TableProxy';

/** Fills the tables as soon as the first bundle is there. */
export class TableMediator extends RootMediator {
  static override readonly NAME = 'BaseTableMediator';

  override registerNotification() {
    return { [AssetsEvent.ON_LOAD_BATCH_PRELOAD_DONE]: () => this.fill() };
  }

  private fill(): void {
    const json = (name: string) => AssetsProxy.getInstance().getResource(JsonAsset, name)?.json as TableProxy['obj'];
    const data = json('Data');
    // Without Data the tables stay as they are and no notification goes out.
    if (!data) return;
    // Formation comes from a JSON of its own and replaces any table of that name in Data.
    tables().obj = { ...data, Formation: json('Formation') as never };
    // Builds fresh arrays, which drops rows added earlier. It must come before the notification,
    // whose receivers may read them at once.
    tables().injectData();
    this.sendNotification(AssetsEvent.ON_TABLE_INJECTED);
  }
}

export const REGISTRATIONS: Registrations = {
  NewRegisterTableCommand: { proxy: TableProxy, mediator: TableMediator },
};

export const INSTALLATIONS: Installations = {};

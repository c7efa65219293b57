import { AssetsEvent } from '../assets/events';
import { BaseCommand, BaseProxy, JsUtil, RootMediator, type EventMap } from '../framework/mvc';
import { tables } from '../tables/TableProxy';

/** Shortens the names in what travels with each shot and hit. The server counts on exactly these texts. */
export class JsonProxy extends BaseProxy {
  static override readonly NAME = 'JsonProxy';

  readonly jsonKVMap = new Map<string, string>();
  readonly jsonVKMap = new Map<string, string>();

  /** Numbers the fields of a record that aren't numbered yet. */
  setAbbyMap(instance: object): void {
    for (const [name, value] of Object.entries(instance)) {
      if (typeof value === 'function' || this.jsonKVMap.has(name)) continue;
      const abbreviation = String(this.jsonKVMap.size);
      this.jsonKVMap.set(name, abbreviation);
      this.jsonVKMap.set(abbreviation, name);
    }
  }

  toAbbrJsonString(record: unknown): string {
    return renamed(JSON.stringify(record), this.jsonKVMap);
  }

  toAbbrJsonObject(text: string): unknown {
    return JSON.parse(renamed(text, this.jsonVKMap));
  }
}

/** Each name once where it is the record's first, and once where it is a later one. */
const renamed = (text: string, names: ReadonlyMap<string, string>) =>
  Array.from(names).reduce(
    (json, [from, to]) => json.replace(`{"${from}"`, () => `{"${to}"`).replace(`,"${from}"`, () => `,"${to}"`),
    text,
  );

export class InitKVMapJsonCommand extends BaseCommand {
  static override readonly NAME = 'InitKVMapJsonCommand';

  override execute(): void {
    const type = JsUtil.getClassByName<object>(tables().getExtraDataConfigTableData().className);
    if (type) JsonProxy.getInstance().setAbbyMap(new type());
  }
}

export class JsonMediator extends RootMediator {
  static override readonly NAME = 'JsonProxy';

  override registerNotification(): EventMap {
    return { [AssetsEvent.ON_TABLE_INJECTED]: () => this.sendNotification(InitKVMapJsonCommand.NAME) };
  }
}

/*
 * What the developers' panels are made of. A feature is a class whose registered name ends as its panel wants it:
 * "PlayCoinControlPanel", "BHotKey", "CoinMonitor". Nearly all are rows of a table.
 */
import { classNamed, classNames, type Constructor } from '../../../../../hosted/engine/class-registry';
import { registerClasses, RootMediator, type EventMap, type Handler } from '../framework/mvc';
import { MockDefaultTableEnum } from '../tables/records';
import { tables } from '../tables/TableProxy';
import { Logger } from '../util/Logger';
import { FloatingPanel, TextField, type Folder } from './FloatingPanel';

export const AREAS = ['A', 'B', 'C'] as const;
/** The panel's folder that a feature lies in. */
export type Area = (typeof AREAS)[number];

export interface Feature {
  readonly area: Area;
  setGUI(folder: Folder): void;
  registerNotification?(): EventMap;
}

/** Registers a feature for each row, under the row's name. */
export function registerFeatures<Row>(
  Type: new (name: string, row: Row) => Feature,
  rows: Readonly<Record<string, Row>>,
): void {
  for (const [name, row] of Object.entries(rows)) {
    class RowFeature extends Type {
      constructor() {
        super(name, row);
      }
    }
    registerClasses({ [name]: RowFeature });
  }
}

/** What a field shows at first: a text, or the name of a row of the table that has such texts. */
function firstText(text: string): string {
  const id = MockDefaultTableEnum[text as keyof typeof MockDefaultTableEnum] as number | undefined;
  return id === undefined ? text : (tables().getMockDefaultTableData(id)?.defaultValue ?? '');
}

/** A field with which something is done whenever it has been edited. */
export function actionField(
  name: string,
  { label, begins = 'text' }: { readonly label: string; readonly begins?: string },
  act: () => void,
): TextField {
  const field = new TextField(label);
  field.text = firstText(begins);
  field.onFinish(() => {
    Logger.e(`${name}(${field.text})`);
    act();
  });
  return field;
}

/** Has a panel with all features of its kind, and tells them what they listen to. */
export abstract class BaseMockMediator extends RootMediator {
  protected readonly features: readonly Feature[];
  private readonly panel: FloatingPanel;

  constructor(id: string, kind: 'ControlPanel' | 'HotKey' | 'Monitor') {
    super();
    const isFeature = new RegExp(`^((?!Base).)*${kind}$`);
    this.features = classNames()
      .filter((name) => isFeature.test(name))
      .map((name) => new (classNamed(name) as Constructor<Feature>)());
    this.panel = new FloatingPanel(id, kind);
    for (const area of AREAS) {
      const folder = this.panel.addFolder(area);
      for (const feature of this.features) if (feature.area === area) feature.setGUI(folder);
    }
  }

  override registerNotification(): EventMap {
    const handlers = new Map<string, Handler[]>();
    for (const feature of this.features)
      for (const [name, handler] of Object.entries(feature.registerNotification?.() ?? {}))
        if (handler) handlers.set(name, [...(handlers.get(name) ?? []), handler]);
    const toAll = (all: readonly Handler[]) => (body: never) => {
      for (const handler of all) handler(body);
    };
    return Object.fromEntries(Array.from(handlers, ([name, all]) => [name, toAll(all)]));
  }

  show(): void {
    this.panel.show();
  }

  hide(): void {
    this.panel.hide();
  }
}

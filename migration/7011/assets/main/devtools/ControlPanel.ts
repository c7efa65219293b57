import { notify, type EventMap } from '../framework/mvc';
import { MockDefaultTableEnum } from '../tables/records';
import { tables } from '../tables/TableProxy';
import { Logger } from '../util/Logger';
import { BaseMockMediator, type Area, type Feature } from './features';
import { TextField, type Folder } from './FloatingPanel';

/** A row of the table that says what fields begin with. */
export type Default = keyof typeof MockDefaultTableEnum;

export const defaultOf = (row: Default): string =>
  tables().getMockDefaultTableData(MockDefaultTableEnum[row])?.defaultValue ?? '';

/** Something that developers do with the game, with the text of a field. */
export interface Tool {
  readonly area: Area;
  readonly label: string;
  /** What the field shows at first. */
  readonly begins: () => string;
  /** What it gives back is shown in the field. */
  readonly run: (text: string) => boolean | void;
  /** Whoever plays it by its notification has no text for it. */
  readonly keepsText?: boolean;
  /** That notification; its name and ".Play" as a rule. */
  readonly event?: string;
  readonly hears?: EventMap;
}

/** The number before the first comma. An empty text is 0, and one that is no number finds nothing. */
export const numberOf = (text: string): number => Number(text.split(',')[0]);

/** Shows a tool. It runs whenever its field has been edited, and on its notification. */
export class ControlPanel implements Feature {
  private field: TextField | undefined;

  constructor(
    private readonly name: string,
    private readonly tool: Tool,
  ) {}

  get area(): Area {
    return this.tool.area;
  }

  setGUI(folder: Folder): void {
    const field = folder.add(new TextField(this.tool.label));
    field.text = this.tool.begins();
    field.onFinish(() => {
      Logger.e(`${this.name}(${field.text})`);
      this.execute();
    });
    this.field = field;
  }

  registerNotification(): EventMap {
    const { event = playEventOf(this.name), hears, keepsText } = this.tool;
    return {
      ...hears,
      [event]: (text: string) => {
        if (this.field && !keepsText) this.field.text = text;
        this.execute();
      },
    };
  }

  private execute(): void {
    const shown = this.tool.run(this.field?.text ?? '');
    if (shown !== undefined && this.field) this.field.text = String(shown);
  }
}

const playEventOf = (name: string) => `${name}.Play`;

/** Runs a tool as if its field had been filled in. */
export const playTool = (name: string, text: string): void => notify(playEventOf(name), text);

export class ControlPanelMediator extends BaseMockMediator {
  static override readonly NAME = 'ControlPanelMediator';

  constructor() {
    super('ControlPanelEvent', 'ControlPanel');
  }
}

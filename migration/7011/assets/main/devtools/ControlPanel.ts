import { notify, type EventMap, type EventName } from '../framework/mvc';
import { actionField, BaseMockMediator, registerFeatures, type Area, type Feature } from './features';
import type { Folder, TextField } from './FloatingPanel';

/** Something that developers do with the game, with the text of a field. */
export interface Tool {
  readonly label: string;
  /** What the field shows at first, or the name of the default that it shows. */
  readonly begins?: string;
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
class ControlPanel implements Feature {
  private field: TextField | undefined;

  constructor(
    private readonly name: string,
    private readonly tool: Tool & { readonly area: Area },
  ) {}

  get area(): Area {
    return this.tool.area;
  }

  setGUI(folder: Folder): void {
    this.field = folder.add(actionField(this.name, this.tool, () => this.execute()));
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

export function registerTools(area: Area, tools: Readonly<Record<string, Tool>>): void {
  const rows = Object.entries(tools).map(([name, tool]) => [name, { ...tool, area }] as const);
  registerFeatures(ControlPanel, Object.fromEntries(rows));
}

const playEventOf = (name: string) => `${name}.Play` as EventName;

/** Runs a tool as if its field had been filled in. */
export const playTool = (name: string, text: string): void => notify(playEventOf(name), text);

export class ControlPanelMediator extends BaseMockMediator {
  static override readonly NAME = 'ControlPanelMediator';

  constructor() {
    super('ControlPanelEvent', 'ControlPanel');
  }
}

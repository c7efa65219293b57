import { pageFont } from '../../../../../hosted/engine';

const look = () => `
  .developer-panels {
    position: fixed; z-index: 1002; top: 0; right: 18%; display: flex; align-items: flex-start; gap: 2px;
    font: 11px/18px ${pageFont()}; color: #eee;
  }
  .developer-panels summary { padding: 0 6px; background: #000c; cursor: pointer; user-select: none; }
  .developer-panels > details[open] { width: 285px; max-height: 100vh; overflow: auto; background: #1a1a1ae0; }
  .developer-panels label { display: flex; align-items: center; padding: 1px 6px; border-bottom: 1px solid #333; }
  .developer-panels input {
    width: 45%; margin-left: auto; flex: none; border: 0; padding: 2px 4px; font: inherit; color: #2fa1d6; background: #303030;
  }
  .developer-panels input:read-only { width: 65%; color: #9c9; }
`;

/** A line of text in a panel. */
export class TextField {
  private readonly input = document.createElement('input');
  readonly element = document.createElement('label');

  constructor(label: string) {
    this.element.title = label;
    this.element.append(label, this.input);
  }

  get text(): string {
    return this.input.value;
  }

  /** Nobody is told: only what is typed counts as an edit. */
  set text(text: string) {
    this.input.value = text;
  }

  /** It shows something, and takes nothing. */
  lock(): void {
    this.input.readOnly = true;
  }

  /** Whenever the field is left, by Enter too, and also with the text that it had. */
  onFinish(finish: () => void): void {
    this.input.addEventListener('keydown', ({ key }) => {
      if (key === 'Enter') this.input.blur();
    });
    this.input.addEventListener('blur', () => {
      // Somebody who looks at another window hasn't left it.
      if (document.activeElement !== this.input) finish();
    });
  }
}

const folding = (title: string, isOpen: boolean) => {
  const element = document.createElement('details');
  const summary = document.createElement('summary');
  summary.textContent = title;
  element.append(summary);
  element.open = isOpen;
  return element;
};

/** A group of fields under a title. */
export class Folder {
  readonly element: HTMLElement;

  constructor(title: string) {
    this.element = folding(title, true);
  }

  add(field: TextField): TextField {
    this.element.append(field.element);
    return field;
  }
}

function makeRow(): HTMLElement {
  const row = document.createElement('div');
  row.className = 'developer-panels';
  const style = document.createElement('style');
  const dress = () => (style.textContent = look());
  dress();
  // Letters that the machine lacks have arrived by the time that a panel is opened.
  row.addEventListener('toggle', dress, true);
  document.body.append(style, row);
  return row;
}

/** Lies over the game, closed at first, beside the others. */
export class FloatingPanel {
  private readonly element: HTMLElement;

  constructor(id: string, title: string) {
    this.element = folding(title, false);
    this.element.id = id;
    (document.querySelector('.developer-panels') ?? makeRow()).append(this.element);
  }

  addFolder(title: string): Folder {
    const folder = new Folder(title);
    this.element.append(folder.element);
    return folder;
  }

  show(): void {
    this.element.hidden = false;
  }

  hide(): void {
    this.element.hidden = true;
  }
}

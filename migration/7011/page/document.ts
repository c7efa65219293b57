/** The parts of a page's document that scripts change. */
const statusLine = () => document.getElementById('mirror7011-status');

/** A line over the picture; empty, it takes away the loading picture, too. */
export function showStatus(text: string): void {
  const line = statusLine();
  if (line) line.textContent = text;
  const picture = document.getElementById('mirror7011-loading');
  if (picture) picture.hidden = text === '';
}

export const backControl = () => document.querySelector<HTMLElement>('.back');

/** The page's picture fills it. */
export const shell = (): HTMLElement => document.getElementById('GameShell') ?? document.body;

export const canvas = () => document.getElementById('GameCanvas') as HTMLCanvasElement;

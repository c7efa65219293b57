/** A line over the picture. */
export function showStatus(text: string): void {
  const line = document.getElementById('mirror7011-status');
  if (line) line.textContent = text;
}

export const backControl = () => document.querySelector<HTMLElement>('.back');

/** The page's picture fills it. */
export const shell = (): HTMLElement => document.getElementById('GameShell') ?? document.body;

export const canvas = () => document.getElementById('GameCanvas') as HTMLCanvasElement;

import { startStage, type Stage } from '../../../engine/index';

/** A stage for browser tests in a box of its own, stepped by hand. */
export async function stageIn(width: number, height: number, left = 0, top = 0): Promise<Stage> {
  const container = document.createElement('div');
  const css = `position:absolute;left:${left}px;top:${top}px;width:${width}px;height:${height}px`;
  container.style.cssText = css;
  document.body.replaceChildren(container);
  return startStage({ container, autoStart: false });
}

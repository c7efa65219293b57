import { requireValue } from '../../../../src/primitives';
import { replaceMember } from '../../../vosk-page/replace';
import type { RenderCamera } from '../../hosted/engine';

/** What the game fits its stage into the page with. */
export interface ResizeTool {
  init(...parameters: unknown[]): unknown;
  resize(...parameters: unknown[]): unknown;
  readonly _cameraComponent?: { readonly camera?: RenderCamera };
}

export interface ResizeToolClass {
  getInstance(...parameters: unknown[]): ResizeTool;
}

/** Calls `resize` instead of the tool's own work. What undoes it is added to `restores`. */
export function takeOverResizing(
  type: ResizeToolClass,
  restores: (() => void)[],
  resize: (tool: ResizeTool) => void,
): void {
  const own = type.getInstance;
  requireValue(typeof own === 'function', 'PELKO_VIEWPORT_RESIZE_CONTRACT');
  const known = new WeakSet<ResizeTool>();
  const getInstance = (...parameters: unknown[]) => {
    const tool = own.apply(type, parameters);
    if (known.has(tool)) return tool;
    known.add(tool);
    const follow = () => resize(tool);
    restores.push(replaceMember(tool, 'init', follow), replaceMember(tool, 'resize', follow));
    return tool;
  };
  restores.push(replaceMember(type, 'getInstance', getInstance));
}

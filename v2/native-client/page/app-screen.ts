import { startedStage } from '../../../client/src/platform/RuntimeHost';
import { AccessibleButton } from '../../../client/src/ui/AccessibleButton';
import { visibleInTree } from '../../../client/src/ui/nodeChain';
import { hitTest, Label } from '../../../engine/index';

export interface AppScreen {
  /** The buttons that can be pressed now, each with its middle in the window. */
  readonly buttons: readonly { readonly caption: string; readonly x: number; readonly y: number }[];
  readonly texts: readonly string[];
}

/** What the player sees. The app draws all of it itself, so this is how a test reads it. */
export function appScreen(): AppScreen {
  const stage = startedStage();
  if (!stage) return { buttons: [], texts: [] };
  const { root } = stage;
  const seen = [...root.walk()].filter((node) => visibleInTree(node));
  const buttons = seen.flatMap((node) => {
    const caption = node.script(AccessibleButton)?.caption;
    const middle = node.toStage({ x: node.width / 2, y: node.height / 2 });
    const hit = caption && hitTest(root, middle);
    return hit && node.contains(hit) ? [{ caption, ...stage.toWindow(middle) }] : [];
  });
  return { buttons, texts: seen.flatMap((node) => (node instanceof Label && node.text ? [node.text] : [])) };
}

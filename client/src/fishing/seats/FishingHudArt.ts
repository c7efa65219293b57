import { assets, SceneNode } from '../../../../engine';
import type { ActionButton } from '../../ui/Theme';

const ART = 'original-hud-art';

/** A fresh node for a button's picture, behind its caption; the button's own drawing and earlier picture go. */
export function hudArtNode({ node }: Pick<ActionButton, 'node'>): SceneNode {
  node.child(ART)?.destroy();
  node.draw.clear();
  const art = node.add(new SceneNode(ART), 0);
  art.input = 'off';
  return art;
}

/** Shows a button as a plate of the battle's controls. The picture has to be loaded. */
export function skinHudButton(button: Pick<ActionButton, 'node' | 'label'>, url: string): void {
  const { width, height } = button.node;
  hudArtNode(button).size(width, height).draw.image(assets.texture(url), 0, 0, width, height);
  button.label.restyle({ size: 17, color: '#ffffff' });
}

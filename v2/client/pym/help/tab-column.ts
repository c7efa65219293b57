/*
 * Clears the tab column and builds a button for each title, with the picture and caption of its
 * state. The selected tab comes in with each call, and a press is told to select by its index from
 * 0.
 */
import type { SceneNode } from '../../../../engine/index';
import type { HelpSkins } from './help-record';
import type { HelpPainter } from './HelpPainter';

interface Tabs {
  readonly parent: SceneNode;
  readonly painter: HelpPainter;
  readonly skins: HelpSkins;
  readonly titles: readonly string[];
  readonly selected: number | undefined;
}

/** Draws the tabs anew, one below the other in the middle of their column. */
export function drawTabs({ parent, painter, skins, titles, selected }: Tabs, select: (tab: number) => void): void {
  parent.destroyChildren();
  const { props, nodes } = skins.HelpMenuBtnSkin;
  const { width = 0, height = 0 } = props;
  const { gap = 0, paddingTop = 0, paddingLeft = 0 } = skins.HelpLayer.nodes._VerticalLayout2?.props ?? {};
  const step = height + gap;
  // Four tabs of 60 without gaps, in a column of 495 with a padding of 130, start at 130 + (365 -
  // 240) / 2 = 192.5. Tabs too many for the column start at the padding.
  const top = paddingTop + Math.max(0, (parent.height - paddingTop - (step * titles.length - gap)) / 2);
  const x = (parent.width - width) / 2 + paddingLeft;
  titles.forEach((title, i) => {
    const button = painter.button(parent, title, { x, y: top + i * step, width, height }, () => select(i));
    const look = i === selected ? 'select' : 'noSelect';
    painter.picture(button.node, nodes[`${look}Image`]!.props, button.node);
    painter.text(button.node, nodes[`${look}Label`]!.props, title, button.node);
    button.setPressed(i === selected);
  });
}

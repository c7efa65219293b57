/*
 * Adds arrow buttons that call turn with the neighbour's number and, where the config asks for
 * them, a page number and a row of dots. Places come from the view's skin, sizes and drawing from
 * the painter. Nothing is remembered or redrawn here after a turn.
 */
import type { SceneNode } from '../../../../engine/index';
import { pymHelpRect } from './help-layout';
import { imageKey, type HelpSkin, type PymHelpSource } from './help-record';
import type { HelpPainter } from './HelpPainter';

const DOT = 30;

interface Pages {
  readonly parent: SceneNode;
  readonly painter: HelpPainter;
  readonly source: PymHelpSource;
  /** Of the view that the pages belong to. */
  readonly skin: HelpSkin;
  readonly count: number;
  /** Counted from 0. */
  readonly page: number;
}

/** Draws over a page the arrows to its neighbours, and where it stands among them. */
export function drawNavigation(pages: Pages, turn: (page: number) => void): void {
  const { parent, painter, source, skin, count, page } = pages;
  const { previousButton, nextButton, pageLabelBackground, pageLabel } = skin.nodes;
  for (const [node, caption, target] of [
    [previousButton, '上一页', page - 1],
    [nextButton, '下一页', page + 1],
  ] as const) {
    const image = node?.props.source;
    // With 3 pages, page 0 has no way back and page 2 none onward.
    if (!image || target < 0 || target >= count) continue;
    const rect = pymHelpRect(node.props, parent, painter.sizeOf(image));
    const button = painter.button(parent, caption, rect, () => turn(target));
    const { width, height } = rect;
    const picture = painter.picture(button.node, { width, height }, rect, image);
    // The half turn goes around the picture's top left corner, so that corner is moved to the
    // button's bottom right; otherwise the picture would lie outside the button.
    if (picture && node.props.rotation === 180) picture.at(width, height).rotation = 180;
  }
  // A single page needs neither number nor dots.
  if (count <= 1) return;
  if (source.config.isShowPageNumber) {
    if (pageLabelBackground) painter.picture(parent, pageLabelBackground.props, parent);
    if (pageLabel) painter.text(parent, pageLabel.props, `${page + 1}/${count}`, parent);
  }
  if (source.config.isShowPageNode) drawDots(pages);
}

function drawDots({ parent, painter, source, skin, count, page }: Pages): void {
  const { pageListPointOnImageID, pageListPointOffImageID } = source.config;
  const [on, off] = [imageKey(source, pageListPointOnImageID), imageKey(source, pageListPointOffImageID)];
  const list = skin.nodes.pageList;
  if (!list || !on || !off) return;
  // The row is placed as one box: 3 dots take 90 by 30 and start at 0, 30 and 60 from its left.
  const row = pymHelpRect(list.props, parent, { width: DOT * count, height: DOT });
  for (let i = 0; i < count; i++)
    painter.picture(parent, { x: row.x + DOT * i, y: row.y }, parent, i === page ? on : off);
}

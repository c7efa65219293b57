import type { NodeView } from './node-view';
import type { Piece } from './piece';

/*
 * Brings a built batch in line with nodes that come and go. PixiJS builds the whole batch anew for each, and in a battle
 * something begins or ends in nearly every frame. What the batch can't take still has it built anew.
 */

/** Changes the tree, and the batch with it. `edit` says whether the batch could follow. */
export function edited(view: NodeView, change: () => void, edit: () => boolean): void {
  const group = view.renderGroup ?? view.parentRenderGroup;
  const isBuilt = group?.structureDidChange === false;
  change();
  if (isBuilt && edit()) group.structureDidChange = false;
}

/** Takes what a tree has drawn out of the batch. */
export function leaveBatch(view: NodeView): boolean {
  if (standsApart(view)) return false;
  view.drawing?.leave();
  return above(view).every((child) => leaveBatch(child.view));
}

/** Puts what a tree draws into the batch, where it is painted. */
export function enterBatch(view: NodeView): boolean {
  if (!view.isSeen) return true;
  const end = { piece: pieceBefore(view) };
  const enter = (each: NodeView): boolean => {
    if (!each.visible) return true;
    return !standsApart(each) && follow(each, end) && above(each).every((child) => enter(child.view));
  };
  return enter(view);
}

/** Puts the pieces of one node behind the last one, and moves the end on. False where they find no place there. */
function follow({ drawing }: NodeView, end: { piece: Piece | undefined }): boolean {
  const isLeftOut = drawing?.some((piece) => {
    if (!piece.filled || piece.source.destroyed) return false;
    if (!end.piece || !piece.follow(end.piece)) return true;
    end.piece = piece;
    return false;
  });
  return !isLeftOut;
}

/** Nodes whose drawings have outgrown their places in the batch, or never had any. */
const waiting = new Set<NodeView>();

/** The next frame begins with a place for what the node has drawn. */
export function placeLater(view: NodeView): void {
  const group = view.renderGroup ?? view.parentRenderGroup;
  if (group?.structureDidChange === false) waiting.add(view);
}

export function placeWaiting(): void {
  for (const view of waiting) {
    const group = view.renderGroup ?? view.parentRenderGroup;
    // Showing a hidden one places it.
    if (!view.drawing || !group || group.structureDidChange || !view.isSeen) continue;
    view.drawing.leave();
    if (!standsApart(view) && follow(view, { piece: pieceBefore(view) })) view.renew();
    else group.structureDidChange = true;
  }
  waiting.clear();
}

const above = ({ node }: NodeView) => node?.painted ?? [];

/** Clips, masks, filters and some blend modes take a batch of their own. */
function standsApart(view: NodeView): boolean {
  const { effects, renderGroup, maskUses, localBlendMode: blend } = view;
  if (effects?.length || renderGroup || maskUses > 0 || hasGuests(view)) return true;
  return blend !== 'inherit' && blend !== 'normal' && blend !== 'add';
}

/** Between a node's drawing and its children something lies that isn't drawn by way of a batch. */
const hasGuests = (view: NodeView): boolean => view.children.length > above(view).length;

/** The last piece that is painted before a view; nothing where that isn't of the same batch. */
function pieceBefore(view: NodeView): Piece | undefined {
  for (let each = view; each.parent; each = each.parent as NodeView) {
    const parent = each.parent as NodeView;
    const siblings = above(parent);
    let i = siblings.length - 1;
    while (i >= 0 && siblings[i]!.view !== each) i--;
    while (--i >= 0) {
      const piece = lastPiece(siblings[i]!.view);
      if (piece !== undefined) return piece ?? undefined;
    }
    if (hasGuests(parent)) return undefined;
    if (parent.drawing?.lastPlaced) return parent.drawing.lastPlaced;
    if (standsApart(parent)) return undefined;
  }
  return undefined;
}

/** Null where the tree ends in another batch, and nothing where it shows nothing. */
function lastPiece(view: NodeView): Piece | null | undefined {
  if (!view.visible) return undefined;
  if (standsApart(view)) return null;
  const children = above(view);
  for (let i = children.length - 1; i >= 0; i--) {
    const piece = lastPiece(children[i]!.view);
    if (piece !== undefined) return piece;
  }
  return view.drawing?.lastPlaced;
}

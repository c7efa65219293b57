/*
 * Ties the shared kit for buttons, pictures and tips to this game's art, sounds and layers, so
 * that panels need to know only the names of pictures. Boards, bars and plates go through
 * `stretch`, which gives a picture any size without distorting its borders.
 */
import { Sprite, type Node } from '../../../hosted/engine';
import { buttonsOf, type GameButton } from '../../../hosted/kit/buttons';
import { addPicture, addText, setBox, type Size } from '../../../hosted/kit/nodes';
import { showTip as show } from '../../../hosted/kit/tip';
import type { Point } from '../../../v2/src/records/geometry';
import type { ArtKey } from '../art';
import { art } from '../room/art-store';
import { playEffect } from '../room/AudioController';
import { Layers } from '../room/Layers';

export const { addButton } = buttonsOf(art, () => playEffect('button'));

const PLATE_HEIGHT = 80;

/**
 * Needs a node that already has a sprite. Slicing stretches the middle of the picture and leaves
 * the corners as they are.
 */
function stretch(node: Node, size: Size): Node {
  setBox(node, size);
  node.getComponent(Sprite)!.type = Sprite.Type.SLICED;
  return node;
}

/** A picture whose borders keep their width. */
export const addStretched = (parent: Node, key: ArtKey, size: Size, at?: Point): Node =>
  stretch(addPicture(parent, key, art.pictureOf(key), at, size), size);

/** A button with a word on it, for panels. */
export function addPlate(parent: Node, text: string, at: Point, width: number, click: () => void): GameButton {
  const made = addButton(parent, at, { up: 'plateUp', down: 'plateDown' }, click);
  // The button first gets its picture as any other does, and only then the width asked for; the
  // height is the same for all plates.
  stretch(made.node, [width, PLATE_HEIGHT]);
  addText(made.node, 'text', text, { x: 0, y: 3 }, { size: 34, outline: 4 });
  return made;
}

export const showTip = (text: string): void => show(Layers.getInstance().tips, text, { x: 960, y: 700 });

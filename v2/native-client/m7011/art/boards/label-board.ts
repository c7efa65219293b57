import { SceneNode } from '../../../../../engine/index';
import type { M7011Timeline } from '../../../../src/packages/model';
import { fail } from '../../../../src/primitives';
import type { M7011BitmapFont } from '../package/letters';
import type { M7011UiArt } from './ui-art';
import { M7011UiView, writeLabel } from './M7011UiView';

/** Fonts by name. */
export type Fonts = ReadonlyMap<string, M7011BitmapFont>;

/** A board that writes all its texts with one font. */
export interface LabelBoardArt<Clip extends string = string> {
  readonly art: M7011UiArt;
  readonly clips: ReadonlyMap<Clip, M7011Timeline>;
  /** By name. */
  readonly font: string;
}

/** A board on the stage, and what writes its texts: by the path of the label. */
export interface LabelBoard {
  readonly node: SceneNode;
  readonly view: M7011UiView;
  readonly labels: ReadonlyMap<string, (text: string) => void>;
}

export function mountLabelBoard(
  parent: SceneNode,
  fonts: Fonts,
  { art, font: name }: LabelBoardArt,
  [x, y]: readonly [x: number, y: number],
  scale: number,
  text: string,
): LabelBoard {
  const font = fonts.get(name) ?? fail(`M7011_SOURCE_TABLE_BONUS_FONT:${name}`);
  const node = parent.add(new SceneNode('board')).at(x, y);
  node.input = 'off';
  const labels = new Map<string, (text: string) => void>();
  const view = new M7011UiView(node, art, {
    label(label, spec) {
      if (!spec.labelSize) return;
      const write = (value: string) => writeLabel(label, spec, font, value);
      labels.set(spec.path, write);
      write(text);
    },
  });
  // At full size it keeps its own.
  if (scale !== 1) view.node('')?.scale(scale);
  return { node, view, labels };
}

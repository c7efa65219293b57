import type { Rect } from '../../../src/records/geometry';
import type { HelpProps, HelpSkins, Size } from './help-record';

/** The help's own plane. */
export const HELP_PLANE = { width: 960, height: 540 } as const;

/** A place in the parent; the size is meant before scaling. */
export interface HelpRect extends Rect {
  scaleX: number;
  scaleY: number;
}

const NO_SIZE: Size = { width: 0, height: 0 };

/** Where a node stands in a parent of that size. `natural` is the size of one that names none. */
export function pymHelpRect(props: HelpProps, parent: Size, natural = NO_SIZE): HelpRect {
  const { scaleX = 1, scaleY = 1, percentWidth, percentHeight } = props;
  const share = (percent: number | undefined, whole: number) =>
    percent === undefined ? undefined : (percent / 100) * whole;
  const width = props.width ?? share(percentWidth, parent.width) ?? natural.width;
  const height = props.height ?? share(percentHeight, parent.height) ?? natural.height;
  const { horizontalCenter, verticalCenter, left, right, top, bottom, x, y } = props;
  return {
    x: place(parent.width - width * scaleX, horizontalCenter, left, right, x),
    y: place(parent.height - height * scaleY, verticalCenter, top, bottom, y),
    width,
    height,
    scaleX,
    scaleY,
  };
}

function place(room: number, centre?: number, start?: number, end?: number, plain = 0): number {
  if (centre !== undefined) return room / 2 + centre;
  if (start !== undefined) return start;
  return end === undefined ? plain : room - end;
}

export interface PymHelpLayout {
  /** The board with everything on it, on the help's plane. */
  readonly shell: HelpRect;
  readonly close: HelpRect;
  readonly closeImage: string;
  readonly body: HelpRect;
  /** Tabs and pages, in the body. */
  readonly list: HelpRect;
  readonly view: HelpRect;
}

/** Follows from how large the board's and the closing button's pictures are. */
export function pymOriginalHelpLayout(skins: HelpSkins, sizeOf: (picture: string) => Size): PymHelpLayout {
  const layer = skins.HelpLayer;
  const props = (key: string) => layer.nodes[key]?.props ?? {};
  const closeImage = skins.HelpLayer$Skin4.nodes._Image1!.props.source!;
  const boardSize = sizeOf(props('_Image1').source!);
  const closeSize = sizeOf(closeImage);

  const [boardProps, bodyProps, closeProps] = [props('_Image1'), props('_Group6'), props('exitButton')];
  const shellSize = {
    width: Math.max(
      boardSize.width + (boardProps.x ?? 0),
      (bodyProps.width ?? 0) + (bodyProps.x ?? 0),
      closeSize.width + (closeProps.x ?? 0),
    ),
    height: Math.max(
      boardSize.height + Math.min(0, boardProps.bottom ?? 0) + (boardProps.y ?? 0),
      (bodyProps.height ?? 0) + (bodyProps.y ?? 0),
    ),
  };
  const shell = pymHelpRect(props('_Group7'), HELP_PLANE, shellSize);
  const body = pymHelpRect(bodyProps, shell);
  const list = pymHelpRect(props('helpList'), body);
  const view = pymHelpRect(props('helpViewStack'), body);
  if (layer.nodes._HorizontalLayout1) {
    const middle = ({ height }: Size) => (body.height - height) / 2;
    Object.assign(view, { x: list.width, y: middle(view) });
    list.y = middle(list);
  }
  return {
    shell,
    close: pymHelpRect(closeProps, shell, closeSize),
    closeImage,
    body,
    list,
    view,
  };
}

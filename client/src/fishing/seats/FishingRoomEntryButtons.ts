import { assets, type Rect } from '../../../../engine';
import type { ActionButton } from '../../ui/Theme';
import { hudArtNode } from './FishingHudArt';

/** The corner of the battle's screen that holds the way out. */
export const ROOM_ENTRY_LAYOUT = { leave: { x: 1178, y: 8, width: 88, height: 96 } } as const;

const ICON = 68;

/** Fits an icon into its square, above the caption. */
export function roomEntryIconRect(width: number, height: number): Rect {
  const scale = Math.min(ICON / width, ICON / height);
  const size = { width: width * scale, height: height * scale };
  return { x: (ROOM_ENTRY_LAYOUT.leave.width - size.width) / 2, y: 2 + (ICON - size.height) / 2, ...size };
}

/** Shows a button as an icon with its caption below. */
export function skinRoomEntry(
  button: Pick<ActionButton, 'node' | 'label'>,
  kind: keyof typeof ROOM_ENTRY_LAYOUT,
  iconUrl: string,
): void {
  const { node, label } = button;
  node.name = `fishing-room-entry-${kind}`;
  const art = hudArtNode(button);
  label.at(0, 73).size(88, 23);
  label.restyle({
    size: 18,
    color: '#ffffff',
    outline: { color: '#074c82', width: 2 },
    align: 'center',
    valign: 'middle',
    wrap: false,
  });
  const paint = () => {
    const icon = assets.texture(iconUrl);
    if (art.destroyed || !icon) return;
    const { x, y, width, height } = roomEntryIconRect(icon.width, icon.height);
    art.draw.clear().image(icon, x, y, width, height);
  };
  paint();
  void assets.load([iconUrl]).then(paint);
}

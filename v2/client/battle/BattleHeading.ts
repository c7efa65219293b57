import { FISHING_UI_CATALOG } from '../../../client/src/shared/fishingUiCatalog';
import { text } from '../../../client/src/ui/Theme';
import { assets, SceneNode, type Label, type Texture } from '../../../engine/index';
import type { BattleViewport } from '../../src/records/battle-viewport';
import { attempt } from '../battle-base/attempt';
import { stationEdge } from '../battle-base/SeatHudLayout';
import { findPymGame } from '../pym/games';
import { OmbrelRoomHud } from '../pym/title/OmbrelRoomHud';
import { TEXTS } from './texts';

const FIRST_GENERATION = { width: 310, height: 55, size: 24, title: { x: 12, y: 9, width: 286, height: 34 } };
const SECOND_FAMILY = { width: 160, height: 44, size: 22, title: { x: 8, y: 6, width: 144, height: 32 } };
/** The wings of some cannons reach so far out. */
const GAP = 20;

/** Says which room this is: on the pack's own board where it has one for the tier, else on a plate with the room's name. */
export class BattleHeading {
  private readonly plate = new SceneNode('battle-heading');
  private readonly title: Label;
  private readonly board: OmbrelRoomHud | undefined;
  private painted: Texture | undefined;

  constructor(parent: SceneNode) {
    this.plate.input = 'off';
    parent.add(this.plate);
    this.title = text(this.plate, TEXTS.room, 0, 0, 24, '#f8e7b1').restyle({ align: 'center', valign: 'middle' });
    this.board = attempt(() => new OmbrelRoomHud(parent));
  }

  show(name: string, pack: number, tier: string | undefined, powers: readonly number[]): void {
    // Rooms of the trial server are named after it.
    this.title.text = /^V2\s*多人测试场$/.test(name) ? TEXTS.room : name;
    const style = findPymGame(pack)?.title;
    if (tier && style) attempt(() => this.board?.show(tier, style, powers));
  }

  showSignal(rtt: number, now: number): void {
    attempt(() => this.board?.showSignal(rtt, now));
  }

  place(pack: number, viewport: BattleViewport): void {
    const { safe } = viewport;
    const { width, height, size, title } = pack ? SECOND_FAMILY : FIRST_GENERATION;
    const { plate } = this;
    const picture = assets.texture(FISHING_UI_CATALOG.hud.plate);
    if (width !== plate.width || picture !== this.painted) {
      this.painted = picture;
      plate.size(width, height).draw.clear().image(picture, 0, 0, width, height);
      this.title.restyle({ size }).at(title.x, title.y).size(title.width, title.height);
    }
    // In the corner, unless the cannon there leaves it no room.
    const corner = safe.x + (pack ? 12 : 20);
    const crowded = corner + width + GAP > stationEdge(3, viewport);
    plate.at(crowded ? safe.x + (safe.width - width) / 2 : corner, safe.y + (pack ? 12 : 8));
    plate.visible = !this.board?.visible;
  }

  tick(now: number): void {
    attempt(() => this.board?.tick(now));
  }

  clear(): void {
    attempt(() => this.board?.clear());
  }
}

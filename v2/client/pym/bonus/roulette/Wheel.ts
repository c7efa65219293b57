import { text } from '../../../../../client/src/ui/Theme';
import { SceneNode } from '../../../../../engine/index';
import type { RoulettePlan } from '../../../../src/pym/bonus/roulette';
import type { Point } from '../../../../src/records/geometry';
import { dragonMoney } from '../../art';
import { centred, pinned } from '../stage/pictures';
import { TEXTS } from '../texts';

/** The wheel's centre lies at the screen's lower edge: its upper half shows. */
export const HUB: Point = { x: 480, y: 529 };
export const SECTOR = 36;
const VALUE_RADIUS = 230;

/** Where a sector lies on the resting ring, in degrees clockwise from the top. */
export const sectorAngle = (sector: number): number => SECTOR * sector - 108;
/** Where the pointer stands for a choice. */
export const pointerAngle = (choice: number): number => SECTOR * (choice - 1);

/** The point of a circle around the hub. */
export function onWheel(angle: number, radius: number): Point {
  const turn = (angle * Math.PI) / 180;
  return { x: HUB.x + Math.sin(turn) * radius, y: HUB.y - Math.cos(turn) * radius };
}

const still = (name: string): SceneNode => Object.assign(new SceneNode(name), { input: 'off' as const });

/** The roulette's pictures: a ring of ten amounts that turns behind a frame, and a pointer. */
export class Wheel {
  readonly node = new SceneNode('wheel').size(960, 540);
  readonly ring = still('ring');
  readonly glow = still('glow');
  readonly pointer = still('pointer');
  readonly burst = pinned('GP_Roulette_PointerFX_01_png', 123.5, 99).at(0, -226);
  readonly winnerGlow = pinned('GP_Roulette_PointerFX_02_png', 303.5, 163).at(0, -201);
  /** Leaves only the winning sector in the light. */
  readonly mask = pinned('GP_Roulette_BG_03_png', 500, 500);

  constructor({ showWins, betCoins }: RoulettePlan) {
    const { node, ring, glow, pointer, burst, winnerGlow, mask } = this;
    node.add(ring).at(HUB.x, HUB.y);
    ring.add(pinned('GP_Roulette_BG_02_png', 500, 500));
    showWins.forEach((win, sector) => {
      this.onSector(sector).add(centred(dragonMoney(win, 'Battle_Credit_01_FNT'), { widest: 110, highest: 44 }));
    });

    // Two halves of one light.
    node.add(glow).alpha = 0;
    glow.add(pinned('GP_Roulette_BGFX_png', 0, 0)).at(479.5, 130);
    glow.add(pinned('GP_Roulette_BGFX_png', 0, 0)).at(480, 130).scaleX = -1;
    node.add(pinned('GP_Roulette_BG_01_png', 0, 0)).at(146, 173);

    node.add(pointer).at(HUB.x, HUB.y);
    pointer.add(winnerGlow).visible = false;
    pointer.add(pinned('GP_Roulette_PointerFX_01_png', 123.5, 99)).at(0, -226);
    pointer.add(pinned('GP_Roulette_Pointer_png', 51, 60)).at(0, -153);
    pointer.add(burst).visible = false;
    burst.blend = 'add';

    node.add(mask).at(HUB.x, HUB.y).visible = false;
    const bet = dragonMoney(betCoins, 'Bonus_Symbol_102_Bet_FNT');
    node.add(centred(bet, { x: HUB.x, y: 512, widest: 120, highest: 32 }));
    const caption = text(node, TEXTS.stake, 425, 470, 18, '#ffe7a0', 110);
    caption.restyle({ align: 'center', valign: 'middle' }).height = 22;
  }

  /** A node in the middle of a sector, upright where the sector is at the top. It turns with the ring. */
  onSector(sector: number): SceneNode {
    const angle = sectorAngle(sector);
    const { x, y } = onWheel(angle, VALUE_RADIUS);
    const node = this.ring.add(still(`sector-${sector}`)).at(x - HUB.x, y - HUB.y);
    node.rotation = angle;
    return node;
  }
}

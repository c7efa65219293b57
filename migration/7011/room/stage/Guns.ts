/*
 * Keeps one cannon model per seat, placed under that seat's fort, and swaps it when the bullet
 * type changes. `show` sets up the idle and fire labels of the new model, and `fire` works out the
 * same fire label again from the stored type. Turning moves the fort and not the model, so the
 * angle outlasts a swap.
 */
import { PAID_CANNONS } from '../../../../v2/src/mirror7011/weapons';
import type { Node } from '../../page/engine/members';
import { turnTo } from '../../page/engine/places';
import { mirror7011PlayAnimation, mirror7011SetupGunAnimation, placeArt } from '../art/pieces';
import type { RoomArt } from '../art/RoomArt';
import type { Weapon } from '../art/table';

interface Gun {
  readonly fort: Node;
  node: Node | undefined;
  /** The bullet type that it is for. */
  type: number;
}

/**
 * The row's own label wins. Without one, 'fire' gives `Aim_Fire` for a type in `PAID_CANNONS` and
 * `Fire` for the rest.
 */
const labelOf = (type: number, row: Weapon | undefined, name: 'idle' | 'fire'): string => {
  const plain = name === 'idle' ? 'Idle' : 'Fire';
  return row?.sourceFort?.[`${name}LabelName`] ?? (PAID_CANNONS.has(type) ? `Aim_${plain}` : plain);
};

/** The cannon of each seat. */
export class Guns {
  private readonly guns: readonly Gun[];

  constructor(
    forts: readonly Node[],
    private readonly art: RoomArt,
  ) {
    // Type -1 differs from 0, so the first `show` isn't skipped as a repeat.
    this.guns = forts.map((fort) => ({ fort, node: undefined, type: -1 }));
    for (const seat of this.guns.keys()) this.show(seat, 0);
  }

  typeAt(seat: number): number {
    return this.guns[seat]!.type;
  }

  fortAt(seat: number): Node {
    return this.guns[seat]!.fort;
  }

  show(seat: number, type: number): void {
    const gun = this.guns[seat];
    const prefab = this.art.guns.get(type);
    // Without a prefab the old cannon and its type stay, so a later call can try again.
    if (!gun || !prefab || gun.type === type) return;
    gun.node?.destroy();
    gun.node = placeArt(prefab, gun.fort);
    gun.type = type;
    const row = this.art.table.weaponAssets[type];
    mirror7011SetupGunAnimation(gun.node, labelOf(type, row, 'idle'), labelOf(type, row, 'fire'));
  }

  /** Degrees around the vertical axis. */
  turn(seat: number, degrees: number): void {
    const gun = this.guns[seat];
    if (gun) turnTo(gun.fort, degrees);
  }

  fire(seat: number): void {
    const { node, type } = this.guns[seat]!;
    if (node) mirror7011PlayAnimation(node, labelOf(type, this.art.table.weaponAssets[type], 'fire'));
  }
}

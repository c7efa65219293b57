import { BaseResourceTypeEnum } from '../../../../migration/7011/assets/main/tables/records';
import { table } from './rows';

/** What the game's scripts ask for by number has its number in an enumeration; all other art is numbered from here on. */
const FIRST = 10_001;

/** Rows that are made where something first asks for them. */
class Asked<Row extends { readonly enumName: string }> {
  readonly rows: (Row & { readonly id: number })[] = [];

  idOf(row: Row): number {
    const text = JSON.stringify(row);
    const known = this.rows.find(({ id: _id, ...asked }) => JSON.stringify(asked) === text);
    if (known) return known.id;
    this.rows.push({ ...row, id: FIRST + this.rows.length });
    return FIRST + this.rows.length - 1;
  }
}

const prefabs = new Asked<{ enumName: string; prefabName: string; scale: number }>();
const sprites = new Asked<{ enumName: string; pngName: string; offsetX: number; offsetY: number }>();
const skeletons = new Asked<{ enumName: string; spineName: string; scale: number }>();

/** Assets are found by the last part of their paths. */
export const nameOf = (path: string): string =>
  path
    .replace(/\/spriteFrame$/u, '')
    .split('/')
    .at(-1)!;

interface Art {
  readonly resType: number;
  readonly resID: number;
}

/** A row's art is this model or board. */
export const prefab = (path: string, scale = 1): Art => {
  const name = nameOf(path);
  return {
    resType: BaseResourceTypeEnum.PREFAB,
    resID: prefabs.idOf({ enumName: name, prefabName: name, scale }),
  };
};

/** A row's art is this skeleton. */
export const spine = (path: string, scale = 1): Art => {
  const name = nameOf(path);
  return { resType: BaseResourceTypeEnum.SPINE, resID: skeletons.idOf({ enumName: name, spineName: name, scale }) };
};

/** The number of a picture, for columns that end in "SpriteID" or "ImageID". Words are shown in the player's language. */
export const sprite = (path: string, offsetX = 0, offsetY = 0): number => {
  const name = nameOf(path).replace(/_cn$/u, '_{0}');
  return sprites.idOf({ enumName: name, pngName: name, offsetX, offsetY });
};

/** All that was asked for so far. */
export const askedArt = () => [
  table('Prefab', { offsetX: 0, offsetY: 0, offsetZ: 0 }, prefabs.rows),
  table('Spine', { skinName: 'default', offsetX: 0, offsetY: 0, timeScale: 1 }, skeletons.rows),
  table('Sprite', { anchorX: 0.5, anchorY: 0.5 }, sprites.rows),
];

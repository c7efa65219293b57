/*
 * Builds the prefabs of the two nets that are described in NETS. Each description becomes two
 * rows: a sheet with four moments of the opening net, and a prefab whose particle system plays
 * that sheet once beside a companion effect. The prefab finds its sheet by path, so the two rows
 * belong in the same bundle. The materials it links to come from the particle art.
 */
import { AssetObject, ModelWriter, solidParticles, type FieldValue } from '../../../v2/src/packages/write';
import { thrownNet } from '../../hosted/art/shots';
import { skin, type AssetRow, type Row } from '../../hosted/bundle/rows';
import { apart, glow, picture, type Colour } from '../../kit';
import { plain } from '../build/nodes';
import { sheet } from '../build/solids';
import { DEEP } from '../look';
import { gone, looks, particleMaterial, type ParticleMaterial } from './looks';

/**
 * What sets one net apart from another. `path` is also the stem for the paths of its sheet and
 * mesh, so two nets must not share it.
 */
interface Net {
  readonly path: string;
  readonly colour: Colour;
  readonly size: number;
  readonly material: ParticleMaterial;
  /** Readers know what comes with the net by this name, and what it must be like. */
  readonly companion: 'Bubble' | '3_Hit_Circle';
}

export const NETS: Readonly<Record<0 | 5, Net>> = {
  0: {
    path: 'battle/3d/prefab/Net/Net_00',
    colour: DEEP.light,
    size: 120,
    material: 'Gun_Net_01',
    companion: 'Bubble',
  },
  5: {
    path: 'battle/3d/prefab/Net/Net_05',
    colour: '#8affd0',
    size: 100,
    material: 'Gun_Net_02',
    companion: '3_Hit_Circle',
  },
};

/**
 * The side of one moment. The sheet is two tiles wide and two high, 384 by 384, which must agree
 * with `tiles: [2, 2]` in the web below.
 */
const TILE = 192;
const SHELL = 2;
const VOLUME = 3;

/** Four moments in which a net opens. */
const opening = (colour: Colour) => () =>
  picture(TILE * 2, TILE * 2, (pen) => {
    for (let i = 0; i < 4; i++) {
      apart(pen, () => {
        pen.translate((i % 2) * TILE + TILE / 2, Math.floor(i / 2) * TILE + TILE / 2);
        // The net grows from 0.5 through 0.66 and 0.82 to 0.98 of a tile. Staying below 1 keeps
        // the last moment out of its neighbours.
        const open = 0.5 + i * 0.16;
        pen.scale(open, open);
        glow(pen, 0, 0, TILE * 0.4, colour, 0.25);
        // The scaling is done around the tile's centre, but the net is drawn in a box that starts
        // at 0, 0. The origin therefore goes back by half a tile, and this must come after the
        // scaling.
        pen.translate(-TILE / 2, -TILE / 2);
        thrownNet(colour)(pen, { x: 0, y: 0, w: TILE, h: TILE });
      });
    }
  });

/**
 * Sets fields that are reached through a module of a finished system. It changes that system and
 * returns the same one. The module must already be there, or reading its fields throws.
 */
const within = (system: AssetObject, module: string, fields: Record<string, FieldValue>) => {
  Object.assign((system.fields[module] as AssetObject).fields, fields);
  return system;
};

const net = ({ path, colour, size, material, companion }: Net): Row[] => {
  const texture = `${path}/tiles`;
  const row: AssetRow = {
    path,
    type: 'cc.Prefab',
    write(writer, find) {
      const image = find('cc.ImageAsset', texture);
      const mesh = new ModelWriter(writer).mesh(`${path}/mesh`, [sheet([0, 0, 0], [0.5, 0, 0], [0, 0.5, 0])]);
      const once = { loop: false, seconds: 1 } as const;
      const web = solidParticles({
        ...once,
        picture: image,
        material: particleMaterial(find, material),
        mesh,
        bursts: { 0: 1 },
        most: 1,
        life: 0.5,
        size,
        tiles: [2, 2],
        fades: { 0: '#ffffff', 0.6: '#ffffff', 1: '#ffffff00' },
      });
      // Every web begins at the first tile, the least open one.
      within(web, '_textureAnimationModule', {
        startFrame: new AssetObject('cc.CurveRange', { mode: 0, constant: 0 }),
      });
      const bubbles = solidParticles({
        ...once,
        ...looks(find, 'bubble', '#ffffff', 'Scene_Bubble'),
        seconds: 0.3,
        bursts: { 0: 9 },
        most: 9,
        life: 0.7,
        speed: 90,
        size: [8, 22],
        from: { shape: 'sphere', radius: 16 },
        grows: { 0: 0.4, 0.5: 1, 1: 0.7 },
        fades: gone,
      });
      const circle = solidParticles({
        ...once,
        ...looks(find, 'ring', colour, 'shockwave_fx_7'),
        seconds: 0.3,
        bursts: { 0: 1, 0.08: 1 },
        most: 2,
        life: 0.4,
        size: [90, 130],
        from: { shape: 'cone', radius: 0.1 },
        grows: { 0: 0.1, 1: 1 },
        fades: gone,
      });
      // Both companions are built for each net, but just the chosen one is put into the prefab. In
      // both, `seconds: 0.3` stands after `...once` and so replaces its 1.
      const isBubble = companion === 'Bubble';
      const extra = within(isBubble ? bubbles : circle, '_shapeModule', {
        emitFrom: isBubble ? SHELL : VOLUME,
        length: 0.1,
      });
      return writer.prefab(
        path,
        plain('Net_Root', {
          children: [
            plain('Net', { at: [0, 2, 0], components: [web] }),
            plain('EX', {
              components: [new AssetObject('ExComponent', {})],
              children: [plain(companion, { components: [extra] })],
            }),
          ],
        }),
      );
    },
  };
  return [skin(texture, opening(colour)), row];
};

export const NET_ROWS: readonly Row[] = Object.values(NETS).flatMap(net);

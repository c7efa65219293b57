/*
 * Draws the clips of a bundle's skeletons into one grid picture, using the project's own skeleton
 * reader and player. `shotsOf` turns a skeleton's path into named draw functions; they run only
 * once the page exists, since its size depends on how many there are. Each hands its triangles to
 * `triangles`, which maps them from the texture onto the canvas.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { Image } from '@napi-rs/canvas';
import {
  buildSkeleton,
  readAtlas,
  readSkeletonBinary,
  readSkeletonJson,
  Skeleton,
  SkeletonPainter,
  SkeletonPlayer,
} from '../../v2/src/skeleton';
import { OpenedBundle } from '../hosted/preview/opened';
import { apart, caption, picture, type Pen } from '../kit';

// npx tsx content/preview/skeletons.ts <folder of a bundle> <picture.png> [word in the path] [units across a cell] [poses a clip]
const [, , folder, target, word = '', span = '400', poses = '3'] = process.argv;
if (!folder || !target) throw new Error('Name the folder of a bundle and the picture to write.');

const CELL = 180;
const bundle = new OpenedBundle(folder);

const imageOf = (id: string) => {
  const image = new Image();
  image.src = readFileSync(bundle.file('native', id));
  return image;
};

/** Every clip of a skeleton, as the client's own player shows it. */
function shotsOf(path: string): { name: string; draw: (pen: Pen) => void }[] {
  const id = bundle.id('sp.SkeletonData', path);
  const record = bundle.record(id);
  const { _atlasText: text, _skeletonJson: document } = record.fields(0)!.data;
  const atlas = readAtlas(String(text));
  // Atlas pages and the record's dependencies are matched by position: page 0 takes the image of
  // dependency 0.
  const textures = new Map(atlas.pages.map((page, i) => [page, imageOf(record.dependencies[i]!.uuid)]));
  // A record without a JSON document has its skeleton in binary form in its native file.
  const content = document
    ? readSkeletonJson(document)
    : readSkeletonBinary(new Uint8Array(readFileSync(bundle.file('native', id))));
  const data = buildSkeleton(content, atlas, textures);
  return data.animations.flatMap((animation) =>
    Array.from({ length: Number(poses) }, (_, i) => ({
      name: `${path.slice(path.lastIndexOf('/') + 1)} ${animation.name}`,
      // Every shot gets a new skeleton, so no pose carries over from another. The player must
      // advance before the world transform is updated, and that before painting. A clip of three
      // seconds with three poses is shown at 0.4, 1.4 and 2.4 seconds.
      draw: (pen: Pen) => {
        const skeleton = new Skeleton(data);
        const player = new SkeletonPlayer(skeleton);
        player.play(animation, true);
        player.advance((animation.duration * (i + 0.4)) / Number(poses));
        skeleton.updateWorldTransform();
        new SkeletonPainter(textures).paint(skeleton, { triangles: (...all) => triangles(pen, ...all) });
      },
    })),
  );
}

/**
 * Taken from the painter's own callback, so the two can't drift apart.
 */
type Triangles = Parameters<Parameters<SkeletonPainter<Image>['paint']>[1]['triangles']>;

/**
 * `indices` holds three corners for each triangle. `places` and `uvs` are flat lists of pairs, so
 * corner 5 has its values at 10 and 11; texture coordinates are multiplied up to pixels.
 */
function triangles(pen: Pen, ...[image, places, uvs, indices, { alpha, blend }]: Triangles): void {
  for (let i = 0; i < indices.length; i += 3) {
    const corner = (at: number) => {
      const n = indices[i + at]! * 2;
      return [places[n]!, places[n + 1]!, uvs[n]! * image.width, uvs[n + 1]! * image.height] as const;
    };
    const [[x0, y0, u0, v0], [x1, y1, u1, v1], [x2, y2, u2, v2]] = [corner(0), corner(1), corner(2)];
    const size = (u1 - u0) * (v2 - v0) - (u2 - u0) * (v1 - v0);
    // A triangle without area in the texture has no map to the canvas, and the divisions below
    // would be by zero.
    if (!size) continue;
    // How much a canvas value changes for one texture pixel to the right; `down` is the same for
    // one pixel downwards. Texture corners (0,0), (10,0), (0,10) with x values 0, 20, 0 give 2
    // along and 0 down.
    const along = (a: number, b: number, c: number) => ((b - a) * (v2 - v0) - (c - a) * (v1 - v0)) / size;
    const down = (a: number, b: number, c: number) => ((c - a) * (u1 - u0) - (b - a) * (u2 - u0)) / size;
    apart(pen, () => {
      pen.beginPath();
      for (const [x, y] of [
        [x0, y0],
        [x1, y1],
        [x2, y2],
      ] as const)
        pen.lineTo(x, y);
      pen.closePath();
      pen.clip();
      pen.globalAlpha = alpha;
      if (blend === 'add') pen.globalCompositeOperation = 'lighter';
      const [a, c] = [along(x0, x1, x2), down(x0, x1, x2)];
      const [b, d] = [along(y0, y1, y2), down(y0, y1, y2)];
      // The last two values shift the map so that the first corner's texture point lands exactly
      // on its place.
      pen.transform(a, b, c, d, x0 - a * u0 - c * v0, y0 - b * u0 - d * v0);
      pen.drawImage(image, 0, 0);
    });
  }
}

const shots = bundle
  .paths('sp.SkeletonData')
  .filter((path) => path.includes(word))
  .flatMap(shotsOf);
const columns = Math.min(shots.length, 9);
const page = picture(columns * CELL, Math.ceil(shots.length / columns) * CELL, (pen) => {
  pen.fillStyle = '#1a5a74';
  pen.fillRect(0, 0, pen.canvas.width, pen.canvas.height);
  for (const [i, { name, draw }] of shots.entries()) {
    const [x, y] = [(i % columns) * CELL, Math.floor(i / columns) * CELL];
    apart(pen, () => {
      pen.beginPath();
      // Keeps a large skeleton out of its neighbours and leaves a gap of two pixels.
      pen.rect(x, y, CELL - 2, CELL - 2);
      pen.clip();
      pen.translate(x + CELL / 2, y + CELL / 2);
      // `span` units fill a cell, so the default of 400 draws a unit at 0.45 pixels, with the
      // skeleton's origin in the middle.
      pen.scale(CELL / Number(span), CELL / Number(span));
      draw(pen);
    });
    caption(pen, name, x + 4, y + 10, { size: 11, align: 'left', maxWidth: CELL - 8 });
  }
});
writeFileSync(target, page.encodeSync('png'));

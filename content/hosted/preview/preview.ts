/*
 * Draws a sheet of the prefabs in a bundle and writes it as a PNG: a row for each pair of prefab
 * and clip, a column for each moment. The arguments choose the prefabs by words in their path, the
 * number of moments and the size of a cell. OpenedBundle finds the assets and PreviewStage paints
 * each pose into its cell.
 */
import { writeFileSync } from 'node:fs';
import { caption, picture } from '../../kit';
import { OpenedBundle } from './opened';
import { PreviewStage } from './stage';

// npx tsx content/hosted/preview/preview.ts <bundle folder> <picture.png> [words in the path] [poses a clip] [cell size]
const [, , folder, target, words = '', poses = '4', size = '360'] = process.argv;
if (!folder || !target) throw new Error('Name a bundle folder and the picture to write.');

const bundle = new OpenedBundle(folder);
const stage = new PreviewStage(bundle);
const cell = Number(size);
const count = Number(poses);

const shots = bundle
  .paths('cc.Prefab')
  .filter((path) => path.includes(words))
  .flatMap((path) => {
    const record = bundle.record(bundle.id('cc.Prefab', path));
    // A prefab without clips still gets one row, with no clip name.
    return (stage.clipsOf(record).length ? stage.clipsOf(record) : [undefined]).map((clip) => ({ path, record, clip }));
  });
/**
 * Keyed by the clip's own name, not its path, because clipsOf gives names. If two clips share a
 * name, the later duration stands.
 */
const lengths = new Map(
  bundle.paths('cc.AnimationClip').map((path) => {
    const { name, duration } = bundle.clip(bundle.id('cc.AnimationClip', path));
    return [name, duration];
  }),
);

const page = picture(count * cell, shots.length * cell, (pen) => {
  pen.fillStyle = '#0b5f9e';
  pen.fillRect(0, 0, pen.canvas.width, pen.canvas.height);
  shots.forEach(({ path, record, clip }, row) => {
    for (let i = 0; i < count; i++) {
      // Takes the middle of each equal part, so the very start and end, often invisible, are
      // avoided. A clip of 3.4 seconds in 4 poses is shown at 0.425, 1.275, 2.125 and 2.975.
      // Without a known length, one second is divided.
      const seconds = ((i + 0.5) / count) * (lengths.get(clip) ?? 1);
      pen.save();
      // Keeps a large prefab from painting over its neighbours. The rectangle is in page
      // coordinates, so it must be set before the pen moves to the middle of the cell.
      pen.beginPath();
      pen.rect(i * cell, row * cell, cell, cell);
      pen.clip();
      pen.translate((i + 0.5) * cell, (row + 0.5) * cell);
      // The divisor is the width in stage units that fills a cell: at 360 pixels, 560 units give a
      // scale of about 0.64 and 900 give 0.4.
      const fit = path.endsWith('Secret/SecretPack')
        ? cell / 1920
        : /Wheel|Roulete/.test(path)
          ? cell / 900
          : cell / 560;
      pen.scale(fit, fit);
      stage.draw(pen, record, record.fields(0)!.data.data, clip, seconds);
      pen.restore();
      const style = { size: 12, weight: 500, align: 'left', maxWidth: cell - 8 } as const;
      // Comes after the restore, so the name is neither scaled nor cut off with the prefab.
      if (i === 0) caption(pen, `${path} ${clip ?? ''}`, 4, row * cell + 10, style);
    }
  });
});
writeFileSync(target, page.encodeSync('png'));

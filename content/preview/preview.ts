/*
 * Writes one picture with a grid of poses, so that all clips of a skeleton file can be seen at
 * once. It reads the skeleton, atlas and texture that share a path, lists the moments to show,
 * sizes the page by their number and then poses and draws the armature anew for each cell.
 */
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { Image } from '@napi-rs/canvas';
import { caption, picture } from '../kit';
import type { SkeletonFile } from '../rig/dragonbones';
import { SkeletonPlayer } from './player';

// npx tsx content/preview/preview.ts <skeleton file without "_ske.json"> <picture.png> [cell size] [poses a clip]
const [, , file, target, size = '220', poses = '3'] = process.argv;
if (!file || !target) throw new Error('Name a skeleton file and the picture to write.');

const json = (ending: string) => JSON.parse(readFileSync(`${file}${ending}`, 'utf8'));
const skeleton = json('_ske.json') as SkeletonFile;
const sheet = new Image();
sheet.src = readFileSync(`${file}_tex${existsSync(`${file}_tex.webp`) ? '.webp' : '.png'}`);
const image = picture(sheet.width, sheet.height, (pen) => pen.drawImage(sheet, 0, 0));

const player = new SkeletonPlayer();
const name = path.basename(file);
player.load(name, skeleton, json('_tex.json'), image);

const cell = Number(size);
/**
 * Three poses show a clip at about 0.03, 0.37 and 0.7 of its length, so neither its exact start
 * nor its end.
 */
const shots = skeleton.armature.flatMap((armature) =>
  armature.animation.flatMap((animation) =>
    Array.from({ length: Number(poses) }, (_, i) => ({ armature, animation, share: (i + 0.1) / Number(poses) })),
  ),
);
/**
 * Keeps the page within 1500 pixels: cells of 220 give six columns.
 */
const columns = Math.min(shots.length, Math.floor(1500 / cell));
const page = picture(columns * cell, Math.ceil(shots.length / columns) * cell, (pen) => {
  pen.fillStyle = '#0b5f9e';
  pen.fillRect(0, 0, pen.canvas.width, pen.canvas.height);
  shots.forEach(({ armature, animation, share }, i) => {
    const [x, y] = [(i % columns) * cell, Math.floor(i / columns) * cell];
    const { aabb } = armature;
    pen.save();
    pen.translate(x + cell / 2, y + cell / 2);
    // The box fills at most 80% of the cell: 400 units in a cell of 220 give 0.44. The 40 keeps an
    // empty box from dividing by zero.
    const fit = Math.min(1.5, (cell * 0.8) / Math.max(aabb.width, aabb.height, 40));
    pen.scale(fit, fit);
    pen.translate(-aabb.x - aabb.width / 2, -aabb.y - aabb.height / 2);
    // Durations count frames, and `pose` wants seconds.
    player.draw(
      pen,
      player.pose(name, armature.name, animation.name, (share * animation.duration) / armature.frameRate),
    );
    pen.restore();
    caption(pen, `${armature.name} ${animation.name}`, x + 4, y + 10, {
      size: 11,
      weight: 500,
      align: 'left',
      maxWidth: cell - 8,
    });
  });
});
writeFileSync(target, page.encodeSync('png'));

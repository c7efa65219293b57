/*
 * Paints a sheet of finished creatures in square cells, one for each creature and share of the
 * clip, and writes it as a PNG.
 */
import { writeFileSync } from 'node:fs';
import { picture } from './kit';
import { drawPosed } from './rig/posed';
import type { Creature } from './creatures/creature';
export function show(list: Creature[], S: number, out = '/tmp/a/look.png', shares = [0, 0.2, 0.45, 0.7], cols = 4, clip?: string) {
  const c = picture(S*cols, S*Math.ceil(list.length*shares.length/cols), (pen) => {
    pen.fillStyle = '#0b5f9e'; pen.fillRect(0, 0, 9000, 9000);
    list.forEach((f, i) => {
      // A creature's own swim among its clips wins over the one made from f.swim.
      const clips = { swim: { frames: 24, moves: f.swim }, ...f.clips };
      const rig = { name: 'x', frameRate: 24, parts: f.parts, clips };
      shares.forEach((t, k) => { const n = i*shares.length+k;
        // A creature without the wanted clip shows its swim instead.
        pen.save(); pen.translate((n%cols+0.5)*S, (Math.floor(n/cols)+0.5)*S); drawPosed(pen, rig, clip && clips[clip as 'swim'] ? clip : 'swim', t); pen.restore(); });
    });
  });
  writeFileSync(out, c.encodeSync('png'));
}

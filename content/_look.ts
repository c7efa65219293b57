/*
 * Draws a contact sheet of the looks that one creature module exports, each as a pair: at rest,
 * then 0.3 of the way through its swim. The arguments give the module, the export, the target, the
 * cell size and a text that names must contain.
 */
import { writeFileSync } from 'node:fs';
import { picture, caption } from './kit';
import { drawPosed } from './rig/posed';
import { fish } from './creatures/fish';
const [,, file, key, out, size='250', only=''] = process.argv;
const looks = (await import('./creatures/' + file))[key!] as Record<string, never>;
const names = Object.entries(looks).filter(([n]) => n.includes(only));
const cols = 4, S = Number(size), CW = S*1.25, CH = S;
const c = picture(CW*cols, CH*Math.ceil(names.length*2/cols), (pen) => {
  pen.fillStyle = '#0b5f9e'; pen.fillRect(0, 0, 5000, 9000);
  names.forEach(([name, look], i) => {
    const f = fish(look, S);
    const rig = { name, frameRate: 24, parts: f.parts, clips: { swim: { frames: 24, moves: f.swim } } };
    [undefined, 0.3].forEach((t, k) => {
      // Four columns hold two pairs, so a pair never breaks: look 3 takes cells 6 and 7, both in
      // row 1.
      const n = i*2+k;
      pen.save(); pen.translate((n%cols+0.5)*CW, (Math.floor(n/cols)+0.5)*CH); drawPosed(pen, rig, t === undefined ? undefined : 'swim', t ?? 0); pen.restore();
    });
    caption(pen, name, (i*2%cols)*CW+50, Math.floor(i*2/cols)*CH+20, { size: 18, fill: ['#ffffff'] });
  });
});
writeFileSync(out ?? '/tmp/a/look.png', c.encodeSync('png'));

import { picture } from '../kit';
import { artsOf, type Art, type Rig } from './rig';

/** The same rig with no more pixels for a unit than it is ever shown with. */
export const withDetail = (rig: Rig, most: number): Rig => ({
  ...rig,
  parts: rig.parts.map((part) => {
    const worn = artsOf(part).map(([name, art]) => [name, art.detail > most ? reduced(art, most) : art] as const);
    return worn.length > 0 ? { ...part, art: Object.fromEntries(worn) } : part;
  }),
});

function reduced(art: Art, detail: number): Art {
  const [w, h] = [Math.ceil(art.w * detail), Math.ceil(art.h * detail)];
  const image = picture(w, h, (pen) => {
    pen.imageSmoothingQuality = 'high';
    pen.drawImage(art.image, 0, 0, art.w * detail, art.h * detail);
  });
  return { ...art, image, detail, w: w / detail, h: h / detail };
}

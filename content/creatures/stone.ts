/*
 * Adds a petrified clip to a creature by giving its parts a grey twin of their first picture and a
 * motion that shows it.
 */
import { picture } from '../kit';
import { artsOf, boneOf, type Art, type Motion } from '../rig/rig';
import type { Creature } from './creature';

/** The same picture hewn from stone. */
function stoneArt(art: Art): Art {
  const { width, height } = art.image;
  const image = picture(width, height, (pen) => {
    pen.drawImage(art.image, 0, 0);
    // A grey source takes the colour out and keeps light and shade; the screen step then lifts it
    // to a cool stone tone.
    pen.globalCompositeOperation = 'saturation';
    pen.fillStyle = '#808080';
    pen.fillRect(0, 0, width, height);
    pen.globalCompositeOperation = 'screen';
    pen.fillStyle = '#48525c';
    pen.fillRect(0, 0, width, height);
    // The fills covered the whole rectangle, so this cuts the result back to the original's
    // transparency.
    pen.globalCompositeOperation = 'destination-in';
    pen.drawImage(art.image, 0, 0);
  });
  return { ...art, image };
}

const STONE = '_Stone';

/** Adds a clip in which the creature stands petrified. */
export function petrifiable(creature: Creature, clip: string): Creature {
  const still: Record<string, Motion> = {};
  const parts = creature.parts.map((part) => {
    const worn = artsOf(part);
    const first = worn[0];
    // A part without pictures, such as a bare joint, stays as it is.
    if (!first) return part;
    still[boneOf(part)] = () => ({ show: first[0] + STONE });
    return { ...part, art: Object.fromEntries([...worn, [first[0] + STONE, stoneArt(first[1])]]) };
  });
  return { ...creature, parts, clips: { ...creature.clips, [clip]: { frames: 12, moves: still } } };
}

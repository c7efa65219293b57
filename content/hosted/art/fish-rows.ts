import { picture, type Canvas } from '../../kit';
import { clip, movie, series, type PictureRow, type Row } from '../bundle/rows';
import { flared, roomOf, swimPicture, type Swimmer } from './swimmer';

/** Pictures of one stroke, and how many of them a second shows. */
export const STROKE = 12;
const RATE = 12;
const FLARES = [0.9, 0.45];
/** A hit fish beats its tail twice as fast. */
const HURT = [2, 5, 8, 11, 2, 5];
const HURT_RATE = 20;

const FOLDER = 'texture/fish';

export const swimFrames = (name: string): string[] => series(`${FOLDER}/${name}/swim`, STROKE);
export const hurtFrames = (name: string): string[] => [
  ...series(`${FOLDER}/${name}/hurt`, FLARES.length),
  ...HURT.map((frame) => swimFrames(name)[frame]!),
];

/** Draws moments of a fish's stroke. The fish is made when the first one is asked for. */
function strokeOf(make: () => Swimmer): (share: number) => Canvas {
  let fish: Swimmer | undefined;
  let room: { w: number; h: number } | undefined;
  return (share) => {
    fish ??= make();
    room ??= roomOf(fish);
    return swimPicture(fish, room, share);
  };
}

/** The pictures of a fish that swims and is hit. */
export function fishPictures(name: string, make: () => Swimmer, sheet = `${FOLDER}/${name}`): PictureRow[] {
  const drawn = strokeOf(make);
  return [
    ...swimFrames(name).map((path, i) => ({ path, sheet, draw: () => drawn(i / STROKE) })),
    ...FLARES.map((flare, i) => ({
      path: hurtFrames(name)[i]!,
      sheet,
      draw: () => flared(drawn((1 + 3 * i) / STROKE), flare),
    })),
  ];
}

/** The pictures of a fish that only swims, `by` times as large. */
export function smallFish(stem: string, make: () => Swimmer, by: number): PictureRow[] {
  const drawn = strokeOf(make);
  return movie(stem, STROKE, (share) => {
    const whole = drawn(share);
    const [w, h] = [whole.width * by, whole.height * by];
    return picture(w, h, (pen) => {
      pen.imageSmoothingQuality = 'high';
      pen.drawImage(whole, 0, 0, w, h);
    });
  });
}

/** Its clips on the node at a path. */
export const swimFilm = (name: string, path = 'fish') => ({ [path]: { pictures: swimFrames(name), rate: RATE } });
export const hurtFilm = (name: string, path = 'fish') => ({ [path]: { pictures: hurtFrames(name), rate: HURT_RATE } });
export const SWIM_SECONDS = STROKE / RATE;
export const HURT_SECONDS = (FLARES.length + HURT.length) / HURT_RATE;

/** A fish that is drawn by clips alone. */
export const fishRows = (name: string, make: () => Swimmer, sheet?: string): Row[] => [
  ...fishPictures(name, make, sheet),
  clip(`animation/fish/${name}_swim`, { duration: SWIM_SECONDS, loop: true, films: swimFilm(name) }),
  clip(`animation/fish/${name}_hurt`, { duration: HURT_SECONDS, films: hurtFilm(name) }),
];

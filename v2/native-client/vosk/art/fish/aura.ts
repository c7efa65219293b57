import type { ClipArt } from '../../../kit/picture/clip-art';
import type { VoskFishClips } from './fish-clips';

const AURA = /^(?:FishNode\/)?MagicLight(?:\/|$)/;

/** Takes the light around a fish out of its clips, so that it stays upright when the fish turns. */
export function separateVoskFishAura(swim: ClipArt, hit?: ClipArt): VoskFishClips {
  const [swimBody, uprightSwim] = separate(swim);
  const [hitBody, uprightHit] = hit ? separate(hit) : [];
  return { swim: swimBody, hit: hitBody, uprightSwim, uprightHit };
}

function separate(clip: ClipArt): [body: ClipArt, aura?: ClipArt] {
  const aura = clip.tracks.filter(({ layer }) => AURA.test(layer));
  if (!aura.length) return [clip];
  return [
    { ...clip, tracks: clip.tracks.filter((track) => !aura.includes(track)) },
    { ...clip, tracks: aura },
  ];
}

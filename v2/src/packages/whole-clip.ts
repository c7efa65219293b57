import { readClipFields, readVoskChannels, type Clip } from './clip';
import { cconDocument, linked } from './clip-container';
import { list } from './model/records';
import { readM7011Clip, type M7011Clip } from './model/motion/clip';

/** Everything that a clip does, for an engine that plays it on a tree of nodes. */
export interface WholeClip extends Clip {
  /** How bones move, by their paths from the animated node. */
  readonly bones?: M7011Clip['tracks'];
  /** Particle systems that play for a part of the clip, in milliseconds of playing. */
  readonly particles?: M7011Clip['particles'];
}

/** Reads a clip's ".cconb" file with what it does to materials, bones and particles too. */
export function readWholeClip(bytes: Uint8Array): WholeClip {
  const document = cconDocument(bytes);
  if (!Array.isArray(document)) return readClipFields(document);
  const clip = readClipFields(document, readVoskChannels(bytes, document, true));
  const { _exoticAnimation: bones, _embeddedPlayers: players } = linked(document, document[0]);
  const model = bones || list(players).length ? readM7011Clip(bytes) : undefined;
  return { ...clip, bones: model?.tracks, particles: model?.particles };
}

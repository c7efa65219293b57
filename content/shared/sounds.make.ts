import { SOUNDS, type Output } from '../kit';

/** The sounds that hall and battle share, one file each. */
export function make(output: Output): void {
  for (const [name, sound] of Object.entries(SOUNDS)) output.sound(`sounds/${name}.mp3`, sound(), 'turnedDown');
}

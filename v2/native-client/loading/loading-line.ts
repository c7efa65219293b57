import type { Label, TextStyle } from '../../../engine/index';
import { watchSilence } from '../../../files/silence';
import { LINE_UNSTEADY } from '../../client/main/player-texts';

/** Letters that can be read over any picture. */
export const OVER_PICTURE: TextStyle = { align: 'center', bold: true, outline: { color: '#031727', width: 4 } };

/** What a loading screen says, and in its place that the line is silent, for as long as it is. Gives back what tells more. */
export function loadingLine(label: Label): (words: string) => void {
  let words = label.text;
  let isSilent = false;
  const write = () => {
    label.text = isSilent ? LINE_UNSTEADY : words;
  };
  const endWatch = watchSilence((isSilentNow) => {
    isSilent = isSilentNow;
    write();
  });
  label.on('destroyed', endWatch);
  return (next) => {
    words = next;
    write();
  };
}

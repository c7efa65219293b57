/** "Report it and go on", by the names that this folder has for it. */
export { attempt as pymVisual, reportOnce as frameLoopError, reportOnce as pictureFailed } from '../main/attempt';

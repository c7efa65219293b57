import { isRecord, type Fields } from '../src/primitives';

/**
 * For hosted pages: waits for the one message by which the client around the page hands it a port. It has to come from the
 * page's own parent and hold the wanted fields; everything else is ignored, and so is a second one. Gives back how to stop.
 */
export function acceptPort(page: Window, wanted: Fields, take: (port: MessagePort) => void): () => void {
  const stop = () => page.removeEventListener('message', hear);
  const hear = ({ source, origin, data, ports }: MessageEvent<unknown>) => {
    const isOurs = source === page.parent && origin === page.location.origin && isRecord(data);
    if (!isOurs || ports.length !== 1 || Object.keys(wanted).some((name) => data[name] !== wanted[name])) return;
    stop();
    take(ports[0]!);
  };
  page.addEventListener('message', hear);
  return stop;
}

import { isRecord, type Fields } from '../../../v2/src/primitives';

export type Post = (message: Fields & { readonly type: string }) => void;

/**
 * Waits for the one message by which the client around the page hands it a port. It has to come from the page's parent and
 * hold the wanted fields; everything else is ignored, and so is a second one.
 */
export function acceptPort(page: Window, wanted: Fields, take: (port: MessagePort) => void): void {
  const hear = ({ source, origin, data, ports }: MessageEvent<unknown>) => {
    const isOurs = source === page.parent && origin === page.location.origin && isRecord(data);
    if (!isOurs || ports.length !== 1 || Object.keys(wanted).some((name) => data[name] !== wanted[name])) return;
    page.removeEventListener('message', hear);
    take(ports[0]!);
  };
  page.addEventListener('message', hear);
}

/** Hands a port's messages on in the order in which they come. */
export function listen(port: MessagePort, hear: (message: Fields) => void): void {
  port.onmessage = ({ data }: MessageEvent<unknown>) => {
    if (isRecord(data)) hear(data);
  };
}

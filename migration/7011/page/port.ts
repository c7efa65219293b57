import { isRecord, type Fields } from '../../../v2/src/primitives';

export type Post = (message: Fields & { readonly type: string }) => void;

/** Hands a port's messages on in the order in which they come. */
export function listen(port: MessagePort, hear: (message: Fields) => void): void {
  port.onmessage = ({ data }: MessageEvent<unknown>) => {
    if (isRecord(data)) hear(data);
  };
}

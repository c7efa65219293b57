/** A part of a path that could lead elsewhere, or mean something else in a url. */
// oxlint-disable-next-line no-control-regex
export const invalidSegment = (part: string): boolean => /^\.{0,2}$|[\\/:%?#\u0000-\u001f]/.test(part);

export const isPackagePath = (path: unknown): path is string =>
  typeof path === 'string' && !path.split('/').some(invalidSegment);

const VERSION = /^[0-9a-f]{64}$/;

export const isVersion = (value: unknown): value is string => typeof value === 'string' && VERSION.test(value);

export const isGameId = (value: unknown): value is string => typeof value === 'string' && /^[0-9]{4,6}$/.test(value);

/** A file of the device, as a url. Packages name files with "@", which stays as it is. */
export function fileUrl(directory: string, path: string): string {
  const encode = (text: string) => text.split('/').map(encodeURIComponent).join('/');
  return `file://${encode(directory)}/${encode(path).replaceAll('%40', '@')}`;
}

/** The parts of such a url's path. */
export function localSegments(url: string): string[] {
  try {
    const segments = /^file:\/\/\/(.*)$/s.exec(url)?.[1]!.split('/').map(decodeURIComponent);
    if (segments && !segments.some(invalidSegment)) return segments;
  } catch {
    // A broken escape.
  }
  throw new Error('子游戏资源路径无效');
}

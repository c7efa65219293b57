/** What became of a file that nobody asks for again. Whoever reads files keeps this word, as the `cause` of his own error. */
export type FileFate =
  /** The line didn't bring it, however often it was asked for. It may come later. */
  | 'FILE_LOST'
  /** It comes, but not as it was published. */
  | 'FILE_BROKEN'
  /** The server has answered that there is none. */
  | 'FILE_REFUSED'
  /** The package has no such file, and nobody was asked. */
  | 'FILE_ABSENT';

export class FileError extends Error {
  override readonly name = 'FileError';

  constructor(
    readonly code: FileFate,
    readonly address: string,
    cause?: unknown,
  ) {
    super(`${code} ${address}`, { cause });
  }
}

/** The fate of the file for want of which something failed; nothing for other failures. */
export function fateOf(error: unknown): FileFate | undefined {
  if (!(error instanceof Error)) return undefined;
  return error instanceof FileError ? error.code : fateOf(error.cause);
}

/** For whoever has a name of his own for what can't be had for want of a file. */
export async function failAs<Value>(message: string, reading: Promise<Value>): Promise<Value> {
  try {
    return await reading;
  } catch (cause) {
    throw new Error(message, { cause });
  }
}

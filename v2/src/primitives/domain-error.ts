/** A failure known by its code, which is also its message. Callers pass it up unchanged. */
export class DomainError extends Error {
  constructor(readonly code: string) {
    super(code);
    this.name = 'DomainError';
  }
}

export function fail(code: string): never {
  throw new DomainError(code);
}

const CODE = /^[A-Z0-9_]{2,128}$/;

/** The code that a caught failure carries: its `code`, or a message that is a code itself. */
export function codeOf(error: unknown): string | undefined;
export function codeOf(error: unknown, fallback: string): string;
export function codeOf(error: unknown, fallback?: string): string | undefined {
  if (error instanceof DomainError) return error.code;
  const { code, message } = (error ?? {}) as { code?: unknown; message?: unknown };
  if (typeof code === 'string' && CODE.test(code)) return code;
  return typeof message === 'string' && CODE.test(message) ? message : fallback;
}

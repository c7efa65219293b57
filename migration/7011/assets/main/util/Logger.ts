/** Whoever writes a line: a part of the game with a name, as a rule. */
export type LogContext = object;

interface Writer {
  readonly hasLog?: boolean;
  readonly mediatorName?: string;
  readonly proxyName?: string;
  readonly logName?: string;
}

type Format = (message: string, context?: LogContext) => string;

/** The game's lines on the console. */
export class Logger {
  /** Information and warnings are written. */
  static enable = false;
  /** The developer tools run. */
  static debug = false;
  static formatInfo: Format | undefined;
  static formatDebug: Format | undefined;
  static formatWarn: Format | undefined;
  static formatError: Format | undefined;

  static i(message: string, context?: LogContext): void {
    if (Logger.enable) console.log(Logger.formatMessage(message, context, Logger.formatInfo));
  }

  /** Silent unless its writer wants to be heard. */
  static d(message: string, context?: LogContext): void {
    if (!context || (context as Writer).hasLog) console.log(Logger.formatMessage(message, context, Logger.formatDebug));
  }

  static w(message: string, context?: LogContext): void {
    if (Logger.enable) console.warn(Logger.formatMessage(message, context, Logger.formatWarn));
  }

  static e(message: string, context?: LogContext): void {
    console.error(Logger.formatMessage(message, context, Logger.formatError));
  }

  static formatMessage(message: string, context?: LogContext, format?: Format): string {
    if (!context) return message;
    if (format) return format(message, context);
    const { mediatorName, proxyName, logName } = context as Writer;
    return `[${mediatorName ?? proxyName ?? logName ?? context.constructor.name}] ${message}`;
  }
}

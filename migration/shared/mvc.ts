/*
 * How the parts of a hosted game reach each other. Proxies keep its state, mediators and commands answer notifications. All is
 * found by the text `NAME` of its class, and a notification has been handled in full when `sendNotification` returns.
 */

/** Something that has happened, or that is asked for. */
export class GameNotification {
  constructor(
    private readonly name: string,
    private readonly body?: unknown,
    private readonly type?: string,
  ) {}

  getName(): string {
    return this.name;
  }

  getBody(): unknown {
    return this.body;
  }

  getType(): string | undefined {
    return this.type;
  }
}

interface Named {
  readonly NAME: string;
}

export interface NamedClass<Type> extends Named {
  readonly prototype: Type;
}

/** Keeps a part of the game's state. */
export abstract class GameProxy {
  static readonly NAME: string;
}

/** Listens for what concerns one part of the game. */
export abstract class Mediator {
  static readonly NAME: string;

  /** Asked once, when the mediator is registered. */
  abstract listNotificationInterests(): readonly string[];
  abstract handleNotification(notification: GameNotification): void;
}

/** A new one is made for each notification of its name. */
export abstract class Command {
  static readonly NAME: string;

  abstract execute(notification: GameNotification): void;
}

export class Facade {
  private static instance: Facade | undefined;

  /** Runs one listener. A game may keep its errors from the others. */
  static attempt = (deliver: () => void): void => deliver();

  private readonly proxies = new Map<string, GameProxy>();
  private readonly mediators = new Map<string, { readonly mediator: Mediator; readonly interests: Set<string> }>();
  private readonly commands = new Map<string, new () => Command>();

  static getInstance(): Facade {
    return (Facade.instance ??= new Facade());
  }

  registerProxy(proxy: GameProxy): void {
    this.proxies.set(nameOf(proxy), proxy);
  }

  retrieveProxy(name: string): GameProxy | undefined {
    return this.proxies.get(name);
  }

  registerMediator(mediator: Mediator): void {
    this.mediators.set(nameOf(mediator), { mediator, interests: new Set(mediator.listNotificationInterests()) });
  }

  retrieveMediator(name: string): Mediator | undefined {
    return this.mediators.get(name)?.mediator;
  }

  removeMediator(name: string): void {
    this.mediators.delete(name);
  }

  registerCommand(name: string, command: new () => Command): void {
    this.commands.set(name, command);
  }

  removeCommand(name: string): void {
    this.commands.delete(name);
  }

  sendNotification(name: string, body?: unknown, type?: string): void {
    const notification = new GameNotification(name, body, type);
    const command = this.commands.get(name);
    if (command) Facade.attempt(() => new command().execute(notification));
    for (const { mediator, interests } of Array.from(this.mediators.values()))
      if (interests.has(name)) Facade.attempt(() => mediator.handleNotification(notification));
  }
}

const nameOf = (part: object) => (part.constructor as unknown as Named).NAME;

/** A proxy that is registered. */
export const proxyOf = <Type extends GameProxy>(type: NamedClass<Type>): Type =>
  Facade.getInstance().retrieveProxy(type.NAME) as Type;

export const notify = (name: string, body?: unknown, type?: string): void =>
  Facade.getInstance().sendNotification(name, body, type);

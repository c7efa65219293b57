/*
 * What every part of the game stands on. Parts know each other by the text `NAME` of their classes, and tables name the classes
 * of what they choose: nothing here depends on how a bundler calls things.
 */
import { classNamed, registerClass, type Constructor } from '../../../../../hosted/engine/class-registry';
import { Command, Facade, GameProxy, Mediator, proxyOf, type GameNotification } from '../../../../shared/mvc';
import { Logger } from '../util/Logger';

export type { GameNotification };

interface Named<Type = unknown> {
  readonly NAME: string;
  readonly prototype: Type;
}

const nameOf = (part: object) => (part.constructor as unknown as Named).NAME;

// One hit is told to more than ten parts in a row: an error in one costs no other its turn.
Facade.attempt = (deliver) => {
  try {
    deliver();
  } catch (error) {
    console.error(error);
  }
};

declare const fromCatalogue: unique symbol;

/** Names an event. Parts take it from a `catalogue`; a cast is for what tables, tools and the page name. */
export type EventName = string & { readonly [fromCatalogue]: true };
/** Tables put some of these together. */
export type CommandName = `${string}Command`;
/** What can be sent. */
export type NotificationName = EventName | CommandName;

export const MvcUtil = {
  /** Everybody who listens has done what he does when this returns. */
  notify: (name: NotificationName, body?: unknown, type?: string): void =>
    Facade.getInstance().sendNotification(name, body, type),
  retrieveMediator: (name: string): Mediator | undefined => Facade.getInstance().retrieveMediator(name),
  retrieveProxy: (name: string): GameProxy | undefined => Facade.getInstance().retrieveProxy(name),
};

export const { notify } = MvcUtil;

export const JsUtil = {
  /** What a table's row names; nothing where no such class is registered. */
  getClassByName: <Type>(name: string): Constructor<Type> | undefined =>
    classNamed(name) as Constructor<Type> | undefined,
};

/** Lets tables and prefabs name these classes by their keys. */
export function registerClasses(classes: Readonly<Record<string, Constructor>>): void {
  for (const [name, type] of Object.entries(classes)) registerClass(name, type);
}

/** Notifications whose names don't begin with their part's. */
export const eventNames = <const Events extends Readonly<Record<string, string>>>(events: Events) =>
  events as { readonly [Key in keyof Events]: Events[Key] & EventName };

/** The names of a part's notifications: its own name, a point, and the event's. */
export function catalogue<const Name extends string, const Events extends Readonly<Record<string, string>>>(
  NAME: Name,
  events: Events,
): { readonly NAME: Name } & { readonly [Key in keyof Events]: `${Name}.${Events[Key]}` & EventName } {
  const names = Object.entries(events).map(([key, event]) => [key, `${NAME}.${event}`]);
  return { NAME, ...Object.fromEntries(names) } as never;
}

/** Keeps the state of one part of the game, and does its work. */
export abstract class BaseProxy extends GameProxy {
  hasLog = false;

  get proxyName(): string {
    return nameOf(this);
  }

  /** The one that is registered. */
  static getInstance<Type extends GameProxy>(this: Named<Type>): Type {
    return proxyOf(this);
  }
}

/** Takes the notification's body. */
export type Handler = (body: never) => void;
export type EventMap = Record<string, Handler | undefined>;

/** Tells a part of the game what concerns it. */
export abstract class RootMediator extends Mediator {
  hasLog = false;
  protected eventMap: EventMap = {};

  get mediatorName(): string {
    return nameOf(this);
  }

  /** Handlers by the names of what they listen to. Asked once, when the mediator is registered. */
  registerNotification(): EventMap {
    return {};
  }

  override listNotificationInterests(): readonly string[] {
    this.eventMap = this.registerNotification();
    return Object.keys(this.eventMap);
  }

  override handleNotification(notification: GameNotification): void {
    const name = notification.getName();
    Logger.i(`handleNotification, eventName:${name}`, this);
    this.eventMap[name]?.(notification.getBody() as never);
  }

  /** It hears nothing more of that name. */
  offEvent(name: string): void {
    this.eventMap[name] = undefined;
  }

  sendNotification(name: NotificationName, body?: unknown, type?: string): void {
    notify(name, body, type);
  }
}

/** Does one thing each time its name is sent. */
export abstract class BaseCommand extends Command {
  hasLog = false;
  protected readonly facade = Facade.getInstance();

  sendNotification(name: NotificationName, body?: unknown, type?: string): void {
    notify(name, body, type);
  }
}

export type CommandClass = (new () => Command) & { readonly NAME: CommandName };

/** A command that is one function of the notification's body. */
export const commandOf = <Body>(name: CommandName, run: (body: Body) => void): CommandClass =>
  class extends BaseCommand {
    static override readonly NAME = name;
    override execute(notification: GameNotification): void {
      run(notification.getBody() as Body);
    }
  };

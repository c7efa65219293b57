/*
 * Shows our engine to a page's script as if it were somebody else's: with the members that are listed for it, and no others.
 * Everything works as ever, so that a game can be played; whatever else the script reads, writes or calls throws with the
 * member's name, and is told to `tell`, because a script may catch what is thrown. `in` says no. What the language itself asks
 * for (symbols, `then`, what all objects and functions have) is left alone.
 *
 *   const { know, show } = foreignEngine({
 *     cc: ['Node', 'director', 'find', 'Label'], // what the engine's module has
 *     Node: ['name', 'parent', 'getComponent'], // what its objects have; with what their base classes' rows list
 *     'typeof Label': ['Overflow'], // what a class itself has; without such a row, it has its objects' members
 *     'assetManager.downloader': ['register'], // any object, by its place in the module
 *     Label: ['string', 'cacheMode?'], // "?": may be asked for, but isn't there
 *   }, tell, complete);
 *   know(engine); // before the script sees anything of it
 *   show(engine); // what the script gets
 *
 * `complete` adds to our engine what that one has and ours hasn't, before anybody else gets it: to its classes at once
 * (`Object.defineProperty(engine.Canvas.prototype, 'cameraComponent', …)`), and to the module what it returns.
 *
 * The game's own scripts keep the engine as it is; the page's script gets all that it reaches through `show`, what the game
 * hands it too. Its window is `page()`: put `const window = page(), globalThis = window;` before the script's text. The window's
 * `cc`, which all our pages have, needs no `know`. `on-page.ts` does this for a page in a browser, and `members-of.ts` reads the
 * lists from interfaces.
 */

export type Members = Readonly<Record<string, readonly string[]>>;

type Key = string | symbol;
type Convert = (value: unknown) => unknown;

interface Row {
  readonly name: string;
  readonly has: ReadonlySet<string>;
  readonly lacks: ReadonlySet<string>;
}

export interface ForeignEngine {
  know(this: void, engine: object): void;
  show<Type>(this: void, value: Type): Type;
  page(this: void): Window & typeof globalThis;
}

export function foreignEngine(
  members: Members,
  tell: (member: string) => void,
  complete?: (engine: never) => object | void,
): ForeignEngine {
  /** The engine's module, as the script sees it. */
  let module: Readonly<Record<string, unknown>> = {};
  /** Of single objects, and of classes by their prototypes. */
  const rows = new Map<object, Row>();

  const rowOf = (name: string): Row => {
    const listed = members[name] ?? [];
    const isMissing = (member: string) => member.endsWith('?');
    return {
      name,
      has: new Set(listed.filter((member) => !isMissing(member))),
      lacks: new Set(listed.filter(isMissing).map((member) => member.slice(0, -1))),
    };
  };

  const know = (engine: object): void => {
    const add = (name: string, value: unknown): void => {
      if (isClass(value)) {
        rows.set(value, rowOf(members[`typeof ${name}`] ? `typeof ${name}` : name));
        rows.set(value.prototype, rowOf(name));
      } else if (members[name] && typeof value === 'object' && value) rows.set(value, rowOf(name));
    };
    module = { ...engine, ...complete?.(engine as never) };
    rows.set(module, rowOf('cc'));
    for (const [name, value] of Object.entries(module)) add(name, value);
    for (const name of Object.keys(members)) {
      const parts = name.split('.');
      if (parts.length > 1)
        add(
          name,
          parts.reduce<unknown>((from, part) => (from as Record<string, unknown>)?.[part], module),
        );
    }
  };

  /** Module systems hand out copies. */
  const isModule = (value: object): boolean =>
    Object.hasOwn(value, 'director') && (value as { director: unknown }).director === module.director;

  const fields = new Map<object, ReadonlySet<string>>();

  /** What the objects of an engine's class have from its constructor. */
  function fieldsOf(prototype: object): ReadonlySet<string> {
    if (!fields.has(prototype))
      fields.set(prototype, new Set(Object.keys(new (prototype.constructor as new () => object)())));
    return fields.get(prototype)!;
  }

  /** What is listed for an object; nothing where all is allowed, as for records and for what the game adds. */
  function rowsOf(target: object, key: string): readonly Row[] | undefined {
    const own = rows.get(target);
    if (own && (typeof target === 'function' || !Object.hasOwn(target, 'constructor'))) return [own];
    if (typeof target === 'function') return undefined;
    const chain = Object.hasOwn(target, 'constructor') ? [target] : [];
    for (
      let next = Object.getPrototypeOf(target) as object | null;
      next;
      next = Object.getPrototypeOf(next) as object | null
    )
      chain.push(next);
    const known = chain.findIndex((each) => rows.has(each));
    if (known < 0) return undefined;
    // A class of the game has members of its own; the engine's it only inherits.
    if (known > 0 && !(key in chain[known]!) && !fieldsOf(chain[known]!).has(key)) return undefined;
    return chain.flatMap((each) => rows.get(each) ?? []);
  }

  /** Whether there is such a member, as far as the script may know. */
  function has(target: object, key: Key): boolean | undefined {
    if (typeof key === 'symbol' || key === 'then' || key in Object.prototype) return true;
    if (typeof target === 'function' && (key === 'prototype' || key in Function.prototype)) return true;
    const listed = rowsOf(target, key);
    if (!listed || listed.some((row) => row.has.has(key))) return true;
    return listed.some((row) => row.lacks.has(key)) ? false : undefined;
  }

  function refuse(target: object, key: Key): never {
    const name = `${rowsOf(target, String(key))?.[0]?.name}.${String(key)}`;
    tell(name);
    throw new Error(`The engine has no ${name}`);
  }

  /** Each proxy, with what it stands for. */
  const originals = new WeakMap<object, object>();

  /** How what crosses in one direction looks there; `back` is the other direction. */
  function side(back: () => Convert, isShown: boolean) {
    const proxies = new WeakMap<object, object>();
    const convert: Convert = (value) => {
      if (!isObject(value)) return value;
      const original = originals.get(value);
      // What comes home is itself again.
      if (original) return proxies.has(original) ? value : original;
      return isWrapped(value) ? wrap(value) : value;
    };
    const wrap = (value: object): object => {
      const target = isShown && isModule(value) ? module : value;
      const proxy = proxies.get(value) ?? new Proxy(shadowOf(target), handler(target));
      proxies.set(value, proxy);
      originals.set(proxy, value);
      return proxy;
    };
    const handler = (target: object): ProxyHandler<object> => ({
      get(_, key, receiver) {
        // By which `isWrapped` asks for the kind of what inherits from here.
        if (key === Symbol.toStringTag) return Reflect.get(target, key);
        const there = isShown ? has(target, key) : true;
        if (there === undefined) refuse(target, key);
        return there ? convert(Reflect.get(target, key, back()(receiver))) : undefined;
      },
      set(_, key, value, receiver) {
        if (isShown && !has(target, key)) refuse(target, key);
        return Reflect.set(target, key, back()(value), back()(receiver));
      },
      has: (_, key) => (!isShown || Boolean(has(target, key))) && Reflect.has(target, key),
      deleteProperty: (_, key) => Reflect.deleteProperty(target, key),
      getPrototypeOf: () => convert(Reflect.getPrototypeOf(target)) as object | null,
      ownKeys(shadow) {
        const keys = Reflect.ownKeys(target).filter((key) => !isShown || has(target, key));
        return [...new Set([...keys, ...Reflect.ownKeys(shadow).filter((key) => isFixed(shadow, key))])];
      },
      getOwnPropertyDescriptor(shadow, key) {
        const own = !isShown || has(target, key) ? Reflect.getOwnPropertyDescriptor(target, key) : undefined;
        if (!own) return isFixed(shadow, key) ? Reflect.getOwnPropertyDescriptor(shadow, key) : undefined;
        return { ...converted(own, convert), configurable: !isFixed(shadow, key) };
      },
      defineProperty(shadow, key, descriptor) {
        if (isShown && !has(target, key)) refuse(target, key);
        // The language asks the shadow whether a member is fixed.
        if (descriptor.configurable === false) Reflect.defineProperty(shadow, key, descriptor);
        return Reflect.defineProperty(target, key, converted(descriptor, back()));
      },
      apply: (_, self, given) => convert(Reflect.apply(target as () => unknown, back()(self), given.map(back()))),
      construct: (_, given, type) =>
        convert(Reflect.construct(target as never, given.map(back()), back()(type) as never)) as object,
    });
    return { convert, wrap };
  }

  const { convert: show, wrap } = side(() => give, true);
  const { convert: give } = side(() => show, false);

  /** What leaves the page, or is copied, can hold no proxies. */
  const plain = (value: unknown): unknown => {
    if (!isObject(value)) return value;
    const original = originals.get(value);
    if (original) return plain(original);
    if (Array.isArray(value)) return value.map(plain);
    if (Object.getPrototypeOf(value) !== Object.prototype) return value;
    return Object.fromEntries(Object.entries(value).map(([name, each]) => [name, plain(each)]));
  };
  const givePlain = (owner: object, name: string): void => {
    const own = (owner as Record<string, (...given: unknown[]) => unknown>)[name]!;
    Object.assign(owner, {
      [name](this: unknown, value: unknown, ...more: unknown[]) {
        return own.call(this, plain(value), ...more);
      },
    });
  };

  const page = (): Window & typeof globalThis => {
    givePlain(MessagePort.prototype, 'postMessage');
    givePlain(globalThis, 'structuredClone');
    const { cc } = globalThis as { cc?: object };
    if (cc) know(cc);
    else expect('cc', know);
    return wrap(globalThis) as Window & typeof globalThis;
  };

  return { know, show: show as ForeignEngine['show'], page };
}

const isClass = (value: unknown): value is { readonly prototype: object } & object =>
  typeof value === 'function' && typeof value.prototype === 'object' && value.prototype !== null;

const isObject = (value: unknown): value is object =>
  typeof value === 'function' || (typeof value === 'object' && value !== null);

/** What the browser makes is the same to all: elements, events, buffers, errors. */
const WRAPPED =
  /^\[object (?:Object|Module|Array|Arguments|(?:Async|Generator)?Function|Promise|Map|Set|\w+ Iterator|Generator)\]$/;
const isWrapped = (value: object): boolean => WRAPPED.test(Object.prototype.toString.call(value)) && !isPlatform(value);

/** The browser's own functions and classes: `Array`, `fetch`. */
const isPlatform = (value: object): boolean =>
  value === Object.prototype ||
  value === Function.prototype ||
  value === Array.prototype ||
  (typeof value === 'function' && isClass(value) && (globalThis as never)[value.name as never] === value);

/** Calls `take` when the page gets a member of that name. */
function expect(name: string, take: (value: object) => void): void {
  Object.defineProperty(globalThis, name, {
    configurable: true,
    enumerable: true,
    set(value: object) {
      Object.defineProperty(globalThis, name, { value, configurable: true, enumerable: true, writable: true });
      take(value);
    },
  });
}

/** Holds the proxy's kind: an array, something to call, or neither. */
function shadowOf(value: object): object {
  if (typeof value === 'function') return function () {};
  return Array.isArray(value) ? [] : {};
}

const isFixed = (shadow: object, key: Key): boolean =>
  Reflect.getOwnPropertyDescriptor(shadow, key)?.configurable === false;

function converted(descriptor: PropertyDescriptor, convert: Convert): PropertyDescriptor {
  const result = { ...descriptor };
  for (const part of ['value', 'get', 'set'] as const)
    if (part in result) result[part] = convert(result[part]) as never;
  return result;
}

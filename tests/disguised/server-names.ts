import { modules } from '../../hosted/engine/module-loader';

/** What a build for another server and another engine calls the scripts that are named after them. */
const HARBOUR = new Map(
  Object.entries({
    GameServerProxy: 'HarbourProxy',
    LogStoreProxy: 'LogbookProxy',
    TolmoGameSetting: 'HarbourGameSetting',
  }),
);

const rename = (text: string) => text.replace(/\w+/g, (word) => HARBOUR.get(word) ?? word);

/** From now on a game's scripts register as those of such a build do. Returns what ends that. */
export function registerOtherwise(): () => void {
  const { register, require } = modules;
  modules.register = (name, dependencies, declare) =>
    register(rename(name), dependencies.map(rename), (give, context) =>
      declare((key, value) => {
        if (typeof key === 'string') return give(rename(key), value);
        return give(Object.fromEntries(Object.entries(key).map(([each, one]) => [rename(each), one])));
      }, context),
    );
  modules.require = (id) => require(rename(id));
  return () => void Object.assign(modules, { register, require });
}

/** Calls a method of a class otherwise. */
export function renameMethod({ prototype }: { readonly prototype: object }, from: string, to: string): void {
  const methods = prototype as Record<string, unknown>;
  methods[to] = methods[from];
  delete methods[from];
}

import { LOGGER } from '#core/log/logger';
import { isObject, isString } from '#core/values/kinds';

// The settings of each class are typed by the class itself.
// biome-ignore lint/suspicious/noExplicitAny: see above
type Maker<Made> = new (settings: any) => Made;

/** Settings with the name of the type to create. */
export interface TypedSettings {
  xtype?: string;
}

/** Creates a table of classes by the type names that settings use. */
export function createTypeTable<Made extends object>(kind: string) {
  const makers = new Map<string, Maker<Made>>();
  return {
    /** A later class replaces an earlier one of the same name. */
    register(name: string, maker: Maker<Made>): void {
      makers.set(name, maker);
    },

    /** Returns a ready object as it is. An unknown type is logged and gives nothing. */
    create(settings: object | string, defaultType = ''): Made | undefined {
      if (!isString(settings) && !isPlain(settings)) return settings as Made;
      const given: TypedSettings = isString(settings) ? { xtype: settings } : settings;
      const name = given.xtype ?? defaultType;
      const Made = makers.get(name);
      if (Made) return new Made(given);
      LOGGER.error(`No ${kind} is registered as "${name}".`);
      return undefined;
    },

    /** Says whether an object is of the type, or of one that builds on it. */
    isOfType(made: object, name: string): boolean {
      const Made = makers.get(name);
      return Boolean(Made && made instanceof Made);
    },
  };
}

/** Says whether an object is a record of settings. Any other object has already been created. */
function isPlain(value: object): boolean {
  const prototype = Object.getPrototypeOf(value);
  return isObject(value) && (prototype === null || prototype === Object.prototype);
}

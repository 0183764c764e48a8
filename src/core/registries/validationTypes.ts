import { LOGGER } from '../log/logger';
import { isEmpty } from '../values/kinds';
import { publish } from './publish';

declare global {
  var VFVR: typeof validationTypes;
}

export interface ValidationType {
  name: string;
  /** Each typed character must match this. */
  mask: RegExp;
  /** The message for an invalid value. */
  text: string;
  /** The whole value must match this. */
  globalRe?: RegExp;
}

type Settings = [name: string, value: unknown, mask: RegExp, text: string, globalRe?: RegExp];

/**
 * The mask of the type "AMOUNT". Lists also use it for their filters, before any form has
 * registered the type.
 */
export const amountMask = /[\d.-]/;

/** Uses `search`, because `test` stores its position in a pattern with the "global" flag. */
export const matches = (text: string, pattern: RegExp): boolean => text.search(pattern) >= 0;

export const fitsMask = (typed: string, mask: RegExp): boolean =>
  [...typed].every((character) => matches(character, mask));

const types: Record<string, ValidationType | undefined> = Object.create(null);

const issueIn = (part: string) =>
  `There is a configuration issue in the ${part} of the vtype you configured`;

function faultOf(...[name, value, mask, text]: Settings): string | undefined {
  if (isEmpty(value)) return issueIn('value');
  if (isEmpty(name)) return issueIn('name');
  if (isEmpty(mask)) return issueIn('mask');
  return isEmpty(text) ? 'There is no error message configured for the vtype' : undefined;
}

/**
 * Holds the types with which fields filter keys and validate values. The forms register the
 * built-in ones.
 */
const validationTypes = {
  /** Registers a complete type under a new name. If it refuses a type, it logs why. */
  setVtype(...settings: Settings): void {
    const [name, , mask, text, globalRe] = settings;
    if (types[name]) {
      LOGGER.info(`The vtype ${name}is already registered.Please change the name of the vtype`);
    } else if (validationTypes.validateConfiguration(...settings)) {
      validationTypes.addToRegistry(name, mask, text, globalRe);
    }
  },

  validateConfiguration(...settings: Settings): boolean {
    const fault = faultOf(...settings);
    if (fault) LOGGER.error(fault);
    return !fault;
  },

  /** Registers a type without checks. It replaces one with the same name. */
  addToRegistry(name: string, mask: RegExp, text: string, globalRe?: RegExp): void {
    types[name] = { name, mask, text, globalRe };
  },

  /** Returns the map itself, not a copy. */
  getVtypes: () => types,
  getVtype: (name = ''): ValidationType | undefined => types[name],
};

export { validationTypes as VFVR };

publish('vq.core.vTypeRegistry', validationTypes);
globalThis.VFVR = validationTypes;

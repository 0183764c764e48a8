import { VFVR } from '#core/registries/validationTypes';
import { VRB } from '#core/texts/resourceBundle';
import { emailPattern } from './builtInTypes';

/** The sets have the form of a pattern's. One that begins with "^" has the refused characters. */
const characterSets = {
  alphaNumeric: 'A-Za-z\\d',
  alphaNumericUnderscore: '\\w',
  numeric: '\\d',
  portalSupported: '^<>;{}()!=&\'"',
};

const madeOf = (set: string) => new RegExp(`^[${set}]*$`);

/** Returns what one character of an older field has to match, or nothing for a type that takes them all. */
export function characterMask(type = '', allowsSpaces = false): RegExp | undefined {
  if (!Object.hasOwn(characterSets, type)) return undefined;
  const set = characterSets[type as keyof typeof characterSets];
  const namesSpace = set.startsWith('^') !== allowsSpaces;
  return new RegExp(`[${set}${namesSpace ? ' ' : ''}]`);
}

interface CharacterType {
  pattern: RegExp;
  /** Names the message in the framework's bundle, or is the message itself. */
  text: string;
  /** Takes the place of `text` where spaces are allowed. */
  spacedText?: string;
}

const types: Record<string, CharacterType> = {
  alphaNumeric: {
    pattern: madeOf(characterSets.alphaNumeric),
    text: 'ERR_ONLY_ALPHANUMERIC',
    spacedText: 'ERR_ONLY_ALPHANUMERIC_SPACES',
  },
  numeric: {
    pattern: madeOf(characterSets.numeric),
    text: 'Please enter the valid number',
    spacedText: 'Only numeric and spaces are allowed',
  },
  swift: { pattern: /^[A-Za-z\d/?:().,'+-]*$/, text: "Only /-?:().,'+ are allowed" },
  'swift-res-quote': { pattern: /^[A-Za-z\d/?:().,+-]*$/, text: 'Only /-?:().,+ are allowed' },
  decimal: {
    pattern: /^-?\d+(\.\d+)?$/,
    text: 'INVALID_TEXT',
    spacedText: 'INVALID_TEXT_SPACES',
  },
  email: {
    pattern: emailPattern,
    text: 'This field should be an e-mail address in the format "user@example.com"',
  },
};

/** An address is judged only when the user has finished it. */
export const isAddressType = (type = ''): boolean => type.toUpperCase() === 'EMAIL';

/**
 * Returns the message for a text that breaks its type of characters. A type that business code has registered
 * in `VFVR` under the same name takes the place of the one here, and is judged with the other rules.
 */
export function characterFault(text: string, type = '', allowsSpaces = false): string | undefined {
  const rule = !VFVR.getVtype(type) && Object.hasOwn(types, type) ? types[type] : undefined;
  if (!rule || rule.pattern.test(allowsSpaces ? text.replaceAll(' ', '') : text)) return undefined;
  return characterMessage(type, allowsSpaces);
}

/** Returns the message of a type, or nothing for one without a message of its own. */
export function characterMessage(type = '', allowsSpaces = false): string | undefined {
  const rule = Object.hasOwn(types, type) ? types[type] : undefined;
  const message = (allowsSpaces && rule?.spacedText) || rule?.text;
  return message && (VRB.getFWBundleValue(message) || message);
}

import { VFVR } from '#core/registries/validationTypes';
import { VRB } from '#core/texts/resourceBundle';
import { emailPattern } from './builtInTypes';

/**
 * The sets have the form of character classes. One that begins with "^" contains the refused
 * characters.
 */
const characterSets = {
  alphaNumeric: 'A-Za-z\\d',
  alphaNumericUnderscore: '\\w',
  numeric: '\\d',
  portalSupported: '^<>;{}()!=&\'"',
};

const madeOf = (set: string) => new RegExp(`^[${set}]*$`);

/**
 * Returns what each character of an older field has to match. Returns undefined for a type that
 * accepts all characters.
 */
export function characterMask(type = '', allowsSpaces = false): RegExp | undefined {
  if (!Object.hasOwn(characterSets, type)) return undefined;
  const set = characterSets[type as keyof typeof characterSets];
  const namesSpace = set.startsWith('^') !== allowsSpaces;
  return new RegExp(`[${set}${namesSpace ? ' ' : ''}]`);
}

interface CharacterType {
  pattern: RegExp;
  /** The message's key in the framework's bundle, or the message itself. */
  text: string;
  /** Replaces `text` if spaces are allowed. */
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

/** An address is validated only when the user has finished it. */
export const isAddressType = (type = ''): boolean => type.toUpperCase() === 'EMAIL';

/**
 * Returns the message for a text with characters that its type does not allow. If business code has
 * registered a type with the same name in `VFVR`, that replaces the one here, and is checked with
 * the other rules.
 */
export function characterFault(text: string, type = '', allowsSpaces = false): string | undefined {
  const rule = !VFVR.getVtype(type) && Object.hasOwn(types, type) ? types[type] : undefined;
  if (!rule || rule.pattern.test(allowsSpaces ? text.replaceAll(' ', '') : text)) return undefined;
  return characterMessage(type, allowsSpaces);
}

/** Returns the message of a type, or undefined for a type without its own message. */
export function characterMessage(type = '', allowsSpaces = false): string | undefined {
  const rule = Object.hasOwn(types, type) ? types[type] : undefined;
  const message = (allowsSpaces && rule?.spacedText) || rule?.text;
  return message && (VRB.getFWBundleValue(message) || message);
}

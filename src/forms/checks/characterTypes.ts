import { VFVR } from '#core/registries/validationTypes';
import { VRB } from '#core/texts/resourceBundle';
import { emailPattern } from './builtInTypes';

interface CharacterType {
  pattern: RegExp;
  /** Names the message in the framework's bundle, or is the message itself. */
  text: string;
  /** Takes the place of `text` where spaces are allowed. */
  spacedText?: string;
}

const types: Record<string, CharacterType> = {
  alphaNumeric: {
    pattern: /^[A-Za-z\d]*$/,
    text: 'ERR_ONLY_ALPHANUMERIC',
    spacedText: 'ERR_ONLY_ALPHANUMERIC_SPACES',
  },
  numeric: {
    pattern: /^\d*$/,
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
  const message = (allowsSpaces && rule.spacedText) || rule.text;
  return VRB.getFWBundleValue(message) || message;
}

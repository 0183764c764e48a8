import { fitsMask, matches, VFVR } from '#core/registries/validationTypes';
import { VRB } from '#core/texts/resourceBundle';
import { htmlEncode } from '#core/values/texts';
import { getTextFromBundle } from '#workspace/utilities/texts';
import type { Count } from '../contract/definition';
import { checkMessage, isTooLong, isTooShort, type LengthLimits } from './judge';

/** The bundle with the messages for the types below. */
const typeBundle = 'VARNEL';

const addressFault = 'This field should be an e-mail address in the format "user@example.com"';

const word = String.raw`[^<>()[\]\\.,;:\s@"]+`;
const domain = String.raw`\[\d{1,3}(\.\d{1,3}){3}\]|([A-Za-z\d-]+\.)+[A-Za-z]{2,}`;

interface TextType {
  /** Each character has to match this. An item may also allow spaces. */
  mask: RegExp;
  /** The whole text has to match this. Without it, only the characters count. */
  whole?: RegExp;
  /** The key of the bundle, or the message itself. */
  message: string;
  /** Replaces `message` if spaces are allowed. */
  spacedMessage?: string;
}

const types: Record<string, TextType | undefined> = {
  ALPHANUMERIC: {
    mask: /[A-Za-z\d]/,
    message: 'ERR_ONLY_ALPHANUMERIC',
    spacedMessage: 'ERR_ONLY_ALPHANUMERIC_SPACES',
  },
  NUMERIC: { mask: /\d/, message: 'ERR_NUMERIC', spacedMessage: 'ERR_NUMERIC_SPACES' },
  ALPHANUMERICSPECIAL: {
    mask: /[\w,.-]/,
    message: 'ERR_ALPHA_NUM_SPECIAL',
    spacedMessage: 'ERR_ALPHA_NUM_SPECIAL_SPACES',
  },
  EMAIL: {
    mask: /\S/,
    whole: new RegExp(`^(${word}(\\.${word})*|".+")@(${domain})$`),
    message: addressFault,
  },
};

/** A field of this type accepts any text. */
const freeType = 'PORTALSUPPORTED';

/** How an item describes the type of its text. */
export interface TypedItem {
  vType?: string;
  allowSpaces?: boolean;
  /** These two are for a type that nobody has registered. */
  globalRe?: RegExp | string;
  invalidText?: string;
}

const typeName = ({ vType = '' }: TypedItem) => vType.trim().toUpperCase();

/**
 * Returns what each typed character has to match. Returns undefined if the item accepts all
 * characters.
 */
export function typingMask(item: TypedItem): RegExp | undefined {
  const name = typeName(item);
  if (name === freeType) return undefined;
  const mask = (types[name] ?? VFVR.getVtype(name))?.mask;
  return mask && item.allowSpaces ? new RegExp(`${mask.source}| `, mask.flags) : mask;
}

export function takesBlanks(item: TypedItem): boolean {
  const mask = typingMask(item);
  return !mask || fitsMask(' ', mask);
}

/** Returns false for an item that accepts any text. */
export function limitsText(item: TypedItem): boolean {
  const name = typeName(item);
  if (!name || name === freeType) return false;
  return Boolean(types[name] ?? (item.globalRe || VFVR.getVtype(name)?.globalRe));
}

function builtInFault(text: string, type: TextType, allowsSpaces?: boolean): string | undefined {
  const isFitting = type.whole
    ? type.whole.test(text)
    : fitsMask(allowsSpaces ? text.replaceAll(' ', '') : text, type.mask);
  if (isFitting) return undefined;
  const key = (allowsSpaces && type.spacedMessage) || type.message;
  return getTextFromBundle(typeBundle, key, VRB.getFWBundleKey());
}

/**
 * Returns the message for a text that does not match the item's type. An item without a type
 * accepts any text.
 */
export function textTypeFault(text: string, item: TypedItem): string | undefined {
  if (!limitsText(item)) return undefined;
  const name = typeName(item);
  const builtIn = types[name];
  if (builtIn) return builtInFault(text, builtIn, item.allowSpaces);
  const registered = VFVR.getVtype(name);
  const pattern = item.globalRe || registered?.globalRe;
  if (!pattern || matches(text, new RegExp(pattern))) return undefined;
  return item.invalidText ?? registered?.text ?? '';
}

export interface EnteredTextRules extends TypedItem, LengthLimits {
  /** The field's label in messages, which is markup. */
  label: string;
}

/** Returns the message for a text that is too short, too long or of a different type. */
export function enteredTextFault(text: string, rules: EnteredTextRules): string | undefined {
  const { label, minLength, maxLength } = rules;
  const lengthFault = (key: string, limit?: Count) => checkMessage(key, label, htmlEncode(limit));
  if (isTooShort(text.length, rules)) return lengthFault('ERR_MINLENGTH_EXCEED', minLength);
  if (isTooLong(text.length, rules)) return lengthFault('ERR_MAX_LIMIT_REACHED', maxLength);
  return textTypeFault(text, rules);
}

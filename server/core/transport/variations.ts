/** Returns a value as another server may write it. The name is that of the member or list that holds it. */
type Variation = (value: unknown, name: string, membersOf: (name: string) => string[]) => unknown;

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** The values of these members are compared letter by letter or sent back, so every server writes them alike. */
const fixedNames =
  /(^|_|[a-z])(ids?|keys?|codes?|cls|class|ind|type|mode|no|number|version|date|phone|mobile)$/i;

/** The short keys of `rawKeys`, `rawKey` and `itemId`. */
const fixedShortNames = ['r1', 'r7', 'i2'];

const isFixed = (name: string) => fixedNames.test(name) || fixedShortNames.includes(name);

const isMarkup = (text: string) => /<|&lt;|\{\{/.test(text);

/** Codes have no blanks. So a text with a blank between two words is one that people read. */
const blank = /(?<=\p{L}[,.]?) (?=\p{L})/u;

const amount = /^-?\d+\.\d+$/;
const smallNumber = /^[1-9]\d{0,3}$/;

const change =
  (isMeant: (text: string) => boolean, write: (text: string) => unknown): Variation =>
  (value, name) =>
    typeof value === 'string' && !isFixed(name) && isMeant(value) ? write(value) : value;

/** Real servers write values in these ways, too. They mean the same. */
export const variations = {
  /** Each record in a list has all members that any record in lists of this name has. Missing values are null. */
  unset: (value, name, membersOf) =>
    isRecord(value)
      ? { ...Object.fromEntries(membersOf(name).map((member) => [member, null])), ...value }
      : value,
  references: change(
    (text) => !isMarkup(text),
    (text) => text.replace(/&(?!#?\w+;)/g, '&amp;').replace(blank, '&#32;'),
  ),
  zeros: change(
    (text) => amount.test(text),
    (text) => `${text}00`,
  ),
  numbers: (value, name, ...more) =>
    typeof value === 'number' && !isFixed(name)
      ? String(value)
      : change((text) => smallNumber.test(text), Number)(value, name, ...more),
  /** Some empty lists are null, and others an empty text. */
  emptyLists: (value, name) =>
    Array.isArray(value) && value.length === 0 ? [null, ''][name.length % 2] : value,
} satisfies Record<string, Variation>;

export type VariationName = keyof typeof variations;

/** Reads a list such as "zeros,numbers". "all" names every variation. */
export function variationNames(text: string): VariationName[] {
  const known = Object.keys(variations) as VariationName[];
  if (text === 'all') return known;
  const wanted = text.split(',').map((name) => name.trim());
  const unknown = wanted.filter((name) => !(name in variations));
  if (unknown.length > 0) throw new Error(`There is no variation "${unknown.join(', ')}".`);
  return known.filter((name) => wanted.includes(name));
}

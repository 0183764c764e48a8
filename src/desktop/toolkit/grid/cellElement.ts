import { htmlEncode } from '#core/values/texts';

/** Writes an element of a cell as markup. An undefined attribute is left out. The content must be markup already. */
export function cellElement(
  name: string,
  attributes: Record<string, string | undefined>,
  content = '',
): string {
  const written = Object.entries(attributes)
    .map(([attribute, value]) =>
      value === undefined ? '' : ` ${attribute}="${htmlEncode(value)}"`,
    )
    .join('');
  return `<${name}${written}>${content}</${name}>`;
}

/** Returns the attributes of an element that shows a tip on pointing and on focus. */
export const tipAttributes = (text?: string): Record<string, string | undefined> => ({
  'data-toggle': text ? 'tooltip' : undefined,
  'data-original-title': text || undefined,
});

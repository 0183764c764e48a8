import type { Marketplace } from '../../core/marketplace';

/** A line without a value is a heading. */
export interface Line {
  label: string;
  value?: string;
  /** The data address of a picture. A page shows it in place of the value. */
  picture?: string;
}

/** Returns the text for the key, or the key itself, which may already be a text. */
export const textOf = (key: string, bundle: unknown, { texts }: Marketplace): string =>
  texts[String(bundle)]?.[key] ?? key;

/** Returns the text for "LBL_" and the key, or the key itself. */
export const labelOf = (key: string, bundle: unknown, { texts }: Marketplace): string =>
  texts[String(bundle)]?.[`LBL_${key}`] ?? key;

/** Returns the name of a stored file. Phones and desktops send it in different members. */
export function shownText(value: unknown): string {
  if (Array.isArray(value)) return value.map(shownText).join(', ');
  if (typeof value !== 'object' || value === null) return String(value ?? '');
  const { filename, shortName = filename }: { filename?: unknown; shortName?: unknown } = value;
  return shownText(shortName ?? Object.values(value));
}

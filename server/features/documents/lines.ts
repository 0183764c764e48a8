import type { Marketplace } from '../../core/marketplace';

/** A line without a value is a heading. */
export interface Line {
  label: string;
  value?: string;
}

/** Returns the text of the key, else the key itself, which may be a text already. */
export const textOf = (key: string, bundle: unknown, { texts }: Marketplace): string =>
  texts[String(bundle)]?.[key] ?? key;

/** Returns the text under "LBL_" and the key, else the key itself. */
export const labelOf = (key: string, bundle: unknown, { texts }: Marketplace): string =>
  texts[String(bundle)]?.[`LBL_${key}`] ?? key;

/** A stored file shows as its name, which phones and desktops send in members of their own. */
export function shownText(value: unknown): string {
  if (Array.isArray(value)) return value.map(shownText).join(', ');
  if (typeof value !== 'object' || value === null) return String(value ?? '');
  const { filename, shortName = filename }: { filename?: unknown; shortName?: unknown } = value;
  return shownText(shortName ?? Object.values(value));
}

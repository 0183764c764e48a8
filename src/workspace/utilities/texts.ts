import { stringnumber } from '#core/numbers/stringNumber';
import { bundleMarkup } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';
import { isEmpty } from '#core/values/kinds';

interface FormItem {
  bundleKey?: string | null;
  /** Only some bindings return the form panel around an item. */
  getFormPanel?(): { bundleKey?: string | null } | null | undefined;
}

/**
 * Shortens a text that is too wide, and ends it with two full stops. A style class may define its
 * font.
 */
export function getText(text: string | null | undefined, width: number, css?: string): string {
  if (isEmpty(text)) return '';
  const { getNeededWidthNoEl, getStringForWidth, ELLIPSIS_NOTATION } = stringnumber.getInstance();
  if (getNeededWidthNoEl(text, { css }) <= width) return text;
  return `${getStringForWidth(text, width, { css }).slice(0, -ELLIPSIS_NOTATION.length)}..`;
}

/** For a missing text, callers get their key back. */
export const getTextFromBundle = (
  bundleKey: string | null | undefined,
  key: string,
  fallbackBundleKey?: string | null,
): string => bundleMarkup(bundleKey, key, fallbackBundleKey) || key;

/** Returns the bundle with the texts of a form item. */
export const getBundleKey = (item: FormItem): string =>
  item.bundleKey || item.getFormPanel?.()?.bundleKey || VRB.getFWBundleKey();

import { stringnumber } from '#core/numbers/stringNumber';
import { VRB } from '#core/texts/resourceBundle';
import { isEmpty } from '#core/values/kinds';

interface FormItem {
  bundleKey?: string | null;
  /** Only some bindings can return the form panel around an item. */
  getFormPanel?(): { bundleKey?: string | null } | null | undefined;
}

/** Cuts a text that is too wide, and ends it in two full stops. A style class may give its font. */
export function getText(text: string | null | undefined, width: number, css?: string): string {
  if (isEmpty(text)) return '';
  const { getNeededWidthNoEl, getStringForWidth, ELLIPSIS_NOTATION } = stringnumber.getInstance();
  if (getNeededWidthNoEl(text, { css }) <= width) return text;
  return `${getStringForWidth(text, width, { css }).slice(0, -ELLIPSIS_NOTATION.length)}..`;
}

/** Callers know a missing text by getting their key back. */
export const getTextFromBundle = (
  bundleKey: string | null | undefined,
  key: string,
  fallbackBundleKey?: string | null,
): string => VRB.getBundleValue(bundleKey, key, fallbackBundleKey) || key;

/** The bundle from which a form item takes its texts. */
export const getBundleKey = (item: FormItem): string =>
  item.bundleKey || item.getFormPanel?.()?.bundleKey || VRB.getFWBundleKey();

import { bundleText } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';

/** Says whether a title is a key such as "LBL_VIEW", which would mean nothing to a reader. */
const isKey = (title: string): boolean => /^[A-Z\d]+(_[A-Z\d]+)+$/.test(title);

/** Returns the text for a key. Code for all bindings passes a ready title, which isn't changed. */
export function windowTitle(title = '', bundleKey: string): string {
  const text = bundleText(bundleKey, title);
  if (text || !isKey(title)) return text || title;
  return VRB.getBundle(bundleKey) ? '' : `?${title}?`;
}

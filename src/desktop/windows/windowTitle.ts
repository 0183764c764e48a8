import { VRB } from '#core/texts/resourceBundle';

/** A name such as "LBL_VIEW" says nothing to a reader. */
const isKey = (title: string): boolean => /^[A-Z\d]+(_[A-Z\d]+)+$/.test(title);

/** Returns the text for a key. Code that serves all bindings gives a ready title, which stays as it is. */
export function windowTitle(title = '', bundleKey: string): string {
  const text = VRB.getBundleValue(bundleKey, title);
  if (text || !isKey(title)) return text || title;
  return VRB.getBundle(bundleKey) ? '' : `?${title}?`;
}

import type { HelperOptions } from 'handlebars';
import { plainText } from '#core/dialogs/plainText';
import { VRB } from '#core/texts/resourceBundle';
import { htmlEncode } from '#core/values/texts';
import { engine } from '#workspace/templates/engine';
import { cleanMarkup } from '../document/markup/cleanMarkup';

type Markup = InstanceType<typeof engine.SafeString>;

/**
 * Returns a text for a template. The bundles' texts are markup. For attributes, `plain=true`
 * returns only the visible text. A fallback is plain text already.
 */
export function bundleText(
  bundleKey: string,
  key: string,
  fallback: string,
  { hash }: HelperOptions,
): Markup {
  const text = VRB.getBundleValue(bundleKey, key);
  if (text && !hash.plain) return new engine.SafeString(cleanMarkup(text));
  return new engine.SafeString(htmlEncode(text ? plainText(text) : fallback));
}

import type { HelperOptions } from 'handlebars';
import { plainText } from '#core/dialogs/plainText';
import { VRB } from '#core/texts/resourceBundle';
import { htmlEncode } from '#core/values/texts';
import { engine } from '#workspace/templates/engine';
import { cleanMarkup } from '../document/markup/cleanMarkup';

type Markup = InstanceType<typeof engine.SafeString>;

/**
 * Returns a text for a template. The bundles' texts are markup; `plain=true` gives what a reader
 * sees of it, for attributes. A fallback is text already.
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

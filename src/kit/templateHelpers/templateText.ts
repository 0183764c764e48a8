import type { HelperOptions } from 'handlebars';
import { plainText } from '#core/dialogs/plainText';
import { bundleMarkup } from '#core/texts/bundleText';
import { htmlEncode } from '#core/values/texts';
import { engine } from '#workspace/templates/engine';
import { cleanMarkup } from '../document/markup/cleanMarkup';

type Markup = InstanceType<typeof engine.SafeString>;

/**
 * Returns a text for a template. The bundles' texts are markup. For attributes, `plain=true`
 * returns only the visible text. A fallback is plain text already.
 */
export function templateText(
  bundleKey: string,
  key: string,
  fallback: string,
  { hash }: HelperOptions,
): Markup {
  const text = bundleMarkup(bundleKey, key);
  if (text && !hash.plain) return new engine.SafeString(cleanMarkup(text));
  return new engine.SafeString(htmlEncode(text ? plainText(text) : fallback));
}

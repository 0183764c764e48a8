/*
 * Registers two template helpers, one for the texts of a bundle and one for the marketplace's
 * settings.
 */
import type { HelperOptions } from 'handlebars';
import { htmlEncode } from '../../core/values/texts';
import { bundleText } from '../../kit/templateHelpers/bundleText';
import { engine } from '../../workspace/templates/engine';
import { getValueForKey } from './sessionGlobals';

engine.registerHelper({
  getBundleValue: (bundleKey: string, key: string, options: HelperOptions) =>
    bundleText(bundleKey, key, '', options),
  // The value is encoded here, and `SafeString` keeps the engine from encoding it a second time.
  getValueForKey: (key: string) => new engine.SafeString(htmlEncode(getValueForKey(key))),
});

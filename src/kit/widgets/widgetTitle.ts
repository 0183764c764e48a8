import { plainText } from '#core/dialogs/plainText';
import { VRB } from '#core/texts/resourceBundle';
import { htmlDecode } from '#core/values/texts';

/** Metadata names either a key of the widget's bundle or the title itself, with character references. */
export const widgetTitle = ({
  WGT_TITLE = '',
  WIDGET_BUNDLE_KEY,
}: {
  WGT_TITLE?: string;
  WIDGET_BUNDLE_KEY?: string;
}): string => plainText(VRB.getBundleValue(WIDGET_BUNDLE_KEY, WGT_TITLE)) || htmlDecode(WGT_TITLE);

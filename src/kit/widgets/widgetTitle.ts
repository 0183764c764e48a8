/*
 * Hands a widget's title and bundle key to the shared name lookup.
 */
import { nameInBundle } from '#core/texts/nameInBundle';

export const widgetTitle = ({
  WGT_TITLE,
  WIDGET_BUNDLE_KEY,
}: {
  WGT_TITLE?: string;
  WIDGET_BUNDLE_KEY?: string;
}): string => nameInBundle(WIDGET_BUNDLE_KEY, WGT_TITLE);

import { VRB } from '#core/texts/resourceBundle';
import type { Widget, WidgetSettings } from '../widget';
import { buildSafely, createWidget, showHeader } from './createWidget';

function build(settings: WidgetSettings): Widget | null {
  if (settings.isClosed === true) return null;
  const widget = createWidget(settings);
  if (!widget.isContainer) showHeader(widget);
  return widget;
}

/** Builds a widget for a workspace or a window. Returns null for a closed widget and after an error. */
export const initiateWidget = (settings: WidgetSettings): Widget | null =>
  buildSafely(settings.WIDGET_ID, () => {
    const widget = build(settings);
    const { WIDGET_BUNDLE_KEY = '', WGT_TITLE = '' } = settings;
    const bundle = VRB.getBundle(WIDGET_BUNDLE_KEY);
    if (bundle) settings.LABEL = bundle[WGT_TITLE];
    return widget;
  });

import { holdsWidgets, titleOf, type Widget } from '../../builders/widgets';
import { header } from '../transport/envelopes';

/** Returns the metadata with which the app draws the frame of a widget, before it knows the view. */
export function baseMetadata(widget?: Widget) {
  const title = widget && titleOf(widget);
  return {
    WIDGET_HEADER_IND: title ? 'Y' : 'N',
    CONTAINER_FLAG: widget && holdsWidgets(widget) ? 'Y' : 'N',
    WGT_DISPLAY_NM: title ?? '',
    BUNDLE_KEY: 'fulfilment',
    WGT_HT_IN_PIXELS: '',
    ...widget?.base,
    ...header,
  };
}

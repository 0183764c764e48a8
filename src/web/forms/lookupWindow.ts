import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import { whenRemoved } from '#kit/document/removal';
import type { LookupList } from '#kit/fields/binding';
import { startApp } from '../widgets/startApp';
import { Frame } from '../windows/frame/frame';

/** Shows the list of a lookup in a window above the form, and returns what closes it. */
export function showLookup({ widgetId, title, onClose }: LookupList): () => void {
  const place = element('div');
  const close = () => frame.close();
  const frame = new Frame({ title, content: place, width: 880, close });
  whenRemoved(place, onClose);
  frame.open();
  // The window has the title already.
  if (widgetId) startApp({ elem: place, WIDGET_ID: widgetId, WGT_HEADER_IND: 'N', ISLOOKUP: true });
  else place.append(element('p', {}, frameworkText('LBL_NO_WIDGETS', 'No widgets to choose')));
  return close;
}

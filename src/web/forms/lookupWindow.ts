import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import { whenRemoved } from '#kit/document/elements/removal';
import type { LookupList } from '#kit/fields/binding';
import { startApp } from '../widgets/startApp';
import { Frame } from '../windows/frame/frame';

/** Shows the list of a lookup in a window above the form, and returns the function that closes it. */
export function showLookup({ widgetId, title, onClose }: LookupList): () => void {
  const host = element('div');
  const close = () => frame.close();
  const frame = new Frame({ title, content: host, width: 880, close });
  whenRemoved(host, onClose);
  frame.open();
  // The window shows the title already.
  if (widgetId) startApp({ elem: host, WIDGET_ID: widgetId, WGT_HEADER_IND: 'N', ISLOOKUP: true });
  else host.append(element('p', {}, frameworkText('LBL_NO_WIDGETS', 'No widgets to choose')));
  return close;
}

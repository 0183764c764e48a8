/*
 * Puts a widget, or a line of text if no widget is named, into a closable popup and hands the
 * caller the function that closes it.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import type { LookupList } from '#kit/fields/binding';
import { closePopup, onceClosed } from '../page/popup/popup';
import { showWidget } from '../widgets/single/showWidget';
import { createClosablePopup, openClosablePopup } from '../windows/closable/closablePopup';

/** Shows the list of a lookup above the form. A tap beside the list does not close it. */
export function showLookup({ widgetId, title, onClose }: LookupList): () => void {
  const scroller = createClosablePopup({
    id: 'LOOKUP_CONTAINER',
    wrapperId: 'LOOKUP_WRAPPER',
    scrollerId: 'LOOKUP_SCROLLER',
  });
  const popup = scroller.closest('.closable-popup') as HTMLElement;
  // The handler is attached before the popup opens, so that even a very early closing reaches the
  // form.
  onceClosed(popup, onClose);
  openClosablePopup(scroller);
  if (widgetId) showWidget(scroller, { WIDGET_ID: widgetId, WGT_TITLE: title, ISLOOKUP: true });
  else scroller.append(element('p', {}, frameworkText('LBL_NO_WIDGETS', 'No widgets to choose')));
  return () => closePopup(popup);
}

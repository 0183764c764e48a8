import { $ } from '#kit/document/jquery';
import { guardTaps } from '../common/screens/tapGuard';

/** A widget's bottom bar stands twice: across the widget, and as a menu for phones. */
const barOf = (widgetId: string): JQuery => $(`[data-widgetid="${CSS.escape(widgetId)}"]`);

/** Lets a phone too show the buttons themselves, since they lead on. */
export function openBar(widgetId: string): void {
  const bar = barOf(widgetId);
  bar.find('.vq-bbar').removeClass('hidden-xs hidden-sm');
  bar.find('.vq-bbar-small').hide();
}

export function showBarButtons(widgetId: string, buttonIds: string[], areShown: boolean): void {
  const bar = barOf(widgetId);
  bar.find(buttonIds.map((id) => `.${id}_outerCont`).join()).toggle(areShown);
  // A bar without buttons would still draw its line.
  const places = bar.find<HTMLElement>('.vq-bbar [class*="_outerCont"]').toArray();
  const isEmpty = places.every(({ style }) => style.display === 'none');
  bar.find('[data-item-id="portlet-footer"]').css('display', isEmpty ? 'none' : '');
}

/** Runs what a tap on the bar has started. Until it has ended, no button of the bar does anything. */
export const guardBar = (widgetId: string, flow: () => Promise<unknown>): Promise<void> =>
  guardTaps(barOf(widgetId).find('[data-item-type^="BBAR_"]'), flow);

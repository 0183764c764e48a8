import { whenFilled } from '#kit/document/elements/whenFilled';
import { $ } from '#kit/document/jquery';
import { guardTaps } from '../common/screens/tapGuard';

/** A widget has its bottom bar twice: across the widget, and as a menu for phones. */
const barOf = (widgetId: string): JQuery => $(`[data-widgetid="${CSS.escape(widgetId)}"]`);

/** On a slow line, the template of the bar may arrive after the view. */
function changeBar(widgetId: string, change: (bar: JQuery) => void): void {
  const bar = barOf(widgetId);
  const [footer] = bar.find('[data-item-id="portlet-footer"]');
  whenFilled(footer, () => change(bar));
}

/** Shows the buttons themselves on a phone too, since the user needs them to go on. */
export function openBar(widgetId: string): void {
  changeBar(widgetId, (bar) => {
    bar.find('.vq-bbar').removeClass('hidden-xs hidden-sm');
    bar.find('.vq-bbar-small').hide();
  });
}

export function showBarButtons(widgetId: string, buttonIds: string[], areShown: boolean): void {
  changeBar(widgetId, (bar) => {
    bar.find(buttonIds.map((id) => `.${id}_outerCont`).join()).toggle(areShown);
    // A bar without buttons would still draw its line.
    const slots = bar.find<HTMLElement>('.vq-bbar [class*="_outerCont"]').toArray();
    const isEmpty = slots.every(({ style }) => style.display === 'none');
    bar.find('[data-item-id="portlet-footer"]').css('display', isEmpty ? 'none' : '');
  });
}

/** Runs what a tap on the bar has started. The buttons of the bar are locked until that has ended. */
export const guardBar = (widgetId: string, flow: () => Promise<unknown>): Promise<void> =>
  guardTaps(barOf(widgetId).find('[data-item-type^="BBAR_"]'), flow);

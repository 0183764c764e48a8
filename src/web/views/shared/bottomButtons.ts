import { VWEC } from '#core/registries/widgetEvents';
import { plainName } from '#core/texts/nameInBundle';
import { element } from '#kit/document/element';
import { pressByKey } from '#kit/document/gestures/pressByKey';
import { listen } from '#kit/document/listen';
import type { BottomButtons } from '#workspace/widgets/viewRecords';
import type { PagedView } from '../../lists/pages';
import { viewText } from './viewParts';
import type { WebView } from './webView';
import './bottomButtons.css';

/** Finds the buttons below a view. */
export const bottomButton = '[data-role-button="bbar"]';

/** A view with buttons below it. */
type ViewAbove = WebView & Pick<PagedView, 'paginationId'>;

const holders = { POSITIVE_BUTTONS: 'posBtn', NEGATIVE_BUTTONS: 'negBtn' };

/** Makes the buttons of one side, or nothing where the view has none there. */
function createButtons(view: WebView, side: keyof BottomButtons, cssClass: string): HTMLElement[] {
  const buttons = view.md.getBBarButtons()[side] ?? [];
  if (buttons.length === 0) return [];
  const holder = element('span', { class: holders[side] });
  for (const { FLD_BBAR_BTN_ID, FLD_WIDGET_ID, FLD_BTN_DISPLAY_NM = '' } of buttons) {
    const attributes = {
      href: '#',
      role: 'button',
      class: cssClass,
      'data-role-button': 'bbar',
      'data-button-id': FLD_BBAR_BTN_ID,
      'data-widget-id': FLD_WIDGET_ID,
    };
    const text = plainName(viewText(view, FLD_BTN_DISPLAY_NM), FLD_BTN_DISPLAY_NM);
    holder.append(element('a', attributes, text), '\u00a0');
  }
  return [holder];
}

/** Hands business code the records that the user has ticked, on whichever page. */
function tellClick(view: ViewAbove, button: Element): void {
  const selectedData = view.store?.getCheckedDataArray() ?? [];
  const BUTTON_ID = button.getAttribute('data-button-id') ?? undefined;
  view.viewConf.raiseEvent(VWEC.BBAR_BUTTON_CLICK, {
    selectedData,
    exactSelectedData: selectedData,
    BUTTON_ID,
  });
}

/** Makes the bar below a view, with an element for the page bar between the buttons. */
export function createBottomBar(
  view: ViewAbove,
  cssClasses: Record<keyof BottomButtons, string>,
  id?: string,
): HTMLElement {
  const bar = element(
    'div',
    { id, class: 'bbar' },
    ...createButtons(view, 'POSITIVE_BUTTONS', cssClasses.POSITIVE_BUTTONS),
    element('span', { id: view.paginationId, class: 'pagination-centered' }),
    ...createButtons(view, 'NEGATIVE_BUTTONS', cssClasses.NEGATIVE_BUTTONS),
  );
  listen(view, bar, 'click', bottomButton, ({ currentTarget }) => tellClick(view, currentTarget));
  pressByKey(view, bar, bottomButton);
  return bar;
}

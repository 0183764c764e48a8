import { VWEC } from '#core/registries/widgetEvents';
import { element } from '#kit/document/element';
import type { BottomButtons } from '#workspace/widgets/viewRecords';
import { viewText } from './viewPlace';
import type { WebView } from './webView';
import './bottomButtons.css';

const holders = { POSITIVE_BUTTONS: 'posBtn', NEGATIVE_BUTTONS: 'negBtn' };

/** Marks the buttons below a view. */
export const bottomButton = '[data-role-button="bbar"]';

/** Makes the buttons of one side, or nothing where the view has none there. */
export function createBottomButtons(
  view: WebView,
  side: keyof BottomButtons,
  cssClass: string,
): HTMLElement[] {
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
    const text = viewText(view, FLD_BTN_DISPLAY_NM) || FLD_BTN_DISPLAY_NM;
    holder.append(element('a', attributes, text), '\u00a0');
  }
  return [holder];
}

/** Hands business code the records that the user has ticked, on whichever page. */
export function tellBottomClick({ viewConf, store }: WebView, button: Element): void {
  const selectedData = store?.getCheckedDataArray() ?? [];
  const BUTTON_ID = button.getAttribute('data-button-id') ?? undefined;
  viewConf.raiseEvent(VWEC.BBAR_BUTTON_CLICK, {
    selectedData,
    exactSelectedData: selectedData,
    BUTTON_ID,
  });
}

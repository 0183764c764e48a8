import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import { columnsShown } from './columns/columns';

/** The buttons for layouts of one, two and three columns. */
export const layoutButtons = ['DYV_STACK_BTN', 'DYV_TWO_COLUMN_BTN', 'DYV_THREE_COLUMN_BTN'];

const cell = (itemId: string) => `[data-item-id="${itemId}"]`;
const button = (itemId: string) => `${cell(itemId)} button`;

const tips = {
  [button('DYV_STACK_BTN')]: 'TOOLTIP_DYV_STACK',
  [button('DYV_TWO_COLUMN_BTN')]: 'TOOLTIP_DYV_TWO_COLUMN',
  [button('DYV_THREE_COLUMN_BTN')]: 'TOOLTIP_DYV_THREE_COLUMN',
  [button('DYV_SAVE_BTN')]: 'TOOLTIP_DYV_SAVE',
  [button('DYV_CLEAR_BTN')]: 'TOOLTIP_DYV_CLEAR',
  '.dyv-widgetcontainer .dyv-addwidget': 'TOOLTIP_DYV_ADD_WIDGET',
};

function addTips(): void {
  for (const [selector, key] of Object.entries(tips)) {
    $(selector).attr({
      'data-toggle': 'tooltip',
      'data-placement': 'top',
      'data-original-title': frameworkText(key),
    });
  }
}

/** Marks the button of the layout on the screen. */
export function markLayoutButton(): void {
  const shown = layoutButtons[Math.max(columnsShown().length, 1) - 1] as string;
  $('.dyv-button-active').removeClass('dyv-button-active');
  $(cell(shown)).addClass('dyv-button-active');
}

/**
 * Forms and columns may be drawn at any time, so this watches for new elements in the workspace.
 */
export function watchButtons(workspace: JQuery): void {
  const [element] = workspace;
  if (!element) return;
  const observer = new MutationObserver(() => {
    addTips();
    markLayoutButton();
  });
  observer.observe(element, { childList: true, subtree: true });
  workspace.on('destroyed', () => observer.disconnect());
}

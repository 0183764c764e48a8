import { titleOf, type Widget } from '../../builders/widgets';
import type { Context } from '../../core/marketplace';
import { chartWidgets } from '../charts/screens';
import { todo } from './widgets';

/** Lists the entries that users of the desktop can find by name. */
export function searchItems({ texts }: Context): object[] {
  const textOf = (key = '') => texts.fulfilment?.[key] ?? key;
  const widgetItem = (widget: Widget) => ({
    ITEM_TYPE: 'WIDGET',
    ITEM_ID: widget.id,
    WS_MENU_ID: '',
    DISPLAY_KEY_NM: textOf(titleOf(widget)),
  });
  const menuItem = (id: string) => ({
    ITEM_TYPE: 'FORM',
    ITEM_ID: id,
    WS_MENU_ID: id,
    DISPLAY_KEY_NM: textOf(`LBL_${id}`),
  });
  return [...[...chartWidgets, todo].map(widgetItem), menuItem('PRINT_DELIVERY_NOTE')];
}

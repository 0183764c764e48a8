import { nameOf } from '../../builders/widgets';
import { placedWidgets } from '../../builders/workspaces';
import type { Context } from '../../core/marketplace';

const formId = 'PRINT_DELIVERY_NOTE';

/** Lists what users of the desktop can find by name: the widgets of all their workspaces, and the form of the menu. */
export function searchItems({ texts, workspaces, widgets }: Context): object[] {
  const ids = new Set(workspaces.flatMap(placedWidgets));
  const found = [...ids].flatMap((id) => {
    const widget = widgets.get(id);
    if (!widget) return [];
    return { ITEM_TYPE: 'WIDGET', ITEM_ID: id, DISPLAY_KEY_NM: nameOf(widget, texts) };
  });
  const form = {
    ITEM_TYPE: 'FORM',
    ITEM_ID: formId,
    WS_MENU_ID: formId,
    DISPLAY_KEY_NM: texts.fulfilment?.[`LBL_${formId}`] ?? formId,
  };
  return [...found, form].toSorted((one, other) =>
    one.DISPLAY_KEY_NM.localeCompare(other.DISPLAY_KEY_NM),
  );
}

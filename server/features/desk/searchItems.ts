import { nameOf } from '../../builders/widgets';
import { placedWidgets, workspaceName } from '../../builders/workspaces';
import type { Context } from '../../core/marketplace';

const formId = 'PRINT_DELIVERY_NOTE';

function widgetItems({ texts, workspaces, widgets }: Context) {
  const homes = new Map<string, string>();
  // A widget may also stand in workspaces that the user has made, which come last.
  for (const workspace of workspaces.toReversed()) {
    for (const id of placedWidgets(workspace)) homes.set(id, workspaceName(workspace, texts));
  }
  const found = [...homes].flatMap(([id, home]) => {
    const widget = widgets.get(id);
    return widget ? { id, home, name: nameOf(widget, texts) } : [];
  });
  const isShared = (name: string) => found.filter((one) => one.name === name).length > 1;
  return found.map(({ id, home, name }) => ({
    ITEM_TYPE: 'WIDGET',
    ITEM_ID: id,
    DISPLAY_KEY_NM: isShared(name) ? `${name} (${home})` : name,
  }));
}

/** Lists what users of the desktop can find by name: the widgets of all their workspaces, and the form of the menu. */
export function searchItems(context: Context): object[] {
  const form = {
    ITEM_TYPE: 'FORM',
    ITEM_ID: formId,
    WS_MENU_ID: formId,
    DISPLAY_KEY_NM: context.texts.fulfilment?.[`LBL_${formId}`] ?? formId,
  };
  return [...widgetItems(context), form].toSorted((one, other) =>
    one.DISPLAY_KEY_NM.localeCompare(other.DISPLAY_KEY_NM),
  );
}

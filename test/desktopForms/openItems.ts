/*
 * Opens a form for the desktop tests by handing the items to the shared opener with the desktop
 * driver, a 1280 by 800 view and one fixed user, then adds typed access to an item's input.
 */
import type { FormTextField } from '#desktop/fields/text/formTextField';
import type { ModelData } from '#forms/model/modelData';
import type { Item } from '#server/builders/forms';
import { desktop } from '../suites/desktop/forms/driver';
import { type Around, openItemsOn } from '../suites/forms/openItems';

/** Opens a form with these items on the desktop, for a seller. */
export async function openItems(items: Item[], modelData?: ModelData, around?: Around) {
  const opened = await openItemsOn<FormTextField>(
    { driver: desktop, size: [1280, 800], userName: 'desk1' },
    items,
    modelData,
    around,
  );
  return {
    ...opened,
    inputOf: (id: string) => opened.component(id).input as HTMLInputElement,
  };
}

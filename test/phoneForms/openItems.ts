import type { FormConfig } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import type { Form, Item } from '#server/builders/forms';
import { formOf, openFirst } from './fixtures';

/** Opens a form of these items. The sub-forms that they name go into `forms`. */
export async function openItems(
  items: Item[],
  modelData: ModelData = {},
  { forms = [], userName, ...config }: FormConfig & { forms?: Form[]; userName?: string } = {},
) {
  const opened = await openFirst([formOf(items), ...forms], { modelData, ...config }, {}, userName);
  return {
    ...opened,
    /** Returns the element whose name is the item's id. */
    control: (itemId: string, index = 0) => opened.all(`[name="${itemId}"]`)[index] as HTMLElement,
    /** Returns for each such event of the item the arguments after its id. */
    heard(event: string, itemId: string): unknown[][] {
      const calls: unknown[][] = [];
      opened.manager.registerHandler(event, itemId, (_form, _event, _id, ...rest) => {
        calls.push(rest);
      });
      return calls;
    },
  };
}

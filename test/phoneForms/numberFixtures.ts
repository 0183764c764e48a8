import { vi } from 'vitest';
import { VFEC } from '#forms/formEvents';
import type { ModelData } from '#forms/model/modelData';
import type { Item } from '#server/builders/forms';
import { named } from '../suites/phone/forms/controls/control';
import { formOf, openFirst } from './fixtures';

/** Opens a form of these items, as the usual user or as the named one. */
export async function openItems(items: Item[], modelData: ModelData = {}, userName?: string) {
  const opened = await openFirst([formOf(items)], { modelData }, userName);
  const { manager, cell } = opened;
  return {
    ...opened,
    input: (itemId: string) => named(cell(itemId)),
    stored: (itemId: string) => manager.model.getValue(itemId),
    /** Returns a list that gets a line such as "CHANGE 12" for each of these events of a field. */
    record(itemId: string, ...events: (keyof typeof VFEC)[]) {
      const lines: string[] = [];
      for (const name of events) {
        manager.registerHandler(VFEC[name], itemId, (_form, _event, _id, value) => {
          lines.push(`${name} ${value}`);
        });
      }
      return lines;
    },
    untilFound: (selector: string) =>
      vi.waitFor(() => {
        const found = opened.one(selector);
        if (!found) throw new Error(`The form has no ${selector}.`);
        return found;
      }),
  };
}

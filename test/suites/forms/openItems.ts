import { vi } from 'vitest';
import { page } from 'vitest/browser';
import { VFLR } from '#core/registries/handlerRegistries';
import type { FormField } from '#forms/contract/field';
import type { PreInitConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import type { FormConfig, FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { type Form, form, type Item } from '#server/builders/forms';
import type { PlainOptions } from '../../market/commands';
import { openMarket } from '../../market/market';
import type { FieldsDriver } from './fields/driver';
import { elementOf, newFormId, openForm } from './stage';

export interface Around extends FormConfig, Omit<PlainOptions, 'forms'> {
  /** Other forms that the items name. */
  forms?: Form[];
  /** Changes of business code to the items, by their ids. */
  overrides?: PreInitConfig;
  /** The metadata of the form itself. */
  parts?: Parameters<typeof form>[2];
}

interface Screen {
  driver: FieldsDriver;
  size: [width: number, height: number];
  userName: string;
}

const listenerWith = (overrides: PreInitConfig) =>
  class {
    constructor(private readonly config: { fm: FormManager }) {}
    registerHandlers = () => {
      this.config.fm.registerHandler(VFEC.PRE_INITIALIZE, () => overrides);
    };
  };

/** Opens a form of these items on the screen of a binding. */
export async function openItemsOn<Component = FormField>(
  { driver, size, userName }: Screen,
  items: Item[],
  modelData: ModelData = {},
  { forms = [], widgets = [], encryption, overrides, parts, ...config }: Around = {},
) {
  await page.viewport(...size);
  const one = form(newFormId(), items, parts);
  const market = await openMarket({ forms: [one, ...forms], widgets, encryption }, userName);
  if (overrides) VFLR.registerListener(one.id, listenerWith(overrides));
  const manager = await openForm({ formId: one.id, modelData, ...config });
  const view = elementOf(manager);
  return {
    market,
    manager,
    modelData,
    view,
    component: <Found = Component>(id: string) => manager.findField(id) as unknown as Found,
    field: (id: string, index?: number) => driver.field(manager, id, index),
    /** Returns the element whose name is the item's id. */
    control: (id: string, index = 0) =>
      view.querySelectorAll(`[name="${id}"]`)[index] as HTMLInputElement,
    /** Records the id and the value of each CHANGE of the items. */
    changes: () => {
      const changed = vi.fn();
      for (const { itemId } of items) {
        manager.registerHandler(VFEC.CHANGE, itemId, (_form, _event, id, value) =>
          changed(id, value),
        );
      }
      return changed;
    },
  };
}

import { vi } from 'vitest';
import { page } from 'vitest/browser';
import { VFLR } from '#core/registries/handlerRegistries';
import type { TextField } from '#desktop/fields/text/textField';
import type { PreInitConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import type { FormConfig, FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { type Form, form, type Item } from '#server/builders/forms';
import type { Widget } from '#server/builders/widgets';
import { openMarket } from '../market/market';
import { desktop } from '../suites/desktop/forms/driver';
import { elementOf, newFormId, openForm } from '../suites/forms/stage';

interface Around extends FormConfig {
  /** Serves what the items name besides their own form. */
  forms?: Form[];
  widgets?: Widget[];
  /** The installation seals its requests. */
  encryption?: boolean;
  /** Business code lays these over the items, by their ids. */
  overrides?: PreInitConfig;
  /** Is the metadata of the form itself. */
  parts?: Parameters<typeof form>[2];
}

const listenerWith = (overrides: PreInitConfig) =>
  class {
    constructor(private readonly config: { fm: FormManager }) {}
    registerHandlers = () => {
      this.config.fm.registerHandler(VFEC.PRE_INITIALIZE, () => overrides);
    };
  };

/** Opens a form of these items on a desktop's screen, for the seller at a desk. */
export async function openItems(
  items: Item[],
  modelData: ModelData = {},
  { forms = [], widgets = [], encryption, overrides, parts, ...config }: Around = {},
) {
  await page.viewport(1280, 800);
  const one = form(newFormId(), items, parts);
  const market = await openMarket({ forms: [one, ...forms], widgets, encryption }, 'desk1');
  if (overrides) VFLR.registerListener(one.id, listenerWith(overrides));
  const manager = await openForm({ formId: one.id, modelData, ...config });
  const component = <Found = TextField>(id: string) => manager.findField(id) as unknown as Found;
  return {
    market,
    manager,
    modelData,
    view: elementOf(manager),
    component,
    field: (id: string, index?: number) => desktop.field(manager, id, index),
    inputOf: (id: string) => component(id).input as HTMLInputElement,
    /** Hears the id and the value of each CHANGE of the items. */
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

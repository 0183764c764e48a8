import type { FormManager } from '#forms/manager/formManager';
import type { FormModel } from '#forms/model/formModel';
import type { ValueAddress } from '#forms/model/modelData';
import { raiseFieldEvent, rowOf } from '#forms/rows/fieldAddress';
import type { FormScreenView } from '#forms/screenView/formScreenView';
import type { Component } from '../../toolkit/base/component';
import type { Container } from '../../toolkit/base/container';
import type { ClassOf } from './formItem';

/** What the configuration of an item has brought to its component, and its operations. */
interface ItemMembers extends ItemOperations {
  formId: string;
  itemType?: string;
  bundleKey?: string;
  manager: FormManager;
  model: FormModel;
  screenView: FormScreenView;
  /** The row of a repeated sub-form. The index changes when an earlier row is removed. */
  index?: number;
  multiFormId?: string;
}

interface FormItem extends Component, ItemMembers {
  /** Returns the data of the item for exports, or nothing for one without a value. */
  getScreenViewData(): unknown;
}

type ItemOperations = typeof itemOperations;

/** Every item of a form has these, be it a field, a container or a line. */
const itemOperations = {
  get address(): ValueAddress {
    const { itemId = '', index, multiFormId } = this;
    return { itemId, index, multiFormId };
  },

  /** Calls the form's handler for an event of this item, and returns its answer. */
  raiseFormEvent(event: string, ...values: unknown[]): unknown {
    return raiseFieldEvent(this.manager, event, this.address, ...values);
  },

  /** Returns the panel of the whole form. A form in a panel of business code has none. */
  getFormPanel(): (Container & { bundleKey?: string }) | undefined {
    return this.findOwner('wux-formpanel');
  },

  isDisabled(): boolean {
    return Boolean(this.disabled);
  },

  updateScreenViewData(this: FormItem, item: FormItem = this): void {
    const { screenView, formId, itemId, address } = item;
    const data = item.getScreenViewData();
    if (data !== undefined) {
      screenView.updateScreenViewData(formId, itemId, data, ...rowOf(address));
    }
  },

  updateVisibilityInSV(item: FormItem, flag: 'Y' | 'N'): void {
    const { screenView, formId, itemId = '', address } = item;
    screenView.updateVisibility(formId, itemId, flag === 'Y', ...rowOf(address));
  },
} satisfies object & ThisType<FormItem>;

/** Returns the class unchanged, but typed as one with the members of an item. The mixin that extends it adds these. */
export const itemBase = <Base>(Base: Base) => Base as Base & ClassOf<ItemMembers>;

export function addItemOperations(type: { prototype: object }): void {
  Object.defineProperties(type.prototype, Object.getOwnPropertyDescriptors(itemOperations));
}

/** Tells the exports whenever the item is shown or hidden. */
export function reportVisibility(item: FormItem): void {
  item.on('show', () => item.updateVisibilityInSV(item, 'Y'));
  item.on('hide', () => item.updateVisibilityInSV(item, 'N'));
}

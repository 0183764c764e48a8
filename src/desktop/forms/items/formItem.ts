import type { ItemConfig } from '#forms/contract/itemConfig';
import type { FormManager } from '#forms/manager/formManager';
import type { FormModel } from '#forms/model/formModel';
import type { ValueAddress } from '#forms/model/modelData';
import { raiseFieldEvent, rowOf } from '#forms/rows/fieldAddress';
import type { FormScreenView } from '#forms/screenView/formScreenView';
import type { Component } from '../../toolkit/base/component';
import type { Container } from '../../toolkit/base/container';
import { type ItemSettings, itemSettings } from './itemSettings';

// The mixin can extend any class, so its constructor has to accept any arguments.
// biome-ignore lint/suspicious/noExplicitAny: see above
export type ClassOf<Made> = new (...given: any[]) => Made;

/**
 * Extends a class of the toolkit for the items of a form. The class is built from an item's configuration, whose
 * members it keeps. It passes events to the form's handlers, and the values for exports to the screen view.
 */
export function formItem<Base extends ClassOf<Component>>(Base: Base) {
  return class FormItem extends Base {
    declare formId: string;
    declare itemType?: string;
    declare bundleKey?: string;
    declare manager: FormManager;
    declare model: FormModel;
    declare screenView: FormScreenView;
    /** The row of a repeated sub-form. The index changes when an earlier row is removed. */
    declare index?: number;
    declare multiFormId?: string;

    override construct(item: ItemConfig): void {
      super.construct({ ...item, ...this.settingsOf(item) });
    }

    /** Returns the settings for the toolkit's class. They replace the item's members of the same names. */
    settingsOf(item: ItemConfig): ItemSettings {
      return itemSettings(item);
    }

    override initComponent(): void {
      super.initComponent();
      this.on('show', () => this.updateVisibilityInSV(this, 'Y'));
      this.on('hide', () => this.updateVisibilityInSV(this, 'N'));
    }

    override afterRender(): void {
      super.afterRender();
      this.updateScreenViewData();
    }

    get address(): ValueAddress {
      const { itemId = '', index, multiFormId } = this;
      return { itemId, index, multiFormId };
    }

    /** Calls the form's handler for an event of this item, and returns its answer. */
    raiseFormEvent(event: string, ...values: unknown[]): unknown {
      return raiseFieldEvent(this.manager, event, this.address, ...values);
    }

    /** Returns the panel of the whole form. A form in a panel of business code has none. */
    getFormPanel(): (Container & { bundleKey?: string }) | undefined {
      return this.findOwner('wux-formpanel');
    }

    isDisabled(): boolean {
      return Boolean(this.disabled);
    }

    /** Returns the data of the item for exports, or nothing for one without a value. */
    getScreenViewData(): unknown {
      return undefined;
    }

    updateScreenViewData(item: FormItem = this): void {
      const data = item.getScreenViewData();
      if (data !== undefined) {
        const { screenView, formId, itemId, address } = item;
        screenView.updateScreenViewData(formId, itemId, data, ...rowOf(address));
      }
    }

    updateVisibilityInSV(item: FormItem, flag: 'Y' | 'N'): void {
      const { screenView, formId, itemId = '', address } = item;
      screenView.updateVisibility(formId, itemId, flag === 'Y', ...rowOf(address));
    }
  };
}

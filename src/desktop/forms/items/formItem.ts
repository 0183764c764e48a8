import type { ItemConfig } from '#forms/contract/itemConfig';
import type { Component } from '../../toolkit/base/component';
import { addItemOperations, itemBase, reportVisibility } from './itemOperations';
import { type ItemSettings, itemSettings } from './itemSettings';

// The mixin can extend any class, so its constructor has to accept any arguments.
// biome-ignore lint/suspicious/noExplicitAny: see above
export type ClassOf<Made> = new (...given: any[]) => Made;

/**
 * Extends a class of the toolkit for the items of a form that are no fields, such as containers and lines. The class
 * is built from an item's configuration, whose members it keeps.
 */
export function formItem<Base extends ClassOf<Component>>(Base: Base) {
  class FormItem extends itemBase(Base) {
    override construct(item: ItemConfig): void {
      super.construct({ ...item, ...this.settingsOf(item) });
    }

    /** Returns the settings for the toolkit's class. They replace the item's members of the same names. */
    settingsOf(item: ItemConfig): ItemSettings {
      return itemSettings(item);
    }

    override initComponent(): void {
      super.initComponent();
      reportVisibility(this);
    }

    override afterRender(): void {
      super.afterRender();
      this.updateScreenViewData();
    }

    /** Returns the data of the item for exports, or nothing for one without a value. */
    getScreenViewData(): unknown {
      return undefined;
    }
  }

  addItemOperations(FormItem);
  return FormItem;
}

/*
 * Extends the combo box with icons that are chosen purely by CSS class. `iconClassOf` builds the
 * class from the option's key, both for the entries of the list and for the field, whose icon
 * `showValue` updates with each shown value.
 */
import { publish } from '#core/registries/publish';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { registerType } from '../../toolkit/base/component';
import type { ListView } from '../../toolkit/lists/listView';
import { ComboBox } from './comboBox';
import './iconComboBox.css';

/** Shows an icon beside each option, in the list and in the field. */
export class IconComboBox extends ComboBox {
  parentId?: string;
  private icon?: HTMLElement;

  override settingsOf(item: ItemConfig) {
    return {
      ...super.settingsOf(item),
      includeSelectOnSingleValue: false,
      cls: `vq-icon-combo ${item.cls ?? ''}`,
    };
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    // Created before the call to super, so that a `showValue` during rendering finds it. It can be
    // inserted only afterwards, once the element exists.
    this.icon = document.createElement('i');
    super.onRender(parent, before);
    this.element.prepend(this.icon);
  }

  override showValue(value: unknown): void {
    super.showValue(value);
    const { icon } = this;
    const row = this.rowOf(this.value);
    if (!icon) return;
    // No icon shows for the entry for no choice, nor for a value that has no row.
    icon.hidden = !row || row.get(this.valueField) === this.selectKey;
    icon.className = icon.hidden ? '' : this.iconClassOf(row?.get(this.valueField));
  }

  protected override initList(): ListView {
    const list = super.initList();
    // `append` inserts the string as a text node, so markup in an option's text shows literally.
    list.tpl = (row) => {
      const { key, value } = row as Record<'key' | 'value', string>;
      const entry = document.createElement('span');
      const icon = document.createElement('i');
      icon.className = this.iconClassOf(key);
      entry.append(icon, value);
      return entry;
    };
    return list;
  }

  private iconClassOf(key: unknown): string {
    const { parentId, itemId, selectKey } = this;
    // With parent "p1", item "size" and key "L", this gives "comboIcon-p1-size-L". The style
    // sheet's class names must match this pattern.
    const own = key === selectKey ? '' : ['comboIcon', parentId, itemId, key].join('-');
    return `vq-option-icon ${own}`;
  }
}

registerType('wux-iconcombobox', IconComboBox);
publish('varnel.formElement.IconComboBox', IconComboBox);

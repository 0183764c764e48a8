import { element } from '../../document/element';
import type { FieldTraits } from '../base/field';
import { SelectMenu } from '../choice/selectMenu';
import { ComboBox } from '../comboBox/comboBox';
import './iconComboBox.css';

/** Offers its options with an icon each, and stores the chosen key. */
export class IconComboBox extends ComboBox {
  protected override get traits(): Partial<FieldTraits> {
    return { invalidClass: 'wux-form-bg-optional' };
  }

  protected override build(): void {
    super.build();
    // Themes know the field by its item.
    this.addClass(this.itemId);
  }

  /** The form's VALIDATE handlers are not asked about an icon. */
  override syncModelData(): void {
    this.setValue(this.getValue(), true);
  }

  protected override createMenu(): SelectMenu {
    return new SelectMenu(this, this.select, {
      buttonId: this.pageIds.of(`${this.itemId}_field_msdd`),
      title: () => this.labelText,
      iconOf: ({ value }) => this.createIcon(value.trim()),
      leftAsItWas: () => this.validate(),
    });
  }

  /** A value without an option has no icon, either. */
  protected override showUnlisted(): void {
    this.select.selectedIndex = -1;
  }

  protected override ownChoice(): unknown {
    return undefined;
  }

  /** A theme gives each option its picture by the second class. */
  private createIcon(key: string): HTMLElement {
    const { itemId, formId } = this;
    const own = ['comboIcon', formId, itemId, key].join('-');
    return element('i', { class: `vq-option-icon iconcombobox-${itemId} ${own}` });
  }
}

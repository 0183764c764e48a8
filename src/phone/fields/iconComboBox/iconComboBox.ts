/*
 * Draws a choice as a control with its menu beside it, and keeps the chosen key in the drawn
 * markup. A tap on an entry hands its `data-item-id` to the inherited `takePicked`,
 * `setFieldValue` redraws the control for a key, and `getFieldValue` reads the key back from
 * there. `contentOf` builds the content of the control and of added entries alike.
 */
import './iconComboBox.css';
import './wux-iconcombobox.vqtpl';
import { findOption, type Option, optionOfKey, selectKey } from '#forms/values/options/optionList';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import { dropDownClosed } from '#kit/responsive/dropDowns';
import { registerField } from '../base/registerField';
import { ChoiceField } from '../choice/choiceField';

/** Offers its options with an icon each in a drop-down, and stores the chosen key. */
export class IconComboBox extends ChoiceField {
  override generateFieldSpecificEvents(): void {
    const { drawing, cell, control } = this;
    listen(drawing, cell, 'click', '.vq-icon-combo-each', (event) => {
      event.preventDefault();
      if (!this.takesInput()) return;
      control[0]?.focus();
      this.takePicked(event.currentTarget.dataset.itemId);
    });
    listen(drawing, control, 'click', () => {
      // The mark stays away while the menu is open, and its closing validates again.
      if (control.attr('aria-expanded') === 'true') this.clearInvalid();
    });
    listen(drawing, control.parent(), dropDownClosed, () => void this.validate());
    listen(drawing, cell, 'click', '.vq-form__label', () => control[0]?.focus());
  }

  override getFieldValue(): string {
    return this.control.find('.vq-icon-combo__val').attr('data-item-id') ?? '';
  }

  override setFieldValue(value: unknown): void {
    // Only `selectKey` itself shows the select label. A key without an option, such as 'XX', shows
    // no text and reads back as `selectKey`.
    const text = String(value) === selectKey ? this.selectLbl : '';
    const option = findOption(this.options, value) ?? { rawKey: selectKey, rawValue: text };
    this.control.children('a').empty().append(this.contentOf(option));
  }

  /** Appends an entry for a key of the options. */
  addValue(key: unknown): void {
    // The menu is part of the drawing, so an entry cannot be appended before that exists.
    this.whenDrawn(() => {
      const option = optionOfKey(this.options, key);
      if (!option) return;
      const link = $('<a href="#" class="vq-icon-combo__position" role="menuitem">');
      $('<li class="vq-icon-combo-each" role="none">')
        .attr('data-item-id', option.rawKey)
        .append(link.append(this.contentOf(option)))
        .appendTo(this.control.next('.dropdown-menu'));
    });
  }

  private contentOf({ rawKey, rawValue }: Option): JQuery[] {
    const icon = $('<i class="vq-icon-combo__icon">');
    if (rawKey !== selectKey) {
      icon.addClass(['comboIcon', this.parentId, this.itemId, rawKey].join('-'));
    }
    const label = $('<span class="vq-icon-combo__val">').attr('data-item-id', rawKey);
    return [icon, label.text(rawValue)];
  }
}

registerField('vq.lib.IconComboBox', IconComboBox, ['wux-iconcombobox']);

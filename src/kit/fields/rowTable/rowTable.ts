/*
 * Turns a sub-form into a table of rows with buttons to add and remove them. The rows come from
 * the parent class, and fillRow gives each a remove button where the settings allow it. One click
 * listener on the panel serves the remove buttons of all rows, while the add button gets its own.
 * A read-only switch disables the buttons already drawn and is remembered for those created later.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { tableSettings } from '#forms/rows/tableSettings';
import { element } from '../../document/element';
import { endWith } from '../../document/elements/endWith';
import { everyTap } from '../../document/gestures/repeatedTap';
import { listen } from '../../document/listen';
import type { FieldConfig } from '../base/fieldConfig';
import { rowAttribute } from '../form/drawnItems';
import { LazzyFormPanel } from '../form/lazyFormPanel';
import './rowTable.css';

/** Draws the rows of a sub-form, which the user adds and removes. */
export class RowTable extends LazzyFormPanel {
  declare private allowsRemoving: boolean;
  private isLocked?: boolean;

  constructor(item: FieldConfig) {
    const { itemId } = item;
    const formPanel = element('div', { id: itemId, 'data-item-id': itemId, class: 'vq-field' });
    super({ formPanel, formData: item, formManager: item.fm });
  }

  override initialize(): void {
    const { formPanel, formData } = this;
    const { formId } = formData;
    const { allowsAdding, allowsRemoving } = tableSettings(formData);
    // fillRow reads this flag, so it has to be set before super.initialize() can draw a row.
    this.allowsRemoving = allowsRemoving;
    formPanel.parentCt = this;
    endWith(this, formPanel);
    super.initialize();
    const removeButton = `[data-item-id="${CSS.escape(`${formId}_rmv_btn`)}"]`;
    listen(this, formPanel, 'click', removeButton, ({ currentTarget }) => {
      // Remove buttons share one id across rows, so the row is found from the tapped button, by
      // the index that its nearest row element carries at that moment.
      this.removeAt(Number(currentTarget.closest(`[${rowAttribute}]`)?.getAttribute(rowAttribute)));
    });
    if (!allowsAdding) return;
    const button = this.createButton(
      `${formId}_add_btn`,
      frameworkText('LBL_ADD_NEXT', 'Add Next'),
    );
    listen(
      this,
      button,
      'click',
      everyTap(() => {
        this.addNext();
        // The new row is the last one: if addNext takes the table from two rows to three, the
        // conditions run for index 2.
        this.formManager.applyRowConditions(this.items.length - 1, formId);
      }),
    );
    formPanel.append(button);
  }

  override fillRow(row: HTMLElement, index?: number): void {
    super.fillRow(row, index);
    row.classList.add('vq-row-table__row');
    if (this.allowsRemoving)
      row.append(
        this.createButton(`${this.formId}_rmv_btn`, frameworkText('LBL_REMOVE', 'Remove')),
      );
  }

  /** A table that is only read keeps its rows. */
  override setReadOnly(isReadOnly: boolean): void {
    super.setReadOnly(isReadOnly);
    this.isLocked = isReadOnly === true;
    // This finds the add button too, since createButton gives both kinds the same class.
    for (const button of this.formPanel.querySelectorAll('.vq-row-table__button')) {
      button.toggleAttribute('disabled', this.isLocked);
    }
  }

  override getComponentDOM(): HTMLElement {
    return this.formPanel;
  }

  protected override get parts(): HTMLElement[] {
    return [this.formPanel, ...super.parts];
  }

  private createButton(itemId: string, text: string): HTMLElement {
    const attributes = { type: 'button', class: 'btn-default vq-row-table__button' };
    return element(
      'button',
      { ...attributes, 'data-item-id': itemId, disabled: this.isLocked },
      text,
    );
  }
}

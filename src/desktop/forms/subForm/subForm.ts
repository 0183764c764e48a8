import { plainText } from '#core/dialogs/plainText';
import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import type { FormField } from '#forms/contract/field';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { childItems } from '#forms/definitions/childItems';
import { formPanelType } from '#forms/definitions/typeMap';
import { startSubFormListener } from '#forms/manager/subFormListeners';
import { isRepeatedForm } from '#forms/rows/rowItems';
import { titleOf } from '#forms/values/texts/labels';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { registerType } from '../../toolkit/base/component';
import { Form } from '../../toolkit/forms/form';
import { Panel } from '../../toolkit/panel/panel';
import { findItems, itemsIn } from '../items/findItems';
import { formItem } from '../items/formItem';
import { itemColumns } from '../items/itemColumns';
import { DrawnRows } from './drawnRows';

/** Draws the items of a form, or of one that stands inside another, once or in rows. */
export class LazzyFormPanel extends formItem(Panel) {
  multiFormInd?: true;
  /** Only exists in a repeated sub-form. */
  private rows?: DrawnRows;

  /**
   * A whole form has no title of its own, since the window or frame around it shows that. In a panel of business code
   * the labels keep their usual width.
   */
  override settingsOf(item: ItemConfig) {
    const isWholeForm = item.formId === item.manager.formId;
    const isRepeated = !isWholeForm && isRepeatedForm(item);
    const title = isWholeForm ? undefined : plainText(titleOf(item) ?? '') || undefined;
    return {
      ...super.settingsOf(item),
      ...itemColumns({
        ...item,
        totalColumns: isRepeated ? 1 : item.totalColumns,
        labelCharCount: item.manager.lazzyFormPanel ? undefined : item.labelCharCount,
      }),
      name: item.formInd === 'Y' ? item.formId : item.itemId,
      hidden: !isWholeForm && item.visibleInd === 'N',
      title,
      collapsible: false,
      multiFormInd: isRepeated || undefined,
      items: isRepeated ? [] : childItems(item),
    };
  }

  override initComponent(): void {
    super.initComponent();
    if (this.multiFormInd) this.rows = new DrawnRows(this, this as unknown as ItemConfig);
    else startSubFormListener(this.manager, this);
  }

  findField(index: number, itemId: string): FormField | undefined {
    const address = { itemId, index, multiFormId: this.formId };
    return findItems(itemsIn(this, this.manager), address)[0];
  }

  addNext(): void {
    this.rows?.add();
  }

  removeAt(index: number): void {
    if (!this.items[index]) {
      LOGGER.error('The items does not exist');
      return;
    }
    this.rows?.remove(index, index);
    dropSecondTap();
  }

  /** Removes all rows from the first one on, or up to the last one. Callers remove a single row with `removeAt`. */
  removeFrom(first: number, last?: number): void {
    if (last === undefined || last > first) this.rows?.remove(first, last);
  }

  /** Called when the data for the rows has changed in the model. */
  setValue(): void {
    this.rows?.followModel();
  }

  /** Restores the first rows and values. The fields of a plain form reset themselves. */
  reset(): void {
    this.rows?.reset();
  }
}

registerType(formPanelType, LazzyFormPanel);
publish('varnel.formElement.LazzyFormPanel', LazzyFormPanel);
publish('varnel.BasicForm', Form);

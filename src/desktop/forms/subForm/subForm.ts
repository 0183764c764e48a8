import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import type { FormField } from '#forms/contract/field';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { childItems } from '#forms/definitions/childItems';
import { formPanelType } from '#forms/definitions/typeMap';
import { startSubFormListener } from '#forms/manager/subFormListeners';
import { isRepeatedForm } from '#forms/rows/rowItems';
import { titleOf } from '#forms/values/texts/labels';
import { registerType } from '../../toolkit/base/component';
import { Form } from '../../toolkit/forms/form';
import { Panel } from '../../toolkit/panel/panel';
import { findItems, itemsIn } from '../items/findItems';
import { formItem } from '../items/formItem';
import { gridSettings } from '../items/gridSettings';
import { DrawnRows } from './drawnRows';

/** Draws the items of a form, or of one that stands inside another, once or in rows. */
export class LazzyFormPanel extends formItem(Panel) {
  declare multiFormInd?: true;
  /** Only a repeated sub-form has these. */
  declare private rows?: DrawnRows;

  /**
   * The window or frame around a whole form has the form's title already. In a panel of business code the
   * labels keep their usual width.
   */
  override settingsOf(item: ItemConfig) {
    const isWholeForm = item.formId === item.manager.formId;
    const isRepeated = !isWholeForm && isRepeatedForm(item);
    const title = isWholeForm ? undefined : titleOf(item);
    return {
      ...super.settingsOf(item),
      ...gridSettings({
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
    if (this.items[index]) this.rows?.remove(index, index);
    else LOGGER.error('The items does not exist');
  }

  /** Without a last row, all rows from the first one on go. Callers take one row away with `removeAt`. */
  removeFrom(first: number, last?: number): void {
    if (last === undefined || last > first) this.rows?.remove(first, last);
  }

  /** Is called when the model has got other data for the rows. */
  setValue(): void {
    this.rows?.followModel();
  }

  /** Returns to the rows and values of the start. The fields of a plain form reset themselves. */
  reset(): void {
    this.rows?.reset();
  }
}

registerType(formPanelType, LazzyFormPanel);
publish('varnel.formElement.LazzyFormPanel', LazzyFormPanel);
publish('varnel.BasicForm', Form);

import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { storedValue, storeValue } from '#forms/rows/fieldAddress';
import { registerType } from '../../toolkit/base/component';
import { Panel } from '../../toolkit/panel/panel';
import { formItem } from '../items/formItem';
import { groupTitle } from '../items/groupTitle';
import './infoPanel.css';

/** Shows the model's value of its item as content, which may be markup from outside. */
export class InfoPanel extends formItem(Panel) {
  declare value: unknown;
  declare private firstValue: unknown;

  override settingsOf(item: ItemConfig) {
    return {
      ...super.settingsOf(item),
      title: groupTitle(item),
      cls: `infopanel vq-form-info ${item.cls ?? ''}`,
      ctCls: 'infopanel-cwrap',
      border: true,
      collapsible: false,
    };
  }

  override initComponent(): void {
    super.initComponent();
    this.firstValue = storedValue(this.model.md, this.address);
    this.showContent(this.firstValue);
  }

  getValue(): unknown {
    return this.value;
  }

  override getScreenViewData(): unknown {
    return this.value;
  }

  /** Only the form passes false for `updatesModel`, since it has stored the value itself. */
  setValue(value: unknown, updatesModel = true): void {
    this.setFieldValue(value);
    if (updatesModel) this.syncModelData();
  }

  setFieldValue(value: unknown): void {
    this.showContent(value);
    this.updateScreenViewData();
  }

  syncModelData(): void {
    this.writeModel(this.value, true);
    this.updateScreenViewData();
  }

  /** Calls the change handlers also for a value that code has set. */
  noteCodeValue(): void {
    if (!this.isStoring) this.syncModelData();
  }

  setFieldLabel(label: string): void {
    this.setTitle(label);
  }

  reset(): void {
    const { model, address, firstValue } = this;
    this.setFieldValue(firstValue);
    storeValue(model, address, firstValue);
  }

  private showContent(value: unknown): void {
    this.value = isEmpty(value) || value === false ? '' : value;
    this.update(String(this.value));
  }
}

registerType('wux-panel', InfoPanel);
publish('varnel.formElement.InfoPanel', InfoPanel);

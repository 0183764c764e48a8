/*
 * Displays one value of a form as the content of a titled panel. The panel hands itself to a
 * FieldValue both as the field and as its steps, and showGiven turns a value into content.
 * setValue shows the value first, because syncModelData then enters whatever this.value holds.
 * initComponent has to create the FieldValue before a value is set, synced or reset.
 */
import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { FieldValue, type ValuedField, type ValueSteps } from '#forms/values/fieldValue';
import { registerType } from '../../toolkit/base/component';
import { Panel } from '../../toolkit/panel/panel';
import { formItem } from '../items/formItem';
import { groupTitle } from '../items/groupTitle';
import './infoPanel.css';

/** Shows the model's value of its item as content, which may be markup from outside. */
export class InfoPanel extends formItem(Panel) implements ValuedField, ValueSteps {
  declare value: unknown;
  declare initialValue: unknown;
  declare private fieldValue: FieldValue;

  /**
   * These settings replace the item's own members, so cls has to repeat the item's class: "wide"
   * gives "infopanel vq-form-info wide".
   */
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
    this.fieldValue = new FieldValue(this, this, { tellsOnce: true });
    this.showGiven(this.fieldValue.begin(undefined));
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
    this.fieldValue.show(value);
  }

  syncModelData(): void {
    this.fieldValue.enter(this.value, true);
  }

  /** Calls the change handlers also for a value that code has set. */
  noteCodeValue(): void {
    if (!this.fieldValue.isStoring) this.syncModelData();
  }

  setFieldLabel(label: string): void {
    this.setTitle(htmlDecode(label));
  }

  reset(): void {
    this.fieldValue.reset();
  }

  showGiven(value: unknown): void {
    // False and empty values become '' in the field itself, so getValue returns '' as well. A
    // number such as 12 stays a number here, and only the content gets the text "12".
    this.value = isEmpty(value) || value === false ? '' : value;
    this.update(String(this.value));
  }
}

registerType('wux-panel', InfoPanel);
publish('varnel.formElement.InfoPanel', InfoPanel);

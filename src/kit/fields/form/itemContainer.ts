import type { ItemConfig } from '#forms/contract/itemConfig';
import { childItems } from '#forms/definitions/childItems';
import { Field, type FieldTraits } from '../base/field';
import { buildItems, type ItemHosts } from './buildItems';
import { DrawnItems } from './drawnItems';

/** The base of every item that holds others. Each of these has a value and a state of its own. */
export abstract class ItemContainer extends Field {
  declare childItems: ItemConfig[];

  protected override get traits(): Partial<FieldTraits> {
    return { isFormField: false, canValidate: false, hasValue: false, isContainer: true };
  }

  /** Returns the configurations of the children, in the container's own row. */
  createItems(): ItemConfig[] {
    const { config, index, multiFormId } = this;
    return childItems(config, { multiInd: config.multiInd, index, multiFormId });
  }

  protected buildChildren(hosts: Pick<ItemHosts, 'fields' | 'subForms'>): void {
    const { formManager, config } = this;
    this.childItems = this.createItems();
    buildItems(this.childItems, { ...hosts, formManager, additionalData: config.additionalData });
  }

  /** Locks all fields inside, or lets the user get at them again. */
  override setReadOnly(isReadOnly: boolean): void {
    this.isReadOnly = isReadOnly === true;
    new DrawnItems(this.wrapper, this.formManager).setReadOnly(isReadOnly);
  }
}

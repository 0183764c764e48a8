import type { ItemConfig } from '#forms/contract/itemConfig';
import { element } from '../../document/element';
import type { FieldTraits } from '../base/field';
import type { FieldConfig } from '../base/fieldConfig';
import { ItemContainer } from '../form/itemContainer';
import './composite.css';

/** Shows several items side by side, under one label. */
export class CompositeField extends ItemContainer {
  protected override get traits(): Partial<FieldTraits> {
    return { ...super.traits, eleType: 'S' };
  }

  protected override build(): void {
    const { config, itemId, pageIds, wrapper, label } = this;
    config.hideLabelInd = 'N';
    const title = this.createLabel();
    title.id = pageIds.of(`lbl_${itemId}`);
    // Nobody has written a text for the key.
    if (label === `LBL_${config.displayNmKey}` || label === `LBL_${config.plainLbl}`) {
      this.setFieldLabel('');
    }
    const row = element('div', {
      id: pageIds.of(`${itemId}_wrap`),
      class: 'vq-composite__row',
      role: 'group',
      'aria-labelledby': title.id,
    });
    wrapper.classList.add('vq-composite');
    wrapper.append(title, row);
    this.buildChildren({ fields: row, subForms: wrapper });
  }

  /** The styles share the row out. A class of business code takes its width from these members. */
  override createItems(): ItemConfig[] {
    const items: FieldConfig[] = super.createItems() as FieldConfig[];
    for (const item of items) {
      Object.assign(item, { anchor: `${100 / items.length}%`, compositeField: true });
    }
    return items;
  }

  override setTitle(title: string): void {
    if (title?.trim()) this.setFieldLabel(title);
  }
}

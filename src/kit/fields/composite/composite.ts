import { isString } from '#core/values/kinds';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import { element } from '../../document/element';
import { $ } from '../../document/jquery';
import { contentMarkup } from '../../document/markup/cleanMarkup';
import type { FieldTraits } from '../base/field';
import type { FieldConfig } from '../base/fieldConfig';
import { ItemContainer } from '../form/itemContainer';
import './composite.css';

/** Shows several items side by side, under one label. Business code may fill a panel with content of its own. */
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
    const content = this.xtype === 'wux-lazzypanel' && this.raiseFormEvent(VFEC.EXTERNAL_PLUGIN);
    if (!content) this.buildChildren({ fields: row, subForms: wrapper });
    else $(row).append(isString(content) ? contentMarkup(content) : (content as HTMLElement));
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

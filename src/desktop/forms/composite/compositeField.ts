import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { htmlDecode } from '#core/values/texts';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { childItems } from '#forms/definitions/childItems';
import { fieldSettings } from '../../fields/base/fieldSettings';
import { registerType } from '../../toolkit/base/component';
import { Composite } from '../../toolkit/fields/composite';
import { formItem } from '../items/formItem';
import './compositeField.css';

/** Returns an item's share of the row. Items without one get equal shares. */
function shareOf({ anchor = '' }: ItemConfig, count: number): number {
  const percent = Number.parseInt(anchor, 10);
  return percent > 0 ? percent / 100 : 1 / count;
}

/** Marks a button as a field, since the form searches for buttons only among its fields. */
const asField = ({ itemType }: ItemConfig) => itemType === 'BUTTON' && { isFormField: true };

/** Shows items side by side, under one label. */
export class CompositeField extends formItem(Composite) {
  override settingsOf(item: ItemConfig) {
    if (!item.children?.length) LOGGER.error('No Children configured for ', item.itemId);
    const { fieldLabel, marker, labelSeparator, itemCls, hideLabel } = fieldSettings(item);
    const children = childItems(item);
    return {
      ...super.settingsOf(item),
      ...{ fieldLabel, marker, labelSeparator, itemCls, hideLabel },
      items: children.map((child) => ({
        ...child,
        ...asField(child),
        flex: shareOf(child, children.length),
      })),
    };
  }

  override setFieldLabel(text: string): void {
    super.setFieldLabel(htmlDecode(text));
  }
}

registerType('wux-compositefield', CompositeField);
publish('varnel.formElement.wuxCompositeField', CompositeField);

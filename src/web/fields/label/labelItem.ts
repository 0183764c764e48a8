import type { FieldTraits } from '#kit/fields/base/field';
import { LabelItem as SharedLabelItem } from '#kit/fields/label/labelItem';

/** Shows its caption, whatever the model holds for it. */
export class LabelItem extends SharedLabelItem {
  protected override get traits(): Partial<FieldTraits> {
    return { ...super.traits, hasValue: false };
  }

  protected override showValue(): void {
    this.showMarkup(this.captionMarkup);
  }
}

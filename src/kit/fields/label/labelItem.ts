import type { FieldTraits } from '../base/field';
import { CaptionItem } from './captionItem';
import { FieldLabel } from './fieldLabel';
import './labelItem.css';

/**
 * Shows a text among the fields. Business code also builds one for an item of another type, and has then only
 * that item's label.
 */
export class LabelItem extends CaptionItem {
  protected override get traits(): Partial<FieldTraits> {
    return { canValidate: false, hasValue: this.isItem, eleType: this.eleType ?? 'N' };
  }

  protected override createWrapper(): HTMLElement {
    const { itemId, config, captionMarkup, pageIds } = this;
    this.labelPart = new FieldLabel(config, captionMarkup, pageIds.of(`${itemId}_field`));
    const label = this.labelPart.element;
    this.textElement = label;
    if (!this.isItem) return label;
    label.id = itemId;
    label.dataset.itemId = itemId;
    label.classList.add('vq-field', 'vq-label-item');
    return label;
  }

  protected override showMarkup(markup: string): void {
    this.labelPart?.showMarkup(markup);
  }

  private get isItem(): boolean {
    return this.xtype === 'wux-label';
  }
}

import './formImage.css';
import './wux-logo.vqtpl';
import { isEmpty } from '#core/values/kinds';
import { pictureAddress } from '#kit/files/pictureAddress';
import { registerField } from '../base/registerField';
import { DisplayItem } from '../display/displayItem';

/** Shows the item's own picture, until code writes another address into the model. */
export class FormImage extends DisplayItem {
  get ownAddress(): string {
    return pictureAddress(this.rawValues);
  }

  override getFieldValue(): string {
    return this.control.attr('src') ?? '';
  }

  override setFieldValue(address: unknown): void {
    this.whenDrawn(() => {
      this.control.attr('src', isEmpty(address) ? this.ownAddress : pictureAddress(address));
    });
  }

  /** An address that the model holds at the start does not replace the picture. */
  override setIntialValue(): void {
    this.initialValue = this.getValue() ?? '';
  }

  override updateValue(address: unknown): void {
    this.value = address;
    this.updateModelData(address);
  }

  override reset(): void {
    super.reset();
    this.showCleared();
  }
}

registerField('vq.lib.FormImage', FormImage, ['wux-logo']);

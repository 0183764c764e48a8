/*
 * Finds a picture path for the item, checks that it looks like an image, and appends an img to the
 * wrapper. An empty result from findPath leaves the field without a picture.
 */
import { LOGGER } from '#core/log/logger';
import { element } from '../../document/element';
import { pictureAddress } from '../../files/pictureAddress';
import { Field, type FieldTraits } from '../base/field';
import './logo.css';

const pictureData = /^data:image\//i;
const pictureName = /\.(png|jpe?g|gif|svg|webp|bmp)$/i;

/** Shows the picture that the item names, if it is one. */
export class Logo extends Field {
  defaultPath?: string;
  /** The path is the picture itself, as inline data. */
  setBase64?: boolean;
  /** The server writes an empty list as an empty text. */
  rawValues?: string[] | '';
  customContainerClass?: string;
  customImageClass?: string;

  protected override get traits(): Partial<FieldTraits> {
    return { canValidate: false, hasValue: false };
  }

  protected override build(): void {
    const src = pictureAddress(this.findPath());
    // This precedes the early return, so a field without a picture gets its container class as
    // well.
    this.addClass(this.customContainerClass ?? '');
    if (!src) return;
    const className = this.customImageClass || 'vq-field__logo';
    this.wrapper.append(element('img', { src, class: className, alt: this.labelText }));
  }

  isValidImageExtension(path: string): boolean {
    // The query and fragment are cut off first: "logo.PNG?v=2" is tested as "logo.PNG" and passes,
    // but "view?file=logo.png" is tested as "view" and fails.
    return pictureData.test(path) || pictureName.test(path.replace(/[?#].*/, ''));
  }

  protected findPath(): string {
    const { defaultPath = '', setBase64, rawValues, itemId } = this;
    // A defaultPath that is not blank settles the result. If it fails the check, rawValues is not
    // tried.
    if (defaultPath.trim()) {
      return setBase64 || this.isValidImageExtension(defaultPath) ? defaultPath : '';
    }
    const path = rawValues ? rawValues.join(',') : '';
    if (!path || this.isValidImageExtension(path)) return path;
    LOGGER.error(`Invalid extension in the image URL.Item Id:${itemId};URL:${path}`);
    return '';
  }
}

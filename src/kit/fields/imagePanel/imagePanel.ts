import { bundleMarkup } from '#core/texts/bundleText';
import type { OptionRow } from '#forms/contract/definition';
import { VFEC } from '#forms/formEvents';
import { getBundleKey } from '#workspace/utilities/texts';
import { element } from '../../document/element';
import { everyTap } from '../../document/gestures/repeatedTap';
import { $ } from '../../document/jquery';
import { listen } from '../../document/listen';
import { pictureAddress } from '../../files/pictureAddress';
import { Field, type FieldTraits } from '../base/field';
import { isYes } from '../base/fieldConfig';
import { type Picture, PictureStrip } from './pictureStrip';

/** Shows a row of pictures, which are its options. A tap on one raises CLICK with its key and address. */
export class ImagePanel extends Field {
  addData?: OptionRow[];
  declare rawKeys: unknown[];
  declare rawValues: unknown[];
  declare private strip: PictureStrip;

  protected override get traits(): Partial<FieldTraits> {
    return { canValidate: false, hasValue: false };
  }

  protected override build(): void {
    const { addData } = this;
    // The server writes an empty list as an empty text.
    this.rawKeys = addData?.length ? this.populateAddData(addData, 'rawKey') : this.rawKeys || [];
    this.rawValues = addData?.length
      ? this.populateAddData(addData, 'rawValue')
      : this.rawValues || [];
    this.createCarousel();
    this.generateResponsive();
  }

  createCarousel(): void {
    this.strip = new PictureStrip(this, this.pictures);
    const holder = element('div', { class: 'wuxjqmCarousel-wrapper' }, this.createLabel());
    holder.append(this.strip.element);
    this.setFormField($(holder as HTMLElement));
    this.wrapper.append(holder);
    listen(
      this,
      holder,
      'click',
      'img',
      everyTap(({ currentTarget }) => {
        if (!this.isDisabled())
          this.raiseFormEvent(VFEC.CLICK, currentTarget.getAttribute('itemId'));
      }),
    );
  }

  /** Begins with the first picture. The styles fit as many beside it as there is room for. */
  generateResponsive(): void {
    this.strip.show(0);
  }

  override isDisabled(): boolean {
    return this.disabled;
  }

  /** The panel stores nothing, so its pictures can be tapped while the form around it is locked. */
  override setReadOnly(): void {}

  populateAddData(rows: OptionRow[] | undefined, member: keyof OptionRow): unknown[] {
    return (rows ?? []).map((row) => row[member]);
  }

  private get pictures(): Picture[] {
    return this.rawValues.map((given, index) => {
      const [key, address] = [String(this.rawKeys[index] ?? ''), pictureAddress(given)];
      return { key: `${key}$${address}`, address, caption: this.captionOf(key) };
    });
  }

  /** A picture whose key has no text stands without a caption. */
  private captionOf(key: string): string {
    const { config } = this;
    if (isYes(config.hideLabelInd)) return '';
    return bundleMarkup(getBundleKey(config), `LBL_${key}`);
  }
}

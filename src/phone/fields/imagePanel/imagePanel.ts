/*
 * Turns the option texts into picture addresses, and sets the carousel going after it is drawn.
 */
import './imagePanel.css';
import './wux-imagepanel.vqtpl';
import { plainText } from '#core/dialogs/plainText';
import { pictureAddress } from '#kit/files/pictureAddress';
import { cycleSlides } from '#kit/responsive/cycleSlides';
import { registerField } from '../base/registerField';
import { DisplayItem } from '../display/displayItem';

/** Shows pictures in a carousel. The texts of its options are their addresses. */
export class ImagePanel extends DisplayItem {
  altText?: string;

  get pictures(): { id?: string; address: string }[] {
    // Ids and pictures are paired by position, so `keys` and `data` must have the same order.
    const ids = this.pageIds.ofEach(this.keys);
    return this.data.map((text, index) => ({ id: ids[index], address: pictureAddress(text) }));
  }

  override massageFieldSpecificMD(): void {
    // An empty text given by the item is kept, since only a missing one falls back to the label.
    this.altText ??= plainText(this.elemLabel);
  }

  override generateFieldSpecificEvents(): void {
    super.generateFieldSpecificEvents();
    const carousel = this.cell.querySelector('.carousel');
    // A single picture has nothing to change to, so it gets no cycling.
    if (carousel && this.options.length > 1) cycleSlides(this.drawing, carousel);
  }
}

registerField('vq.lib.ImagePanel', ImagePanel, ['wux-imagepanel'], { additionalMetadataInd: true });

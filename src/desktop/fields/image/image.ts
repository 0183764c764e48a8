/*
 * Draws one picture in a box and fires the browser's mouse and key events on that box as events of
 * the component. The settings are merged at construction, rendering builds the elements from them,
 * and listening needs the box that rendering made. The first address and later ones both go
 * through `setSrc`.
 */
import { publish } from '#core/registries/publish';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { pictureAddress } from '#kit/files/pictureAddress';
import { itemSettings } from '../../forms/items/itemSettings';
import { Component, registerType } from '../../toolkit/base/component';
import { labelText } from '../base/markerRules';

/** A transparent picture of one pixel. */
const blankImage = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7';

const relayedEvents = [
  'click',
  'dblclick',
  'mousedown',
  'mouseup',
  'mouseover',
  'mousemove',
  'mouseout',
  'keypress',
  'keydown',
  'keyup',
];

/** Shows one picture. Only code makes it, and it may stand outside a form. */
export class Image extends Component {
  declare src: string;
  declare imgWidth: string;
  declare imgHeight: string;
  declare fieldLabel: string;
  declare readOnly: boolean;
  private image?: HTMLImageElement;

  override construct(item: ItemConfig): void {
    const own = { fieldLabel: labelText(item), readOnly: item.readOnlyInd === 'Y' };
    // The label and the read-only state worked out above are spread last, so they win over the
    // same names in the item and its settings.
    super.construct({ ...item, ...itemSettings(item), ...own });
  }

  protected override derive(): object {
    return { src: blankImage, imgWidth: '147px', imgHeight: '147px' };
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    const { src, fieldLabel, imgWidth: width, imgHeight: height } = this;
    this.element = document.createElement('div');
    this.image = document.createElement('img');
    this.image.className = 'user-image';
    this.image.alt = fieldLabel;
    Object.assign(this.image.style, { width, height });
    this.element.append(this.image);
    this.setSrc(src);
    super.onRender(parent, before);
  }

  override initEvents(): void {
    super.initEvents();
    for (const type of relayedEvents) {
      this.listen(
        this.element,
        type,
        everyTap((event) => this.fireEvent(type, event)),
      );
    }
  }

  /**
   * Before rendering, the address is only kept, and `onRender` passes it here again once the
   * picture element exists. One that yields no picture address shows the blank picture.
   */
  setSrc(address: string): void {
    this.src = address;
    if (this.image) this.image.src = pictureAddress(address) || blankImage;
  }
}

registerType('wux-image', Image);
publish('varnel.formElement.wuxImage', Image);

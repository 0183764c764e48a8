/*
 * Shows a picture in a form and keeps track of whether it can be shown. At the start, a named item
 * takes its address from its options and an unnamed one from the default path. An unsuitable
 * address or a failed load is logged and hides the logo. The failure flag is what the listener for
 * showing asks, and setting a new path clears it.
 */
import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { isArray } from '#core/values/kinds';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { pictureAddress } from '#kit/files/pictureAddress';
import { formItem } from '../../forms/items/formItem';
import { Component, registerType } from '../../toolkit/base/component';
import './logo.css';

const knownTypes = ['jpg', 'png', 'gif', 'bmp', 'jsp'];

type Member = 'rawKey' | 'rawValue';

/** Shows the picture that the item's options name, or that of the form. One without a picture is hidden. */
export class Logo extends formItem(Component) {
  /** The form gives its own logo this address, and no name. */
  defaultPath?: string;
  addData?: ItemConfig['addData'];
  rawValues?: unknown[];
  declare imagePath: string;
  private image?: HTMLImageElement;
  declare private hasFailed: boolean;

  override initComponent(): void {
    super.initComponent();
    this.imagePath = '';
    this.hasFailed = false;
    // The values have to be collected first, because takeItemAddress reads them to build the
    // address.
    if (this.addData?.length) this.rawValues = this.populateAddData(this.addData, 'rawValue');
    if (this.name) this.takeItemAddress();
    else this.take(this.defaultPath ?? '', 'Invalid extension in the image URL', this.defaultPath);
    this.on('beforeshow', () => this.isValidImage());
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    const image = document.createElement('img');
    this.image = image;
    this.element = document.createElement('div');
    this.element.className = 'x-form-logo';
    this.element.append(image);
    image.alt = '';
    // The address is read when the error occurs, so the log names the picture that failed, even
    // after setPath has replaced the first one.
    this.listen(image, 'error', () => this.refuse('Failed to load image URL:', image.src));
    this.showImage();
    super.onRender(parent, before);
  }

  isValidImageExtension(address: string): boolean {
    // The type may stand anywhere in the address, so "view.jsp?id=3" is accepted although a query
    // follows.
    return knownTypes.some((type) => address.includes(type));
  }

  /** Says whether there is a picture to show. */
  isValidImage(): boolean {
    return !this.hasFailed;
  }

  setPath(address: string): void {
    this.imagePath = pictureAddress(address);
    // Clearing the flag lets the logo be shown again. If the new picture fails to load, the error
    // listener sets it once more.
    this.hasFailed = false;
    this.showImage();
    this.updateScreenViewData();
  }

  getPath(): string {
    return this.imagePath;
  }

  getValue(): string {
    return this.imagePath;
  }

  override getScreenViewData(): string {
    return this.imagePath;
  }

  populateAddData(rows: ItemConfig['addData'], member: Member): unknown[] {
    return (rows ?? []).map((row) => row[member]);
  }

  private takeItemAddress(): void {
    const { name, rawValues } = this;
    // Several values form one address: "a" and "b.png" become "a,b.png". Without values the
    // address is empty and the logo is refused.
    const address = isArray(rawValues) ? rawValues.join(',') : '';
    if (address) {
      this.take(address, `Invalid extension in the image URL.Item Id:${name};URL:${address}`);
    } else {
      this.refuse('Empty URL for the item:', name);
    }
  }

  private take(address: string, ...fault: unknown[]): void {
    if (this.isValidImageExtension(address)) this.imagePath = pictureAddress(address);
    else this.refuse(...fault);
  }

  /** Until it gets another address, the logo cannot be shown. */
  private refuse(...fault: unknown[]): void {
    LOGGER.error(...fault);
    this.hasFailed = true;
    // Before rendering there is no element to hide, so the flag makes the logo start hidden.
    if (this.rendered) this.hide();
    else this.hidden = true;
  }

  private showImage(): void {
    if (!this.image) return;
    // An empty src would make the browser fire an error event and so refuse the logo. Without the
    // attribute no such event comes.
    if (this.imagePath) this.image.src = this.imagePath;
    else this.image.removeAttribute('src');
  }
}

registerType('wux-logo', Logo);
publish('varnel.formElement.wuxLogo', Logo);

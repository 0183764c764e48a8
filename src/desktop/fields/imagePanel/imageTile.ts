/*
 * Builds one picture button from its settings: the image stands in a wrapper, followed by the
 * label text. Rendering creates the elements, sets the button as the component's element and then
 * calls the base class. A click has to pass two tap helpers before it reaches the choose callback.
 */
import { ownTaps } from '#kit/document/gestures/ownTaps';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { Component, type ComponentSettings } from '../../toolkit/base/component';

export interface ImageTileSettings extends ComponentSettings {
  address: string;
  label: string;
  hidesLabel: boolean;
  imageHeight: number;
  /** Runs at a click. */
  choose(): void;
}

/** One picture of an image panel, which the user can choose. */
export class ImageTile extends Component {
  declare address: string;
  declare label: string;
  declare hidesLabel: boolean;
  declare imageHeight: number;
  declare choose: () => void;

  constructor(settings: ImageTileSettings) {
    super(settings);
  }

  protected override derive(): object {
    return { cls: 'ipItems-cls' };
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    const { address, label, hidesLabel, imageHeight } = this;
    const [tile, frame, image, text] = [
      document.createElement('button'),
      document.createElement('span'),
      document.createElement('img'),
      document.createElement('span'),
    ];
    this.element = tile;
    tile.type = 'button';
    frame.className = 'div-img-wrap';
    image.style.height = `${imageHeight}px`;
    image.src = address;
    // The label is given in one place. For "Red", a hidden label makes alt "Red" and leaves the
    // text empty; a visible one leaves alt empty, so a screen reader does not say it twice.
    image.alt = hidesLabel ? label : '';
    text.className = 'img-label';
    text.textContent = hidesLabel ? '' : label;
    frame.append(image);
    tile.append(frame, text);
    const isOwnTap = ownTaps();
    this.listen(
      tile,
      'click',
      everyTap((event) => {
        if (isOwnTap(event)) this.choose();
      }),
    );
    super.onRender(parent, before);
  }
}

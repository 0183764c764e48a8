import { animate } from '../../toolkit/effects/animate';
import { Layout, registerLayout } from '../../toolkit/layouts/layout';

/** Cards stand below one another, and so do the fading pictures of removed ones. */
class CardStackLayout extends Layout {
  protected override nodeAfter(position: number, into: HTMLElement): ChildNode | null {
    let node = super.nodeAfter(position, into);
    while (node instanceof HTMLElement && node.inert) node = node.nextSibling;
    return node;
  }
}

registerLayout('cards', CardStackLayout);

/** Leaves a picture of a removed card, which fades where the card was. It can't be used. */
export function leavePicture(element: HTMLElement, callback: () => void): void {
  const picture = element.cloneNode(true) as HTMLElement;
  for (const part of [picture, ...picture.querySelectorAll<HTMLElement>('*')]) {
    for (const name of ['id', 'data-item-id', 'data-tool']) part.removeAttribute(name);
  }
  picture.inert = true;
  element.after(picture);
  animate(picture, 'fadeOut', { duration: 0.75, remove: true, callback });
}

import '../styles/pictures.css';

/** Draws the icon of a class. It has no name, since the text beside it or the name of its button has the meaning. */
export function createPicture(iconCls: string): HTMLElement {
  const picture = document.createElement('span');
  picture.className = `vq-picture ${iconCls}`;
  picture.ariaHidden = 'true';
  return picture;
}

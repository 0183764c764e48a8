import '../styles/pictures.css';

/** Draws the icon that a class names. Its meaning stands beside it, or in the name of its button. */
export function createPicture(iconCls: string): HTMLElement {
  const picture = document.createElement('span');
  picture.className = `vq-picture ${iconCls}`;
  picture.ariaHidden = 'true';
  return picture;
}

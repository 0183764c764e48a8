import { setTip } from '../tips/setTip';
import { createPicture } from './picture';

/** Screen readers say the name, and the tip shows it. */
export function nameButton(button: HTMLElement, name: string): void {
  button.ariaLabel = name;
  setTip(button, name);
}

/** Makes a button that shows an icon alone. */
export function createIconButton(className: string, iconCls = '', name = ''): HTMLButtonElement {
  const button = document.createElement('button');
  button.type = 'button';
  button.className = className;
  button.append(createPicture(iconCls));
  if (name) nameButton(button, name);
  return button;
}

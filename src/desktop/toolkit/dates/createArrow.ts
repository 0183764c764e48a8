import { createPicture } from '../base/picture';
import { setTip } from '../tips/setTip';

/** Makes a button that leads to what comes before or after. */
export function createArrow(iconCls: string, name: string): HTMLButtonElement {
  const arrow = document.createElement('button');
  arrow.type = 'button';
  arrow.className = 'vq-date-arrow';
  arrow.ariaLabel = name;
  arrow.append(createPicture(iconCls));
  setTip(arrow, name);
  return arrow;
}

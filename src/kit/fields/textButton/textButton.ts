import { element } from '../../document/element';
import type { PageIds } from '../../document/elements/pageIds';
import './textButton.css';

/** Returns the attributes of an element that scripts know by the same id in every field. */
export const fixedId = (ids: PageIds, id: string) => ({ id: ids.of(id), 'data-item-id': id });

/** Makes a button that stands beside a control, and is not the main thing there. */
export const createTextButton = (ids: PageIds, id: string, text: string): HTMLElement =>
  element('button', { ...fixedId(ids, id), type: 'button', class: 'vq-text-button' }, text);

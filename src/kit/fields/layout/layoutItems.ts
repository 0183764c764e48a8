/*
 * Draws two items that only structure the form, a blank div and an hr. Both carry the item id, and
 * Line inherits the traits that switch off value and validation, replacing only the wrapper.
 */
import { element } from '../../document/element';
import { Field, type FieldTraits } from '../base/field';
import './layoutItems.css';

/** An empty cell of the layout. */
export class EmptyCell extends Field {
  protected override get traits(): Partial<FieldTraits> {
    return { canValidate: false, hasValue: false };
  }

  protected override createWrapper(): HTMLElement {
    const { itemId, config } = this;
    // An empty customClass falls back to the default too.
    const className = config.customClass || 'wux-emptycell';
    return element('div', { id: itemId, 'data-item-id': itemId, class: className });
  }
}

/** Draws a line across the form. */
export class Line extends EmptyCell {
  protected override createWrapper(): HTMLElement {
    const { itemId } = this;
    return element('hr', { id: itemId, 'data-item-id': itemId, class: 'wux-line' });
  }
}

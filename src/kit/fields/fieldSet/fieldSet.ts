/*
 * Draws a foldable section whose body holds the child items. The wrapper is made first, with its
 * heading and its initial state; build then attaches the listeners and fills the body. Folding by
 * the user is reported to the form as an event, and scripts can fold or retitle the section
 * through the same wrapper and title element.
 */
import { htmlDecode } from '#core/values/texts';
import { VFEC } from '#forms/formEvents';
import { element } from '../../document/element';
import { listen } from '../../document/listen';
import { cleanMarkup } from '../../document/markup/cleanMarkup';
import { createSection, setSectionOpen } from '../../responsive/collapsible';
import { isYes } from '../base/fieldConfig';
import { fieldInvalid } from '../base/fieldMarks';
import { ItemContainer } from '../form/itemContainer';
import './fieldSet.css';

/** Shows items under a heading, by which the user may fold them away. */
export class FieldSet extends ItemContainer {
  /** Stays out of the page where the field set has no heading. */
  declare private title: HTMLElement;

  protected override createWrapper(): HTMLElement {
    const { itemId, config, label } = this;
    this.title = element('span', { class: 'ui-btn-text' });
    this.title.innerHTML = cleanMarkup(this.labelMarkup);
    // The title element exists even without a label, so setTitle can write to it either way. A yes
    // in collapsibelInd makes the section start folded.
    const section = createSection({
      title: label && this.title,
      isOpen: !isYes(config.collapsibelInd),
    });
    section.id = itemId;
    section.dataset.itemId = itemId;
    section.className = 'vq-field vq-field-set';
    section.toggleAttribute('disabled', config.disabled === true);
    return section;
  }

  protected override build(): void {
    const { wrapper, pageIds, itemId } = this;
    listen(this, wrapper, 'expand collapse', (event) => {
      // Field sets can be nested, so an event that comes from an inner section is not reported as
      // this one's.
      if (event.target !== wrapper) return;
      event.stopPropagation();
      this.raiseFormEvent(event.type === 'expand' ? VFEC.EXPANDED : VFEC.COLLAPSED);
    });
    // There is no check of the target here: an invalid field anywhere inside must unfold the
    // section to be seen.
    listen(this, wrapper, fieldInvalid, () => this.expandFieldSet());
    const body = element('div', { id: pageIds.of(`${itemId}-data`), class: 'vq-field-set__body' });
    wrapper.append(body);
    this.buildChildren({ fields: body });
  }

  expandFieldSet(): void {
    setSectionOpen(this.wrapper, true);
  }

  collapseFieldSet(): void {
    setSectionOpen(this.wrapper, false);
  }

  override setTitle(title: string): void {
    // A blank title keeps the old one. Decoded text goes in as textContent, so tags in it show as
    // characters.
    if (title?.trim()) this.title.textContent = htmlDecode(title);
  }

  override setFieldLabel(label: string): void {
    this.setTitle(label);
  }
}

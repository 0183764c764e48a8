/*
 * Draws a processed form into an element that is not yet in the page. Whoever creates the panel
 * takes the element from getItem and places it.
 */
import { VLCR } from '#core/registries/componentRegistry';
import type { ProcessedForm } from '#forms/contract/itemConfig';
import type { FormPanel } from '#forms/contract/wrapper';
import { drawItem } from './items';

export class Panel implements FormPanel {
  private readonly element = document.createElement('div');

  constructor({ formData }: ProcessedForm) {
    drawItem(this.element, formData);
  }

  getItem(): HTMLElement {
    return this.element;
  }
}

VLCR.registerCmp({ COMP_TYPE: 'FORM_PANEL' }, Panel);

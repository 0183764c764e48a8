/*
 * Draws a panel as an HTML fieldset that lays out its children as form fields and takes its
 * accessible name from the panel's title. The element is made before the panel's own rendering
 * runs, and a click on the title bar is passed on to the toggle tool.
 */
import { id } from '#core/values/ids';
import { registerType } from '../base/component';
import { Panel } from '../panel/panel';
import type { PanelSettings } from '../panel/panelTypes';
import type { FieldLabelSettings } from './formLayout';
import './formLayout';
import './fieldSet.css';

export interface FieldSetSettings extends PanelSettings, FieldLabelSettings {}

/** Groups the fields of a form under a title. */
export class FieldSet extends Panel {
  constructor(settings?: FieldSetSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), layout: 'form' };
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element = document.createElement('fieldset');
    this.element.classList.add('vq-field-set');
    if (this.heading) {
      this.heading.title.id = id();
      this.element.setAttribute('aria-labelledby', this.heading.title.id);
    }
    super.onRender(parent, before);
  }

  /** A click anywhere on the title bar does what its small button does. */
  override initEvents(): void {
    super.initEvents();
    const { headerElement } = this;
    if (!headerElement) return;
    this.listen(headerElement, 'click', (event) => {
      // The click passed on below bubbles up to this listener again. Its target then lies in a
      // button, so it ends here instead of toggling without end.
      const isOnTool = (event.target as Element).closest('button');
      if (!isOnTool) this.tool('toggle')?.element.click();
    });
  }
}

registerType('fieldset', FieldSet);

import { id } from '#core/values/ids';
import { registerType } from '../base/component';
import { Panel } from '../panel/panel';
import type { PanelSettings } from '../panel/panelTypes';
import type { LabelSettings } from './formLayout';
import './formLayout';
import './fieldSet.css';

export interface FieldSetSettings extends PanelSettings, LabelSettings {}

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
}

registerType('fieldset', FieldSet);

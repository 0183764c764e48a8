import { publish } from '#core/registries/publish';
import { Component, registerType } from '../../toolkit/base/component';
import type { Item } from '../../toolkit/base/container';
import { FormPanel } from '../../toolkit/forms/formPanel';
import { askAboutValues } from '../base/enteredValues';
import type { OlderFormSettings } from '../base/olderFormPanel';
import './fluidFormPanel.css';

/** Ends a row of fields. */
export class FloatClear extends Component {
  protected override derive(settings: object): object {
    return { ...super.derive(settings), cls: 'vq-row-end' };
  }
}

/** Leaves room for one field. */
const gap: Item = {
  xtype: 'textfield',
  hidden: true,
  keepsPlace: true,
  disabled: true,
  width: 175,
  labelWidth: 120,
  labelSeparator: '',
};

/** Shows fields side by side as far as there is room. Among its items, "|" ends a row and "-" leaves a gap. */
export class FluidFormPanel extends FormPanel {
  bundleKey?: string;

  constructor(settings?: OlderFormSettings) {
    super(settings);
  }

  override initComponent(): void {
    this.addClass('vq-fluid-form');
    super.initComponent();
  }

  override afterRender(): void {
    super.afterRender();
    askAboutValues(this);
  }

  override lookupComponent(item: Item | '|' | '-'): Component | undefined {
    if (item === '|') return new FloatClear();
    return super.lookupComponent(item === '-' ? gap : item);
  }
}

registerType('quorvel-fluidform', FluidFormPanel);
publish('vq.formview.FluidFormPanel', FluidFormPanel);
publish('vq.formview.FloatClear', FloatClear);

import { registerType } from '../base/component';
import { Container, type ContainerSettings } from '../base/container';
import '../layouts/flowLayouts';
import './button';
import './buttonGroup.css';

export interface ButtonGroupSettings extends ContainerSettings {
  layoutConfig?: { columns?: number };
}

/** Holds buttons that belong together, in so many columns or in one row. */
export class ButtonGroup extends Container {
  constructor(settings?: ButtonGroupSettings) {
    super(settings);
  }

  protected override derive(_settings: object): object {
    return { layout: 'table', childType: 'button' };
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    this.element.classList.add('vq-button-group');
    this.element.role = 'group';
  }

  /** Gives the focus to the first button that can take it. */
  override focus(): void {
    this.items.find(({ hidden, disabled }) => !hidden && !disabled)?.focus();
  }
}

registerType('buttongroup', ButtonGroup);

import { id } from '#core/values/ids';
import { registerType } from '../base/component';
import { Container, type ContainerSettings } from '../base/container';
import type { Layout } from '../layouts/layout';
import '../layouts/flowLayouts';
import { writeLabel } from './fieldLabel';
import type { FieldSettings } from './fieldTypes';
import './composite.css';

export interface CompositeSettings
  extends ContainerSettings,
    Pick<FieldSettings, 'fieldLabel' | 'marker' | 'hideLabel'> {}

/**
 * Fields in one row, under one label. Each has its own value and message, and `flex` shares the width. It is a
 * container, so a form finds the fields in it.
 */
export class Composite extends Container {
  fieldLabel?: string;
  marker?: CompositeSettings['marker'];
  hideLabel?: boolean;
  labelElement?: HTMLLabelElement;
  /** The fields that were enabled when the composite was disabled, and that it enables again. */
  private held?: Container['items'];

  constructor(settings?: CompositeSettings) {
    super(settings);
  }

  override initComponent(): void {
    // Set here, since the container around it may pass its own layout on to all children.
    this.layout = 'row' as unknown as Layout;
    this.childType ??= 'textfield';
    super.initComponent();
    this.addClass('vq-composite');
  }

  override onDisable(): void {
    super.onDisable();
    this.held = this.items.filter(({ disabled }) => !disabled);
    for (const child of this.held) child.disable();
  }

  override onEnable(): void {
    super.onEnable();
    for (const child of this.held ?? []) child.enable();
  }

  override focus(): void {
    this.items[0]?.focus();
  }

  setFieldLabel(text: string): void {
    this.fieldLabel = text;
    if (this.labelElement) writeLabel(this.labelElement, this);
  }

  /** Names the row by the label that a layout has made for it. */
  useLabel(label: HTMLLabelElement): void {
    this.labelElement = label;
    label.id = id();
    this.element.role = 'group';
    this.element.setAttribute('aria-labelledby', label.id);
    writeLabel(label, this);
  }
}

registerType('composite', Composite);

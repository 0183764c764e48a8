/*
 * Lays out the children of a container so that each field shares an item element with its label.
 * An item is made when its child is first rendered, and from then on it is found through the
 * child's parent element, not through a list. Each arrangement then writes alignment, width and
 * gap to the page as classes, data attributes and CSS variables, and clears away items that have
 * lost their field.
 */
import type { Component, ComponentSettings } from '../base/component';
import { Field } from '../fields/field';
import { writeLabel } from '../fields/fieldLabel';
import type { FieldSettings } from '../fields/fieldTypes';
import { AnchorLayout } from '../layouts/flowLayouts';
import { registerLayout } from '../layouts/layout';
import './formLayout.css';

/** Settings of a container or of its layout. */
export interface FieldLabelSettings {
  labelAlign?: 'left' | 'right' | 'top';
  labelWidth?: number;
  /** The distance between label and field. */
  labelPad?: number;
  labelSeparator?: string;
  hideLabels?: boolean;
}

/** Components other than fields may have a label, too. */
type Labelled = Component &
  Omit<FieldSettings, keyof ComponentSettings> & { useLabel?(label: HTMLLabelElement): void };

/**
 * A field gets an item even without label text, other components only if they have some.
 */
const isLabelled = (child: Component): child is Labelled =>
  child instanceof Field || Boolean((child as Labelled).fieldLabel);

/** Fields stand below one another, each in an item with its label. */
export class FormLayout extends AnchorLayout implements FieldLabelSettings {
  labelAlign?: FieldLabelSettings['labelAlign'];
  labelWidth?: number;
  labelPad?: number;
  labelSeparator?: string;
  hideLabels?: boolean;

  override renderItem(child: Component, position: number, into: HTMLElement): void {
    // A child that already stands in an item keeps it, so a repeated rendering adds no second
    // label.
    if (isLabelled(child) && !this.itemOf(child)) this.addItem(child, into);
    super.renderItem(child, position, into);
  }

  protected override arrange(): void {
    super.arrange();
    const { labelAlign, labelWidth, labelPad = 5 } = this.labels;
    const { contentElement, items } = this.container;
    for (const side of ['left', 'right', 'top']) {
      contentElement.classList.toggle(`x-form-label-${side}`, side === labelAlign);
    }
    for (const child of items) {
      const item = this.itemOf(child);
      // The form framework aligns the label of a single field by a class.
      const [, own] = /wux-labelalign-(\w+)/.exec(item?.className ?? '') ?? [];
      // With the class `wux-labelalign-top` the item gets 'top' even if the container says 'left'.
      // Without such a class the container's side applies.
      if (item) item.dataset.labelAlign = own ?? labelAlign;
    }
    // A label width of 0 turns into 100, but a gap of 0 stays, as its default of 5 only replaces a
    // missing value.
    contentElement.style.setProperty('--label-width', `${labelWidth || 100}px`);
    contentElement.style.setProperty('--label-pad', `${labelPad}px`);
    // The labels of removed fields are already out of sight.
    for (const item of contentElement.querySelectorAll(':scope > .x-form-item')) {
      // A complete item holds a label and a field. With one child left, the field has moved away
      // or been removed.
      if (item.childElementCount < 2) item.remove();
    }
  }

  protected override boxOf(child: Component): HTMLElement {
    return this.itemOf(child) ?? child.element;
  }

  /**
   * The container's settings win over those of the layout, and an empty alignment becomes 'left'.
   */
  private get labels(): FieldLabelSettings {
    const {
      labelAlign = this.labelAlign,
      labelWidth = this.labelWidth,
      labelPad = this.labelPad,
      labelSeparator = this.labelSeparator,
      hideLabels = this.hideLabels,
    } = this.container as FieldLabelSettings;
    return { labelAlign: labelAlign || 'left', labelWidth, labelPad, labelSeparator, hideLabels };
  }

  private itemOf({ element }: Component): HTMLElement | undefined {
    const parent = element?.parentElement;
    return parent?.classList.contains('x-form-item') ? parent : undefined;
  }

  private addItem(field: Labelled, into: HTMLElement): void {
    const { hideLabels, labelSeparator } = this.labels;
    const item = document.createElement('div');
    const label = document.createElement('label');
    item.className = `x-form-item ${field.itemCls ?? ''}`.trim();
    if (hideLabels || field.hideLabel) item.classList.add('x-hide-label');
    // Set on the item, the variable overrides the container's width for this field alone.
    if (field.labelWidth) item.style.setProperty('--label-width', `${field.labelWidth}px`);
    label.className = 'x-form-item-label';
    if (field.labelStyle) label.style.cssText = field.labelStyle;
    item.append(label);
    into.append(item);
    field.labelSeparator ??= labelSeparator;
    // A field that comes from another container is already rendered, so its element is moved in
    // behind the new label.
    if (field.rendered) item.append(field.element);
    else field.render(item);
    if (field.useLabel) field.useLabel(label);
    else writeLabel(label, field);
  }
}

registerLayout('form', FormLayout);

/*
 * Turns the ribbon's metadata into elements. A group is built recursively from its title, inner
 * groups and parts, and each part is made by the creator for its kind. The creators return arrays
 * because a labelled input consists of two elements. They rely on createLayer for the element and
 * on attachAttribute for further attributes, which are set later and so win.
 */
import { plainText } from '#core/dialogs/plainText';
import { DocumentLayer } from '#kit/document/elements/layer';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';

/** A part of the ribbon in the metadata. Its kind determines which fields are used. */
export interface RibbonPart {
  /** "combo", "icon", "btngrp" or the type of an input. */
  elemType?: string;
  id?: string;
  cssClass?: string;
  value?: string;
  /** The label, as markup. */
  dpnk?: string;
  tooltip?: string;
  /** Additional attributes. */
  attr?: Record<string, string>[];
  /** The options of a drop-down, or the buttons of a group. */
  valueOptions?: RibbonPart[];
  /** The text of an option or a label. */
  text?: string;
  /** The name of a button in a group. */
  name?: string;
  mutliSelectAllowed?: boolean;
  selection?: string;
  placeholder?: string;
  label?: RibbonPart;
}

export interface RibbonGroup extends RibbonPart {
  groups?: RibbonGroup[];
  elements?: RibbonPart[];
}

/**
 * Drops undefined, false and empty names, so that conditions can stand in the list: 'x',
 * 'icon-btn' and '' give 'x icon-btn'.
 */
const classes = (...names: (string | false | undefined)[]): string =>
  names.filter(Boolean).join(' ');

export function createLayer(type: string, part: RibbonPart, cssClass = part.cssClass): HTMLElement {
  const { id = '', elemType = '', value = '' } = part;
  const attributes = { class: cssClass ?? '', id, type: elemType, value };
  return new DocumentLayer({ eleType: type, ...attributes }).getLayer();
}

export function attachAttribute(element: HTMLElement, attr: RibbonPart['attr'] = []): HTMLElement {
  // A later entry replaces an earlier one with the same name, and a class given here replaces the
  // classes from createLayer.
  for (const [name, value] of attr.flatMap(Object.entries)) element.setAttribute(name, value);
  return element;
}

function createTitle(label = ''): HTMLElement {
  const title = document.createElement('h3');
  title.innerHTML = cleanMarkup(label);
  return title;
}

function createButton(button: RibbonPart, cssClass: string, more: Record<string, string> = {}) {
  // An empty tooltip falls back to the label too, because of || instead of ??.
  const tip = plainText(button.tooltip || button.dpnk || '');
  const marks = { ...more, 'data-toggle': 'tooltip', 'data-original-title': tip };
  // The marks come last, so the metadata's attributes cannot override the tooltip or data-name.
  return attachAttribute(createLayer('span', button, cssClass), [...(button.attr ?? []), marks]);
}

function createDropDown(part: RibbonPart): HTMLElement[] {
  const list = attachAttribute(createLayer('select', part), part.attr);
  for (const option of part.valueOptions ?? []) {
    const element = attachAttribute(createLayer('option', option), option.attr);
    element.textContent = option.text ?? '';
    list.append(element);
  }
  return [list];
}

function createIcon(part: RibbonPart): HTMLElement[] {
  const { cssClass, dpnk = '' } = part;
  const icon = createButton(part, classes(cssClass, 'icon-btn', dpnk && 'icon-btn-text'));
  icon.innerHTML = cleanMarkup(dpnk);
  return [icon];
}

function createButtonGroup(part: RibbonPart): HTMLElement[] {
  const { dpnk, mutliSelectAllowed, selection, valueOptions = [], attr } = part;
  // The ribbon finds groups by button-group or button-group-multi, which decides whether one or
  // several buttons can be active. Without a title and with selection 'none', the result is 'grp
  // inner button-group no-title button-group-none'.
  const cssClass = classes(
    'grp inner',
    mutliSelectAllowed ? 'button-group-multi' : 'button-group',
    !dpnk && 'no-title',
    selection === 'none' && 'button-group-none',
  );
  const group = attachAttribute(createLayer('div', part, cssClass), attr);
  if (dpnk) group.append(createTitle(dpnk));
  for (const button of valueOptions) {
    const name = { 'data-name': button.name || 'btngrp-1' };
    // The button's label is not drawn here; it shows up only as the tooltip, and only if the
    // button has none of its own.
    group.append(createButton(button, classes('icon-btn btn-icon', button.cssClass), name));
  }
  return [group];
}

function createInput(part: RibbonPart): HTMLElement[] {
  const { label, placeholder, attr, id = '' } = part;
  const input = attachAttribute(createLayer('input', part), attr);
  if (placeholder) input.setAttribute('placeholder', placeholder);
  if (!label) return [input];
  // The label is tied to the input by id, so the tie needs an id in the metadata.
  const text = attachAttribute(createLayer('label', label), [{ for: id }]);
  text.textContent = label.text ?? '';
  return [text, input];
}

const creators: Record<string, (part: RibbonPart) => HTMLElement[]> = {
  combo: createDropDown,
  icon: createIcon,
  btngrp: createButtonGroup,
};

/**
 * Any kind without a creator, such as 'text', becomes an input with that type.
 */
const createPart = (part: RibbonPart): HTMLElement[] =>
  (creators[part.elemType ?? ''] ?? createInput)(part);

/** Inner groups come before the group's own parts. */
export function createGroup(group: RibbonGroup, cssClass = group.cssClass): HTMLElement {
  const { dpnk, groups = [], elements = [], attr } = group;
  const element = attachAttribute(createLayer('div', group, cssClass), attr);
  // Whether an inner group gets the class no-title depends on the title of this outer group, not
  // on its own.
  const inner = groups.map((one) =>
    createGroup(one, classes(one.cssClass, 'inner', dpnk && 'no-title')),
  );
  element.append(createTitle(dpnk), ...inner, ...elements.flatMap(createPart));
  return element;
}

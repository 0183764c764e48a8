/*
 * Creates the parts of a composite field as detached elements, which the caller puts together. The
 * parts refer to each other through page ids derived from the composite's item id: the label
 * points to the inline form, and the form names the label's text as its own label. Label and body
 * also share one rule for their widths, so that they fit either side by side or one above the
 * other.
 */
import { publish } from '#core/registries/publish';
import { isButtonBar, isDateFilter } from '#forms/layout/compositeWidths';
import { PageIds } from '#kit/document/elements/pageIds';
import { addBox, createBox } from '../cells';
import type { ItemContainer } from '../itemContainer';

/**
 * Repeats one column count for all four screen sizes: 2 gives "col-lg-2 col-md-2 col-sm-2
 * col-xs-2".
 */
const columns = (count: number) =>
  ['lg', 'md', 'sm', 'xs'].map((size) => `col-${size}-${count}`).join(' ');

/** Builds the elements of a composite field. */
export class CompositeElements {
  readonly isContainer = true;
  private readonly composite: ItemContainer;
  private readonly pageIds: PageIds;

  constructor({ scope }: { scope: ItemContainer }) {
    this.composite = scope;
    this.pageIds = new PageIds(scope);
  }

  /** Returns the outer group, whose only child is the row. */
  containerDOM(): HTMLElement {
    const group = createBox('form-group');
    addBox(group, 'vq-form-composite__row').dataset.itemId = 'form-composite';
    return group;
  }

  labelDOM(): HTMLElement {
    const column = createBox(columns(this.hasLabelBeside ? 2 : 12));
    if (!this.composite.showsLabel) return column;
    const label = column.appendChild(document.createElement('label'));
    // This is the id that compositeBodyDOM gives to the inline form, so both must be derived from
    // the same item id.
    label.htmlFor = this.pageIds.of(this.composite.itemId);
    const text = addBox(label, 'vq-form__label', 'span');
    text.id = this.labelId;
    // Set as markup because getLabel may add the item's marker to the text.
    text.innerHTML = this.composite.getLabel();
    return column;
  }

  /** Returns the body, whose first child is the inline form. */
  compositeBodyDOM(): HTMLElement {
    const { itemId, showsLabel } = this.composite;
    // The 10 columns here and the 2 of the label fill a row of 12. A label on top, or none, leaves
    // all 12 to the body.
    const body = createBox(columns(this.hasLabelBeside ? 10 : 12));
    const form = addBox(body, 'form-inline vq-from__composite', 'form');
    form.classList.toggle('vq-form__composite--wraps', isDateFilter(this.composite));
    form.classList.toggle('vq-form__composite--buttons', isButtonBar(this.composite));
    Object.assign(form, { id: this.pageIds.of(itemId), autocomplete: 'off', noValidate: true });
    // The prefix keeps a search by the plain item id from matching this form. The plain id is
    // available in data-id.
    Object.assign(form.dataset, { itemId: `inline-${itemId}`, id: itemId });
    form.role = 'group';
    // Left out when there is no label, as the reference would then point to an element that does
    // not exist.
    if (showsLabel) form.setAttribute('aria-labelledby', this.labelId);
    return body;
  }

  errorMsgDOM(): HTMLElement {
    const container = createBox('input-group-addon vq-input-group-addon', 'span');
    const marker = addBox(container, 'hidden', 'span');
    // A span has no type property, so the attribute is set directly.
    container.setAttribute('type', 'error_Msg_Container');
    marker.setAttribute('type', 'error_Msg');
    addBox(marker, 'flaticon-alert', 'i');
    return container;
  }

  private get labelId(): string {
    return this.pageIds.of(`lbl_${this.composite.itemId}`);
  }

  /**
   * Any alignment other than TOP, including none at all, puts the label beside the body.
   */
  private get hasLabelBeside(): boolean {
    return this.composite.showsLabel && this.composite.labelAlignType !== 'TOP';
  }
}

publish('vq.lib.formCompositeDOM', CompositeElements);

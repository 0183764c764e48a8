/*
 * Draws a composite field as one row with an optional label column and a body that holds an inline
 * form. The draw method gets the elements from CompositeElements, puts them into the cell and lets
 * renderChildItems give each child a cell of its own width. The children are then built through
 * the inherited formElementsCall, which has to find those cells by item id.
 */
import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { VFCR } from '#forms/formComponentRegistry';
import { compositeWidths, isDateFilter } from '#forms/layout/compositeWidths';
import { addBox } from '../cells';
import { ItemContainer } from '../itemContainer';
import { CompositeElements } from './compositeElements';
import './composite.css';

/** Shows several fields side by side, under one label. */
export class FormComposite extends ItemContainer {
  private label?: Element | null;

  protected draw(cell: HTMLElement): void {
    const elements = new CompositeElements({ scope: this });
    const group = elements.containerDOM();
    const row = group.firstElementChild as HTMLElement;
    if (this.showsLabel) row.append(elements.labelDOM());
    // Stays null when no label is shown, and setFieldLabel then does nothing.
    this.label = row.querySelector('.vq-form__label');
    const body = row.appendChild(elements.compositeBodyDOM());
    // The group joins the cell before the children are built, so a child that looks up through its
    // ancestors already reaches the cell of the composite.
    cell.append(group);
    this.renderChildItems(body);
    body.append(elements.errorMsgDOM());
  }

  override renderChildItems(body?: HTMLElement): void {
    const form = body?.querySelector('form');
    if (!body || !form) return;
    this.parentObj = body;
    this.childItems = this.createItems();
    // Widths are matched by position in the full list, so an item that is skipped below does not
    // shift the widths of those after it.
    const widths = compositeWidths(this, this.childItems);
    for (const [position, item] of this.childItems.entries()) {
      if (!item.xtype) {
        LOGGER.error('Unknown form type registered: ', item.itemId, item.itemType);
        continue;
      }
      const cell = addBox(form, `vq-composite-${item.itemId} vq-form__composite-col`);
      // No layout is recorded for this body, so formElementsCall searches it for a div with this
      // item id. The attribute must therefore be set before that call. The item type lets the cell
      // count as hidden once its hidden attribute is set.
      Object.assign(cell.dataset, { itemId: item.itemId, itemType: 'designer-lazzyformpanel' });
      const height = item.xtype === 'wux-emptycell' ? 'height:1px' : '';
      // A width of 50 gives "width:50%;". An empty cell also gets a height of 1px, because no
      // component is built in it and it only takes up width.
      cell.setAttribute('style', `width:${widths[position]}%;${height}`);
      if (isDateFilter(this)) item.anchor = '100%';
      // These flags must be on the item before formElementsCall, since buildItem copies the item's
      // members into the component. With hideLabel set, a child container shows no label of its
      // own.
      Object.assign(item, { hideLabel: true, onlyInput: true, formComposite: true });
      this.formElementsCall(item, body, this.multiFormIndex, this.multiformId);
    }
  }

  override show(): void {
    super.show();
    this.parentContainer.classList.remove('hidden');
    this.parentContainer.classList.add('show');
  }

  override hide(): void {
    super.hide();
    this.parentContainer.classList.remove('show');
    this.parentContainer.classList.add('hidden');
  }

  setFieldLabel(label: string): void {
    const text = String(label ?? '');
    // Blank or missing text leaves the current label in place. Other text passes through getLabel,
    // so the item's marker is kept.
    if (this.label && text.trim()) this.label.innerHTML = this.getLabel(text);
  }
}

publish('vq.lib.FormComposite', FormComposite);
VFCR.registerFormCmp({ COMP_TYPE: 'wux-compositefield' }, FormComposite);

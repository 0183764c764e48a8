/*
 * Draws a titled section whose body holds the child items and, if the item allows it, a button
 * that collapses it. The hidden property of the body is the only record of whether the field set
 * is collapsed; the public methods read it and showCollapsed alone writes it. Clicks, calls from
 * outside and invalid fields all go through toggle, which ends typing, changes the display and
 * then raises the event. The initial state is set without an event.
 */
import { publish } from '#core/registries/publish';
import { VFCR } from '#forms/formComponentRegistry';
import { VFEC } from '#forms/formEvents';
import { raiseFieldEvent } from '#forms/rows/fieldAddress';
import { PageIds } from '#kit/document/elements/pageIds';
import { endTyping } from '#kit/document/forms/endTyping';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { listen } from '#kit/document/listen';
import { fieldInvalid } from '../../fields/base/fieldMarks';
import { addBox } from '../cells';
import { ItemContainer } from '../itemContainer';
import './fieldSet.css';

const collapsedIcon = 'vq-form_fieldset_collapse_icon flaticon-expand_down';
const expandedIcon = 'vq-form_fieldset_expand_icon flaticon-expand_up';

/** Shows items under a heading with which the user may be able to hide them. */
export class Fieldset extends ItemContainer {
  /** The id of the body, by which the button refers to it. */
  declare toggleClass: string;
  declare private title: HTMLElement;
  declare private body: HTMLElement;
  private toggler?: { button: HTMLElement; icon: HTMLElement };

  protected draw(cell: HTMLElement): void {
    const pageIds = new PageIds(this);
    const box = addBox(cell, 'vq-fieldset', 'section');
    const heading = addBox(box, 'vq-fieldset__heading', 'h3');
    this.title = addBox(heading, 'vq-fieldset__title', 'span');
    this.title.id = pageIds.of(`lbl_${this.itemId}`);
    if (this.showsLabel) this.title.innerHTML = this.getLabel();
    this.toggleClass = pageIds.of(`${this.formId}-${this.itemId}`);
    this.body = addBox(box, 'vq-fieldset__body');
    this.body.id = this.toggleClass;
    box.role = 'group';
    box.setAttribute('aria-labelledby', this.title.id);
    // Comes after the title, the body and its id, all of which addToggler uses, and before the
    // children, which are thus built inside a body that may already be collapsed.
    if (this.collapsibelInd === 'Y') this.addToggler(heading);
    this.drawChildren(this.body);
  }

  expandFieldSet(): void {
    if (this.body.hidden) this.toggle();
  }

  /** Without the button, the user could not open the field set again, so it stays open. */
  collapseFieldSet(): void {
    if (this.toggler && !this.body.hidden) this.toggle();
  }

  setTitle(title: string): void {
    // An empty string is not nullish, so getLabel does not fall back to the item's own label. A
    // missing title thus clears the text instead of restoring it.
    this.title.innerHTML = this.getLabel(String(title ?? ''));
  }

  setFieldLabel(label: string): void {
    this.setTitle(label);
  }

  private addToggler(heading: HTMLElement): void {
    const button = addBox(heading, 'vq-fieldset__toggler', 'button');
    // Without this, a button inside a form would submit that form when clicked.
    button.setAttribute('type', 'button');
    button.setAttribute('aria-controls', this.toggleClass);
    button.dataset.itemId = 'fieldset_icon_toggler';
    button.dataset.fieldsetId = this.toggleClass;
    // Moves the title out of the heading into the button, so tapping the text toggles too. The
    // reference in this.title remains valid for setTitle.
    button.append(this.title);
    const icon = addBox(button, '', 'span');
    icon.dataset.itemId = 'vq-form_fieldset_icon';
    this.toggler = { button, icon };
    // Needs this.toggler, which is why that is assigned first. Calling toggle instead would raise
    // an event before the user has done anything.
    this.showCollapsed(this.collapsibleFirstInd === 'Y');
    listen(this, button, 'click', () => this.toggle());
    // A field in the body that turns out invalid opens the field set, so that the user can see it.
    // If it is open already, nothing happens.
    listen(this, this.body, fieldInvalid, () => this.expandFieldSet());
  }

  private toggle(): void {
    const { formManager, itemId, multiFormIndex: index, multiformId: multiFormId } = this;
    const collapses = !this.body.hidden;
    // A field that is left only once it is out of sight may fail, and open the field set again.
    if (collapses) endTyping(this.body);
    // Uses the direction that was decided before typing ended. A field that fails at that moment
    // finds the body still open, so expandFieldSet does nothing and the collapse goes ahead.
    this.showCollapsed(collapses);
    dropSecondTap();
    const event = collapses ? VFEC.COLLAPSED : VFEC.EXPANDED;
    // Raised after the display has changed, so handlers find the body in its new state. The index
    // and multi-form id tell the same field set in different repeated rows apart.
    raiseFieldEvent(formManager, event, { itemId, index, multiFormId });
  }

  /**
   * Keeps body, button and icon in step. When collapsed, the body is hidden, ariaExpanded is
   * "false" and the icon is the one for expanding.
   */
  private showCollapsed(isCollapsed: boolean): void {
    if (!this.toggler) return;
    this.body.hidden = isCollapsed;
    this.toggler.button.ariaExpanded = String(!isCollapsed);
    this.toggler.icon.className = isCollapsed ? collapsedIcon : expandedIcon;
  }
}

publish('vq.lib.Fieldset', Fieldset);
VFCR.registerFormCmp({ COMP_TYPE: 'wux-fieldset' }, Fieldset);

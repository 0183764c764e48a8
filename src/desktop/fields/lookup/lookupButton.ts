/*
 * Renders a search button that opens a lookup window and passes the chosen record on to the form.
 * A click first raises an event, whose answer can add request parameters, and then opens the
 * window with this field as its scope. The window calls back with a record, which is announced by
 * a second event if it belongs to this lookup. The field does not store the record itself.
 */
import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { isEmpty, isObject } from '#core/values/kinds';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import type { Chosen, LookupCaller, LookupDescription } from '../../lookups/lookup';
import { showLookupWin } from '../../lookups/lookupWindow';
import { registerType } from '../../toolkit/base/component';
import { createPicture } from '../../toolkit/base/picture';
import '../../toolkit/buttons/button.css';
import { Field } from '../../toolkit/fields/field';
import { formField } from '../base/formField';
import './lookupButton.css';

/** Opens a list, from whose record the form's own code fills other fields. The user enters nothing here. */
export class LookupButton extends formField(Field) implements LookupCaller {
  widgetId?: string;
  declare input: HTMLButtonElement;
  /** Describes the window that was opened last. */
  lookupMetadata?: LookupDescription;
  isWindowVisible?: boolean;

  /** Nothing could be entered, so nothing is demanded. */
  override settingsOf(item: ItemConfig) {
    return { ...super.settingsOf(item), marker: 'none' as const, allowBlank: true };
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    // The element and the button have to exist before the base class renders, and initEvents later
    // attaches the click to that button.
    this.element = document.createElement('div');
    this.element.classList.add('c-form-lookup');
    this.input = document.createElement('button');
    this.input.type = 'button';
    this.input.className = 'vq-button';
    this.input.ariaHasPopup = 'dialog';
    this.input.append(createPicture('flaticon-search'));
    this.element.append(this.input);
    super.onRender(parent, before);
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.input, 'click', () => this.onTriggerClick());
  }

  override getValue(): unknown {
    const value = super.getValue();
    // Callers get a single blank for an empty value, never null or an empty text.
    return isEmpty(value) ? ' ' : value;
  }

  onTriggerClick(): void {
    const { widgetId } = this;
    // Without a widget, or while the field takes no input, the click ends here and the form hears
    // no event.
    if (!widgetId || !this.takesInput()) return;
    const given = this.raiseFormEvent(VFEC.BEFORE_LOAD);
    this.lookupMetadata = {
      widgetId,
      lookupId: widgetId,
      scope: this,
      resourceBundleKey: VRB.getFWBundleKey(),
      // An object returned by the form's handler is spread last, so its entries win over request
      // fields of the same name. Any other answer adds nothing.
      reqparamshandler: (fields: RequestParams) => ({ ...fields, ...(isObject(given) && given) }),
      rowdbclickhandler: this.callBackHandler,
    };
    showLookupWin(this.lookupMetadata);
  }

  callBackHandler(_list: unknown, record: Chosen, _rowIndex?: number): void {
    // A record that names another lookup is ignored.
    if (record.__LOOKUP_NAME !== this.widgetId) return;
    // A choice by a button below the list would name that.
    this.raiseFormEvent(VFEC.AFTER_SELECT, record, undefined);
  }

  protected override getSpokenName(): string {
    // The button shows just a picture, so it needs a spoken name even if the field has no label.
    return super.getSpokenName() || frameworkText('LBL_SEARCH', 'Search');
  }

  protected override showReadOnly(): void {
    super.showReadOnly();
    // The state is set both ways, so the button comes back when the field is no longer read-only.
    this.input.hidden = Boolean(this.readOnly);
  }
}

registerType('wux-lookup', LookupButton);
publish('varnel.formElement.LookUp', LookupButton);

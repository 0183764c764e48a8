import { publish } from '#core/registries/publish';
import { showLookupWin } from '../../lookups/lookupWindow';
import { setContent } from '../../toolkit/base/setContent';
import '../../toolkit/buttons/button.css';
import { TextField, type TextFieldSettings } from '../../toolkit/fields/textField';
import { olderField } from '../base/olderField';
import { buttonTextOf, type LookupSettings, pressLookup } from './lookupButton';
import './olderLookupField.css';

interface LookupFieldSettings extends TextFieldSettings, LookupSettings {
  /** Markup that stands in place of the button. */
  triggerConfig?: string;
  /** Marks the field while it has the focus. */
  wrapFocusClass?: string;
}

/** A text that ends in a button with a text of its own. It asks the server for nothing by itself. */
export class OlderLookupField extends olderField(TextField, 'lookup') implements LookupSettings {
  buttonTextKey?: string;
  handler?: LookupSettings['handler'];
  lookupMetadata?: LookupSettings['lookupMetadata'];
  triggerConfig?: string;
  wrapFocusClass?: string;

  constructor(settings?: LookupFieldSettings) {
    super(settings);
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    const { trigger, triggerConfig } = this;
    this.input.classList.add('x-form-textField-lookup');
    const text = buttonTextOf(this);
    trigger.className = triggerConfig ? 'vq-own-trigger' : 'vq-button';
    trigger.id = `${this.id}RATE_button`;
    trigger.tabIndex = 0;
    trigger.ariaLabel = (triggerConfig && text) || null;
    if (triggerConfig) setContent(trigger, triggerConfig);
    else trigger.textContent = text;
  }

  override onFocus(): void {
    if (this.wrapFocusClass) this.element.classList.add(this.wrapFocusClass);
    super.onFocus();
  }

  /** Shows whether the user can type, after code has set `readOnly`, `editable` or `hideTrigger`. */
  updateEditState(): void {
    if (this.rendered) this.showReadOnly();
  }

  /** A click on a text that can't be typed comes here, too, and does nothing. */
  override onTriggerClick({ target }: Event): void {
    if (!this.trigger.contains(target as Node)) return;
    const list = pressLookup(this);
    if (list) showLookupWin(list);
  }

  protected override triggerBlur(): void {
    if (this.wrapFocusClass) this.element.classList.remove(this.wrapFocusClass);
  }
}

publish('vq.formelement.LookupField', OlderLookupField);

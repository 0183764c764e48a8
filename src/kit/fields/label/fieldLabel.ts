import { htmlEncode } from '#core/values/texts';
import { element } from '../../document/element';
import { cleanMarkup } from '../../document/markup/cleanMarkup';
import { type FieldConfig, isYes } from '../base/fieldConfig';
import { fieldBinding } from '../binding';

/** Returns the mark behind the label of an item that has to be filled, always or under conditions. */
function markOf(config: FieldConfig): HTMLElement | undefined {
  const { eleType, conditionalInd, requiredInd, customConditionalOPCls } = config;
  if (eleType === 'S') return undefined;
  const { conditional = 'wux-conditional-mark', optional } = fieldBinding().labelMarks ?? {};
  if (isYes(conditionalInd)) return element('span', { class: conditional }, '**');
  if (isYes(requiredInd)) {
    return element('span', { class: customConditionalOPCls || 'wux-conditional-ind' }, '*');
  }
  return optional ? element('span', { class: optional }) : undefined;
}

const isHidden = ({ xtype, hideLabelInd, hideLabel }: FieldConfig) =>
  xtype !== 'wux-label' && (isYes(hideLabelInd) || isYes(hideLabel));

/** Draws the label of an item. */
export class FieldLabel {
  readonly element: HTMLLabelElement;
  private readonly text = element('span', { class: 'labelDisplayName' });

  constructor(
    private readonly config: FieldConfig,
    markup: string,
    controlId: string,
  ) {
    const className = (config.eleType !== 'S' && config.customClass) || 'wux-label';
    this.element = element('label', { for: controlId, class: className });
    // A screen reader still names the control by it.
    this.element.classList.toggle('sr-only', isHidden(config));
    this.showMarkup(markup);
  }

  replace(label: string): void {
    this.showMarkup(htmlEncode(label));
  }

  /** A label without a text has no mark, either. */
  showMarkup(markup: string): void {
    const mark = markOf(this.config);
    // Few labels have markup, and a form has hundreds that the browser need not parse.
    if (/[<&]/.test(markup)) this.text.innerHTML = cleanMarkup(markup);
    else this.text.textContent = markup;
    const hasText = /[^*\s]/.test(markup);
    this.element.replaceChildren(...(hasText ? [this.text, mark ?? ''] : []));
  }
}

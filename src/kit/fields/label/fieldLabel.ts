import { isEmpty } from '#core/values/kinds';
import { cleanMarkup } from '../../document/cleanMarkup';
import { element } from '../../document/element';
import { type FieldConfig, isYes } from '../base/fieldConfig';

/** Returns the mark behind the label of an item that has to be filled, always or under conditions. */
function markOf(config: FieldConfig): HTMLElement | undefined {
  const { eleType, conditionalInd, requiredInd, customConditionalOPCls } = config;
  if (eleType === 'S') return undefined;
  if (isYes(conditionalInd)) return element('span', { class: 'wux-conditional-mark' }, '**');
  return isYes(requiredInd)
    ? element('span', { class: customConditionalOPCls || 'wux-conditional-ind' }, '*')
    : undefined;
}

const isHidden = ({ xtype, hideLabelInd, hideLabel }: FieldConfig) =>
  xtype !== 'wux-label' && (isYes(hideLabelInd) || isYes(hideLabel));

/** Draws the label of an item. */
export class FieldLabel {
  readonly element: HTMLLabelElement;
  private readonly text = element('span', { class: 'labelDisplayName' });

  constructor(
    private readonly config: FieldConfig,
    label: string,
    controlId: string,
  ) {
    const className = (config.eleType !== 'S' && config.customClass) || 'wux-label';
    this.element = element('label', { for: controlId, class: className });
    // The server's texts may be markup, but an item's own label is not.
    if (isEmpty(config.plainLbl)) this.text.innerHTML = cleanMarkup(label);
    else this.text.textContent = label;
    this.show(label);
  }

  replace(label: string): void {
    this.text.textContent = label;
    this.show(label);
  }

  /** A label without a text has no mark, either. */
  private show(label: string): void {
    const { config } = this;
    const parts = label && !isHidden(config) ? [this.text, markOf(config)] : [];
    this.element.replaceChildren(...parts.filter((part) => part !== undefined));
  }
}

/*
 * Draws a label and a notice in place of a control. Outside designer mode the same elements are
 * built, but the wrapper also gets the class forceHide.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { htmlDecode } from '#core/values/texts';
import { element } from '../../document/element';
import { Field, type FieldTraits } from '../base/field';
import './emptyField.css';

/** Tells the designer of a form that an item's type is not drawn. */
export class EmptyField extends Field {
  protected override get traits(): Partial<FieldTraits> {
    return { canValidate: false, hasValue: false };
  }

  protected override build(): void {
    this.createEmptyField();
  }

  createEmptyField(): void {
    const { wrapper, config, itemId, formManager } = this;
    const text = 'Sorry, currently {0} is not supported in JQM.';
    // An empty label falls back to the item id, so the notice still names something. With the
    // label "Map", the default text reads "Sorry, currently Map is not supported in JQM."
    const name = htmlDecode(config.plainLbl) || itemId;
    const notice = format(frameworkText('MSG_UNSUPPORTED_FIELD', text), name);
    wrapper.classList.add('vq-unsupported');
    if (!formManager.designerMode) wrapper.classList.add('forceHide');
    wrapper.append(this.createLabel(), element('h4', {}, notice));
    // The item's own label now stands in the notice, so the label element can carry the general
    // message.
    this.labelPart?.replace(frameworkText('LBL_UNSUPPORTED_COMPONENT', 'Unsupported Component'));
  }
}

/*
 * Draws a line that explains a label marker, as a prefix, the marker in brackets and a closing
 * text, and registers it under two type names. The shared base class does the drawing, while each
 * subclass only derives the marker and the text key that `writeContent` reads.
 */
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { PageIds } from '#kit/document/elements/pageIds';
import { formItem } from '../../forms/items/formItem';
import { Component, registerType } from '../../toolkit/base/component';
import { writeLabel } from '../../toolkit/fields/fieldLabel';
import type { FieldSettings } from '../../toolkit/fields/fieldTypes';
import './markerNote.css';

/** Explains a marker of the labels, which it shows as they do. */
class MarkerNote extends formItem(Component) {
  declare marker: FieldSettings['marker'];
  declare suffixKey: string;

  override initComponent(): void {
    super.initComponent();
    // An item without a name passes an empty text here, since `of` is given the name in every
    // case.
    this.id = new PageIds(this).of(this.name ?? '');
    this.addClass('wux-formfw-mandlabel');
  }

  protected override writeContent(): void {
    const { element, marker, suffixKey } = this;
    const prefix = frameworkText('LBL_MANDATORY_NOTE_PREFIX');
    // The bracket opens in the label's text and closes in the append below, so the marker stands
    // between the two. The label has to be written first.
    writeLabel(element, { fieldLabel: `${prefix}: (`, marker });
    element.append(`) ${frameworkText(suffixKey)}`);
  }
}

export class MandatoryNote extends MarkerNote {
  protected override derive(): object {
    return { marker: 'required', suffixKey: 'LBL_MANDATORY_NOTE_SUFFIX' };
  }
}

export class ConditionalNote extends MarkerNote {
  protected override derive(): object {
    return { marker: 'conditional', suffixKey: 'LBL_COND_MANDATORY_NOTE_SUFFIX' };
  }
}

registerType('wux-mandatoryText', MandatoryNote);
publish('varnel.formElement.wuxMandatoryText', MandatoryNote);
registerType('wux-conditionalMandatoryText', ConditionalNote);
publish('varnel.formElement.wuxConditionalMandatoryText', ConditionalNote);

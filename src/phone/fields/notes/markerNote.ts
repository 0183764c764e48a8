/*
 * Gives an explanatory note its marker and its wording. One class serves both templates.
 */
import { bundleText } from '#core/texts/bundleText';
import './markerNote.css';
import './wux-conditionalMandatoryText.vqtpl';
import './wux-mandatoryText.vqtpl';
import { VRB } from '#core/texts/resourceBundle';
import { registerField } from '../base/registerField';
import { DisplayItem } from '../display/displayItem';

/** Explains the marker of the mandatory fields, or that of the conditionally mandatory ones. */
export class MarkerNote extends DisplayItem {
  override massageFieldSpecificMD(): void {
    // The search for a text gets the item's own bundle key as well as the framework's.
    const textOf = (key: string) => bundleText(this.bundleKey, key, VRB.getFWBundleKey());
    // All four values are set whichever note is drawn, so no case for the kind of note is needed
    // here.
    Object.assign(this, {
      MandatorySpan: this.getMandatorySpan(),
      MandatoryText: textOf('LBL_MANDATORY_NOTE_SUFFIX'),
      ConditionalMandatorySpan: this.getConditionalMandatorySpan(),
      CondMandatoryText: textOf('LBL_COND_MANDATORY_NOTE_SUFFIX'),
    });
  }
}

registerField('vq.lib.MarkerNote', MarkerNote, [
  'wux-mandatoryText',
  'wux-conditionalMandatoryText',
]);

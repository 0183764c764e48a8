/*
 * Writes a mark and its explanation side by side. The item's xtype selects the entry in the table
 * of notes, and an xtype without an entry leaves the wrapper untouched.
 */
import { bundleMarkup } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';
import { element } from '../../document/element';
import { cleanMarkup } from '../../document/markup/cleanMarkup';
import { Field, type FieldTraits } from '../base/field';
import './markerNote.css';

/**
 * These marks and classes repeat the defaults that markOf uses for labels. Change both together,
 * or the note will explain a mark that looks different from the one beside the fields.
 */
const notes: Record<string, { mark: string; className: string; key: string } | undefined> = {
  'wux-mandatoryText': {
    mark: '*',
    className: 'wux-conditional-ind',
    key: 'LBL_MANDATORY_NOTE_SUFFIX',
  },
  'wux-conditionalMandatoryText': {
    mark: '**',
    className: 'wux-conditional-mark',
    key: 'LBL_COND_MANDATORY_NOTE_SUFFIX',
  },
};

/** Explains the mark of the mandatory fields, or that of the conditionally mandatory ones. */
export class MarkerNote extends Field {
  protected override get traits(): Partial<FieldTraits> {
    return { canValidate: false, hasValue: false };
  }

  protected override build(): void {
    const note = notes[this.xtype];
    if (!note) return;
    const text = element('span');
    // The text is set as markup, so it passes through cleanMarkup before it reaches innerHTML.
    text.innerHTML = cleanMarkup(bundleMarkup(this.bundleKey, note.key, VRB.getFWBundleKey()));
    this.wrapper.classList.add('vq-marker-note');
    this.wrapper.append(element('span', { class: note.className }, note.mark), ' ', text);
  }
}

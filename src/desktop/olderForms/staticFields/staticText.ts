import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import { TextArea } from '../../toolkit/fields/textArea';
import { TextField } from '../../toolkit/fields/textField';
import type { OlderSettings } from '../base/memberTexts';
import { olderField } from '../base/olderField';
import { shownOnly } from './shownOnly';

/** The key for an empty label. */
const emptyLabel = 'EMPTY';

interface StaticText extends TextField, Pick<OlderSettings, 'conditional'> {
  plainLabel: string;
  disableLabel?: boolean;
}

/** Runs the first step of a field, which reads its label. One that is empty or not wanted goes then. */
function beginLabelled(field: StaticText, begin: () => void): void {
  const isUnnamed = field.fieldLabel === emptyLabel && !field.conditional;
  begin();
  if (isUnnamed) field.plainLabel = '';
  else if (!field.disableLabel) return;
  field.marker = 'none';
  field.setFieldLabel('');
}

/** Shows a text of several lines. */
export class StaticTextArea extends shownOnly(olderField(TextArea, 'staticText')) {
  disableLabel?: boolean;

  override initComponent(): void {
    beginLabelled(this, () => super.initComponent());
  }
}

/** Shows one line of text. */
export class StaticField extends shownOnly(olderField(TextField, 'staticText')) {
  disableLabel?: boolean;

  override initComponent(): void {
    beginLabelled(this, () => super.initComponent());
    this.addClass('x-form-textField');
  }
}

registerType('quorvel-statictextarea', StaticTextArea);
publish('vq.formelement.StaticTextArea', StaticTextArea);
publish('vq.formelement.StaticField', StaticField);

import type { FormField, Layable } from '../../contract/field';
import type { LiveForm, Row } from '../liveForm';

type Laid = Pick<LiveForm, 'wrapper' | 'wrapperPanel'>;

/** Only a binding that sizes its components by script offers `doLayout`. */
export function layOut({ wrapperPanel }: Laid, component?: Layable): void {
  const changed = component ?? wrapperPanel;
  (changed.ownerCt ?? changed).doLayout?.();
}

/** A binding whose styles lay out names no container, and need not go through the whole form for one field. */
export function layOutAround(form: Laid, { ownerCt }: FormField): void {
  if (ownerCt) layOut(form, ownerCt);
}

export function setShown(
  form: LiveForm,
  itemId: string,
  field: FormField,
  isShown: boolean,
  row: Row = [],
): void {
  // An export holds what the user sees, so it has to follow.
  form.screenView.updateVisibility(field.formId, itemId, isShown, ...row);
  if (!isShown) {
    (field.hideItem ?? field.hide)?.call(field);
  } else if (field.showItem) {
    field.showItem();
  } else {
    field.show?.();
    field.doResize?.();
  }
  (form.wrapperPanel.ownerCt ?? form.wrapper).doLayout?.();
}

export function setEnabled(form: Laid, field: FormField, isEnabled: boolean): void {
  if (isEnabled) field.enable?.();
  else field.disable?.();
  layOutAround(form, field);
}

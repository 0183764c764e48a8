import { showErrorWin } from '#core/dialogs/errorWindow';
import { LOGGER } from '#core/log/logger';
import type { FormDefinition } from '../contract/definition';
import type { FormManager } from '../manager/formManager';
import { type Opener, VFR } from './definitionRegistry';
import { missingSubForms } from './subForms';

type FilledForm = Opener &
  Pick<
    FormManager,
    'formPanelRendered' | 'findField' | 'getNumberOfSubForms' | 'updateComboRawStore'
  >;

/** The definitions of a form and of its sub-forms, by form id. */
export type Definitions = ReadonlyMap<string, FormDefinition>;

/**
 * Loads a form's definition and those of all its sub-forms, each of them once. `done` is called
 * only if all have been loaded, because a form with a missing part could be sent without that
 * part's mandatory fields. Otherwise `fail` is called.
 */
export function loadWholeForm(
  formId: string,
  manager: FilledForm,
  done: (definition: FormDefinition, definitions: Definitions) => void,
  fail?: () => void,
): void {
  const asked = new Set<string>();
  const definitions = new Map<string, FormDefinition>();
  let hasFailed = false;

  function ask(ids: string[]): void {
    const newIds = new Set(ids.filter((id) => !asked.has(id)));
    // All ids count as requested before the first request, since the registry may answer at once.
    for (const id of newIds) asked.add(id);
    for (const id of newIds) {
      VFR.getFormMetadata(id, (definition) => receive(id, definition), undefined, manager, giveUp);
    }
  }

  function giveUp(): void {
    if (hasFailed || manager.hasEnded) return;
    hasFailed = true;
    fail?.();
  }

  function receive(id: string, definition?: FormDefinition): void {
    if (hasFailed || manager.hasEnded) return;
    if (!definition) {
      LOGGER.error('The server sent no definition of the form', id);
      showErrorWin();
      giveUp();
      return;
    }
    if (manager.formPanelRendered) refillDrawnFields(manager, definition);
    ask(missingSubForms(definition));
    definitions.set(id, definition);
    const form = definitions.get(formId);
    if (form && definitions.size === asked.size) done(form, definitions);
  }

  ask([formId]);
}

/** Fields that are drawn later read the options from their configuration. */
function refillDrawnFields(manager: FilledForm, definition: FormDefinition): void {
  const { formId, addDataDrivenItems, additionalData, initialMultiplicity } = definition;
  const isRepeated = Number.parseInt(String(initialMultiplicity), 10) > 0;
  if (isRepeated && !manager.findField(formId)) return;
  for (const itemId of addDataDrivenItems || []) {
    const rows = additionalData?.[itemId];
    if (!rows?.length) continue;
    const keys = rows.map((row) => row.rawKey);
    const values = rows.map((row) => row.rawValue);
    if (isRepeated) {
      const count = manager.getNumberOfSubForms(formId) ?? 0;
      for (let index = 0; index < count; index++) {
        manager.updateComboRawStore(itemId, keys, values, index, formId);
      }
    } else manager.updateComboRawStore(itemId, keys, values);
  }
}

/*
 * Checks a definition's values before the button handler sends them. `faultsOf` turns the form's
 * model data into markup that lists the faults, and the validate methods show it and return false
 * if there is any. The confirmation methods are separate from this: they share one field that
 * holds the open question.
 */
import { showDialog } from '#core/dialogs/dialog';
import type { Dialog } from '#core/needs';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { confirmation, showError, textOf } from '../dialogs';

type CheckedForm = Pick<FormManager, 'getModelData'>;

/**
 * A name of exactly 40 characters still passes.
 */
const maxNameLength = 40;

/**
 * Null, undefined and mere spaces are blank, but the number 0 is not.
 */
const isBlank = (value: unknown) => String(value ?? '').trim() === '';

/** Returns the markup that lists what a definition lacks, or undefined for a complete one. */
export function faultsOf(values: ModelData): string | undefined {
  const { REPORT_NAME: name, REPORT_FORMAT, REPORT_SELECTED_COLS } = values;
  // Blank names are left out here, so that 41 spaces get the heading for missing entries.
  const isTooLong = !isBlank(name) && String(name).length > maxNameLength;
  const faults = {
    LBL_REPORT_NAME: isBlank(name) || isTooLong,
    LBL_REPORT_FORMAT: isBlank(REPORT_FORMAT),
    LBL_SELECTED_COLUMNS: isEmpty(REPORT_SELECTED_COLS),
  };
  // The labels appear in the order of the keys in `faults`.
  const labels = Object.entries(faults).flatMap(([key, isFaulty]) => (isFaulty ? key : []));
  if (labels.length === 0) return undefined;
  // One heading covers all the labels, so a long name decides it even if the format is missing
  // too.
  const heading = isTooLong ? 'MSG_REPORT_NAME_LENGTH_INVALID' : 'MSG_MANDATORY_ATTRIBUTES';
  return [heading, ...labels].map((key) => `${textOf(key)}<BR/>`).join('');
}

/** Decides whether a definition can be sent, and tells the user why not. */
export class Validator {
  /**
   * Holds the latest question only; closing before one was asked does nothing.
   */
  private question?: Dialog;

  validateSave(form: CheckedForm): boolean {
    const faults = faultsOf(form.getModelData());
    if (faults) showError(faults, frameworkText('LBL_VALIDATION_ERROR'));
    return !faults;
  }

  validateRun(form: CheckedForm): boolean {
    return this.validateSave(form);
  }

  validateSaveRun(form: CheckedForm): boolean {
    return this.validateSave(form);
  }

  validateSchedule(form: CheckedForm): boolean {
    return this.validateSave(form);
  }

  /** The handler closes the dialog itself, with `closeconfirmationDialog`. */
  confirmationDialog(message: string, okHandler: () => void): void {
    this.question = showDialog({ ...confirmation(message), okHandler });
  }

  closeconfirmationDialog(): void {
    this.question?.close();
  }
}

publish('vq.informationRpt.validator', Validator);

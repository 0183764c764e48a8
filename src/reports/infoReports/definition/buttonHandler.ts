import { publish } from '#core/registries/publish';
import type { FormManager } from '#forms/manager/formManager';
import { ReportActions } from '../actions/reportActions';
import type { AvailableReport } from '../records';
import type { DefinitionListener } from './definitionListener';
import { Validator } from './validator';

export interface DefinitionForm extends FormManager {
  infoRptBtnHandler?: ButtonHandler;
}

const listenerOf = (form: FormManager) =>
  form.listenerScope as Partial<Pick<DefinitionListener, 'reset' | 'addEnteredFilter'>> | undefined;

/** Returns false if the user has begun a filter or an entry that the report can't take. It would be lost with the form. */
const takeEntries = (form: FormManager): boolean =>
  (listenerOf(form)?.addEnteredFilter?.() ?? true) && form.maySaveDraft();

/** Runs the actions of the buttons below the definition form. */
export class ButtonHandler {
  private readonly actions = new ReportActions();
  private readonly validator = new Validator();

  saveReportDefinition(form: FormManager): void {
    if (!this.validator.validateSave(form) || !takeEntries(form)) return;
    this.actions.saveReportDefinition(form, false);
  }

  runReportDefinition(form: FormManager): void {
    if (!this.validator.validateRun(form) || !takeEntries(form)) return;
    this.actions.runReportDefinition(form);
  }

  saveRunreportDefinition(form: FormManager): void {
    if (!this.validator.validateSaveRun(form) || !takeEntries(form)) return;
    this.actions.saveRunreportDefinition(form);
  }

  saveReportDefinitionBeforeSchedule(form: FormManager): void {
    if (!this.validator.validateSchedule(form) || !takeEntries(form)) return;
    this.actions.saveReportDefinition(form, true);
  }

  deleteReportDefinition(form: FormManager): void {
    this.actions.deleteReport(form.getModelData() as AvailableReport, form);
  }

  /** The form's listener also resets the filter rows and the editor. */
  resetReportDefinitionForm(form: FormManager): void {
    listenerOf(form)?.reset?.();
  }
}

publish('vq.informationRpt.btnHandler', ButtonHandler);

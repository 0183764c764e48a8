import { publish } from '#core/registries/publish';
import type { FormManager } from '#forms/manager/formManager';
import { ReportActions } from '../actions/reportActions';
import type { AvailableReport } from '../records';
import { Validator } from './validator';

export interface DefinitionForm extends FormManager {
  infoRptBtnHandler?: ButtonHandler;
}

/** Runs the actions of the buttons below the definition form. */
export class ButtonHandler {
  private readonly actions = new ReportActions();
  private readonly validator = new Validator();

  saveReportDefinition(form: FormManager): void {
    if (this.validator.validateSave(form)) this.actions.saveReportDefinition(form, false);
  }

  runReportDefinition(form: FormManager): void {
    if (this.validator.validateRun(form)) this.actions.runReportDefinition(form);
  }

  saveRunreportDefinition(form: FormManager): void {
    if (this.validator.validateSaveRun(form)) this.actions.saveRunreportDefinition(form);
  }

  saveReportDefinitionBeforeSchedule(form: FormManager): void {
    if (this.validator.validateSchedule(form)) this.actions.saveReportDefinition(form, true);
  }

  deleteReportDefinition(form: FormManager): void {
    this.actions.deleteReport(form.getModelData() as AvailableReport, form);
  }

  /** The form's listener also resets the filter rows and the editor. */
  resetReportDefinitionForm(form: FormManager): void {
    (form.listenerScope as { reset?(): void } | undefined)?.reset?.();
  }
}

publish('vq.informationRpt.btnHandler', ButtonHandler);

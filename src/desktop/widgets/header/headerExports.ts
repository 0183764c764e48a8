/*
 * Decides whether the view on show can be exported and in which shape, and then posts its fields
 * to the export servlet in a new window. The methods for single formats first go through
 * validateExportRequest, whereas exportTemplate makes no check of its own. Organisation charts and
 * drawn charts are sent as their markup through drawingFields, other views as a list through the
 * header's export_grid. A form makes its own PDF and is refused the other formats with a message.
 */
import { showDialog } from '#core/dialogs/dialog';
import type { RequestParams } from '#core/server/requestConfig';
import { frameworkText } from '#core/texts/frameworkText';
import { stringToBoolean } from '#core/values/flags';
import { format } from '#core/values/format';
import { exportAddress, withCsrfToken } from '#forms/exportServlet';
import type { FormManager } from '#forms/manager/formManager';
import { postInNewWindow } from '#kit/document/frames/postInNewWindow';
import { chartExportFields, productFields } from '#kit/export/exportFields';
import { systemPreferences } from '#metadata/preferences/preferences';
import { stateStore } from '../../toolkit/state/stateStore';
import type { DesktopView } from '../../views/view';
import { QMM } from '../multiView/multiViewModel';
import type { FilterableGrid } from './filterableGrid';
import { headerIdOf } from './headerId';
import type { HeaderExports, MultiViewHeader } from './headerTypes';
import { orgChartOf } from './orgChartOf';

interface FormView extends DesktopView {
  fm?: Pick<FormManager, 'exportForForms'>;
}

/** Has the form of a view make a document of itself, since the server doesn't know what the user has entered. */
export function exportForm(header: MultiViewHeader, type: 'PDF' | 'HTML'): void {
  const view = header.getPanelCmp() as FormView | undefined;
  // Without a view or its form manager nothing happens, and the caller isn't told.
  view?.fm?.exportForForms(type, header.getViewTitle());
}

/** Lets the server make documents of the view on show. */
export class ExportsPart implements HeaderExports {
  constructor(private readonly header: MultiViewHeader) {}

  /**
   * The simulation mode comes first and shows its window whatever the action is. Missing content
   * shows a window only for a named action other than VALIDATE, so a caller can ask quietly.
   */
  validateExportRequest(action?: string): boolean {
    const { header } = this;
    if (stringToBoolean(systemPreferences.isSimulationModeOperation())) {
      header.showSimulationAlertWin();
      return false;
    }
    const isAvailable = this.hasContent();
    if (!isAvailable && action && action !== 'VALIDATE') header.showNoDataErrWin(action);
    return isAvailable;
  }

  exportTemplate(format: string): void {
    // CSV holds records, so even a chart that is drawn is exported as a list.
    const isDrawn = format !== 'CSV' && this.isDrawing();
    const fields = isDrawn ? this.drawingFields(format) : this.header.export_grid(format);
    postInNewWindow(exportAddress(), withCsrfToken(fields));
  }

  excelExport(): void {
    if (this.validateExportRequest('TOOL_TIPS_EXCEL')) this.exportUnlessForm('XLS', 'Excel');
  }

  pdfExport(): void {
    const { header } = this;
    if (!this.validateExportRequest('TOOL_TIPS_PDF')) return;
    if (QMM.isFormView(header.vmd)) exportForm(header, 'PDF');
    else this.exportTemplate('PDF');
  }

  csvExport(): void {
    if (this.validateExportRequest('TOOL_TIPS_CSV')) this.exportUnlessForm('CSV', 'CSV');
  }

  rtfExport(): void {
    if (this.validateExportRequest('TOOLTIP_RTF')) this.exportUnlessForm('RTF', 'RTF');
  }

  getHtmlExportContentPathParamsForForms(
    handler: (fields: object[]) => void,
    scope?: unknown,
  ): void {
    const { header } = this;
    const isDrawn = this.isDrawing();
    // The title is separated here so that it doesn't reach the form.
    const { VIEW_DISPLAY_NM, ...request } = isDrawn
      ? this.drawingFields('HTML')
      : header.export_grid('HTML');
    // The product fields come from the metadata alone and replace those that export_grid took from
    // the store, for example P in place of ORDERS.
    const fields = {
      ...request,
      ...productFields(header.vmd?.VIEW_MD),
      INPUT_FUNCTION_CODE: 'VSBLTY',
      IS_STREAM_ENABLED: 'N',
      ONLY_CONTENT: 'Y',
    };
    // export_grid has put the columns in as encoded text; this overwrites them with the list. A
    // drawing has no columns.
    if (!isDrawn) header.appendColumnPropertiesParamsIfAnyForFormExport(fields);
    handler.call(scope, [fields]);
  }

  /** Opens a copy of the widget with the view on show. */
  pullout(): void {
    const { header } = this;
    const { pullOutWidget: WidgetCopy } = header.mvConf;
    if (!WidgetCopy) return;
    // The id exists only once the copy is constructed, so its state is stored after that.
    const { widgetId } = new WidgetCopy();
    stateStore.set(headerIdOf(widgetId), { _mvhOpt: { sel_vw: header.getSelectedViewId() } });
  }

  private exportUnlessForm(fileFormat: string, name: string): void {
    const { vmd } = this.header;
    if (!QMM.isFormView(vmd)) {
      this.exportTemplate(fileFormat);
      return;
    }
    const type = vmd?.VIEW_MD?.FLD_VIEW_TYPE;
    const text = 'Export to {0} is currently not supported for {1} viewtype';
    // For CSV and a form this gives "Export to CSV is currently not supported for FORM viewtype".
    const message = format(frameworkText('ERR_EXPORT_TYPE', text), name, type);
    const title = frameworkText('LBL_UNSUPPORTED_TYPE', 'Unsupported Type');
    showDialog({ dialogType: 'MESSAGE', title, message });
  }

  private hasContent(): boolean {
    const { vmd } = this.header;
    const view = this.header.getPanelCmp();
    // Maps and framed pages are refused without asking the view. In the other cases a view that
    // lacks the method counts as empty.
    if (QMM.isMapView(vmd) || QMM.isIFrameView(vmd)) return false;
    if (QMM.isOrgView(vmd)) return view?.isOrgAvailable?.() ?? false;
    if (QMM.isChartView(vmd)) return view?.isChartAvailable?.() ?? false;
    if (QMM.isFormView(vmd)) return view?.isFormAvailable?.() ?? false;
    return this.header.getGridCmp()?.isDataAvailable?.() ?? false;
  }

  /** A chart whose records show as a table is exported as a list. */
  private isDrawing(): boolean {
    const { vmd } = this.header;
    return QMM.isOrgView(vmd) || (QMM.isChartView(vmd) && this.chartContent !== 'gridview');
  }

  private get chartContent(): string {
    return this.header.getPanelCmp()?.getExportContent?.() ?? '';
  }

  private drawingFields(format: string): RequestParams {
    const { header, chartContent } = this;
    const { vmd, bundle } = header;
    const isOrg = QMM.isOrgView(vmd);
    const view = header.getPanelCmp() as FilterableGrid | undefined;
    const fields = chartExportFields(format, {
      widgetId: header.removeIdSuffix(),
      metadata: vmd?.VIEW_MD,
      standing: isOrg ? undefined : view?.getStore?.().baseParams,
      content: isOrg ? (orgChartOf(header)?.innerHTML ?? '') : chartContent,
    });
    const orgFields = {
      PAGE_CODE_TYPE: 'CHART_EXPORT',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      // The server makes only these two kinds of documents from a chart.
      EXPORT_FORMAT: format === 'HTML' ? 'CHARTHTML' : 'CHARTPDF',
    };
    // The fields for an organisation chart come later and so replace the general ones. For other
    // charts the spread of false adds nothing.
    return { ...fields, ...(isOrg && orgFields), WID_BUNDLE_KEY: bundle };
  }
}

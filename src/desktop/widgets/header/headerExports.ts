import { showDialog } from '#core/dialogs/dialog';
import { plainText } from '#core/dialogs/plainText';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { frameworkText } from '#core/texts/frameworkText';
import { encode, urlEncode } from '#core/values/encoding';
import { stringToBoolean } from '#core/values/flags';
import { exportAddress, withCsrfToken } from '#forms/exportServlet';
import type { FormManager } from '#forms/manager/formManager';
import { postInNewWindow } from '#kit/document/postInNewWindow';
import { systemPreferences } from '#metadata/preferences/preferences';
import '../../browserWindows/openNewWindow';
import { printDrawing } from '../../printing/printDrawing';
import { stateStore } from '../../toolkit/state/stateStore';
import type { DesktopView } from '../../views/view';
import { QMM } from '../multiView/multiViewModel';
import {
  columnsOf,
  drawingOf,
  embeddedFields,
  exportFields,
  printFields,
  sortFields,
} from './exportRequests';
import type { FilterableGrid } from './filterableGrid';
import { headerIdOf } from './headerId';
import type { HeaderExports, MultiViewHeader } from './headerTypes';

interface FormView extends DesktopView {
  fm?: Pick<FormManager, 'exportForForms'>;
}

/** Each tool has a key of the framework's bundle, and asks for a format. */
const tools = {
  Excel: { key: 'TOOL_TIPS_EXCEL', format: 'XLS' },
  PDF: { key: 'TOOL_TIPS_PDF', format: 'PDF' },
  CSV: { key: 'TOOL_TIPS_CSV', format: 'CSV' },
  RTF: { key: 'TOOLTIP_RTF', format: 'RTF' },
};

/** Exports and prints the view on show. */
export class ExportsPart implements HeaderExports {
  constructor(private readonly header: MultiViewHeader) {}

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
    postInNewWindow(exportAddress(), withCsrfToken(exportFields(this.header, format)));
  }

  excelExport(): void {
    this.exportWith('Excel');
  }

  pdfExport(): void {
    this.exportWith('PDF');
  }

  csvExport(): void {
    this.exportWith('CSV');
  }

  rtfExport(): void {
    this.exportWith('RTF');
  }

  getHtmlExportContentPathParamsForForms(
    handler: (fields: object[]) => void,
    scope?: unknown,
  ): void {
    handler.call(scope, [embeddedFields(this.header)]);
  }

  getGridState(): object | undefined {
    return QMM.isChartView(this.header.vmd) ? undefined : this.header.getGridCmp()?.getState();
  }

  getAppliedFilters(): RequestParams | undefined {
    const { header } = this;
    if (QMM.isChartView(header.vmd)) return undefined;
    return (header.getGridCmp() as FilterableGrid | undefined)?.getStore().baseParams;
  }

  /** The server prints a list as it finds it best, so the user is asked first. */
  print(): void {
    const { mvConf, vmd, rb } = this.header;
    if (!this.validateExportRequest('TOOL_TIPS_PRINT')) return;
    if (QMM.isOrgView(vmd)) this.orgPrint();
    else if (QMM.isChartView(vmd) || mvConf.printPage) this.processPrint();
    else {
      const message = frameworkText(
        'PRINT_SUGGEST_WARN_MSG',
        'A long list is better exported. Print it all the same?',
      );
      const title = plainText(rb.LBL_WARN ?? '') || frameworkText('LBL_WARN', 'Warning');
      const look = { dialogType: 'WARNING', dialogStyle: 'OK_CANCEL', cls: 'portal_pos_btn' };
      showDialog({ ...look, title, message }, () => this.processPrint());
    }
  }

  processPrint(): void {
    const { header } = this;
    const isChart = QMM.isChartView(header.vmd);
    this.printImage({ ...sortFields(header), ...(isChart && { USE_RENDER_MAP: 'Y' }) });
  }

  printImage(more: RequestParams = {}): void {
    const { header } = this;
    const columns = columnsOf(header);
    const query = [
      printFields(header),
      header.alterReqParams({ ...this.getAppliedFilters() }),
      columns ? { _colProperties: encode(columns) } : {},
      more,
    ];
    const address = `${exportAddress()}?${query.map(urlEncode).filter(Boolean).join('&')}`;
    vq.openNewWindow?.(address, 'PRINT_IMAGE');
  }

  orgPrint(): void {
    const drawing = drawingOf(this.header);
    if (drawing) void printDrawing(drawing);
  }

  /** Has a copy of the widget open on the view on show. */
  pullout(): void {
    const { mvConf } = this.header;
    const { pullOutWidget: WidgetCopy } = mvConf;
    if (!WidgetCopy) return;
    const { widgetId } = new WidgetCopy();
    const state = { _mvhOpt: { sel_vw: this.header.getSelectedViewId() } };
    stateStore.set(headerIdOf(widgetId), state);
  }

  private exportWith(name: keyof typeof tools): void {
    const { header } = this;
    const { key, format } = tools[name];
    // An installation has the text of this tool under one of two keys.
    const toolKey = key === 'TOOLTIP_RTF' && !frameworkText(key) ? 'TOOL_TIPS_RTF' : key;
    if (!this.validateExportRequest(toolKey)) return;
    if (!QMM.isFormView(header.vmd)) this.exportTemplate(format);
    else if (format === 'PDF')
      (header.getPanelCmp() as FormView | undefined)?.fm?.exportForForms('PDF');
    else {
      const type = header.vmd?.VIEW_MD?.FLD_VIEW_TYPE;
      const message = `Export to ${name} is currently not supported for ${type} viewtype`;
      showDialog({ dialogType: 'MESSAGE', title: 'Unsupported Type', message });
    }
  }

  private hasContent(): boolean {
    const { vmd } = this.header;
    const view = this.header.getPanelCmp();
    if (QMM.isMapView(vmd) || QMM.isIFrameView(vmd)) return false;
    if (QMM.isOrgView(vmd)) return view?.isOrgAvailable?.() ?? false;
    if (QMM.isChartView(vmd)) return view?.isChartAvailable?.() ?? false;
    if (QMM.isFormView(vmd)) return view?.isFormAvailable?.() ?? false;
    return this.header.getGridCmp()?.isDataAvailable?.() ?? false;
  }
}

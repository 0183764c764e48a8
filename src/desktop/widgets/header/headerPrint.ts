import { showDialog } from '#core/dialogs/dialog';
import { plainText } from '#core/dialogs/plainText';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { frameworkText } from '#core/texts/frameworkText';
import { urlEncode } from '#core/values/encoding';
import { exportAddress } from '#forms/exportServlet';
import { productFields } from '#kit/export/exportFields';
import '../../browserWindows/openNewWindow';
import { printDrawing } from '../../printing/printDrawing';
import { QMM } from '../multiView/multiViewModel';
import { exportForm } from './headerExports';
import type { HeaderPrint, MultiViewHeader } from './headerTypes';
import { orgChartOf } from './orgChartOf';

/** Business code may set the currencies in which views are printed on the scope of the widget. */
interface CurrencyScope {
  /** The currencies by the ids of the views. */
  CCY_VIEWS?: Record<string, string>;
}

/** Prints the view on show. */
export class PrintPart implements HeaderPrint {
  constructor(private readonly header: MultiViewHeader) {}

  /** Asks the user first, since a list may be long. */
  print(): void {
    const { header } = this;
    const { mvConf, vmd, rb } = header;
    if (!header.validateExportRequest('TOOL_TIPS_PRINT')) return;
    if (QMM.isFormView(vmd)) exportForm(header, 'HTML');
    else if (QMM.isOrgView(vmd)) this.orgPrint();
    else if (QMM.isChartView(vmd) || mvConf.printPage) this.processPrint();
    else {
      const look = { dialogType: 'WARNING', dialogStyle: 'OK_CANCEL', cls: 'portal_pos_btn' };
      const title = plainText(rb.LBL_WARN ?? '') || frameworkText('LBL_WARN', 'Warning');
      const question = 'A long list is better exported. Print it all the same?';
      const message = frameworkText('PRINT_SUGGEST_WARN_MSG', question);
      showDialog({ ...look, title, message }, () => this.processPrint());
    }
  }

  processPrint(): void {
    this.open(this.header.appendSortByIfAny(this.address));
  }

  printImage(): void {
    this.open(this.address);
  }

  orgPrint(): void {
    const chart = orgChartOf(this.header);
    if (chart) void printDrawing(chart);
  }

  getPrintMap(): RequestParams {
    const { header } = this;
    return {
      WIDGET_ID: header.removeIdSuffix(),
      VIEW_ID: header.getSelectedViewId(),
      ...(QMM.isChartView(header.vmd) && { USE_RENDER_MAP: 'Y' }),
    };
  }

  private open(address: string): void {
    vq.openNewWindow?.(address, 'PRINT_IMAGE');
  }

  /** The currency that business code has set for the view, or else that of the amounts on show. */
  private get currency(): string | undefined {
    const { header } = this;
    const viewId = header.getSelectedViewId() ?? '';
    const { CCY_VIEWS } = (header.mvConf.scope ?? {}) as CurrencyScope;
    return CCY_VIEWS?.[viewId] ?? header.ccyViewMap[`${header.removeIdSuffix()}_${viewId}`];
  }

  /** The address of a page that shows the view for printing. */
  private get address(): string {
    const { header } = this;
    const { PRODUCT_NAME, INPUT_SUB_PRODUCT } = productFields(header.vmd?.VIEW_MD);
    const query = urlEncode({
      PAGE_CODE_TYPE: 'GRAPHICAL_VIEW',
      PRODUCT_NAME,
      INPUT_SUB_PRODUCT,
      INPUT_FUNCTION_CODE: 'VSBLTY',
      INPUT_ACTION: 'EXPORT_ACTION',
      ISEXPORT_ONLY: 'true',
      EXPORT_FORMAT: 'IMAGE',
      ...this.getPrintMap(),
      CURRENCY_CD: this.currency,
      TYPE: 'PRINT',
    });
    const address = header.appendFiltersIfAny(`${exportAddress()}?${query}`);
    return header.appendColumnPropertiesIfAny(address);
  }
}

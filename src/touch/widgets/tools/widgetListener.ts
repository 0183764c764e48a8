/*
 * Holds the shared operations behind the tools, under names made of the tool's name and "Handler".
 * `runTool` looks them up by that name and passes the parameters and the frame, which most
 * operations hand on to a new `WidgetTools`. It calls them with the parameters as `this`, so an
 * operation can't reach this object through `this`.
 */
import { type Listener, Observable } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { isFunction } from '#core/values/kinds';
import { ownGlobal } from '#core/values/ownGlobal';
import { widgetHelp } from '#kit/widgets/helpHandler';
import type { Portlet } from '../portlet/portlet';
import { WidgetTools } from './widgetTools';

/** The operations for the tools of widgets. Scripts may replace them. */
export class WidgetListeners extends Observable {
  /**
   * The values are unknown because scripts may put anything here, so callers check for a function
   * before they call one.
   */
  [operation: `${string}Handler`]: unknown;

  /** Adds the operation that raises the tool of this name. */
  registerToolsHandler(name: `${string}Handler`): void {
    const operation = this[name];
    // Each row of icons registers its tools on the one shared object. Without this check, an
    // operation would run once for every widget that has the tool.
    if (this.listeners[name] || !isFunction(operation)) return;
    // The function found at registration is the one that runs, so a replacement has to be in place
    // by then.
    this.on(name, (...given) => (operation as Listener).apply(this, given));
  }

  expandHandler(...given: unknown[]): void {
    new WidgetTools(given).widgetToggleCollapseHandler(false);
  }

  collapseHandler(...given: unknown[]): void {
    new WidgetTools(given).widgetToggleCollapseHandler(true);
  }

  printHandler(...given: unknown[]): void {
    LOGGER.info('Print event fired');
    new WidgetTools(given).widgetExportHandler('PRINT', given[1] as Portlet | undefined);
  }

  pdfHandler(...given: unknown[]): void {
    LOGGER.info('ExportTo PDF event fired');
    new WidgetTools(given).widgetExportHandler('PDF');
  }

  excelHandler(...given: unknown[]): void {
    new WidgetTools(given).widgetExportHandler('XLS');
  }

  CSVHandler(...given: unknown[]): void {
    new WidgetTools(given).widgetExportHandler('CSV');
  }

  /**
   * For the windowid W1 this asks for m_W1_Help.htm.
   */
  helpHandler({ windowid }: Pick<Portlet, 'windowid'>): void {
    void widgetHelp.execute(`m_${windowid}_Help.htm`);
  }

  closeHandler(): void {
    LOGGER.info('Close event fired');
  }

  refreshHandler(...given: unknown[]): void {
    new WidgetTools(given).widgetRefreshHandler();
  }

  chartsHandler(): void {}

  jpgexportHandler(): void {
    LOGGER.info('ExportTo JPG event fired');
  }
}

export const widgetListener = new WidgetListeners();

globalThis.widgetListener = widgetListener;
publish('vq.lib.widget.listeners', WidgetListeners);

/** Scripts leave data for the pages that print here. */
globalThis.QGPM = ownGlobal('QGPM') ?? {};

import { showDialog } from '#core/dialogs/dialog';
import type { Listener } from '#core/events/observable';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { $ } from '#kit/document/jquery';
import { filterLookup, type LookupField } from '#kit/lists/lookupFilter';
import { runEventAction } from '#kit/widgets/widgetActions';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import type { WindowConfiguration } from '#workspace/contract/window';
import { startWidget } from './appWindow';
import { modalManager } from './modalManager';
import { ModalWindow } from './modalWindow';

interface LookupConfiguration extends LookupField {
  dblClickHandler?: Listener;
  /** Receives the record instead of the field. */
  rowdbclickhandler?: Listener;
  scope?: unknown;
  enableEvents?: boolean;
  itemId?: string;
  formId?: string;
  fullScreenInd?: boolean | string;
  /** The width of the window. */
  maxLength?: number | string;
  additionalConfig?: WindowConfiguration & { closePrevModal?: boolean };
  /** The window, so that the field can close it. */
  modalObj?: ModalWindow;
}

declare global {
  interface VqRoot {
    showLookupWin: typeof showLookupWin;
  }
}

function showMissingWidget(): void {
  showDialog({
    dialogType: 'USERDEFINED',
    dialogStyle: 'OK',
    title: frameworkText('LBL_CONFIRMATION'),
    message: VRB.getFWBundleValue('NO_WIDGET_LKP'),
  });
}

/**
 * Passes the chosen record to the code that has asked for it. If nobody has, the widget's own handler gets it. That has
 * to run first, since the widget ends with the window.
 */
function takeRecord(config: LookupConfiguration, app: WidgetApp, row: unknown[]): void {
  const { rowdbclickhandler, scope, lookUpComp, dblClickHandler, enableEvents, modalObj } = config;
  if (rowdbclickhandler) rowdbclickhandler.apply(scope, row);
  else if (lookUpComp) dblClickHandler?.apply(config, row);
  else if (enableEvents) runEventAction(app, VWEC.ROW_DBLCLICK, 'ROW_DBLCLICK', row, app);
  modalObj?.hideModal();
}

/** Shows a widget in a window, usually for a form field whose value the user picks from a list. */
export function showLookupWin(config: LookupConfiguration): void {
  const { widgetId, additionalConfig = {}, maxLength, itemId, formId } = config;
  if (!widgetId) {
    showMissingWidget();
    return;
  }
  if (additionalConfig.closePrevModal) modalManager.closeModalWindow();
  const forgetFilter = filterLookup(config);
  const { elem, app } = startWidget({ WIDGET_ID: widgetId });
  // Its own buttons save what stands in it, and not what stands below the window.
  if (config.enableEvents) elem.classList.add('widget-popup');
  $(elem).on('destroyed', forgetFilter);
  app?.setEnableEvents(config.enableEvents ?? false);
  app?.attachHandlerFor(VWEC.ROW_DBLCLICK, app, 'ROW_DBLCLICK', (...row) =>
    takeRecord(config, app, row),
  );
  config.modalObj = new ModalWindow({
    modalContent: elem,
    modalClass: 'vq-modal__max',
    fullScreenInd: config.fullScreenInd,
    width: maxLength,
    modalId: config.lookUpComp ? `${itemId}-${formId}` : undefined,
    ...additionalConfig,
  });
}

vq.showLookupWin = showLookupWin;

import { takeStep } from '#core/leaving/leaving';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { decode } from '#core/values/encoding';
import { ownGlobal } from '#core/values/ownGlobal';
import { $ } from '#kit/document/jquery';
import { elementWithId } from '#kit/document/markup/controls';
import { openInContainer } from '#kit/launching/openForm';
import { launchState } from '#kit/layouts/launchState';
import type { WindowConfiguration } from '#workspace/contract/window';
import { workspaceOnScreen } from '#workspace/utilities/workspaceOnScreen';
import { closePopup } from '../page/popup/popup';
import { addDetail, HashManager, onceFollowed } from '../routing/router';
import { showWidget } from '../widgets/single/showWidget';
import { createClosablePopup, openClosablePopup } from '../windows/closable/closablePopup';
import { openFormDialog } from '../windows/dialog/formDialog';
import './launching.css';
import { Wait } from './wait';

/** The window of a launch with a `modalId` opens above the latest one, which the next window otherwise replaces. */
interface TouchLaunch extends Pick<WindowConfiguration, 'modalId' | 'callback' | 'scope'> {
  workspaceId?: string;
  layoutId?: string;
  widgetId?: string;
  /** The text of the record whose row the launch looks for. */
  serviceId?: string;
  formId?: string;
  containerId?: string;
}

let launch: TouchLaunch = {};
let wait = new Wait(launchService);

const byId = (id = '') => elementWithId(id);

/** Widgets may contain one another, so those around the wanted one and those inside it stay visible too. */
function showOnly(wanted: Element | null, selector: string): void {
  for (const element of document.querySelectorAll(selector)) {
    const isWanted = element.contains(wanted) || wanted?.contains(element);
    element.classList.toggle('forceHide', !isWanted);
  }
}

function launchWorkspace(): void {
  const { workspaceId, layoutId, widgetId } = launch;
  const thisWait = wait;
  // The user may have to agree first to lose what they have entered, and may stay instead.
  takeStep(() => {
    HashManager.setHash({ WORKSPACE_ID: workspaceId });
    // Until the screen matches the address, the widgets of the last workspace are still there.
    onceFollowed(() => {
      const opened = workspaceOnScreen();
      thisWait.isLeft = () => workspaceOnScreen() !== opened;
      if (layoutId) thisWait.until(findLayout, launchLayout);
      else if (widgetId) thisWait.until(findWidget, () => displayAppInAWindow());
    });
  });
}

const findLayout = () => byId(`${launch.layoutId}_LAYOUT_CONTAINER`);
const findWidget = () => byId(launch.widgetId);

function launchLayout(): void {
  if (!launch.layoutId) return;
  showOnly(findLayout(), '[id$="_LAYOUT_CONTAINER"]');
  if (launch.widgetId) wait.until(findWidget, launchApp);
}

function launchApp(): void {
  const { workspaceId, widgetId, serviceId } = launch;
  if (!widgetId) return;
  showOnly(findWidget(), '[class*="_WGT_CONTAINER"]');
  addDetail({ WORKSPACE_ID: workspaceId, WIDGET_ID: widgetId });
  if (serviceId) wait.until(() => findCells().length > 0, launchConntextApp);
}

/** The service id may contain quotes, so no selector can find it. */
const findCells = (): HTMLElement[] =>
  [...(findWidget()?.querySelectorAll<HTMLTableRowElement>('.widget-content tbody tr') ?? [])]
    .filter(({ dataset }) => dataset.json === launch.serviceId)
    .flatMap((row) => [...row.cells]);

function launchConntextApp(): void {
  const cell = findCells().find((one) => one.getClientRects().length > 0);
  if (!cell) return;
  cell.click();
  if (ownGlobal('appsLoadVia') !== 'press') return;
  const view = cell.closest<HTMLElement>('.widget-content');
  const { serviceId = '', widgetId } = launch;
  const viewId = view?.dataset.viewId ?? '';
  vq.contextMenuRenderer?.getContextMenu(viewId, decode(serviceId), 'click', { widgetId });
}

function launchFormComntiner(): void {
  LOGGER.info('Form Container WINDOW');
  const { formId, containerId } = launch;
  if (formId && containerId) openInContainer(formId, containerId, {});
}

function launchForm(): void {
  LOGGER.info('Form WINDOW');
  const settings = { dialogType: 'WINDOW', dialogFitTOthePage: true, cssClass: 'fullWidth' };
  if (launch.formId) openFormDialog(launch.formId, settings);
}

const windowSettings = {
  id: 'AppInAWindow_CONTAINER',
  className: 'popupCls widget-popup',
  wrapperId: 'AppInAWindow_WRAPPER',
  scrollerId: 'AppInAWindow_SCROLLER',
};

function openApp({ widgetId: WIDGET_ID, modalId, callback, scope }: TouchLaunch): void {
  const scroller = createClosablePopup({ ...windowSettings, keepsLatest: Boolean(modalId) });
  const popup = scroller.closest('.closable-popup') as HTMLElement;
  openClosablePopup(scroller);
  if (WIDGET_ID) showWidget(scroller, { WIDGET_ID });
  else {
    const text = frameworkText('LBL_NO_WIDGETS', 'No widgets to choose');
    $('<div class="errorappInWindowCls">').text(text).appendTo(scroller);
  }
  callback?.call({ hideModal: () => closePopup(popup) }, scope);
}

/** Without an id, this opens the widget of the launch. */
const displayAppInAWindow = (widgetId?: string): void =>
  openApp(widgetId === undefined ? launch : { widgetId });

const steps: Record<string, () => void> = {
  layout: launchLayout,
  wgt: () => (launch.workspaceId && launch.layoutId ? launchApp() : displayAppInAWindow()),
  row: launchConntextApp,
};

/** The period is always one second, whatever the caller gives. */
function waitForElementToDisplay(selector: string, _period: number, step: string): void {
  wait.until(
    () => selector && document.querySelector(selector),
    () => steps[step]?.(),
  );
}

/** Opens the screen that the caller names. An earlier launch that is still running ends. */
function launchService(wanted: TouchLaunch = {}): void {
  wait.end();
  wait = new Wait(launchService);
  launch = wanted;
  const { workspaceId, layoutId, widgetId, formId, containerId } = wanted;
  if (workspaceId) launchWorkspace();
  else if (containerId && formId) launchFormComntiner();
  else if (widgetId && !layoutId) displayAppInAWindow();
  else if (formId && !containerId) launchForm();
}

Object.assign(launchState, {
  launchService,
  launchWorkspace,
  launchLayout,
  launchApp,
  launchConntextApp,
  launchFormComntiner,
  launchForm,
  displayAppInAWindow,
  waitForElementToDisplay,
  setActiveTabWgt(widgetId: string) {
    const head = byId(`${widgetId}_CHILD_LIST`);
    // A click on the open tab would close it.
    if (head?.ariaSelected !== 'true') head?.click();
  },
  scrollWidget() {
    const top = $(findWidget() ?? []).offset()?.top;
    if (top !== undefined) scrollTo({ top });
  },
});
vq.launch = launchService;

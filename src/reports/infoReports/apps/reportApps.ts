/*
 * Connects the report widgets and their context menus to the report actions, by registering
 * handlers as the module loads. A click on a node publishes a topic, on which the empty app's view
 * draws the form widget. That view subscribes when it is rendered, so it has to be there before a
 * node can open. The new form is filled before it initializes, and its buttons then run the
 * operations of the form's own handler. Closing the form publishes another topic, which brings
 * back the hint.
 */
import { MessageBus } from '#core/bus/messageBus';
import { showDialog } from '#core/dialogs/dialog';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { patient } from '#forms/manager/scriptListeners';
import { leave } from '#kit/leaving/leave';
import { childrenOf, type HierarchyNode } from '#kit/views/hierarchy';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import { isSending, ReportActions } from '../actions/reportActions';
import type { ButtonHandler, DefinitionForm } from '../definition/buttonHandler';
import '../definition/definitionListener';
import { type GeneratedReport, type MenuContext, subjectOf } from '../records';
import '../schedule/scheduleWindow';
import { busNamespace, topics } from '../topics';
import { type FormHost, formAppId, formShowing, prepareForm } from './formHost';
import { listId, treeId } from './reloading';
import { statusMessage } from './statusMessage';

/**
 * A button that is missing here closes the form. The object also serves as the scope of the
 * listeners in whenDrawn, so it must stay one shared instance.
 */
const operations: Record<string, keyof ButtonHandler | undefined> = {
  BTN_SAVE_EDIT: 'saveReportDefinition',
  BTN_RUN: 'runReportDefinition',
  BTN_SAVE_AND_RUN_EDIT: 'saveRunreportDefinition',
  BTN_DELETE: 'deleteReportDefinition',
  BTN_RESET: 'resetReportDefinitionForm',
  BTN_SCHEDULE_REPORT: 'saveReportDefinitionBeforeSchedule',
};

/** On the desktop a widget finds its view through its header. */
interface ReportApp extends WidgetApp {
  mvh?: { getFormPanel(): DefinitionForm | undefined };
  /** Continues the handling of a click after ours. */
  svcch?: { processCellClick?(columnId: string, value: unknown, row: GeneratedReport): void };
}

/** Returns the manager of a form widget's form. */
const formOf = ({ mvh, renderer }: ReportApp) =>
  mvh ? mvh.getFormPanel() : (renderer as { fm?: DefinitionForm } | undefined)?.fm;

/** On the desktop the event brings the view. */
function startEmptyApp(
  this: WidgetApp,
  { elem, renderer }: { elem: HTMLElement; renderer?: Pick<FormHost, 'own'> },
): void {
  // The arrow function calls own on the renderer itself, which keeps its "this". Without a
  // renderer in the event, the app's own one is the view.
  const view: FormHost | undefined = renderer
    ? { elem, own: (cleanUp) => renderer.own(cleanUp), hasHeight: true }
    : this.renderer;
  if (!view) return;
  // Both functions work on the view as "this" and use nothing of the instance, so they can be
  // taken off it.
  const { loadReportFormApp, loadReportEmptyApp } = new ReportActions();
  const handlers = { [topics.openForm]: loadReportFormApp, [topics.closeForm]: loadReportEmptyApp };
  for (const [topic, handler] of Object.entries(handlers)) {
    MessageBus.subscribe(topic, busNamespace, view, handler);
    // Ties the subscription to the view. Otherwise a view that is gone would still answer the
    // topic and draw a form.
    view.own(() => MessageBus.unsubscribe(topic, busNamespace, view));
  }
  // Shows the hint until the first report is chosen.
  loadReportEmptyApp.call(view);
}

/** Runs what a button does. The buttons show before a slow form does, and then the last press waits for it. */
function whenDrawn(form: DefinitionForm, run: () => void): void {
  if (form.isInitialized) {
    run();
    return;
  }
  // This scope marks the press before, which no longer counts.
  form.purgeListeners('initialized', operations);
  // If the user presses Save and then Run while the form is still loading, only Run is carried
  // out.
  form.on('initialized', patient(run), operations);
}

function pressButton(this: ReportApp, buttonId: string): void {
  const operation = operations[buttonId];
  if (!operation) {
    MessageBus.publish(topics.closeForm);
    return;
  }
  // Without a form there is nothing to act on, and the press is dropped.
  const form = formOf(this);
  if (!form) return;
  whenDrawn(form, () => {
    // The check belongs inside the callback, since a press that waited must be judged by what the
    // form is doing when its turn comes. A second press during a request does nothing.
    if (!isSending(form)) form.infoRptBtnHandler?.[operation](form);
  });
}

/** A node that only groups others has no report. The new form replaces the open one, with all that the user has entered. */
function openNode(_id: string, { data }: HierarchyNode): void {
  if (!isEmpty(data.REPORT_ID)) leave(() => MessageBus.publish(topics.openForm, data));
}

/**
 * This event passes a group between the id and the node, unlike the row and group clicks.
 */
const openDesktopNode = (id: string, _group: unknown, node: HierarchyNode) => openNode(id, node);

/**
 * A node with children is refused with an alert. The open form goes along only if it shows the
 * same report, so deleting another report leaves it open.
 */
function deleteNode(context: MenuContext<HierarchyNode>): void {
  const node = subjectOf(context);
  if (childrenOf(node).length > 0) alert(frameworkText('MSG_CANNOT_DEL_SYSTEM_RPT'));
  else new ReportActions().deleteReport(node.data, formShowing(node.data));
}

function showStatus(this: ReportApp, columnId: string, value: unknown, row: GeneratedReport): void {
  showDialog({
    dialogType: 'MESSAGE',
    title: frameworkText('LBL_RPT_STATUS'),
    message: statusMessage(row),
  });
  // Hands the click on with the same arguments, if the app has such a handler.
  this.svcch?.processCellClick?.(columnId, value, row);
}

/**
 * The codes go by position: product, sub-product, function.
 */
function runAgain(context: MenuContext<GeneratedReport>): void {
  const { REPORT_INSTANCE_ID, OD_PRODUCT, OD_SUB_PRODUCT, OD_FUNC_CODE } = subjectOf(context);
  new ReportActions().startRunNow(REPORT_INSTANCE_ID, OD_PRODUCT, OD_SUB_PRODUCT, OD_FUNC_CODE);
}

function download(context: MenuContext<GeneratedReport>): void {
  new ReportActions().getDownloadReport(subjectOf(context).REPORT_INSTANCE_ID ?? '', context);
}

VWEH.registerHandler('REPORT_DEF_EMPTY_APP', VWEC.WIDGET_RENDERED, startEmptyApp);
// The form widget is created under this same id, which is how its events reach these two handlers.
VWEH.registerHandler(formAppId, VWEC.FORM_BEFORE_INITIALIZE, prepareForm);
VWEH.registerHandler(formAppId, VWEC.BBAR_BUTTON_CLICK, pressButton);
VWEH.registerHandler(treeId, VWEC.ROW_CLICK, openNode);
VWEH.registerHandler(treeId, VWEC.GROUP_CLICK, openNode);
VWEH.registerHandler(treeId, VWEC.NODE_CLICK, openDesktopNode);
VWEH.registerHandler(listId, VWEC.CELL_CLICK, showStatus);
VMHR.registerHandler('DELETE_REPORT', deleteNode);
VMHR.registerHandler('RUN_NOW', runAgain);
VMHR.registerHandler('DOWNLOAD', download);

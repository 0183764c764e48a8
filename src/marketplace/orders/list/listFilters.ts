import { options } from '#core/options';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { $ } from '#kit/document/jquery';
import { widgets } from '#workspace/widgets/widgets';
import { setListHook } from '../../common/lists/listHook';
import { offeringOf, selectOfferingType } from '../../common/lists/offeringType';
import { getGlobal, removeGlobal, setGlobal } from '../../common/session/sessionValues';
import { containing } from '../controls/filters';
import { showOtherList } from './showOtherList';
import { allStages, stageFilter } from './stageFilter';

const currentStage = (): string => getGlobal('wfStage') || allStages;

/** A new stage shows other orders, so the saved page no longer counts. */
function chooseStage(stage: string): void {
  setGlobal('wfStage', stage);
  removeGlobal('orderListing_pageNo');
}

export const chooseAllStages = (): void => chooseStage(allStages);

/** Makes the list open with the stage and the page that the user has left, whatever filters it had. */
export function returnToList(widgetId: string): void {
  const filters = [
    containing('offering_type', offeringOf(widgetId)),
    ...stageFilter(currentStage()),
  ];
  setListHook(widgetId, () => filters, getGlobal('orderListing_pageNo'));
}

/** Keeps filters that another screen has set before. */
export function setFirstHook(widgetId: string): void {
  if (!VWEH.getHandler(widgetId, VWEC.EXTRA_PARAMS_HDLR)) returnToList(widgetId);
}

/** The drop-down for the kind of offering stands before that for the stage. Its value is the list's id. */
export function filterByStage(select: HTMLSelectElement): void {
  const widgetId = String($(select).parent().parent().find('select').val());
  const offering = widgetId === 'SERVICES_APP' ? 'service' : 'goods';
  const stage = select.value;
  if (stage === allStages) options.workspace.forceReloadWorkspace = true;
  chooseStage(stage);
  setListHook(widgetId, () => [...stageFilter(stage), containing('offering_type', offering)]);
  widgets.getWidget(widgetId)?.refresh();
}

/** Shows the other list in place of this one, with all its stages. */
export function switchOffering(sourceWidgetId: string, targetWidgetId: string): void {
  chooseAllStages();
  setGlobal('ordersAppName', targetWidgetId);
  selectOfferingType();
  showOtherList(sourceWidgetId, targetWidgetId);
  // Without a connection the list stays empty. A tap on the workspace in the menu then has to load it again.
  options.workspace.forceReloadWorkspace = true;
}

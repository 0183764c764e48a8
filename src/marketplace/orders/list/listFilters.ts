import { options } from '#core/options';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { $ } from '#kit/document/jquery';
import { widgets } from '#workspace/widgets/widgets';
import { setListHook } from '../../common/lists/listHook';
import { offeringOf, selectOfferingType } from '../../common/lists/offeringType';
import { switchWidget } from '../../common/lists/switchWidget';
import { getGlobal, removeGlobal, setGlobal } from '../../common/session/sessionValues';
import { containing } from '../controls/filters';

const allStages = '0';

export const currentStage = (): string => getGlobal('wfStage') || allStages;

const stageFilter = (stage: string) => (stage === allStages ? [] : [containing('wfStage', stage)]);

/** The page where the user has opened an order belongs to the list as it was. */
function chooseStage(stage: string): void {
  setGlobal('wfStage', stage);
  removeGlobal('orderListing_pageNo');
}

export const chooseAllStages = (): void => chooseStage(allStages);

/** The list opens next where the user has left it, whatever hook it has. */
export function returnToList(widgetId: string): void {
  const filters = [
    containing('offering_type', offeringOf(widgetId)),
    ...stageFilter(currentStage()),
  ];
  setListHook(widgetId, () => filters, getGlobal('orderListing_pageNo'));
}

/** Whoever has set a hook before knows better. */
export function setFirstHook(widgetId: string): void {
  if (!VWEH.getHandler(widgetId, VWEC.EXTRA_PARAMS_HDLR)) returnToList(widgetId);
}

/** The choice of the offering stands before that of the stage, and names the list. */
export function filterByStage(select: HTMLSelectElement): void {
  const widgetId = String($(select).parent().parent().find('select').val());
  const offering = widgetId === 'SERVICES_APP' ? 'service' : 'goods';
  const stage = select.value;
  if (stage === allStages) options.workspace.forceReloadWorkspace = true;
  chooseStage(stage);
  setListHook(widgetId, () => [...stageFilter(stage), containing('offering_type', offering)]);
  widgets.getWidget(widgetId)?.refresh();
}

/** Puts the other list in the place of this one, with all its stages. */
export function switchOffering(sourceWidgetId: string, targetWidgetId: string): void {
  chooseAllStages();
  setGlobal('ordersAppName', targetWidgetId);
  selectOfferingType();
  switchWidget({ sourceWidgetId, targetWidgetId });
  // Without a connection the screen stays empty, and then opens again by a tap on its name in the menu.
  options.workspace.forceReloadWorkspace = true;
}

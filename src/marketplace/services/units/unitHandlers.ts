/*
 * Connects the tables of the seller and the consignee to the events of their widgets. An answer
 * first passes through takeUnits, which empties the unsaved changes and stores the stage. After
 * the drawing, prepareUnits relies on that stage to open or close the table. Later, changes of a
 * switch and presses of a bar button go to the table and to sendUnits.
 */
import { Lifetime } from '#core/components/lifetime';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { isEmpty } from '#core/values/kinds';
import { standWithInput } from '#forms/submission/standingForms';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import '#kit/leaving/answers';
import { whenRemoved } from '#kit/document/elements/removal';
import { addToRequests } from '../../common/lists/requestFields';
import '../../common/styles/screenParts';
import '../../orders/details/parts/helpers';
import { arrivedFields, loadOnArrival } from '../chosen/arrival';
import { serviceStore } from '../serviceStore';
import { openBar, showBarButtons } from '../widgetBar';
import '../templateHelpers/helpers';
import './consignee_consumable_identity_fields_template.vqtpl';
import './consumable_identity_fields_template.vqtpl';
import { sendUnits } from './sendUnits';
import './serviceInfo';
import './units.css';
import { unitModel } from './unitModel';
import { takeUnits, unitsOperation } from './unitRecords';
import { type UnitScreen, unitScreens } from './unitScreens';
import { addRow, callditableGrid, closeUnits, followActiveSwitch } from './unitsTable';

/** The next load drops the unsaved changes, so the user is asked before leaving with them. */
function askBeforeLeaving(units: Element): void {
  // This lifetime belongs to one drawing, not to the widget, so the question about unsaved changes
  // goes away with the table it was asked for.
  const drawing = new Lifetime();
  whenRemoved(units, () => drawing.end());
  standWithInput(Object.assign(drawing, { getFormView: () => units }), () => !isEmpty(unitModel()));
}

/** Lets the user edit the drawn table, if this side can save it. */
function prepareUnits({ widgetId, buttonIds, canSave }: UnitScreen, elem: HTMLElement): void {
  const units = elem.querySelector('.zav-units');
  // An empty list has the stage AutoCreated, so the seller gets buttons for it and the consignee
  // gets none.
  const isOpen = units !== null && canSave(serviceStore.logCycleWfStage);
  openBar(widgetId);
  showBarButtons(widgetId, buttonIds, isOpen);
  // Added rows are numbered anew, so the first is NEW_1. That can't meet an older NEW_1, since
  // takeUnits has emptied the model.
  serviceStore.pk_id = 0;
  if (!units) return;
  // The button is hidden, but server scripts may press it.
  const button = units.querySelector<HTMLElement>('#CONSUMABLE_IDENTITY_APP_ADD_ROW');
  button?.addEventListener(
    'click',
    everyTap(() => addRow(units, button)),
  );
  callditableGrid({ elem: units });
  if (isOpen) askBeforeLeaving(units);
  else closeUnits(units);
}

for (const screen of unitScreens) {
  const { widgetId } = screen;
  loadOnArrival(widgetId);
  addToRequests(widgetId, () => ({ ...unitsOperation, ...arrivedFields() }));
  VWEH.registerHandler(widgetId, VWEC.AFTER_DATA_LOAD, takeUnits);
  VWEH.registerHandler(widgetId, VWEC.AFTER_TEMPLATE_LOAD, ({ elem }: { elem: HTMLElement }) =>
    prepareUnits(screen, elem),
  );
  VWEH.registerHandler(`${widgetId}_is_active`, VWEC.WUX_CHANGE, followActiveSwitch);
  VWEH.registerHandler(widgetId, VWEC.BBAR_BUTTON_CLICK, (buttonId: string) =>
    sendUnits(screen, buttonId),
  );
}

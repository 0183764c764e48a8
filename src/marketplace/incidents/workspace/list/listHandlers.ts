import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { $ } from '#kit/document/jquery';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import { handleRowTaps } from '../../../common/lists/tapHandlers';
import { userDetails } from '../../../common/session/userDetails';
import type { IncidentRecord } from '../../incidentRecord';
import { areDetailsShown, resetSides, updateSides } from '../../phone/sides';
import { followSelection, keepIncident } from '../../selection/selection';
import { showIncident } from '../showIncident';
import { widgetIds } from '../widgetIds';
import { markActiveRow } from './activeRow';
import './incidentList.css';
import {
  markLoadedPage,
  noteRequest,
  noteReturn,
  rememberAction,
  takeListAnswer,
} from './listAnswer';
import { askForChoice, beginChoice } from './listChoice';
import { renewRowStatus } from './rowStatus';

type ListApp = WidgetApp & { elem: HTMLElement };

function startList(this: ListApp): void {
  beginChoice(this);
  // The user may have acted on an incident on another screen.
  rememberAction();
  noteReturn();
  this.own(resetSides);
  followSelection('actions', this, (incident) => {
    markActiveRow();
    renewRowStatus(incident);
  });
  updateSides();
}

function askForPage(params: RequestParams): RequestParams {
  noteRequest();
  return askForChoice(params);
}

function finishPage(this: ListApp, { isLastRecord }: { isLastRecord?: boolean }): void {
  if (!isLastRecord) return;
  markLoadedPage();
  const isAdmin = userDetails.isAdmin();
  $(this.elem).find('.vq-list-header-action-padding').toggleClass('hidden', !isAdmin);
}

/** The record that stands for an empty list can't be opened. */
function openRow(_rowIndex: unknown, record: IncidentRecord): void {
  if (record.INCIDENT_ID) void showIncident(record);
}

/**
 * An incident that is still loading would open over the page that the user now wants to see. A swipe over the details
 * turns the page, too, and wants an incident.
 */
function showPage(): void {
  if (!areDetailsShown()) keepIncident();
}

const { list } = widgetIds;
VWEH.registerHandler(list, VWEC.INIT_APP, startList);
VWEH.registerHandler(list, VWEC.EXTRA_PARAMS_HDLR, askForPage);
VWEH.registerHandler(list, VWEC.AFTER_DATA_LOAD, takeListAnswer);
VWEH.registerHandler(list, VWEC.AFTER_TEMPLATE_LOAD, finishPage);
VWEH.registerHandler(list, VWEC.PAGE_CHANGE, showPage);
handleRowTaps(list, openRow);

import { MessageBus } from '#core/bus/messageBus';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { ListAnswer } from '#core/store/listAnswer';
import { widgets } from '#workspace/widgets/widgets';
import { setNoDataResponse } from '../../common/lists/answers';
import { setListHook } from '../../common/lists/listHook';
import { localAnswer } from '../../common/localAnswers/localAnswer';
import type { IncidentRecord } from '../incidentRecord';
import { topics } from '../selection/selection';
import { widgetIds } from './widgetIds';

declare global {
  var refreshResponseApp: typeof pointAtIncident;
}

/** Makes a list show one incident: at once if it is there, or else when it starts. */
function pointAtIncident(widgetId: string, incidentId: string): void {
  setListHook(widgetId, () => [
    { FILTER_FIELD: 'INCIDENT_ID', FILTER_CONSTRAINT: 'strEquals', FILTER_VALUE: incidentId },
  ]);
  widgets.getWidget(widgetId)?.refresh();
}

/** Without an incident the list stays empty, and sends no request. */
const answerWith =
  (records: object[]) =>
  (_id: string, _params: unknown, _network: unknown, goOn: (answer?: object) => void): void => {
    const hasIncident = Boolean(vq.zav.SELECTED_INCIDENT?.INCIDENT_ID);
    goOn(hasIncident ? undefined : localAnswer({ records, dataMerge: false }));
  };

const takeThread = (_id: string, _params: unknown, _network: unknown, answer: ListAnswer) =>
  setNoDataResponse(answer);

VWEH.registerHandler(widgetIds.thread, VWEC.BEFORE_DATA_LOAD, answerWith([{ noData: true }]));
VWEH.registerHandler(widgetIds.thread, VWEC.AFTER_DATA_LOAD, takeThread);
VWEH.registerHandler(widgetIds.attachments, VWEC.BEFORE_DATA_LOAD, answerWith([]));

// On a phone a list is built each time its tab opens, so it may not be there when the incident changes.
const follow = (topic: string, widgetId: string) =>
  MessageBus.subscribe(topic, 'followingLists', undefined, ({ INCIDENT_ID = '' }: IncidentRecord) =>
    pointAtIncident(widgetId, INCIDENT_ID),
  );
follow(topics.actions, widgetIds.thread);
follow(topics.attachments, widgetIds.attachments);
globalThis.refreshResponseApp = pointAtIncident;

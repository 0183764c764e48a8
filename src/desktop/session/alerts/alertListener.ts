import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { nameInBundle } from '#core/texts/nameInBundle';
import { decode } from '#core/values/encoding';
import { isEmpty } from '#core/values/kinds';
import { ns } from '#core/values/namespace';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { getMenuToolById } from '../../menus/menuItems';
import type { Component } from '../../toolkit/base/component';
import { byId } from '../../toolkit/base/componentTable';
import { fillPlaceholders } from '../../toolkit/base/setContent';
import type { Button } from '../../toolkit/buttons/button';
import {
  type Answer,
  isLoading,
  type RequestOptions,
  request,
} from '../../toolkit/requests/request';
import { type Alert, AlertPopup } from './alertPopup';
import { alertFields } from './alertRequests';
import { piggyback } from './piggyback';

/** The grid with the alerts, if a workspace shows them. */
interface AlertGrid extends Component {
  store: {
    baseParams: RequestParams;
    /** Returns true if a request has been sent. */
    load(options: { params: RequestParams; callback(): void }): boolean;
  };
}

/** Scripts name the widgets with alerts here. */
const constantsOf = (list: string): { ID?: string } => ns(`vq.listview.apps.${list}.constants`);

constantsOf('alertsummarylistview').ID ??= 'ALERT_SUMMARY_APP';
constantsOf('alertlistview').ID ??= 'ALERT_LIST_APP';

const alertGrid = (list: string) => byId(`${constantsOf(list).ID}__GRID`) as AlertGrid | undefined;

/** Returns the records of an answer. An empty one has none. */
const recordsIn = ({ responseText }: Answer) =>
  responseText ? decode(responseText).response?.value?.ALL_RECORDS : undefined;

/** The number of the last request for a count or for urgent alerts. */
let latest = 0;

function ask(action: string, handlers: Pick<RequestOptions, 'success' | 'callback'>): number {
  piggyback.isPiggyBackInprocess = true;
  return request({ params: alertFields(action), failure: end, ...handlers });
}

/** Allows the next request for alerts. */
function end(): void {
  piggyback.isPiggyBackInprocess = false;
}

/**
 * Updates the list of reports. This happens once after each request of the user's, since no request for alerts
 * follows that of the list itself.
 */
function refreshReports(): void {
  if (workspaceMetadata.getCurrentWorkspaceId() !== 'INF_REPORT') return;
  // Defined by the module of the reports.
  vq.apps?.generatedReportsPiggybackListner?.refreshGeneratedReportWidget();
}

function showCount({ responseText }: Answer): void {
  const count = Number(decode(responseText).value?.[0]?.NUM_ALERTS);
  if (Number.isNaN(count)) return;
  const key = count === 1 ? 'LBL_NUM_ALERT' : 'LBL_NUM_ALERTS';
  const text = nameInBundle('varnel-default', key);
  const tool = getMenuToolById('MESSAGES') as Partial<Button> | null;
  tool?.setText?.(
    fillPlaceholders('<span class="alert-count">{count}</span> {text}', { count, text }),
  );
}

/** Keeps the number of unread alerts on the menu tool "MESSAGES" up to date, with one request at a time. */
export const alertListener = {
  processHighUnPoppedupAlerts(): void {
    if (!piggyback.isPiggyBackInprocess) alertListener.getUrgentNormalAlertsCounts();
  },

  getUrgentNormalAlertsCounts(): void {
    latest = ask('GET_UNREAD_ALERT_COUNT', {
      success: showCount,
      callback() {
        end();
        refreshReports();
      },
    });
  },

  /** Requests urgent alerts that the user has not seen yet. */
  checkForHighUnPoppedupAlerts(): void {
    if (isLoading(latest)) return;
    const success = alertListener.checkForHighUnPoppedupAlertsSuceess;
    latest = ask('UNREAD_UNPOPPEDUP_HIGHALERT_FETCH_ACTION', { success });
  },

  checkForHighUnPoppedupAlertsSuceess(answer: Answer): void {
    end();
    const alerts: Alert[] | undefined = recordsIn(answer);
    if (!isEmpty(alerts)) new AlertPopup().showPopupAlerts(alerts);
    else if (answer.responseText && alertListener.isAlertsWidgetPresent()) {
      alertListener.checkIfAnyNewAlertsPresent();
    }
  },

  checkIfAnyNewAlertsPresent(): void {
    ask('CHECK_FOR_NEW_ALERTS_ACTION', {
      success(answer) {
        end();
        if (recordsIn(answer)?.IS_NEW_ALERTS_PRESENT === 'true') alertListener.refreshAlertWidget();
      },
    });
  },

  isAlertsWidgetPresent: (): boolean => alertGrid('alertsummarylistview') !== undefined,

  /** Loads the list of alerts from its first page. Without a severity, it keeps the last one. */
  refreshAlertWidget(severity?: string): void {
    const store = alertGrid('alertlistview')?.store;
    if (!store) {
      end();
      return;
    }
    // The grid also uses these fields for its next pages.
    Object.assign(store.baseParams, alertFields('REFRESH_WIDGET_ACTION'), {
      IS_FILTER_FORM: false,
    });
    // After new alerts the list is loaded without a severity, and keeps the user's choice.
    if (severity) store.baseParams.SEVERITY_SELECTED = severity;
    piggyback.isPiggyBackInprocess = true;
    if (!store.load({ params: { start: 0, limit: 25 }, callback: end })) end();
  },
};

piggyback.piggybackCallback = () => {
  alertListener.processHighUnPoppedupAlerts();
  end();
  refreshReports();
};

declare global {
  interface VqRoot {
    apps?: { generatedReportsPiggybackListner?: { refreshGeneratedReportWidget(): void } };
  }
}

publish('vq.apps.alertPiggybackListner', alertListener);

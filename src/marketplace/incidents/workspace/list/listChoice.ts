import type { Owner } from '#core/components/lifetime';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { $ } from '#kit/document/jquery';
import { widgets } from '#workspace/widgets/widgets';
import { addressValue } from '../../../common/screens/addressValue';
import { userDetails } from '../../../common/session/userDetails';
import { widgetIds } from '../widgetIds';
import { type HandedOver, isSingle, type ListChoice, listFields } from './listFields';

declare global {
  interface VqZav extends HandedOver {
    /** Is true while the list shows the one incident that the address names. */
    selectedIncident?: boolean;
    /** After an action the list goes back to this page, once. */
    incidentMasterPage?: number;
  }
  var getStatusIncident: typeof reloadList;
}

let choice: ListChoice = {};

/** The list begins with all incidents each time it opens. */
export function beginChoice(list: Owner): void {
  list.own(() => {
    choice = {};
  });
}

/** A reload without a page of its own goes back to the first one. */
const reloadList = () => widgets.getWidget(widgetIds.list)?.refresh();

const statusButtons = '[data-item-id="PROGRESS_GROUP"] button';

function markStatusButton(buttonId?: string): void {
  for (const button of $(`[data-widgetid="${widgetIds.list}"]`).find(statusButtons)) {
    const isActive = button.matches(`.${buttonId}_btn`);
    button.classList.toggle('active', isActive);
    button.setAttribute('aria-pressed', String(isActive));
  }
}

/** Lists the incidents for which the button stands. */
export function chooseStatus(statusButtonId: string): void {
  choice = { statusButtonId };
  markStatusButton(statusButtonId);
  reloadList();
}

export function forgetStatus(): void {
  choice = {};
  markStatusButton();
}

/** The incident that a link wanted to see gives way for good. */
export function chooseWatch(watch: string): void {
  choice = { watch };
  vq.zav.buyerIncId = undefined;
  reloadList();
}

/** Adds to each request of the list what the user wants to see. */
export function askForChoice(params: RequestParams): RequestParams {
  const question = {
    userType: userDetails.getUserType(),
    choice,
    handedOver: vq.zav,
    addressedId: addressValue('incdId'),
    page: vq.zav.incidentMasterPage,
  };
  vq.zav.incidentMasterPage = undefined;
  vq.zav.selectedIncident = isSingle(question);
  return Object.assign(params, listFields(question));
}

globalThis.getStatusIncident = reloadList;

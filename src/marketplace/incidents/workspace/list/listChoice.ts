import type { Owner } from '#core/components/lifetime';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { $ } from '#kit/document/jquery';
import { widgets } from '#workspace/widgets/widgets';
import { addressValue } from '../../../common/screens/addressValue';
import { userDetails } from '../../../common/session/userDetails';
import { keepIncident } from '../../selection/selection';
import { widgetIds } from '../widgetIds';
import { type HandedOver, isSingle, type ListChoice, listFields } from './listFields';

declare global {
  interface VqZav extends HandedOver {
    /** True while the list shows only the incident that the address names. */
    selectedIncident?: boolean;
    /** The page that the list shows once more after an action. */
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

/** Unless a page is given, a reload shows the first one. */
const reloadList = () => widgets.getWidget(widgetIds.list)?.refresh();

/** An incident that is still loading would open over the list that the user now wants to see. */
function showChoice(): void {
  keepIncident();
  reloadList();
}

const statusButtons = '[data-item-id="PROGRESS_GROUP"] button';

function markStatusButton(buttonId?: string): void {
  for (const button of $(`[data-widgetid="${widgetIds.list}"]`).find(statusButtons)) {
    const isActive = button.matches(`.${buttonId}_btn`);
    button.classList.toggle('active', isActive);
    button.setAttribute('aria-pressed', String(isActive));
    if (isActive) button.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }
}

/** Lists the incidents with the status of the button. */
export function chooseStatus(statusButtonId: string): void {
  choice = { statusButtonId };
  markStatusButton(statusButtonId);
  showChoice();
}

export function forgetStatus(): void {
  choice = {};
  markStatusButton();
}

/** From now on the incident of a link no longer decides what the list shows. */
export function chooseWatch(watch: string): void {
  choice = { watch };
  vq.zav.buyerIncId = undefined;
  showChoice();
}

/** Adds the user's choices to each request of the list. */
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

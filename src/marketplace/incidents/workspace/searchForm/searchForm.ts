/*
 * Connects the search form above the incident list to the list's choices. Handlers are attached
 * first, and arrange runs after the form has rendered, to fit its fields to the user. A click on a
 * status button or a change of side then goes to listChoice, which reloads the list.
 */
import { vq } from '#core/root';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { listenToForm } from '../../../common/forms/formListener';
import { addressValue } from '../../../common/screens/addressValue';
import { guardButtons } from '../../../common/screens/formGuard';
import { userDetails } from '../../../common/session/userDetails';
import { ownText } from '../../../common/values/ownText';
import { openNewIncident } from '../../raising/openNewIncident';
import { statusOfButton } from '../../statuses';
import { chooseStatus, chooseWatch } from '../list/listChoice';
import './searchForm.css';

const sides = {
  ALL: 'All',
  RAISED_BY_ME: 'Raised by me',
  RAISED_AGAINST_ME: 'Raised against me',
};

/** Shows only the choices and the button that are meant for the user. */
function arrange(fm: FormManager): void {
  const isAdmin = userDetails.isAdmin();
  const onlyReads = isAdmin && userDetails.isInGroup('HELPDESK ADMIN', 'INCIDENT VIEWER');
  const watches = !isAdmin && !addressValue('incId');
  fm.setVisibleFields(['NEW_BTN'], !onlyReads);
  fm.setVisibleFields(['PROGRESS_GROUP'], isAdmin);
  fm.setVisibleFields(['WATCH'], watches);
  if (!watches) return;
  // Values and texts are paired by position, so both come from the same object.
  fm.updateComboRawStore('WATCH', Object.keys(sides), Object.values(sides).map(ownText));
  const isBuyer = userDetails.getUserType().toLowerCase() === 'buyer';
  // The same fallback as in listFields, so a buyer's field matches the filter of the first
  // request.
  fm.model.setValue('WATCH', (isBuyer && vq.zav.buyerFilterType) || 'ALL');
}

/** Lets the user choose which incidents the list below shows. */
function attachChoices(fm: FormManager): void {
  for (const buttonId of statusOfButton.keys()) {
    // The id is also the key by which listFields later finds the status.
    fm.registerHandler(VFEC.CLICK, buttonId, () => chooseStatus(buttonId));
  }
  fm.model.setValue('WATCH', 'ALL', true);
  fm.registerHandler(VFEC.CHANGE, 'WATCH', () => {
    fm.model.setDataChanged(false);
    // An empty side would count as no choice in isSingle, and the address would decide again.
    chooseWatch(String(fm.model.getValue('WATCH') || 'ALL'));
  });
  fm.registerHandler(VFEC.POST_FORM_RENDERER, () => arrange(fm));
  fm.registerHandler(VFEC.CLICK, 'NEW_BTN', () => {
    void guardButtons(fm, ['NEW_BTN'], openNewIncident);
  });
}

listenToForm('INCIDENT_SEARCH_FM', attachChoices, 'vq.form.listeners.incidentSearchForm');

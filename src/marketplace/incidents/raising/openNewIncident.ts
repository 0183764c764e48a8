/*
 * Opens the forms with which a user raises an incident on an order or a bid. Importing the form
 * modules registers them and the order list's handler, so those imports must stay although nothing
 * is used from them by name.
 */
import type { FormManager } from '#forms/manager/formManager';
import { addOperations } from '#kit/actions/operations';
import type { DialogWindowConfig } from '#workspace/contract/dialog';
import { isPhone } from '../../common/screens/isPhone';
import { userDetails } from '../../common/session/userDetails';
import { openIncidentForm } from '../forms/incidentForms';
import '../templates/parts/incidentParts.css';
import './bidForm';
import './orderForm';
import './orderList';
import './parties.css';

type Opened = Promise<FormManager | undefined>;

export const openOrderForm = (window?: DialogWindowConfig): Opened =>
  openIncidentForm('NEW_INCIDENT_FORM', {}, { window });

/**
 * The odd spelling is the key under which bidForm registers the form, so both must change
 * together.
 */
export const openBidForm = (window?: DialogWindowConfig): Opened =>
  openIncidentForm('INICDENT_BID_FORM', {}, { window });

/** Opens the form for a new incident. Administrators first choose between an order and a bid. */
export const openNewIncident = (): Opened =>
  userDetails.isAdmin()
    ? openIncidentForm('INCIDENT_OPTION_FORM')
    : openOrderForm({ fullScreenInd: isPhone() ? 'Y' : 'N' });

addOperations({ 'new-incident': () => void openNewIncident() });

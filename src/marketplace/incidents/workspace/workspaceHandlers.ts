/*
 * Puts the incident workspace together. Imports without names, such as those of the list and
 * search form, register handlers as they run, so dropping one silently disables its part. The
 * widgets left over get their start handlers here.
 */
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { nameIncident, startPhoneDetails } from '../phone/phoneDetails';
import { updateSides } from '../phone/sides';
import '../columnFilters';
import './backLink';
import './downloadIncidentDocument';
import './details/detailsHandlers';
import './details/policyStrip';
import './followingLists';
import './list/listHandlers';
import './searchForm/searchForm';
import { widgetIds } from './widgetIds';

VWEH.registerHandler(widgetIds.legend, VWEC.INIT_APP, updateSides);
for (const tab of [widgetIds.details, widgetIds.thread, widgetIds.attachments]) {
  VWEH.registerHandler(tab, VWEC.INIT_APP, nameIncident);
}
VWEH.registerHandler(widgetIds.phoneDetails, VWEC.INIT_APP, startPhoneDetails);

/*
 * Runs the shared form cases and the tap cases with the web driver.
 */
import { describeForms } from '../../forms/suite';
import { describeTaps, sharedCalendar } from '../../forms/tapCases';
import { web } from './driver';

describeForms(web);
describeTaps('web', sharedCalendar);

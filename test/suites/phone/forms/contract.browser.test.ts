/*
 * Runs the shared form and tap suites against the phone.
 */
import { describeForms } from '../../forms/suite';
import { describeTaps, sharedCalendar } from '../../forms/tapCases';
import { phone } from './driver';

describeForms(phone);
describeTaps('phone', sharedCalendar);

/*
 * Runs the shared form cases and the tap cases with the touch driver.
 */
import { describeForms } from '../../forms/suite';
import { describeTaps, sharedCalendar } from '../../forms/tapCases';
import { touch } from './driver';

describeForms(touch);
describeTaps('touch', sharedCalendar);

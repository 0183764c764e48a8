/*
 * Runs the shared form and tap suites with the desktop's driver and selectors.
 */
import { describeForms } from '../../forms/suite';
import { describeTaps } from '../../forms/tapCases';
import { desktop } from './driver';

describeForms(desktop);
describeTaps('desktop', {
  opener: '.x-form-trigger',
  nextMonth: '.vq-date-head > .vq-date-arrow:last-child',
});

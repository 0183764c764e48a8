/*
 * Runs the shared suite for form tabs on the desktop.
 */
import { describeTabs } from '../../forms/panels/suite';
import { desktop } from './driver';

describeTabs(desktop);

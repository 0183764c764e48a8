/*
 * Runs the shared cases for tabs with the touch driver.
 */
import { describeTabs } from '../../forms/panels/suite';
import { touch } from './driver';

describeTabs(touch);

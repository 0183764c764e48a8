/*
 * Runs the shared cases for tabs with the web driver.
 */
import { describeTabs } from '../../forms/panels/suite';
import { web } from './driver';

describeTabs(web);

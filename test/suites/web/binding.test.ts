/*
 * Runs the shared binding cases with the web driver.
 */
import { describeBinding } from '../binding/suite';
import { webDriver } from './driver';

describeBinding(webDriver);

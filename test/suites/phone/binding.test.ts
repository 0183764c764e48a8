/*
 * Runs the shared binding suite against the phone through its driver.
 */
import { describeBinding } from '../binding/suite';
import { phoneDriver } from './driver';

describeBinding(phoneDriver);

/*
 * Runs the shared field cases for display fields with the touch driver.
 */
import { describeFields } from '../../forms/fields/suite';
import { displays } from '../../forms/fields/table/displays';
import { touch } from './driver';

describeFields(touch, displays);

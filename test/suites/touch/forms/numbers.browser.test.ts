/*
 * Runs the shared field cases for numbers with the touch driver.
 */
import { describeFields } from '../../forms/fields/suite';
import { numbers } from '../../forms/fields/table/numbers';
import { touch } from './driver';

describeFields(touch, numbers);

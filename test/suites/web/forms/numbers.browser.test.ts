/*
 * Runs the shared field cases for numbers with the web driver.
 */
import { describeFields } from '../../forms/fields/suite';
import { numbers } from '../../forms/fields/table/numbers';
import { web } from './driver';

describeFields(web, numbers);

/*
 * Runs the shared field cases for choices with the web driver.
 */
import { describeFields } from '../../forms/fields/suite';
import { choices } from '../../forms/fields/table/choices';
import { web } from './driver';

describeFields(web, choices);

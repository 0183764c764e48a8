/*
 * Runs the shared field cases for display fields with the web driver.
 */
import { describeFields } from '../../forms/fields/suite';
import { displays } from '../../forms/fields/table/displays';
import { web } from './driver';

describeFields(web, displays);

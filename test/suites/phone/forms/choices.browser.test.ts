/*
 * Runs the shared field cases for choices against the phone.
 */
import { describeFields } from '../../forms/fields/suite';
import { choices } from '../../forms/fields/table/choices';
import { phone } from './driver';

describeFields(phone, choices);

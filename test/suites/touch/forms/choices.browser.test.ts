import { describeFields } from '../../forms/fields/suite';
import { choices } from '../../forms/fields/table/choices';
import { touch } from './driver';

describeFields(touch, choices);

import { describeFields } from '../../forms/fields/suite';
import { numbers } from '../../forms/fields/table/numbers';
import { phone } from './driver';

describeFields(phone, numbers);

import { describeFields } from '../../forms/fields/suite';
import { displays } from '../../forms/fields/table/displays';
import { phone } from './driver';

describeFields(phone, displays);

import { copiedCases } from '../../forms/fields/copiedCases';
import { describeFields } from '../../forms/fields/suite';
import { texts } from '../../forms/fields/table/texts';
import { phone } from './driver';

describeFields(phone, texts);
copiedCases(phone);

import { describeFields } from '../../forms/fields/suite';
import { files } from '../../forms/fields/table/files';
import { touch } from './driver';

describeFields(touch, files);

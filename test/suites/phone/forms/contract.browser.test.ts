import { describeForms } from '../../forms/suite';
import { phone } from './driver';

describeForms(phone);

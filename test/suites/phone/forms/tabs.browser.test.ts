import { describeTabs } from '../../forms/panels/suite';
import { phone } from './driver';

describeTabs(phone);

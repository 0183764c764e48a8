import { describeForms } from '../../forms/suite';
import { touch } from './driver';

describeForms(touch);

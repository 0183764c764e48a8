import { describeBinding } from '../binding/suite';
import { touchDriver } from './driver';

describeBinding(touchDriver);
